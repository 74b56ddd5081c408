// Battles without a picture: one of two people with all that follows from it, a thousand in a row, two places with
// thirty fighters each, and one that is watched to its end. The floor is to read once what two fighters can do.
#include <benchmark/benchmark.h>

#include "Game/Entity/Role/RoleGroup.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/Bout.h"
#include "Game/System/Relation/RelationSystem.h"
#include "bench/Country.h"

namespace {
// Times fights in a country that has no window. Arena adds the relation and battle systems to the
// life that Country makes, and its Duel sends a fight through StartBattle and keeps the result
// from being optimized away. The watched fight goes round StartBattle and plays a Bout directly.
// Each function makes its Arena before the timed loop, while FreeUnheld runs inside the loop of
// every fight, so letting go of a pass's objects is part of its time.
const std::string Ann = "100001", Bo = "100002";

struct Arena : Country {
  Arena() {
    auto* life = roles->Owner();
    relations = life->Add<RelationSystem>();
    battles = life->Add<BattleSystem>();
    // Country has already initialised its own systems by now, so these two, added later, need
    // their game and their _Init from here.
    for (GameSystem* system : std::initializer_list<GameSystem*>{relations.Get(), battles.Get()}) {
      system->g = roles->g;
      system->_Init();
    }
  }
  Ref<Role> Of(const std::string& id) { return roles->GetRole(id); }
  void Duel(const Ref<BattleInfo>& info) { benchmark::DoNotOptimize(battles->StartBattle(nullptr, info)); }
  Ref<BattleInfo> OfTwo() { return Make<BattleInfo>(BattleInfo::Params(), std::vector<Ref<Role>>{Of(Ann), Of(Bo)}); }
  Ref<RelationSystem> relations;
  Ref<BattleSystem> battles;
};

void ReadingTwoFighters(benchmark::State& state) {  // the floor
  Arena arena;
  Fighter a(arena.Of(Ann)), b(arena.Of(Bo));
  for (auto _ : state) {
    // Both are told of a change in each pass, so that Now() cannot answer from what it read in the
    // pass before.
    a.Changed();
    b.Changed();
    benchmark::DoNotOptimize(a.Now().atk + b.Now().atk);
  }
}

void AFightOfTwo(benchmark::State& state) {
  Arena arena;
  for (auto _ : state) {
    arena.Duel(arena.OfTwo());
    Object::FreeUnheld();
  }
}

void AThousandInARow(benchmark::State& state) {
  Arena arena;
  auto info = arena.OfTwo();
  for (auto _ : state) {
    arena.battles->CacheMode = true;
    // Emptied at the start of each pass, so the first of the thousand duels gains nothing from the
    // last pass. All thousand share one info.
    arena.battles->ClearCache();
    for (int i = 0; i < 1000; ++i) arena.Duel(info);
    arena.battles->CacheMode = false;
    Object::FreeUnheld();
  }
}

void TwoPlacesOfThirty(benchmark::State& state) {
  Arena arena;
  std::vector<Ref<Role>> people;
  for (auto& row : arena.roles->AllHumanData())
    if (Ref<Role> role = arena.Of(row->Text("id")); role && role->MayFight() && people.size() < 60)
      people.push_back(role);
  // half(0) takes people 0 to 29 and half(30) takes 30 to 59, so nobody stands on both sides.
  // Sixty people must have been found, as the iterators are not checked.
  auto half = [&](size_t from) {
    return Make<BattleGroup>(BattleGroup::Roles(people.begin() + from, people.begin() + from + 30), 0);
  };
  for (auto _ : state) {
    arena.Duel(Make<BattleInfo>(BattleInfo::Params(), BattleInfo::Groups{half(0), half(30)}));
    Object::FreeUnheld();
  }
}

void AWatchedFightOfTwo(benchmark::State& state) {
  Arena arena;
  // This is a static setting that outlives the arena, so it is taken back after the loop.
  BattleSystem::SetDuringBattle(true);
  auto side = [&](const std::string& id, int index) {
    auto role = arena.Of(id);
    // A fighter may come hurt out of the last bout. Full health and a cleared state let each pass
    // begin alike.
    role->SetHealth(role->HpMax());
    role->ClearBattleState();
    auto group = Make<BattleGroup>(BattleGroup::Roles{role}, index);
    group->BuildSeats();
    return group;
  };
  for (auto _ : state) {
    Make<Bout>(side(Ann, 0), side(Bo, 1), nullptr, true)->PlayOut();
    Object::FreeUnheld();
  }
  BattleSystem::SetDuringBattle(false);
}
}  // namespace

BENCHMARK(ReadingTwoFighters)->Unit(benchmark::kMicrosecond);
BENCHMARK(AFightOfTwo)->Unit(benchmark::kMicrosecond);
BENCHMARK(AThousandInARow)->Unit(benchmark::kMillisecond);
BENCHMARK(TwoPlacesOfThirty)->Unit(benchmark::kMillisecond);
BENCHMARK(AWatchedFightOfTwo)->Unit(benchmark::kMicrosecond);
