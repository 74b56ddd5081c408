// Base of all controls: can be selected, shows its states, and can be switched off without stopping taps on its
// neighbours.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Graphic.h"

class Box;
class Text;

class Selectable : public Component {
 public:
  bool Interactable() const;  // its own switch and that of the groups above
  void SetInteractable(bool interactable);
  enum class State { Normal, Hovered, Pressed, Selected, Disabled };
  State Now() const { return state_; }

  // They show the state, as far as the theme knows it for their style: a box "button" looks like "button-hovered" and
  // so on.
  Weak<Box> face;  // the one on its own object when none is given
  Weak<Text> label;

  bool byKeys = true;  // the keyboard's selection comes here, as long as the face can show it
  bool twice = true;   // a double click presses it twice

  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  // Brings state and look in line with what decides them.
  void Refresh();

 protected:
  explicit Selectable(int hooks = kNoFrames) : Component(hooks) {}
  void Created() override;
  void SwitchedOn(bool on) override;
  // Runs when the state has changed.
  virtual void ShowState();
  // What else decides the look, before the state: "on" makes "tab-on-hovered".
  virtual std::string Variant() const { return ""; }

 private:
  friend struct MembersOf<Selectable>;
  State Judge() const;
  bool interactable_ = true, hovered_ = false, pressed_ = false;
  State state_ = State::Normal;
};
