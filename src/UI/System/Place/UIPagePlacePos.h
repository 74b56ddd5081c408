// The post of somebody whom the player leads: giving another one, and sending them away.
#pragma once
#include <map>

#include "Framework/System/UI/PageBase.h"

class ButtonCtrl;
class Dropdown;
class PlaceMember;
class TextCtrl;

class UIPagePlacePos : public PageBase {
 public:
  void OnActivate() override;

  // For the buttons of the template.
  void OnBtnModify();
  void OnBtnCalc();  // the best post that they are good enough for
  void OnBtnLeave();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIPagePlacePos>;
  void Refresh();
  void Choose(int code);
  int ChosenCode() const;
  void OnPosChanged();
  void Expel();

  Weak<Dropdown> dropPos;
  Weak<TextCtrl> textCond, textGet, textPay, textTold;
  Weak<ButtonCtrl> btnOK;
  Ref<PlaceMember> member;
  std::map<int, std::string> posNames;  // by code
};
