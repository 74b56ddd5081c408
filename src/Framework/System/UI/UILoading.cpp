#include "Framework/System/UI/UILoading.h"

#include "Framework/System/UI/UITip.h"

MEMBERS(UILoading, UIWindow, timeoutSec, OnTimeout)

void UILoading::OnShow() {
  UIWindow::OnShow();
  CancelCalls("OnTimeout");  // it may be shown again while it is showing
  if (timeoutSec > 0) CallLater("OnTimeout", timeoutSec);
}

void UILoading::OnHide() {
  UIWindow::OnHide();
  CancelCalls("OnTimeout");
}

void UILoading::OnTimeout() {
  UITip::ShowTip(3905);
  Hide();
}
