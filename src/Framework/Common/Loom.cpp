/*
 * Brings actions from other threads to the main thread, where EarlyFrame runs them, and runs
 * others in the background on at most eight threads. Actions are accepted only while the component
 * is switched on, so Initialize has to come before queueing; switching off drops what waits.
 */
#include "Framework/Common/Loom.h"

#include <mutex>
#include <semaphore>
#include <thread>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"

MEMBERS(Loom, Component)

namespace {
using Action = std::function<void()>;
struct Delayed {
  double time;
  Action action;
};
std::mutex lock;  // for what stands below, but for the delayed ones, which are the main thread's
bool open = false;
std::vector<Action> actions;
std::vector<Delayed> delayed;
Weak<Loom> current;

constexpr int kMaxThreads = 8;
std::counting_semaphore<kMaxThreads> free_(kMaxThreads);

void Run(const Action& action) { Guarded(action, "queued action"); }
}  // namespace

void Loom::Initialize() {
  if (current) return;
  if (App* app = App::Instance()) app->Owner()->Add<Loom>();
}

Loom* Loom::Current() {
  Initialize();
  return current.Get();
}

void Loom::Created() { current = this; }

void Loom::SwitchedOn(bool on) {
  std::lock_guard guard(lock);
  open = on;
  if (!on) actions.clear(), delayed.clear();
}

void Loom::QueueOnMainThread(Action action) {
  std::lock_guard guard(lock);
  if (open) actions.push_back(std::move(action));
}

void Loom::QueueOnMainThread(Action action, float seconds) {
  if (seconds == 0) return QueueOnMainThread(std::move(action));
  if (open) delayed.push_back({Clock::Now() + seconds, std::move(action)});
}

void Loom::EarlyFrame() {
  std::vector<Action> batch;
  {
    std::lock_guard guard(lock);
    // Taken out under the lock but run without it, so an action may queue another, which then
    // waits for the next frame.
    batch.swap(actions);
  }
  for (auto& action : batch) Run(action);

  batch.clear();
  // All that are due are moved out before one runs, because an action may itself add to this list.
  std::erase_if(delayed, [&](Delayed& item) {
    if (item.time > Clock::Now()) return false;
    batch.push_back(std::move(item.action));
    return true;
  });
  for (auto& action : batch) Run(action);
}

void Loom::RunAsync(Action action) {
  // Waits while eight actions are running.
  free_.acquire();
  std::thread([action = std::move(action)]() mutable {
    try {
      // The exchange destroys the action and its captures before the slot is given back. An
      // exception leaving the thread would end the program.
      std::exchange(action, nullptr)();
    } catch (...) {
    }
    free_.release();
  }).detach();
}

void Loom::WaitForAll() {
  // Holding all eight slots means that no action is running.
  for (int i = 0; i < kMaxThreads; ++i) free_.acquire();
  free_.release(kMaxThreads);
}
