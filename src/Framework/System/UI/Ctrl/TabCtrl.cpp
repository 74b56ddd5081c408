/*
 * Gathers the toggles below its object, numbers them by their order in the tree and turns a toggle
 * that goes on into a chosen index. Setup binds a listener to each toggle, and that leads through
 * OnToggle either to the template's onSelectChanged or to OnSelectChangedDef, which swaps the
 * pages. Setup runs on waking, when the number of tabs changes, and from SetTabs when the toggles
 * found differ from the bound ones. The entries of toggles and listeners_ belong together by
 * index.
 */
#include "Framework/System/UI/Ctrl/TabCtrl.h"

MEMBERS(TabCtrl, BaseCtrl, toggleGroup, isMultiCheck, pages, initSel, onSelectChanged, SetCurSel)

void TabCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  if (!toggleGroup) toggleGroup = Owner()->Get<ToggleGroup>();
  if (auto page = Owner()->Child("page"); page && pages.empty())
    for (SceneObject* child : ClassExtention::GetChildObjects(page)) pages.push_back(child);
  Setup();
}

void TabCtrl::OnUpdateHook() {
  BaseCtrl::OnUpdateHook();
  // The tree is searched only when the count of toggle changes differs from the one seen last.
  if (std::exchange(seen_, Toggle::Changes()) == Toggle::Changes()) return;
  if (FindToggles().size() != toggles.size()) Setup();  // tabs came or went
}

void TabCtrl::OnDestroyed() {
  BaseCtrl::OnDestroyed();
  Forget();
}

// What stands on a page, or belongs to another control, is no tab of this one.
std::vector<Weak<Toggle>> TabCtrl::FindToggles() const {
  std::vector<Weak<Toggle>> found;
  std::function<void(const SceneObject&)> search = [&](const SceneObject& o) {
    if (&o != Owner() && o.Get<TabCtrl>()) return;
    if (std::find(pages.begin(), pages.end(), &o) != pages.end()) return;
    if (auto toggle = o.Get<Toggle>()) found.push_back(toggle);
    // An inactive child is passed over unless SetTabs hid it, so hidden tabs keep their numbers.
    for (auto& child : o.Children())
      if (child && (child->ActiveSelf() || IsHiddenTab(*child))) search(*child);
  };
  search(*Owner());
  return found;
}

bool TabCtrl::IsHiddenTab(const SceneObject& o) const {
  return std::any_of(hidden_.begin(), hidden_.end(), [&](auto& toggle) { return toggle && toggle->Owner() == &o; });
}

// Must run while toggles still holds the old row, since listeners_[i] is taken off toggles[i].
void TabCtrl::Forget() {
  for (size_t i = 0; i < listeners_.size(); ++i)
    if (toggles[i]) toggles[i]->onValueChanged.Remove(listeners_[i]);
  listeners_.clear();
}

void TabCtrl::Setup() {
  const int before = curSel_;
  // With curSel_ at -1 the choice counts as new and its page is shown again. The old index becomes
  // the wish: 2 out of three tabs turns into 1 below when one has gone.
  if (curSel_ != -1) initSel = std::exchange(curSel_, -1);
  Forget();
  toggles = FindToggles();
  const int count = static_cast<int>(toggles.size());
  if (initSel >= count && count > 0 && !isMultiCheck) initSel = count - 1;  // the last one is gone

  std::vector<int> chosen;  // its own: a page that is shown may set up another control
  for (int i = 0; i < count; ++i) {
    Toggle& toggle = *toggles[static_cast<size_t>(i)];
    toggle.group = toggleGroup;
    toggle.Owner()->name = std::to_string(i);
    if (toggle.IsOn()) {
      // Turned off without a call, so that SetCurSel below makes a real change which reaches the
      // listener.
      if (!isMultiCheck) toggle.SetSilently(false);
      if (isMultiCheck || initSel == -1) chosen.push_back(i);
      if (!isMultiCheck && initSel == -1) initSel = i;
    }
    listeners_.emplace_back(this, [this, i](Args& args) { OnToggle(i, args.at(0).ToBool()); });
    toggle.onValueChanged.Add(listeners_.back());
  }
  if (!isMultiCheck && initSel == -1) initSel = 0;
  if (initSel != -1) {
    if (std::find(chosen.begin(), chosen.end(), initSel) == chosen.end()) chosen.push_back(initSel);
    SetCurSel(initSel);
  }
  // A check box that was on from the start raises no change of its own, so it is reported here.
  for (int i : chosen) OnToggle(i, true);
  if (!onSelectChanged.TemplateCount() && !isMultiCheck && before != curSel_) ShowPage(before, false);
}

void TabCtrl::OnToggle(int index, bool on) {
  if (!on) return;
  if (!onSelectChanged.TemplateCount()) return OnSelectChangedDef(index, true);
  curSel_ = index;
  onSelectChanged.Invoke({index});
}

void TabCtrl::OnSelectChangedDef(int index, bool on) {
  // Setup may report the same choice twice; the second time ends here.
  if (!on || index == curSel_) return;
  ShowPage(curSel_, false);
  curSel_ = index;
  ShowPage(index, true);
}

void TabCtrl::ShowPage(int index, bool show) {
  if (index >= 0 && index < std::ssize(pages) && pages[static_cast<size_t>(index)])
    pages[static_cast<size_t>(index)]->SetActive(show);
}

int TabCtrl::CurSel() {
  Wake();
  return curSel_;
}

void TabCtrl::SetCurSel(int index) {
  Wake();
  if (auto toggle = GetToggle(index); toggle && !IsHiddenTab(*toggle->Owner())) toggle->SetIsOn(true);
}

void TabCtrl::Choose(int index) {
  if (IsOn(index))
    OnToggle(index, true);
  else
    SetCurSel(index);
}

void TabCtrl::SetTabs(const std::vector<int>& shown, int chosen) {
  Wake();
  auto isShown = [&](int index) { return std::find(shown.begin(), shown.end(), index) != shown.end(); };
  const int wanted = isShown(chosen) || shown.empty() ? chosen : shown[0];
  // Searched before hidden_ is cleared, or the tabs hidden by the last call would be missed and
  // the numbers would shift.
  const auto there = FindToggles();
  hidden_.clear();
  for (int i = 0; i < std::ssize(there); ++i) {
    auto& toggle = there[static_cast<size_t>(i)];
    if (!isShown(i)) hidden_.push_back(toggle);
    toggle->Owner()->SetActive(isShown(i));
  }
  if (there == toggles) return Choose(wanted);
  // curSel_ has to be -1 before Setup, which would otherwise put the old index in place of the
  // wanted one.
  ShowPage(std::exchange(curSel_, -1), false);
  initSel = wanted;
  Setup();
}

Found<Toggle> TabCtrl::GetToggle(int index) {
  Wake();
  return index >= 0 && index < std::ssize(toggles) ? toggles[static_cast<size_t>(index)].Get() : nullptr;
}

Found<Toggle> TabCtrl::GetToggle(std::string_view name) {
  Wake();
  for (auto& toggle : toggles)
    if (toggle && toggle->Owner()->name == name) return toggle.Get();
  return nullptr;
}

bool TabCtrl::IsOn(int index) {
  auto toggle = GetToggle(index);
  return toggle && toggle->IsOn();
}

bool TabCtrl::IsOn(std::string_view name) {
  auto toggle = GetToggle(name);
  return toggle && toggle->IsOn();
}

std::vector<Toggle*> TabCtrl::ActiveToggles() {
  Wake();
  std::vector<Toggle*> active;
  for (auto& toggle : toggles)
    if (toggle && toggle->IsOn()) active.push_back(toggle.Get());
  return active;
}

std::vector<int> TabCtrl::ActiveIndex() {
  std::vector<int> places;
  for (Toggle* toggle : ActiveToggles()) places.push_back(toggle->Owner()->SiblingIndex());
  return places;
}
