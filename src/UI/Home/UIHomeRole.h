// A line of the home page: somebody who is here this year, or whom the player is going to fight.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class Role;
class TextCtrl;

class UIHomeRole : public ListCtrlItem {
 public:
  void Show(const Ref<Role>& who, const std::string& date = "");  // of their fight
  Found<Role> Who() const;
  void ShowPower();
  void ShowTie();

 private:
  friend struct MembersOf<UIHomeRole>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, tie, power, when;
  bool fights = false;
};
