/*
 * Starts the app, drives it frame by frame and checks its systems, scene changes, main thread
 * queue, async handles and result routines, also when work fails. Systems are added from an
 * app_init listener registered before App::Launch, so that the start waits for their preparation.
 * Frames moves time by 0.02 seconds a frame, and the frame counts in the tests follow from that.
 */
#include <gtest/gtest.h>

#include <atomic>
#include <thread>

#include "Engine/Core/Numbers.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/Common/AsyncHandle.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Common/Loom.h"
#include "Framework/Common/ResultRoutine.h"
#include "Framework/System/Asset/AssetSystem.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

namespace {
struct AppTest : testing::Test {
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  void Frames(int n) {
    while (n--) MainLoop::Step(0.02);
  }
  void UntilStarted() {
    // At most 1000 frames, 20 seconds of game time, so a start that hangs fails the test instead.
    for (int i = 0; i < 1000 && !App::Started(); ++i) Frames(1);
    EXPECT_TRUE(App::Started());
  }
};

struct SlowSystem : SystemBase {
  Routine Prepare() override {
    co_await Seconds(0.1);
    // Leaves before the base's Prepare is reached, so Prepared() stays false.
    if (fails) throw std::runtime_error("no data");
    co_await SystemBase::Prepare();
  }
  bool fails = false;
};
}  // namespace
MEMBERS(SlowSystem, SystemBase, fails)

TEST_F(AppTest, OpensTheStartSceneOnceEverythingIsPrepared) {
  SlowSystem* slow = nullptr;
  Common::Once("app_init", {nullptr, [&](Args&) { slow = App::Instance()->AddSystem<SlowSystem>(); }});
  App* app = App::Launch();
  ASSERT_TRUE(app);
  EXPECT_EQ(App::Instance(), app);
  // Three frames are 0.06 seconds, short of the 0.1 that SlowSystem waits.
  Frames(3);
  EXPECT_FALSE(slow->Prepared());
  EXPECT_FALSE(App::Started());
  EXPECT_EQ(Scenes::Current(), "");
  UntilStarted();
  EXPECT_TRUE(slow->Prepared());
  Frames(1);
  EXPECT_EQ(app->GetSystem("SlowSystem"), slow);
  EXPECT_EQ(Scenes::Current(), "login");
}

TEST_F(AppTest, GoesOnWithoutASystemThatFails) {
  Expected::Error("no data");
  Common::Once("app_init", {nullptr, [] { App::Instance()->AddSystem<SlowSystem>()->fails = true; }});
  App* app = App::Launch();
  int started = 0;
  // Asked before the start, this waits for it; asked again below, after the start, it is called at
  // once. Hence the 2.
  app->WaitStart({app, [&] { ++started; }});
  UntilStarted();
  EXPECT_FALSE(app->GetSystem("SlowSystem")->Prepared());
  EXPECT_TRUE(Expected::Seen("SlowSystem, preparation"));
  app->WaitStart({app, [&] { ++started; }});
  EXPECT_EQ(started, 2);
  // A system added after the start is prepared too; 10 frames are 0.2 seconds, enough for its 0.1.
  auto* late = app->AddSystem<SlowSystem>("late");
  Frames(10);
  EXPECT_TRUE(late->Prepared());
  app->RemoveSystem(late);
  EXPECT_FALSE(app->GetSystem("late"));
}

TEST_F(AppTest, WaitsForTheSplash) {
  Common::Once("app_init", {nullptr, [] { App::Instance()->waitStartSec = 1; }});
  App::Launch();
  UntilStarted();
  EXPECT_EQ(Scenes::Current(), "");
  // waitStartSec holds back the opening of login, not Started(); these 50 frames make up its 1
  // second.
  Frames(50);
  EXPECT_EQ(Scenes::Current(), "login");
}

TEST_F(AppTest, ChangesScenesThroughTheLoadingScene) {
  App* app = App::Launch();
  Frames(2);
  auto change = app->StartRoutine(App::ChangeSceneAsync("login"));
  // A change is already under way, so this request ends at once.
  auto refused = app->StartRoutine(App::ChangeSceneAsync("login"));
  EXPECT_TRUE(change->Running());
  EXPECT_FALSE(refused->Running());
  Frames(3);
  EXPECT_FALSE(change->Running());

  app->StartRoutine(App::ChangeSceneAsync("login", true));
  Frames(1);
  EXPECT_EQ(Scenes::Current(), "loading");
  Frames(4);
  EXPECT_EQ(Scenes::Current(), "login");
}

TEST_F(AppTest, RunsWhatOtherThreadsAskFor) {
  App::Launch();
  Frames(1);
  std::string order;
  // Due at 0.05: not yet after one frame of 0.02, but after three, at 0.06.
  Loom::QueueOnMainThread([&] { order += "later "; }, 0.05f);
  Loom::QueueOnMainThread([&] { order += "due "; }, -1);
  Loom::RunAsync([&] {
    Loom::QueueOnMainThread([&] {
      order += "first ";
      // Queued while the queue is being worked off, this waits for the next frame.
      Loom::QueueOnMainThread([&] { order += "next "; });
      throw std::runtime_error("a queued failure");
    });
    // A job that fails must still count as ended, or WaitForAll would not return.
    throw std::runtime_error("frees its place");
  });
  // Makes sure that "first" is queued before "second".
  Loom::WaitForAll();
  Loom::QueueOnMainThread([&] { order += "second "; });
  Expected::Error("a queued failure");
  Frames(1);
  // What has no delay goes ahead of what has one, even of "due", which was queued earlier. The
  // exception thrown after "first" holds up neither.
  EXPECT_EQ(order, "first second due ");
  Frames(2);
  EXPECT_EQ(order, "first second due next later ");

  std::atomic<int> running = 0, most = 0;
  for (int i = 0; i < 20; ++i)
    Loom::RunAsync([&] {
      most = std::max<int>(most, ++running);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
      --running;
    });
  Loom::WaitForAll();
  EXPECT_LE(most, 8);
}

namespace {
struct Listener : Object {
  void OnDone(AsyncHandle* handle) { heard += handle->IsSucceeded() ? "done " : "failed: " + handle->result.ToStr(); }
  void OnProgress(AsyncHandle* handle) { heard += NumberText(handle->Progress()) + " "; }
  std::string heard;
};
// Both arguments are taken by value, so they live as long as the routine does.
Routine Work(std::string error, Ref<AsyncHandle> itself) {
  co_await NextFrame();
  if (!error.empty()) throw std::runtime_error(error);
  if (itself) itself->Succeed("mine");
}
// The first yield does not fit an int, so a result routine of int has to pass it over and keep 7,
// not the later 8.
Routine Yield() {
  co_yield "no number";
  co_yield 7;
  co_yield 8;
}
}  // namespace

TEST_F(AppTest, HandlesTellHowTheirWorkEnds) {
  auto listener = Make<Listener>();
  struct Case {
    const char* error;
    bool completes;
    Value result;
    const char* heard;
  };
  for (auto& c :
       {Case{"", false, {}, "done "}, Case{"", true, "mine", "done "}, Case{"tired", false, {}, "failed: tired"}}) {
    auto handle = Make<AsyncHandle>();
    // A routine that simply ends makes its handle succeed, one that calls Succeed keeps the result
    // it gave, and an exception becomes the failure text.
    handle->StartRoutine(Work(c.error, c.completes ? handle : nullptr));
    handle->AddDone({listener, &Listener::OnDone});
    EXPECT_TRUE(handle->KeepWaiting());
    Frames(4);
    EXPECT_FALSE(handle->KeepWaiting());
    if (!*c.error) EXPECT_EQ(handle->result, c.result);
    EXPECT_EQ(std::exchange(listener->heard, ""), c.heard);
  }
  auto handle = Make<AsyncHandle>();
  handle->AddDone({listener, &Listener::OnDone});
  handle->StartRoutine(Work("", nullptr));
  // The second Stop adds no second report, and the stopped routine does not add "done" in the
  // frames that follow.
  handle->Stop();
  handle->Stop();
  Frames(3);
  EXPECT_EQ(listener->heard, "failed: user stopped.");
}

TEST_F(AppTest, FailuresOfCompletionHandlersAreHeardOf) {
  TestFolder folder;
  FileUtility::WriteText(folder / "a.txt", "a");
  auto listener = Make<Listener>();
  auto ends = Make<AsyncHandle>(), completes = Make<AsyncHandle>();
  ends->StartRoutine(Work("", nullptr));
  completes->StartRoutine(Work("", completes));
  // Three ways to finish: the routine ends, the routine calls Succeed, or a file is loaded.
  const Ref<AsyncHandle> handles[] = {ends, completes, AssetSystem::loadAsset(folder / "a.txt")};
  for (int i = 0; i < 3; ++i) {
    const std::string tired = "handler " + std::to_string(i) + " is tired";
    Expected::Error(tired);
    handles[i]->AddDone({listener, &Listener::OnDone});
    // This failure goes to the log and leaves the handle succeeded.
    handles[i]->AddDone({nullptr, [tired] { throw std::runtime_error(tired); }});
  }
  while (std::any_of(std::begin(handles), std::end(handles), [](auto& handle) { return !handle->done; })) Frames(1);
  for (int i = 0; i < 3; ++i) {
    EXPECT_TRUE(handles[i]->IsSucceeded());
    EXPECT_TRUE(Expected::Seen("handler " + std::to_string(i) + " is tired"));
  }
  EXPECT_EQ(listener->heard, "done done done ");
}

TEST_F(AppTest, HandlesCountTheirProgress) {
  auto listener = Make<Listener>();
  auto count = Make<CountAsyncHandle>();
  count->progressChanged = {listener, &Listener::OnProgress};
  // Adding 0 reports no progress.
  count->AddCount(0);
  count->total = 4;
  for (int i = 0; i < 3; ++i) count->AddCount(1);
  count->Succeed();
  EXPECT_EQ(std::exchange(listener->heard, ""), "0.25 0.5 0.75 1 ");
  auto steps = Make<StepAsyncHandle>();
  steps->total = 2;
  steps->NextStep();
  steps->child = Make<AsyncHandle>();
  steps->child->SetProgress(0.5);
  // One of two steps is done and half of the next: (1 + 0.5) / 2.
  EXPECT_EQ(steps->Progress(), 0.75);
  steps->NextStep();
  EXPECT_EQ(steps->Progress(), 1);
}

TEST_F(AppTest, RoutinesGiveResults) {
  auto number = RoutineUtil::StartResultRoutine<int>(App::Launch(), Yield());
  Frames(3);
  EXPECT_EQ(number->Value(), 7);
  auto failing = RoutineUtil::StartResultRoutine<int>(App::Instance(), Work("tired", nullptr));
  Frames(3);
  // The exception from the routine shows when the value is asked for.
  EXPECT_ANY_THROW(failing->Value());
}

TEST_F(AppTest, ShowsItsName) {
  // Nothing here calls App::Launch, yet the app has started once the driver has found the text.
  Driver drive;
  drive.Expect("Two Waters");
  EXPECT_TRUE(App::Started());
}
