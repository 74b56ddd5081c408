// A life as the player waits for it: its years, all systems and windows at work, and keeping it.
#include <benchmark/benchmark.h>

#include "Framework/Common/Data/EncryptedPrefs.h"
#include "bench/Life.h"

namespace {
void LiveAHundredYears(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    Life life(0);
    state.ResumeTiming();
    life.LivePassing(100);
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
    GameSmall::SetFetchedRecord(record);
    life.game.RestartGame();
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

BENCHMARK(LiveAHundredYears)->Unit(benchmark::kMillisecond)->Iterations(3);
BENCHMARK(SaveEightyYears)->Unit(benchmark::kMillisecond);
BENCHMARK(StoreItsText)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadEightyYears)->Unit(benchmark::kMillisecond);
