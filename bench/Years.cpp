// The yearly step of everybody in the country: it has to fit into one frame of 16 ms with 2,000 people, and to grow no
// faster than they do.
#include <benchmark/benchmark.h>

#include "bench/Country.h"

namespace {
// The people of the tables over and over.
struct Crowd : Country {
  explicit Crowd(int64_t size) {
    auto rows = roles->AllHumanData();
    for (int64_t i = 0; i < size; ++i) {
      auto role = Make<Role>();
      role->tid = rows[i % rows.size()]->Text("id");
      role->id = std::to_string(-i - 1);
      role->Init();
      roles->AddRole(role.Get());
    }
  }
  ~Crowd() {
    roles = nullptr;
    Scenes::Clear();
    Object::FreeUnheld();
  }
};

void LookAtEverybody(benchmark::State& state) {  // the floor
  Crowd country(state.range(0));
  for (auto _ : state) {
    int64_t sum = 0;
    for (auto [id, role] : country.roles->Roles().Each()) sum += role->Hp();
    benchmark::DoNotOptimize(sum);
  }
}

void AYearOfEverybody(benchmark::State& state) {
  Crowd country(state.range(0));
  for (auto _ : state) country.roles->_UpdateRound();
}
}  // namespace

BENCHMARK(LookAtEverybody)->Arg(200)->Arg(2000)->Arg(20000)->Unit(benchmark::kMillisecond);
BENCHMARK(AYearOfEverybody)->Arg(200)->Arg(2000)->Arg(20000)->Unit(benchmark::kMillisecond);
