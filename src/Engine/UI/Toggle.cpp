/*
 * Keeps a state of on or off, by itself or as one choice in a group. SetIsOn stores and shows the
 * state, lets the group switch the others off, and raises its own event last, so the events of the
 * others come before it.
 */
#include "Engine/UI/Toggle.h"

MEMBERS(Toggle, Selectable, isOn_, onValueChanged, onPressed, group, mark)
MEMBERS(ToggleGroup, Component, allowSwitchOff)

void Toggle::SetIsOn(bool on) {
  if (on == isOn_) return;
  SetSilently(on);
  if (group) group->Changed(this);
  onValueChanged.Invoke({on});
}

void Toggle::SetSilently(bool on) {
  isOn_ = on;
  ShowState();
}

void Toggle::SwitchedOn(bool on) {
  Selectable::SwitchedOn(on);
  ++changes_;
}

void Toggle::ShowState() {
  if (mark) mark->SetActive(isOn_);
  Selectable::ShowState();
}

uint32_t Toggle::HandledEvents() const { return Selectable::HandledEvents() | Bit(PointerKind::Click); }

void Toggle::OnPointerEvent(PointerKind kind, PointerData& data) {
  Selectable::OnPointerEvent(kind, data);
  if (kind != PointerKind::Click || !Interactable()) return;
  if (!isOn_ || !group || group->allowSwitchOff) SetIsOn(!isOn_);
  onPressed.Invoke({});
}

std::vector<Toggle*> ToggleGroup::Members() const {
  // A toggle points to its group and the group keeps no list, so each call searches the whole
  // tree.
  auto members = Owner()->Root()->GetAllBelow<Toggle>(true);
  std::erase_if(members, [&](Toggle* t) { return t->group != this; });
  return members;
}

void ToggleGroup::Changed(Toggle* toggle) {
  // Ends the recursion: each toggle switched off below comes back here through SetIsOn.
  if (!toggle->IsOn()) return;
  for (Toggle* other : Members())  // alive until the end of the frame, whatever the handlers do
    if (other != toggle) other->SetIsOn(false);
}
