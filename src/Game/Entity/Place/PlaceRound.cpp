/*
 * Works out a place's prestige and level and runs its year. Prestige is a sum of capped parts; a
 * change of it goes through SetPrestige to the level, which picks the place_level row that sets
 * merit, houses and the messenger's price. UpdateRound opens the year with returning people, the
 * members' rounds and upkeep, and CloseYear turns the change in money into a log line and merit
 * for the leader. They share roundInfo, so BeginYear has to come before the shortages that
 * CloseYear reports.
 */
#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"

namespace {
// Counts the leading rows whose limit the prestige reaches, so the rows must stand in rising
// order. With limits 0, 100 and 300, a prestige of 150 passes two rows and gives level 1. An empty
// table gives 0.
int LevelOf(int prestige, const Rows& rows) {
  int level = -1;
  for (auto& row : rows) {
    if (row->Int("prestige_limit") > prestige) break;
    ++level;
  }
  return std::max(level, 0);
}
}  // namespace

// Prestige. Only a place that the player founded has to earn it.

void Place::SetPrestige(int value) {
  if (value == Prestige()) return;
  // A stale level must be settled while the old prestige is still in place; otherwise
  // RecomputeLevel would take the new level for the old one and stay silent.
  Level();  // from which it rises
  SetProp("prestige", value);
  RecomputeLevel();
  Common::Emit(Event::PlacePrestige, {this, value});
}

// Each part is cut to its cap before the sum, so a surplus in one can't make up for another: 120
// of 100 and 30 of 50 make 130. A place that isn't new gets 0.
void Place::RecomputePrestige() {
  int64_t sum = 0;
  if (PlaceSystem::IsPlaceNew(tid))
    for (auto [part, cap] : {std::pair{MembersPrestige(), MembersPrestigeCap()},
                             {BuildingsPrestige(), BuildingsPrestigeCap()},
                             {PeoplePrestige(), PeoplePrestigeCap()},
                             {Fame(), FamePrestigeCap()}})
      sum += std::min(part, cap);
  SetPrestige(ClampToInt(sum));
}

int Place::MembersPrestige() {
  int64_t sum = 0;
  for (auto& member : GetMembersExceptLeader()) sum += MemberPrestige(member.Get());
  return ClampToInt(sum);
}

int Place::MemberPrestige(PlaceMember* member) {
  auto row = GetPosMgrRow(PosIndexOf(member->type, member->typeValue));
  return row ? row->Int("prestige") : 0;
}

// Levels count from 0, hence the + 1: two buildings of level 2 at a unit of 5 bring 2 * 3 * 5 =
// 30.
int Place::BuildingsPrestige() {
  int64_t sum = 0;
  for (auto& building : Buildings())
    sum += static_cast<int64_t>(building->count) * (building->Level() + 1) * BuildingPrestigeUnit();
  return ClampToInt(sum);
}

int Place::PeoplePrestige() {
  auto own = PlaceRole();
  if (!own) return 0;
  return ClampToInt(TruncateLong(Widen(PeoplePrestigeRatio()) * own->count * own->Power()));
}

// Shows the parts before their caps cut them, so a line may read 120/100. At the top level the
// line about the next limit is left out.
std::string Place::PrestigeText() {
  std::vector<std::string> lines;
  auto line = [&](int label, int value, int cap) {
    lines.push_back(C::Format(4337, {C::Text(label), std::to_string(value) + "/" + std::to_string(cap)}));
  };
  line(4352, MembersPrestige(), MembersPrestigeCap());
  line(3690, BuildingsPrestige(), BuildingsPrestigeCap());
  line(4353, PeoplePrestige(), PeoplePrestigeCap());
  line(3829, Fame(), FamePrestigeCap());
  const auto rows = LevelRows();
  if (const size_t next = Level() + 1; next < rows.size()) line(4357, Prestige(), rows[next]->Int("prestige_limit"));
  return Join("\n", lines);
}

// Level.

int Place::Level() {
  if (std::exchange(levelStale, false)) level = LevelOf(Prestige(), LevelRows());  // after loading: that is no news
  return level;
}

void Place::RecomputeLevel() {
  const int before = Level();
  level = LevelOf(Prestige(), LevelRows());
  if (level == before) return;
  UITip::ShowTip(C::Format(level > before ? 4355 : 27160, {level}));
  Common::Emit(Event::PlaceLevel, {this});
}

Rows Place::LevelRows() { return C::Rows("place_level"); }

Ref<JsonObject> Place::LevelRow() {
  const auto rows = LevelRows();
  const size_t at = Level();
  return at < rows.size() ? rows[at] : nullptr;
}

int Place::LevelContri() { return LevelRow() ? LevelRow()->Int("contri") : 0; }
int Place::HouseMax() { return LevelRow() ? LevelRow()->Int("house_max") : 0; }
int Place::MgrEx() { return LevelRow() ? LevelRow()->Int("mgr_ex") : 0; }
// One purse pays the whole price. At 50, with 40 in the place and 60 on the player, the player
// pays all 50. When neither has enough, nothing is spent.
bool Place::PayMessenger() {
  const int price = MgrEx();
  auto common = PlaceRole();
  Role& payer = common && common->Money() >= price ? *common : *GameUtil::Player();
  if (payer.Money() < price) return false;
  if (price > 0) payer.SpendMoney(price);
  return true;
}

// Its year. Members and upkeep come first, the buildings with the year of everybody in the country, the accounts last.

namespace {
// Whom a town has lost, in a war perhaps, come back by and by: the sooner, the richer it is.
int Returning(Place& town) {
  const int usual = town.Column("people").ToInt(), missing = usual - town.People();
  const int wealth = GameUtil::ParseCounts(town.Column("item").ToStr(), '-').Get(Counter::Money);
  if (PlaceSystem::IsPlaceNew(town.tid) || !town.LedByPlayer() || missing < 1 || wealth < 1) return 0;
  // With 1000 usual people and 800 left, a factor of 0.1 and half the usual money, the share is
  // 0.05 and 50 come back. The check of wealth above keeps the division from 0, and the clamp
  // keeps the town from passing its usual number.
  const double share = Widen(C::GlobalFloat(Constant::PeopleComeBack)) * town.PlaceRole()->Money() / wealth;
  return std::clamp(ClampToInt(TruncateLong(share * usual)), 0, missing);
}
}  // namespace

void Place::UpdateRound() {
  roundInfo.BeginYear();
  if (const int back = Returning(*this)) SetPeople(People() + back);
  // Walks a copy, so that a member's year may change the list, and skips whoever has left it
  // before their turn.
  for (auto& member : Members(members))
    if (GetMember(member->tid) == member.Get())
      Guarded([&] { member->UpdateRound(); }, [&] { return "the year of member " + member->tid; });
  if (LedByPlayer()) PayUpkeep();  // others see to their roofs themselves
  RecomputePrestige();
}

void Place::PayUpkeep() {
  int64_t cost = 0;
  for (auto& building : Buildings()) cost += building->RoundCost();
  // Read before the spending, so that the shortage is judged by what was there when the bill came.
  const int has = PlaceRole() ? PlaceRole()->Money() : 0;
  SpendMoney(ClampToInt(cost));
  if (cost > has) roundInfo.Report(Lack::Money, C::Text(27001));
}

void Place::CloseYear() {
  if (!LedByPlayer() || !PlaceSystem::active || !PlaceRole()) return;
  const bool founded = PlaceSystem::IsPlaceNew(tid);
  if (founded && !HasHouse()) roundInfo.Report(Lack::Roof, C::Text(27153));
  const int gain = GainOfYear();
  const bool isNews = roundInfo.IsNews();
  std::string line = AccountOfYear(gain);
  if (isNews) {
    const bool here = founded && GameUtil::CurGame()->PlaceId() == tid;
    const std::string lack = here ? C::Format(27003, {roundInfo.words, tid}) : roundInfo.words;
    line = line.empty() ? lack : C::Format(27002, {line, lack});
  }
  const bool bad = gain < 0 || roundInfo.IsBadNews();
  if (!line.empty()) EventLog::Log(bad ? EventLog::LogType::Bad : EventLog::LogType::Good, line, DisplayName());
  if (Returning(*this) > 0) EventLog::TellOnce(EventLog::LogType::Good, C::Text(4453), DisplayName());
  if (gain > 0) RewardLeader(gain);
  RecomputePrestige();
}

// What was not gained is not listed.
std::string Place::AccountOfYear(int gain) {
  auto leader = GetLeader();
  const int drawn = leader && leader->payed ? leader->Pay() : 0;
  if (gain == 0) return drawn > 0 ? C::Format(3808, {drawn}) : "";
  return C::Format(drawn > 0 ? 27004 : 4340, {GameUtil::BigNumText(gain, 1, true), drawn});
}

// Since the last year, or since the player took over.
int Place::GainOfYear() {
  auto places = PlaceSystem::active.Get();
  // A mark of 0 stands for none yet: a town taken over then starts from the money in its item
  // column, a founded place from 0. With a mark of 1000 and 1500 in hand the gain is 500. The mark
  // moves to 1500, so a second call in the same year would find no gain.
  int before = places->moneyRoundStart;
  if (!before && !PlaceSystem::IsPlaceNew(tid))
    before = GameUtil::ParseCounts(Column("item").ToStr(), '-').Get(Counter::Money);
  places->moneyRoundStart = PlaceRole()->Money();
  return GameUtil::SubClamp(places->moneyRoundStart, before);
}

// Great gains are rewarded beyond what the level promises.
void Place::RewardLeader(int gain) {
  constexpr int kGreat = 10000000, kMost = 150000;
  int merit = LevelContri();
  if (const int base = GoodsBasePrice(); gain > kGreat && base) {
    // The share grows by 0.04 per further 10,000,000 and stops at 0.2, reached at a gain of
    // 60,000,000. At 20,000,000, a base price of 100 and a random factor of 1, the extra is about
    // 0.04 * 20,000,000 / 100 = 8000.
    const float share = std::clamp(static_cast<float>(gain - kGreat) / kGreat * 0.2f / 5, 0.0f, 0.2f);
    const float extra = share * Common::Rand(0.4f, 0.8f) * static_cast<float>(gain) / static_cast<float>(base);
    merit += static_cast<int>(std::min<int64_t>(kMost, TruncateLong(extra)));
  }
  GetLeader()->AddContri(merit);
}
