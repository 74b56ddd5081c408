// The standing errand of a member, which its place pays for every year.
#pragma once
#include "UI/Place/MemberPage.h"

class ButtonCtrl;
class Dropdown;
class TextCtrl;

class UIPagePlaceTask : public MemberPage {
 public:
  void OnTaskChanged();
  void CmdOK();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIPagePlaceTask>;
  void Refresh() override;
  std::string Chosen() const;

  Weak<Dropdown> dropTask;
  Weak<TextCtrl> textDesc, textCond, textBonus;
  Weak<ButtonCtrl> btnOK;
  std::vector<std::string> taskIds;  // by option, the first is none
};
