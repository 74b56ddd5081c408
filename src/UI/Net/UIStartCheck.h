// Asks the server whether the life that goes on here is the newest that it knows of.
#pragma once
#include "Framework/System/UI/UIWindow.h"

class UIStartCheck : public UIWindow {
 public:
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  void OnStartCheck(bool good);
};
