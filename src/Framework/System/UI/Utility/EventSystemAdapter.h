// Lets a drag begin after the same movement of the hand on every screen.
#pragma once
#include "Framework/App/BaseScript.h"

class EventSystemAdapter : public BaseScript {
 public:
  float inchDragThreshold = 0.04375f;

 protected:
  void OnAwake() override;
};
