// What the player does for a living at the place of this year: the choice holds until another one is made.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ButtonCtrl;
class Dropdown;
class Image;
class PlaceAction;
class TextCtrl;

class UIPlaceAction : public UIWindow {
 public:
  void OnShow() override;
  void CmdType(int index);
  void CmdOK();

 private:
  friend struct MembersOf<UIPlaceAction>;
  void ShowAction();
  Ref<PlaceAction> Chosen() const;

  Weak<Dropdown> drop;
  Weak<Image> icon;
  Weak<TextCtrl> textDesc, textCond, textMaxMind, textNeed, textEffect, textMind;
  Weak<ButtonCtrl> btnOK;
  std::vector<Ref<PlaceAction>> actions;  // in the order of the options
};
