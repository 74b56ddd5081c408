// A scene for each service of the framework, to try it by hand: tools/drive --scene TestListCtrl <<<'shot
// /tmp/list.png'
#include "Engine/Core/Log.h"
#include "Engine/Scene/Animator.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Debug/UIDebug.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/Ctrl/SlideCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

// --- The log

struct TestUISystem : Component {
  // Writes one line at each level, to compare how they look. The script of the same name below
  // lives in a namespace, which keeps the two types apart.
  void Begun() override {
    Log::Info("this is log!");
    Log::Warning("this is warning!");
    Log::Error("this is error!");
  }
};
MEMBERS(TestUISystem, Component)

// --- Movements, dialogs and tips

namespace Framework {
struct TestUISystem : BaseScript {
  // Asks for a call in each frame; the scripts here that override OnUpdateHook do so in their
  // constructors.
  TestUISystem() { UseFrames(kFrame); }
  void OnUpdateHook() override {
    BaseScript::OnUpdateHook();
    // The flag flips inside the condition, so the first press plays "open", the second "close",
    // and so on.
    if (EventSystem::WentDown(EventSystem::Key::Space)) anim->Play((open = !open) ? "open" : "close");
  }
  Weak<Animator> anim;
  bool open = false;
};
}  // namespace Framework
MEMBERS(Framework::TestUISystem, BaseScript, anim)

struct TestUIDialog : BaseScript {
  void OnStartHook() override {
    BaseScript::OnStartHook();
    First();
  }
  // The dialogs form a ring: First leads to Second, whose Cancel leads through Again back to
  // First. OK leaves the ring with a tip.
  void First() { UIDialog::ShowDialog1("test ShowDialog1", "tip", "OK", {this, &TestUIDialog::Second}); }
  void Second() {
    UITip::ShowTip("this is a test!");
    // Each label is followed by its own callback, Cancel before OK.
    UIDialog::ShowDialog2("test ShowDialog2", "tip", "Cancel", {this, &TestUIDialog::Again}, "OK",
                          {this, [] { UITip::ShowTip("this is an ok!"); }});
  }
  void Again() {
    First();
    UITip::ShowTip("this is a cancel!");
  }
};
MEMBERS(TestUIDialog, BaseScript)

struct TestUITip : BaseScript {
  // Listed in MEMBERS with the handler, so a scene can give another text by name.
  std::string text = "this is tip!";
  void OnBtnTip() { UITip::ShowTip(text); }
};
MEMBERS(TestUITip, BaseScript, text, OnBtnTip)

// --- Windows

struct UITestFramework : UIWindow {};
MEMBERS(UITestFramework, UIWindow)

struct UITestCtrl : UIWindow {
  UITestCtrl() { UseFrames(kFrame); }
  void OnButtonCtrl() {
    // One handler can serve several buttons, as it tells them apart by the name of the selected
    // object. With nothing selected it stays silent.
    if (auto pressed = UISystem::CurrentSelectedObject()) log("this is {0}", {pressed->name});
  }
  void OnUpdateHook() override {
    UIWindow::OnUpdateHook();
    if (Common::ButtonDown("Fire1")) log("Fire1 down");
  }
};
MEMBERS(UITestCtrl, UIWindow, OnButtonCtrl)

// --- Lists and tabs

struct TestListCtrl : Component {
  // Makes a row with the two fields that TestListCtrlItem::ShowData reads. The item's update
  // button uses it too.
  static Value Data(int number, const std::string& text) { return Make<JsonObject>({{"id", number}, {"desc", text}}); }
  void Begun() override {
    // Adds twenty items, takes the first away and then hands over three rows, so the list has to
    // fit items it already has to new data.
    for (int i = 0; i < 20; ++i) listCtrl0->AddItem(0, -1);
    listCtrl0->RemoveItem(listCtrl0->GetItem(0));
    listCtrl0->UpdateData(Make<JsonArray>({Data(1, "river"), Data(2, "bridge"), Data(3, "boat")}));
    Log::Info("_ListCtrl");
  }
  Weak<ListCtrl> listCtrl0;
};
MEMBERS(TestListCtrl, Component, listCtrl0)

struct TestListCtrlItem : ListCtrlItem {
  void Tell(const std::string& what) { log("TestListCtrlItem[{0}] {1}", {Index(), what}); }
  void Write(const std::string& part, const std::string& words) { GetChild<Text>(part, true)->SetText(words); }
  // Without data the texts stay as they are. OnInit and OnUpdate both end here, so a new item and
  // a changed one show their row alike.
  void ShowData() {
    if (data.IsNull()) return;
    Write("id", data["id"].ToStr());
    Write("desc", data["desc"].ToStr());
  }
  void OnInit() override {
    Tell("OnInit");
    // Milliseconds since 1970 do not fit in 32 bits. They are split for display: 61007 gives 61
    // whole seconds and a rest of 7, which is padded so that the part after the point keeps its
    // width.
    const auto ms = static_cast<int64_t>(Common::UnixTimeSpan() * 1000);
    Write("time", Common::FromUnixTime(ms / 1000).ToLocal().ToText("mm:ss") + "." + Common::PadLeft(ms % 1000, 3));
    ShowData();
  }
  void OnReset() override { Tell("OnReset"); }
  void OnUpdate() override {
    Tell("OnUpdate");
    // Takes the place of the creation time, so one can see which items were updated and which were
    // made anew.
    Write("time", "Updated!");
    ShowData();
  }
  void OnSelect(const std::string& part) override {
    Tell("OnSelect[" + part + "]");
    // Returns at once, because this item may not be used after the list has removed it.
    if (part == "btnRemove") return list->RemoveItem(this);
    // The new item goes right behind this one: pressed on index 2, it is inserted at 3.
    if (part == "btnInsert") list->AddItem(0, Index() + 1);
    if (part == "btnUpdate") list->UpdateItem(Index(), TestListCtrl::Data(999, "Updated"));
  }
};
MEMBERS(TestListCtrlItem, ListCtrlItem)

struct TestTabCtrl : Component {
  void Created() override {
    // The order of the children under "page" decides which tab shows which page. They are gathered
    // before the first selection, which needs them.
    for (SceneObject* page : ClassExtention::GetChildren(Owner()->Find("page"))) tabCtrl->pages.push_back(page);
    tabCtrl->SetCurSel(0);
    tabCtrl->ShowPage(0, true);
  }
  void OnSelectChanged(int index) {
    Log::Info("tab sel:{0}, True", {index});
    // Goes through all pages, so the one shown before is hidden in the same pass and only the
    // chosen one remains.
    for (int i = 0; i < std::ssize(tabCtrl->pages); ++i) tabCtrl->ShowPage(i, i == index);
  }
  Weak<TabCtrl> tabCtrl;
};
MEMBERS(TestTabCtrl, Component, tabCtrl, OnSelectChanged)

// --- Fingers

struct TestSlideCtrl : BaseScript {
  void OnAwake() override {
    BaseScript::OnAwake();
    slideCtrl->onSlide.Add(this, &TestSlideCtrl::OnSlide);
    slideCtrl->onDoubleClick.Add({this, [] { UIDebug::Flag0("double click"); }});
  }
  void OnSlide(int direction) {
    constexpr const char* names[] = {"Down", "Right", "Up", "Left"};
    // The mask keeps the index within the four names whatever number arrives: 4 becomes 0, "Down",
    // and -1 becomes 3, "Left".
    UIDebug::Flag0(names[direction & 3]);
  }
  Weak<SlideCtrl> slideCtrl;
};
MEMBERS(TestSlideCtrl, BaseScript, slideCtrl)

struct TestJoystick : BaseScript {
  TestJoystick() { UseFrames(kFrame); }
  void OnStartHook() override {
    BaseScript::OnStartHook();
    ShowCurrent();
  }
  void ShowCurrent() {
    // Turns on the current joystick and turns off the rest, so it can be called at the start and
    // after each switch.
    for (int i = 0; i < std::ssize(joysticks); ++i) joysticks[static_cast<size_t>(i)]->SetActive(i == curJoystick);
  }
  void OnBtnSwitch() {
    // Wraps round: with three joysticks, 2 leads to (2 + 1) % 3 = 0. The list must not be empty,
    // as the remainder would divide by zero.
    curJoystick = (curJoystick + 1) % static_cast<int>(joysticks.size());
    ShowCurrent();
  }
  void OnUpdateHook() override {
    BaseScript::OnUpdateHook();
    // Moves by half the axis value per frame and leaves the depth alone. The distance goes by
    // frames, not by seconds.
    role->SetPosition(role->Position() + Vec3{0.5f * Common::AxisHorizontal(), 0.5f * Common::AxisVertical(), 0});
  }
  Weak<SceneObject> role;
  std::vector<Weak<SceneObject>> joysticks;
  // The scene may choose another start; an index outside the list shows no joystick.
  int curJoystick = 0;
};
MEMBERS(TestJoystick, BaseScript, role, joysticks, curJoystick, OnBtnSwitch)

// --- Sounds and tables

struct TestSoundSystem : Component {
  TestSoundSystem() : Component(kFrame) {}
  void Begun() override { StartRoutine(App::WaitStart()); }
  void Frame() override {
    // Digits are asked for as letters, with the character itself as the second argument.
    const auto pressed = [](char digit) { return EventSystem::WentDown(EventSystem::Key::Letter, digit); };
    auto sound = App::Sound();
    if (pressed('1')) effectSource = sound->PlayEffect("1");
    if (pressed('2')) sound->Stop(effectSource.Get());
    if (pressed('3')) musicSource = sound->PlayMusic("2");
    if (pressed('4')) sound->Stop(musicSource.Get());
    if (pressed('5')) sound->Pause();
    if (pressed('6')) sound->Resume();
  }
  // Weak, so this script can stop what it started without keeping a source alive.
  Weak<AudioSource> effectSource, musicSource;
};
MEMBERS(TestSoundSystem, Component)

struct TestConfigSystem : Component {
  void Begun() override { StartRoutine(Tell()); }
  Routine Tell() {
    co_await App::WaitStart();
    // Read only after the start has finished. The table and id must name a row that exists, since
    // its fields are read straight away.
    auto row = App::Config()->GetJson(table, id);
    Log::Info("{0}[{1}]: {2}={3}, {4}={5}", {table, id, field1, row->Get(field1), field2, row->Get(field2)});
  }
  // All are strings, the column names too. As members they can be set in the scene to look up
  // another row.
  std::string table = "lang", id = "1", field1 = "10", field2 = "40";
};
MEMBERS(TestConfigSystem, Component, table, id, field1, field2)
