// Long work on the main thread takes its share of each frame, all such work together: half of it while there is
// something to look at, nearly all before.
//
//   FrameShare share;
//   for (...) { ...; if (share.Used()) { co_await NextFrame(); share.Begin(); } }
#pragma once
#include <chrono>

#include "Engine/Core/Clock.h"
#include "Engine/Scene/Scenes.h"

class FrameShare {
 public:
  FrameShare() { Begin(); }
  void Begin() {
    if (std::exchange(frame_, Clock::Frame()) != Clock::Frame()) since_ = Time::now();
  }
  bool Used() const {
    return std::chrono::duration<double>(Time::now() - since_).count() > (Scenes::Current().empty() ? 0.1 : 0.008);
  }

 private:
  using Time = std::chrono::steady_clock;
  static inline int64_t frame_ = -1;
  static inline Time::time_point since_;  // the first of them has begun in this frame
};
