/*
 * Chooses the class from the kind that the role id stands for, a plain Role by default, and sets
 * id and type on the new object.
 */
#include "Game/Entity/Role/RoleFactory.h"

#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/Role/Roles.h"

namespace {
Ref<Role> OfKind(RoleKind kind) {
  switch (kind) {
    case RoleKind::Pet: return Make<Pet>();
    case RoleKind::Team: return Make<Roles>();
    default: return Make<Role>();
  }
}
}  // namespace

Ref<Role> RoleFactory::Create(const std::string& tid) {
  auto role = OfKind(Role::KindOfId(tid));
  role->tid = tid;
  role->type = ThingType::Role;
  return role;
}
