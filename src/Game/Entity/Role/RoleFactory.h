// Makes the object of the right class for a role id. The registry does the rest.
#pragma once
#include "Game/Entity/Role/Role.h"

namespace RoleFactory {
Ref<Role> Create(const std::string& tid);
}
