#include "Game/System/Fight/FightSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(FightSystem, GameSystem)

const Ids* FightSystem::GetRoleIds(int kind) {
  NotBuilt();
  return nullptr;
}

bool FightSystem::HasFighted(const std::string& id) {
  NotBuilt();
  return {};
}

void FightSystem::SetHasFighted(const std::string& id, bool value) { NotBuilt(); }

bool FightSystem::HasFightedRole(const std::string& id) {
  NotBuilt();
  return {};
}

void FightSystem::SetHasFightedRole(const std::string& id, bool value) { NotBuilt(); }

void FightSystem::OnFightResult(int result, Role* opponent, bool ignored) { NotBuilt(); }

void FightSystem::NextFight(bool announce) { NotBuilt(); }

void FightSystem::_Init() {
  GameSystem::_Init();
  Name = "fight";
  active = this;
}

void FightSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void FightSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string FightSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void FightSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void FightSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void FightSystem::OnRoleRemove(Args& args) { NotBuilt(); }

void FightSystem::OnRoleBattle(Args& args) { NotBuilt(); }
