// Long work on the main thread takes its share of each frame: half of it while there is something to look at, nearly
// all before.
//
//   FrameShare share;
//   for (...) { ...; if (share.Used()) { co_await NextFrame(); share.Begin(); } }
#pragma once
#include <chrono>

#include "Engine/Scene/Scenes.h"

class FrameShare {
 public:
  void Begin() { since_ = Clock::now(); }
  bool Used() const {
    return std::chrono::duration<double>(Clock::now() - since_).count() > (Scenes::Current().empty() ? 0.1 : 0.008);
  }

 private:
  using Clock = std::chrono::steady_clock;
  Clock::time_point since_ = Clock::now();
};
