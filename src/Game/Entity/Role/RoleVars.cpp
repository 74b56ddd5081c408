#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

std::string Role::GetVar(const std::string& name) {
  NotBuilt();
  return Thing::GetVar(name);
}

void Role::SetVar(const std::string& name, const std::string& value) {
  NotBuilt();
  Thing::SetVar(name, value);
}
