// What a player waits for when a window opens that was made before: less than a frame of 16 ms, its picture included.
#include <benchmark/benchmark.h>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Interface.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"

namespace {
void ShowAgain(benchmark::State& state, const std::string& name) {
  Log::Quiet(true);
  Assets::SetFolders({ASSETS, MADE_ASSETS});
  Preferences::Open("");
  Screen::Open("", false);
  Interface::Install();
  App::Launch();
  while (Scenes::Current() != "login") MainLoop::Step(0.016);
  auto ui = App::UI();
  ui->Show(name);
  MainLoop::Step(0.016);
  for (auto _ : state) {
    state.PauseTiming();
    ui->Hide(name);
    MainLoop::Step(0.016);
    state.ResumeTiming();
    ui->Show(name);
    MainLoop::Step(0.016);
  }
  Scenes::Clear();
  Screen::Close();
}
}  // namespace

BENCHMARK_CAPTURE(ShowAgain, record list, "UIRecord")->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(ShowAgain, dialog, "UIDialog")->Unit(benchmark::kMillisecond);
