// A life as the player waits for it: its years, all systems and windows at work, and keeping it.
#include <benchmark/benchmark.h>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
struct Life {
  struct Files {
    Files() {
      Log::Quiet(true);
      Assets::SetFolders({ASSETS, MADE_ASSETS});
    }
  } files;
  Driver driver;
  GameSmall& game;
  explicit Life(int years) : game(Begin()) {
    game.player->SetLife(1000);
    LivePassing(years);
  }
  GameSmall& Begin() {
    driver.Tap("start");
    driver.Tap("UIRecord/viewport/content/0/ok");
    App::UI()->Hide("UIStory");
    return *GameUtil::CurGame();
  }
  void LivePassing(int years) {
    while (years--) {
      game.player->SetHp(game.player->HpMax());
      game.NextRound(game.PlaceId());
      if (game.Over())
        throw std::runtime_error("dead in year " + std::to_string(game.round) + " of " + game.overResult);
      MainLoop::Step(1.0 / 60);
    }
  }
};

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
