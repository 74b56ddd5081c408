/*
 * Plays dialogs, menus, tips, popups and window backgrounds through simulated input and time, then
 * checks what is showing and which callbacks ran. A test opens windows by static calls or through
 * the UI system, lets the driver tap, type or step the clock, and reads the outcome from the
 * scene. The title stays among the showing windows when all else has closed, hence the expected
 * size of 1.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIBackground.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialogInput.h"
#include "Framework/System/UI/UILoading.h"
#include "Framework/System/UI/UIPopupTip.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/GameWindows.h"
#include "tests/Game/BeginLife.h"

namespace {
// The program at its title, played as a player does.
struct Dialogs : testing::Test {
  Dialogs() : ui(::App::UI()) {}
  // Clears the scene while the driver, the UI system and the callback still exist, since members
  // are destroyed after this body.
  ~Dialogs() override { Scenes::Clear(); }
  std::vector<std::string> Tips() {
    std::vector<std::string> texts;
    for (UITip* tip : Scenes::All<UITip>()) texts.push_back(PlainText(tip->Owner()->GetBelow<Text>()->GetText()));
    return texts;
  }
  // Must stay declared before ui: members are built in this order, so the driver is up when
  // App::UI() is called.
  Driver driver;
  Ref<UISystem> ui;
  int answers = 0;
  // Adds to one running count for the whole test, so expected numbers climb instead of starting
  // again at each dialog.
  GameCallback answer{nullptr, [this] { ++answers; }};
};
}  // namespace

TEST_F(Dialogs, WordsThatLeadNowhereAreOnlyRead) {
  BeginLife(driver);
  UIDialog::ShowDialog1("先听我说");
  driver.Step(0.5);
  // Inner quotes pick an object by the words it shows; without them, as in hideImage, the string
  // is a name or path.
  driver.Tap("\"先听我说\"");
  EXPECT_TRUE(Tips().empty());
}

TEST_F(Dialogs, AnswerOnceAndGo) {
  // The fourth argument is called on refusal, the sixth on agreement.
  auto first = UIDialog::ShowDialog2("去不去？", "", "", {}, "", answer);
  auto second = UIDialog::ShowDialog1("先听我说");
  EXPECT_GT(second->SortingOrder(), first->SortingOrder());
  driver.Step(0.1);
  driver.Tap("\"知道了\"");  // of the second, which lies in front
  EXPECT_EQ(answers, 0);
  driver.Tap("\"好\"");
  driver.Step(0.1);
  EXPECT_EQ(answers, 1);
  EXPECT_TRUE(Scenes::All<UIDialog>(true).empty());

  UIDialog::ShowDialog2("去不去？", "", "", answer, "", {});
  driver.Key("Escape");  // refuses
  EXPECT_EQ(answers, 2);
  UIDialog::ShowDialog2("去不去？", "", "", {}, "", answer);
  driver.Key("Enter");  // agrees
  EXPECT_EQ(answers, 3);
  auto loose = UIDialog::ShowDialog1("说完了");
  loose->SetTouchHide(true)->SetHideCallback(answer);
  driver.Tap("hideImage");
  EXPECT_EQ(answers, 4);
  EXPECT_EQ(ui->ShowingWindows().size(), 1u);  // the title
}

TEST_F(Dialogs, AMenuCanBeLeft) {
  // Entries count from 0, so -1 proves that leaving by Escape or hideImage called nothing, and the
  // second of three gives 1.
  int chosen = -1;
  auto show = [&] {
    GameUtil::ShowMenu("吃什么", "", {"面", "饼", "粥"}, {nullptr, [&](int entry) { chosen = entry; }});
    driver.Step(0.1);
  };
  show();
  driver.Key("Escape");
  EXPECT_FALSE(ui->IsShowing("UIMenu"));
  show();
  driver.Tap("UIMenu/hideImage");
  EXPECT_FALSE(ui->IsShowing("UIMenu"));
  EXPECT_EQ(chosen, -1);
  show();
  driver.Tap("\"饼\"");
  EXPECT_EQ(chosen, 1);
}

TEST_F(Dialogs, GiveTheKeysBack) {
  SceneObject* button = driver.Find("start");
  EventSystem::Select(button);
  UIDialog::ShowDialog1("先听我说");
  // The dialog takes the selection while it is up and must hand it back to the button when Enter
  // closes it.
  EXPECT_NE(EventSystem::Selected(), button);
  driver.Key("Enter");
  EXPECT_EQ(EventSystem::Selected(), button);
}

TEST_F(Dialogs, AskForALine) {
  auto dialog = UIDialogInput::ShowInput("名字", "", "沈青禾", answer, 0);
  driver.Type("柳三");
  driver.Key("Enter");
  EXPECT_EQ(answers, 1);
  EXPECT_EQ(UIDialogInput::input, "柳三");
  UIDialogInput::ShowInput("暗号", "一个字一个字地说", "", answer);
  // Asking again reuses the open window and replaces the unanswered question, so both calls
  // together raise the count just once, from 1 to 2.
  EXPECT_EQ(UIDialogInput::ShowInput("几个？", "", "7", answer), dialog);
  driver.Step(0.1);
  driver.Refuse("一个字一个字地说");  // the last one asked for something else
  driver.Type("12");
  driver.Tap("\"好\"");
  EXPECT_EQ(answers, 2);
  EXPECT_EQ(UIDialogInput::input, "12");
  UIDialogInput::ShowInput("名字", "", "沈青禾", answer, 0);
  driver.Key("Escape");  // the typing
  driver.Key("Escape");
  EXPECT_EQ(answers, 2);
  EXPECT_FALSE(App::UI()->IsShowing("UIDialogInput"));
}

TEST_F(Dialogs, TipsFollowEachOther) {
  // Tips wait until time steps. Equal neighbours merge into one with a count, so five calls give
  // three tips; the last 甲 stays apart because 乙 came between.
  for (auto text : {"甲", "乙", "乙", "乙", "甲"}) UITip::ShowTip(std::string(text));
  EXPECT_TRUE(Tips().empty());
  driver.Step(0.1);
  EXPECT_EQ(Tips(), std::vector<std::string>{"甲"});
  driver.Step(1.2);
  EXPECT_EQ(Tips(), (std::vector<std::string>{"甲", "3 × 乙", "甲"}));
  driver.Step(3);
  EXPECT_TRUE(Tips().empty());
  EXPECT_EQ(ui->ShowingWindows().size(), 1u);
}

TEST_F(Dialogs, ThePopupStaysOnTheScreen) {
  auto at = [&](float x, float y) {
    auto anchor = SceneObject::New("anchor", ui->GetContainer()->container());
    anchor->SetAnchors({0, 0}, {0, 0});
    anchor->SetSize({40, 40});
    // Turns a point counted from the corner of a 1280 by 720 screen into one counted from its
    // middle: (30, 300) becomes (-610, -60).
    anchor->SetPosition({x - 640, y - 360});
    UIPopupTip::Show("攻击 +48", ui->GetContainer()->container(), anchor.Get());
    return UIPopupTip::Instance()->Owner()->WorldArea();
  };
  // The popup keeps 10 from either side: 10 on the left, 1280 - 10 = 1270 on the right.
  EXPECT_EQ(at(30, 300).x, 10);
  EXPECT_EQ(at(1250, 300).Right(), 1270);
  EXPECT_EQ(at(640, 300).y, 370);
  // Too near the top to fit above, it goes below the anchor, whose lower edge is 700 - 20 = 680.
  EXPECT_LT(at(640, 700).Top(), 680);
  Screen::Resize(1720, 720);  // a wide window shows more, and so the popup has more room
  driver.Step(0.1);
  // The middle is now at 860, so the anchor lies at 1200 - 640 + 860 = 1420, far enough from the
  // edge for the popup to stay centred on it.
  EXPECT_EQ(at(1200, 300).Center().x, 1420);
  UIPopupTip::Hide();
  EXPECT_FALSE(UIPopupTip::IsShowing());
  at(640, 300);
  SceneObject* layer = ui->GetContainer()->container();
  layer->SetActive(false);  // what it stood in closes, and comes back without it
  layer->SetActive(true);
  EXPECT_FALSE(UIPopupTip::IsShowing());
}

TEST_F(Dialogs, TheBackgroundStaysAsLongAsItIsNeeded) {
  ui->AddPrefab(
      "Page",
      Templates::Parse(R"({"anchors": "fill", "UIWindow": {"isTopWindow": true, "needBackground": true}})", "Page"));
  auto one = ui->Show("Page"), two = ui->Show("Page", nullptr, "Other");
  // Had this counted as a third hold, the background would still be up after the two windows below
  // let go.
  ui->Show("Page");  // again, which takes no second hold
  two->Hide();
  EXPECT_TRUE(ui->IsShowing("UIBackground"));
  one->Close();  // without hiding
  EXPECT_FALSE(ui->IsShowing("UIBackground"));
}

TEST_F(Dialogs, LoadingGivesUp) {
  auto loading = ui->Show("UILoading");
  static_cast<UILoading*>(loading.Get())->timeoutSec = 1;
  // Shown twice, it must still give up once, leaving one tip and not two.
  ui->Show("UILoading");
  driver.Step(1.2);
  EXPECT_FALSE(loading->IsShowing());
  EXPECT_EQ(Tips().size(), 1u);
}

// Windows that open and close each other, with effects, under a finger that never rests: in the end nothing is stuck,
// doubled, or left without what it belongs to.
TEST_F(Dialogs, WildTapsLeaveNothingBehind) {
  // The closing effect lasts 0.1 seconds, about six steps of 0.016, so taps can land on windows
  // that are halfway closed.
  for (std::string name : {"A", "B", "C"})
    ui->AddPrefab(name, Templates::Parse(R"json({
      "use": "Prefab/Window",
      "UIWindow": {"closeEffect": "close", "isTopWindow": true, "needBackground": true},
      "Animator": {"states": {"close": {"length": 0.1, "bg": {"scale": [1, 0.9]}}}},
      "content": {"GridLayout": {"cell": [220, 120]}, "children": {
        "a": {"use": "Prefab/Button", "words": "a", "tap": "ShowUI(A;0)"}, "b": {"use": "Prefab/Button", "words": "b", "tap": "ShowUI(B)"},
        "c": {"use": "Prefab/Button", "words": "c", "tap": "ShowUI(C;1;1)"}, "d": {"use": "Prefab/Button", "words": "d", "tap": "ShowUI(UIDialog;0)"},
        "e": {"use": "Prefab/Button", "words": "e", "tap": "Hide"}, "f": {"use": "Prefab/Button", "words": "f", "tap": "Close"}
      }}})json",
                                         name));
  // A fixed seed repeats the same taps on each run, so a failure can be reproduced.
  Dice dice(7);
  for (int i = 0; i < 1500; ++i) {
    if (ui->ShowingWindows().size() == 1) ui->Show("A");
    const Vec2 point{static_cast<float>(200 + dice.Below(900)), static_cast<float>(100 + dice.Below(560))};
    // One or two taps fall within the same frame, so the second comes before any step has passed.
    for (int taps = 1 + dice.Below(2); taps--;) {
      EventSystem::Move(point);
      EventSystem::Press(point);
      EventSystem::Release(point);
    }
    if (dice.Below(8) == 0) ui->Back();
    MainLoop::Step(0.016);
  }
  // The limit of 20 makes a window that refuses to leave fail the checks below instead of hanging
  // the test.
  for (int i = 0; i < 20 && ui->Back(); ++i) driver.Step(0.3);
  driver.Step(0.3);
  EXPECT_EQ(ui->ShowingWindows().size(), 1u);
  for (UIWindow* window : Scenes::All<UIWindow>())
    EXPECT_TRUE(!window->Owner()->Active() || ui->IsShowing(window)) << window->ToText();
  // The title must still take input, which a leftover cover would block.
  driver.Tap("start");
  EXPECT_TRUE(ui->IsShowing("UIRecord"));
}
