/*
 * Checks the life of scene objects and components: a recording component writes one short word per
 * hook, call or routine step into a shared string, which the tests empty and compare piece by
 * piece. Time moves by hand through MainLoop::Step, so what is expected before a step differs from
 * what is expected after it. Templates are parsed from JSON in place, and their mistakes are
 * matched through Expected.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/Scene/BoundEvent.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "tests/Expected.h"

namespace {
std::string said;

struct Teller : Component {
  Teller() : Component(kFrame | kLateFrame) {}
  void Created() override {
    Say("c");
    if (auto act = std::exchange(then, nullptr)) act();
  }
  void Begun() override { Say("s"); }
  void SwitchedOn(bool on) override { Say(on ? "+" : "-"); }
  void Frame() override {
    if (frames) Say("f");
  }
  void Ended() override { Say("e"); }
  void Say(const char* what) { said += what + Owner()->name + " "; }
  void Ring() { Say("ring"); }
  void RingWith(int n) { Say(("ring" + std::to_string(n)).c_str()); }
  Routine Child() {
    co_await NextFrame();
    Say("child");
    if (fails) throw std::runtime_error("tired");
  }
  Routine Work() {
    try {
      // What Child throws comes out of this co_await, so after a failure the routine still goes on
      // to the wait below.
      co_await Child();
    } catch (std::exception& e) {
      Say(e.what());
    }
    co_await Seconds(1);
    Say("done");
  }
  Routine Leave() {
    // Switching the owner off ends this routine too, so it does not come back from the co_await.
    Owner()->SetActive(false);
    co_await NextFrame();
    Say("still");
  }
  std::function<void()> then;
  bool frames = false, fails = false;
  Weak<Teller> other;
  Weak<SceneObject> door;
  std::vector<Weak<Teller>> pages;
  int number = 0;
  BoundEvent onRing;
};

struct SceneTest : testing::Test {
  void SetUp() override { said.clear(); }
  // said outlives the fixture, so anything hooks say during this clearing is dropped by the next
  // SetUp.
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  std::string Take() { return std::exchange(said, ""); }
};
}  // namespace
// Makes these reachable by name: CallLater("Ring") and the keys in the JSON below depend on this
// list.
MEMBERS(Teller, Component, frames, other, door, pages, number, onRing, Ring, RingWith)

TEST_F(SceneTest, HooksComeInOrder) {
  auto a = SceneObject::New("a");
  a->SetActive(false);
  a->Add<Teller>();
  auto b = SceneObject::New("b", a.Get());
  b->Add<Teller>();
  EXPECT_EQ(Take(), "");
  a->SetActive(true);
  // A parent is finished before its child: a is created and switched on, then b. Begun waits for
  // the next step.
  EXPECT_EQ(Take(), "ca +a cb +b ");
  MainLoop::Step(0.01);
  EXPECT_EQ(Take(), "sa sb ");
  b->SetParent(nullptr);
  // Disabling says "-" once; switching the object off as well adds nothing. On the way back "+"
  // comes when both are on again.
  b->Get<Teller>()->SetEnabled(false);
  b->SetActive(false);
  EXPECT_EQ(Take(), "-b ");
  b->SetParent(a.Get());
  b->SetActive(true);
  b->Get<Teller>()->SetEnabled(true);
  EXPECT_EQ(Take(), "+b ");
  Weak<Teller> seen = b->Get<Teller>();
  // Destroy takes effect in the next step, where the whole tree is switched off before the first
  // of it is ended.
  a->Destroy();
  EXPECT_EQ(Take(), "");
  MainLoop::Step(0.01);
  EXPECT_EQ(Take(), "-a -b ea eb ");
  EXPECT_FALSE(b);
  EXPECT_FALSE(seen);
  // An object that was not active once was not created either, so it has no end to report.
  auto never = SceneObject::New("n");
  never->SetActive(false);
  never->Add<Teller>();
  never->Destroy();
  MainLoop::Step(0.01);
  EXPECT_EQ(Take(), "");
}

TEST_F(SceneTest, AHookMayMoveWhatWaitsForItsOwn) {
  auto a = SceneObject::New("a"), elsewhere = SceneObject::New("x");
  a->SetActive(false);
  auto* teller = a->Add<Teller>();
  for (const char* name : {"b", "c", "d"}) SceneObject::New(name, a.Get())->Add<Teller>();
  // d leaves for an active parent while a is still being switched on; its hooks must come once,
  // after those of c.
  teller->then = [&] { a->Child("d")->SetParent(elsewhere.Get()); };
  // b moves behind its siblings from within its own hook, which must neither skip c nor visit b
  // twice.
  a->Child("b")->Get<Teller>()->then = [&] { a->Child("b")->MoveToLast(); };
  a->SetActive(true);
  EXPECT_EQ(Take(), "ca +a cb +b cc +c cd +d ");
}

TEST_F(SceneTest, CallsAndRoutinesFollowGameTime) {
  auto o = SceneObject::New("o");
  auto* t = o->Add<Teller>();
  MainLoop::Step(0.1);
  Take();
  t->CallLater("Ring", 0.25);
  t->CallEvery("RingWith", 0, 10);
  t->StartRoutine(t->Work(), "Work");
  MainLoop::Step(0.1);
  EXPECT_EQ(Take(), "ring0o childo ");
  MainLoop::Step(0.1);
  t->fails = true;
  t->StartRoutine(t->Work());
  // With the scale at 0 frames go on but game time stands: NextFrame resumes, Seconds does not.
  Clock::SetScale(0);
  MainLoop::Step(5);
  EXPECT_EQ(Take(), "childo tiredo ");
  Clock::SetScale(1);
  // Game time since the first calls is now 0.1 + 0.1 + 0 + 0.9 = 1.1. Ring was due at 0.25 and the
  // first Work at 0.1 + 1 = 1.1; the second Work began its wait at 0.2 and is not done yet.
  MainLoop::Step(0.9);
  EXPECT_EQ(Take(), "ringo doneo ");
  t->CancelCalls();
  // Ends the second Work before its "done". The cancelled RingWith stays silent although the step
  // passes its 10 seconds.
  o->SetActive(false);
  MainLoop::Step(20);
  EXPECT_EQ(Take(), "-o ");
  EXPECT_EQ(RunningRoutine::Count(), 0u);
  o->SetActive(true);
  t->StartRoutine(t->Leave());
  MainLoop::Step(0.1);
  EXPECT_EQ(Take(), "+o -o ");
}

TEST_F(SceneTest, TemplatesBindByNameAndCopyWithTheirReferences) {
  auto t = Templates::Parse(R"json({
    "size": [300, 200],
    "Teller": {"number": 7, "onRing": ["Ring", "inner.RingWith(3)"], "pages": ["inner"]},
    "children": {
      "other": {"Teller": {"other": null}, "anchors": "top-right", "at": [-10, -20], "size": [30, 40]},
      "inner": {"Teller": {}, "anchors": "fill", "margins": [1, 2, 3, 4], "active": false},
      "door": {"anchors": "bottom-fill", "size": [0, 50]}
    }})json",
                            "Test.json");
  ASSERT_TRUE(t);
  EXPECT_EQ(Take(), "");
  auto copy = t->Copy();
  EXPECT_EQ(Take(), "cTest +Test cother +other ");
  auto teller = copy->Get<Teller>();
  EXPECT_EQ(teller->number, 7);
  // The root's JSON does not mention other or door: they were filled from the children of the same
  // name. An explicit null, as in the child other, keeps the field empty.
  EXPECT_EQ(teller->other->Owner(), copy->Child("other"));
  EXPECT_EQ(teller->door.Get(), copy->Child("door"));
  EXPECT_EQ(teller->pages.at(0)->Owner(), copy->Child("inner"));
  EXPECT_FALSE(copy->Child("other")->Get<Teller>()->other);
  // The 3 written in the template wins over the 9 passed here, and the inactive inner is called
  // all the same.
  teller->onRing.Invoke({9});
  EXPECT_EQ(Take(), "ringTest ring3inner ");
  // The root reaches from -150, -100 to 150, 100. At its top right that gives 150 - 10 - 30 = 110
  // and 100 - 20 - 40 = 40.
  EXPECT_EQ(copy->Child("other")->WorldArea(), (Rect{110, 40, 30, 40}));
  // Margins count left, bottom, right, top: -150 + 1, -100 + 2, 300 - 1 - 3, 200 - 2 - 4.
  EXPECT_EQ(copy->Child("inner")->WorldArea(), (Rect{-149, -98, 296, 194}));
  EXPECT_EQ(copy->Child("door")->WorldArea(), (Rect{-150, -100, 300, 50}));
}

TEST_F(SceneTest, EachRowOfATemplateFindsItsOwnParts) {
  auto t = Templates::Parse(R"json({"children": {
    "first": {"Teller": {}, "children": {"door": {}}},
    "second": {"Teller": {"onRing": "other.Ring"}, "children": {"door": {}}},
    "other": {"children": {"other": {"Teller": {"other": null}}}}}})json",
                            "Rows.json");
  auto second = t->Child("second");
  EXPECT_TRUE(second->Get<Teller>()->door == second->Child("door"));
  EXPECT_TRUE(second->Get<Teller>()->other->Owner() == t->Child("other/other"));  // the outer one does not fit
  EXPECT_EQ(second->Get<Teller>()->onRing.TemplateCount(), 1u);
}

TEST_F(SceneTest, AMistakeInATemplateCostsOnlyItsField) {
  // The longer lines give the file, the path of the object and then the mistake. A bad entry is
  // reported and left out while the rest of its object is still built.
  const char* lines[] = {"Bad.json: Bad/b: Teller.onRing: cannot be Rong",
                         "Bad.json: Bad: Tailor: neither",
                         "Bad.json: Bad: anchors: middle is no anchor",
                         "Bad.json: Bad: Teller.numbr: no such field",
                         "Bad.json: Bad/b: use: there is no template Prefab/None",
                         "no such file"};
  for (auto* line : lines) Expected::Error(line);
  auto t = Templates::Parse(R"json({"anchors": "middle", "Tailor": {}, "Teller": {"numbr": 1, "number": 2},
    "children": {"b": {"use": "Prefab/None", "Teller": {"onRing": "Rong"}}}})json",
                            "Bad.json");
  for (auto* line : lines) EXPECT_TRUE(Expected::Seen(line)) << line;
  EXPECT_EQ(t->Copy()->Get<Teller>()->number, 2);
  EXPECT_FALSE(Templates::Exists("Prefab/None"));
}

TEST_F(SceneTest, AFailingHookIsLoggedAndTheFrameGoesOn) {
  struct Clumsy : Component {
    Clumsy() : Component(kFrame) {}
    void Frame() override { Weak<Teller>()->Ring(); }
  };
  SceneObject::New("a")->Add<Clumsy>();
  SceneObject::New("b")->Add<Teller>()->frames = true;
  Take();
  Expected::Error("of a, frame: nothing there where a Teller is needed");
  MainLoop::Step(0.1);
  // b gets its Begun and Frame in the very step in which a failed.
  EXPECT_EQ(Take(), "sb fb ");
  EXPECT_TRUE(Expected::Seen("of a, frame"));
}

TEST_F(SceneTest, EveryBaseOfAListedClassIsListed) {
  // Else everything above it would be unknown by name.
  for (const Type* t : Type::All())
    EXPECT_TRUE(t->Base() || t->BaseName() == "Object") << t->ClassName() << " from " << t->BaseName();
}
