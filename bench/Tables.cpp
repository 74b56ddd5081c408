// Starting the game: how long until all data tables are ready, beside what RapidJSON alone needs for the same files.
// Both begin with fresh memory, as a start does. Then what a row and a cell of it cost.
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include <filesystem>
#include <fstream>

#include "AssetFolders.h"
#include "Engine/Platform/Assets.h"
#include "Framework/System/Config/ConfigSystem.h"

namespace {
void UseAssets() { Assets::SetFolders({ASSETS, MADE_ASSETS}); }

void RapidJsonAlone(benchmark::State& state) {
  UseAssets();
  auto names = Json::Parse(*Assets::Read("Config/__index.json")).To<JsonArray>();
  std::vector<rapidjson::Document> documents(names->Size());
  for (auto _ : state)
    for (size_t i = 0; i < documents.size(); ++i) {
      std::string path = ASSETS "/Config/" + names->At(i).ToStr() + ".json", text;
      if (names->At(i).View().starts_with("en_")) continue;
      text.resize(std::filesystem::file_size(path));
      std::ifstream(path).read(text.data(), static_cast<std::streamsize>(text.size()));
      documents[i].Parse<rapidjson::kParseFullPrecisionFlag>(text.data(), text.size());
    }
}

void PrepareTables(benchmark::State& state) {
  UseAssets();
  auto config = Make<ConfigSystem>();
  for (auto _ : state) RunningRoutine::Start(config.Get(), config->Prepare(), "");
  if (config->jsonObjects().Size() < 40 || !config->DamagedTables().empty()) state.SkipWithError("no tables");
}

void ReadACell(benchmark::State& state) {
  UseAssets();
  auto row = Json::ParseObject(*Assets::Read("Config/thing.json"))->Each().begin().operator*().value.To<JsonObject>();
  for (auto _ : state) benchmark::DoNotOptimize(row->Int("param4"));
}

void FindARow(benchmark::State& state) {
  UseAssets();
  auto table = Json::ParseObject(*Assets::Read("Config/thing.json"));
  std::string id = table->Each().begin().operator*().key.Str();
  for (auto _ : state) benchmark::DoNotOptimize(table->Object(id));
}
}  // namespace

BENCHMARK(RapidJsonAlone)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(PrepareTables)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(ReadACell);
BENCHMARK(FindARow);
