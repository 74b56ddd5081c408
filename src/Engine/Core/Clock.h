// The four clocks. The main loop steps them, so tests and benchmarks live a hundred years in a second.
#pragma once
#include <cstdint>

namespace Clock {
// Game time in seconds since the start; stands still while the scale is 0.
double Now();
float Delta();  // of this frame
// The same, whatever the scale.
double Unscaled();
float UnscaledDelta();
// The length of one fixed step.
float FixedStep();
float Scale();
void SetScale(float scale);
int64_t Frame();

// The wall clock: seconds since 1970 in UTC. Moves with the frames where time is simulated.
double WallTime();

// For the main loop and for tests.
void Advance(double seconds);
void Simulate(bool on, double startWallTime = 1767225600);  // 2026-01-01
void Reset();
}  // namespace Clock
