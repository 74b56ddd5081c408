#include "Game/Entity/Role/RoleFactory.h"

#include "Framework/Common/NotBuilt.h"

Ref<Role> RoleFactory::Create(const std::string& tid) {
  NotBuilt();
  return {};
}
