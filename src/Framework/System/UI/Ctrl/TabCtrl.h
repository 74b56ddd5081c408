// Makes the toggles below its object a row of tabs, each with its page. Or, with `isMultiCheck`, a set of check boxes.
//
//   tab->SetTabs({0, 2, 3}, wanted);   what this showing of the window needs, in one call
//
// Without a listener of the template it shows the page of the chosen tab and hides the one before. With one, the
// listener does what the window needs; ShowPage and OnSelectChangedDef help.
#pragma once
#include "Engine/UI/Toggle.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class TabCtrl : public BaseCtrl {
 public:
  TabCtrl() { UseFrames(kFrame); }

  // Set in the template.
  Weak<ToggleGroup> toggleGroup;  // the one on its object when none is given
  bool isMultiCheck = false;
  std::vector<Weak<SceneObject>> pages;  // else the children of the child "page"
  int initSel = -1;                      // else the first that is on, else the first
  BoundEvent onSelectChanged;            // (index)

  // In the order of the tree; their objects are named by their index.
  std::vector<Weak<Toggle>> toggles;

  int CurSel();
  void SetCurSel(int index);  // does nothing when it is chosen already
  void Choose(int index);     // tells also then: for a window that is shown anew
  // Only these tabs are there, and one of them is chosen: the first when `chosen` is none of them. Each keeps its
  // number and its page while others are gone.
  void SetTabs(const std::vector<int>& shown, int chosen);
  void ShowPage(int index, bool show);
  void OnSelectChangedDef(int index, bool on);

  Found<Toggle> GetToggle(int index);
  Found<Toggle> GetToggle(std::string_view name);
  bool IsOn(int index);
  bool IsOn(std::string_view name);
  std::vector<Toggle*> ActiveToggles();
  std::vector<int> ActiveIndex();  // their places among their neighbours in the tree

 protected:
  void OnAwake() override;
  void OnUpdateHook() override;
  void OnDestroyed() override;

 private:
  std::vector<Weak<Toggle>> FindToggles() const;
  bool IsHiddenTab(const SceneObject& o) const;
  void Setup();
  void Forget();
  void OnToggle(int index, bool on);

  int curSel_ = -1;
  uint32_t seen_ = 0;                    // the changes after which it looked for tabs last
  std::vector<Weak<Toggle>> hidden_;     // by SetTabs
  std::vector<GameCallback> listeners_;  // on the toggles, in their order
};
