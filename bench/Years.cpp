// The yearly step of everybody in the country: it has to fit into one frame of 16 ms with 2,000 people, and to grow no
// faster than they do.
#include <benchmark/benchmark.h>

#include "AssetFolders.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Small/GameSmall.h"

namespace {
// The people of the tables over and over.
struct Country {
  Ref<RoleSystem> roles;
  explicit Country(int64_t size) {
    Log::Quiet(true);
    Assets::SetFolders({ASSETS, MADE_ASSETS});
    static const Ref<JsonObject> tables = [] {
      auto all = Make<JsonObject>();
      for (std::string name : {"role", "thing", "global", "lang", "role_star", "five_elements", "level_ratio",
                               "star_ratio", "quality_ratio"})
        all->Set(name, Json::Parse(*Assets::Read("Config/" + name + ".json"), name));
      return all;
    }();
    C::UseTables(tables);
    CalcUtility::Init();
    auto object = SceneObject::New("life");
    auto* game = object->Add<GameSmall>();
    GameBase::active = game;
    game->Started = true;
    roles = object->Add<RoleSystem>();
    roles->g = game;
    roles->_Init();
    auto rows = roles->AllHumanData();
    for (int64_t i = 0; i < size; ++i) {
      auto role = Make<Role>();
      role->tid = rows[i % rows.size()]->Text("id");
      role->id = std::to_string(-i - 1);
      role->Init();
      roles->AddRole(role.Get());
    }
  }
  ~Country() {
    Scenes::Clear();
    roles = nullptr;
    Object::FreeUnheld();
    C::UseTables(nullptr);
  }
};

void LookAtEverybody(benchmark::State& state) {  // the floor
  Country country(state.range(0));
  for (auto _ : state) {
    int64_t sum = 0;
    for (auto [id, role] : country.roles->Roles().Each()) sum += role->Hp();
    benchmark::DoNotOptimize(sum);
  }
}

void AYearOfEverybody(benchmark::State& state) {
  Country country(state.range(0));
  for (auto _ : state) country.roles->_UpdateRound();
}
}  // namespace

BENCHMARK(LookAtEverybody)->Arg(200)->Arg(2000)->Arg(20000)->Unit(benchmark::kMillisecond);
BENCHMARK(AYearOfEverybody)->Arg(200)->Arg(2000)->Arg(20000)->Unit(benchmark::kMillisecond);
