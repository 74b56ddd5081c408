// What people call one: ranks that power brings, and honours with conditions of their own, one of which is worn. The
// parameter is the tab.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "UI/Common/RewardItem.h"

class ListCtrl;
class TabCtrl;

class UITitle : public UIWindow {
 public:
  void OnShow() override;
  void CmdTab(int type);

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UITitle>;
  void Refresh();

  Weak<ListCtrl> list;
  Weak<TabCtrl> tab;
  Weak<TextCtrl> textNum;
};

class UITitleItem : public RewardItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UITitleItem>;
  Weak<SceneObject> bg;
};
