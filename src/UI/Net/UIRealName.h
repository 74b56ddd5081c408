// Asks who the player is, where the law wants to know (AntiAddict::ShowRealName).
#pragma once
#include <optional>

#include "Engine/Drive/Awaited.h"
#include "Framework/System/UI/UIWindow.h"

class Graphic;
class InputField;

class UIRealName : public UIWindow {
 public:
  void OnShow() override;
  void OnCancel() override { CmdHide(); }
  void CmdHide();
  void CmdOK();

 private:
  friend struct MembersOf<UIRealName>;
  void OnAnswer(int result, const std::string& text);
  void Wait(bool on);

  Weak<InputField> inputName, inputID;
  Weak<SceneObject> close;
  std::optional<Awaited> awaited;
};
