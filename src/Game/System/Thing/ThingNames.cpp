#include "Game/System/Thing/ThingSystem.h"

#include "Framework/Common/NotBuilt.h"

std::string ThingSystem::RandomName(int subKind) {
  NotBuilt();
  return {};
}

std::string ThingSystem::RandomIcon(int subKind) {
  NotBuilt();
  return {};
}
