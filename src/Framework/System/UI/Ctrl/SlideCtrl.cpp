/*
 * Listens to presses and releases of a PointerEvent put on its own object and turns them into
 * swipes and double taps: OnPress counts the taps and OnRelease measures the way since the press.
 */
#include "Framework/System/UI/Ctrl/SlideCtrl.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/Utility/PointerEvent.h"

MEMBERS(SlideCtrl, BaseCtrl, slideMinDistance2, doubleClickTimeout, onDoubleClick, onSlide, ResetClickCount)

void SlideCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  auto* pointer = Owner()->Add<PointerEvent>();
  pointer->onPointerDown = {this, &SlideCtrl::OnPress};
  pointer->onPointerUp = {this, &SlideCtrl::OnRelease};
}

void SlideCtrl::OnPress(PointerData& data) {
  downPos_ = data.position;
  if (clickCount_++ == 1) {
    onDoubleClick.Invoke();
    CancelCalls("ResetClickCount");
  } else if (!CallWaits("ResetClickCount")) {
    CallLater("ResetClickCount", doubleClickTimeout);
  }
}

void SlideCtrl::OnRelease(PointerData& data) {
  if (clickCount_ > 1) return ResetClickCount();  // the end of a double tap is no swipe
  const Vec2 way = data.position - downPos_;
  // Squares are compared, so no root is needed: with 100, a way of (8, 6) gives 64 + 36 and just
  // counts.
  if (way.x * way.x + way.y * way.y < slideMinDistance2) return;
  const bool sideways = std::abs(way.x) >= std::abs(way.y);
  onSlide.Invoke(
      {sideways ? (way.x >= 0 ? Direction::Right : Direction::Left) : (way.y >= 0 ? Direction::Up : Direction::Down)});
}
