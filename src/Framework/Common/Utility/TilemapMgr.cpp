/*
 * Turns world positions into cells by the grid's scaled cell size, and reaches tilemaps by index
 * or by the name of their object. What the scene leaves unset is looked up on awake.
 */
#include "Framework/Common/Utility/TilemapMgr.h"

MEMBERS(TilemapMgr, BaseScript, grid, tilemaps, tiles)

void TilemapMgr::OnAwake() {
  BaseScript::OnAwake();
  if (!grid) grid = Owner()->Get<Grid>();
  if (tilemaps.empty())
    for (Tilemap* map : Owner()->GetAllBelow<Tilemap>()) tilemaps.push_back(map);
}

MapCell TilemapMgr::GetCellPosLogic(Vec3 world) const {
  const Vec2 cell = grid->cellSize * grid->Owner()->Scale();
  // A cast alone would round towards zero: with cells 1 wide, x = -0.5 belongs to cell -1, not 0.
  return {static_cast<int>(std::floor(world.x / cell.x)), static_cast<int>(std::floor(world.y / cell.y))};
}

Found<Tilemap> TilemapMgr::GetTilemap(std::string_view name) const {
  const int index = GetTilemapIndex(name);
  return index < 0 ? nullptr : GetTilemap(index);
}

int TilemapMgr::GetTilemapIndex(std::string_view name) const {
  for (size_t i = 0; i < tilemaps.size(); ++i)
    if (tilemaps[i] && tilemaps[i]->Owner()->name == name) return static_cast<int>(i);
  return -1;
}

void TilemapMgr::SetTile(int x, int y, int tile, int tilemap) {
  // A number outside either list throws, from at().
  GetTilemap(tilemap)->SetTile({x, y}, tiles.at(static_cast<size_t>(tile)));
}
