#include "Game/System/Achieve/AchieveSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(AchieveSystem, GameSystem)

Found<Achieve> AchieveSystem::GetAchieve(const std::string& id) {
  NotBuilt();
  return {};
}

const std::vector<Ref<Achieve>>& AchieveSystem::GetAchieves(int type) {
  NotBuilt();
  static std::vector<Ref<Achieve>> none;
  return none;
}

void AchieveSystem::CountAchieve(Achieve* achieve, int n) { NotBuilt(); }

void AchieveSystem::OnAchieveOver(Achieve* achieve) { NotBuilt(); }

void AchieveSystem::Reset() { NotBuilt(); }

void AchieveSystem::_Init() {
  GameSystem::_Init();
  Name = "achieve";
  active = this;
}

void AchieveSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void AchieveSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string AchieveSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void AchieveSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void AchieveSystem::LoadTables() { NotBuilt(); }

void AchieveSystem::OnRoleSetPower(Args& args) { NotBuilt(); }

void AchieveSystem::OnRoleSetAge(Args& args) { NotBuilt(); }

void AchieveSystem::OnRoleSetThing(Args& args) { NotBuilt(); }

void AchieveSystem::OnPlayerRelation(Args& args) { NotBuilt(); }

void AchieveSystem::OnGameEvent(Args& args) { NotBuilt(); }

void AchieveSystem::OnSaveCurrent() { NotBuilt(); }
