// The post of somebody whom the player leads: giving another one, and sending them away.
#pragma once
#include <map>

#include "UI/Place/MemberPage.h"

class ButtonCtrl;
class Dropdown;
class TextCtrl;

class UIPagePlacePos : public MemberPage {
 public:
  // For the buttons of the template.
  void OnBtnModify();
  void OnBtnCalc();  // the best post that they are good enough for
  void OnBtnLeave();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIPagePlacePos>;
  void Refresh() override;
  void Choose(int code);
  int ChosenCode() const;
  void OnPosChanged();
  void Expel();

  Weak<Dropdown> dropPos;
  Weak<TextCtrl> textCond, textGet, textPay, textTold;
  Weak<ButtonCtrl> btnOK;
  std::map<int, std::string> posNames;  // by code
};
