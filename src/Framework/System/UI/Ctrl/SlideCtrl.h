// Tells swipes in four directions and double taps on its area.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class SlideCtrl : public BaseCtrl {
 public:
  // Set in the template.
  float slideMinDistance2 = 100;  // the square of the shortest swipe
  float doubleClickTimeout = 0.2f;
  BoundEvent onDoubleClick;
  BoundEvent onSlide;  // (Direction)

  void ResetClickCount() { clickCount_ = 0; }

 protected:
  void OnAwake() override;

 private:
  void OnPress(PointerData& data);
  void OnRelease(PointerData& data);

  Vec2 downPos_;
  int clickCount_ = 0;
};
