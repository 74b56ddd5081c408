// What a player waits for when a thing is looked at, looked up or bought, each beside its floor.
#include <benchmark/benchmark.h>

#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Common/Events.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Role/Seeking.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Thing/ThingGet.h"
#include "UI/Thing/UIThingBook.h"
#include "bench/Life.h"

namespace {
// Allowed: six times the floor. Asked about two things in turn, since the same one is answered from memory.
void WaysToAThing(benchmark::State& state) {
  Life life(1);
  const std::string things[]{"3001", "1014"};
  int i = 0;
  for (auto _ : state) benchmark::DoNotOptimize(ThingGet::Instance().GetInfos(things[++i % 2]).size());
}
void WhoHasAThing(benchmark::State& state) {
  Life life(1);
  const std::string things[]{"3001", "1014"};
  int i = 0;
  for (auto _ : state) benchmark::DoNotOptimize(GameUtil::FindRolesWithThing(things[++i % 2], 1).size());
}

// Reads the tables. Allowed: a frame.
void FirstQuestionOfALife(benchmark::State& state) {
  Life life(1);
  for (auto _ : state) {
    benchmark::DoNotOptimize(ThingGet::Instance().GetInfos("3001").size());
    state.PauseTiming();
    Common::Emit(Event::GameStop, {});
    state.ResumeTiming();
  }
}

// Allowed: half as much again as the floor, a list of as many plain rows.
void BookOfItems(benchmark::State& state) {
  Life life(1);
  UIThingBook::ShowThings(ThingType::Item);
  auto* book = App::UI()->GetWindow<UIThingBook>().Get();
  const Ids ids = UIThingBook::Find(ThingType::Item, -1, -1);
  for (auto _ : state) book->SetThings(ids);
}
void PlainListOfAsMany(benchmark::State& state) {
  Life life(1);
  UIThingBook::ShowThings(ThingType::Item);
  auto list = App::UI()->GetWindow<UIThingBook>()->Owner()->GetAllBelow<ListCtrl>().at(0);
  const Ids ids = UIThingBook::Find(ThingType::Item, -1, -1);
  for (auto _ : state) list->UpdateData(ids);
}

// Allowed: half as much again as the floor.
constexpr int kMany = 10000;
void BeVeryIll(Role& player) {  // who is well takes nothing
  player.SetHpMax(Role::HpMaxCap);
  player.SetHp(1);
}
void BoughtAndUsed(benchmark::State& state) {
  Life life(1);
  Role& player = *life.game.player;
  auto& shop = *ShopSystem::active;
  EventLog::SetDisabled(true);
  for (auto _ : state) {
    player.SetMoney(1000000);
    BeVeryIll(player);
    ShopSystem::UseBought(player, "3001", shop.Offer(*shop.Seller(), "3001").Make(kMany));
  }
  EventLog::SetDisabled(false);
}
void UsedFromTheBag(benchmark::State& state) {
  Life life(1);
  Role& player = *life.game.player;
  EventLog::SetDisabled(true);
  for (auto _ : state) {
    BeVeryIll(player);
    Ref<Thing> medicine = player.AddThing("3001", kMany);
    while (medicine->owner && medicine->count > 0) medicine->Use(nullptr);
  }
  EventLog::SetDisabled(false);
}
}  // namespace

BENCHMARK(WaysToAThing)->Unit(benchmark::kMicrosecond);
BENCHMARK(WhoHasAThing)->Unit(benchmark::kMicrosecond);
BENCHMARK(FirstQuestionOfALife)->Unit(benchmark::kMillisecond);
BENCHMARK(BookOfItems)->Unit(benchmark::kMillisecond);
BENCHMARK(PlainListOfAsMany)->Unit(benchmark::kMillisecond);
BENCHMARK(BoughtAndUsed)->Unit(benchmark::kMillisecond);
BENCHMARK(UsedFromTheBag)->Unit(benchmark::kMillisecond);
