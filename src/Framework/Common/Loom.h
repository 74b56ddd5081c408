// Brings the work of other threads to the main thread, where everything of the game lives, and starts such work.
#pragma once
#include <functional>

#include "Engine/Scene/Component.h"

class Loom : public Component {
 public:
  Loom() : Component(kEarlyFrame) {}
  static void Initialize();  // once; afterwards any thread may queue
  static Loom* Current();

  // From any thread: runs the action in the next frame, before timers and routines.
  static void QueueOnMainThread(std::function<void()> action);
  // From the main thread: not before so many seconds of game time have passed.
  static void QueueOnMainThread(std::function<void()> action, float seconds);

  // Runs the action on a thread of its own. While eight are running the caller waits. It gets plain data, nothing that
  // the game's objects share, and what it throws is dropped.
  static void RunAsync(std::function<void()> action);
  // Until all of them have ended.
  static void WaitForAll();

 protected:
  void Created() override;
  void SwitchedOn(bool on) override;
  void EarlyFrame() override;
};
