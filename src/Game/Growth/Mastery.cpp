/*
 * Announces that a skill the player wears has reached a notable level. Notice checks the occasion,
 * looks for a witness at the present place and asks RelationSystem for a remark not yet read that
 * fits the kind of skill. With a remark it becomes a moment under the skill's seal, without one
 * just a line of figures.
 */
#include "Game/Growth/Mastery.h"

#include "Engine/Graphics/Texture.h"
#include "Game/Common/C.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"

namespace {
constexpr int kAlone = 25221, kLevel = 25222;

// One of the levels that are noticed, or the top.
bool IsNoticed(Skill& skill, int before) {
  // Passing a mark is enough: from 9 to 11 counts for 10, from 11 to 12 doesn't count, and from 9
  // to 21 gives one notice, not two. Reaching the top counts at whatever level it lies.
  const int now = skill.Level();
  return now > before && (now >= skill.MaxLevel() || std::ranges::any_of(std::array{10, 20, 30}, [&](int level) {
                            return before < level && now >= level;
                          }));
}

// By kind of skill; nobody talks of a weapon where there is none.
std::string RowOf(Skill& skill) {
  // Attack skills of the Quan type have a row of their own; the others go by number, so type 2
  // reads "skill2".
  auto* attack = dynamic_cast<SkillAtk*>(&skill);
  return attack && attack->Param4() == WeaponType::Quan ? "fists" : "skill" + std::to_string(skill.SkillType());
}

// Whoever likes the player most of those who are here.
Ref<Role> Witness(Role& player) {
  auto game = GameUtil::CurGame();
  Ref<Role> closest;
  int most = 0;
  if (game && game->place)
    for (auto& one : game->place->GetRoles()) {
      const int feel = one ? RelationSystem::active->GetFeel(one->id, player.id, false) : 0;
      // The first one found is taken even if the feeling is negative, so somebody speaks whenever
      // anybody is there. On a tie the earlier one stays.
      if (!one || (closest && feel <= most)) continue;
      closest = one;
      most = feel;
    }
  return closest;
}

std::string SealOf(Skill& skill) {
  // An icon that is no SealSprite has no character to offer, hence the fixed one.
  auto* seal = dynamic_cast<SealSprite*>(skill.IconSprite().Get());
  return (seal ? seal->Character() : "成") + "/seal-gold";
}
}  // namespace

void Mastery::Notice(Skill& skill, int before) {
  auto player = GameUtil::Player();
  if (!IsNoticed(skill, before) || !skill.eq || skill.owner != player) return;
  const std::string level = C::Format(kLevel, {skill.DisplayName(), skill.Level()});
  auto witness = Witness(*player);
  // With nobody around, the fixed text for being alone is used, and no remark is looked up.
  const std::string said = witness ? RelationSystem::active->Unread(RowOf(skill)) : std::to_string(kAlone);
  if (said.empty()) return EventLog::Figures(level);  // all has been said
  EventLog::Moment(SealOf(skill), C::FormatCell(said, {witness ? witness->DisplayName() : ""}), level);
}
