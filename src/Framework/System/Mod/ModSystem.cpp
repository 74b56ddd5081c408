#include "Framework/System/Mod/ModSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(ModSystem, SystemBase)

bool ModSystem::modHasEnabled() {
  NotBuilt();
  return false;
}
