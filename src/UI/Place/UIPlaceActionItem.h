// One work on its card: what it is, what it brings, and what it costs on the button that chooses it.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Image;
class PlaceAction;
class TextCtrl;

class UIPlaceActionItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& child) override;

 private:
  friend struct MembersOf<UIPlaceActionItem>;
  Found<PlaceAction> Work() const;
  static void Refuse(PlaceAction& work);

  Weak<Image> icon;
  Weak<TextCtrl> name, desc, num, btnName;
  Weak<SceneObject> use, on;  // the button; the mark of the chosen one
};
