/*
 * Passes pointer events on to callbacks, which are skipped when unset or when their owner is gone.
 * HandledEvents tells which kinds a relay takes, and OnPointerEvent relies on it.
 */
#include "Framework/System/UI/Utility/PointerEvent.h"

uint32_t PointerEvent::HandledEvents() const {
  return Bit(PointerKind::Enter) | Bit(PointerKind::Exit) | Bit(PointerKind::Down) | Bit(PointerKind::Up) |
         Bit(PointerKind::Click);
}

void PointerEvent::OnPointerEvent(PointerKind kind, PointerData& data) {
  // Click is the last case without a test, so a kind added to HandledEvents needs its own branch
  // here, or it would count as a click.
  const PointerCallback& cb = kind == PointerKind::Enter  ? onPointerEnter
                              : kind == PointerKind::Exit ? onPointerExit
                              : kind == PointerKind::Down ? onPointerDown
                              : kind == PointerKind::Up   ? onPointerUp
                                                          : onPointerClick;
  if (cb) cb(data);
}

void PointerClick::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (onPointerClick) onPointerClick(data);
}
