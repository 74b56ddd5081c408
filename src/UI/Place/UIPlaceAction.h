// What a year at a place can be spent on, side by side with what each brings; below, what pays better elsewhere. The
// parameter is the place; without one it is where the player is.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TextCtrl;

class UIPlaceAction : public UIWindow {
 public:
  void OnShow() override;
  const std::string& PlaceId() const { return placeId; }
  void OnBtnElsewhere();

 private:
  friend struct MembersOf<UIPlaceAction>;
  void ShowElsewhere();

  Weak<ListCtrl> list;
  Weak<TextCtrl> textTitle, textMind, textElsewhere;
  Weak<SceneObject> btnElsewhere;
  std::string placeId, elsewhere;  // as the map takes it
};
