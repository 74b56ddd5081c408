#include "Game/System/Role/RoleSystem.h"

#include "Framework/Common/NotBuilt.h"

Ref<JsonObject> RoleSystem::RandomRoleConfig(int64_t power, const std::string& placeId, Role* like) {
  NotBuilt();
  return {};
}

Ref<JsonObject> RoleSystem::RandomRoleConfig(Role* like, float factor) {
  NotBuilt();
  return {};
}

Found<::Role> RoleSystem::RandomRole(Role* like, float factor) {
  NotBuilt();
  return {};
}

Ref<JsonObject> RoleSystem::CopyRoleData(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

Found<::Role> RoleSystem::CopyRole(const Ref<JsonObject>& row, GameCallback change) {
  NotBuilt();
  return {};
}

std::string RoleSystem::RandomName() {
  NotBuilt();
  return {};
}

std::string RoleSystem::RandomIcon(int sex) {
  NotBuilt();
  return {};
}

void RoleSystem::CheckPlayerPower() { NotBuilt(); }

bool RoleSystem::CanRemoveRole(const Ref<JsonObject>& row, const std::string& tid) {
  NotBuilt();
  return {};
}

void RoleSystem::BuildNamePools() { NotBuilt(); }
