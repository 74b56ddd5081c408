/*
 * Animates copies of templates written as JSON and compares place, scale, alpha, rotation, colour
 * and active state after steps of known length. A state spreads its list of values evenly over its
 * length, and "move" is added to the place where the object rests. Mistakes in a template are
 * announced to Expected::Error beforehand and looked for afterwards.
 */
#include "Engine/Scene/Animator.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "tests/Expected.h"

namespace {
struct AnimatorTest : testing::Test {
  Ref<SceneObject> Copy(const char* json) { return Templates::Parse(json, "Test.json")->Copy(); }
  void TearDown() override {
    Clock::SetScale(1);
    Scenes::Clear();
  }
};
}  // namespace

TEST_F(AnimatorTest, PlaysStatesWhileTheGameStandsStill) {
  auto o = Copy(R"json({"at": [10, 20], "Animator": {"states": {
      "open": {"length": 0.5, "ease": "linear", "scale": [0.5, 1], "alpha": [0, 1, 0.5], "move": [[0, -40], [0, 0]]},
      "swing": {"length": 2, "loop": true, "lamp": {"rotation": [0, 10, 0], "color": ["#000", "#fff"], "active": [1, 0]}}}},
    "children": {"lamp": {"Box": {}}}})json");
  Animator* animator = o->Get<Animator>();
  EXPECT_TRUE(animator->HasState("open"));
  EXPECT_FALSE(animator->HasState("close"));
  EXPECT_EQ(animator->State(), "");

  Clock::SetScale(0);
  animator->Play("open");
  EXPECT_EQ(o->Position(), Vec3(10, -20));  // before anything is drawn
  MainLoop::Step(0.25);
  // 0.25 of 0.5 seconds is the middle: scale is halfway from 0.5 to 1, and move is halfway from
  // -40 to 0, so y is 20 - 20 = 0.
  EXPECT_EQ(o->Position(), Vec3(10, 0));
  EXPECT_EQ(o->Scale(), (Vec2{0.75f, 0.75f}));
  EXPECT_EQ(o->Get<CanvasGroup>()->Alpha(), 1);
  animator->speed = 2;
  MainLoop::Step(0.25);
  // At speed 2 the step counts as 0.5 seconds, so 0.75 / 0.5 = 1.5. The time runs on past 1 while
  // the values stay at their last.
  EXPECT_EQ(animator->NormalizedTime(), 1.5f);
  EXPECT_EQ(animator->State(), "open");
  EXPECT_EQ(o->Position(), Vec3(10, 20));
  EXPECT_EQ(o->Get<CanvasGroup>()->Alpha(), 0.5f);
  o->SetScale({3, 3});  // what is over holds nothing
  MainLoop::Step(0.25);
  EXPECT_EQ(o->Scale(), (Vec2{3, 3}));

  // Leaves "open" at its middle, so that the next Play has to bring the object back to 10, 20.
  animator->Play("open", 0.5f);
  animator->speed = 1;
  animator->Play("swing");
  EXPECT_EQ(o->Position(), Vec3(10, 20));
  auto lamp = o->Child("lamp");
  MainLoop::Step(0.5);
  EXPECT_EQ(lamp->Rotation(), 5);
  EXPECT_EQ(lamp->Get<Box>()->GetColor().g, 0.25f);
  EXPECT_TRUE(lamp->ActiveSelf());
  // 3.5 / 2 = 1.75, so the second round is at 0.75: the rotation is on its way back from 10 to 0,
  // and the lamp is in its off half.
  MainLoop::Step(3);
  EXPECT_EQ(lamp->Rotation(), 5);
  EXPECT_FALSE(lamp->ActiveSelf());
  EXPECT_EQ(animator->NormalizedTime(), 1.75f);
}

TEST_F(AnimatorTest, MistakesAreNamed) {
  const char* lines[] = {"Animator of Test: a: size: nothing that can be animated",
                         "Animator of Test: a: none: no such object",
                         "Animator of Test: a: scale: a value does not fit", "Animator of Test has no state b",
                         "There is no animation Resources/Animation/Nowhere.json"};
  for (auto* line : lines) Expected::Error(line);
  auto o = Copy(
      R"json({"Animator": {"initial": "a", "states": {"a": {"size": [1], "none": {"scale": [1]}, "scale": [1, "x"]}}}})json");
  o->Get<Animator>()->Play("b");
  EXPECT_FALSE(Copy(R"json({"Animator": {"states": "Nowhere"}})json")->Get<Animator>()->HasState("a"));
  for (auto* line : lines) EXPECT_TRUE(Expected::Seen(line)) << line;
}
