#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

float Role::DropRatio(const std::string& tid, const std::string& suffix) {
  NotBuilt();
  return {};
}

bool Role::RollDrop(const std::string& tid, float factor, const std::string& suffix) {
  NotBuilt();
  return {};
}

bool Role::IsDroppable(Thing* thing) {
  NotBuilt();
  return {};
}

void Role::DropThings(Things& list, Role* killer) { NotBuilt(); }

void Role::DropCarriedThings(Things& list, Role* killer) { NotBuilt(); }

Role::Things Role::PossibleDrops() {
  NotBuilt();
  return {};
}

void Role::AddPossibleCarriedDrops(Things& list) { NotBuilt(); }
