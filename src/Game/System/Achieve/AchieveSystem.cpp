/*
 * Counts achievements from game events and carries the counts over from life to life. The handlers
 * bound in OnAwake give CountWhere a test; it adds one through CountAchieve for an achievement
 * that passes, and OnAchieveOver announces the one that has just reached its target. Two counts
 * run side by side: Achieve::Count lasts over all lives, while lifeCounts is cleared with the life
 * and limits what one life may add. Saving starts from rowlessCounts, so that stored entries
 * without a row in the table are written back too.
 */
#include "Game/System/Achieve/AchieveSystem.h"

#include <set>

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UITip.h"
#include "Framework/System/UI/UITipAchieve.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Achieve/Achieve.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Thing/ThingSystem.h"

MEMBERS(AchieveSystem, GameSystem)

namespace {
enum Family { Life = 0, Things = 1, Stories = 2, People = 3 };
constexpr char kUses[] = "event_use";
}  // namespace

void AchieveSystem::OnAwake() {
  GameSystem::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetPower, {this, &AchieveSystem::OnRoleSetPower});
  handleAbout(GameUtil::Player, Event::RoleSetAge, {this, &AchieveSystem::OnRoleSetAge});
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &AchieveSystem::OnRoleSetThing});
  handle(Event::PlayerRelation, {this, &AchieveSystem::OnPlayerRelation});
  handle(Event::GameEvent, {this, &AchieveSystem::OnGameEvent});
  handle(Event::SaveCurrent, {this, &AchieveSystem::OnSaveCurrent});
  handle(Event::RoleSetTitle, {this, &AchieveSystem::OnRoleSetTitle});
  handle(Event::RoleAddTitle, {this, &AchieveSystem::OnRoleAddTitle});
  handle(Event::RoleRemoveTitle, {this, &AchieveSystem::OnRoleRmTitle});
}

void AchieveSystem::_Init() {
  GameSystem::_Init();
  Name = "achieve";
  active = this;
  // The tables must come first: TakeOver goes through the loaded achievements, and with none
  // loaded it would treat all stored counts as rowless.
  LoadTables();
  LoadStore();
}

void AchieveSystem::LoadTables() {
  for (auto& row : C::Rows("achieve")) {
    // A row with a negative type is left out altogether; a count stored for it stays in
    // rowlessCounts.
    if (row->Int("type") < 0) continue;
    auto achieve = Make<Achieve>(row);
    achieves[achieve->Id()] = achieve;
    achievesByType[achieve->Type()].push_back(achieve);
  }
  for (auto& row : C::Rows("title")) {
    auto title = Make<Title>(row);
    titles[title->Id()] = title;
    titlesByType[title->Type()].push_back(title);
  }
}

void AchieveSystem::_UpdateRound() {
  GameSystem::_UpdateRound();
  if (Ref<Role> me = player()) RoleUpdateTitle(me.Get());
}

void AchieveSystem::_Stop() {
  // Only what belongs to one life is cleared. The counts in the achievements stay, and HasReset
  // must fall back so that the next life may call Reset again.
  GameSystem::_Stop();
  lifeCounts.Clear();
  HasReset = false;
}

// --- Counting

Found<Achieve> AchieveSystem::GetAchieve(const std::string& id) { return achieves.Get(id).Get(); }
// An unknown type gets an empty list put into the map, so the reference stays valid.
const std::vector<Ref<Achieve>>& AchieveSystem::GetAchieves(int type) { return achievesByType[type]; }

// Adds n to both counts, and keeps to no limit per life; that is CountWhere's part. Comparing
// IsOver before and after makes the announcement come once: with target 3, going from 2 to 3 tells
// it, and a later call does not.
void AchieveSystem::CountAchieve(Achieve* achieve, int n) {
  const bool before = achieve->IsOver();
  achieve->AddCount(n);
  lifeCounts[achieve->Id()] += n;
  if (!before && achieve->IsOver()) OnAchieveOver(achieve);
}

void AchieveSystem::OnAchieveOver(Achieve* achieve) {
  UITipAchieve::ShowTip(C::Format(3246, {ConfigRowUtil::GetName(achieve->Row)}));
  // The event variable goes up by one per finished achievement; without an active event system
  // only the tip is shown.
  if (auto story = GameEventSystem::active.Get()) story->SetVar("achieved", story->GetVar("achieved") + 1);
}

template <class Holds>
void AchieveSystem::CountWhere(int type, int subType, Holds holds) {
  // Nothing counts until the system has started.
  if (!Started) return;
  // One call adds at most 1 to an achievement. With target 3 and game_count 1, events bring it
  // forward once in a life, so it takes three lives. The test itself comes last, because it may
  // have to gather things or relations.
  for (auto& achieve : achievesByType[type])
    if (!achieve->IsOver() && achieve->SubType() == subType && lifeCounts.Get(achieve->Id()) < achieve->GameCount() &&
        holds(*achieve))
      CountAchieve(achieve.Get(), 1);
}

void AchieveSystem::OnRoleSetPower() {
  constexpr int kPower = 0;
  CountWhere(Life, kPower, [power = player()->Power()](Achieve& a) { return Value(a.Param0()).ToLong() <= power; });
}

void AchieveSystem::OnRoleSetAge() {
  constexpr int kAge = 1;
  CountWhere(Life, kAge, [age = player()->Age()](Achieve& a) { return Value(a.Param0()).ToLong() <= age; });
}

// So many different ones, of one kind of skills, equipment or states, or of any.
void AchieveSystem::OnRoleSetThing(Ref<Role> role, Ref<Thing> thing) {
  // These numbers are matched with sub_type in the table; -1 stands for things that no achievement
  // here counts.
  const int subType = !thing                                ? -1
                      : thing->type == ThingType::Skill     ? 0
                      : thing->type == ThingType::Equipment ? 1
                      : thing->type == ThingType::RoleState ? 5
                                                            : -1;
  if (subType < 0 || !Started) return;
  Role::Things held;  // gathered once somebody asks
  CountWhere(Things, subType, [&](Achieve& a) {
    if (held.empty()) held = role->GetThings(thing->type);
    const int kind = Value(a.Param1()).ToInt();
    // Things with the same tid count once: three of one tid and one of another make 2. Kind -1
    // lets in things of any Param0.
    std::set<std::string> different;
    for (auto& one : held)
      if (kind == -1 || one->Param0() == kind) different.insert(one->tid);
    return static_cast<int64_t>(different.size()) >= Value(a.Param0()).ToLong();
  });
}

void AchieveSystem::OnPlayerRelation(Ref<RoleFeel> feel) {
  if (!feel) return;
  CountWhere(People, 0, [&](Achieve& a) {
    const int kinds = Value(a.Param1()).ToInt();
    // The kinds are bits. The changed relation must share at least one with the row, so that a
    // change of another kind does not count, and then the number of people related in those kinds
    // decides.
    return feel->relation & kinds &&
           std::ssize(RelationSystem::Related(GameUtil::PlayerId, kinds)) >= Value(a.Param0()).ToLong();
  });
}

// Any of the listed events; above 0 it must have brought that much, below 0 have cost it.
void AchieveSystem::OnGameEvent(const std::string& id, Ref<JsonObject>, int64_t result) {
  CountWhere(Stories, 0, [&](Achieve& a) {
    const int64_t least = Value(a.Param0()).ToLong();
    // With least 50 a result of 80 counts and 20 does not; with -50 a result of -80 counts and -20
    // does not; with 0 the event alone is enough.
    return Contains(C::Words(a.Param1()), id) && (least == 0 || (least > 0 ? result >= least : result <= least));
  });
}

void AchieveSystem::Reset() {
  // Works once in a life: HasReset is kept with the life's record, and further calls return here
  // until _Stop lowers it.
  if (std::exchange(HasReset, true)) return;
  lifeCounts.Clear();
  for (auto [id, achieve] : achieves.Each()) achieve->Clear();
  EventUse = 0;
  if (ThingSystem::active) ThingSystem::active->ClearEventBook();
}

// --- What is kept: the counts with the account, this life's with the life

void AchieveSystem::LoadStore() {
  auto store = kept.Read();
  if (!store) return;
  // If the version check fails, a tip is shown and nothing is taken over from the store.
  if (!App::Data()->CheckAchieveVersion(store->Int("version"))) return UITip::ShowTip(3601);
  TakeOver(store);
}

void AchieveSystem::TakeOver(const Ref<JsonObject>& store) {
  // Starts with a copy of everything stored and takes out each id that has a row, so what remains
  // has no achievement to hold it. It also still has the version and the uses of the book, which
  // saving sets anew.
  rowlessCounts = store->Copy();
  for (auto [id, achieve] : achieves.Each()) {
    achieve->LoadFrom(store.Get());
    rowlessCounts->Remove(id);
  }
  EventUse = store->Int(kUses);
}

void AchieveSystem::OnSaveCurrent() {
  auto store = rowlessCounts ? rowlessCounts->Copy() : Make<JsonObject>();
  store->Set("version", App::Data()->UserAchieveVersion());
  for (auto [id, achieve] : achieves.Each()) achieve->SaveTo(store.Get());
  // The copy may carry an old number of uses. It has to go first, since a zero is not written and
  // the old number would otherwise come back after Reset.
  store->Remove(kUses);
  if (EventUse > 0) store->Set(kUses, EventUse);
  // If Write hands back a record, its counts replace those in memory.
  if (auto more = kept.Write(store)) TakeOver(more);
}

void AchieveSystem::Fields(Record& r) {
  r("count", lifeCounts, {});
  r("reset", HasReset, false);
}
