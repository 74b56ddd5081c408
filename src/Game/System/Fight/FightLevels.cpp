#include "Game/System/Fight/FightSystem.h"

#include "Framework/Common/NotBuilt.h"

Ref<JsonObject> FightSystem::GetLevelData(const std::string& id) {
  NotBuilt();
  return {};
}

Ids FightSystem::GetLevelRoles(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

int FightSystem::GetLevelNeedMind(const std::string& id) {
  NotBuilt();
  return {};
}

int FightSystem::GetLevelNeedStar(const std::string& id) {
  NotBuilt();
  return {};
}

int FightSystem::GetLevelTimes(const std::string& id) {
  NotBuilt();
  return {};
}

void FightSystem::SetLevelTimes(const std::string& id, int n) { NotBuilt(); }

void FightSystem::FightLevel(const std::string& id, GameCallback callback, bool force) { NotBuilt(); }

void FightSystem::SweepLevel(const std::string& id) { NotBuilt(); }

void FightSystem::OnLevelWin(const std::string& id) { NotBuilt(); }

bool FightSystem::IsLevelWin(const std::string& id) {
  NotBuilt();
  return {};
}

void FightSystem::AddLevelWin(const std::string& id) { NotBuilt(); }

void FightSystem::RemoveLevelWin(const std::string& id) { NotBuilt(); }
