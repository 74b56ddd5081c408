// A product: what it is called, what it brings, and its price on the button.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class TextCtrl;
class ThingGetEntry;

class UIPayItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& button) override;

 private:
  friend struct MembersOf<UIPayItem>;
  void CheckPay();
  std::vector<Ref<ThingGetEntry>> Items() const;

  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, desc, btnName;
  Weak<SceneObject> btnUse;
};
