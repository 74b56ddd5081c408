/*
 * Drives components on scene objects by stepping MainLoop by hand. The Guard component appends a
 * word to one shared text for each hook it hears, and the tests compare that text, so both the
 * order and the number of calls are checked. Start and frame hooks come with a step, and a
 * destroyed object is gone only after the next one, so the steps between actions matter. The
 * fixture empties the text before each test and the scenes and templates after it.
 */
#include <gtest/gtest.h>

#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Framework/App/PublishCtrl.h"
#include "Framework/App/SingletonScript.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/KeyedQueuePool.h"

namespace {
std::string said;

// Both a singleton and a pooled entity, so one class can show life cycle, events and recycling.
// Each word ends in a blank, which keeps the joined text easy to compare.
struct Guard : SingletonScript<Guard>, IObjectPoolEntity {
  Guard() { UseFrames(kFrame | kFixedFrame | kLateFrame); }
  void OnAwake() override {
    SingletonScript::OnAwake();
    // "bell" is heard through Common::Emit, which reaches each living Guard, unlike the events a
    // test emits on one component.
    handle("bell", {this, &Guard::OnBell});
  }
  void OnStartHook() override { said += "start "; }
  void OnEnabledChanged(bool on) override { said += on ? "on " : "off "; }
  void OnUpdateHook() override { said += "update "; }
  void OnLateUpdate() override { said += "late "; }
  void OnDestroyed() override { said += "gone "; }
  void __OnInit() override { said += "again "; }
  void __OnRemove() override { said += "parked "; }
  void OnBell() { said += "bell "; }
};

struct ComponentsTest : testing::Test {
  void SetUp() override { said.clear(); }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  // Returns the words so far and empties the record, so the next check sees only what came after.
  std::string Take() { return std::exchange(said, ""); }
};
}  // namespace
MEMBERS(Guard, BaseScript)

TEST_F(ComponentsTest, HearTheirHooksAndEvents) {
  auto first = SceneObject::New("first"), second = SceneObject::New("second");
  auto* guard = first->Add<Guard>();
  MainLoop::Step(0.001);
  EXPECT_EQ(Take(), "on start update late ");
  // Switched off before its first step, and it must not displace the first Guard as the instance.
  second->Add<Guard>()->SetEnabled(false);
  EXPECT_EQ(Guard::Instance(), guard);

  Common::Emit("bell");
  second->Destroy();
  MainLoop::Step(0.001);
  // Discards the words of the second Guard's end. A single "bell" afterwards proves that its
  // handler went with it.
  Take();
  Common::Emit("bell");
  EXPECT_EQ(Take(), "bell ");
  // A once-handler is dropped after its first call, so the second "down" adds nothing.
  guard->OnceEvent("down", {guard, &Guard::OnBell});
  guard->EmitEvent("down");
  guard->EmitEvent("down");
  EXPECT_FALSE(guard->IsOnEvent("down"));
  guard->handle("up", {guard, &Guard::OnBell}, guard);
  guard->EmitEvent("up");
  // Takes away the "up" handler and also the "bell" one from OnAwake. Of the five emits only the
  // first "down" and the first "up" are heard.
  guard->removeHandlers();
  guard->EmitEvent("up");
  Common::Emit("bell");
  EXPECT_EQ(Take(), "bell bell ");

  first->Destroy();
  MainLoop::Step(0.001);
  // Once the step has carried out the destruction, the place of the instance is free for a new
  // Guard.
  auto third = SceneObject::New("third")->Add<Guard>();
  EXPECT_EQ(Guard::Instance(), third);
}

TEST_F(ComponentsTest, ShowWhatIsReleased) {
  auto debug = SceneObject::New("debug"), released = SceneObject::New("released"), holder = SceneObject::New("holder");
  released->SetActive(false);
  // The holder sleeps while its lists are filled, because the control acts on them as soon as the
  // holder is activated, without waiting for a step.
  holder->SetActive(false);
  auto* control = holder->Add<PublishCtrl>();
  control->debugShowObjects = {debug};
  control->publishShowObjects = {released};
  holder->SetActive(true);
  EXPECT_FALSE(debug->ActiveSelf());
  EXPECT_TRUE(released->ActiveSelf());
}

TEST_F(ComponentsTest, AreParkedAndUsedAgain) {
  auto model = SceneObject::New("model");
  model->Add<Guard>();
  Common::SetPrefab("tip", model);
  SceneObject *a = Common::Spawn("tip"), *b = Common::Spawn("tip");
  EXPECT_NE(a, b);
  // A spawned object carries the name it was registered under, not that of its model.
  EXPECT_EQ(a->name, "tip");
  Take();
  Common::Recycle(b);
  Common::Recycle(a);
  // Parking an object that is already parked does nothing. Were it queued twice, two later spawns
  // could hand out the same object.
  Common::Recycle(a);
  EXPECT_EQ(Take(), "off parked off parked ");
  // Parked objects come back first in, first out: b was parked before a.
  EXPECT_EQ(Common::Spawn("tip"), b);
  EXPECT_EQ(Take(), "on again ");
  // Destroyed while parked, a still has a place in the queue. Spawn has to pass over it and, as b
  // is in use, make a new object.
  a->Destroy();
  MainLoop::Step(0.001);
  SceneObject* c = Common::Spawn("tip");
  EXPECT_TRUE(c && c != a && c != b && c->Active());
  Common::SetPrefab("tip", nullptr);
}

TEST_F(ComponentsTest, FindAndMeasure) {
  auto root = SceneObject::New("root");
  auto a = SceneObject::New("a", root.Get()), b = SceneObject::New("b", root.Get()), c = SceneObject::New("c", b.Get());
  using namespace ClassExtention;
  // The plain search looks at direct children. The deep one goes down to c, and also matches the
  // root itself.
  EXPECT_FALSE(FindChild(root.Get(), "c"));
  EXPECT_EQ(FindChild(root.Get(), "c", true), c.Get());
  EXPECT_EQ(FindChild(root.Get(), "root", true), root.Get());
  c->SetActive(false);
  auto* guard = c->Add<Guard>();
  EXPECT_EQ(FindChild<Guard>(root.Get(), "c", true), guard);
  // The object b exists but carries no Guard, so the typed search gives null.
  EXPECT_FALSE(FindChild<Guard>(root.Get(), "b"));
  EXPECT_TRUE(IsSelfOrDescendant(root.Get(), c.Get()));
  EXPECT_FALSE(IsSelfOrDescendant(c.Get(), root.Get()));

  root->SetSize({200, 100});
  // These anchors span 200 by 50 of the parent. Rectangle and size must still read back as they
  // were set, whatever the anchors contribute.
  a->SetAnchors({0, 0}, {1, 0.5});
  SetRect(a.Get(), {-90, -40, 50, 20});
  EXPECT_EQ(GetRect(a.Get()), (Rect{-90, -40, 50, 20}));
  ClassExtention::SetSize(a.Get(), 70, 30);
  EXPECT_EQ(GetSize(a.Get()), (Vec2{70, 30}));
  DestroyChildren(root.Get());
  // Its parent's children, a among them, are already due for destruction; asking again must do no
  // harm.
  DestroyChildren(a.Get());
  MainLoop::Step(0.001);
  EXPECT_TRUE(GetChildren(root.Get()).empty());
}

TEST(ClassExtention, ConvertsLeniently) {
  using namespace ClassExtention;
  EXPECT_EQ(ToInt(" 42 "), 42);
  // A text that is not a whole number gives 0, so "4.2" is not cut to 4, while the number 2.5
  // below is.
  EXPECT_EQ(ToInt("4.2") + ToInt("abc") + ToInt(nullptr), 0);
  EXPECT_EQ(ToInt(true), 1);
  EXPECT_EQ(ToInt(2.5), 2);
  EXPECT_EQ(ToStr(nullptr) + ToStr(5), "5");
  // Among texts "true" counts in any case, but "yes" and "1" do not.
  EXPECT_TRUE(ToBool("TRUE") && !ToBool("yes") && !ToBool("1") && !ToBool(0));
  EXPECT_ANY_THROW(ToInt(Make<JsonArray>()));
  EXPECT_EQ(ParseIntAfter("btnLevel12", "btnLevel"), 12);
  // Without a prefix the digits are looked for in the text itself; a text without digits throws.
  EXPECT_EQ(ParseIntAfter("tab3"), 3);
  EXPECT_ANY_THROW(ParseIntAfter("tab"));
  EXPECT_EQ(ShortTypeName(typeid(Guard)), "Guard");
}
