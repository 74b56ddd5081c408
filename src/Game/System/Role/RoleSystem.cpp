#include "Game/System/Role/RoleSystem.h"

#include "Framework/Common/NotBuilt.h"
#include "Game/Common/C.h"

MEMBERS(RoleSystem, GameSystem)

Found<Role> RoleSystem::GetRole(const std::string& id) {
  NotBuilt();
  return {};
}

Found<Role> RoleSystem::GetRoleCreated(const std::string& id) {
  NotBuilt();
  return {};
}

Found<Role> RoleSystem::GetRoleTid(const std::string& tid) {
  NotBuilt();
  return {};
}

void RoleSystem::AddRole(Role* role) { NotBuilt(); }

Found<Role> RoleSystem::GetRoleFrame(const std::string& tid) {
  NotBuilt();
  return {};
}

void RoleSystem::RemoveRole(const std::string& id) { NotBuilt(); }

void RoleSystem::RemoveRole(Role* role) { NotBuilt(); }

void RoleSystem::RemoveRoleTid(const std::string& tid) { NotBuilt(); }

bool RoleSystem::IsRoleRemoving(const std::string& id) {
  NotBuilt();
  return {};
}

Ref<JsonObject> RoleSystem::GetRoleData(const std::string& tid) {
  for (auto& row : randomRoleData)
    if (row->Text("id") == tid) return row;
  return C::Table("role", tid);
}

bool RoleSystem::HasRoleData(const std::string& tid) {
  NotBuilt();
  return {};
}

bool RoleSystem::IsRoleRandom(const std::string& tid) {
  NotBuilt();
  return {};
}

const Rows& RoleSystem::AllRoleData() {
  NotBuilt();
  static Rows none;
  return none;
}

Rows RoleSystem::AllHumanData() {
  NotBuilt();
  return {};
}

Rows RoleSystem::FindRoles(const std::function<bool(const Ref<JsonObject>&)>& accepts) {
  NotBuilt();
  return {};
}

Rows RoleSystem::GetPlaceRoles(const std::string& placeId, bool withMasters) {
  NotBuilt();
  return {};
}

Ids RoleSystem::GetRoles(const std::string& id) {
  NotBuilt();
  return {};
}

std::vector<Ref<Role>>& RoleSystem::GetRoles(Place* place, std::vector<Ref<Role>>& list) {
  NotBuilt();
  static std::vector<Ref<Role>> none;
  return none;
}

bool RoleSystem::CheckRoleToClass(const Ref<JsonObject>& row, const std::string& placeId, int minStar, int maxStar) {
  NotBuilt();
  return {};
}

std::vector<Ref<Role>> RoleSystem::GetRolesToClass(Place* place, int count, int minStar, int maxStar) {
  NotBuilt();
  return {};
}

bool RoleSystem::IsInPlayerPlace(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

bool RoleSystem::IsPlayerClose(const std::string& roleId) {
  NotBuilt();
  return {};
}

void RoleSystem::SetRoleNeedSave(const std::string& tid) { NotBuilt(); }

bool RoleSystem::RoleNeedSave(Role* role) {
  NotBuilt();
  return {};
}

std::string RoleSystem::Dump() {
  NotBuilt();
  return {};
}

void RoleSystem::_Init() {
  GameSystem::_Init();
  Name = "role";
  active = this;
}

void RoleSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void RoleSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string RoleSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void RoleSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void RoleSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void RoleSystem::UpdateAllRoleData() { NotBuilt(); }

void RoleSystem::ResetFought() { NotBuilt(); }

Routine RoleSystem::RemoveRoleRoutine() {
  NotBuilt();
  return {};
}

void RoleSystem::_RemoveRole(const std::string& id) { NotBuilt(); }

void RoleSystem::OnRoleSetThing(Args& args) { NotBuilt(); }
