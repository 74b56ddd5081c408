// The mods that the player has installed.
#pragma once
#include "Framework/System/Base/SystemBase.h"

class ModSystem : public SystemBase {
 public:
  static bool modHasEnabled();
  static inline std::string urlTutorial;  // how to make one
};
