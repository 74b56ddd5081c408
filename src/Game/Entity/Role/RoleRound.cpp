#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

void Role::PreRoundUpdate() { NotBuilt(); }

void Role::PostRoundUpdate() { NotBuilt(); }

void Role::Talk() { NotBuilt(); }

void Role::SetAction(const std::string& key) { NotBuilt(); }

void Role::Relax() { NotBuilt(); }

std::string Role::PoisonWarning() {
  NotBuilt();
  return {};
}
