#include "Game/Growth/Mastery.h"

#include "Engine/Graphics/Texture.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
constexpr std::array kNoticed{10, 20, 30};
// What is said, by kind of skill, and for each at 10, 20, 30 and at the top.
constexpr int kSaid = 25200, kSaidOfFists = 25220, kAlone = 25221, kLevel = 25222;

// Which of them was reached last, counted from 0; -1 when it was none.
int Reached(Skill& skill, int before) {
  const int now = skill.Level();
  if (now > before && now >= skill.MaxLevel()) return static_cast<int>(kNoticed.size());
  for (int i = kNoticed.size() - 1; i >= 0; --i)
    if (const int level = kNoticed[static_cast<size_t>(i)]; before < level && now >= level) return i;
  return -1;
}

// Whoever likes the player most of those who are here.
Ref<Role> Witness(Role& player) {
  auto game = GameUtil::CurGame();
  Ref<Role> closest;
  int most = 0;
  if (game && game->place)
    for (auto& one : game->place->GetRoles()) {
      const int feel = one ? RelationSystem::active->GetFeel(one->id, player.id, false) : 0;
      if (!one || (closest && feel <= most)) continue;
      closest = one;
      most = feel;
    }
  return closest;
}

std::string SealOf(Skill& skill) {
  auto* seal = dynamic_cast<SealSprite*>(skill.IconSprite().Get());
  return (seal ? seal->Character() : "成") + "/seal-gold";
}
}  // namespace

void Mastery::Notice(Skill& skill, int before) {
  auto player = GameUtil::Player();
  const int step = Reached(skill, before);
  if (step < 0 || !skill.eq || skill.owner != player) return;
  auto witness = Witness(*player);
  auto* attack = dynamic_cast<SkillAtk*>(&skill);
  const bool fists = step == 0 && attack && attack->Param4() == WeaponType::Quan;
  const int said = !witness ? kAlone : fists ? kSaidOfFists : kSaid + 4 * skill.SkillType() + step;
  EventLog::Moment(SealOf(skill), C::Format(said, {witness ? witness->DisplayName() : ""}),
                   C::Format(kLevel, {skill.DisplayName(), skill.Level()}));
}
