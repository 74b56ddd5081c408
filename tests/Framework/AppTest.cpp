#include <gtest/gtest.h>

#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/App.h"
#include "Framework/Common/AsyncHandle.h"
#include "Framework/Common/Common.h"
#include "tests/Expected.h"

namespace {
struct AppTest : testing::Test {
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  void Frames(int n) {
    while (n--) MainLoop::Step(0.02);
  }
};

struct SlowSystem : SystemBase {
  Routine Prepare() override {
    co_await Seconds(0.1);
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
  Frames(3);
  EXPECT_FALSE(slow->Prepared());
  EXPECT_FALSE(App::Started());
  EXPECT_EQ(Scenes::Current(), "");
  Frames(5);
  EXPECT_TRUE(App::Started());
  EXPECT_EQ(app->GetSystem("SlowSystem"), slow);
  EXPECT_EQ(Scenes::Current(), "login");
}
