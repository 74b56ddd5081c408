#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

void Role::Init() {
  NotBuilt();
  Thing::Init();
}

void Role::OnDispose() {
  NotBuilt();
  Thing::OnDispose();
}

Ref<JsonObject> Role::ConfigRow() {
  NotBuilt();
  return Thing::ConfigRow();
}

std::string Role::DisplayName() {
  NotBuilt();
  return Thing::DisplayName();
}

std::string Role::TitledName() {
  NotBuilt();
  return {};
}

std::string Role::GetRoleName(const std::string& id) {
  NotBuilt();
  return {};
}

Ref<JsonObject> Role::RoleConfig(const std::string& id) {
  NotBuilt();
  return {};
}

RoleKind Role::KindOfRow(const Ref<JsonObject>& row) {
  NotBuilt();
  return RoleKind::Role;
}

RoleSex Role::Sex() {
  NotBuilt();
  return sexOverride;
}

void Role::SetSex(int sex) { NotBuilt(); }

RoleSex Role::SexOf(const std::string& id) {
  NotBuilt();
  return RoleSex::None;
}

void Role::AssignKey() { NotBuilt(); }
