// The shop: what is on its shelves and what it looks for, new goods for a fee, and selling what lies in the stores.
#pragma once
#include "UI/Building/UIPageBuildBase.h"

class BuildShopItem;
class ListCtrl;
class TextCtrl;

class UIPageBuildShop : public UIPageBuildBase {
 public:
  void Refresh() override;
  void Trade(Ref<BuildShopItem> offer);  // asks how many

  // For the buttons of the template.
  void OnBtnSell();
  void OnBtnHelp();

 protected:
  std::string Head() override;

 private:
  friend struct MembersOf<UIPageBuildShop>;
  void ShowOffers();
  void OnBtnRestock();
  void Sell();

  Weak<ListCtrl> list;
};
