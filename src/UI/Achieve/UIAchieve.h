// What was achieved over all lives, by families on a tab each. The parameter is an achievement.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "UI/Common/RewardItem.h"

class ListCtrl;
class TabCtrl;

class UIAchieve : public UIWindow {
 public:
  void OnShow() override;
  void OnTab(int type);
  void CmdReset();
  void OnBtnBook();

 private:
  friend struct MembersOf<UIAchieve>;
  void OnResetConfirmed();

  Weak<ListCtrl> list;
  Weak<TabCtrl> tab;
  Weak<TextCtrl> textNum;
  Weak<SceneObject> goBook;  // the book of events stands beside their achievements
};

class UIAchieveItem : public RewardItem {
 public:
  void OnInit() override;
  void OnSelect(const std::string& name) override;

 private:
  friend struct MembersOf<UIAchieveItem>;
  Weak<SceneObject> bg;
};
