/*
 * Answers what a cell is and who stands there, finds the way of the player's figure, and takes
 * objects off the floor. Terrain comes from `dungeon`; above it lie `player` and `standing`, an
 * index by cell that Moved keeps for the others, so ObjectAt need not search `objects`. FindWay
 * sets `overStairs` and `wayEnd`, which GetNeighbours reads while the path finder asks it for
 * steps.
 */
#include "Game/System/Map/Map.h"

#include "Engine/Scene/SceneObject.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Utility/TilemapMgr.h"
#include "Game/Common/Events.h"
#include "Game/System/Map/MapObject.h"

namespace {
constexpr MapCell kSteps[] = {{0, -1}, {1, 0}, {0, 1}, {-1, 0}};  // by Direction

MapCell operator+(MapCell a, MapCell b) { return {a.x + b.x, a.y + b.y}; }
}  // namespace

// --- Cells

int Map::GetTile(int x, int y, bool withObjects) {
  // Ids are given out from 100 up, above the terrain codes, so the two kinds of number do not
  // clash.
  auto object = withObjects ? ObjectAt(x, y) : nullptr;
  return object ? ClassExtention::ToInt(object->id) : dungeon->GetTile(x, y);
}

void Map::SetTile(int x, int y, int tile, bool draw) {
  dungeon->SetTile(x, y, tile);
  if (draw && tilemapMgr) tilemapMgr->SetTile(x, y, tile, 0);
}

Map::CellType Map::GetCellType(int x, int y) {
  // Whoever stands on a cell hides its terrain: a role on the stairs makes them Role, not Next.
  if (auto object = ObjectAt(x, y)) switch (object->ObjectType()) {
      case MapObject::Type::Role: return CellType::Role;
      case MapObject::Type::Thing: return CellType::Thing;
      case MapObject::Type::Event: return CellType::Event;
      case MapObject::Type::Object: return CellType::Block;
    }
  switch (dungeon->GetTile(x, y)) {
    case Dungeon::Unused:  // also beyond the edge
    case Dungeon::Wall: return CellType::Block;
    case Dungeon::UpStairs: return CellType::Next;
    case Dungeon::DownStairs: return CellType::Prev;
    default: return CellType::None;
  }
}

bool Map::FindTile(int value, MapCell& at, bool withObjects) {
  for (int y = 0; y < dungeon->height; ++y)
    for (int x = 0; x < dungeon->width; ++x)
      if (GetTile(x, y, withObjects) == value) {
        at = {x, y};
        return true;
      }
  // `at` keeps what the caller put in, and PlanWayBack counts on that.
  return false;
}

MapCell Map::WorldToCell(Vec3 position) { return tilemapMgr->GetCellPosLogic(position); }
Vec3 Map::CellToWorld(int x, int y) { return tilemapMgr ? tilemapMgr->GetCellCenterWorld({x, y}) : Vec3(); }

// --- Ways

int Map::GetNeighbours(MapCell at, std::vector<MapCell>& result) {
  result.clear();
  for (MapCell step : kSteps) {
    const MapCell next = at + step;
    const CellType type = GetCellType(next.x, next.y);
    if (type == CellType::Block || type == CellType::Role) continue;
    const bool stairs = type == CellType::Prev || type == CellType::Next;
    // Things and events may lie on the way, but stairs must be the goal or allowed by FindWay's
    // second round.
    if (!stairs || overStairs || next == wayEnd) result.push_back(next);
  }
  return static_cast<int>(result.size());
}

bool Map::FindWay(MapCell to, std::vector<MapCell>& way) {
  way.clear();
  const CellType type = GetCellType(to.x, to.y);
  if (type == CellType::Block) return false;
  std::vector<MapCell> ends{to}, found;
  // A role's cell is never given as a neighbour, so the search has to end beside it: for a role at
  // (5, 5) at (5, 4), (6, 5), (5, 6) or (4, 5), less those that are blocked or taken.
  if (type == CellType::Role) GetNeighbours(to, ends);  // beside them, on the side that is nearest
  for (bool stairs : {false, true}) {
    overStairs = stairs;
    for (MapCell end : ends) {
      wayEnd = end;
      const bool there = end == player->pos;
      if (there) found.clear();
      if (!there && !pathFinder->FindPath(player->pos, end, found)) continue;
      if (type == CellType::Role) found.push_back(to);
      if (way.empty() || found.size() < way.size()) way = found;
    }
    // Restored before either return, since the next FindWay asks for the cells beside a role
    // before it sets the flag itself.
    overStairs = true;
    if (!way.empty()) return true;
  }
  return false;
}

// --- What stands there

Found<MapObject> Map::GetObject(const std::string& key) { return objects.Get(key).Get(); }

Weak<MapObject>* Map::Standing(MapCell c) {
  // The index alone would not tell: on a floor 10 wide, (-1, 3) gives 29, which is cell (9, 2).
  if (c.x < 0 || c.y < 0 || c.x >= dungeon->width || c.y >= dungeon->height) return nullptr;
  const auto i = static_cast<size_t>(c.x + c.y * dungeon->width);
  return i < standing.size() ? &standing[i] : nullptr;
}

Found<MapObject> Map::ObjectAt(int x, int y) {
  if (player && player->pos == MapCell{x, y}) return player.Get();
  auto* there = Standing({x, y});
  return there ? there->Get() : nullptr;
}

void Map::Moved(MapObject& object, MapCell from) {
  if (object.templateType == PlayerTemplate) return;
  standing.resize(dungeon->tiles.size());
  // Somebody else may have come to `from` by now, and their entry has to stay.
  if (auto* left = Standing(from); left && *left == &object) *left = nullptr;
  if (auto* now = Standing(object.pos)) *now = &object;
}

// Finding out who somebody is may make them, so whoever is known by their row comes first.
Found<MapObject> Map::FindObjectByUid(const std::string& uid) {
  for (auto [key, object] : objects.Each())
    if (object && object->tid == uid) return object.Get();
  for (auto [key, object] : objects.Each())
    if (object && object->Uid() == uid) return object.Get();
  return nullptr;
}

int Map::EnemyCount() {
  int count = 0;
  for (auto [key, object] : objects.Each())
    count += object && object->ObjectType() == MapObject::Type::Role && object->Group() == 1;
  return count;
}

void Map::RemoveObject(const std::string& key) {
  // The exit at the end can close this floor, so it is held until the method returns.
  Ref<Map> keep(this);
  Ref<MapObject> object = objects.Get(key);
  if (!object) return;
  if (auto* there = Standing(object->pos); there && *there == object.Get()) *there = nullptr;
  objects.Remove(key);
  object->OnRemove();
  Common::Emit(Event::MapObjRemove, {object});
  object->Owner()->Destroy();
  // The object has left the list by now, so after the last enemy the count is 0.
  if (object->ObjectType() == MapObject::Type::Role && EnemyCount() == 0) TryExit("kill", false);
}
