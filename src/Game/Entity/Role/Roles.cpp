#include "Game/Entity/Role/Roles.h"

#include "Framework/Common/NotBuilt.h"

int Roles::GetInt(const Name& key) {
  NotBuilt();
  return Role::GetInt(key);
}
