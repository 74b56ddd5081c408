// A letter: what it says, what it brings, and how long it is kept.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Image;
class TextCtrl;

class UIEmailItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& button) override;

 private:
  friend struct MembersOf<UIEmailItem>;
  Weak<Image> icon;
  Weak<TextCtrl> name, desc, gifts, num, textCount;
  Weak<SceneObject> on, use;
};
