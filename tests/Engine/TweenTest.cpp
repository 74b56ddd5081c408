/*
 * Runs chains of tween steps on one object and its Patch, moving time by hand with MainLoop::Step
 * and comparing position, scale, colour and the words that callbacks append to said. A chain is
 * built at once but takes effect in later steps, in the order written unless With joins two parts.
 * Chains end by time, by Kill or by failure, and TearDown demands that none is left running.
 */
#include "Engine/Scene/Tween.h"

#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Graphic.h"
#include "tests/Expected.h"

namespace {
struct Patch : Graphic {
  void Draw(Painter&, const Rect&) override {}
  float FillAmount() const { return fill; }
  void SetFillAmount(float amount) { fill = amount; }
  float fill = 0;
};

struct TweenTest : testing::Test {
  // Must stay before patch, whose initializer uses it.
  Ref<SceneObject> o = SceneObject::New("o");
  Patch* patch = o->Add<Patch>();
  std::string said;
  auto Say(std::string what) {
    return [this, what] { said += what + " "; };
  }
  void TearDown() override {
    Clock::SetScale(1);
    Scenes::Clear();
    // o is still held here, yet its tweens must be gone once a frame has passed, endless loops
    // included.
    MainLoop::Step(0);
    EXPECT_EQ(Tween::Running(), 0u);
  }
};
}  // namespace

TEST_F(TweenTest, StepsFollowOneAnotherInTime) {
  o->SetPosition({5, 0, 7});
  // "up" comes at 1 and the wait ends at 1.5. With starts the move together with the scaling, and
  // "done" waits for the longer of the two, at 2.5.
  Tween(o)
      .MoveY(100, 1)
      .Ease(Easing::Linear)
      .Then(o, Say("up"))
      .Wait(0.5)
      .Scale(2, 1)
      .With()
      .Move({50, 100}, 0.5)
      .Then(o, Say("done"));
  EXPECT_EQ(o->Position(), Vec3(5, 0, 7));
  MainLoop::Step(0.25);
  EXPECT_EQ(o->Position(), Vec3(5, 25, 7));
  MainLoop::Step(0.75);
  EXPECT_EQ(said, "up ");
  o->SetActive(false);
  MainLoop::Step(1);  // half of the scaling, all of the joined move
  EXPECT_EQ(o->Position(), Vec3(50, 100, 7));
  // The default easing runs ahead: halfway through it has covered 0.75 of the way from 1 to 2.
  EXPECT_FLOAT_EQ(o->Scale().x, 1.75f);
  MainLoop::Step(0.49);
  EXPECT_EQ(said, "up ");
  MainLoop::Step(0.02);
  EXPECT_EQ(said, "up done ");
  EXPECT_EQ(o->Scale(), (Vec2{2, 2}));
}

TEST_F(TweenTest, ComponentsChangeTheirLooks) {
  Weak<Patch> weak = patch;
  patch->SetColor({0, 1, 0, 1});
  Tween(weak).Tint({1, 1, 1, 1}, 0.5);
  Tween(weak).Fill(0.3f, 0.3);
  MainLoop::Step(0.25);
  EXPECT_EQ(patch->GetColor(), (Color{0.75f, 1, 0.75f, 1}));
  MainLoop::Step(0.25);
  EXPECT_EQ(patch->GetColor(), Color());
  EXPECT_EQ(patch->fill, 0.3f);
  Tween(patch).Fade(0, 1);
  MainLoop::Step(1);
  EXPECT_EQ(patch->GetColor(), (Color{1, 1, 1, 0}));
}

TEST_F(TweenTest, LoopsGoRoundAndCanStandOutsideGameTime) {
  Tween(o).Scale(1.5f, 0.5).Scale(1, 0.25).Loop().Unscaled().Id("skip");
  Tween(o).Wait(0.1).Then(o, Say("tick")).Loop(3).Then(o, Say("end"));
  Clock::SetScale(0);
  // Four rounds of 0.75 and the first 0.5 of the fifth, so the scale stands at its peak. The other
  // tween follows game time, which is stopped.
  MainLoop::Step(0.75 * 4 + 0.5);
  EXPECT_EQ(o->Scale(), (Vec2{1.5f, 1.5f}));
  EXPECT_EQ(said, "");
  Clock::SetScale(1);
  // Ticks fall at 0.1 and 0.2. The third comes at 0.3 with "end" right behind it, since Loop(3)
  // repeats what stands before it.
  MainLoop::Step(0.25);
  EXPECT_EQ(said, "tick tick ");
  MainLoop::Step(0.25);
  EXPECT_EQ(said, "tick tick tick end ");
  Tween::KillId("skip");
  Tween::KillId("skip");
  Tween(o).Then(o, Say("zero")).Loop();  // takes no time, and does not hang
  MainLoop::Step(1);
  EXPECT_EQ(said, "tick tick tick end zero ");
}

TEST_F(TweenTest, EndedTweensNeitherJumpNorCallBack) {
  Tween(o).Move({100, 0}, 1).Ease(Easing::Linear).Then(o, Say("never"));
  Tween(patch).Fade(0, 1).Ease(Easing::Linear);
  MainLoop::Step(0.5);
  Tween::Kill(o);
  MainLoop::Step(0.25);
  EXPECT_EQ(o->Position(), Vec3(50, 0));
  EXPECT_EQ(patch->GetColor().a, 0.25f);
  Tween::Kill(patch);
  Tween(o).Shake({10, -10}, 0.2);
  MainLoop::Step(0.03);
  EXPECT_NE(o->Position(), Vec3(50, 0));
  // Unlike a killed move, a killed shake puts the object back where it rested.
  Tween::Kill(o);
  EXPECT_EQ(o->Position(), Vec3(50, 0));
  EXPECT_EQ(said, "");
}

TEST_F(TweenTest, ACallbackMayEndReplaceAndDestroy) {
  Tween(o)
      .Wait(0.1)
      .Then(o,
            [this] {
              // Ends the tween whose callback is running, and also the one started below that is
              // due in the same step.
              Tween::Kill(o);
              // Even a wait of 0 is not over before the tweens are next stepped, so these are
              // killed unheard.
              for (int i = 0; i < 50; ++i) Tween(o).Wait(0).Then(o, Say("new"));
              Tween::Kill(o);
              Tween(o)
                  .Wait(0.1)
                  .Then(o, Say("last"))
                  .Then(o.Get(), &SceneObject::Destroy)
                  .Wait(0.1)
                  .Then(o, Say("never"));
            })
      .Then(o, Say("never"));
  Tween(o).Wait(0.1).Then(o, Say("never"));
  MainLoop::Step(0.1);
  EXPECT_EQ(said, "");
  MainLoop::Step(0.1);
  MainLoop::Step(0.1);
  EXPECT_EQ(said, "last ");
  EXPECT_FALSE(o);
}

TEST_F(TweenTest, AFailureCostsOnlyItsOwnTween) {
  Expected::Error("tween of o: too far");
  Expected::Error("after a tween of o: nobody home");
  Tween(o).Change(0, 1, 1, [](float) { throw std::runtime_error("too far"); });
  // A failing callback is logged, but its chain goes on to the next part.
  Tween(o).Then(o, [] { throw std::runtime_error("nobody home"); }).Then(o, Say("on"));
  MainLoop::Step(0.1);
  EXPECT_EQ(said, "on ");
  EXPECT_TRUE(Expected::Seen("too far") && Expected::Seen("nobody home"));
}
