// Something that can be built: what it costs, the ground it takes, and how many there may be. Paler, with the reason,
// while there is no room for it.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Box;
class Image;
class TextCtrl;

class UIPlaceBuildOffer : public ListCtrlItem {
 public:
  void OnInit() override;

 private:
  friend struct MembersOf<UIPlaceBuildOffer>;
  Weak<Image> icon;
  Weak<TextCtrl> name, price, textGround, count, why;
  Weak<SceneObject> card, locked;
};
