// The game stands still while this window is open, however it is closed.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class TextCtrl;

class UIPause : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnBtnResume();
  void OnBtnSound();
  void OnBtnReplay();
  void OnBtnHome();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPause>;
  void ShowSound();
  void Replay();

  Weak<TextCtrl> textSound;
};
