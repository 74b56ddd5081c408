// The lives that are kept: one may go on, another begin.
#pragma once
#include "Framework/System/UI/UIWindow.h"
#include "Game/Life/GameSmall.h"

class ListCtrl;

class UIRecord : public UIWindow {
 public:
  void OnShow() override;
  void Refresh();

 private:
  friend struct MembersOf<UIRecord>;
  Weak<ListCtrl> list;  // of UIRecordItem, one for each slot, and below them what was put aside
};
