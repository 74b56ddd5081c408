// Says that something is under way, and gives up when that takes too long.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UILoading : public UIWindow {
 public:
  float timeoutSec = 0;  // 0: it never gives up

  void OnShow() override;
  void OnHide() override;

 private:
  friend struct MembersOf<UILoading>;
  void OnTimeout();
};
