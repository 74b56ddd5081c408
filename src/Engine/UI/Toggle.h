// Switches: check boxes by themselves, tabs and choices in a group.
#pragma once
#include "Engine/UI/Selectable.h"

class ToggleGroup;
class Toggle : public Selectable {
 public:
  bool IsOn() const { return isOn_; }
  void SetIsOn(bool on);  // raises the event as a tap does, on a real change only
  void SetSilently(bool on);
  BoundEvent onValueChanged;  // (bool)
  BoundEvent onPressed;       // by the player, also when it is on already and stays so
  Weak<ToggleGroup> group;    // one on switches the others off
  Weak<SceneObject> mark;     // shown while it is on
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  // Another number whenever a toggle of the program came or went.
  static uint32_t Changes() { return changes_; }

 protected:
  void SwitchedOn(bool on) override;
  void ShowState() override;
  std::string Variant() const override { return isOn_ ? "on" : ""; }

 private:
  friend struct MembersOf<Toggle>;
  bool isOn_ = false;
  static inline uint32_t changes_ = 0;
};

// By a tap one toggle of a group is always on, unless the group allows none.
class ToggleGroup : public Component {
 public:
  bool allowSwitchOff = false;
  std::vector<Toggle*> Members() const;
  void Changed(Toggle* toggle);  // switches the others off when it went on
};
