// A life of the whole program, begun by taps as a player begins it.
#pragma once
#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

// Starts the program through a Driver, taps its way to a current game and lives the wanted years.
// The order of the members matters: files sets the folders before driver starts, and game is
// filled by Begin, which needs the driver.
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
  // The count ends only at zero, so years must not be negative.
  void LivePassing(int years) {
    while (years--) {
      // Filled up before each round so that harm does not add up over the years. If the life ends
      // all the same, the throw stops the run.
      game.player->SetHp(game.player->HpMax());
      game.NextRound(game.PlaceId());
      if (game.Over())
        throw std::runtime_error("dead in year " + std::to_string(game.round) + " of " + game.overResult);
      MainLoop::Step(1.0 / 60);
    }
  }
};
