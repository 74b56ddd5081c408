/*
 * Turns a pointer's place or a directional move into a value within bounds, and shows it by moving
 * anchors. Taps and drags go through Follow, moves add a step, and both end in SetValue, which
 * stores the value, shows it and then raises the event. Reading passes through Kept again, so
 * bounds or wholeNumbers that are changed directly count at once.
 */
#include "Engine/UI/Slider.h"

MEMBERS(Slider, Selectable, minValue, maxValue, wholeNumbers, value_, onValueChanged, fill, handle)

float Slider::Kept(float value) const {
  if (wholeNumbers) value = std::round(value);
  // Should the bounds be crossed, minValue wins; std::clamp would be undefined there.
  return std::max(minValue, std::min(value, maxValue));
}

float Slider::Value01() const { return maxValue > minValue ? (GetValue() - minValue) / (maxValue - minValue) : 0; }

void Slider::SetValue(float value) {
  // Compared before value_ is written, because GetValue reads it.
  bool changed = Kept(value) != GetValue();
  value_ = Kept(value);
  ShowState();  // also when only the bounds are new
  if (changed) onValueChanged.Invoke({value_});
}

void Slider::ShowState() {
  Selectable::ShowState();
  float at = Value01();
  if (fill) fill->SetAnchors({0, fill->AnchorMin().y}, {at, fill->AnchorMax().y});
  if (handle) handle->SetAnchors({at, handle->AnchorMin().y}, {at, handle->AnchorMax().y});
}

// The value whose place is nearest to the point.
void Slider::Follow(Vec2 screenPoint) {
  SceneObject* groove = handle ? handle->Parent().Get() : fill ? fill->Parent().Get() : Owner();
  Rect area = groove->Area();
  float at = ((groove->ToWorld().Inverse() * screenPoint).x - area.x) / std::max(area.width, 1.f);
  SetValue(minValue + std::clamp(at, 0.f, 1.f) * (maxValue - minValue));
}

uint32_t Slider::HandledEvents() const {
  return Selectable::HandledEvents() | Bit(PointerKind::Drag) | Bit(PointerKind::Move);
}

void Slider::OnPointerEvent(PointerKind kind, PointerData& data) {
  Selectable::OnPointerEvent(kind, data);
  if (!Interactable()) return;
  if (kind == PointerKind::Down || kind == PointerKind::Drag) Follow(data.position);
  if (kind == PointerKind::Move && data.direction.x != 0) {
    // Whole numbers from 0 to 250 go by round(2.5) = 3, from 0 to 10 by 1; fractions from 0 to 1
    // go by 0.05.
    float step = wholeNumbers ? std::max(1.f, std::round((maxValue - minValue) / 100)) : (maxValue - minValue) / 20;
    SetValue(GetValue() + step * data.direction.x);
    data.used = true;
  }
}
