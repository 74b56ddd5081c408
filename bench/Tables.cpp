// Starting the game: how long until all data tables are read and checked, beside what RapidJSON alone needs for the
// same files. Both begin with fresh memory, as a start does. Then what a row and a cell of it cost.
#include <benchmark/benchmark.h>
#include <rapidjson/document.h>

#include <filesystem>
#include <fstream>

#include "AssetFolders.h"
#include "Engine/Platform/Assets.h"
#include "Game/System/Config/GameConfigSystem.h"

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
  auto config = Make<GameConfigSystem>();
  for (auto _ : state) RunningRoutine::Start(config.Get(), config->Prepare(), "");
  if (config->jsonObjects().Size() < 40 || !config->DamagedTables().empty()) state.SkipWithError("no tables");
}

// A number by the name of its column, in one row.
void ReadACell(benchmark::State& state) {
  UseAssets();
  auto table = Json::ParseObject(*Assets::Read("Config/thing.json"));
  auto row = table->Object("1001");
  for (auto _ : state) benchmark::DoNotOptimize(row->Int("type"));
}
void ReadACellOfRapidJson(benchmark::State& state) {
  UseAssets();
  rapidjson::Document table;
  table.Parse(Assets::Read("Config/thing.json")->c_str());
  const rapidjson::Value& row = table["1001"];
  for (auto _ : state) benchmark::DoNotOptimize(row["type"].GetInt());
}

void FindARow(benchmark::State& state) {
  UseAssets();
  auto table = Json::ParseObject(*Assets::Read("Config/thing.json"));
  const std::string id = "2031";
  for (auto _ : state) benchmark::DoNotOptimize(table->Object(id));
}
void FindARowOfRapidJson(benchmark::State& state) {
  UseAssets();
  rapidjson::Document table;
  table.Parse(Assets::Read("Config/thing.json")->c_str());
  const std::string id = "2031";
  for (auto _ : state) benchmark::DoNotOptimize(&table[id.c_str()]);
}
}  // namespace

BENCHMARK(RapidJsonAlone)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(PrepareTables)->Unit(benchmark::kMillisecond)->Iterations(1);
BENCHMARK(ReadACellOfRapidJson);
BENCHMARK(ReadACell);
BENCHMARK(FindARowOfRapidJson);
BENCHMARK(FindARow);
