// The standing errand of a member, which its place pays for every year.
#pragma once
#include "Framework/System/UI/PageBase.h"

class ButtonCtrl;
class Dropdown;
class PlaceMember;
class TextCtrl;

class UIPagePlaceTask : public PageBase {
 public:
  void OnActivate() override;
  void OnTaskChanged();
  void CmdOK();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIPagePlaceTask>;
  void Refresh();
  std::string Chosen() const;

  Weak<Dropdown> dropTask;
  Weak<TextCtrl> textDesc, textCond, textBonus;
  Weak<ButtonCtrl> btnOK;
  Ref<PlaceMember> member;
  std::vector<std::string> taskIds;  // by option, the first is none
};
