// A running life with the roles of the country, without any other system.
#pragma once
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Game/Common/CalcBase.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Game/Tables.h"

// Sets up a small life for tests that need roles. A test may call RealTables, then must call
// Begin, and adds further systems with Start, which hangs them on the same object as the game.
// TearDown clears the scene and runs one more frame before the tables go.
struct CountryTest : TablesTest {
  // The tables of the game itself.
  void RealTables(std::initializer_list<const char*> more = {}) {
    auto tables = Make<JsonObject>();
    for (const char* name : more)
      tables->Set(std::string(name), Json::Parse(*Assets::Read("Config/" + std::string(name) + ".json"), name));
    for (const char* name :
         {"role", "thing", "global", "lang", "role_star", "five_elements", "level_ratio", "star_ratio", "quality_ratio",
          "place", "talk", "place_pos", "place_pos_mgr", "place_level", "role_pass"})
      tables->Set(std::string(name), Json::Parse(*Assets::Read("Config/" + std::string(name) + ".json"), name));
    C::UseTables(tables);
    CalcUtility::Init();
    real = true;
  }
  void Begin() {
    // Drops whatever scene is left, so the new life starts alone.
    Scenes::Clear();
    auto object = SceneObject::New("life");
    game = object->Add<GameSmall>();
    GameBase::active = game;
    game->Started = true;
    // A fixed seed keeps runs alike.
    game->seed = 7;
    if (real) object->Add<FiveElementsSystem>()->_Init();
    roles = Start<RoleSystem>();
  }
  // One more system of the life.
  template <class T>
  Ref<T> Start() {
    auto system = game->Owner()->Add<T>();
    // The system gets its game before _Init, which may already need it.
    system->g = game;
    system->_Init();
    return system;
  }
  void TearDown() override {
    Scenes::Clear();
    Frame();  // only its end lets go of them
    TablesTest::TearDown();
  }
  static void Frame() { MainLoop::Step(0.02); }

  bool real = false;
  Ref<GameSmall> game;
  Ref<RoleSystem> roles;
};
