#include "Game/System/Relation/RelationSystem.h"

#include "Framework/Common/NotBuilt.h"

void RelationSystem::UpdateHostility() { NotBuilt(); }

void RelationSystem::PayUpkeep() { NotBuilt(); }

bool RelationSystem::ClassHostility(RoleFeel* feel, const std::string& classRoleId) {
  NotBuilt();
  return {};
}

bool RelationSystem::RoleRevenge(RoleFeel* feel, const Ref<JsonObject>& row, const std::string& roleId) {
  NotBuilt();
  return {};
}

void RelationSystem::OnRoleBattle(Args& args) { NotBuilt(); }
