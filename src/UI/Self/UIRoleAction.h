// Breath in a fight: how much of it goes into each blow, and turning some into stamina.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Box;
class ButtonCtrl;
class InputField;
class TextCtrl;

class UIRoleAction : public UIWindow {
 public:
  void OnShow() override;
  void CmdRelax();
  void CmdMaxAdd();
  void OnFpAddEdited(const std::string& text);

 private:
  friend struct MembersOf<UIRoleAction>;
  void Refresh();

  Weak<TextCtrl> textFp, textSp, textFpAdd;
  Weak<Box> progFp, progSp;
  Weak<InputField> inputFpAdd;
};
