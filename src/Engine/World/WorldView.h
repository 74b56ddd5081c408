// The part of the interface through which the world is seen and touched. The camera stands over its middle.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Graphic.h"

class WorldView : public Graphic {
 public:
  WorldView() : Graphic(kLateFrame) {}

  BoundEvent onTap;  // with the place in the world

  // Where in the world the pointer is; false when it is elsewhere.
  bool Pointed(Vec2& world) const;

  void Draw(Painter& painter, const Rect& area) override {}
  uint32_t HandledEvents() const override {
    return Bit(PointerKind::Click) | Bit(PointerKind::Enter) | Bit(PointerKind::Exit);
  }
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void SwitchedOn(bool on) override;
  void LateFrame() override;

 private:
  bool under_ = false;  // the pointer
};
