#include <array>
#include <span>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/Fighter.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
constexpr int kTitle = 2076;
constexpr int kWarFeel = -100;  // below it a place may come for another

void ChangeFeeling(const std::string& of, int by) { RelationSystem::AddFeel(of, GameUtil::PlayerId, by); }

// Those who stand for the same as a place that is no more.
void Mourn(const std::string& lost) {
  auto places = PlaceSystem::active.Get();
  auto row = places ? places->GetPlaceData(lost) : nullptr;
  if (!row) return;
  const std::string own = GameUtil::Player()->ClassId();
  bool anybody = false;
  for (auto& id : places->GetGoodPlaces(places->GetPlaceGoodType(lost)))
    if (auto other = id == own || id == lost ? nullptr : places->GetPlaceData(id)) {
      ChangeFeeling(other->Text("role"), -100 * row->Int("quality"));
      anybody = true;
    }
  if (anybody) EventLog::TellOnce(EventLog::LogType::Bad, C::Text(24591), C::Text(kTitle));
}

// Whoever was beaten, and the three who come after him at his place. Children bear nobody a grudge.
void Resent(const Ref<Role>& beaten) {
  constexpr int kFeeling = 24592, kSore = -100;
  ChangeFeeling(beaten->tid, kSore);
  EventLog::Figures(C::Format(kFeeling, {beaten->DisplayName(), kSore}));
  Rows people = RoleSystem::GetPlaceRoles(RoleSystem::HomeOf(beaten->ConfigRow()), false);  // the strongest first
  std::erase_if(people, [](auto& row) { return !ConfigRowUtil::IsAdult(row); });
  auto next = std::find_if(people.begin(), people.end(), [&](auto& row) { return row->Text("id") == beaten->tid; });
  if (next == people.end()) return;
  for (const int less : {-50, -29, -9})
    if (++next == people.end())
      return;
    else
      ChangeFeeling((*next)->Text("id"), less);
}
}  // namespace

// --- Once a year

// Time lessens what people feel for somebody they know, and a grudge grows with it. By itself it ends no friendship and
// makes no foe.
void RelationSystem::LetTimePass(RoleFeel& feel) {
  constexpr int kYear = 20;
  const int kinds = GetSpecialRelation(GameUtil::PlayerId, feel.parent->roleId), now = feel.Feel();
  if (!kinds) return;
  if (kinds & RoleFeel::Hatred) return feel.SetFeel(Common::SaturatingSub(now, kYear));
  const int least = now >= RoleFeel::FriendFeel ? RoleFeel::FriendFeel : 0;
  if (now > least) feel.SetFeel(std::max(now - kYear, least));
}

void RelationSystem::UpdateHostility() {
  constexpr int kDeedsAYear = 5, kAtItAgain = 21100, kPeopleLost = 24590;
  int deeds = 0;
  for (auto& feel : GetFeels(GameUtil::PlayerId)) {  // what somebody does may open new books
    if (!feel->parent) continue;                     // gone with a place that was beaten
    const std::string who = feel->parent->roleId;
    if (Role::KindOfId(who) == RoleKind::Class)
      ClassHostility(*feel, who);
    else if (deeds < kDeedsAYear && RoleRevenge(*feel, who))
      ++deeds;
    if (feel->parent) LetTimePass(*feel);
  }
  const Harm more = std::exchange(harm, {});
  std::vector<std::string> lost;
  for (auto [key, amount] : {std::pair("hp", more.hp), {"money", more.money}})
    if (amount > 0) lost.push_back(Role::GetPropName(key) + " -" + std::to_string(amount));
  if (more.people > 0) lost.push_back(C::Format(kPeopleLost, {more.people}));
  if (lost.empty()) return;
  const std::string all = C::List(lost);
  EventLog::Figures(more.by.empty() ? all : C::Format(kAtItAgain, {C::List({more.by.begin(), more.by.end()}), all}));
}

// Places that hate the player's come for it; a much weaker one of the same kind sends presents.
void RelationSystem::ClassHostility(RoleFeel& feel, const std::string& placeRoleId) {
  Ref<Place> mine = player()->IsClassLeader() ? player()->ClassPlace() : nullptr;
  auto places = PlaceSystem::active.Get();
  Ref<Place> other = mine && mine->PlaceRoleId() != placeRoleId ? places->GetPlaceByRid(placeRoleId) : nullptr;
  if (!other) return;
  const int kind = places->GetPlaceGoodType(other->tid), ours = places->GetPlaceGoodType(mine->tid);
  if (feel.Feel() < kWarFeel) {
    const float factor = kind == ours ? 1.0f : kind + ours == 1 ? 1.5f : 1.2f;
    if (Common::Chance(factor * (-static_cast<float>(feel.Feel()) - 100) / 900, 1)) other->FightPlace(mine->tid, true);
  } else if (kind == ours && feel.Feel() > 1000) {
    PayTribute(*other, *mine);
  }
}

// Of several that may come, the strongest is the one to think of. A much weaker one isn't worth a question.
std::string RelationSystem::WarWarning() {
  Ref<Place> mine = player()->IsClassLeader() ? player()->ClassPlace() : nullptr, worst;
  if (!mine) return "";
  const int64_t ours = mine->TotalPower();
  int64_t most = ours / 2;
  for (auto& feel : GetFeels(GameUtil::PlayerId)) {
    const std::string who = feel->parent ? feel->parent->roleId : "";
    if (feel->Feel() >= kWarFeel || who == mine->PlaceRoleId() || Role::KindOfId(who) != RoleKind::Class) continue;
    auto other = PlaceSystem::active->GetPlaceByRid(who);
    if (const int64_t power = other ? other->TotalPower() : 0; power > most) {
      most = power;
      worst = other;
    }
  }
  if (!worst) return "";
  return C::Format(27150,
                   {worst->DisplayName(), GameUtil::BigNumText(most), mine->DisplayName(), GameUtil::BigNumText(ours)});
}

void RelationSystem::TellRaid(const std::string& by, const std::string& place, int people, int hp) {
  static constexpr int kStories[]{4452, 24588, 24589};
  harm.people += people;
  harm.hp += hp;
  if (const int story = NextStory(kStories))
    EventLog::Tell(EventLog::LogType::Good, C::Format(story, {by, place}), C::Text(3785));
  else
    harm.by.insert(by);
}

void RelationSystem::PayTribute(Place& from, Place& to) {
  const int power = from.Power(), ours = to.Power();
  const float share = ours > 0 ? static_cast<float>(power) / static_cast<float>(ours) : 1;
  if (share >= 0.5f || !Common::Chance((0.5f - share) * 2 * 0.8f, 1)) return;
  const int money = Truncate(C::GlobalFloat(Constant::Tribute) * static_cast<float>(power));
  if (money < 1) return;
  to.AddMoney(money);
  const int worth = Place::GoodsBasePrice(), merit = worth > 0 ? money / worth : 0;
  if (auto leader = to.GetLeader()) leader->AddContri(merit);
  const std::string present = StringUtil::Counted(Thing::GetShowName(Counter::Money), money);
  EventLog::Tell(EventLog::LogType::Good, C::Format(4454, {from.DisplayName(), to.DisplayName(), present, merit}),
                 C::Text(kTitle));
}

// What somebody does who hates the player: name a day, wait round a corner, or go for the purse.
bool RelationSystem::RoleRevenge(RoleFeel& feel, const std::string& who) {
  const auto hatred = -static_cast<float>(feel.Feel());
  if (hatred <= 400) return false;
  Ref<Role> foe = RoleSystem::active->GetRole(who);
  if (!foe || !foe->MayFight() || !player()->MayFight()) return false;
  constexpr int kTooStrong = 4;  // whom nobody would hurt, and everybody would hear of it
  if (player()->Power() / kTooStrong > foe->Power()) return false;
  if (hatred > 1500 && Common::Chance((hatred - 1500) / 500, 1) && NameADay(feel, *foe)) return true;
  if (!Common::Chance((hatred - 400) / 400, 1)) return false;
  constexpr int kAmbush = 70, kAll = 100;
  return Common::Chance(kAmbush, kAll) ? Ambush(*foe) : Rob(*foe);
}

// The stronger he is, the longer he lets the player prepare.
bool RelationSystem::NameADay(RoleFeel& feel, Role& foe) {
  const float strength = static_cast<float>(foe.ConfigRow()->Long("power")) / static_cast<float>(player()->Power());
  const int years = Truncate(std::clamp(strength, 0.0f, 5.0f) * 12 / 5 + 3);
  if (!player()->AppointFight(foe.tid, GameUtil::CurGame()->round + years).empty()) return false;
  feel.SetFeelValue(0);  // all is said; nobody would call it peace
  if (auto mine = GetRelation(GameUtil::PlayerId)->GetFeel(foe.tid, false))
    mine->SetRelationFlags(mine->relation & ~RoleFeel::Hatred);
  EventLog::Tell(EventLog::LogType::Bad, C::Format(2077, {foe.DisplayName(), years}), C::Text(kTitle));
  return true;
}

// Each way to hurt somebody is a story once. After that it only counts, and the year sums it up.
int RelationSystem::NextStory(std::span<const int> stories) {
  for (const int story : stories)
    if (toldLines[std::to_string(story)]++ == 0) return story;
  return 0;
}

void RelationSystem::TellDeed(std::span<const int> stories, Role& foe, int lost, int& sum) {
  if (const int story = NextStory(stories))
    return EventLog::Tell(EventLog::LogType::Bad, C::Format(story, {foe.DisplayName(), lost}), C::Text(kTitle));
  harm.by.insert(foe.DisplayName());
  sum += lost;
}

bool RelationSystem::Ambush(Role& foe) {
  const int before = player()->Hp();
  Fighter from(&foe), target(player());
  from.Strike(target, false);
  player()->EndBattle();  // it is no fight to the death
  static constexpr int kTexts[]{2078, 24529, 24535, 24536};
  TellDeed(kTexts, foe, before - player()->Hp(), harm.hp);
  return true;
}

// Nobody finds more in a purse than there is.
bool RelationSystem::Rob(Role& foe) {
  const int taken = std::min(foe.Money() / 4, player()->Money());
  if (taken < 1) return false;
  player()->SpendMoney(taken);
  static constexpr int kTexts[]{2080, 24537, 24538};
  TellDeed(kTexts, foe, taken, harm.money);
  return true;
}

void RelationSystem::PayUpkeep() {
  if (GameUtil::CurGame()->round < 1) return;  // a life begins with what there is
  struct Fee {
    int kind;  // of the tie; none for companions
    float rate;
    int text;
    double sum = 0;
  };
  std::array<Fee, 4> fees{{{RoleFeel::None, teamFeeRate, 24513},
                           {RoleFeel::Master, masterFeeRate, 24514},
                           {RoleFeel::Lover, loverFeeRate, 24515},
                           {RoleFeel::Relative, relativeFeeRate, 24516}}};
  auto power = [](const std::string& id) {
    auto role = RoleSystem::active->GetRole(id);
    return role ? role->Power() : 0;
  };
  for (auto& id : player()->Team()) fees[0].sum += power(id) * static_cast<double>(teamFeeRate);
  if (auto book = GetRelation(GameUtil::PlayerId))
    for (auto [id, record] : book->feels.Each())
      for (auto& fee : fees)
        if (record->relation & fee.kind && !(record->relation & RoleFeel::RelativeChild))  // parents keep themselves
          fee.sum += power(id.Str()) * static_cast<double>(fee.rate);

  std::vector<std::string> parts;
  int64_t all = 0;
  for (auto& fee : fees) {
    const int64_t sum = TruncateLong(fee.sum);
    if (sum < 1) continue;
    all += sum;
    parts.push_back(C::Format(fee.text, {sum}));
  }
  player()->SpendMoney(ClampToInt(all));
  constexpr int kWorthTelling = 10;  // what a night at an inn costs
  if (all >= kWorthTelling) EventLog::Figures(C::Format(3173, {C::List(parts)}));
}

// --- After a battle

void RelationSystem::OnRoleBattle(const std::string&, const std::string&, int, Ref<Object> info) {
  auto battle = As<BattleInfo>(info);
  if (!battle || battle->inStory || battle->winGroup < 0 || battle->winGroup != battle->playerGroup) return;
  if (battle->type == BattleType::Class) return battle->winGroup == 0 ? Mourn(battle->lostPlace) : void();
  Ref<Role> beaten = battle->EnemyLeader();
  if (beaten && beaten->IsPlayer) beaten = battle->SelfLeader();
  if (beaten && !beaten->IsPlayer && !ConfigRowUtil::IsPlaceless(beaten->ConfigRow())) Resent(beaten);
}
