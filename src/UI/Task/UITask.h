// What the player has to do, and was asked to do, on a tab each. The parameter is the tab, and perhaps ";" and a task.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TabCtrl;
class TextCtrl;

class UITask : public UIWindow {
 public:
  void OnShow() override;
  void OnTab(int type);

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UITask>;
  void Refresh();
  void RefreshSoon();  // what ends may bring others: once all is settled

  Weak<ListCtrl> list;  // of UITaskItem
  Weak<TabCtrl> tab;
  Weak<TextCtrl> textNum;
  Weak<SceneObject> tip;
};
