// The game stands still while this window is open, however it is closed.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UIPause : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnBtnResume();
  void OnBtnReplay();
  void OnBtnHome();

 private:
  void Replay();
};
