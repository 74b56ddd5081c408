/*
 * Checks the interface by building small scenes from JSON and comparing the rectangles, glyphs,
 * hits and draws that come out. The fixture installs the interface, `Show` makes a live object and
 * runs one step so that its layout is settled, and the teardown empties what is shared between
 * tests. After changing something that a layout group depends on, the tests run another step or
 * `LayoutGroup::RebuildNow` before they measure the objects it places.
 */
#include <gtest/gtest.h>

#include "AssetFolders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Interface.h"
#include "Engine/UI/Layout.h"
#include "Engine/UI/Text.h"
#include "Engine/UI/Theme.h"

namespace {
struct InterfaceTest : testing::Test {
  void SetUp() override {
    Assets::SetFolders({ASSETS});
    Interface::Install();
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
    // Runs after the tests that never opened a screen too, so closing has to work without one.
    Screen::Close();
    MainLoop::layout = MainLoop::draw = nullptr;
    Assets::SetFolders({});
  }
  // The step comes after the copy, so the returned object already has the rectangles that the
  // layout pass gave it.
  static Ref<SceneObject> Show(const char* json) {
    auto shown = Templates::Parse(json, "Test.json")->Copy();
    MainLoop::Step(0.01);
    return shown;
  }
  // The rectangle in the parent, from its upper left corner, y downward.
  static Rect In(const SceneObject& parent, const char* child) {
    // The search starts at `parent`, but the result is measured from the direct parent of what was
    // found: "long" is measured in "words", not in the dialog.
    auto o = parent.Find(child);
    Rect a = o->WorldArea(), p = o->Parent()->WorldArea();
    return {a.x - p.x, p.Top() - a.Top(), a.width, a.height};
  }
  // A space follows the last name too, and the expected strings have to end with it.
  static std::string Names(const std::vector<Graphic*>& hits) {
    std::string names;
    for (auto* g : hits) names += g->Owner()->name + " ";
    return names;
  }
};
}  // namespace

TEST_F(InterfaceTest, RowsKeepWhatWasGivenAndShareTheRest) {
  auto row = Show(R"({"size": [400, 60], "RowLayout": {"spacing": 10, "padding": [5, 0, 15, 0]}, "children": {
    "icon": {"size": 40}, "hidden": {"active": false, "size": 99}, "free": {"ColumnLayout": {}, "LayoutElement": {"flexible": 1}},
    "loose": {"size": 7, "at": [3, 3], "LayoutElement": {"ignored": true}}, "button": {"size": [66, 34]}}})");
  // The icon starts after the left padding of 5 and is centred in the height: (60 - 40) / 2 = 10.
  EXPECT_EQ(In(*row, "icon"), (Rect{5, 10, 40, 40}));
  // The flexible child gets what is left: 400 - 5 - 15 of padding - 40 - 66 - two gaps of 10 =
  // 254. The inactive and the ignored child take neither room nor a gap.
  EXPECT_EQ(In(*row, "free"), (Rect{55, 0, 254, 60}));
  EXPECT_EQ(In(*row, "button"), (Rect{319, 13, 66, 34}));
  EXPECT_EQ(row->Child("loose")->Position().x, 3);

  // Order and switches count at the next pass; what was stretched shrinks again.
  row->Child("button")->SetSiblingIndex(0);
  row->Child("hidden")->SetActive(true);
  row->SetWidth(300);
  MainLoop::Step(0.01);
  EXPECT_EQ(In(*row, "button").x, 5);
  // The row is now button, icon, hidden, free, so 300 - 20 - 66 - 40 - 99 - three gaps of 10 = 45,
  // starting at 5 + 66 + 40 + 99 + 30 = 240.
  EXPECT_EQ(In(*row, "free"), (Rect{240, 0, 45, 60}));
  row->Child("icon")->SetWidth(20);
  // Starting from the icon is enough to lay out the row around it: the 20 that it gave up go to
  // "free", 45 + 20 = 65.
  LayoutGroup::RebuildNow(row->Child("icon"));
  EXPECT_EQ(In(*row, "free").width, 65);

  // What a switched-off layout placed stays, and can be moved.
  row->Get<RowLayout>()->SetEnabled(false);
  row->Child("icon")->SetPosition({1, 2});
  MainLoop::Step(0.01);
  EXPECT_EQ(row->Child("icon")->Position(), Vec3(1, 2));
  row->SetWidth(500);
  MainLoop::Step(0.01);
  // The row is 200 wider, but with its layout off nothing hands out the new room.
  EXPECT_EQ(In(*row, "free").width, 65);
}

TEST_F(InterfaceTest, ALongLineGetsSmallerBeforeItIsCut) {
  auto o = Show(R"({"size": [200, 30], "Text": {"size": 20, "maxLines": 1}})");
  auto text = o->Get<Text>();
  const std::string letters = "一二三四五六七八九十一二三四五六七八九十";
  // At size 20, ten letters fill the width of 200. Thirteen still fit at about 15.4, while
  // fourteen would need about 14.3, below the 15 that is checked here, so only then does the line
  // end in an ellipsis.
  for (size_t count : {10, 12, 13, 14}) {
    text->SetText(std::string(CutChars(letters, 0, count)));
    const auto& glyphs = text->Layout().Lines()[0].glyphs;
    EXPECT_EQ(glyphs.back().character == U'…', count > 13) << count;
    EXPECT_LE(text->Layout().Size().x, 200);
    EXPECT_GE(glyphs[0].size, 15);
  }
}

TEST_F(InterfaceTest, NestedLayoutsSettleInOnePass) {
  auto dialog =
      Show(R"({"size": [300, 10], "ColumnLayout": {"padding": 20, "spacing": 8}, "ContentSizeFitter": {}, "children": {
    "title": {"Text": {"style": "title", "text": "两水"}},
    "row": {"RowLayout": {"spacing": 10}, "children": {
      "icon": {"size": 50}, "words": {"ColumnLayout": {}, "LayoutElement": {"flexible": 1}, "children": {
        "long": {"Text": {"text": "渡口的老人问你明年的船还等不等你"}}, "short": {"Text": {"text": "等"}}}}}},
    "grid": {"GridLayout": {"cell": [80, 30], "spacing": [10, 5]}, "children": {"a": {}, "b": {}, "c": {}, "d": {}}}}})");
  // "short" holds a single character, so its height is that of one line and serves as the unit for
  // the other heights.
  const float line = dialog->Find("short")->Size().y;
  EXPECT_GT(line, 18);
  EXPECT_EQ(In(*dialog, "words").x, 60);
  // Of 300, the padding leaves 260, and the icon and the gap take 60 of that. The sixteen
  // characters need about 288 at size 18, so the text wraps into two lines.
  EXPECT_NEAR(In(*dialog, "long").width, 200, 0.01);
  EXPECT_NEAR(In(*dialog, "long").height, 2 * line, 0.1);
  // Three cells of 80 with gaps of 10 fit into 260, so the fourth opens a second row at 30 + 5.
  EXPECT_EQ(In(*dialog, "d"), (Rect{0, 35, 80, 30}));
  // Padding above and below, two gaps of 8, the title, a row as high as its three lines of text,
  // and a grid of 30 + 5 + 30.
  EXPECT_NEAR(dialog->Size().y, 40 + 16 + dialog->Find("title")->Size().y + 3 * line + 65, 0.1);

  // Sizes are right within the call that set the text.
  const float before = dialog->Size().y;
  Text* text = dialog->Find("long")->Get<Text>();
  text->SetText("等");
  EXPECT_NEAR(text->PreferredSize().x, 18, 0.5);
  LayoutGroup::RebuildNow(text->Owner());
  // With one line less the row needs two lines, but never less than its icon of 50. It therefore
  // shrinks by `line`, or by 3 * line - 50 if the icon stops it first.
  EXPECT_NEAR(dialog->Size().y, before - std::min(line, 3 * line - 50), 0.1);
  text->SetText("");
  EXPECT_EQ(text->PreferredSize(), Vec2());
}

TEST_F(InterfaceTest, ARootCanvasIsTheScreen) {
  ASSERT_TRUE(Screen::Open("", false));
  auto scene = Show(R"({"children": {"layer": {"Canvas": {}, "children": {
    "window": {"anchors": "fill", "margins": 10, "Canvas": {}, "children": {"close": {"anchors": "top-right", "size": 20}}}}}}})");
  // A root canvas takes its size from the screen, whereas the nested one keeps to its anchors and
  // margins. The button thus ends 10 from the edges: 1280 - 10 - 20 = 1250 and 720 - 10 - 20 =
  // 690.
  EXPECT_EQ(scene->Find("layer")->WorldArea(), (Rect{0, 0, 1280, 720}));
  EXPECT_EQ(scene->Find("close")->WorldArea(), (Rect{1250, 690, 20, 20}));
  Screen::Resize(1000, 1000);
  // The width stays 1280 units and the height follows the shape of the window. This holds right
  // after the resize, without a step.
  EXPECT_EQ(scene->Find("layer")->WorldArea(), (Rect{0, 0, 1280, 1280}));
  EXPECT_EQ(scene->Find("close")->WorldArea(), (Rect{1250, 1250, 20, 20}));
}

TEST_F(InterfaceTest, TheFrontmostThingIsTouchedFirst) {
  auto root = Show(R"({"Canvas": {}, "children": {
    "back": {"anchors": "fill", "Box": {}},
    "low": {"size": 100, "Canvas": {"overrideSorting": true, "sortingOrder": -5}, "Box": {}},
    "view": {"size": 100, "Mask": {}, "children": {"inside": {"size": 300, "Box": {}, "children": {
      "list": {"size": 400, "Canvas": {"overrideSorting": true, "sortingOrder": 7}, "Box": {}}}}}},
    "veil": {"size": 100, "CanvasGroup": {}, "Box": {}},
    "label": {"size": 100, "Text": {"text": "x"}}}})");
  const Vec2 middle{640, 360}, beside{760, 360};
  // Front to back: sorting order 7, then the later siblings before the earlier ones and children
  // before their parents, then order -5. The label is missing because nobody listens to its links
  // yet.
  EXPECT_EQ(Names(Canvas::HitsAt(middle)), "list veil inside back low ");
  // The point is 120 from the middle, so the things of size 100 are missed, while "inside" reaches
  // 150 and "list" 200.
  EXPECT_EQ(Names(Canvas::HitsAt(beside)), "list back ");  // the mask cuts off `inside`, but no layer of its own
  root->Find("veil")->Get<CanvasGroup>()->SetBlocksRaycasts(false);
  root->Find("list")->Get<Canvas>()->SetSortingOrder(-9);
  EXPECT_EQ(Names(Canvas::HitsAt(middle)), "inside back low list ");
  EXPECT_EQ(Canvas::FrontAt(middle)->Owner()->name, "inside");
  root->Find("view")->Add<CanvasGroup>()->SetAlpha(0);
  root->Find("label")->Get<Text>()->onLink.Add(root->Find("label")->Get<Text>().Get(), &Text::SetText);
  // An alpha of 0 takes everything below "view" out of the hits, even the list with its own
  // sorting, and a listener makes the label touchable.
  EXPECT_EQ(Names(Canvas::HitsAt(middle)), "label back low ");
}

TEST_F(InterfaceTest, LinksTellWhereTheyLead) {
  auto root = Show(R"({"Canvas": {}, "children": {"text": {"size": [200, 100], "Text": {
    "align": "bottom-right", "text": "去见<a href=role;3>柳三</a>，或者<a href=place>回镇</a>"}}}})");
  Text* text = root->Child("text")->Get<Text>();
  std::string heard;
  text->onLink.Add(GameCallback(text, [&](Args& args) { heard += args[0].ToStr() + "|"; }));
  // The second link goes first, so the order heard shows that each click was matched by its place.
  for (int link : {1, 0}) {
    PointerData data;
    // The centre of the link counts from the origin of the laid-out text, which the alignment
    // moves, so `LayoutPlace` is added before going to world coordinates.
    data.position = text->Owner()->ToWorld() * (text->LayoutPlace() + text->Layout().LinkCenter(link));
    EXPECT_EQ(text->LinkAt(data.position), link);
    text->OnPointerEvent(PointerKind::Click, data);
  }
  text->OnPointerEvent(PointerKind::Click, *std::make_unique<PointerData>());
  // The last click leads to no link and is still heard, as an empty text before the final bar.
  EXPECT_EQ(heard, "place|role;3||");
}

TEST_F(InterfaceTest, ColoursOfADarkScreenBecomeInks) {
  auto luminance = [](Color c) { return 0.3f * c.r + 0.59f * c.g + 0.11f * c.b; };
  const struct {
    const char* name;
    Color screen;
  } cases[] = {{"white", {1, 1, 1}},  {"red", {1, 0, 0}},  {"lime", {0, 1, 0}},
               {"yellow", {1, 1, 0}}, {"cyan", {0, 1, 1}}, {"magenta", {1, 0, 1}}};
  for (auto& c : cases) {
    EXPECT_EQ(Theme::OnPaper(c.screen), Color::Named(c.name)) << c.name;
    // Each ink must be dark enough to be read on a light ground.
    EXPECT_LT(luminance(Color::Named(c.name)), 0.5f) << c.name;
  }
  EXPECT_EQ(Theme::OnPaper({1, 1, 1, 0.5f}).a, 0.5f);
  auto text = Show(R"({"Text": {"text": "<color=lime>a</color><color=#00FF00FF>b</color><color=#123456>c</color>"}})");
  const auto& letters = text->Get<Text>()->Layout().Lines()[0].glyphs;
  EXPECT_EQ(letters[0].color, Color::Named("good"));
  // Pure green written as a number becomes the same ink as its name, while a colour that is no
  // pure screen colour stays as given.
  EXPECT_EQ(letters[1].color, Color::Named("good"));
  EXPECT_EQ(letters[2].color, Color::Named("#123456"));
  EXPECT_EQ(Theme::OnPicture(Color::Named("white")), Color());
  // The addresses are compared: a state without a box of its own gets the very same object as the
  // plain style.
  EXPECT_EQ(&Theme::Box("panel", "pressed"), &Theme::Box("panel"));
}

TEST_F(InterfaceTest, AStillScreenIsNotDrawnAgain) {
  ASSERT_TRUE(Screen::Open("", false));
  struct Counter : Graphic {
    void Draw(Painter&, const Rect&) override { ++count; }
    int count = 0;
  };
  auto root = Show(R"({"Canvas": {}})");
  auto* counter = root->Add<Counter>();
  for (int i = 0; i < 5; ++i) MainLoop::Step(0.01);
  // Five steps without a change cost a single draw.
  EXPECT_EQ(counter->count, 1);
  root->SetScale({1, 1});
  counter->SetColor({1, 0, 0});
  for (int i = 0; i < 5; ++i) MainLoop::Step(0.01);
  // Two setters before the next step are answered by one draw, not by two.
  EXPECT_EQ(counter->count, 2);
  auto hidden = SceneObject::New("hidden", root.Get());
  hidden->SetActive(false);
  MainLoop::Step(0.01);
  hidden->SetScale({2, 2});
  MainLoop::Step(0.01);
  // Both steps together add one draw, although an inactive child was added in the first and scaled
  // before the second.
  EXPECT_EQ(counter->count, 3);
}
