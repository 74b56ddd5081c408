// One of several panels that a window shows in turn. It refreshes itself each time it comes into view: also when its
// window is shown again.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Framework/System/UI/Ctrl/BaseCtrl.h"

class PageBase : public BaseCtrl {
 public:
  BoundEvent onActivate, onDeactivate;  // raised for listeners of the template

  virtual void OnActivate();
  virtual void OnDeactivate();

 protected:
  void OnEnabledChanged(bool enabled) override;
};
