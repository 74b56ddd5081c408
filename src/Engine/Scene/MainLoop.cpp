/*
 * Drives the components through the frame. A component that is switched on for the first time
 * waits in a list of starts; RunStarts then puts it into one list for each frame hook it has, and
 * RunHooks walks these. Leaving a list only makes a hole, which the next walk closes, and
 * destruction is queued until the frame's hooks are over.
 */
#include "Engine/Scene/MainLoop.h"

#include <chrono>
#include <thread>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/Calls.h"
#include "Engine/Scene/Scenes.h"

namespace {
// Components by the hook they have: early, fixed, frame, late. One that leaves while the list is walked leaves a hole.
enum List { kEarly, kFixed, kEach, kLate, kLists };
struct State {
  std::vector<Component*> lists[kLists];
  bool holes[kLists] = {};
  std::vector<Ref<Component>> starting;
  std::vector<Ref<Object>> ending;
  double fixedRest = 0;
  int frameRate = 60;
  bool quitting = false;
};
State& Get() {
  static auto& state = *new State;
  return state;
}
}  // namespace

void MainLoop::Register(Component* c) {
  State& s = Get();
  const int bits[] = {Component::kEarlyFrame, Component::kFixedFrame, Component::kFrame, Component::kLateFrame};
  for (int i = 0; i < kLists; ++i)
    if (c->hooks_ & bits[i]) {
      c->slots_[i] = static_cast<uint32_t>(s.lists[i].size());
      s.lists[i].push_back(c);
    }
}

void MainLoop::Unregister(Component* c) {
  State& s = Get();
  if (!c->hooks_) return;
  for (int i = 0; i < kLists; ++i) {
    uint32_t slot = c->slots_[i];
    // One that was never registered still has slot 0, so the entry must be compared before it is
    // emptied.
    if (slot >= s.lists[i].size() || s.lists[i][slot] != c) continue;
    s.lists[i][slot] = nullptr;
    s.holes[i] = true;
  }
}

void MainLoop::AwaitStart(Component* c) { Get().starting.push_back(c); }
void MainLoop::DestroyLater(Object* o) { Get().ending.push_back(o); }

template <void (Component::*hook)()>
void MainLoop::RunHooks(int which, const char* name) {
  State& s = Get();
  auto& list = s.lists[which];
  // The length is taken first, so components that register during the walk wait for the next one.
  for (size_t i = 0, n = list.size(); i < n; ++i)
    if (Component* c = list[i]) Guarded([&] { (c->*hook)(); }, [&] { return c->ToText() + name; });
  if (!std::exchange(s.holes[which], false)) return;
  std::erase(list, nullptr);
  for (size_t i = 0; i < list.size(); ++i) list[i]->slots_[which] = static_cast<uint32_t>(i);
}

void MainLoop::RunStarts() {
  auto& starting = Get().starting;
  for (size_t i = 0; i < starting.size(); ++i) {  // starting one may wake others
    Ref<Component> c = starting[i];
    // One may stand here twice, after being switched off and on again, or be off by now; in that
    // case Switch queues it anew when it comes on.
    if (!c || !c->on_ || c->started_) continue;
    c->started_ = true;
    // Registered before the hook, so that a Begun that switches its component off also takes it
    // out of the lists.
    Register(c.Get());
    Guarded([&] { c->Begun(); }, [&] { return c->ToText() + ", start"; });
  }
  starting.clear();
}

void MainLoop::FixedSteps() {
  State& s = Get();
  s.fixedRest += Clock::Delta();
  int most = 10;  // after a long pause the rest is dropped rather than lived in one frame
  for (; s.fixedRest >= Clock::FixedStep() && most-- > 0; s.fixedRest -= Clock::FixedStep())
    RunHooks<&Component::FixedFrame>(kFixed, ", fixed step");
  // Below zero only if a whole step was still due after ten: with a step of 0.02 s, 0.25 s gives
  // ten steps and drops the other 0.05, while 0.05 s gives two and keeps 0.01.
  if (most < 0) s.fixedRest = 0;
}

void MainLoop::RunDestruction() {
  auto& ending = Get().ending;
  // Walked by index, as the end of one may queue others, which still end in this frame.
  for (size_t i = 0; i < ending.size(); ++i) {
    Ref<Object> o = ending[i];
    if (auto object = As<SceneObject>(o)) object->EndNow();
    if (auto c = As<Component>(o)) {
      c->EndNow();
      if (c->owner_) std::erase_if(c->owner_->components_, [&](auto& other) { return other.Get() == c.Get(); });
      c->owner_ = nullptr;
      c->MarkDestroyed();
    }
  }
  ending.clear();
}

void MainLoop::Step(double seconds) {
  Clock::Advance(seconds);
  auto part = [](const std::function<void()>& run, const char* name) {
    if (run) Guarded(run, name);
  };
  part(input, "input");
  FixedSteps();
  RunHooks<&Component::EarlyFrame>(kEarly, ", early frame");
  Calls::RunDue();
  part(tweens, "tweens");
  RunningRoutine::StepAll(false);
  RunStarts();
  RunHooks<&Component::Frame>(kEach, ", frame");
  RunHooks<&Component::LateFrame>(kLate, ", late frame");
  part(layout, "layout");
  RunningRoutine::StepAll(true);
  RunDestruction();
  Scenes::ChangeNow();
  Object::FreeUnheld();
  part(draw, "drawing");
}

int MainLoop::Run() {
  using namespace std::chrono;
  auto last = steady_clock::now();
  while (!Get().quitting) {
    auto now = steady_clock::now();
    // A pause of 3 s counts as 0.25 s.
    Step(std::min(duration<double>(now - last).count(), 0.25));
    last = now;
    const bool seen = !Scenes::Current().empty();  // before the first scene nobody waits for the next picture
    // Counted from the start of the frame, so its own work shortens the sleep: at 60 frames a
    // second the next begins about 16666 microseconds after this one.
    std::this_thread::sleep_until(now + microseconds(seen ? 1000000 / Get().frameRate : 1000));
  }
  if (onQuit) Guarded(onQuit, "quitting");
  Get().quitting = false;
  return 0;
}

void MainLoop::Quit() { Get().quitting = true; }
void MainLoop::Leave() {
  if (keep && askWhetherToGo && !keep()) return askWhetherToGo();
  Quit();
}

bool MainLoop::Quitting() { return Get().quitting; }
// The lower bound also keeps the division in Run from meeting zero.
void MainLoop::SetFrameRate(int framesPerSecond) { Get().frameRate = std::clamp(framesPerSecond, 10, 240); }
