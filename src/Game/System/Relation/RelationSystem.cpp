#include "Game/System/Relation/RelationSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(RelationSystem, GameSystem)

Found<RoleRelation> RelationSystem::GetRelation(const std::string& roleId, bool create) {
  NotBuilt();
  return {};
}

int RelationSystem::GetFeel(const std::string& a, const std::string& b, bool scaled) {
  NotBuilt();
  return {};
}

int RelationSystem::GetSpecialRelation(const std::string& a, const std::string& b) {
  NotBuilt();
  return {};
}

bool RelationSystem::IsFriend(const std::string& a, const std::string& b) {
  NotBuilt();
  return {};
}

bool RelationSystem::IsParent(const std::string& a, const std::string& b) {
  NotBuilt();
  return {};
}

bool RelationSystem::IsFriendOf(const std::string& a, const std::string& b) {
  NotBuilt();
  return {};
}

std::vector<Ref<RoleFeel>> RelationSystem::GetFeels(const std::string& toward) {
  NotBuilt();
  return {};
}

std::string RelationSystem::Dump() {
  NotBuilt();
  return {};
}

bool RelationSystem::IsChildInherit(const std::string& a, const std::string& b) {
  NotBuilt();
  return {};
}

void RelationSystem::SetChildInherit(const std::string& a, const std::string& b, bool on) { NotBuilt(); }

void RelationSystem::AddRelationBuffer(const std::string& roleId, const std::string& other, int kind) { NotBuilt(); }

void RelationSystem::RemoveRelationBuffer(const std::string& roleId, const std::string& other, int kind) { NotBuilt(); }

bool RelationSystem::TeamMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::ClassMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::PlayMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::AttackMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::MakeLoveMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::InviteClassMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::PromoteClassMark(const std::string& id) {
  NotBuilt();
  return {};
}

bool RelationSystem::MgrMark(const std::string& id) {
  NotBuilt();
  return {};
}

void RelationSystem::SetMgrMark(const std::string& id, bool on) { NotBuilt(); }

void RelationSystem::_Init() {
  GameSystem::_Init();
  Name = "relation";
  active = this;
}

void RelationSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void RelationSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string RelationSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void RelationSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void RelationSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void RelationSystem::OnRoleRemove(Args& args) { NotBuilt(); }
