/*
 * Runs the fight levels, which are rows of table "fight" that cost effort and can be had a limited
 * number of times. UseLevel is the player's way in: it asks WhyLevelClosed and CanPayLevel, then
 * sweeps a level won before, enters a floor, or fights the opponent once or several times over.
 * TakeLevel books the turn and the effort at the start, and GiveBackLevel reverses it when nothing
 * was decided, so both need the same price. levelTimes holds just the levels whose count was set,
 * and the others take theirs from the table.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Thing.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Drop/DropSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
using GameUtil::Player;
constexpr const char* kFirstFloor = "1";  // of the wood, which keeps the floor that was left
constexpr int kWon = 2006, kLost = 2008, kTitle = 3673, kSweep = 4212;

// An unknown level reads as 0 in each column, so it has no times left and no refresh.
int Number(const std::string& level, const Name& column) {
  auto row = FightSystem::GetLevelData(level);
  return row ? row->Int(column) : 0;
}
// A column that isn't set comes back as an empty text, so callers can simply test for empty().
std::string Column(const std::string& level, const Name& column) {
  auto row = FightSystem::GetLevelData(level);
  const std::string text = row ? row->Text(column) : "";
  return C::IsSet(text) ? text : "";
}

// Whose effort pays. What names neither can't be paid.
enum Payer { Company, Oneself };

int64_t Effort(const std::string& level) {
  const int payer = Number(level, "mind_type");
  return payer == Company ? Player()->TeamMind() : payer == Oneself ? Player()->GetMind() : 0;
}

// Takes what is to remain, not what is spent. Callers work it out from Effort, and a level with
// neither payer is left as it is.
void SetEffort(const std::string& level, int64_t left) {
  const int payer = Number(level, "mind_type");
  if (payer == Company) Player()->SpendTeamMind(left);
  if (payer == Oneself) Player()->SetMind(left);
}
}  // namespace

// --- What a level is

Ref<JsonObject> FightSystem::GetLevelData(const std::string& id) {
  return C::IsSet(id) ? C::Table("fight", id) : nullptr;
}

// A named opponent settles it. Otherwise the roles are gathered from what is placed on the level's
// floor, by way of the object table. Objects without a role are skipped, and one placed twice is
// listed twice, so its power counts twice in the price.
Ids FightSystem::GetLevelRoles(const Ref<JsonObject>& row) {
  if (!row) return {};
  if (const std::string opponent = row->Text("role"); C::IsSet(opponent)) return {opponent};
  Ids roles;
  if (auto floor = C::FindRow("map", row->Text("map")))
    for (auto& placed : C::Entries(floor->Get("role"), '-', ' '))
      if (auto object = C::FindRow("map_obj", placed.Text(0)); object && C::IsSet(object->Text("tid")))
        roles.push_back(object->Text("tid"));
  return roles;
}

// A price of 0 in the table means that it is worked out: opponents of power 300 and 500 make 800.
// The sum is kept in 64 bits and clamped at the end, as many strong opponents could overflow an
// int.
int FightSystem::GetLevelNeedMind(const std::string& id) {
  if (const int price = Number(id, "mind")) return price;
  int64_t power = 0;
  for (auto& opponent : GetLevelRoles(id))
    if (auto role = RoleSystem::active->GetRole(opponent)) power += role->Power();
  return ClampToInt(power);
}

int FightSystem::GetLevelNeedStar(const std::string& id) { return Number(id, "star"); }

// --- How often

int FightSystem::GetLevelTimes(const std::string& id) {
  // A stored 0 means used up and must not fall back to the table, so the test is for the entry and
  // not for its value.
  const int* left = levelTimes.Find(id);
  return left ? *left : Number(id, "times");
}

void FightSystem::SetLevelTimes(const std::string& id, int n) { levelTimes[id] = n; }

int FightSystem::LevelTimesNextYear(const std::string& id) {
  return RefreshesIn(id, g->round + 1) ? Number(id, "times") : GetLevelTimes(id);
}

// The years are counted from 0 for the whole game and not from the last fight: with a refresh of
// 3, years 3, 6 and 9 bring new turns. A refresh of 0 never does.
bool FightSystem::RefreshesIn(const std::string& id, int year) {
  const int years = Number(id, "refresh");
  return years > 0 && year % years == 0;
}

// The ids are gathered first, so that levelTimes isn't changed while it is being walked. Removing
// an entry is the refresh itself, since GetLevelTimes then reads the table's number again.
void FightSystem::RefreshLevels() {
  Ids full;
  for (auto [id, left] : levelTimes.Each())
    if (RefreshesIn(id.Str(), g->round)) full.push_back(id.Str());
  for (auto& id : full) levelTimes.Remove(id);
}

// --- What was won

// Only what can be swept is remembered.
void FightSystem::OnLevelWin(const std::string& id) {
  if (Number(id, "sweep_mind") > 0) AddLevelWin(id);
}

bool FightSystem::IsLevelWin(const std::string& id) { return Contains(levelWins, id); }

// The event goes out with the first win alone, because a level already in the list ends the call.
void FightSystem::AddLevelWin(const std::string& id) {
  if (IsLevelWin(id)) return;
  levelWins.push_back(id);
  Common::Emit(Event::LevelWin, {id});
}

// Uses up a turn but no effort, which UseLevel takes afterwards. What dropped is named first and
// then handed over on the same page, so that whatever the handing over tells is read with it.
void FightSystem::SweepLevel(const std::string& id) {
  const int left = GetLevelTimes(id);
  if (left < 1) return;
  SetLevelTimes(id, left - 1);
  DropSystem::Things found;
  for (auto& drop : C::Words(Column(id, "sweep_drop"))) DropSystem::active->Drop(drop, found);
  std::vector<std::string> names;
  for (auto& thing : found) names.push_back(StringUtil::Counted(thing->DisplayName(), thing->count));
  OnOnePage("a sweep", [&] {
    EventLog::Good(C::Format(4211, {names.empty() ? C::Text(2066) : C::List(names)}), C::Text(kSweep));
    for (auto& thing : found) Player()->AddThing(thing->tid, thing->count);
  });
}

// --- A fight

void FightSystem::TakeLevel(const std::string& id, int64_t price) {
  // Nothing is checked here: the caller has to know that a turn is left and that the price can be
  // paid. A price of 0 leaves the effort alone.
  SetLevelTimes(id, GetLevelTimes(id) - 1);
  if (price > 0) SetEffort(id, Effort(id) - price);
}

// There was no fight after all.
void FightSystem::GiveBackLevel(const std::string& id, int64_t price) {
  SetLevelTimes(id, GetLevelTimes(id) + 1);
  if (price > 0) SetEffort(id, Effort(id) + price);
}

// A level without a named opponent is a floor to walk. Otherwise the turn is taken just when the
// opponent exists and a turn is left, so a failed start costs nothing.
void FightSystem::FightLevel(const std::string& id, GameCallback callback, bool force, int64_t price) {
  const std::string opponent = Column(id, "role");
  if (opponent.empty()) return EnterFloor(id, Column(id, "map"), force, price);
  Ref<Role> enemy = RoleSystem::active->GetRole(opponent);
  if (!enemy || GetLevelTimes(id) < 1) return;
  TakeLevel(id, price);
  // The values are copied because the battle may end after this call has returned. An undecided
  // fight is given back before the callback hears of it, while a win is noted after it, so the
  // callback can still tell a first win from a later one.
  auto settle = [this, id, price, callback](int winner) {
    if (winner == BattleSystem::Undecided) GiveBackLevel(id, price);
    if (callback) callback({winner});
    if (winner == 0) OnLevelWin(id);
  };
  Player()->Fight(enemy.Get(), {this, settle}, Number(id, "type"), kWon, kLost, kTitle);
}

// Nobody watches it. True when it was won.
bool FightSystem::FightLevelAtOnce(const std::string& id, int64_t price) {
  // Neither times nor effort are tested here. UseLevel keeps its loop within MostLevelFights.
  TakeLevel(id, price);
  const int winner = Player()->Fight(Column(id, "role"), nullptr, Number(id, "type"), kWon, kLost, kTitle);
  if (winner == BattleSystem::Undecided) GiveBackLevel(id, price);
  if (winner == 0) OnLevelWin(id);
  return winner == 0;
}

// --- A floor

bool FightSystem::IsOnLevelMap(const std::string& id) {
  const std::string floor = Column(id, "map");
  return !floor.empty() && floor == MapSystem::active->CurrentMapId();
}

void FightSystem::EnterFloor(const std::string& id, const std::string& floor, bool force, int64_t price) {
  if (floor.empty()) return;
  // Times are tested in here and not before the question, as they may have changed by the time it
  // is answered.
  auto enter = [this, id, floor, price] {
    // This has to be read before ShowMap changes the current floor. Going on with a floor under
    // way was paid for at its start, so it needs no turn and takes none.
    const bool goesOn = floor == MapSystem::active->CurrentMapId();
    if (!goesOn && GetLevelTimes(id) < 1) return;
    auto map = MapSystem::active->ShowMap(floor, false);
    if (!map) return;  // the player has been told
    map->param = id;
    if (goesOn) return;
    // Payment waits until the map is there, so a floor that couldn't be shown costs nothing. If
    // the map is unmade later, the turn and the price come back through onUnmade.
    TakeLevel(id, price);
    map->onUnmade = {this, [this, id, price] { GiveBackLevel(id, price); }};
  };
  const std::string other = MapSystem::active->CurrentMapId();
  // A question is asked just when another floor is under way and would be left for this one.
  if (force || other.empty() || other == floor) return enter();
  UIDialog::Ask({.text = C::Format(4000, {MapSystem::active->FloorName(other)}), .forGood = true}, {this, enter});
}

// The wood keeps the floor on which one left it.
std::string FightSystem::LevelFloor(const std::string& id) {
  const std::string first = Column(id, "map");
  auto left = first == kFirstFloor ? MapSystem::active->BackMap() : nullptr;
  return left && left->Has("id") ? left->Text("id") : first;
}

// Every second path of the wood can also be begun anew.
void FightSystem::GoOnWalking(const std::string& id, int64_t price) {
  const std::string floor = LevelFloor(id);
  auto enter = [this, id, floor, price] { EnterFloor(id, floor, false, price); };
  auto left = MapSystem::active->BackMap();
  const int path = MapSystem::active->PathNumber(floor);
  // The choice is offered for a kept floor with an odd path number: path 3 asks, path 4 goes
  // straight on. Answering no clears the kept floor before entering, so the same floor begins
  // anew.
  if (!left || left->Text("id") != floor || path % 2 == 0) return enter();
  UIDialog::Ask({.text = C::Format(4482, {path, path}), .yes = C::Text(3054), .no = C::Text(4240)}, {this, enter},
                {this, [enter] {
                   MapSystem::active->ClearBackupMap();
                   enter();
                 }});
}

// --- The player's way to it

namespace {
// Counts to the next year that RefreshesIn accepts. With a refresh of 5, year 13 gives 2 years,
// year 14 gives next year, and year 15, which has just refreshed, gives 5.
std::string AgainIn(int refresh, int now) {
  constexpr int kNever = 24003, kNextYear = 24024, kInYears = 4372;
  if (refresh < 1) return C::Text(kNever);
  const int years = refresh - now % refresh;
  return years == 1 ? C::Text(kNextYear) : C::Format(kInYears, {years});
}
}  // namespace

std::string FightSystem::WhyLevelClosed(const std::string& id) {
  if (!Player()->MayFight()) return C::Text(24000);
  // A floor under way stays open whatever the times and the star say, since its turn is already
  // taken.
  if (IsOnLevelMap(id)) return "";
  if (GetLevelTimes(id) < 1) return AgainIn(Number(id, "refresh"), g->round);
  const int star = GetLevelNeedStar(id), most = Number(id, "star_max");
  if (Player()->Star() < star) return C::Format(4012, {GameUtil::StarText(star)});
  // A star_max of 0 sets no upper limit.
  return most > 0 && Player()->Star() > most ? C::Format(24004, {GameUtil::StarText(most)}) : "";
}

int64_t FightSystem::GetLevelPrice(const std::string& id) {
  if (IsOnLevelMap(id)) return 0;
  return IsLevelWin(id) ? Number(id, "sweep_mind") : GetLevelNeedMind(id);
}

// A sweep leaves something over, and a fight takes something.
bool FightSystem::CanPayLevel(const std::string& id) {
  if (IsOnLevelMap(id)) return true;
  const int64_t price = GetLevelPrice(id), effort = Effort(id);
  // At a price of 100, an effort of exactly 100 pays for a fight but not for a sweep. A fight
  // whose price comes to 0 can't be had.
  return IsLevelWin(id) ? effort > price : effort >= price && price > 0;
}

int FightSystem::MostLevelFights(const std::string& id) {
  if (!WhyLevelClosed(id).empty() || !CanPayLevel(id)) return 0;
  if (IsLevelWin(id) || IsOnLevelMap(id) || Column(id, "role").empty()) return 1;
  constexpr int64_t kMost = 1000;
  // CanPayLevel has made sure that the price is above 0, so the division holds. With 5 times left,
  // an effort of 350 and a price of 100, the answer is 3.
  return static_cast<int>(std::min({kMost, int64_t{GetLevelTimes(id)}, Effort(id) / GetLevelPrice(id)}));
}

void FightSystem::UseLevel(const std::string& id, int fights) {
  // The price is read once and holds for the whole row of fights, although the first win may turn
  // the level into one that is swept at another price.
  const int64_t price = GetLevelPrice(id);
  if (const std::string closed = WhyLevelClosed(id); !closed.empty()) return UITip::ShowTip(closed);
  if (!CanPayLevel(id)) return UITip::ShowTip(C::Format(3840, {GameUtil::BigNumText(price)}));
  if (IsLevelWin(id) && !IsOnLevelMap(id)) {
    SweepLevel(id);
    return SetEffort(id, Effort(id) - price);
  }
  if (Column(id, "role").empty()) return GoOnWalking(id, price);
  if (fights < 2) return BattleSystem::Enter([&] { FightLevel(id, nullptr, false, price); });
  const int most = std::min(fights, MostLevelFights(id));
  int fought = 0, won = 0;
  OnOnePage("the fights of a level", [&] {
    // A won fight is counted after the body has run, and an undecided one ends the row just like a
    // lost one. Two wins and then a loss give 3 fought and 2 won.
    for (bool winning = true; winning && fought < most; won += winning) {  // whoever has lost one has had enough
      winning = FightLevelAtOnce(id, price);
      ++fought;
    }
  });
  UITip::ShowTip(C::Format(24023, {fought, won}));
}
