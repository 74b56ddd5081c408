// Asks what a place that the player founds is to be called and to have; who opened it makes the place.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Dropdown;
class InputField;
class TextCtrl;

class UIPlaceCreate : public UIWindow {
 public:
  void OnShow() override;
  void CmdOK();

 private:
  friend struct MembersOf<UIPlaceCreate>;
  void Fill(Dropdown& drop, const std::vector<std::string>& names);

  Weak<InputField> inputName;
  Weak<Dropdown> dropTalent, dropForbid;  // what newcomers get; the ground that few may enter
  Weak<SceneObject> ground;               // with its label; away while no such ground is known
  Weak<TextCtrl> textCost;
};
