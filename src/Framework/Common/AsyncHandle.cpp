/*
 * Carries a handle from its start to its completion and tells its listeners on the way.
 * StartRoutine runs the work on a shared component that outlives scenes, and Run turns its end
 * into Succeed or Fail, which both finish in Complete. The counting kinds differ in how they work
 * out progress.
 */
#include "Framework/Common/AsyncHandle.h"

#include "Engine/Core/Log.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/AsyncRunner.h"
#include "Framework/Common/ResultRoutine.h"

MEMBERS(AsyncRunner, Component)

AsyncRunner* AsyncRunner::Get() {
  static auto& runner = *new Weak<AsyncRunner>;
  // Made at first use, and again should it have been destroyed.
  if (!runner) {
    auto host = SceneObject::New("AsyncRunner");
    Scenes::Keep(host.Get());
    runner = host->Add<AsyncRunner>();
  }
  return runner.Get();
}

Failure::Failure(std::exception_ptr caught) : message(Log::MessageOf(caught)), inner(caught) {}

Ref<RunningRoutine> AsyncHandle::StartRoutine(Routine r) {
  return routine = AsyncRunner::Get()->StartRoutine(Run(std::move(r)), "AsyncHandle");
}

Routine AsyncHandle::Run(Routine r) {
  co_await NextFrame();
  auto run = Make<ResultRoutine<Value>>();
  co_await run->Run(std::move(r));
  if (!done && run->error)
    Fail(Make<Failure>(run->error));
  else if (!done)
    Succeed();
  else if (run->error)
    std::rethrow_exception(run->error);  // after its completion, as of a handler: the log is who still hears of it
}

void AsyncHandle::Stop() {
  // Stopped before the handle fails, so the routine cannot complete it as well.
  if (auto running = std::exchange(routine, nullptr)) running->Stop();
  if (!done) Fail("user stopped.");
}

void AsyncHandle::Succeed(Value r) {
  state = State::Succeeded;
  SetProgress(1);
  result = std::move(r);
  Complete();
}

void AsyncHandle::Fail(Value error) {
  result = error.IsText() ? Value(Make<Failure>(error.ToStr())) : std::move(error);
  state = State::Failed;
  // These handlers already see the error and the state, but done is still false; it is set in
  // Complete.
  failed({this});
  Complete();
}

void AsyncHandle::Complete() {
  done = true;
  for (size_t i = 0; i < completed_.size(); ++i) {
    // Copied, because a handler that adds another may move the list; the added one is called in
    // this same loop.
    GameCallback handler = completed_[i];  // it may add others
    handler({this});
  }
}

void AsyncHandle::SetProgress(float progress) {
  if (progress == Progress()) return;
  progress_ = progress;
  NotifyProgress();
}

void AsyncHandle::NotifyProgress() { progressChanged({this}); }

// Handlers stay, so they are called again at the next completion.
void AsyncHandle::Reset() {
  done = false;
  result = {};
  progress_ = 0;
  state = State::None;
}

void CountAsyncHandle::AddCount(int64_t n) {
  count += n;
  // 3 of 4 gives 0.75; a total of 0 gives 0.
  SetProgress(total ? static_cast<float>(count) / static_cast<float>(total) : 0);
}

void CountAsyncHandle::Reset() {
  AsyncHandle::Reset();
  count = total = 0;
}

float StepAsyncHandle::Progress() const {
  // With 1 of 4 steps done and the child at half, (1 + 0.5) / 4 = 0.375.
  return total ? (static_cast<float>(count) + (child ? child->Progress() : 0)) / static_cast<float>(total) : 0;
}

void StepAsyncHandle::NextStep() {
  // The child's share goes as the count rises, so after a finished child the progress does not
  // jump.
  child = nullptr;
  ++count;
  NotifyProgress();
}
