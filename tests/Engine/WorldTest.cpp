// The world under the interface: where it lies on the screen, what is touched, and what the fog leaves clear.
#include <gtest/gtest.h>

#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/World/CameraFollow.h"
#include "Engine/World/Fog.h"
#include "Engine/World/SpriteRenderer.h"
#include "Engine/World/WorldView.h"

namespace {
// Sets up a camera that follows and a ground at half size whose child is the figure, so that cells
// and world positions differ in scale.
struct WorldTest : testing::Test {
  void SetUp() override {
    Screen::Open("", false);
    auto eye = SceneObject::New("camera");
    camera = eye->Add<Camera>();
    eye->Add<CameraFollow>();
    auto ground = SceneObject::New("ground");
    ground->SetScale({0.5f, 0.5f});
    grid = ground->Add<Grid>();
    map = ground->Add<Tilemap>();
    figure = SceneObject::New("figure", ground.Get());
    MainLoop::Step(0.02);
  }
  void TearDown() override {
    Scenes::Clear();
    EventSystem::Reset();
    Screen::Close();
  }
  void Stand(MapCell cell) { figure->SetWorldPosition(grid->GetCellCenterWorld(cell)); }

  Weak<Camera> camera;
  Weak<Grid> grid;
  Weak<Tilemap> map;
  Ref<SceneObject> figure;
};

// A tap is bound to a method of an Object; this one keeps the place it was last told.
struct Ear : Object {
  void Hear(Vec2 at) { heard = at; }
  Vec2 heard;
};
}  // namespace

TEST_F(WorldTest, TheMiddleOfTheFreePartIsTheMiddleOfTheView) {
  auto canvas = SceneObject::New("canvas");
  canvas->Add<Canvas>();
  auto hole = SceneObject::New("view", canvas.Get());
  hole->SetAnchors({0, 0}, {1, 1});
  // Leaves 76 free at the bottom and 380 at the right. With a Size() of 1280 by 720 the view is
  // 900 by 644 and its middle lies at 450 and 76 + 322 = 398.
  hole->SetOffsets({0, 76}, {-380, 0});
  auto* view = hole->Add<WorldView>();
  auto ear = Make<Ear>();
  view->onTap.Add(ear.Get(), &Ear::Hear);
  CameraFollow::active->target = figure;
  Stand({4, 3});
  for (auto [width, height] : {std::pair{1280, 720}, {1440, 1080}, {2400, 1080}}) {
    Screen::Resize(width, height);
    MainLoop::Step(0.02);
    MainLoop::Step(0.02);
    const Vec2 free = Screen::Size() - Vec2{380, 76}, middle = Vec2{free.x / 2, 76 + free.y / 2};
    const Vec2 at = camera->WorldToScreenPoint(figure->WorldPosition());
    EXPECT_NEAR(at.x, middle.x, 0.01f);
    EXPECT_NEAR(at.y, middle.y, 0.01f);
    EventSystem::Press(middle + Vec2{100, 50});
    EventSystem::Release(middle + Vec2{100, 50});
    // The tap reports a place in the world; turned back into screen units it must be the point
    // that was pressed.
    const Vec2 back = camera->WorldToScreenPoint(ear->heard);
    EXPECT_NEAR(back.x, middle.x + 100, 0.01f);
    EXPECT_NEAR(back.y, middle.y + 50, 0.01f);
  }
  EventSystem::Press({Screen::Size().x - 20, 300});  // beside it
  EventSystem::Release({Screen::Size().x - 20, 300});
  Vec2 world;
  EXPECT_FALSE(view->Pointed(world));
}

TEST_F(WorldTest, FogClearsAroundWhoeverWalks) {
  auto* fog = SceneObject::New("fog", grid->Owner())->Add<Fog>();
  fog->Reset({30, 5});
  Stand({2, 2});
  fog->Follow(figure.Get());
  EXPECT_EQ(fog->Clarity(MapCell{5, 2}), 1);
  EXPECT_EQ(fog->Clarity(MapCell{12, 2}), 0);
  // Column 40 lies outside the 30 columns and counts as covered instead of failing.
  EXPECT_EQ(fog->Clarity(MapCell{40, 2}), 0);
  for (int x = 3; x <= 20; ++x) {
    Stand({x, 2});
    // Twelve frames of 1/60 give the fog 0.2 seconds at each cell.
    for (int i = 0; i < 12; ++i) MainLoop::Step(1 / 60.0);
  }
  EXPECT_EQ(fog->Clarity(MapCell{20, 2}), 1);
  // The figure is now 17 cells away: a cell once seen stays at memory and does not go back to 0.
  EXPECT_FLOAT_EQ(fog->Clarity(MapCell{3, 2}), fog->memory);
  EXPECT_EQ(fog->Clarity(MapCell{29, 2}), 0);

  // What was seen is known when it is covered anew. Who stands still changes nothing.
  const std::string seen = fog->Seen();
  fog->Reset({30, 5}, seen);
  EXPECT_FLOAT_EQ(fog->Clarity(MapCell{3, 2}), fog->memory);
  MainLoop::Step(1);
  // Drops the redraw that covering anew may have asked for, so that the next step is judged alone.
  SceneObject::TakeRedraw();
  MainLoop::Step(1);
  EXPECT_FALSE(SceneObject::TakeRedraw());
}
