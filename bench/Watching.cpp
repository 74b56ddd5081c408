// Twelve fighters on the screen, with their strokes, numbers and states. A frame may take no longer than that of the
// fullest other screen: "full screen".
#include <benchmark/benchmark.h>

#include "Engine/UI/Interface.h"
#include "Game/Account/DataSystem.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "bench/Life.h"

namespace {
struct Watching : Life {
  Watching() : Life(4) {
    game.player->SetAge(30);
    App::Data()->SetAutoBattle(true);
    App::Data()->SetBattleSpeed(1);
  }
  // Six a side, none of whom falls for a long time.
  void Begin() {
    BattleInfo::Groups sides;
    int next = 100001;
    for (int side = 0; side < 2; ++side) {
      BattleGroup::Roles six;
      if (side == 0) six.push_back(game.player);
      for (; six.size() < BattleSystem::maxGroupRoleCount; ++next)
        if (Ref<Role> who = RoleSystem::active->GetRole(std::to_string(next)); who && who->MayFight())
          six.push_back(who);
      for (auto& who : six) who->SetHealth(100000000);
      sides.push_back(Make<BattleGroup>(six, 0));
    }
    BattleSystem::active->StartBattle({game.player.Get(), [] {}}, Make<BattleInfo>(BattleInfo::Params(), sides));
    driver.Step(5);
  }
};

void TwelveFight(benchmark::State& state) {
  Watching watching;
  watching.Begin();
  for (auto _ : state) {
    if (!BattleSystem::active->Watching()) watching.Begin();
    MainLoop::Step(1.0 / 60);
    Interface::Picture();
  }
}
}  // namespace

BENCHMARK(TwelveFight)->Name("twelve fight on the screen")->Unit(benchmark::kMillisecond);
