// The level of a scene; whoever needs it finds it here.
#pragma once
#include "Framework/App/BaseScript.h"

class LevelBase : public BaseScript {
 public:
  static inline Weak<LevelBase> active;

 protected:
  void OnAwake() override;
};
