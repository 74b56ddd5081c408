#include "Game/System/World/WorldSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(WorldSystem, GameSystem)

int WorldSystem::GetTile(int x, int y) {
  NotBuilt();
  return {};
}

Found<WorldSystem::TileData> WorldSystem::GetTileData(int x, int y) {
  NotBuilt();
  return {};
}

Found<WorldSystem::TileData> WorldSystem::GetObjData(const std::string& placeId) {
  NotBuilt();
  return {};
}

void WorldSystem::_Init() {
  GameSystem::_Init();
  Name = "world";
  active = this;
}

void WorldSystem::LoadWorldMap() { NotBuilt(); }
