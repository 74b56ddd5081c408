// The controls of windows, driven by real taps on small templates.
#include <SDL_image.h>
#include <gtest/gtest.h>

#include <numeric>
#include <thread>

#include "Engine/Core/Clock.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Layout.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ChangeMark.h"
#include "Framework/System/UI/Ctrl/DragCtrl.h"
#include "Framework/System/UI/Ctrl/ImageLoaderCtrl.h"
#include "Framework/System/UI/Ctrl/LinkTextCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/Ctrl/PageCtrl.h"
#include "Framework/System/UI/Ctrl/SlideCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/Ctrl/VirtualJoystick.h"
#include "Framework/System/UI/UIWindow.h"
#include "Framework/System/UI/Utility/EventTriggerListener.h"
#include "Framework/System/UI/Utility/ScrollRectDispatch.h"
#include "Framework/System/UI/Utility/UIVertexOptimize.h"
#include "Game/Common/C.h"
#include "tests/Expected.h"

namespace {
// Builds small windows from template text, plays presses, moves and frames into them, and compares
// what the controls did with a written record. Methods of CtrlWindow and CtrlItem append words to
// told; Told hands the record over and empties it, so a comparison sees only what came since the
// last one. CtrlTest hooks input and layout into MainLoop itself, and frames pass only when a test
// asks for them. ListTest and TabTest add a template of their own. Tests that run through several
// cases clear the scenes after each.
std::string told;
std::string Told() { return std::exchange(told, ""); }

// Receives the calls that templates name as text. A button without a handler of its own calls On
// followed by its name, hence Ongo for the button go.
struct CtrlWindow : UIWindow {
  void Note(const std::string& what) { told += what + " "; }
  void Ongo() { told += "go "; }
  void OngoDown() { told += "down "; }
  void OngoUp() { told += "up "; }
  void OngoCancel() { told += "cancel "; }
  void OnOK() override { told += "ok "; }
  void OnCancel() override { told += "back "; }
  void OnDropped(SceneObject* dragged) {
    told += dragged->name + " ";
    // Decides for the target: while this is false, the dragged object flies home.
    dragged->Get<DragCtrl>()->Dropped = keepDropped;
  }
  bool keepDropped = false;
};
// Writes down the call, the index and the data, as in init0=a. A tap adds the button's name and
// the index, and a button called remove also takes its item out of the list.
struct CtrlItem : ListCtrlItem {
  void OnInit() override { told += "init" + std::to_string(Index()) + "=" + data.ToStr() + " "; }
  void OnUpdate() override { told += "update" + std::to_string(Index()) + "=" + data.ToStr() + " "; }
  void OnReset() override { told += "reset" + std::to_string(Index()) + "=" + data.ToStr() + " "; }
  void OnSelect(const std::string& name) override {
    told += name + std::to_string(Index()) + " ";
    if (name == "remove") list->RemoveItem(this);
  }
};

struct CtrlTest : testing::Test {
  static void SetUpTestSuite() {  // what stands here needs no application, and none shall start by itself
    ::App::Launch();
    Scenes::Clear();
  }
  // The record, the input state, the hooks of MainLoop, the tables and the language are shared by
  // the process, so they are set here and given back in TearDown.
  void SetUp() override {
    Told();
    EventSystem::Reset();
    MainLoop::input = EventSystem::Poll;
    MainLoop::layout = LayoutGroup::RebuildAll;
    // The outer key is the id of a text, the inner one its language: 40 is the Chinese text and 10
    // the English one.
    C::UseTables(Json::ParseObject(R"({"lang": {"1": {"40": "银两 {0}", "10": "Silver {0}"},
        "2": {"40": "柳三", "10": "Liu San"}, "3": {"40": "甲乙丙丁戊己庚", "10": "letters"}}})"));
    Common::SetLanguage(Language::ChineseSimplified);
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
    EventSystem::Reset();
    MainLoop::input = MainLoop::layout = nullptr;
    C::UseTables(nullptr);
    Common::SetLanguage(Language::English);
    Screen::Close();
  }
  // Objects in a window of this size at the lower left of the screen.
  void Build(const std::string& children) {
    // The children are given as the inside of a JSON object, without its braces. The frames at the
    // end let controls start and the layout settle before anything is measured.
    root = Templates::Parse(
               R"({"Canvas": {}, "children": {"window": {"anchors": "fill", "CtrlWindow": {}, "children": {)" +
                   children + "}}}}",
               "Test.json")
               ->Copy();
    window = root->Child("window")->Get<CtrlWindow>();
    Clock::Advance(EventSystem::kDoubleClick);  // the next press belongs to no earlier one
    Frames(2);
  }
  SceneObject* At(std::string_view path) { return window->Owner()->Child(path); }
  Vec2 Middle(std::string_view path) { return At(path)->WorldArea().Center(); }
  void Frames(int n = 1) {
    while (n--) MainLoop::Step(1.0 / 60);
  }
  void Tap(std::string_view path) {
    EventSystem::Press(Middle(path));
    Frames();
    // Looked up again, since the frame in between may have moved the object.
    EventSystem::Release(Middle(path));
    Frames();
  }
  // Moves in five steps with a frame for each, so that controls see a path and not one leap: a
  // drag by 400 goes 80 at a time.
  void Drag(Vec2 from, Vec2 by) {
    EventSystem::Press(from);
    for (int i = 1; i <= 5; ++i) {
      EventSystem::Move(from + by * (static_cast<float>(i) / 5));
      Frames();
    }
    EventSystem::Release(from + by);
    Frames();
  }
  Ref<SceneObject> root;
  Ref<CtrlWindow> window;
};
}  // namespace
// Makes the methods known by name. One that a template is to call has to be listed here.
MEMBERS(CtrlWindow, UIWindow, Note, Ongo, OngoDown, OngoUp, OngoCancel, OnDropped)
MEMBERS(CtrlItem, ListCtrlItem)

// --- Texts

TEST_F(CtrlTest, TextsFollowTheLanguage) {
  Build(R"("own": {"use": "Prefab/Label", "text": 2}, "id": {"use": "Prefab/Label"},
           "raw": {"use": "Prefab/Label", "text": 2}, "money": {"use": "Prefab/Label", "text": 1},
           "later": {"use": "Prefab/Label", "text": 1, "TextCtrl": {"autoSetText": false}})");
  auto text = [&](const char* name) { return At(name)->Get<TextCtrl>(); };
  text("id")->SetText(2);
  text("raw")->SetTextRaw("5");
  text("money")->SetTextFormat({12});
  EXPECT_EQ(text("own")->t().text() + text("id")->t().text() + text("money")->t().text(), "柳三柳三银两 12");
  Expected::Error("text 1:");
  text("money")->SetTextFormat({});  // whoever adds coppers to a purse needn't know what is wrong with the label
  EXPECT_EQ(text("money")->t().text(), "银两 {0}");
  text("money")->SetTextFormat({13});
  Common::SetLanguage(Language::English);
  // A change of language sets ids and formats anew with their last values, while raw text stays: 5
  // is still 5, and 13 is now in Silver 13.
  EXPECT_EQ(text("own")->t().text() + text("raw")->t().text() + text("money")->t().text(), "Liu San5Silver 13");
  EXPECT_EQ(text("later")->t().text(), "");
  // Breaks the line after five characters, so the seven of text 3 become five and two.
  text("id")->lineMaxChar = 5;
  Common::SetLanguage(Language::ChineseSimplified);
  text("id")->SetText(3);
  EXPECT_EQ(text("id")->t().text(), "甲乙丙丁戊\n己庚");
}

// What code shows before the first frame is not replaced by the template's text.
TEST_F(CtrlTest, CodeSpeaksBeforeTheTemplate) {
  root = Templates::Parse(R"({"Canvas": {}, "children": {"t": {"use": "Prefab/Label", "text": 2}}})", "t")->Copy();
  root->Child("t")->Get<TextCtrl>()->SetTextRaw("here");
  Frames(2);
  EXPECT_EQ(root->Child("t")->Get<Text>()->GetText(), "here");
}

TEST_F(CtrlTest, ANumberThatChangesInSightIsMarked) {
  Build(R"("t": {"use": "Prefab/Label", "text": 1})");
  auto text = At("t")->Get<TextCtrl>();
  text->SetTextFormat({5});
  // Waits a second and a half, so that an earlier mark has faded, then changes the text and tells
  // whether a mark can be seen.
  auto shows = [&](const std::string& next) {
    Frames(90);
    text->SetTextRaw(next);
    auto mark = At("t")->Get<ChangeMark>();
    return mark && mark->Alpha() > 0;
  };
  EXPECT_FALSE(At("t")->Get<ChangeMark>());  // it has only just come into sight
  // A mark needs the same words with another number. From 5 to 12 it comes in spite of the markup;
  // the same 12 without markup, or other words before 13, bring none.
  EXPECT_TRUE(shows("银两 <b>12</b>"));
  EXPECT_FALSE(shows("银两 12"));
  EXPECT_FALSE(shows("铜钱 13"));
  EXPECT_TRUE(shows("铜钱 9"));
  At("t")->SetActive(false);
  At("t")->SetActive(true);
  Frames(90);
  At("t")->SetActive(false);
  At("t")->SetActive(true);
  // Set right after the object has come back, before a frame has passed, so it counts as new and
  // not as a change in sight.
  text->SetTextRaw("铜钱 10");
  EXPECT_EQ(At("t")->Get<ChangeMark>()->Alpha(), 0);
}

TEST_F(CtrlTest, LinksTellWhatWasTapped) {
  Build(R"("t": {"use": "Prefab/LinkText", "size": [400, 30]})");
  Common::On("text_link", {window.Get(), [](Args& args) {
                             told += args.at(0).ToStr() + ";" + args.at(1).To<TextCtrl>()->Owner()->name + " ";
                           }});
  At("t")->Get<TextCtrl>()->SetTextRaw("去 <link=place1>柳镇</link> 见 <link=role2>柳三</link>");
  auto text = At("t")->Get<Text>();
  // Taps the second link first, so that the order told cannot come from the order in the text. The
  // tap beside them reports an empty target.
  for (int link : {1, 0}) {
    const Vec2 at = At("t")->ToWorld() * (text->LayoutPlace() + text->Layout().LinkCenter(link));
    EventSystem::Press(at);
    EventSystem::Release(at);
  }
  const Vec2 beside = At("t")->ToWorld() * (text->LayoutPlace() + Vec2{3, -10});
  EventSystem::Press(beside);
  EventSystem::Release(beside);
  EXPECT_EQ(Told(), "role2;t place1;t ;t ");
}

// --- Buttons

TEST_F(CtrlTest, ButtonsActAsTheirTemplateSays) {
  struct Case {
    const char* fields;
    double held;  // seconds
    const char* told;
  };
  // With activateWhenUp false the button acts on the press; held for 0.5 seconds at an interval of
  // 0.2 it acts at 0, 0.2 and 0.4, hence three times go. With checkClickTime at 0.3, a press of
  // 0.1 seconds brings nothing but a cancel.
  for (const Case& c : std::vector<Case>{
           {R"("notifyUpDown": true)", 0.1, "down cancel go up "},
           {R"("notifyUpDown": true, "activateWhenUp": false)", 0.1, "go down cancel up "},
           {R"("activateWhenUp": false, "activateInterval": 0.2)", 0.5, "go go go "},
           {R"("notifyUpDown": true, "checkClickTime": 0.3)", 0.1, "cancel "},
           {R"("notifyUpDown": true, "checkClickTime": 0.3)", 0.5, "down cancel go up "},
           {R"("isOK": true, "isCancel": true)", 0.1, "ok back go "},
           {R"j("onClick": "Note(tapped)")j", 0.1, "tapped "},
       }) {
    Build(std::string(R"("go": {"use": "Prefab/Button", "ButtonCtrl": {)") + c.fields + "}}");
    EventSystem::Press(Middle("go"));
    Frames(static_cast<int>(c.held * 60));
    EventSystem::Release(Middle("go"));
    Frames(30);
    EXPECT_EQ(Told(), c.told) << c.fields;
    At("go")->Get<ButtonCtrl>()->SetInteractable(false);
    // Drops what switching the button off may have told, so that only the tap is judged.
    Told();
    Tap("go");
    EXPECT_EQ(Told().find("go "), std::string::npos) << c.fields;
    Scenes::Clear();
  }
}

TEST_F(CtrlTest, AButtonLetGoElsewhereEndsWhatItBegan) {
  Build(
      R"("go": {"use": "Prefab/Button", "ButtonCtrl": {"virtualButton": "fire", "activateWhenUp": false, "activateInterval": 0.1}})");
  EventSystem::Press(Middle("go"));
  Frames();
  EXPECT_TRUE(EventSystem::ButtonIsDown("fire"));
  EventSystem::Move({5, 5});
  // Whatever leaving the button told is dropped. The 30 frames after it would hold five intervals
  // of 0.1 seconds, and neither they nor the release may add a word.
  Told();
  Frames(30);
  EventSystem::Release({5, 5});
  EXPECT_EQ(Told(), "");
  EXPECT_FALSE(EventSystem::ButtonIsDown("fire"));
  // That press does not count for a later one that is too short.
  At("go")->Get<ButtonCtrl>()->checkClickTime = 0.3f;
  Tap("go");
  EXPECT_EQ(Told(), "");
}

TEST_F(CtrlTest, AButtonWithoutAnythingToDoIsReported) {
  // Announced before Build, because the error is logged while the window starts.
  Expected::Error("has no method Onlost");
  Build(R"("lost": {"use": "Prefab/Button"})");
  EXPECT_TRUE(Expected::Seen("has no method Onlost"));
}

// --- Lists

struct ListTest : CtrlTest {
  // Hides the Build of CtrlTest. The list is 120 high and its items 50, so only a few are in sight
  // at once; fields goes straight into the ListCtrl object.
  void Build(const std::string& fields = "") {
    CtrlTest::Build(
        R"("list": {"use": "Prefab/List", "anchors": "center", "size": [300, 120], "items": ["item"], "ListCtrl": {)" +
        fields +
        R"(}, "children": {"item": {"size": [0, 50], "Box": {}, "CtrlItem": {}, "children": {
                          "all": {"anchors": "fill", "children": {
                            "open": {"use": "Prefab/Button", "anchors": "left"}, "remove": {"use": "Prefab/Button", "anchors": "right"}}}}}}})");
    list = At("list")->Get<ListCtrl>();
  }
  std::string Data() { return Join(",", FromValue<std::vector<std::string>>(list->Data)); }
  Ref<ListCtrl> list;
};

TEST_F(ListTest, KeepsItemsAndDataTogether) {
  Build();
  // The item in the template is only the pattern for copies and stays hidden itself.
  EXPECT_FALSE(At("list/item")->Active());
  list->UpdateData(std::vector<std::string>{"a", "b", "a"});
  EXPECT_EQ(Told(), "init0=a init1=b init2=a ");
  auto first = list->Get(0);
  list->Remove(2);
  EXPECT_EQ(Told(), "reset2=a ");
  EXPECT_EQ(Data(), "a,b");
  list->Data->items.insert(list->Data->items.begin(), "c");
  list->Add();
  list->Remove(-1);
  Told();
  list->UpdateData(std::vector<std::string>{"x", "y"});
  EXPECT_EQ(Told(), "init0=x init1=y ");
  EXPECT_EQ(list->Get(0), first);  // the last one put away is the first one used again
  list->UpdateItem(1, "z");
  list->UpdateItem(5, "no");
  EXPECT_EQ(Told(), "update1=z ");
  // Without new data the list puts its items away from the end and shows its own data again; z is
  // still there because UpdateItem had written it into the data.
  list->UpdateData();
  EXPECT_EQ(Told(), "reset1=z reset0=x init0=x init1=z ");
  auto added = list->AddItem(0, 0);
  EXPECT_EQ(added->Index(), 0);
  EXPECT_EQ(added->ItemType(), 0);
  EXPECT_EQ(list->Get<CtrlItem>(1)->data.ToStr(), "x");
  EXPECT_FALSE(list->GetItem(3) || list->GetItem(-1));
  Expected::Error("no template for items of type 7");
  // A type without a template gives null and leaves the list at its three items.
  EXPECT_FALSE(list->Add(7));
  EXPECT_EQ(list->ItemCount(), 3);
}

TEST_F(ListTest, WhatIsOutOfSightWaits) {
  Build();
  std::vector<int> numbers(100);
  std::iota(numbers.begin(), numbers.end(), 0);
  // Splitting gives one piece more than there are matches.
  auto inits = [](const std::string& text) { return Split(text, "init").size() - 1; };
  list->UpdateData(numbers);
  Frames(2);
  const std::string first = Told();
  EXPECT_NE(first.find("init2=2"), first.npos);
  EXPECT_LT(inits(first), 20u);
  EXPECT_EQ(list->ItemCount(), 100);
  // Changes the data alone, for item 90 is not made yet. Get makes it below, and it starts with
  // the new value.
  list->UpdateItem(90, "new");
  EXPECT_EQ(Told(), "");
  EXPECT_FALSE(list->Shown<CtrlItem>(90));
  EXPECT_EQ(list->Get<CtrlItem>(90)->data.ToStr(), "new");
  EXPECT_EQ(Told(), "init90=new ");

  auto view = At("list")->Get<ScrollView>();
  // Zero is the lower end and one the top, so this jumps to the last item.
  view->SetNormalizedPosition({});
  Frames();
  EXPECT_NE(Told().find("init99=99"), std::string::npos);
  EXPECT_NEAR(list->Get(99)->WorldArea().y, view->View().y, 1);
  list->UpdateData();  // stays where it is
  const std::string anew = Told();
  EXPECT_NE(anew.find("init99=99"), anew.npos);
  EXPECT_EQ(anew.find("init0=0"), anew.npos);
  list->Remove(50);
  EXPECT_EQ(list->Data->Size(), 99u);
  EXPECT_EQ(list->Get<CtrlItem>(50)->data.ToInt(), 51);
  view->SetNormalizedPosition({0, 1});
  list->UpdateData(numbers);
  Frames();
  Told();
  // Removes the numbers 0 to 19 one at a time from the front, which leaves 20 at index 0 and 21 at
  // index 1.
  for (int i = 0; i < 20; ++i) list->Remove(0);
  Frames();
  EXPECT_NE(Told().find("init1=21"), std::string::npos);  // moved up into sight
  list->UpdateData(std::vector<int>{7});
  EXPECT_NE(Told().find("init0=7"), std::string::npos);
  EXPECT_TRUE(!view->fillAll());
}

TEST_F(ListTest, TapsReachTheItemTheyMeet) {
  Build();
  list->UpdateData(std::vector<int>{1, 2, 3});
  Frames(2);
  Told();
  auto tap = [&](int item, const char* button) {
    const Vec2 at = list->Get(item)->Find(button)->WorldArea().Center();
    EventSystem::Press(at);
    Frames();
    EventSystem::Release(at);
    Frames();
  };
  tap(1, "open");
  tap(0, "remove");
  // The item is removed from within its own OnSelect, so its tap is told before its reset. What
  // was item 1 answers as 0 afterwards.
  EXPECT_EQ(Told(), "open1 remove0 reset0=1 ");
  EXPECT_EQ(Data(), "2,3");
  tap(0, "open");
  EXPECT_EQ(Told(), "open0 ");
}

TEST_F(ListTest, WithoutACacheItemsEndAndWithOptimizeTheyComeOneByOne) {
  Build(R"("useItemCache": false)");
  list->UpdateData(std::vector<int>{1, 2});
  Told();
  list->UpdateData(std::vector<int>{3});
  // Without the cache old items are destroyed instead of put away, so no reset is told, and a
  // frame later the container holds just the new one.
  EXPECT_EQ(Told(), "init0=3 ");
  Frames();
  EXPECT_EQ(list->container->Children().size(), 1u);

  list->optimize = true;
  list->UpdateData(std::vector<int>(20, 1));
  EXPECT_EQ(list->ItemCount(), 1);
  Frames(5);
  At("list")->SetActive(false);
  Frames(5);
  // One item comes at once and about one with each of the first five frames, which makes six. If
  // the frames while hidden counted too, there would be eleven.
  EXPECT_LT(list->ItemCount(), 10);
  At("list")->SetActive(true);
  Frames(30);
  EXPECT_EQ(list->ItemCount(), 20);
  // Items out of view keep their place, but their child all is switched off until they are
  // scrolled into sight.
  EXPECT_TRUE(list->Get(0)->Child("all")->Active());
  EXPECT_FALSE(list->Get(9)->Child("all")->Active());
  At("list")->Get<ScrollView>()->SetNormalizedPosition({});
  Frames(2);
  EXPECT_FALSE(list->Get(0)->Child("all")->Active());
  EXPECT_TRUE(list->Get(19)->Child("all")->Active());

  At("list")->SetActive(false);
  // Data given while the list is hidden must not be lost; the three items are complete soon after
  // it shows again.
  list->UpdateData(std::vector<int>(3, 1));
  At("list")->SetActive(true);
  Frames(5);
  EXPECT_EQ(list->ItemCount(), 3);
}

// --- Tabs

struct TabTest : CtrlTest {
  // Four tabs with a page for each, the pages inactive at first. The digits in on say which tabs
  // begin switched on: 03 means the first and the last.
  void Build(const std::string& fields, const std::string& on = "") {
    std::string tabs, pages;
    for (int i = 0; i < 4; ++i) {
      const std::string n = std::to_string(i), comma = i ? ", " : "";
      tabs +=
          comma + "\"t" + n + R"(": {"use": "Prefab/TabButton", "on": )" + (on.find(n) == on.npos ? "false}" : "true}");
      pages +=
          R"(, "pages)" + n + R"(": {"active": false, "children": {"check": {"use": "Prefab/Toggle", "on": true}}})";
    }
    CtrlTest::Build(R"("tabs": {"use": "Prefab/TabRow", "anchors": "top", "TabCtrl": {)" + fields +
                    R"(}, "children": {)" + tabs + "}}" + pages);
    tabs_ = At("tabs")->Get<TabCtrl>();
  }
  // Writes the active pages, a colon and the tabs that are on, so 3:03 is page 3 with tabs 0 and 3
  // on.
  std::string Shown() {
    std::string shown;
    for (int i = 0; i < 4; ++i)
      if (At("pages" + std::to_string(i))->Active()) shown += std::to_string(i);
    shown += ":";
    for (Toggle* toggle : tabs_->ActiveToggles()) shown += toggle->Owner()->name;
    return shown;
  }
  Ref<TabCtrl> tabs_;
};

TEST_F(TabTest, BeginsWhereItShould) {
  struct Case {
    const char *fields, *on, *shown;
  };
  // If none is on, the first is chosen; of two, single choice keeps the first, so 12 gives 1:1. An
  // initSel outranks what the template has on. With isMultiCheck both stay on and the page of the
  // last one shows.
  for (const Case& c : std::vector<Case>{{"", "", "0:0"},
                                         {"", "12", "1:1"},
                                         {R"("initSel": 2)", "0", "2:2"},
                                         {R"("isMultiCheck": true, "toggleGroup": null)", "", ":"},
                                         {R"("isMultiCheck": true)", "03", "3:03"}}) {
    Build(c.fields, c.on);
    EXPECT_EQ(Shown(), c.shown) << c.fields << c.on;
    Scenes::Clear();
  }
}

TEST_F(TabTest, TapsAndCodeTurnThePages) {
  Build("");
  Tap("tabs/2");
  EXPECT_EQ(Shown(), "2:2");
  tabs_->SetCurSel(99);
  tabs_->SetCurSel(1);
  EXPECT_EQ(tabs_->CurSel(), 1);
  EXPECT_EQ(Shown(), "1:1");
  // A tab that comes or goes leaves the choice, by its place.
  tabs_->SetCurSel(3);
  // The hidden tab leaves toggles, so the chosen one moves from place 3 to place 2, while
  // ActiveIndex still gives the 3 that belongs to its page.
  At("tabs/0")->SetActive(false);
  Frames(2);
  EXPECT_EQ(tabs_->toggles.size(), 3u);
  EXPECT_EQ(tabs_->CurSel(), 2);
  EXPECT_EQ(tabs_->ActiveIndex(), std::vector<int>{3});
}

TEST_F(TabTest, TabsKeepTheirPagesWhileOthersAreGone) {
  Build("");
  // Tabs are named by their original numbers, in the list as in the choice: 3 is the last tab, not
  // a place among the two that stay.
  tabs_->SetTabs({1, 3}, 3);
  Frames(2);
  EXPECT_EQ(Shown(), "3:3");
  EXPECT_FALSE(At("tabs/0")->Active());
  Tap("tabs/1");
  EXPECT_EQ(Shown(), "1:1");
  tabs_->SetCurSel(2);  // gone
  EXPECT_EQ(Shown(), "1:1");
  // Tab 1 is not among those that stay, so the choice falls to the first of them.
  tabs_->SetTabs({0, 2, 3}, 1);
  EXPECT_EQ(Shown(), "0:0");
}

TEST_F(TabTest, AListenerOfTheTemplateTakesOver) {
  Build(R"("onSelectChanged": "Note")");
  EXPECT_EQ(Told(), "0 0 ");
  Tap("tabs/3");
  EXPECT_EQ(Told(), "3 ");
  // No page is switched on, since the listener is told instead; the tab itself still turns.
  EXPECT_EQ(Shown(), ":3");
}

// --- Pages

TEST_F(CtrlTest, PagesComeToRestOne) {
  const std::string page = R"("size": [600, 400], "Box": {})";
  Build(R"("pages": {"use": "Prefab/Pages", "turned": "Note", "content": {"children": {"a": {)" + page +
        R"(}, "b": {)" + page + R"(}, "c": {)" + page + "}}}}");
  Ref<PageCtrl> pages = At("pages")->Get<PageCtrl>();
  auto view = At("pages")->Get<ScrollView>();
  EXPECT_EQ(pages->TotalPageX(), 3);
  EXPECT_EQ(pages->TotalPage(), 3);
  // A drag of 400 turns a page that is 600 wide and one of 100 does not, until a sensitivity of 4
  // makes the same 100 enough.
  Drag(Middle("pages"), {-400, 0});
  EXPECT_EQ(pages->CurSel(), 1);
  EXPECT_TRUE(pages->Moving());
  Frames(240);
  EXPECT_FALSE(pages->Moving());
  // Page 1 of 0 to 2 lies halfway.
  EXPECT_NEAR(view->NormalizedPosition().x, 0.5f, 0.001f);
  Drag(Middle("pages"), {-100, 0});
  EXPECT_EQ(pages->CurSel(), 1);
  pages->sensitivity = 4;
  Drag(Middle("pages"), {-100, 0});
  EXPECT_EQ(pages->CurSel(), 2);
  pages->SetEnabled(false);
  Drag(Middle("pages"), {300, 0});
  EXPECT_EQ(pages->CurSel(), 2);
  // A number below the range is held to the first page, and false leaves out the movement, so the
  // position is 0 at once. This works though drags are disabled.
  pages->SetCurPage(-3, false);
  EXPECT_EQ(view->NormalizedPosition().x, 0);
  Frames();
  EXPECT_EQ(Told(), "1 2 0 ");
  EXPECT_EQ(pages->GetPage<Box>(2)->Owner()->name, "c");
  EXPECT_FALSE(pages->GetPage<Box>(3));
}

// The window asks for a page in the call that shows it first, before anything is laid out.
TEST_F(CtrlTest, APageAskedForTooEarlyIsShownAllTheSame) {
  auto made = Templates::Parse(R"({"Canvas": {}, "children": {"pages": {"use": "Prefab/Pages", "content": {"children": {
      "a": {"size": [600, 400]}, "b": {"size": [600, 400]}, "c": {"size": [600, 400]}}}}}})",
                               "p")
                  ->Copy();
  auto pages = made->Child("pages")->Get<PageCtrl>();
  // Where page 2 lies can be worked out only once the layout has given the pages their places, so
  // the choice must last until then.
  pages->SetCurPage(2, false);
  Frames(2);
  EXPECT_EQ(pages->CurSel(), 2);
  EXPECT_EQ(made->Child("pages")->Get<ScrollView>()->NormalizedPosition().x, 1);
}

// --- Drags

TEST_F(CtrlTest, WhatIsDraggedFliesBackUnlessItWasTaken) {
  Build(R"("a": {"anchors": "bottom-left", "at": [100, 100], "size": [60, 60], "Box": {}, "DragCtrl": {}},
           "b": {"anchors": "bottom-left", "at": [300, 100], "size": [60, 60], "Box": {}, "DragCtrl": {"onDrop": "OnDropped"}})");
  const Vec2 home = Middle("a");
  Drag(home, {0, 300});
  EXPECT_EQ(Middle("a"), home);
  // The object b stands 200 to the right, so this drag ends on it, while the one straight up met
  // nothing. OnDropped leaves Dropped false here, so a goes home once more.
  Drag(home, {200, 0});
  EXPECT_EQ(Middle("a"), home);
  window->keepDropped = true;
  Drag(home, {200, 0});
  EXPECT_EQ(Middle("a"), Middle("b"));
  // Set back after the drop, so that the next drag begins undecided.
  EXPECT_FALSE(At("a")->Get<DragCtrl>()->Dropped);
  EXPECT_EQ(Told(), "a a ");
}

TEST_F(CtrlTest, AListenerHandsDragsToTheListAroundIt) {
  Build(R"("view": {"use": "Prefab/ScrollView", "size": [300, 200], "content": {"children": {
             "item": {"size": [0, 900], "Box": {}, "children": {"face": {"anchors": "top", "size": [200, 200], "Image": {}}}}}}})");
  auto view = At("view")->Get<ScrollView>();
  auto* listener = EventTriggerListener::Get(view->content->Child("item"), true);
  listener->onPointerClick = {window.Get(), [](PointerData&) { told += "click "; }};
  listener->onBeginDrag = {window.Get(), [](PointerData&) { told += "drag "; }};
  Tap("view");
  Drag(Middle("view"), {0, 60});
  EXPECT_EQ(Told(), "click ");
  EXPECT_LT(view->NormalizedPosition().y, 1);
  // An answer of false keeps the drag with the listener, so onBeginDrag is told now; before, the
  // view took the drag and scrolled.
  listener->onInitializePotentialDrag = {window.Get(), [](PointerData&) { return false; }};
  Drag(Middle("view"), {0, 60});
  EXPECT_EQ(Told(), "drag ");
}

TEST_F(CtrlTest, SwipesAndDoubleTaps) {
  Build(
      R"j("area": {"anchors": "fill", "Image": {}, "SlideCtrl": {"onSlide": "Note", "onDoubleClick": "Note(double)"}})j");
  const Vec2 at{500, 300};
  // The six frames afterwards are a tenth of a second, short enough for the next press to count as
  // the second of a double tap.
  auto swipe = [&](Vec2 by) {
    EventSystem::Press(at);
    EventSystem::Release(at + by);
    Frames(6);
  };
  // With equal sides, as in {10, 10}, the horizontal wins. {3, 9.9} still counts as up, while {9,
  // 0} is too short to tell anything.
  for (Vec2 by : {Vec2{10, 10}, {-10, 0}, {3, 9.9f}, {2, -40}, {9, 0}}) {
    swipe(by);
    Frames(20);
  }
  EXPECT_EQ(Told(), "1 3 2 0 ");  // right, left, up, down
  swipe({});
  // The second press makes the double tap, though the finger moves 50 to the right; no swipe is
  // told.
  swipe({50, 0});
  EXPECT_EQ(Told(), "double ");
}

TEST_F(CtrlTest, TheJoystickMovesTheAxes) {
  struct Case {
    const char* fields;
    Vec2 finger, thumb, axes;  // from the middle
  };
  // With a radius of 100, a finger at {300, 400} is 500 away and the thumb stops at {60, 80},
  // which makes axes of 0.6 and 0.8. With axisOption 1 only x counts. With joystickType 1 the
  // thumb either goes the whole way along one axis, as from {10, 80} to {0, 100}, or stays in the
  // middle.
  for (const Case& c : std::vector<Case>{
           {"", {300, 400}, {60, 80}, {0.6f, 0.8f}},
           {R"("axisOption": 1)", {50, 80}, {50, 0}, {0.5f, 0}},
           {R"("joystickType": 1, "buttonParam": "20;30")", {10, 80}, {0, 100}, {0, 1}},
           {R"("joystickType": 1, "buttonParam": "20;30")", {50, 50}, {}, {}},
           {R"("joystickType": 1, "buttonParam": "20;30")", {0, 25}, {}, {}},
           {R"("joystickType": 1, "buttonMethod": 1, "buttonParam": "0.5")", {-60, 10}, {-100, 0}, {-1, 0}},
           {R"("joystickType": 1, "buttonMethod": 1, "buttonParam": "0.5")", {-30, 10}, {}, {}},
       }) {
    Build(std::string(R"("stick": {"use": "Prefab/Joystick", "VirtualJoystick": {"joystickRadius": 100)") +
          (*c.fields ? ", " : "") + c.fields + "}}");
    const Vec2 middle = Middle("stick");
    EventSystem::Press(middle);
    EventSystem::Move(middle + c.finger);
    const Vec2 thumb = At("stick/imgBg/imgThumb")->Position();
    EXPECT_NEAR(thumb.x, c.thumb.x, 0.01f) << c.fields;
    EXPECT_NEAR(thumb.y, c.thumb.y, 0.01f) << c.fields;
    EXPECT_NEAR(VirtualJoystick::Axis().x, c.axes.x, 0.001f) << c.fields;
    EXPECT_NEAR(VirtualJoystick::Axis().y, c.axes.y, 0.001f) << c.fields;
    EventSystem::Release(middle);
    // The axes are shared, so letting go must bring them back to zero, or the next case would
    // begin with them.
    EXPECT_EQ(VirtualJoystick::Axis(), Vec2()) << c.fields;
    Scenes::Clear();
  }
  // The four corners lie on the diagonals, where regions meet; from the lower left against the
  // clock they give 0, 1, 2 and 3. The middle belongs to none and gives -1.
  for (auto [x, y, region] : {std::tuple{-1, -1, 0}, {1, -1, 1}, {1, 1, 2}, {-1, 1, 3}, {0, 0, -1}})
    EXPECT_EQ(VirtualJoystick::AxisToRegion(static_cast<float>(x), static_cast<float>(y)), region);
  EXPECT_EQ(VirtualJoystick::AxisToRegion(-0.1f, -0.0999999717f), 3);  // a hair beside the diagonal
}

TEST_F(CtrlTest, EqualTrianglesAreDrawnOnce) {
  // Two equal quads; then the second one with its corners in another order.
  const SDL_Vertex a{{0, 0}, {1, 2, 3, 4}, {0, 0}}, b{{9, 0}, {1, 2, 3, 4}, {1, 0}}, c{{9, 9}, {1, 2, 3, 4}, {1, 1}},
      d{{0, 9}, {1, 2, 3, 4}, {0, 1}};
  std::vector<SDL_Vertex> corners{a, b, c, d, a, b, c, d};
  // The third and fourth triangles repeat the corners of the first two and are dropped. The last,
  // 5 6 4, is the same triangle begun at another corner and stays. The mesh works on this very
  // vector.
  std::vector<int> triangles{0, 1, 2, 0, 2, 3, 4, 5, 6, 4, 6, 7, 5, 6, 4};
  Mesh mesh{corners, triangles};
  Build(R"("box": {"Box": {}, "UIVertexOptimize": {}})");
  At("box")->Get<UIVertexOptimize>()->ModifyMesh(mesh);
  EXPECT_EQ(triangles, (std::vector<int>{0, 1, 2, 0, 2, 3, 5, 6, 4}));
}

TEST_F(CtrlTest, AVirtualButtonIsPressedAgainAndAgain) {
  Build(R"("fire": {"use": "Prefab/Button", "VirtualButton": {"name": "Fire", "activateInterval": 0.5},
             "ButtonCtrlEx": {"virtualButton": "None", "onDown": "SetDownState", "onUp": "SetUpState", "onCancel": "SetUpState"}})");
  std::string presses;
  EventSystem::Press(Middle("fire"));
  // Twelve tenths of a second, six frames each. With an interval of 0.5 the button goes down in
  // tenths 0, 5 and 10.
  for (int tenth = 0; tenth < 12; ++tenth)
    for (int i = 0; i < 6; ++i) {
      Frames();
      if (EventSystem::ButtonWentDown("Fire")) presses += std::to_string(tenth) + " ";
    }
  EXPECT_EQ(presses, "0 5 10 ");
  EventSystem::Release(Middle("fire"));
  EXPECT_FALSE(EventSystem::ButtonIsDown("Fire"));
}

TEST_F(CtrlTest, AListOnAPageKeepsItsOwnDragsOnly) {
  Build(R"("pages": {"use": "Prefab/Pages", "content": {"children": {
      "a": {"size": [600, 400], "Image": {}, "ScrollRectDispatch": {"content": "long", "viewport": null, "bar": null},
            "children": {"long": {"anchors": "top", "size": [600, 900]}}},
      "b": {"size": [600, 400]}}}})");
  auto list = At("pages")->Find("a")->Get<ScrollRectDispatch>();
  // Mostly upright, so the inner list takes the drag; the last one, {-500, 100}, is mostly
  // sideways and turns the page.
  Drag(Middle("pages"), {30, 120});
  EXPECT_LT(list->NormalizedPosition().y, 1);
  EXPECT_EQ(At("pages")->Get<PageCtrl>()->CurSel(), 0);
  EventSystem::Press(Middle("pages"));
  EventSystem::Move(Middle("pages") + Vec2{0, 40});
  EXPECT_TRUE(list->Dragging());
  // Disabled in the middle of a drag, the list must end it at once and not wait for the release.
  list->SetEnabled(false);  // under the hand
  EXPECT_FALSE(list->Dragging());
  list->SetEnabled(true);
  EventSystem::Release(Middle("pages"));
  Drag(Middle("pages"), {-500, 100});
  EXPECT_EQ(At("pages")->Get<PageCtrl>()->CurSel(), 1);
}

// --- Pictures

TEST_F(CtrlTest, ThePictureOfTheLastAddressIsShown) {
  SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 8, 4, 32, SDL_PIXELFORMAT_ARGB8888);
  const std::string file = FileUtility::PersistentDir() + "mod.png";
  IMG_SavePNG(surface, file.c_str());
  SDL_FreeSurface(surface);
  Build(R"("p": {"Image": {}, "ImageLoaderCtrl": {}})");
  auto loader = At("p")->Get<ImageLoaderCtrl>();
  auto shown = [&] {  // the width of the picture, once everything has arrived
    // Loading runs beside the frames and needs real time, hence the short sleep; the bound keeps a
    // routine that never ends from holding up the test.
    for (int i = 0; i < 2000 && RunningRoutine::Count(); ++i) {
      Frames();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    auto sprite = At("p")->Get<Image>()->GetSprite();
    return sprite ? sprite->Size().x : 0;
  };
  At("p")->SetActive(false);
  // While the object is hidden the address is only kept; loading begins when it shows.
  loader->SetUrl(file);
  EXPECT_EQ(shown(), 0);
  At("p")->SetActive(true);
  EXPECT_EQ(shown(), 8);
  loader->SetUrl("");
  EXPECT_EQ(shown(), 8);
  loader->SetUrl("file://" + file);  // no address for a stranger to give
  EXPECT_EQ(shown(), 0);
  // Replaced before a frame has passed, so the failure of this address must not take away the
  // picture of the next.
  loader->SetUrl(file + ".gone");
  loader->SetUrl(file);
  EXPECT_EQ(shown(), 8);
  // An address that yields no picture also removes the one that was showing.
  loader->SetUrl("/etc/hostname");
  EXPECT_EQ(shown(), 0);
}
