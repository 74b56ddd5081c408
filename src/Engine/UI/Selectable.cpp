/*
 * Keeps the state of a control and puts it on its face and label as the name of a look. Pointer
 * events and switches only set flags; Judge derives the state from them, from the groups above and
 * from the EventSystem's selection. Refresh calls ShowState only when that state has changed.
 */
#include "Engine/UI/Selectable.h"

#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"

MEMBERS(Selectable, Component, interactable_, face, label, byKeys, twice)

bool Selectable::Interactable() const {
  if (!interactable_) return false;
  for (SceneObject* o = HasOwner() ? Owner() : nullptr; o; o = o->Parent())
    if (auto group = o->Get<CanvasGroup>(); group && !group->Interactable()) return false;
  return true;
}

void Selectable::SetInteractable(bool interactable) {
  interactable_ = interactable;
  Refresh();
}

Selectable::State Selectable::Judge() const {
  if (!Interactable()) return State::Disabled;
  const bool byKeys = EventSystem::ShowsSelection();  // then a pointer that only rests here doesn't count
  const bool selected = byKeys && EventSystem::Selected() == Owner(), hovered = hovered_ && !byKeys;
  // A press shows only while the pointer is over the control or the keyboard has it selected.
  // Sliding off drops the look, and sliding back restores it.
  if (pressed_ && (hovered || selected)) return State::Pressed;
  return hovered ? State::Hovered : selected ? State::Selected : State::Normal;
}

void Selectable::Refresh() {
  State now = Judge();
  if (now == state_) return;
  state_ = now;
  ShowState();
}

void Selectable::ShowState() {
  // In the order of State, which serves as the index.
  static constexpr const char* kNames[] = {"", "hovered", "pressed", "selected", "disabled"};
  std::string look = Variant(), state = kNames[static_cast<int>(state_)];
  if (!look.empty() && !state.empty()) look += '-';
  look += state;
  if (face) face->SetFace(look);
  if (label) label->SetFace(look);
}

void Selectable::Created() {
  if (!face) face = Owner()->Get<Box>();
}

void Selectable::SwitchedOn(bool on) {
  hovered_ = pressed_ = false;
  if (!on) return;
  // Shown without comparing, since Refresh would skip a control that starts out as Normal.
  state_ = Judge();
  ShowState();
}

uint32_t Selectable::HandledEvents() const {
  return Bit(PointerKind::Enter) | Bit(PointerKind::Exit) | Bit(PointerKind::Down) | Bit(PointerKind::Up) |
         Bit(PointerKind::Select) | Bit(PointerKind::Deselect) | Bit(PointerKind::UpdateSelected);
}

void Selectable::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (kind == PointerKind::Enter || kind == PointerKind::Exit) hovered_ = kind == PointerKind::Enter;
  if (kind == PointerKind::Down || kind == PointerKind::Up) pressed_ = kind == PointerKind::Down;
  // Select and Deselect set no flag here; they only cause Judge to ask the EventSystem anew.
  Refresh();
}
