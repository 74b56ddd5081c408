// Remembrances: what being talked of has brought, and what the next life may begin with for it.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class ListCtrl;
class TabCtrl;
class TextCtrl;

class UISoul : public UIWindow {
 public:
  void OnShow() override;
  void OnTab(int kind);
  void CmdReset();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UISoul>;
  void Refresh();
  void ResetAll();

  Weak<ListCtrl> list;  // of UISoulItem
  Weak<TabCtrl> tab;    // by SoulKind
  Weak<TextCtrl> textNum, textSoul, textSoulOld;
  Weak<SceneObject> reset;
};
