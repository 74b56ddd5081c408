#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kVisit = 3142;

Role* RoleOf(const std::string& id) {
  auto role = RoleSystem::active->GetRole(id);
  return Checked(role.Get());
}
}  // namespace

void RelationSystem::Refuse(int textId, const std::string& who) { EventLog::Refuse(C::Text(textId), who); }

void RelationSystem::Talk(const std::string& roleId, bool paid) {
  Ref<Role> role = RoleOf(roleId);
  if (talkCount.Get(roleId) >= talkLimit) return Refuse(3170, role->DisplayName());
  ++talkCount[roleId];
  OnOnePage("a visit", [&] {
    if (!paid || PayForTalk(role.Get())) role->Talk();
  });
}

// Money may open a door, but not always a heart.
bool RelationSystem::PayForTalk(Role* role) {
  const int luck = Common::Rand(100), price = C::GlobalInt(Constant::TalkPrice);
  const bool both = luck < 20;
  const int paid = both ? Common::SaturatingAdd(price, price) : price, gain = both ? 10 : 5;
  player()->SpendMoney(paid);
  if (luck >= 50) {
    EventLog::Bad(C::Format(3205, {paid}), C::Text(kVisit));
    return false;
  }
  auto record = GetRelation(role->tid, true)->GetFeel(GameUtil::PlayerId, true);
  record->SetFeel(Common::SaturatingAdd(record->Feel(), gain));
  EventLog::Good(C::Format(both ? 3207 : 3206, {paid, role->DisplayName(), gain}), C::Text(kVisit));
  return true;
}

int RelationSystem::GetGiveRoundMax(const std::string& giverId, Role* receiver, bool subtract) {
  constexpr int closeKinds = RoleFeel::AllGood & ~RoleFeel::Friend, mighty = 1000000;
  int64_t most = giveRoundMax;
  if (receiver->Power() < mighty && GetSpecialRelation(giverId, receiver->tid) & closeKinds) most *= 3;
  if (subtract) most -= giftFeel.Get(receiver->tid);
  return ClampToInt(std::max<int64_t>(most, 0));
}

void RelationSystem::Give(const std::string& giverId, const std::vector<Ref<ThingGetEntry>>& gifts, Role* receiver) {
  const int left = GetGiveRoundMax(giverId, receiver, true);
  if (left < 1) return Refuse(3171, receiver->DisplayName());
  const int before = GetFeel(receiver->tid, giverId);
  const int bound = Common::SaturatingAdd(before, left);
  RoleOf(giverId)->GiveGifts(gifts, receiver, bound == -1 ? 0 : bound);  // -1 would be none
  giftFeel[receiver->tid] += GetFeel(receiver->tid, giverId) - before;
}

void RelationSystem::CreateRelation(const std::string& askerId, int kind, const std::vector<Ref<ThingGetEntry>>& gifts,
                                    Role* receiver) {
  if (std::find(createRelationMark.begin(), createRelationMark.end(), receiver->tid) != createRelationMark.end())
    return Refuse(3172, receiver->DisplayName());
  createRelationMark.push_back(receiver->tid);
  RoleOf(askerId)->AskRelation(kind, gifts, receiver);
}

bool RelationSystem::CanPlay() { return static_cast<int>(playMark.size()) < C::GlobalInt(Constant::DaysOutAYear); }

void RelationSystem::PlayWith(const std::string& roleId) {
  Ref<Role> role = RoleOf(roleId);
  if (!CanPlay()) return Refuse(4444, role->DisplayName());
  if (PlayMark(roleId)) return Refuse(3225, role->DisplayName());
  playMark.push_back(roleId);
  player()->PlayWith(role.Get());
}

void RelationSystem::MakeLoveWith(const std::string& roleId) {
  Ref<Role> role = RoleOf(roleId);
  if (!MayLove(player()->tid, roleId)) return Refuse(3236, role->DisplayName());
  if (MakeLoveMark(roleId)) return Refuse(3546, role->DisplayName());
  makeLoveMark.push_back(roleId);
  player()->MakeLove(role.Get());
}

void RelationSystem::Attack(const std::string& roleId, Thing* thing, const std::string& targetId) {
  Ref<Role> target = RoleOf(targetId.empty() ? roleId : targetId);
  if (!player()->MayFight() || !target->MayFight()) return Refuse(24000, target->DisplayName());
  if (AttackMark(roleId)) return Refuse(3230, target->DisplayName());
  attackMark.push_back(roleId);
  player()->AttackWithThing(target.Get(), thing);
}
