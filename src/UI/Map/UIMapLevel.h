// "Wanderings": what waits anywhere in the country for whoever goes there, the wood among it. The parameter is the tab.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Common/Constants.h"

class ListCtrl;
class Role;
class TabCtrl;
class TextCtrl;

class UIMapLevel : public UIWindow {
 public:
  // What each tab lists: rows of table "fight".
  static constexpr Constant mapLevelConfig[]{Constant::BreakthroughLevels, Constant::ManualLevels,
                                             Constant::HiddenWeaponLevels, Constant::BladeLevels};

  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIMapLevel>;
  void OnTab(int index);
  void OnEffort(Ref<Object>, Ref<Role> who);

  Weak<ListCtrl> list;
  Weak<TabCtrl> tab;
  Weak<TextCtrl> textMind;
};
