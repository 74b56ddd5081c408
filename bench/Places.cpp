// A place of one's own: its year beside the same year without it (within 5 times), and its windows beside a plain list
// of as many people (within 1.5 times).
#include <benchmark/benchmark.h>

#include "Framework/System/UI/UIDialog.h"
#include "Game/Entity/Place/House.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Thing/UIThingSelect.h"
#include "bench/Life.h"

namespace {
// Times what a place of one's own adds to a year, and how long its windows take to open beside a
// plain list. Found gives each benchmark that needs it the same kind of place, with buildings,
// members, people and money. OpenAgain hides a window while the clock is paused, then times its
// opening together with the frame after it.
constexpr int kMembers = 60, kPeople = 500;

// All seven buildings, and everybody who can be found.
Ref<Place> Found(Life& life) {
  Ref<Place> place = PlaceSystem::active->CreatePlace(life.game.player.Get(), "Lamp Inn", 12, 9).Get();
  for (auto& plan : Place::Plans()) place->PlaceRole()->AddThing(plan.id, 1);
  for (auto& row : RoleSystem::active->AllHumanData()) {
    // Tested before adding, and 60 still passes, so the loop stops once the list holds 61.
    if (std::ssize(place->GetMembers()) > kMembers) break;
    // Rows under 18 never reach GetRole, so no role is asked for that would not be used.
    Ref<Role> role = row->Int("age") >= 18 ? RoleSystem::active->GetRole(row->Text("id")) : nullptr;
    if (!role) continue;
    place->AddMember(role->tid, MemberType::Worker)->BeginWork();
    role->SetClassId(place->tid);
  }
  // 500 / 20 gives 25 pieces, and they are in place before the 500 people are set.
  place->PlaceRole()->AddThing("9002", kPeople / 20);
  place->SetPeople(kPeople);
  place->AddMoney(1000000);
  return place;
}

void AYearWithoutAPlace(benchmark::State& state) {  // the floor
  Life life(3);
  for (auto _ : state) life.LivePassing(1);
}

void AYearWithAPlace(benchmark::State& state) {
  Life life(3);
  auto place = Found(life);
  for (auto _ : state) life.LivePassing(1);
  state.counters["members"] = static_cast<double>(place->GetMembers().size());
}

// The first opening is not timed, so the cost of making a window for the first time stays out. The
// name must be that of the window which open shows, or the wrong one would be hidden.
template <class F>
void OpenAgain(benchmark::State& state, const char* window, F open) {
  open();
  MainLoop::Step(1.0 / 60);
  for (auto _ : state) {
    state.PauseTiming();
    App::UI()->Hide(window);
    MainLoop::Step(1.0 / 60);
    state.ResumeTiming();
    open();
    MainLoop::Step(1.0 / 60);
  }
}

void OpenAPlainList(benchmark::State& state) {  // the floor
  Life life(1);
  auto place = Found(life);
  std::vector<Ref<Role>> people;
  // Taken from the place's own members, so the plain list is as long as the place has people
  // beside its leader.
  for (auto& member : place->GetMembersExceptLeader()) people.push_back(member->Role().Get());
  OpenAgain(state, "UIThingSelect",
            [&] { UIThingSelect::SelectRole({}, people, 1, UIThingSelect::NumberType::Power); });
}

void OpenTheBigTable(benchmark::State& state) {
  Life life(1);
  auto place = Found(life);
  OpenAgain(state, "UIPlaceBuilding", [&] { App::UI()->Show("UIPlaceBuilding", place->tid + ";9001"); });
}

void OpenThePlace(benchmark::State& state) {
  Life life(1);
  auto place = Found(life);
  OpenAgain(state, "UIPlaceMgr", [&] { App::UI()->Show("UIPlaceMgr", place->tid + ";2"); });
}
}  // namespace

// Each pass lives a later year than the one before. The fixed count lets both benchmarks cover the
// same thirty years after the third.
BENCHMARK(AYearWithoutAPlace)->Unit(benchmark::kMillisecond)->Iterations(30);
BENCHMARK(AYearWithAPlace)->Unit(benchmark::kMillisecond)->Iterations(30);
BENCHMARK(OpenAPlainList)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenTheBigTable)->Unit(benchmark::kMillisecond);
BENCHMARK(OpenThePlace)->Unit(benchmark::kMillisecond);
