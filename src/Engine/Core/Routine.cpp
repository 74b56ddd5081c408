/*
 * Runs coroutines by hand: a started routine holds a stack of frames, the innermost awaited one on
 * top, and a step resumes the top frame until one of them has to wait. A shared list keeps those
 * still running after their first step; StepAll passes over it, steps the ones whose wait is over,
 * stops those whose owner is gone and then drops the ended ones.
 */
#include "Engine/Core/Routine.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"

namespace {
std::vector<Ref<RunningRoutine>>& All() {
  // Never destroyed, so static destruction at exit ends no routine through this list.
  static auto& all = *new std::vector<Ref<RunningRoutine>>;
  return all;
}
}  // namespace

RunningRoutine::RunningRoutine(Object* owner, Routine r, std::string name) : owner_(owner), name_(std::move(name)) {
  if (r) stack_.push_back(std::move(r));
}

void RunningRoutine::Stop() {
  // A frame must not be destroyed while it executes: a stop from inside only sets the flag, and
  // Step empties the stack once the frame has suspended.
  if (stepping_) {
    stopped_ = true;
    return;
  }
  while (!stack_.empty()) stack_.pop_back();
}

void RunningRoutine::Step() {
  // The code resumed below may drop the last other reference to this.
  Ref<RunningRoutine> keep(this);
  stepping_ = true;
  while (!stack_.empty() && !stopped_) {
    auto frame = stack_.back().frame_;
    auto& p = frame.promise();
    frame.resume();
    if (frame.done()) {
      Ended(p.error);
    } else if (p.yielded && p.taker && p.taker(*std::exchange(p.yielded, nullptr))) {
      Ended(nullptr);
    } else if (p.child) {
      stack_.push_back(std::move(*std::exchange(p.child, nullptr)));
    } else {
      p.yielded = nullptr;
      wait_ = std::exchange(p.wait, {});
      until_ = Clock::Now() + wait_.seconds;
      waitingSince_ = Clock::Frame();
      break;
    }
  }
  stepping_ = false;
  if (stopped_) Stop();
}

// Its parent goes on in the same step and meets the failure, if there was one.
void RunningRoutine::Ended(std::exception_ptr error) {
  stack_.pop_back();
  if (!stack_.empty())
    stack_.back().frame_.promise().error = error;
  else if (error)
    Log::Failure("routine of " + (owner_ ? owner_->ToText() : "nobody") + (name_.empty() ? "" : " " + name_), error);
}

bool RunningRoutine::Due(bool endOfFrame) const {
  switch (wait_.kind) {
    case Wait::Frame: return !endOfFrame && Clock::Frame() > waitingSince_;
    case Wait::EndOfFrame: return endOfFrame;
    case Wait::Time: return !endOfFrame && Clock::Frame() > waitingSince_ && Clock::Now() >= until_;
    case Wait::For:
      return !endOfFrame && Clock::Frame() > waitingSince_ && (!wait_.until || !wait_.until->KeepWaiting());
  }
  return false;
}

void RunningRoutine::Begin() {
  Step();
  if (Running()) All().push_back(this);
}

Ref<RunningRoutine> RunningRoutine::Start(Object* owner, Routine r, std::string name) {
  auto run = Make<RunningRoutine>(owner, std::move(r), std::move(name));
  run->Begin();
  return run;
}

void RunningRoutine::StepAll(bool endOfFrame) {
  auto& all = All();
  for (size_t i = 0, n = all.size(); i < n; ++i) {  // one started meanwhile has had its first step already
    // A copy, as a start during the step may reallocate the list.
    Ref<RunningRoutine> r = all[i];
    if (!r->owner_)
      r->Stop();
    else if (r->Running() && r->Due(endOfFrame))
      r->Step();
  }
  std::erase_if(all, [](auto& r) { return !r->Running(); });
}

size_t RunningRoutine::Count() { return All().size(); }
