/*
 * Keeps one shared state that Advance moves on by a frame, so the game clocks stand still between
 * two calls. WallTime asks the system instead, unless Simulate has switched it to the stored time.
 */
#include "Engine/Core/Clock.h"

#include <chrono>

namespace {
struct State {
  double now = 0, unscaled = 0, wall = 0;
  float delta = 0, unscaledDelta = 0, fixedStep = 0.02f, scale = 1;
  int64_t frame = 0;
  bool simulated = false;
} state;
}  // namespace

double Clock::Now() { return state.now; }
float Clock::Delta() { return state.delta; }
double Clock::Unscaled() { return state.unscaled; }
float Clock::UnscaledDelta() { return state.unscaledDelta; }
float Clock::FixedStep() { return state.fixedStep; }
float Clock::Scale() { return state.scale; }
// A negative scale or NaN fails the comparison and becomes 0, which stops game time.
void Clock::SetScale(float scale) { state.scale = scale > 0 ? scale : 0; }
int64_t Clock::Frame() { return state.frame; }

double Clock::WallTime() {
  if (state.simulated) return state.wall;
  return std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count();
}

void Clock::Advance(double seconds) {
  ++state.frame;
  state.unscaledDelta = static_cast<float>(seconds);
  state.delta = state.unscaledDelta * state.scale;
  state.unscaled += seconds;
  state.wall += seconds;
  // At scale 0.5 a step of 0.02 seconds adds 0.01 here and 0.02 to the unscaled time.
  state.now += seconds * state.scale;
}

void Clock::Simulate(bool on, double startWallTime) {
  state.simulated = on;
  state.wall = startWallTime;
}

void Clock::Reset() {
  bool simulated = state.simulated;
  // Read before the state is wiped, so that a simulated wall clock goes on from where it stood.
  double wall = WallTime();
  state = {};
  if (simulated) Simulate(true, wall);
}
