// The account at the game's server: its name and picture, its id, and its end.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class Dropdown;
class Image;
class InputField;
class TextCtrl;

class UIAccountInfo : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnRandomName();
  void OnBtnRandomIcon();
  void OnBtnPositive();
  void OnBtnNegative() { Hide(); }
  void OnBtnAccRemove();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIAccountInfo>;
  void RandomIconForSex(int sexIndex);
  void OnNameEdited(const std::string& text);
  void ShowHead();
  void SaveInfo(bool anew);  // the life

  Weak<Dropdown> sex;
  Weak<InputField> name, inputDevice, inputDeviceUid;
  Weak<Image> head;
  Weak<TextCtrl> textRid;
  Weak<SceneObject> btnAccRemove;
  std::string icon;
};
