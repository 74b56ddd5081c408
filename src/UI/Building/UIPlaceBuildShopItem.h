// One offer of a place's shop: what it sells or looks for, for how much, how many and how long.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class IconCtrl;
class TextCtrl;

class UIPlaceBuildShopItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& child) override;

 private:
  friend struct MembersOf<UIPlaceBuildShopItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, type, num, price, round, dt;
};
