// The page "Records" of UIGame: the best life so far, and the ways to what outlasts a life.
#pragma once
#include "Framework/System/UI/PageBase.h"

class TextCtrl;

class UIPageSystem : public PageBase {
 public:
  void OnActivate() override;
  void OnBtnShop();
  void OnBtnRankTop();
  void OnBtnSoul();
  void OnBtnMap();
  void OnBtnAchieve();
  void OnBtnSet();
  void OnBtnRestart();

 protected:
  void OnAwake() override;

 private:
  friend struct MembersOf<UIPageSystem>;
  void ShowBest();
  void ShowMentions();
  void LeaveForNow();
  void Restart();

  Weak<TextCtrl> textBest, textFigures, textSoul;
  Weak<SceneObject> tabs;  // there are others only with a server
};
