// The shared ground behind top windows. It is there as long as anybody holds it.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UIBackground : public UIWindow {
 public:
  static void Display(bool show = true);

 private:
  static inline int holdCount_ = 0;
};
