#pragma once
#include "Engine/UI/Selectable.h"

class Slider : public Selectable {
 public:
  float Value01() const;
  float GetValue() const { return Kept(value_); }
  void SetValue(float value);  // raises the event when it really changes
  float minValue = 0, maxValue = 1;
  bool wholeNumbers = false;
  BoundEvent onValueChanged;  // (float)
  // Both lie in the groove along which the handle goes: the fill reaches to the value, the handle stands at it.
  Weak<SceneObject> fill, handle;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  void ShowState() override;

 private:
  friend struct MembersOf<Slider>;
  float Kept(float value) const;
  void Follow(Vec2 screenPoint);
  float value_ = 0;
};
