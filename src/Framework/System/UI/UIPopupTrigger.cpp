#include "Framework/System/UI/UIPopupTrigger.h"

#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/UIPopupTip.h"

MEMBERS(UIPopupTrigger, BaseScript, btnPop, tipContainer, onShow)

void UIPopupTrigger::OnStartHook() {
  BaseScript::OnStartHook();
  if (!btnPop) btnPop = Owner()->Get<ButtonCtrl>();
  if (!btnPop) return;
  handle("down", {this, &UIPopupTrigger::Open}, btnPop.Get());
  handle("up", {this, &UIPopupTrigger::CloseIt}, btnPop.Get());
  handle("cancel", {this, &UIPopupTrigger::CloseIt}, btnPop.Get());
}

void UIPopupTrigger::OnDestroyed() {
  BaseScript::OnDestroyed();
  if (btnPop && btnPop->Down()) ShowDesc(false);
}

bool UIPopupTrigger::ShowDesc() const { return UIPopupTip::IsShowing(); }

void UIPopupTrigger::ShowDesc(bool show) {
  if (!show) return UIPopupTip::Hide();
  if (onShow.TemplateCount()) onShow.Invoke();
  UIPopupTip::Show(desc, tipContainer ? tipContainer.Get() : Owner()->Parent().Get(), Owner());
}
