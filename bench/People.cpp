// The people of the country: made from their rows, asked for their power after something changed, and for one property.
// The floor of a property is a look into each table that it reads.
#include <benchmark/benchmark.h>

#include "Game/Entity/Skill/Skill.h"
#include "bench/Country.h"

namespace {
// Asks for a role for each row of the role table and holds those it gets, so that they last as
// long as the benchmark. The functions below time making them, their power, saving and loading,
// and one property of a skill.
struct People : Country {
  People() {
    for (auto [id, row] : C::Table("role")->Each())
      if (Ref<Role> role = roles->GetRole(id.Str())) all.push_back(role);
  }
  std::vector<Ref<Role>> all;
};

void MakingEverybody(benchmark::State& state) {
  // The temporary lives for one statement, so each pass also reads the tables and takes the whole
  // country down again.
  for (auto _ : state) benchmark::DoNotOptimize(People().all.size());
}

void PowerOfEverybody(benchmark::State& state) {
  People people;
  for (auto _ : state)
    for (auto& role : people.all) {
      // Marked as out of date, so that Power() has to reckon again and cannot return a kept value.
      role->SetPowerDirty(true);
      benchmark::DoNotOptimize(role->Power());
    }
  // Counts people and not passes: 10 passes over 200 people are 2,000 items.
  state.SetItemsProcessed(state.iterations() * static_cast<int64_t>(people.all.size()));
}

void SavingEverybody(benchmark::State& state) {
  People people;
  for (auto _ : state) {
    auto records = Make<JsonArray>();
    for (auto& role : people.all) {
      auto record = Make<JsonObject>();
      role->Save(record);
      records->Add(record);
    }
    benchmark::DoNotOptimize(Json::Write(records));
    // Let go before FreeUnheld, which could not free the array while this still held it.
    records = nullptr;
    Object::FreeUnheld();
  }
}

void LoadingEverybody(benchmark::State& state) {
  People people;
  std::vector<std::string> records;
  for (auto& role : people.all) records.push_back(role->Save(nullptr));
  for (auto _ : state) {
    for (auto& record : records) {
      // Nobody keeps the loaded role, so it is unheld after its turn and FreeUnheld clears it away
      // within the timed pass.
      auto role = Make<Role>();
      role->BaseObject::Init();
      role->Load(record, nullptr);
    }
    Object::FreeUnheld();
  }
}

void PropertyOfASkill(benchmark::State& state) {
  People people;
  // The skill is fetched only if it could be added. The lines after this need it, so the first
  // person must be able to take it.
  auto skill = As<Skill>(people.all[0]->AddThing("1098", 1) ? Ref<Thing>(people.all[0]->GetThing("1098")) : nullptr);
  skill->SetGrown(3, 4);
  for (auto _ : state) benchmark::DoNotOptimize(skill->GetPropValue("atk"));
}
}  // namespace

BENCHMARK(MakingEverybody)->Unit(benchmark::kMillisecond);
BENCHMARK(PowerOfEverybody)->Unit(benchmark::kMillisecond);
BENCHMARK(SavingEverybody)->Unit(benchmark::kMillisecond);
BENCHMARK(LoadingEverybody)->Unit(benchmark::kMillisecond);
BENCHMARK(PropertyOfASkill);
