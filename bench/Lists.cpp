// A list of 500 entries such as a full bag: opened the first time, filled anew, and scrolled. Beside scrolling stands
// its floor: a list that holds no more than what can be seen.
#include <benchmark/benchmark.h>

#include "AssetFolders.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Interface.h"
#include "Engine/UI/ScrollView.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"

namespace {
// Times a list control as it is filled and scrolled. Window opens the screen, copies this template
// and finds its list; Fill hands over the numbers from 0 up and steps the main loop once, so a
// fill is timed together with its frame. Each entry is shown by a BenchItem, which turns its
// number into a seal and three texts.
constexpr const char* kWindow = R"({
  "Canvas": {},
  "children": {"list": {"use": "Prefab/List", "anchors": "center", "size": [600, 600], "items": ["item"], "children": {"item": {
    "size": [0, 64], "Box": {"style": "card"}, "BenchItem": {},
    "children": {
      "icon": {"anchors": "left", "at": [8, 0], "size": [48, 48], "Image": {}},
      "textName": {"use": "Prefab/Label", "anchors": "top-left", "at": [64, -6], "letters": "name"},
      "textDesc": {"use": "Prefab/Label", "anchors": "bottom-left", "at": [64, 6], "letters": "quiet"},
      "textNum": {"use": "Prefab/Label", "anchors": "right", "at": [-130, 0], "size": [80, 26], "align": "right"},
      "use": {"use": "Prefab/Button", "anchors": "right", "at": [-16, 0]}
    }}}}}
})";

struct BenchItem : ListCtrlItem {
  void OnInit() override {
    static const char* const kinds[] = {"剑", "药", "书", "米"};
    // Entry 6 gets the third seal, as 6 % 4 is 2, and "x6" as its amount.
    const int number = data.ToInt();
    icon->SetSprite(Make<SealSprite>(kinds[number % 4], Color::Named("seal-green")));
    textName->SetTextRaw("青锋剑 " + data.ToStr());
    textDesc->SetTextRaw("山里的铁匠打了三年");
    textNum->SetTextRaw("x" + data.ToStr());
  }
  // Nothing here assigns these fields. They bear the names of the children in kWindow and are
  // listed in MEMBERS, so a new name has to be given in all three places.
  Weak<Image> icon;
  Weak<TextCtrl> textName, textDesc, textNum;
};

struct Window {
  Window() {
    Assets::SetFolders({ASSETS});
    Interface::Install();
    Screen::Open("", false);
    root = Templates::Parse(kWindow, "Bench")->Copy();
    list = root->Child("list")->Get<ListCtrl>();
    MainLoop::Step(0.01);
  }
  // The scenes are cleared and one more step is run while the screen is still open; closing it
  // comes last.
  ~Window() {
    Scenes::Clear();
    MainLoop::Step(0.01);
    Screen::Close();
  }
  void Fill(int count) {
    std::vector<int> entries(static_cast<size_t>(count));
    for (int i = 0; i < count; ++i) entries[static_cast<size_t>(i)] = i;
    list->UpdateData(entries);
    MainLoop::Step(0.01);
  }
  Ref<SceneObject> root;
  Ref<ListCtrl> list;
};

void Opened(benchmark::State& state) {
  for (auto _ : state) {
    state.PauseTiming();
    // Held by pointer so that making and unmaking the window can both fall where the clock is
    // paused. Only the first fill of a new window is timed.
    auto window = std::make_unique<Window>();
    state.ResumeTiming();
    window->Fill(500);
    state.PauseTiming();
    window.reset();
    state.ResumeTiming();
  }
}

void FilledAnew(benchmark::State& state) {
  Window window;
  // The first fill stays outside the loop, so the timed ones meet a list that already has its
  // entries.
  window.Fill(500);
  for (auto _ : state) window.Fill(500);
}

void Scrolled(benchmark::State& state) {
  Window window;
  // The argument is the number of entries. Ten of 64 make at least 640 against a list height of
  // 600, so 10 is the floor and 500 the full bag.
  window.Fill(static_cast<int>(state.range(0)));
  auto view = window.list->Owner()->Get<ScrollView>();
  float at = 0;
  for (auto _ : state) {
    // Moves down by a thousandth a frame and starts over past 0.99, so the position stays between
    // 0 and 1.
    at = at > 0.99f ? 0 : at + 0.001f;
    view->SetNormalizedPosition({0, at});
    // Asks for a new picture in each pass, so that no step can go by without drawing.
    SceneObject::Redraw();
    MainLoop::Step(0.01);
  }
}
}  // namespace
MEMBERS(BenchItem, ListCtrlItem, icon, textName, textDesc, textNum)

BENCHMARK(Opened)->Unit(benchmark::kMillisecond);
BENCHMARK(FilledAnew)->Unit(benchmark::kMillisecond);
BENCHMARK(Scrolled)->Arg(500)->Arg(10)->Unit(benchmark::kMillisecond);
