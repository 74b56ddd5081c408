// The "?" in the head of a window: opens the help book at the window's lesson. A window without one has no such button.
#pragma once
#include "Framework/App/BaseScript.h"

class HelpButton : public BaseScript {
 public:
  int lesson = 0;  // set in the template: chapter × 100 + lesson
  void ShowLesson();

 protected:
  void OnAwake() override;
};
