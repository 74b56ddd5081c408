// What a year asks thousands of times: conditions and lines of story events, and the formulas of things.
#include <benchmark/benchmark.h>

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/StringUtil.h"
#include "Game/System/Event/GameEventSystem.h"

namespace {
// EvalValue and FillTemplate are handed only text, so the variables have to reach them through
// GameEventSystem::active. Each benchmark builds its Story before the timed loop, which keeps this
// setup out of the figure.
struct Story {
  Ref<GameEventSystem> events = Make<GameEventSystem>();
  Story() {
    GameEventSystem::active = events;
    events->SetVar("k", "12");
    events->SetVar(5, "Wu Shan");
  }
};

void ReadAVariable(benchmark::State& state) {
  Story story;
  for (auto _ : state) benchmark::DoNotOptimize(StringUtil::EvalValue("v.k"));
}

void CopyALine(benchmark::State& state) {  // the least that a filled line costs
  // About as long as the line of FillALine once it is filled: there 88 characters become 91 when
  // the 4 of {v5} give way to the 7 of Wu Shan.
  std::string line(90, 0);
  for (auto _ : state) benchmark::DoNotOptimize(std::string(line));
}

void FillALine(benchmark::State& state) {
  Story story;
  std::string line = "At dusk {v5} sits down on the quay, counts the boats, and says nothing for a good while.";
  for (auto _ : state) benchmark::DoNotOptimize(StringUtil::FillTemplate(line));
}

void FormulasOfAThing(benchmark::State& state) {
  std::string text = "fplimit 1;def 1.0;critdef 1.0;blk 1.0";
  for (auto _ : state) {
    benchmark::DoNotOptimize(CalcUtility::Parse(text));
    Object::FreeUnheld();
  }
}

void PropertyByTheTables(benchmark::State& state) {
  C::UseTables(Json::ParseObject(R"({"level_ratio": {"1": {"out": 1}}, "star_ratio": {"1": {"out": 1}}})"));
  CalcUtility::Init();
  // auto copies the first entry, so the formula outlives the temporary list that Parse returns.
  auto calc = CalcUtility::Parse("atk 1")[0];
  for (auto _ : state) benchmark::DoNotOptimize(CalcUtility::Calc(calc.Get(), 12.5f, 3, 4, 0.9f));
  // The benchmarks share one process, so the small tables are withdrawn before another one runs.
  C::UseTables(nullptr);
}
}  // namespace

BENCHMARK(ReadAVariable);
BENCHMARK(CopyALine);
BENCHMARK(FillALine);
BENCHMARK(FormulasOfAThing);
BENCHMARK(PropertyByTheTables);
