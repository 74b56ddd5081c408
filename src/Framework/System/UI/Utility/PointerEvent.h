// Relays: a control puts one on its object and hears through it what the pointer does there, also while the control
// itself is switched off.
#pragma once
#include "Engine/Scene/Component.h"
#include "Framework/System/UI/Utility/PointerCallback.h"

class PointerEvent : public Component {
 public:
  PointerCallback onPointerEnter, onPointerExit, onPointerDown, onPointerUp, onPointerClick;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
};

class PointerClick : public Component {
 public:
  PointerCallback onPointerClick;
  uint32_t HandledEvents() const override { return Bit(PointerKind::Click); }
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
};
