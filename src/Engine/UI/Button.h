/*
 * A Selectable that also asks for clicks and reports them through onClick.
 */
#pragma once
#include "Engine/UI/Selectable.h"

class Button : public Selectable {
 public:
  BoundEvent onClick;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
};
