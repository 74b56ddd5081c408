// A piece of work that finishes later. Its owner completes it with a result or an error; others read its progress, add
// handlers, or wait for it in a routine: `co_await handle`.
#pragma once
#include "Engine/Core/Callback.h"
#include "Engine/Core/Routine.h"

// An error as a value: what a failed handle holds as its result. Reads as its message.
class Failure : public Object {
 public:
  explicit Failure(std::string m, std::exception_ptr i = nullptr) : message(std::move(m)), inner(std::move(i)) {}
  explicit Failure(std::exception_ptr caught);
  std::string ToText() const override { return message; }

  std::string message;
  std::exception_ptr inner;
};

class AsyncHandle : public Waitable {
 public:
  enum class State { None, Succeeded, Failed };

  // Runs a routine for this handle, from the next frame on, so that there is time to add handlers. Unless it completes
  // the handle itself, the handle succeeds without a result when it ends and fails when it throws.
  Ref<RunningRoutine> StartRoutine(Routine routine);
  // Ends the routine; a handle that is not done fails with "user stopped.".
  void Stop();

  // The owner calls one of them, once. An error given as text becomes a Failure.
  void Succeed(Value result = {});
  void Fail(Value error);

  // Called with the handle when it completes: void OnLoaded(AsyncHandle* handle). Never when it is done already.
  void AddDone(GameCallback cb) { completed_.push_back(std::move(cb)); }
  bool IsSucceeded() const { return state == State::Succeeded; }
  bool KeepWaiting() override { return !done; }
  const Value& CurrentValue() const { return result; }

  // From 0 to 1.
  virtual float Progress() const { return progress_; }
  void SetProgress(float progress);  // tells when it differs
  void NotifyProgress();

  virtual void Reset();

  bool done = false;
  State state = State::None;
  Value result = false;  // after a failure its error
  Value userData;        // free for the owner
  GameCallback progressChanged, failed;
  Ref<RunningRoutine> routine;

 private:
  void Complete();
  Routine Run(Routine routine);

  std::vector<GameCallback> completed_;
  float progress_ = 0;
};

// Counts what is done of a total.
class CountAsyncHandle : public AsyncHandle {
 public:
  void AddCount(int64_t n);
  float Progress() const override { return progressFunc ? progressFunc() : AsyncHandle::Progress(); }
  void Reset() override;

  int64_t count = 0, total = 0;
  std::function<float()> progressFunc;  // when set, it is the progress
};

// Several steps, each with a handle of its own that counts into the whole.
class StepAsyncHandle : public CountAsyncHandle {
 public:
  void NextStep();
  float Progress() const override;

  Ref<AsyncHandle> child;  // of the step under way
};
