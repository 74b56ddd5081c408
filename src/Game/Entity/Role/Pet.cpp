#include "Game/Entity/Role/Pet.h"

#include "Framework/Common/NotBuilt.h"

int Pet::ActiveEntryCount() {
  NotBuilt();
  return Role::ActiveEntryCount();
}

int Pet::LevelUpCost() {
  NotBuilt();
  return {};
}
