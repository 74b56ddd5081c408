// A stall that stands for one visit (Market). Whoever leaves is asked first, for it won't be there again.
#pragma once
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/UIWindow.h"

class BuildShopItem;
class IconCtrl;
class ListCtrl;
class TextCtrl;

class UIMarket : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnCancel() override;
  void ShowOffers();  // what is left, and what can be paid by now

 private:
  friend struct MembersOf<UIMarket>;
  Weak<TextCtrl> textTitle, textMoney;
  Weak<ListCtrl> list;
};

// Something that is for sale, or wanted.
class UIMarketItem : public ListCtrlItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UIMarketItem>;
  Weak<IconCtrl> icon;
  Weak<TextCtrl> name, type, num, price, btnName;
  Weak<SceneObject> use;
};
