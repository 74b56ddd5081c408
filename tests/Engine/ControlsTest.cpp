/*
 * Sends presses, moves, keys and typed text to interface objects built from JSON, and compares
 * what they report with one expected string. Ear components and callbacks append to the shared
 * told, and Take hands it over and empties it, so a comparison covers what happened since the one
 * before. Frames runs the main loop in steps of 1/60 second and Clock::Advance adds time between
 * taps; double clicks, scrolling and momentum depend on both. Input mostly enters through
 * EventSystem, while the last test goes through the queue of SDL and a real window.
 */
#include "Engine/UI/Controls.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Interface.h"
#include "Engine/UI/Text.h"

namespace {
using Key = EventSystem::Key;
std::string told;

// Hears what its object gets.
struct Ear : Component {
  // The bits of the kinds it wants. With 0 it hears no pointer and serves as the owner of a Note
  // callback.
  uint32_t kinds = 0;
  std::function<void(PointerKind, PointerData&)> act;
  uint32_t HandledEvents() const override { return kinds; }
  void OnPointerEvent(PointerKind kind, PointerData& data) override {
    // Stands in the order of PointerKind, whose value is the index; a kind put in between needs
    // its name at the same place here.
    static constexpr const char* kNames[] = {"enter",  "exit",     "down", "up",     "click",  "init",
                                             "begin",  "drag",     "end",  "drop",   "scroll", "update",
                                             "select", "deselect", "move", "submit", "cancel"};
    // Noted before act runs, so that events which act sends on stand after this one in told.
    told += Owner()->name + "." + kNames[static_cast<int>(kind)] + " ";
    if (act) act(kind, data);
  }
  // Writes the name and the first argument of a callback, as in "s=3 ".
  void Note(Args& args) { told += Owner()->name + "=" + (args.empty() ? "" : args[0].ToStr()) + " "; }
};
constexpr uint32_t kPointer = Bit(PointerKind::Down) | Bit(PointerKind::Up) | Bit(PointerKind::Click);
constexpr uint32_t kDrags =
    Bit(PointerKind::InitDrag) | Bit(PointerKind::BeginDrag) | Bit(PointerKind::Drag) | Bit(PointerKind::EndDrag);

struct ControlsTest : testing::Test {
  Ref<SceneObject> root;
  void SetUp() override {
    told.clear();
    EventSystem::Reset();
    Interface::Install();
  }
  // The hooks of MainLoop, the templates and the state of EventSystem are static and would reach
  // into the next test. Screen is closed here for the tests that open it.
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
    EventSystem::Reset();
    MainLoop::input = MainLoop::layout = MainLoop::draw = nullptr;
    Screen::Close();
  }
  // Objects below a canvas; places count from the lower left of the screen.
  void Build(const std::string& children) {
    // children is the inside of a JSON object, without its braces. The two frames let the layout
    // come to rest before a test asks for places.
    root = Templates::Parse(R"({"Canvas": {}, "children": {)" + children + "}}", "Test.json")->Copy();
    Frames(2);
  }
  SceneObject* At(std::string_view path) { return root->Child(path); }
  Vec2 Middle(std::string_view path) { return At(path)->WorldArea().Center(); }
  // Returns the Ear, so that a test can set its act or hang a Note callback on it. Another call
  // for the same object adds another Ear.
  Ear* Listen(std::string_view path, uint32_t kinds) {
    auto* ear = At(path)->Add<Ear>();
    ear->kinds = kinds;
    return ear;
  }
  void Frames(int n = 1) {
    while (n--) MainLoop::Step(1.0 / 60);
  }
  void Tap(std::string_view path) {
    Clock::Advance(EventSystem::kDoubleClick);  // two taps are no double click
    EventSystem::Press(Middle(path));
    Frames();
    EventSystem::Release(Middle(path));
    Frames();
  }
  void Press(Key key, bool shift = false, bool control = false, char letter = 0) {
    EventSystem::KeyDown(key, shift, control, letter);
    Frames();
    EventSystem::KeyUp(key, letter);
    Frames();
  }
  std::string Take() { return std::exchange(told, ""); }
};
}  // namespace
MEMBERS(Ear, Component, Note)

TEST_F(ControlsTest, AGestureTellsItsEventsInOrder) {
  Build(
      R"("a": {"anchors": "bottom-left", "size": [100, 100], "Image": {}, "children": {"face": {"size": [50, 50], "Image": {}}}},
           "b": {"anchors": "bottom-left", "at": [200, 0], "size": [100, 100], "Image": {}})");
  Listen("a", kPointer | kDrags);
  Listen("b", kPointer | kDrags | Bit(PointerKind::Drop));
  struct Case {
    std::vector<Vec2> way;  // pressed at the first, released at the last
    const char* events;
  };
  // In the second way 4 units are still a slip, so the drag begins at 95, 95; the release is over
  // a again, but a drag gives no click. In the fourth, b gets the drop between the up and the end
  // of a. In the last, the press hits nothing, and a release over a doesn't make up for it. The
  // face has no Ear, so what it gets must reach a.
  for (const Case& c : std::vector<Case>{
           {{{50, 50}}, "a.down a.init a.up a.click "},
           {{{50, 50}, {54, 50}, {95, 95}, {50, 52}}, "a.down a.init a.begin a.drag a.drag a.up a.end "},
           {{{50, 50}, {53, 53}}, "a.down a.init a.up a.click "},  // a slip of the hand
           {{{50, 50}, {250, 50}}, "a.down a.init a.begin a.drag a.up b.drop a.end "},
           {{{150, 50}, {50, 50}}, ""},
       }) {
    EventSystem::Press(c.way.front());
    for (Vec2 at : c.way) EventSystem::Move(at);
    EventSystem::Release(c.way.back());
    EXPECT_EQ(Take(), c.events) << "to " << c.way.back().x;
  }
}

TEST_F(ControlsTest, HandlersDecideWhoGetsTheDrag) {
  Build(
      R"("page": {"anchors": "bottom-left", "size": [300, 100], "Image": {}, "children": {"item": {"anchors": "left", "size": [100, 100], "Image": {}}}})");
  Listen("page", Bit(PointerKind::BeginDrag) | Bit(PointerKind::Drag) | Bit(PointerKind::EndDrag));
  auto* item = Listen("page/item", kPointer | kDrags);
  // One move of 30 units is enough to begin a drag, so it brings both the begin and the first
  // drag.
  auto drag = [&] {
    EventSystem::Press({50, 50});
    EventSystem::Move({80, 50});
    EventSystem::Release({80, 50});
    return Take();
  };
  // With nobody to drag, the move is ignored and the release is still a click.
  item->act = [&](PointerKind kind, PointerData& data) {
    if (kind == PointerKind::InitDrag) data.dragged = nullptr;
  };
  EXPECT_EQ(drag(), "item.down item.init item.up item.click ");
  // Once the page has the drag, the item is let go: its up comes before the first drag of the
  // page, and there is no click.
  item->act = [&](PointerKind kind, PointerData& data) {
    if (kind == PointerKind::InitDrag) data.dragged = At("page");
  };
  EXPECT_EQ(drag(), "item.down item.init page.begin item.up page.drag page.end ");
  // By now the begin has gone to the item, so the page must be sent its own. Changing dragged
  // alone would leave it with a drag that it never saw begin.
  item->act = [&](PointerKind kind, PointerData& data) {
    if (kind != PointerKind::BeginDrag) return;
    data.dragged = At("page");
    EventSystem::Send(At("page"), PointerKind::BeginDrag, data, true);
  };
  EXPECT_EQ(drag(), "item.down item.init item.begin page.begin item.up page.drag page.end ");
}

TEST_F(ControlsTest, APressSelectsAndEndsEditingBeforeItsClick) {
  Build(R"("field": {"use": "Prefab/InputField", "anchors": "bottom-left"},
           "ok": {"use": "Prefab/Button", "anchors": "bottom-left", "at": [300, 0]})");
  auto* notes = Listen("field", 0);
  At("field")->Get<InputField>()->onEndEdit.Add(notes, &Ear::Note);
  std::string selected;
  // Reads the selection inside the click, which shows that the press had moved it to ok by then.
  // The field ends its editing at that same change, so its note stands before "click ".
  At("ok")->Get<Button>()->onClick.Add(GameCallback(notes, [&] {
    selected = EventSystem::Selected()->name;
    told += "click ";
  }));
  Tap("field");
  EventSystem::Type("柳三");
  Tap("ok");
  EXPECT_EQ(Take(), "field=柳三 click ");
  EXPECT_EQ(selected, "ok");

  // Switched off, it does nothing itself and stops nobody else.
  Listen("ok", kPointer);
  At("ok")->Get<Button>()->SetInteractable(false);
  Tap("ok");
  // The "click " of onClick is missing here: the Ear hears the pointer, and the button that is
  // switched off stays quiet.
  EXPECT_EQ(Take(), "ok.down ok.up ok.click ");
  EXPECT_EQ(At("ok")->Get<Button>()->Now(), Selectable::State::Disabled);
}

TEST_F(ControlsTest, WhatIsCoveredOrInvisibleTakesNoTap) {
  Build(R"("ok": {"use": "Prefab/Button", "anchors": "bottom-left"},
           "cover": {"anchors": "bottom-left", "size": [500, 500], "Image": {}, "CanvasGroup": {}})");
  Listen("ok", Bit(PointerKind::Click));
  auto group = At("cover")->Get<CanvasGroup>();
  Tap("ok");
  // The keys must not reach a covered button either, so Tab finds nothing to select and Enter has
  // nothing to press.
  Press(Key::Tab);
  Press(Key::Enter);
  EXPECT_EQ(Take(), "");
  EXPECT_FALSE(EventSystem::Selected());
  group->SetBlocksRaycasts(false);
  Tap("ok");
  EXPECT_EQ(Take(), "ok.click ");
  group->SetBlocksRaycasts(true);
  // Blocking is switched on again, yet a group with alpha 0 lets the tap through to the button
  // below. The next step gives the button itself alpha 0, and then it takes none.
  group->SetAlpha(0);
  Tap("ok");
  EXPECT_EQ(Take(), "ok.click ");
  At("ok")->Add<CanvasGroup>()->SetAlpha(0);
  Tap("ok");
  EXPECT_EQ(Take(), "");
}

TEST_F(ControlsTest, KeysMoveTheSelectionAndPress) {
  std::string buttons;
  // The name is column, then row, with row 0 at the bottom: b12 stands at 150, 120. The buttons
  // are made row by row, and {0} puts a comma before those after the first.
  for (int y = 0; y < 3; ++y)
    for (int x = 0; x < 3; ++x)
      buttons += Format(R"({0}"b{1}{2}": {{"use": "Prefab/Button", "anchors": "bottom-left", "at": [{3}, {4}]}})",
                        {buttons.empty() ? "" : ",", x, y, x * 150, y * 60});
  Build(buttons);
  At("b11")->Get<Button>()->SetInteractable(false);
  auto at = [] { return EventSystem::Selected() ? EventSystem::Selected()->name : "none"; };
  struct Case {
    Key key;
    bool shift;
    const char* selected;
  };
  // b11 in the middle is switched off, so Up from b10 jumps to b12 and Right from b01 jumps to
  // b21. Left from b02 finds nothing and stays. Tab goes along the row from b02 to b12, and with
  // shift back again.
  for (const Case& c : std::vector<Case>{{Key::Tab, false, "b00"},
                                         {Key::Right, false, "b10"},
                                         {Key::Up, false, "b12"},
                                         {Key::Left, false, "b02"},
                                         {Key::Left, false, "b02"},
                                         {Key::Tab, false, "b12"},
                                         {Key::Tab, true, "b02"},
                                         {Key::Down, false, "b01"},
                                         {Key::Right, false, "b21"}}) {
    Press(c.key, c.shift);
    EXPECT_EQ(at(), c.selected);
  }
  EXPECT_EQ(At("b21")->Get<Button>()->Now(), Selectable::State::Selected);
  Listen("b21", kPointer | Bit(PointerKind::Submit));
  // A key press tells the submit and then the events of a pointer, so handlers of either kind hear
  // it. The button looks pressed until the key is let go, and the repeated KeyDown of a held key
  // adds nothing.
  EventSystem::KeyDown(Key::Enter);
  EXPECT_EQ(At("b21")->Get<Button>()->Now(), Selectable::State::Pressed);
  EventSystem::KeyDown(Key::Enter);  // held
  EventSystem::KeyUp(Key::Enter);
  Press(Key::Space);
  EXPECT_EQ(Take(), "b21.submit b21.down b21.up b21.click b21.submit b21.down b21.up b21.click ");
  EventSystem::Move({1000, 600});  // the mouse takes over
  EXPECT_EQ(At("b21")->Get<Button>()->Now(), Selectable::State::Normal);
}

TEST_F(ControlsTest, ArrowsEnterCardsAndListsWhereTheyCanBeSeen) {
  Build(
      R"("view": {"use": "Prefab/ScrollView", "anchors": "bottom-left", "at": [0, 100], "size": [300, 200], "content": {"children": {
             "a": {"size": [0, 150], "Box": {"style": "card"}, "Button": {}, "children": {"buy": {"use": "Prefab/Button", "anchors": "right"}}},
             "b": {"size": [0, 150], "Box": {"style": "card"}, "Button": {}}, "c": {"size": [0, 150], "Box": {"style": "card"}, "Button": {}}}}},
           "ok": {"use": "Prefab/Button", "anchors": "bottom-left"}, "cover": {"anchors": "fill", "Box": {"style": "dim", "takesTaps": false}, "Button": {}})");
  std::string way;
  // Right goes into the card a to its button, and Left comes back out. Down walks the cards and
  // leaves the list for ok. The cover fills the screen and has a Button, but is not chosen, since
  // it takes no taps.
  for (Key key : {Key::Tab, Key::Right, Key::Left, Key::Down, Key::Down, Key::Down, Key::Up}) {
    Press(key);
    // Gives the view time to scroll to the chosen card before the next key.
    Frames(40);
    way += EventSystem::Selected()->name + " ";
  }
  EXPECT_EQ(way, "a buy a b c ok c ");
  At("view")->Get<ScrollView>()->SetNormalizedPosition(
      {0, 1});  // the page is turned, so one goes on from what it shows
  Frames(2);
  Press(Key::Down);
  EXPECT_EQ(EventSystem::Selected()->name, "a");
  EventSystem::Select(At("ok"));
  Press(Key::Up);
  EXPECT_EQ(EventSystem::Selected()->name, "b");  // which is half in sight, and not c
  // Three cards of 150 in a view of 200 leave 250 to scroll. 0.44 from the bottom is 140 from the
  // top, so 10 units of a are left in sight.
  At("view")->Get<ScrollView>()->SetNormalizedPosition({0, 0.44f});
  Frames(2);
  Press(Key::Up);
  EXPECT_EQ(EventSystem::Selected()->name, "a");  // of which only an edge shows
}

TEST_F(ControlsTest, TabTurnsNoPageThatIsRead) {
  Build(
      R"("view": {"use": "Prefab/ScrollView", "anchors": "bottom-left", "at": [0, 100], "size": [300, 200], "content": {"children": {
             "past": {"use": "Prefab/Button"}, "page": {"size": [0, 500]}}}},
           "a": {"use": "Prefab/Button", "anchors": "bottom-left"}, "b": {"use": "Prefab/Button", "anchors": "bottom-right"})");
  std::string way;
  // At 0 the view shows its lower end and "past" is out of sight, so Tab goes to and fro between b
  // and a. At 1 "past" can be seen and takes its turn after b.
  for (float above : {0.f, 1.f}) {
    At("view")->Get<ScrollView>()->SetNormalizedPosition({0, above});
    EventSystem::Select(At("a"));
    for (int i = 0; i < 3; ++i) {
      Press(Key::Tab);
      way += EventSystem::Selected()->name + " ";
    }
  }
  EXPECT_EQ(way, "b a b b past a ");
}

TEST_F(ControlsTest, ASecondPressAtOnceIsForWhatTookTheFirst) {
  Build(
      R"("below": {"use": "Prefab/Button", "anchors": "bottom-left"}, "above": {"use": "Prefab/Button", "anchors": "bottom-left"},
           "year": {"use": "Prefab/Button", "anchors": "bottom-right", "Button": {"twice": false}})");
  for (const char* name : {"below", "above", "year"}) Listen(name, Bit(PointerKind::Click));
  // Switches itself off at the first click, so the second press lands on "below", which lies at
  // the same place.
  At("above")->Get<Button>()->onClick.Add(GameCallback(root.Get(), [this] { At("above")->SetActive(false); }));
  auto twice = [&](const char* name) {
    const Vec2 at = Middle(name);
    // A second's distance from the presses before, so that the first of these two doesn't count as
    // a repetition.
    Clock::Advance(1);
    for (int i = 0; i < 2; ++i) {
      EventSystem::Press(at);
      Frames();
      EventSystem::Release(at);
      Frames();
    }
    return Take();
  };
  EXPECT_EQ(twice("above"), "above.click ");  // and not the one that came to light
  EXPECT_EQ(twice("below"), "below.click below.click ");
  // With "twice" false the button itself drops a second press that comes at once.
  EXPECT_EQ(twice("year"), "year.click ");
  Press(Key::Enter);  // shows where one is
  Press(Key::Enter);
  Clock::Advance(1);
  // Enter stays down through both calls, so the second one, without Alt, is the same key still
  // held and presses nothing. The one click comes from the second Enter above.
  EventSystem::KeyDown(Key::Enter, false, false, 0, true);  // with Alt
  EventSystem::KeyDown(Key::Enter);                         // which is let go first
  EventSystem::KeyUp(Key::Enter);
  EXPECT_EQ(Take(), "year.click ");
}

TEST_F(ControlsTest, ASecondPressAtOnceAnswersNoNewQuestionOfTheSameWindow) {
  Build(
      R"("question": {"Canvas": {}, "children": {"yes": {"size": [99, 40], "Box": {"style": "button"}, "Button": {}}}})");
  Listen("question/yes", Bit(PointerKind::Click));
  // Off and on again within the click stands for a window that closes and at once asks something
  // else. The object is the same, so it can't be told by its address that the second press was
  // meant for the old question.
  At("question/yes")->Get<Button>()->onClick.Add(GameCallback(root.Get(), [this] {
    for (bool shown : {false, true}) At("question")->SetActive(shown);
  }));
  for (int i = 0; i < 3; ++i) {
    EventSystem::Press(Middle("question/yes"));
    Frames();
    EventSystem::Release(Middle("question/yes"));
    Frames();
  }
  EXPECT_EQ(Take(), "yes.click yes.click ");  // the third one is meant for what has come
}

TEST_F(ControlsTest, PressesAreSeenInOneFrameAndAxesAreShared) {
  Build(R"("field": {"use": "Prefab/InputField"})");
  // WentDown holds for the one frame after the press, while IsDown holds until KeyUp.
  EventSystem::KeyDown(Key::Escape);
  Frames();
  EXPECT_TRUE(EventSystem::WentDown(Key::Escape));
  Frames();
  EXPECT_FALSE(EventSystem::WentDown(Key::Escape));
  EXPECT_TRUE(EventSystem::IsDown(Key::Escape));
  EventSystem::KeyUp(Key::Escape);
  Tap("field");
  EventSystem::KeyDown(Key::Escape);  // ends the typing and nothing else
  Frames();
  EXPECT_FALSE(EventSystem::WentDown(Key::Escape));
  EXPECT_FALSE(InputField::Edited());

  // A button let go and pressed again between two frames counts as a new press, so the second
  // frame sees it go down as well.
  EventSystem::PressButton("Jump");
  Frames();
  EventSystem::ReleaseButton("Jump");
  EventSystem::PressButton("Jump");
  EXPECT_TRUE(EventSystem::ButtonWentDown("Jump"));
  Frames();
  EXPECT_TRUE(EventSystem::ButtonWentDown("Jump"));
  Frames();
  EXPECT_FALSE(EventSystem::ButtonWentDown("Jump"));

  EventSystem::Select(nullptr);
  EXPECT_EQ(EventSystem::Axis("Horizontal"), 0);
  EventSystem::KeyDown(Key::Left);
  // The arrow key may have chosen the field as well, so the selection is emptied again before the
  // axis is read.
  EventSystem::Select(nullptr);
  EXPECT_EQ(EventSystem::Axis("Horizontal"), -1);
  // A value that is set goes before the keys. Removing it brings back the -1 of the arrow, which
  // is still held.
  EventSystem::SetAxis("Horizontal", 0.5f);
  EXPECT_EQ(EventSystem::Axis("Horizontal"), 0.5f);
  EventSystem::RemoveAxis("Horizontal");
  EXPECT_EQ(EventSystem::Axis("Horizontal"), -1);
}

TEST_F(ControlsTest, TogglesOfAGroupSwitchOneAnotherOff) {
  Build(
      R"("a": {"use": "Prefab/TabButton", "anchors": "bottom-left", "on": true}, "b": {"use": "Prefab/TabButton", "anchors": "bottom"},
           "c": {"use": "Prefab/Toggle", "anchors": "bottom-right"})");
  auto* group = root->Add<ToggleGroup>();
  for (const char* name : {"a", "b", "c"}) {
    auto toggle = At(name)->Get<Toggle>();
    // c stays outside the group, so it can be switched off by a tap.
    if (*name != 'c') toggle->group = group;
    toggle->onValueChanged.Add(Listen(name, 0), &Ear::Note);
  }
  Tap("b");
  // The toggle that gives way reports first, so a listener doesn't see two of them on.
  EXPECT_EQ(Take(), "a=False b=True ");
  Tap("b");  // one stays on
  EXPECT_EQ(Take(), "");
  // Code may leave the group with none on, which a tap can't do. So b has nothing more to tell
  // when a is switched on.
  At("b")->Get<Toggle>()->SetIsOn(false);  // code may
  At("a")->Get<Toggle>()->SetIsOn(true);
  EXPECT_EQ(Take(), "b=False a=True ");
  Tap("c");
  EXPECT_TRUE(At("c/face/mark")->Active());
  Tap("c");
  EXPECT_EQ(Take(), "c=True c=False ");
  EXPECT_FALSE(At("c/face/mark")->Active());
}

TEST_F(ControlsTest, ASliderFollowsPointerKeysAndCode) {
  Build(R"("s": {"use": "Prefab/Slider", "anchors": "bottom-left", "size": [220, 38], "max": 10, "whole": true})");
  auto slider = At("s")->Get<Slider>();
  slider->onValueChanged.Add(Listen("s", 0), &Ear::Note);
  // The groove begins at 10 and is 200 long, so one whole step is 20 units: 62 / 20 = 3.1 gives 3
  // and 158 / 20 = 7.9 gives 8. At 500 the pointer is past the end, and the value stops at 10. The
  // height of the pointer doesn't matter while it drags.
  EventSystem::Press({10 + 62, 19});
  EventSystem::Move({10 + 158, 60});
  EventSystem::Release({500, 19});
  EXPECT_EQ(Take(), "s=3 s=8 s=10 ");
  Press(Key::Left);
  Press(Key::Right);
  // Already at 10, so nothing changes and nothing is told. The same holds for SetValue(4) below,
  // after 4.4 was rounded to 4.
  Press(Key::Right);
  slider->SetValue(4.4f);
  slider->SetValue(4);
  EXPECT_EQ(Take(), "s=9 s=10 s=4 ");
  EXPECT_EQ(At("s/groove/handle")->WorldArea().Center().x, 10 + 80);
  // The range is empty now, and the answer must be 0 rather than the outcome of a division by
  // zero.
  slider->maxValue = 0;
  EXPECT_EQ(slider->Value01(), 0);
}

TEST_F(ControlsTest, ADropdownOffersItsOptionsAboveEverything) {
  Build(
      R"("d": {"use": "Prefab/Dropdown", "anchors": "bottom-left", "at": [20, 20], "options": ["one", "two", "three"]},
           "cover": {"anchors": "bottom-left", "at": [0, 70], "size": [800, 600], "Image": {}})");
  auto dropdown = At("d")->Get<Dropdown>();
  dropdown->onValueChanged.Add(Listen("d", 0), &Ear::Note);
  Tap("d");
  ASSERT_TRUE(dropdown->IsOpen());
  // The open list hangs directly below the canvas and not below d. This puts it over the cover,
  // and its entries are named by their index.
  SceneObject* third = root->Child("options")->Find("2");
  EXPECT_GT(third->WorldArea().y, 50);  // there is no room below
  Vec2 at = third->WorldArea().Center();
  EventSystem::Press(at);
  EventSystem::Release(at);
  EXPECT_EQ(Take(), "d=2 ");
  EXPECT_EQ(dropdown->Caption(), "three");
  Frames();
  EXPECT_FALSE(root->Child("options"));

  // Enter opens the list at the current entry 2, Up goes to 1, and the second Enter takes it.
  Press(Key::Enter);
  Press(Key::Up);
  Press(Key::Enter);
  EXPECT_EQ(Take(), "d=1 ");
  Press(Key::Enter);
  // Escape closes without choosing, and the selection returns to d, so that the keys go on from
  // there.
  Press(Key::Escape);
  EXPECT_FALSE(dropdown->IsOpen());
  EXPECT_EQ(EventSystem::Selected(), At("d"));
  Tap("d");
  Tap("cover");  // beside it
  EXPECT_FALSE(dropdown->IsOpen());

  // The value outlives its options: it stays 1 without a caption, and once there are options again
  // it shows the second of them. Neither this nor setting the same value tells the listeners.
  dropdown->ClearOptions();
  EXPECT_EQ(dropdown->GetValue(), 1);
  EXPECT_EQ(dropdown->Caption(), "");
  Tap("d");
  EXPECT_FALSE(dropdown->IsOpen());
  dropdown->AddOptions({"x", "y"});
  EXPECT_EQ(At("d/caption")->Get<Text>()->GetText(), "y");
  dropdown->SetValue(1);
  EXPECT_EQ(Take(), "");
}

TEST_F(ControlsTest, AnInputFieldEditsLikeAnyOther) {
  Screen::Open("", false);  // has the clipboard
  Build(R"("f": {"use": "Prefab/InputField"})");
  auto field = At("f")->Get<InputField>();
  struct Case {
    const char *text, *keys,
        *result;  // < > left and right, ( ) the same selecting, b d erase, h e home and end, A C X V control
    InputField::Content content = InputField::Content::Standard;
    int limit = 0;
  };
  // In "h>>(bz" the caret goes home and two to the right, behind "on"; ( selects the n, b erases
  // it and z takes its place. In "h)Ce V" the selected a is copied and pasted after a space at the
  // end. A whole number drops the minus inside it, the letter and the point; a decimal keeps its
  // first point and drops the second. With a limit of 3 the last character is refused.
  for (const Case& c : std::vector<Case>{
           {"青石镇", "e<b", "青镇"},
           {"青石镇", "hdd", "镇"},
           {"one two three", "eB", "one two "},
           {"one two", "h>>(bz", "oze two"},
           {"abc", "h)Ce V", "abc a"},
           {"abc", "AXVV", "abcabc"},
           {"", "12-a.5", "125", InputField::Content::Whole},
           {"", "-1.5.2", "-1.52", InputField::Content::Decimal},
           {"柳", "e三四五", "柳三四", InputField::Content::Standard, 3},
           {"a", "en", "a"},  // enter ends a single line
       }) {
    field->contentType = c.content;
    field->characterLimit = c.limit;
    field->SetText(c.text);
    field->BeginEditing();
    // Emptied so that V can't paste what an earlier case has copied.
    Screen::SetClipboard("");
    // Goes by characters and not by bytes: NextChar moves i past a whole one, and from to i are
    // the bytes that Type gets. Capitals stand for control keys except in the number cases, and
    // adding 32 makes the small letter of them that Key expects.
    for (size_t i = 0; c.keys[i];) {
      const size_t from = i;
      const char32_t k = NextChar(c.keys, i);
      const bool numbers = c.content != InputField::Content::Standard;
      if (k == '<' || k == '(')
        field->Key(Key::Left, false, k == '(');
      else if (k == '>' || k == ')')
        field->Key(Key::Right, false, k == ')');
      else if (k == 'b' || k == 'B')
        field->Key(Key::Backspace, k == 'B');
      else if (k == 'd')
        field->Key(Key::Delete);
      else if (k == 'h')
        field->Key(Key::Home);
      else if (k == 'e')
        field->Key(Key::End);
      else if (k == 'n')
        field->Key(Key::Enter);
      else if (!numbers && k >= 'A' && k <= 'Z')
        field->Key(Key::Letter, true, false, static_cast<char>(k + 32));
      else
        field->Type(std::string(c.keys + from, i - from));
    }
    EXPECT_EQ(field->GetText(), c.result) << c.keys;
    field->EndEditing();
  }

  // What the input method puts together is seen, but no text yet; escape takes everything back.
  field->SetText("李");
  field->BeginEditing();
  field->Key(Key::End);
  EventSystem::Compose("qing");
  EXPECT_EQ(field->GetText(), "李");
  EXPECT_EQ(At("f/area/label")->Get<Text>()->GetText(), "李qing");
  // What is typed replaces what was being put together, so the result is 李青 and not 李qing青.
  EventSystem::Type("青");
  EXPECT_EQ(field->GetText(), "李青");
  Press(Key::Escape);
  EXPECT_EQ(field->GetText(), "李");

  // Whoever goes on without choosing keeps the letters.
  field->BeginEditing();
  field->Key(Key::End);
  EventSystem::Compose("hao");
  field->EndEditing();
  EXPECT_EQ(field->GetText(), "李hao");
}

TEST_F(ControlsTest, AnInputFieldNeedsNoLabel) {
  Build(R"("f": {"InputField": {}})");
  At("f")->Get<InputField>()->BeginEditing();
  // Text and caret have no label to be shown in; the typing and the frame after it must manage
  // without one.
  EventSystem::Type("a");
  MainLoop::Step(0.02);
  EXPECT_EQ(At("f")->Get<InputField>()->GetText(), "a");
}

TEST_F(ControlsTest, SeveralLinesAreEditedAndKeptInSight) {
  Build(R"("f": {"use": "Prefab/InputField", "several": true, "size": [200, 66]})");
  auto field = At("f")->Get<InputField>();
  field->BeginEditing();
  EventSystem::Type("one");
  Press(Key::Enter);
  EventSystem::Type("two");
  // Up goes from the end of "two" to the end of "one", where the ! is added. Down comes back to
  // the end of "two", so Enter opens the third line there.
  Press(Key::Up);
  EventSystem::Type("!");
  Press(Key::Down);
  Press(Key::Enter);
  EventSystem::Type("three");
  EXPECT_EQ(field->GetText(), "one!\ntwo\nthree");
  const Rect window = At("f/area")->WorldArea(), text = At("f/area/label")->WorldArea();
  const float height = field->label->Layout().Size().y;
  EXPECT_GT(height, window.height);
  // The text hangs from the top of the label, so its top less its height is the lower edge of the
  // last line. The check on height before this makes sure that there was something to scroll.
  EXPECT_NEAR(text.Top() - height, window.y, 1);  // the last line stands at the lower edge
}

TEST_F(ControlsTest, AScrollViewMovesByFingerWheelKeysAndBar) {
  Build(R"("view": {"use": "Prefab/ScrollView", "anchors": "bottom-left", "size": [200, 200], "content": {"children": {
             "a": {"size": [0, 150], "Image": {}}, "b": {"size": [0, 150], "Image": {}},
             "c": {"size": [0, 300], "Image": {}, "children": {"ok": {"use": "Prefab/Button", "anchors": "bottom"}}}}}})");
  // 150 + 150 + 300 units in a view of 200 leave 400 to scroll. Position 1 is the top, where the
  // content stands at 0, and 0 is the bottom, at 400.
  auto view = At("view")->Get<ScrollView>();
  auto height = [&] { return std::lround(view->content->Position().y); };
  EXPECT_EQ(view->NormalizedPosition(), (Vec2{0, 1}));
  EXPECT_TRUE(At("view/bar")->Active());

  EventSystem::Press({100, 50});
  // Ten moves of 10 units make 100, but the content moves 90: the first move begins the drag and
  // isn't made up for.
  for (int i = 1; i <= 10; ++i) {
    EventSystem::Move({100, 50.f + 10 * static_cast<float>(i)});
    Frames();
  }
  EXPECT_EQ(height(), 90);  // from where the drag began
  EventSystem::Release({100, 150});
  // Time for the momentum to carry the content on and die out, which Moving confirms.
  Frames(100);
  EXPECT_GT(height(), 120);  // momentum
  EXPECT_FALSE(view->Moving());

  view->SetNormalizedPosition({0, 0});
  EXPECT_EQ(height(), 400);
  // One notch of the wheel moves by 90, from 400 to 310, and takes some frames to get there.
  EventSystem::Wheel({0, 1});
  Frames(60);
  EXPECT_EQ(height(), 310);
  Press(Key::Home);
  Frames(60);
  EXPECT_EQ(height(), 0);
  Press(Key::Tab);  // brings the button into sight
  EXPECT_EQ(EventSystem::Selected()->name, "ok");
  EXPECT_EQ(height(), 400);
  EventSystem::Press({196, 190});  // the upper end of the bar
  EXPECT_EQ(height(), 0);
  EventSystem::Release({196, 190});

  // When everything fits there is nothing to drag, and a slip costs no click.
  for (const char* name : {"a", "b"}) view->content->Child(name)->SetActive(false);
  // One child of 60 is left in a view of 200, so the bar goes. A slip of 15 sideways would begin a
  // drag if there were something to scroll; here it must still end as a click.
  view->content->Child("c")->SetHeight(60);
  Frames(2);
  EXPECT_FALSE(At("view/bar")->Active());
  Listen("view/viewport/content/c/ok", Bit(PointerKind::Click));
  Vec2 at = Middle("view/viewport/content/c/ok");
  EventSystem::Press(at);
  EventSystem::Move(at + Vec2{15, 0});
  EventSystem::Release(at + Vec2{15, 0});
  EXPECT_EQ(Take(), "ok.click ");
}

TEST_F(ControlsTest, TheWindowsEventsArrive) {
  ASSERT_TRUE(Screen::Open("", true));
  Screen::Resize(640, 360);  // half a screen pixel for each of the interface
  Build(R"("field": {"use": "Prefab/InputField", "anchors": "top-left"},
           "ok": {"use": "Prefab/Button", "anchors": "bottom-left"})");
  Listen("ok", Bit(PointerKind::Click));
  // Pushes into the queue of SDL. Nothing is heard until Frames lets the main loop read it, so the
  // order of pushing is the order of the events.
  auto push = [](SDL_Event e) { SDL_PushEvent(&e); };
  auto button = [&](uint32_t type, int x, int y) {
    SDL_Event e{.type = type};
    e.button.button = SDL_BUTTON_LEFT;
    e.button.x = x, e.button.y = y;
    push(e);
  };
  auto key = [&](SDL_Keycode code) {
    SDL_Event e{.type = SDL_KEYDOWN};
    e.key.keysym.sym = code;
    push(e);
    e.type = SDL_KEYUP;
    push(e);
  };
  // SDL counts y from the top in pixels of the window: 10 is near the upper edge, where the field
  // is, and 350 of 360 near the lower one, where ok is.
  button(SDL_MOUSEBUTTONDOWN, 20, 10);
  button(SDL_MOUSEBUTTONUP, 20, 10);
  SDL_Event text{.type = SDL_TEXTINPUT};
  // The character takes 3 bytes in UTF-8.
  std::string("柳").copy(text.text.text, 3);
  push(text);
  Frames();
  EXPECT_EQ(At("field")->Get<InputField>()->GetText(), "柳");
  button(SDL_MOUSEBUTTONDOWN, 20, 350);
  button(SDL_MOUSEBUTTONUP, 20, 350);
  // The Enter of the number pad counts as Enter. It presses ok, which the click before has
  // selected, and that is the second click expected below.
  key(SDLK_KP_ENTER);
  key(SDLK_F5);
  Frames();
  EXPECT_EQ(Take(), "ok.click ok.click ");
  EXPECT_TRUE(EventSystem::WentDown(Key::F5));
}
