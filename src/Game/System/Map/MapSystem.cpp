#include "Game/System/Map/MapSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(MapSystem, GameSystem)

Found<Map> MapSystem::ShowMap(const std::string& id, bool force, GameCallback onOver) {
  NotBuilt();
  return {};
}

void MapSystem::ShowMap(Map* map) { NotBuilt(); }

void MapSystem::CloseMap(Map* map) { NotBuilt(); }

void MapSystem::OverMap(Map* map) { NotBuilt(); }

void MapSystem::OnFightResult(int winner, Role* role) { NotBuilt(); }

std::string MapSystem::CurrentMapId() {
  NotBuilt();
  return {};
}

bool MapSystem::MapShowing() {
  NotBuilt();
  return {};
}

void MapSystem::BackupMap(Map* map) { NotBuilt(); }

void MapSystem::ClearBackupMap() { NotBuilt(); }

void MapSystem::_Init() {
  GameSystem::_Init();
  Name = "map";
  active = this;
}

void MapSystem::_Start() {
  NotBuilt();
  GameSystem::_Start();
}

void MapSystem::_Over(const std::string& reason) {
  NotBuilt();
  GameSystem::_Over(reason);
}

void MapSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string MapSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void MapSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}
