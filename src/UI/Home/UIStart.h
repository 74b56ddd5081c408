// A title for games that are played for a score.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UIStart : public UIWindow {
 public:
  void OnShow() override;
  void OnHide() override;
  void OnBtnSound();
  void OnBtnRank();
  void OnBtnGame();
  void OnBtnAsk();
  void OnBtnNoAds();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIStart>;
  Weak<SceneObject> imageSoundDisable;  // shown while all is silent
  Weak<SceneObject> hiObject;           // the best scores, in its texts "0" and "1"
};
