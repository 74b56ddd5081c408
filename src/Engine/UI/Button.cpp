/*
 * Turns a click into onClick, after Selectable has had the event and only while the control is
 * Interactable.
 */
#include "Engine/UI/Button.h"

MEMBERS(Button, Selectable, onClick)

uint32_t Button::HandledEvents() const { return Selectable::HandledEvents() | Bit(PointerKind::Click); }

void Button::OnPointerEvent(PointerKind kind, PointerData& data) {
  Selectable::OnPointerEvent(kind, data);
  if (kind == PointerKind::Click && Interactable()) onClick.Invoke();
}
