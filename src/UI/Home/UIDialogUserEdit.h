// Who the player is: name, sex and portrait, chosen before the first year.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Dropdown;
class Image;
class InputField;

class UIDialogUserEdit : public UIWindow {
 public:
  Weak<Dropdown> sex;
  Weak<InputField> name;
  Weak<Image> head;

  void OnShow() override;
  void OnHide() override;
  void OnCancel() override {}  // somebody has to live this life
  void OnBtnRandomName();
  void OnBtnRandomIcon();
  void OnBtnNeutral();
  static bool IsDue();    // nobody has said yet who lives the life of now
  static bool HasName();  // all the same: it was handed down, or years have passed
  static bool Nameless() { return IsDue() && !HasName(); }

 protected:
  void OnStartHook() override;

 private:
  void Suggest();
  void PickIcon(int sexIndex);
  void ShowHead();
  void OnNameEdited(const std::string& text);
  std::string iconName;
  double refusedAt = -1;  // a name
};
