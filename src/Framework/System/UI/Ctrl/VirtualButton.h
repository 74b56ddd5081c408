// An on-screen button that the input system takes for a real one: a template binds press and release of a control to
// it.
#pragma once
#include "Engine/Scene/Component.h"

class VirtualButton : public Component {
 public:
  // Set in the template.
  std::string name;            // of the button of the input system
  float activateInterval = 0;  // seconds between repeated presses while it is held; 0: just one

  void SetDownState();
  void SetUpState();
  void Activate();

 protected:
  void SwitchedOn(bool on) override;

 private:
  bool down_ = false;
};
