/*
 * Shows the shared bubble while a button, or else the object itself, is held. A button reports
 * through its down, up and cancel events; without one the pointer events serve, and only if
 * `textId` is set. Both ways end in ShowDesc.
 */
#include "Framework/System/UI/UIPopupTrigger.h"

#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/UIPopupTip.h"

MEMBERS(UIPopupTrigger, BaseScript, btnPop, tipContainer, textId, onShow)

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
  // Destroyed while its button is held, it closes the bubble itself.
  if (btnPop && btnPop->Down()) ShowDesc(false);
}

// Where there is no button to listen to.
uint32_t UIPopupTrigger::HandledEvents() const {
  return textId.empty() || Owner()->Get<ButtonCtrl>() ? 0 : Bit(PointerKind::Down) | Bit(PointerKind::Up);
}

void UIPopupTrigger::OnPointerEvent(PointerKind kind, PointerData&) { ShowDesc(kind == PointerKind::Down); }

bool UIPopupTrigger::ShowDesc() const { return UIPopupTip::IsShowing(); }

void UIPopupTrigger::ShowDesc(bool show) {
  if (!show) return UIPopupTip::Hide();
  // Listeners come after the fixed text, so they can replace `desc` before it is shown.
  if (!textId.empty()) desc = Common::GetText(textId);
  if (onShow.TemplateCount()) onShow.Invoke();
  UIPopupTip::Show(desc, tipContainer ? tipContainer.Get() : Owner()->Parent().Get(), Owner());
}
