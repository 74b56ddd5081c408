// The player's own post: what others ask for and pay, seeking one once a year, drawing the pay, and leaving.
#pragma once
#include <map>

#include "UI/Place/MemberPage.h"

class ButtonCtrl;
class Dropdown;
class InputField;
class TextCtrl;
class Toggle;

class UIPagePlacePosSelf : public MemberPage {
 public:
  // For the buttons of the template.
  void OnBtnModify();
  void OnBtnPay();
  void OnBtnPayCalc();
  void OnBtnLeave();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIPagePlacePosSelf>;
  void Refresh() override;
  void UpdatePayButton();
  int ChosenCode() const;  // -1 for none
  void Seek(int code);
  void OnPosChanged();
  void OnPayEndEdit(const std::string& text);
  void OnAutoPayChanged(bool on);

  Weak<Dropdown> dropPos;
  Weak<InputField> inputPay;
  Weak<TextCtrl> textCond, textGet, textContri, textPayContri;
  Weak<ButtonCtrl> btnPay;
  Weak<Toggle> togPay;
  Weak<SceneObject> pay;                // where other wages than the usual are set right
  Weak<SceneObject> btnModify;          // while there is something to ask for
  Weak<SceneObject> btnLeave;           // whoever founded the place stays
  std::map<int, std::string> posNames;  // by code
};
