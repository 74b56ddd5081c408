#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

std::string Role::Save(Ref<JsonObject> json) {
  NotBuilt();
  return Thing::Save(json);
}

void Role::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  Thing::Load(text, json);
}

std::string Role::SaveAsThing(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void Role::LoadAsThing(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }

void Role::InitFromConfig() { NotBuilt(); }

bool Role::DiffersFromConfig() {
  NotBuilt();
  return Thing::DiffersFromConfig();
}

Ref<Role> Role::Clone() {
  NotBuilt();
  return {};
}

Found<Role> Role::RoleFrame() {
  NotBuilt();
  return {};
}

void Role::SetRoleFrame(Role* role) { NotBuilt(); }
