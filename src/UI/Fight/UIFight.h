// "Fights": everybody who waits for one. A page is there while it has somebody to show. The parameter is the page.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class TabCtrl;
class TextCtrl;

class UIFight : public UIWindow {
 public:
  void OnShow() override;

 private:
  friend struct MembersOf<UIFight>;
  enum Page { Power, Death, Marriage, Single, Group };

  Weak<TabCtrl> tab;
  Weak<TextCtrl> textPower;
};
