// A life with the tables of the game, and the people of the country in it.
#pragma once
#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

// Reads the tables and builds one scene object with the game and its thing and role systems,
// enough to ask for people without a window. The folders must be set before the tables are read,
// and the tables stand before CalcUtility::Init and each _Init. Tables, folders and the active
// game are global, so of two countries at once the first to go would take the tables from the
// other.
struct Country {
  Country() {
    Log::Quiet(true);
    Assets::SetFolders({ASSETS, MADE_ASSETS});
    auto tables = Make<JsonObject>();
    // Each name is both file and key: "role" is read from Config/role.json.
    for (const char* name :
         {"role", "thing", "global", "lang", "role_star", "five_elements", "level_ratio", "star_ratio", "quality_ratio",
          "place", "prop_entry", "prop_entry_data", "skill_effect", "effect_type"})
      tables->Set(std::string_view(name), Json::Parse(*Assets::Read("Config/" + std::string(name) + ".json"), name));
    C::UseTables(tables);
    CalcUtility::Init();
    auto life = SceneObject::New("life");
    auto* game = life->Add<GameSmall>();
    GameBase::active = game;
    game->Started = true;
    things = life->Add<ThingSystem>();
    roles = life->Add<RoleSystem>();
    for (GameSystem* system : std::initializer_list<GameSystem*>{things.Get(), roles.Get()}) {
      system->g = game;
      system->_Init();
    }
  }
  ~Country() {
    Scenes::Clear();
    C::UseTables(nullptr);
  }
  Ref<ThingSystem> things;
  Ref<RoleSystem> roles;
};
