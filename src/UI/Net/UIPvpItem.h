// Somebody to have a bout with.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Image;
class TextCtrl;

class UIPvpItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& button) override;

 private:
  friend struct MembersOf<UIPvpItem>;
  Weak<Image> icon;
  Weak<TextCtrl> name, num, rank;
  // Hidden on the player's own row; OnSelect doesn't look at it and makes no such difference.
  Weak<SceneObject> btn;
};
