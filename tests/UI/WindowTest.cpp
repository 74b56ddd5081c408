/*
 * Checks how windows are shown, covered, hidden and removed, with small windows built from JSON
 * templates. Their hooks, and those of a page inside each, append words to one shared string,
 * which the tests compare with the expected order of calls. Visibility, sorting order and parents
 * are checked on the scene objects themselves. Frames steps the main loop by hand, so closing
 * effects and late removals happen when a test lets them.
 */
#include <gtest/gtest.h>

#include "Engine/Scene/Animator.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/PageBase.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "tests/Expected.h"

namespace {
std::string told;  // what the hooks of all test windows said, in order
// Reading empties the string, so each comparison covers just what was said since the last one.
std::string Told() { return std::exchange(told, ""); }

struct TestWindow : UIWindow {
  void OnShowBefore() override { told += Name + ":before(" + windowParam + ") "; }
  void OnShow() override {
    told += Name + ":show ";
    // Hides the window from inside its own show hook, the case where Show is not yet done when
    // Hide comes.
    if (windowParam == "refuse") Hide();
  }
  void OnHide() override { told += Name + ":hide "; }
  void OnRemove() override { told += Name + ":gone "; }
};
struct TestPage : PageBase {
  void OnActivate() override { told += "page(" + Window()->Param() + ") "; }
  void OnDeactivate() override { told += "page-off "; }
};

struct WindowTest : testing::Test {
  void SetUp() override {
    ::App::Launch()->testOpenScene = true;
    ui = ::App::UI();
    Add("A", R"("isTopWindow": true)");
    Add("B", "");
    Add("C", R"("isTopWindow": true)");
    // The close effect lasts 0.2 s, which is four steps of Frames.
    Add("Slow", R"("closeEffect": "close")",
        R"("Animator": {"states": {"close": {"length": 0.2, "scale": [1, 0.9]}}})");
    // The string outlives a test, so what an earlier one left in it is dropped here.
    Told();
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
  }
  // The fields go inside TestWindow, while more goes beside it on the root object and brings its
  // own comma only when it is not empty.
  void Add(const std::string& name, const std::string& fields, const std::string& more = "") {
    ui->AddPrefab(name, Templates::Parse(R"({"anchors": "fill", "TestWindow": {)" + fields + "}" +
                                             (more.empty() ? "" : ", " + more) + R"(,
      "children": {"page": {"TestPage": {}}}})",
                                         name));
  }
  void Frames(int n) {
    while (n--) MainLoop::Step(0.05);
  }
  // Being active is not enough: a window whose canvas group has an alpha other than 1 counts as
  // unseen. The window must exist, as the result of GetWindow is not checked.
  bool Visible(const std::string& name) {
    auto* group = ui->GetWindow(name)->Owner()->Get<CanvasGroup>().Get();
    return ui->GetWindow(name)->Owner()->Active() && (!group || group->Alpha() == 1);
  }
  Ref<UISystem> ui;
};
}  // namespace
MEMBERS(TestWindow, UIWindow)
MEMBERS(TestPage, PageBase)

TEST_F(WindowTest, RunsTheHooksInOrder) {
  auto a = ui->Show("A", "7");
  EXPECT_EQ(Told(), "A:before(7) page(7) A:show ");
  EXPECT_EQ(ui->Show("A", "8"), a);
  // Showing a window that is already open runs its two show hooks with the new parameter, but does
  // not activate the page again.
  EXPECT_EQ(Told(), "A:before(8) A:show ");
  EXPECT_EQ(ui->ShowingWindows().size(), 1u);
  a->Hide();
  a->Hide();
  EXPECT_EQ(Told(), "page-off A:hide ");
  ui->Show("A", "refuse");
  EXPECT_EQ(Told(), "A:before(refuse) page(refuse) A:show page-off A:hide ");
  EXPECT_FALSE(a->Owner()->Active());
  a->closeWhenHide = true;
  ui->Show("A");
  a->Hide();
  // With closeWhenHide the window can't be found right after Hide, yet OnRemove speaks only in the
  // next frame.
  EXPECT_FALSE(ui->GetWindow("A"));
  Told();
  Frames(1);
  EXPECT_EQ(Told(), "A:gone ");
  EXPECT_NE(ui->Show("A", nullptr, "Other"), ui->Show("A"));
  EXPECT_EQ(ui->GetWindow("Other")->Owner()->name, "A_Other");
}

TEST_F(WindowTest, TopWindowsCoverTheirLevel) {
  for (auto name : {"A", "B", "C"}) ui->Show(name);
  EXPECT_EQ(ui->GetWindow("C")->SortingOrder(), 30);
  EXPECT_FALSE(Visible("A") || Visible("B"));
  ui->Hide("B");
  // B was already covered when it was hidden; A must stay covered as long as C is there.
  EXPECT_FALSE(Visible("A"));
  ui->Show("B");
  ui->Hide("C");
  EXPECT_TRUE(Visible("A") && Visible("B"));
  ui->Show("C")->Close();
  EXPECT_TRUE(Visible("A") && Visible("B"));
  // In the container of another level, C covers nothing of the level where A is.
  ui->Show("C", ui->GetContainer(WindowLevel::Framework)->container());
  EXPECT_TRUE(Visible("A") && Visible("C"));
  EXPECT_EQ(ui->GetWindow("C")->SortingOrder(), 6010);
}

// However wildly somebody taps: what is shown last stays, what is hidden last goes.
TEST_F(WindowTest, ShownWhileItClosesItStays) {
  auto slow = ui->Show("Slow");
  slow->Hide();
  EXPECT_TRUE(slow->Owner()->Active());
  EXPECT_FALSE(slow->Owner()->Get<CanvasGroup>()->Interactable());
  // Two steps are 0.1 s, half of the effect. The ten that follow are 0.5 s, long enough for a
  // close that was not called off to show itself.
  Frames(2);
  ui->Show("Slow");
  Frames(10);
  EXPECT_TRUE(Visible("Slow"));
  EXPECT_TRUE(slow->Owner()->Get<CanvasGroup>()->Interactable());
  Told();
  slow->Hide();
  ui->Show("Slow");
  slow->Hide();
  Frames(10);
  EXPECT_FALSE(slow->Owner()->Active());
  // The first Hide was overtaken by Show and leaves no word; the page stayed active through it, so
  // it is switched off once.
  EXPECT_EQ(Told(), "Slow:before() Slow:show page-off Slow:hide ");
}

TEST_F(WindowTest, CommandsOfButtonsOpenOthers) {
  auto a = ui->Show("A");
  a->ShowUI("B;0;0");
  EXPECT_TRUE(a->IsShowing() && ui->IsShowing("B"));
  // The second field decides whether the window that gives the command goes: 0 kept A, 1 hides it.
  // All after the third field is the parameter, semicolons included.
  a->ShowUI("C;1;0;1;2");
  EXPECT_FALSE(a->IsShowing());
  EXPECT_EQ(ui->GetWindow("C")->Param(), "1;2");
  Expected::Error("ui prefab of [ Nowhere ] not found.");
  EXPECT_FALSE(ui->Show("Nowhere"));
  ui->AddPrefab("Plain", Templates::Parse("{}", "Plain"));
  Expected::Error("window object [ Plain ] need UIWindow component.");
  EXPECT_FALSE(ui->Show("Plain"));

  // A class or a text that is not there costs an error line, not the window.
  Expected::Error("UINowhere: neither a component nor anything that can be set here");
  Expected::Error("json data not found: lang[999999]");
  ui->AddPrefab("Half", Templates::Parse(R"({"use": "Prefab/Window", "title": 999999, "UINowhere": {}})", "Half"));
  EXPECT_TRUE(ui->Show("Half"));
  Frames(2);
  EXPECT_TRUE(ui->IsShowing("Half"));
}

TEST_F(WindowTest, MarginsMoveTheWindowsAndLetThemGo) {
  UIContainer* container = ui->GetContainer();
  auto a = ui->Show("A"), b = ui->Show("B");
  ui->userPadding(Vec2{30, 10});
  // Margins put an inset object between the container and its windows; without margins the
  // container's owner holds them again, in the same order as before.
  EXPECT_EQ(container->container()->name, "container");
  EXPECT_EQ(a->Owner()->Parent(), container->container());
  EXPECT_EQ(container->container()->OffsetMin().x, 30);
  ui->userPadding(Vec2{});
  EXPECT_EQ(container->container(), container->Owner());
  EXPECT_EQ(b->Owner()->SiblingIndex(), 1 + a->Owner()->SiblingIndex());
  ui->userPadding(Vec2{30, 10});
  container->HideAll();
  EXPECT_TRUE(ui->ShowingWindows().empty());
}
