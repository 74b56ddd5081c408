/*
 * Carries out what the player does with other roles: visits, gifts, asking for a bond, days out,
 * evenings and fights. An action looks for a reason to refuse before it changes anything, and the
 * yearly counts and mark lists of RelationSystem are what it looks at and adds to. The two that
 * name a price first, AskToVisit and PlayWithAll, change nothing themselves: they leave a callback
 * with the dialog, which later runs Talk or PlayWith with their own checks.
 */
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kVisit = 3142;
constexpr int kNoMoney = 2024, kOutAlready = 3225, kHomeBeforeDark = 22003, kEnoughDaysOut = 4444, kDaysOut = 22008;

Role* RoleOf(const std::string& id) {
  auto role = RoleSystem::active->GetRole(id);
  return Checked(role.Get());
}
}  // namespace

// What can't be had is said in passing; the chronicle tells what happened.
void RelationSystem::Refuse(int textId) { UITip::ShowTip(textId); }

// The visit is counted before anything happens, so a paid one that PayForTalk turns away still
// uses up one of the year's talks.
void RelationSystem::Talk(const std::string& roleId, bool paid) {
  Ref<Role> role = RoleOf(roleId);
  if (talkCount.Get(roleId) >= talkLimit) return Refuse(3170);
  ++talkCount[roleId];
  OnOnePage("a visit", [&] {
    // An unpaid visit skips PayForTalk altogether; a paid one reaches role->Talk only when that
    // returns true.
    if (!paid || PayForTalk(role.Get())) role->Talk();
  });
}

void RelationSystem::AskToVisit(const std::string& roleId) {
  if (talkCount.Get(roleId) >= talkLimit) return Refuse(3170);
  // PayForTalk may take the price twice, and this is decided only after the player agreed. So the
  // player must own the double beforehand: at a price of 100, the dialog names 100 and 200, and
  // 199 is not enough.
  const int price = C::GlobalInt(Constant::TalkPrice), most = Common::SaturatingAdd(price, price);
  if (player()->Money() < most) return GameUtil::TipNotEnough();
  auto visit = [this, roleId] { Talk(roleId, true); };
  UIDialog::Ask(C::Format(22000, {Role::GetRoleName(roleId), price, most}), {this, visit});
}

// Money may open a door, but not always a heart.
bool RelationSystem::PayForTalk(Role* role) {
  // One throw decides both cost and outcome. At a price of 100, a luck of 12 costs 200 and brings
  // 10 feeling, 35 costs 100 and brings 5, and 70 costs 100 and brings nothing. The money is spent
  // before the outcome is looked at.
  const int luck = Common::Rand(100), price = C::GlobalInt(Constant::TalkPrice);
  const bool both = luck < 20;
  const int paid = both ? Common::SaturatingAdd(price, price) : price, gain = both ? 10 : 5;
  player()->SpendMoney(paid);
  if (luck >= 50) {
    EventLog::Tell(EventLog::LogType::Bad, C::Format(3205, {paid}), C::Text(kVisit));
    return false;
  }
  AddFeel(role->tid, GameUtil::PlayerId, gain);
  EventLog::Tell(EventLog::LogType::Good, C::Format(both ? 3207 : 3206, {paid, role->DisplayName(), gain}),
                 C::Text(kVisit));
  return true;
}

// The feeling that gifts can still bring this year. A bond closer than friendship triples the
// limit, but only for a receiver below a million of power. With a limit of 100, such a receiver
// who already gained 40 has 300 - 40 = 260 left. The sum is kept in 64 bits so that tripling can't
// overflow, and it never falls below 0.
int RelationSystem::GetGiveRoundMax(const std::string& giverId, Role* receiver, bool subtract) {
  constexpr int closeKinds = RoleFeel::AllGood & ~RoleFeel::Friend, mighty = 1000000;
  int64_t most = giveRoundMax;
  if (receiver->Power() < mighty && GetSpecialRelation(giverId, receiver->tid) & closeKinds) most *= 3;
  // Counted by receiver alone, so different givers draw on the same yearly amount.
  if (subtract) most -= giftFeel.Get(receiver->tid);
  return ClampToInt(std::max<int64_t>(most, 0));
}

void RelationSystem::Give(const std::string& giverId, const std::vector<Ref<ThingGetEntry>>& gifts, Role* receiver) {
  const int left = GetGiveRoundMax(giverId, receiver, true);
  if (left < 1) return Refuse(3171);
  const int before = GetFeel(receiver->tid, giverId);
  // The highest feeling that these gifts may reach, not the gain. From 40 with 60 left it is 100;
  // if the feeling then ends at 70, giftFeel grows by 30. From -31 with 30 left it would be -1,
  // which is why 0 is passed instead.
  const int bound = Common::SaturatingAdd(before, left);
  RoleOf(giverId)->GiveGifts(gifts, receiver, bound == -1 ? 0 : bound);  // -1 would be none
  giftFeel[receiver->tid] += GetFeel(receiver->tid, giverId) - before;
}

// Three answers: -1 when the receiver isn't the giver's own place, 0 when the giver is its leader
// or no member of it, and otherwise what ContriMark leaves of the yearly amount.
int RelationSystem::GiftMeritLeft(Role* giver, Role* receiver) {
  auto place = giver->ClassPlace();
  if (!place || !receiver->IsClass() || receiver->ClassId() != place->tid) return -1;
  auto member = place->GetMember(giver->tid);
  if (!member || member->IsLeader()) return 0;
  return std::max(C::GlobalInt(Constant::GiftMeritAYear) - ContriMark, 0);
}

void RelationSystem::CreateRelation(const std::string& askerId, int kind, const std::vector<Ref<ThingGetEntry>>& gifts,
                                    Role* receiver) {
  if (AskMark(receiver->tid)) return Refuse(3172);
  // Marked before the asking, so the one attempt of the year is used whatever the answer is. The
  // mark is the receiver's, whoever asks.
  createRelationMark.push_back(receiver->tid);
  RoleOf(askerId)->AskRelation(kind, gifts, receiver);
}

// playMark serves twice: it tells who has been out, and its length is the number of days out this
// year.
bool RelationSystem::CanPlay() { return std::ssize(playMark) < C::GlobalInt(Constant::DaysOutAYear); }

// An empty text means yes. `spent` is money already promised to others on the same day: with 500
// owned and 250 promised, a day out for 300 is refused.
std::string RelationSystem::PlayRefusal(const std::string& roleId, int64_t spent) {
  if (PlayMark(roleId)) return C::Text(kOutAlready);
  if (!CanPlay()) return C::Text(kEnoughDaysOut);
  Role* role = RoleOf(roleId);
  if (!role->IsAdult() && !role->IsPet()) return C::Text(kHomeBeforeDark);
  return player()->Money() - spent < player()->PlanDayOut(role).price ? C::Text(kNoMoney) : "";
}

void RelationSystem::PlayWith(const std::string& roleId) {
  if (const std::string no = PlayRefusal(roleId); !no.empty()) return UITip::ShowTip(no);
  playMark.push_back(roleId);
  player()->PlayWith(RoleOf(roleId));
}

void RelationSystem::PlayWithAll(const Ids& roleIds) {
  Ids going;
  int64_t price = 0;
  std::vector<std::string> names, refusals;
  for (auto& id : roleIds) {
    // CanPlay sees only playMark, and nobody is marked until the player agrees, so those chosen so
    // far are added here. Somebody refused doesn't end the loop, since a cheaper day out may still
    // fit.
    if (std::ssize(playMark) + std::ssize(going) >= C::GlobalInt(Constant::DaysOutAYear)) break;
    if (const std::string no = PlayRefusal(id, price); !no.empty()) {
      refusals.push_back(no);
      continue;
    }
    price += player()->PlanDayOut(RoleOf(id)).price;
    going.push_back(id);
    names.push_back(RoleOf(id)->DisplayName());
  }
  if (going.empty()) {
    // Refusals are compared by their text, as PlayRefusal returns nothing else. When none of the
    // three is found, the year's days are used up or nobody was named.
    for (int why : {kNoMoney, kOutAlready, kHomeBeforeDark})  // what one can help is told first
      if (Contains(refusals, C::Text(why))) return UITip::ShowTip(why);
    return UITip::ShowTip(kEnoughDaysOut);
  }
  // Holds its own copy of the ids, because it runs after this method has returned. PlayWith checks
  // each of them again and pays one by one.
  auto go = [this, going] {
    OnOnePage("days out", [&] {
      for (auto& id : going) PlayWith(id);
    });
  };
  UIDialog::Ask(C::Format(kDaysOut, {C::List(names), price}), {this, go});
}

// Whether love is allowed at all comes first, then the yearly mark, and only then money and mind.
std::string RelationSystem::EveningRefusal(const std::string& roleId) {
  Role* role = RoleOf(roleId);
  if (const std::string no = LoveRefusal(player()->tid, roleId); !no.empty()) return no;
  if (MakeLoveMark(roleId)) return C::Text(3546);
  const auto price = player()->EveningPrice(role);
  return player()->Money() < price.money ? C::Text(kNoMoney) : player()->Mind() < price.mind ? C::Text(3551) : "";
}

void RelationSystem::MakeLoveWith(const std::string& roleId) {
  if (const std::string no = EveningRefusal(roleId); !no.empty()) return UITip::ShowTip(no);
  makeLoveMark.push_back(roleId);
  player()->MakeLove(RoleOf(roleId));
}

void RelationSystem::Attack(const std::string& roleId, Thing* thing, const std::string& targetId) {
  // Without a target the role itself is fought. The yearly mark goes by roleId even when somebody
  // else is the target.
  Ref<Role> target = RoleOf(targetId.empty() ? roleId : targetId);
  if (!player()->MayFight() || !target->MayFight()) return Refuse(24000);
  if (AttackMark(roleId)) return Refuse(3230);
  // A special skill that can't be used now leaves no mark, so the year's attack isn't lost on it.
  // No thing, or one that is no special skill, marks the role.
  if (auto* skill = dynamic_cast<SkillSpecial*>(thing); !skill || skill->CanUse()) attackMark.push_back(roleId);
  player()->AttackWithThing(target.Get(), thing);
}
