#include "Game/System/Fight/FightSystem.h"

#include "Framework/Common/NotBuilt.h"

bool FightSystem::MarryFighted(const std::string& id) {
  NotBuilt();
  return {};
}

void FightSystem::MarryAppoint(bool byPlayer) { NotBuilt(); }

const Rows& FightSystem::MarryData() {
  NotBuilt();
  static Rows none;
  return none;
}
