/*
 * Each showing starts a new unscaled countdown of `timeoutSec`, hiding kills it, and one that runs
 * out shows a tip and hides the window.
 */
#include "Framework/System/UI/UILoading.h"

#include "Engine/Scene/Tween.h"
#include "Framework/System/UI/UITip.h"

MEMBERS(UILoading, UIWindow, timeoutSec)

namespace {
constexpr const char* kPatience = "UILoading";
}

void UILoading::OnShow() {
  UIWindow::OnShow();
  Tween::KillId(kPatience);  // it may be shown again while it is showing
  if (timeoutSec > 0) Tween(Owner()).Unscaled().Wait(timeoutSec).Then(this, &UILoading::OnTimeout).Id(kPatience);
}

void UILoading::OnHide() {
  UIWindow::OnHide();
  Tween::KillId(kPatience);
}

void UILoading::OnTimeout() {
  UITip::ShowTip(3905);
  Hide();
}
