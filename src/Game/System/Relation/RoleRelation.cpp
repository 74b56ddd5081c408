#include "Game/System/Relation/RoleRelation.h"

#include "Framework/Common/NotBuilt.h"

Found<RoleFeel> RoleRelation::GetFeel(const std::string& otherId, bool create) {
  NotBuilt();
  return {};
}

Ids RoleRelation::GetRoleIds(int relation, int feelMin, int feelMax) {
  NotBuilt();
  return {};
}

bool RoleRelation::HasAnyRelation() {
  NotBuilt();
  return {};
}

std::string RoleRelation::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void RoleRelation::Deserialize(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }
