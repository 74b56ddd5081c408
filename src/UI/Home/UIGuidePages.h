// A guide of several pages. Opened by itself it can be leafed through; with the number of a page it shows that one, and
// a running game stands still meanwhile.
#pragma once
#include "Framework/App/BaseScript.h"
#include "Framework/System/UI/UIWindow.h"

class PageCtrl;
class TabCtrl;
class TextCtrl;

// One of its pages, named by its number. "End" is what its last word calls.
class UIGuidePage : public BaseScript {
 public:
  void Activate(bool on);
  void End();

 protected:
  void OnStartHook() override;

 private:
  friend struct MembersOf<UIGuidePage>;
  Weak<TextCtrl> textTitle;
  bool ended = false;  // told once each time it is shown
};

class UIGuidePages : public UIWindow {
 public:
  UIGuidePages() { UseFrames(kFrame); }
  static bool Guiding() { return guiding; }

  void OnShow() override;
  void OnHide() override;

 protected:
  void OnAwake() override;
  void OnUpdateHook() override;

 private:
  friend struct MembersOf<UIGuidePages>;
  void OnPage(int index);
  void ActivatePage(int index, bool on);
  void HandleGuideEnd(int page);
  void StopPulse();

  Weak<PageCtrl> pageCtrl;
  Weak<SceneObject> btnSkip, btnHide;  // for who was led here; for who leafs through
  int currentPage = -1;
  bool pauses = false;
  static inline bool guiding = false;
};
