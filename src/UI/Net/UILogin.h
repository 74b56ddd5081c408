// Lets the player in at the game's server: with an id and a password, or as somebody new, who gets both and is shown
// them once. With "log in by itself" the window stays out of sight unless that fails; the parameter "show" always shows
// it.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class InputField;
class Toggle;

class UILogin : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnBtnOK();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UILogin>;
  void OnNetLogin(bool in);
  void OnAutoLoginChanged(bool on);
  static std::string RandomPwd();

  Weak<InputField> inputRid, inputPwd;
  Weak<Toggle> toggleAutoLogin;
};
