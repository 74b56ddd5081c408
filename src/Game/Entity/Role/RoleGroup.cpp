#include "Game/Entity/Role/RoleGroup.h"

#include "Framework/Common/NotBuilt.h"

Ref<RoleGroup> RoleGroup::Create(const std::string& tid, int count) {
  NotBuilt();
  return {};
}

Found<Role> RoleGroup::TemplateRole() {
  NotBuilt();
  return {};
}

std::string RoleGroup::Save(Ref<JsonObject> json) {
  NotBuilt();
  return Role::Save(json);
}

void RoleGroup::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  Role::Load(text, json);
}

float RoleGroup::ActionInterval() {
  NotBuilt();
  return Role::ActionInterval();
}

int RoleGroup::CalcPower() {
  NotBuilt();
  return Role::CalcPower();
}

Ref<Role> RoleGroup::Clone() {
  NotBuilt();
  return Role::Clone();
}

int RoleGroup::PropValue(const Name& key) {
  NotBuilt();
  return Role::PropValue(key);
}

std::string RoleGroup::ClassId() {
  NotBuilt();
  return Role::ClassId();
}
