/*
 * Makes windows from templates, keeps them by name in `windows_`, and lists those on show in
 * `showing_`, the latest last. Showing and hiding run hooks and effects that may call back in
 * here, so both count up the window's `turn_`, and a step that finds another number there gives
 * up. Windows live in containers, one for each level, which also receive the margins of the
 * screen. Prepare loads the templates and applies the saved margins before the base system goes
 * on.
 */
#include "Framework/System/UI/UISystem.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/UIBackground.h"
#include "Framework/System/UI/UIContainer.h"

MEMBERS(AssetBasedSystem<SceneObject>, SystemBase, prefabDir, prefabInitPreload)
MEMBERS(UISystem, AssetBasedSystem<SceneObject>, containerPrefab, windowOrderSpan)

// --- Making windows

Ref<SceneObject> UISystem::GetPrefab(const std::string& name) {
  Ref<SceneObject> added = GetPrefabLoaded(name);
  return added ? added : LoadPrefab(name);
}

// A window already made answers for itself; only otherwise is the template looked for, and loaded
// if need be.
bool UISystem::HasWindow(const std::string& prefab) { return windows_.Get(prefab) || GetPrefab(prefab); }

void UISystem::ShowWaysToWindows() { Common::Emit("common.windows"); }

Found<UIWindow> UISystem::CreateWindow(const std::string& prefab, SceneObject* parent, const std::string& newName) {
  const std::string name = newName.empty() ? prefab : newName;
  // A window of that name is used again. It moves only when another parent is asked for; without
  // one it stays where it is.
  if (UIWindow* made = windows_.Get(name).Get()) {
    if (parent && made->Owner()->Parent() != parent) made->Owner()->SetParent(parent);
    return made;
  }
  Ref<SceneObject> from = GetPrefab(prefab);
  if (!from) {
    Log::Error("ui prefab of [ {0} ] not found.", {prefab});
    return nullptr;
  }
  if (!from->GetBelow<UIWindow>(true)) {
    Log::Error("window object [ {0} ] need UIWindow component.", {prefab});
    return nullptr;
  }
  if (!parent) parent = GetContainer()->container();
  // It wakes inactive: pages and controls below it begin with its first showing, when its parameter is known.
  const bool active = from->ActiveSelf();
  // The template gets its own state back after the copy. A source that is no template is not
  // touched, and its copy is switched off afterwards instead.
  if (from->IsTemplate()) from->SetActive(false);
  Ref<SceneObject> object = from->Copy(parent);
  if (from->IsTemplate()) from->SetActive(active);
  object->SetActive(false);
  // The object and the entry differ in name: "UIShop" made with the new name "Second" gives an
  // object "UIShop_Second", but GetWindow finds it as "Second".
  object->name = newName.empty() ? prefab : prefab + "_" + newName;
  UIWindow* window = object->GetBelow<UIWindow>(true);
  window->Wake();
  RegisterWindow(window, name);
  return window;
}

void UISystem::RegisterWindow(UIWindow* window, const std::string& name) {
  window->Name = name.empty() ? window->Owner()->name : name;
  windows_[window->Name] = window;
}

void UISystem::RemoveWindow(UIWindow* window) {
  // Another window may have been registered under this name since; its entry must stay.
  if (windows_.Get(window->Name) == window) windows_.Remove(window->Name);
  // Asked before the window leaves the list, as only one that was on show may bring back those it
  // covered.
  const bool shown = IsShowing(window);
  std::erase_if(showing_, [&](auto& w) { return !w || w == window; });
  if (shown) UpdateVisibility(window, false);
  HoldBackground(window, false);
}

// --- Showing

Found<UIWindow> UISystem::Show(const std::string& prefab, SceneObject* parent, const std::string& newName,
                               const std::string& param) {
  Ref<UIWindow> window = CreateWindow(prefab, parent, newName);
  if (window) Show(window.Get(), param);
  return window.Get();
}

Found<UIWindow> UISystem::Show(const std::string& prefab, const std::string& param) {
  return Show(prefab, nullptr, "", param);
}

// Any hook may hide the window again, close it or show it anew; then this showing is over.
void UISystem::Show(UIWindow* shown, const std::string& param) {
  Ref<UIWindow> window(shown);
  // If this showing takes turn 5 and OnShowBefore hides the window, HideWindow makes it 6; over()
  // is then true and nothing below switches the window on again.
  const int turn = ++window->turn_;
  auto over = [&] { return !window || !window->HasOwner() || window->turn_ != turn; };

  // Shown again while on show, it keeps its place in the list.
  if (!IsShowing(shown)) showing_.push_back(shown);
  window->windowParam = param;
  window->OnShowBefore();
  if (over()) return;
  // HideWindow took the taps away; without this a window used again would stay deaf.
  if (CanvasGroup* group = window->Owner()->Get<CanvasGroup>()) group->SetInteractable(true);
  window->Owner()->SetActive(true);
  if (over()) return;
  window->MoveToFront();
  UpdateVisibility(shown, true);
  window->WindowEffect(true, nullptr);
  window->OnShow();
  if (over()) return;
  if (window->canvas_)
    window->canvas_->keys = {.begin = window->keysBegin, .wait = window->keysWait, .opened = Clock::Frame()};
  // Comes last, so that a showing cut short by a hook does not take the background.
  if (window->isTopWindow && window->needBackground) HoldBackground(shown, true);
}

void UISystem::ShowAsync(const std::string& prefab, const std::string& param) { ShowAsync(prefab, nullptr, "", param); }

void UISystem::ShowAsync(const std::string& prefab, SceneObject* parent, const std::string& newName,
                         const std::string& param) {
  StartRoutine(ShowAsyncCo(prefab, parent, newName, param));
}

// The parameters are held by value, since the routine goes on a frame later, when the strings of
// the caller may be gone.
Routine UISystem::ShowAsyncCo(std::string prefab, Ref<SceneObject> parent, std::string newName, std::string param) {
  co_await NextFrame();
  Show(prefab, parent.Get(), newName, param);
}

// A top window makes the others of its level transparent; when it goes they come back, down to the next top window.
void UISystem::UpdateVisibility(UIWindow* window, bool showing) {
  if (window->isTopWindow) {
    const int level = window->ShowLevel();
    auto all = ShowingWindows();
    // Say A, the top window B, C and the top window D were shown in this order. When D goes, the
    // walk back brings C and B and stops there; A stays hidden behind B.
    if (!showing) std::reverse(all.begin(), all.end());
    for (UIWindow* other : all) {
      if (other == window || other->ShowLevel() != level) continue;
      other->Render(!showing);
      if (!showing && other->isTopWindow) break;
    }
  }
  if (showing) window->Render(true);
}

void UISystem::UpdateOrder() {
  if (windowOrderSpan < 1) return;
  for (UIWindow* window : ShowingWindows()) {
    Canvas* above = window->Owner()->GetAbove<Canvas>(false);
    // With a span of 10, the third child under a canvas of order 100 gets 100 + 10 * 3 = 130,
    // which leaves room for orders in between.
    window->SetSortingOrder((above ? above->SortingOrder() : 0) +
                            windowOrderSpan * (window->Owner()->SiblingIndex() + 1));
  }
}

void UISystem::HoldBackground(UIWindow* window, bool hold) {
  // Display is called only when the state of this window changes, so showing it twice, or removing
  // it after it was hidden, does not count twice.
  if (window->holdsBackground_ == hold) return;
  window->holdsBackground_ = hold;
  UIBackground::Display(hold);
}

// --- Hiding

void UISystem::HideWindow(UIWindow* hidden) {
  Ref<UIWindow> window(hidden);
  const int turn = ++window->turn_;
  // It leaves the list before its effect has run, so IsShowing is already false while it fades
  // out.
  std::erase_if(showing_, [&](auto& w) { return !w || w == hidden; });
  UpdateVisibility(hidden, false);
  // Shown again during the effect, the window has a new turn, and the end of the old effect must
  // not switch it off.
  window->WindowEffect(false, {hidden, [this, hidden, turn] {
                                 if (hidden->turn_ == turn) FinishHide(hidden);
                               }});
  // What still fades out takes no taps any more, and lets none through to what lies below.
  if (window && window->turn_ == turn && window->HasOwner() && window->Owner()->ActiveSelf())
    window->Owner()->GetOrAdd<CanvasGroup>()->SetInteractable(false);
}

void UISystem::FinishHide(UIWindow* hidden) {
  Ref<UIWindow> window(hidden);
  const int turn = window->turn_;
  // OnHide finds the object inactive. Background and closing wait until after the hook, because a
  // window shown anew from there still needs its background and must not be closed.
  window->Owner()->SetActive(false);
  window->OnHide();
  if (!window || window->turn_ != turn) return;  // shown again from there
  HoldBackground(hidden, false);
  if (window->closeWhenHide) window->Close();
}

void UISystem::Hide(UIWindow* window) {
  if (IsShowing(window)) HideWindow(window);
}

void UISystem::Hide(const std::string& name) {
  if (UIWindow* window = GetWindow(name, true)) HideWindow(window);
}

void UISystem::HideAll(const std::string& except) {
  // Walks over a copy, the latest first: each hiding takes entries out of `showing_`, and a hook
  // may hide or destroy others. Entries that are gone are empty by then, and Hide passes over
  // those no longer on show.
  auto all = showing_;
  for (size_t i = all.size(); i--;)
    if (all[i] && all[i]->Name != except) Hide(all[i].Get());
}

void UISystem::HideLevel(const std::string& except, WindowLevel level) {
  // Goes by the children of the container, not by `showing_`. They are gathered first and held
  // weakly, since hiding may close windows and so change the children during the walk.
  std::vector<Weak<UIWindow>> windows;
  for (SceneObject* child : ClassExtention::GetChildren(GetContainer(level)->container()))
    if (UIWindow* window = child->Get<UIWindow>(); window && window->Name != except) windows.push_back(window);
  for (auto& window : windows)
    if (window) HideWindow(window.Get());
}

bool UISystem::Back() {
  UIWindow* front = nullptr;
  // The highest sorting order wins, not the latest showing; of equal ones the first in the list
  // stays.
  for (UIWindow* window : ShowingWindows())
    if (!window->keepOnBack && window->Owner()->Active() && (!front || window->SortingOrder() > front->SortingOrder()))
      front = window;
  if (!front) return false;
  // Success is read from the list: if OnCancel leaves it as it was, the answer is false, though a
  // window was asked.
  const auto before = showing_;
  front->OnCancel();
  return showing_ != before;  // a question that wants its answer stays
}

// --- Finding

Found<UIWindow> UISystem::GetWindow(const std::string& name, bool showingOnly) const {
  if (!showingOnly) return windows_.Get(name).Get();
  for (auto& window : showing_)
    if (window && window->Name == name) return window.Get();
  return nullptr;
}

bool UISystem::IsShowing(const UIWindow* window) const {
  // Null is never on show, so Hide with a null window does nothing.
  return std::any_of(showing_.begin(), showing_.end(), [&](auto& w) { return w && w == window; });
}

Found<UIWindow> UISystem::GetTopWindow() const {
  auto all = ShowingWindows();
  // The latest in the list, whatever its sorting order; Back chooses otherwise.
  return all.empty() ? nullptr : all.back();
}

std::vector<UIWindow*> UISystem::ShowingWindows() const {
  std::vector<UIWindow*> windows;
  for (auto& window : showing_)
    if (window && window->HasOwner()) windows.push_back(window.Get());
  return windows;
}

Found<SceneObject> UISystem::CurrentSelectedObject() { return EventSystem::Selected(); }

// --- Containers

UIContainer* UISystem::GetContainer(WindowLevel level) {
  auto made = containers_.find(static_cast<int>(level));
  // An entry whose container is gone counts as none, and a new one is made.
  return made != containers_.end() && made->second ? made->second.Get() : AddContainer(level);
}

Found<UIContainer> UISystem::GetContainer(const std::string& name) const {
  for (auto& [level, container] : containers_)
    if (container && container->Owner()->name == name) return container.Get();
  return nullptr;
}

UIContainer* UISystem::AddContainer(WindowLevel level) {
  // Whatever runs inside Copy can read the level here; afterwards it is 0 again.
  UIContainer::currentContainerLevel = static_cast<int>(level);
  Ref<SceneObject> object = containerPrefab->Copy();
  UIContainer::currentContainerLevel = 0;
  object->MoveToLast();
  return Checked(object->Get<UIContainer>().Get());
}

void UISystem::AddContainer(UIContainer* container, int level) {
  // If the container's present level is already taken, it moves to `level` when that is another
  // one, and otherwise nothing happens.
  if (auto& registered = containers_[container->Level()]; !registered) {
    container->SetLevel(level);
    container->Owner()->name = "UIContainer" + std::to_string(level);
    containers_[level] = container;
  } else if (level != container->Level()) {
    ChangeContainerLevel(container, level);
  }
}

void UISystem::ChangeContainerLevel(UIContainer* container, int level) {
  if (containers_[level]) {
    Log::Warning("ChangeContainerLevel: Container[{0}] existed.", {level});
    return;
  }
  // Must come before the new entry, as it erases whatever entry holds this container, along with
  // the empty ones.
  RemoveContainer(container);
  container->SetLevel(level);
  container->Owner()->name = "UIContainer" + std::to_string(level);
  containers_[level] = container;
}

void UISystem::RemoveContainer(UIContainer* container) {
  std::erase_if(containers_, [&](auto& entry) { return !entry.second || entry.second == container; });
}

// --- Margins

void UISystem::userPadding(std::optional<Vec2> padding) {
  userPadding_ = padding;
  RefreshPadding();
}

std::optional<Vec2> UISystem::getUserPadding() {
  const std::string saved = EncryptedPrefs::GetString("uiPadding");
  auto numbers = Split(saved, ";");
  // Fewer than two parts mean that the player has chosen nothing, and RefreshPadding falls back to
  // the safe area.
  if (saved.empty() || numbers.size() < 2) return {};
  return Vec2{ClassExtention::ToFloat(numbers[0]), ClassExtention::ToFloat(numbers[1])};
}

void UISystem::setUserPadding(std::optional<Vec2> padding) {
  EncryptedPrefs::SetString("uiPadding", padding ? FormatLine("{0};{1}", {padding->x, padding->y}) : "");
  userPadding(padding);
}

void UISystem::RefreshPadding() { ApplyPadding(userPadding_.value_or(Common::SafeAreaPadding())); }

void UISystem::ApplyPadding(Vec2 padding) {
  // Zero margins are skipped only while none were ever applied; later they must go through to take
  // back the earlier ones.
  if (padding == Vec2() && !padding_) return;
  const int first = static_cast<int>(padding.x), second = static_cast<int>(padding.y);
  // Fractions are cut off, and the pair lies along the long side: {40.7, 20} gives left 40 and
  // right 20 in landscape, else top 40 and bottom 20.
  padding_ = App::Instance()->landscape() ? Padding{first, second, 0, 0} : Padding{0, 0, first, second};
  for (auto& [level, container] : containers_)
    if (container) container->setPadding(padding_->left, padding_->right, padding_->top, padding_->bottom);
}

Routine UISystem::Prepare() {
  for (const std::string& name : prefabInitPreload) PreloadPrefab(name);
  co_await PreloadAll();
  userPadding(getUserPadding());
  co_await SystemBase::Prepare();
}
