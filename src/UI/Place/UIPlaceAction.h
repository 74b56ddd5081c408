// What a year at a place can be spent on, side by side with what each brings. The parameter is the place; without one
// it is where the player is.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;

class UIPlaceAction : public UIWindow {
 public:
  void OnShow() override;
  const std::string& PlaceId() const { return placeId; }

 private:
  friend struct MembersOf<UIPlaceAction>;
  Weak<ListCtrl> list;
  Weak<TextCtrl> textTitle, textMind;
  std::string placeId;
};
