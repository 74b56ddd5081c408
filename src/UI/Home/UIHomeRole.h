// A line of the home page: somebody who is here this year, or whom the player is going to fight.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class FightAppoint;
class IconCtrl;
class Role;
class TextCtrl;

class UIHomeRole : public ListCtrlItem {
 public:
  void Show(const Ref<Role>& who);
  void ShowFight(FightAppoint& fight);  // with them: when it is, and what it holds back until then
  Found<Role> Who() const;
  void ShowName();
  void ShowPower();
  void ShowTie();

 private:
  friend struct MembersOf<UIHomeRole>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, tie, power, when;
  Weak<SceneObject> go;
  enum class Figures { Form, Power, Effort } figures = Figures::Form;
};
