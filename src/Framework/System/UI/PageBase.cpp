/*
 * Turns enabling and disabling into OnActivate and OnDeactivate, which raise their events only if
 * the template has listeners for them.
 */
#include "Framework/System/UI/PageBase.h"

MEMBERS(PageBase, BaseCtrl, onActivate, onDeactivate)

void PageBase::OnEnabledChanged(bool enabled) {
  BaseCtrl::OnEnabledChanged(enabled);
  enabled ? OnActivate() : OnDeactivate();
}

void PageBase::OnActivate() {
  if (onActivate.TemplateCount()) onActivate.Invoke();
}

void PageBase::OnDeactivate() {
  if (onDeactivate.TemplateCount()) onDeactivate.Invoke();
}
