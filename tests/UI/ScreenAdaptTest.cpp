/*
 * Checks how a design of 1280 by 720 is fitted to other screens, and where things on it end up.
 * The fixture starts the app and opens a screen; the tests then resize that one shared screen,
 * work out a camera size for a policy and read the view that follows from it. ViewSize reflects
 * the last CalcOrthographicSize, so that call comes first. A hundred design pixels make one world
 * unit, which ties sizes, corners and followed targets together.
 */
#include <gtest/gtest.h>

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/World/Camera.h"
#include "Framework/System/UI/Utility/CameraResolutionPolicy.h"
#include "Framework/System/UI/Utility/ScreenAdapt.h"
#include "Framework/System/UI/Utility/ScreenFollowWorld.h"
#include "Framework/System/UI/Utility/TransformAdapted2d.h"

namespace {
struct ScreenAdaptTest : testing::Test {
  ScreenAdaptTest() {
    App::Launch()->testOpenScene = true;
    while (!App::Started()) MainLoop::Step(0.02);
    Screen::Open("", false);
  }
  // The first test leaves the screen at 1440 by 1080, and the second counts on 1280 by 720 without
  // resizing.
  ~ScreenAdaptTest() override {
    Scenes::Clear();
    Screen::Resize(1280, 720);
    Screen::Close();
  }
};
}  // namespace

TEST_F(ScreenAdaptTest, FitsTheDesignToEveryScreen) {
  using P = ResolutionPolicy;
  struct Case {
    int width, height;
    P policy;
    float size;
    Vec2 view;
    bool crops;
  };
  // At 1440 by 1080 the scales are 1.125 across and 1.5 down. ShowAll takes the smaller: 1080 /
  // 1.125 = 960 high, so size 4.8. NoBorder takes the larger: 1440 / 1.5 = 960 wide, so size 3.6.
  for (const Case& c : std::initializer_list<Case>{{1920, 1080, P::ShowAll, 3.6f, {1280, 720}, false},
                                                   {2400, 1080, P::ShowAll, 3.6f, {1600, 720}, false},
                                                   {2400, 1080, P::NoBorder, 2.88f, {1280, 576}, false},
                                                   {1440, 1080, P::ShowAll, 4.8f, {1280, 960}, false},
                                                   {1440, 1080, P::NoBorder, 3.6f, {960, 720}, false},
                                                   {1440, 1080, P::FixedHeight, 3.6f, {960, 720}, true},
                                                   {2400, 1080, P::FixedWidth, 2.88f, {1280, 576}, true}}) {
    Screen::Resize(c.width, c.height);
    EXPECT_NEAR(ScreenAdapt::CalcOrthographicSize(c.policy), c.size, 1e-4f);
    EXPECT_NEAR(ScreenAdapt::ViewSize().x, c.view.x, 0.01f);
    EXPECT_NEAR(ScreenAdapt::ViewSize().y, c.view.y, 0.01f);
    EXPECT_EQ(ScreenAdapt::CropsDesign(c.policy), c.crops);
  }
  Screen::Resize(1440, 1080);
  auto object = SceneObject::New("camera");
  auto* camera = object->Add<Camera>();
  auto policy = Make<CameraResolutionPolicy>();
  policy->resolutionPolicy = P::FixedHeight;
  policy->adaptSmallerScreen = true;
  object->Add(policy);
  // adaptSmallerScreen gives ShowAll's 4.8 here instead of FixedHeight's 3.6, though the policy
  // reported stays FixedHeight.
  EXPECT_NEAR(camera->orthographicSize, 4.8f, 1e-4f);
  EXPECT_EQ(CameraResolutionPolicy::CurrentResolutionPolicy(), P::FixedHeight);
  object->Destroy();
  MainLoop::Step(0.02);
  EXPECT_EQ(CameraResolutionPolicy::CurrentResolutionPolicy(), P::ShowAll);
}

TEST_F(ScreenAdaptTest, ElementsKeepTheirPlace) {
  ScreenAdapt::CalcOrthographicSize(ResolutionPolicy::ShowAll);
  auto corner = SceneObject::New("corner");
  auto adapted = Make<TransformAdapted2d>();
  adapted->anchor = {0, 0};
  corner->Add(adapted);
  adapted->Apply({20, 30});
  // From the lower left corner: (20 - 640) / 100 = -6.2 and (30 - 360) / 100 = -3.3.
  EXPECT_NEAR(corner->WorldPosition().x, -6.2f, 1e-4f);
  EXPECT_NEAR(corner->WorldPosition().y, -3.3f, 1e-4f);

  auto target = SceneObject::New("target"), mark = SceneObject::New("mark");
  target->SetWorldPosition({2, 1, 4});
  auto* follow = mark->Add<ScreenFollowWorld>();
  follow->target = target;
  follow->UpdateTarget();
  EXPECT_EQ(follow->followPos, Vec3());  // nobody looks
  SceneObject::New("camera")->Add<Camera>();
  MainLoop::Step(0.02);
  // 640 + 2 * 100 = 840, and 360 + 1 * 100 = 460 with 100 pixels more upwards. As ScreenCamera the
  // same place is in world units, (2, 2), and the target's depth of 4 is dropped.
  EXPECT_EQ(mark->WorldPosition(), Vec3(840, 560, 0));
  follow->followType = ScreenFollowWorld::FollowType::ScreenCamera;
  follow->UpdateTarget();
  EXPECT_EQ(mark->WorldPosition(), Vec3(2, 2, 0));
}
