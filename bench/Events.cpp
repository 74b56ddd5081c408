// An event that ten listeners hear, beside ten virtual calls.
#include <benchmark/benchmark.h>

#include "Engine/Core/EventEmitter.h"

namespace {
// Times an emitter that brings an event to ten listeners against ten direct virtual calls with the
// same two arguments. Hear does no more than add the number of arguments, so nearly all the time
// is delivery.
struct Listener : Object {
  virtual void Hear(Args& args) { heard += args.size(); }
  size_t heard = 0;
};

void TenVirtualCalls(benchmark::State& state) {
  std::vector<Ref<Listener>> listeners;
  for (int i = 0; i < 10; ++i) listeners.push_back(Make<Listener>());
  Args args = {1, "two"};
  for (auto _ : state)
    for (auto& listener : listeners) {
      Listener* one = listener.Get();
      // Hides the object's origin from the compiler, which could otherwise replace the virtual
      // call with the body of Hear.
      benchmark::DoNotOptimize(one);
      one->Hear(args);
    }
}
BENCHMARK(TenVirtualCalls);

void EventToTen(benchmark::State& state) {
  std::vector<Ref<Listener>> listeners;
  EventEmitter emitter;
  for (int i = 0; i < 10; ++i) {
    listeners.push_back(Make<Listener>());
    emitter.OnEvent("news", {listeners.back(), &Listener::Hear});
  }
  Args args = {1, "two"};
  for (auto _ : state) emitter.EmitEvent("news", args);
}
BENCHMARK(EventToTen);
}  // namespace
