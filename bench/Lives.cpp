// A life as the player waits for it: its years, all systems and windows at work, and keeping it.
#include <benchmark/benchmark.h>

#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Game/Common/C.h"
#include "Game/System/Task/TaskSystem.h"
#include "bench/Life.h"

namespace {
// With so many more things to do than a life begins with.
void LiveAHundredYears(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    Life life(0);
    auto rows = C::Rows("task");
    for (int64_t i = 0; i < state.range(0); ++i)
      TaskSystem::active->AddTask(rows[rows.size() - 1 - static_cast<size_t>(i)]->Text("id"), false);
    state.ResumeTiming();
    life.LivePassing(100);
  }
}

// From the last year to the first page of the next life.
void BeginTheNextLife(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    Life life(40);
    state.ResumeTiming();
    life.game.GameOver("age");
    MainLoop::Step(1.0 / 60);
    life.driver.Tap("btnReplay");
    while (life.game.Over() || !life.driver.Find("UIDialogUserEdit")) MainLoop::Step(1.0 / 60);
  }
}

void SaveEightyYears(benchmark::State& state) {
  Life life(80);
  for (auto _ : state) life.game.SaveCurrent();
  state.counters["bytes"] = static_cast<double>(GameSmall::GetRecord(0).size());
}

void LoadEightyYears(benchmark::State& state) {
  Life life(80);
  const std::string record = life.game.Save(0, false);
  for (auto _ : state) {
    life.game.StopGame();
    life.game.RemoveGame();
    GameSmall::SetRecord(record, 0);
    life.game.StartGame();
  }
  if (!life.game.Loaded) state.SkipWithError("the life was not loaded");
}

void StoreItsText(benchmark::State& state) {  // the floor of saving
  Life life(80);
  const std::string record = life.game.Save(0, false);
  for (auto _ : state) {
    EncryptedPrefs::SetString("copy", record + std::to_string(state.iterations()));
    EncryptedPrefs::Save();
  }
}
}  // namespace

BENCHMARK(LiveAHundredYears)->Arg(0)->Arg(50)->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK(BeginTheNextLife)->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK(SaveEightyYears)->Unit(benchmark::kMillisecond);
BENCHMARK(StoreItsText)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadEightyYears)->Unit(benchmark::kMillisecond);
