#include "Game/System/Map/Map.h"

#include "Framework/Common/NotBuilt.h"

Map::Map() { NotBuilt(); }

Map::~Map() {}

void Map::OnAwake() { NotBuilt(); }

void Map::Generate(const std::string& id, GameCallback done) { NotBuilt(); }

void Map::Show() { NotBuilt(); }

void Map::Hide() { NotBuilt(); }

void Map::Close() { NotBuilt(); }

void Map::Release() { NotBuilt(); }

std::string Map::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void Map::Deserialize(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }

int Map::GetTile(int x, int y, bool withObjects) {
  NotBuilt();
  return {};
}

void Map::SetTile(int x, int y, int tile, bool draw) { NotBuilt(); }

Map::CellType Map::GetCellType(int x, int y) {
  NotBuilt();
  return {};
}

bool Map::FindTile(int value, MapCell& at, bool withObjects) {
  NotBuilt();
  return {};
}

int Map::GetNeighbours(MapCell at, std::vector<MapCell>& result) {
  NotBuilt();
  return 0;
}

MapCell Map::GetSize() {
  NotBuilt();
  return MapCell();
}

MapCell Map::WorldToCell(Vec3 position) {
  NotBuilt();
  return {};
}

Vec3 Map::CellToWorld(int x, int y) {
  NotBuilt();
  return {};
}

Found<MapObject> Map::GetObject(const std::string& id) {
  NotBuilt();
  return {};
}

Found<MapObject> Map::FindObjectByUid(const std::string& uid) {
  NotBuilt();
  return {};
}

void Map::RemoveObject(const std::string& id) { NotBuilt(); }

int Map::EnemyCount() {
  NotBuilt();
  return {};
}
