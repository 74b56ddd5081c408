/*
 * Finds the link of the text at the position of a tap and passes its target to onHrefClick.
 */
#include "Framework/System/UI/Ctrl/LinkTextCtrl.h"

MEMBERS(LinkTextCtrl, BaseCtrl, t, onHrefClick)

void LinkTextCtrl::OnAwake() {
  BaseCtrl::OnAwake();
  if (!t) t = Owner()->Get<Text>();
}

void LinkTextCtrl::OnPointerEvent(PointerKind, PointerData& data) {
  onHrefClick.Invoke({t->LinkTarget(t->LinkAt(data.position))});
}
