/*
 * Carries a component through its life. SetEnabled and the scene object both end in Switch, which
 * compares the wanted state with the current one and tells the main loop and the hook only of
 * changes. Delayed calls are passed on to Calls, while routines are kept here, so that they can be
 * stopped with the component.
 */
#include "Engine/Scene/Component.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Calls.h"
#include "Engine/Scene/MainLoop.h"

MEMBERS(Component, Object)

std::string Component::ToText() const {
  return ClassName(typeid(*this)) + (owner_ ? " of " + owner_->Path() : " of an object that is gone");
}

void Component::SetEnabled(bool enabled) {
  enabled_ = enabled;
  Switch();
  SceneObject::Redraw();
}

void Component::Wake() {
  if (awake_ || ended_ || !owner_ || owner_->IsTemplate()) return;
  awake_ = true;
  Guarded([&] { Created(); }, [&] { return ToText() + ", creation"; });
}

// Wake has to come first, since a component that isn't awake stays off. One that has not started
// is only queued: RunStarts registers it for frames.
void Component::Switch() {
  bool on = enabled_ && awake_ && !ended_ && owner_ && owner_->Active();
  if (on == on_) return;
  on_ = on;
  if (on && !started_) MainLoop::AwaitStart(this);
  if (on && started_) MainLoop::Register(this);
  if (!on) MainLoop::Unregister(this);
  Guarded([&] { SwitchedOn(on); }, [&] { return ToText() + (on ? ", switched on" : ", switched off"); });
}

void Component::EndNow() {
  if (ended_) return;
  // Switched off first, so that SwitchedOn(false) comes before Ended.
  enabled_ = false;
  Switch();
  ended_ = true;
  StopRoutines();
  if (awake_) Guarded([&] { Ended(); }, [&] { return ToText() + ", end"; });
}

void Component::Destroy() { MainLoop::DestroyLater(this); }

void Component::CallLater(std::string_view method, double seconds) { Calls::Add(this, method, seconds, 0); }
void Component::CallEvery(std::string_view method, double first, double period) {
  // A period of 0 would mean a single call.
  Calls::Add(this, method, first, std::max(period, 0.001));
}
void Component::CancelCalls(std::string_view method) { Calls::Cancel(this, method); }
bool Component::CallWaits(std::string_view method) const { return Calls::Waits(this, method); }

Ref<RunningRoutine> Component::StartRoutine(Routine routine, std::string name) {
  if (!owner_ || !owner_->Active()) {  // it would have ended with the activity that is not there
    Log::Error("{0} is not active and starts no routine {1}", {ToText(), name});
    return Make<RunningRoutine>(this, nullptr, std::move(name));
  }
  std::erase_if(routines_, [](auto& r) { return !r->Running(); });
  auto run = Make<RunningRoutine>(this, std::move(routine), std::move(name));
  routines_.push_back(run);  // before its first step, which may deactivate the object
  run->Begin();
  return run;
}

void Component::StopRoutine(std::string_view name) {
  for (auto& r : std::vector<Ref<RunningRoutine>>(routines_))
    if (r->Name() == name) r->Stop();
}

void Component::StopRoutines() {
  // The list is emptied first, so a routine that starts meanwhile goes into a new one and is not
  // stopped here.
  for (auto& r : std::exchange(routines_, {})) r->Stop();
}
