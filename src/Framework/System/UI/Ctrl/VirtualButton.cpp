/*
 * Passes press and release on to the input system under the button's name, repeating the press
 * while held if an interval is set.
 */
#include "Framework/System/UI/Ctrl/VirtualButton.h"

#include "Engine/UI/EventSystem.h"

MEMBERS(VirtualButton, Component, name, activateInterval, SetDownState, SetUpState, Activate)

void VirtualButton::SetDownState() {
  down_ = true;
  EventSystem::PressButton(name);
  if (activateInterval > 0) CallEvery("Activate", activateInterval, activateInterval);
}

void VirtualButton::SetUpState() {
  down_ = false;
  EventSystem::ReleaseButton(name);
  if (activateInterval > 0) CancelCalls("Activate");
}

void VirtualButton::Activate() {
  EventSystem::ReleaseButton(name);
  EventSystem::PressButton(name);
}

void VirtualButton::SwitchedOn(bool on) {
  // Without this, a button switched off while held would stay pressed.
  if (!on && down_) SetUpState();
}
