// The window in which a life is played: its pages home, skills, bag, house and system, and the chronicle. Showing it
// begins the life; with the number of a page it turns to that page.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class TabCtrl;

class UIGame : public UIWindow {
 public:
  void OnShow() override;
  void OnBtnPause();
  void OnBtnLife();
  void StartGuide();
  void LookForWindows();  // that the life has come to

 protected:
  void OnAwake() override;
  void OnReplayEvent();
  void OnResumeEvent();
  void OnNextEvent();
  void OnStartEvent();
  void OnMaybeNew();
  void OnPlayerClass(const std::string& place, bool joined);

 private:
  friend struct MembersOf<UIGame>;
  void ShowBar();
  void ShowPast();
  void OnYear();
  void OpenPage(int page);

  Weak<TabCtrl> tab;
  Weak<SceneObject> BtnLife;
};
