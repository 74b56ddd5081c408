// What can be bought from the makers of the game, a tab for each category of table "pay". Its parameter is the tab.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TabCtrl;

class UIPay : public UIWindow {
 public:
  void OnShow() override;
  void OnTab(int index);

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPay>;
  void Refresh();

  Weak<TabCtrl> tab;
  Weak<ListCtrl> list;
  int currentTab = 0;
};
