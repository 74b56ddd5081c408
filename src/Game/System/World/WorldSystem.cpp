/*
 * Fills the grid of the country map from the table en_worldmap and answers what lies in a cell or
 * where a place stands. _Init loads once the system is active, and LoadWorldMap fills three
 * stores: tile codes by index, road data by index, and place data by id. The getters only read
 * them.
 */
#include "Game/System/World/WorldSystem.h"

#include "Engine/Core/Log.h"
#include "Game/Common/C.h"
#include "Game/Common/ModUtil.h"

MEMBERS(WorldSystem, GameSystem)

void WorldSystem::_Init() {
  GameSystem::_Init();
  Name = "world";
  active = this;
  LoadWorldMap();
}

// A table that does not fit its own grid loses the cells that lie outside, and says so.
void WorldSystem::LoadWorldMap() {
  size = {};
  tiles.clear();
  tileData.clear();
  objData.Clear();
  auto table = C::Table("en_worldmap");
  if (!table) return;
  constexpr int kLongest = 10000;
  // The size must stand before a cell is added, since IsInside and PosToIndex both read it. With a
  // width of 30, cell (4, 2) gets index 4 + 2 * 30 = 64.
  size = {std::clamp(table->Int("x"), 0, kLongest), std::clamp(table->Int("y"), 0, kLongest)};
  tiles.assign(static_cast<size_t>(size.x) * static_cast<size_t>(size.y), TileType::None);

  auto add = [&](const Value& cell) -> Ref<TileData> {
    auto entry = cell.To<JsonArray>();
    auto data = Make<TileData>();
    if (entry && entry->Size() >= 2) data->pos = {entry->At(0).ToInt(), entry->At(1).ToInt()};
    if (entry && entry->Size() >= 2 && IsInside(data->pos)) return data;
    Log::Error("The world map has no cell {0}", {cell});
    return nullptr;
  };
  if (auto path = table->Array("path"))
    for (const Value& cell : path->items)
      if (auto data = add(cell)) {
        const int index = PosToIndex(data->pos);
        tileData[index] = data;
        tiles[static_cast<size_t>(index)] = TileType::Place;
      }
  if (auto places = table->Object("obj"))
    for (auto [name, cell] : places->Each())
      if (auto data = add(cell)) {
        auto entry = cell.To<JsonArray>();
        data->tid = entry->Size() > 2 ? entry->At(2).ToStr() : "";
        objData[data->tid] = data;
        // Places come after roads, so in a shared cell the code of the place wins. A place
        // numbered 7 gives 107.
        tiles[static_cast<size_t>(PosToIndex(data->pos))] = TileType::Obj + ModUtil::IdNumber(data->tid);
      }
}

int WorldSystem::GetTile(int x, int y) {
  // Outside the map the answer is None, the same as for an empty cell inside.
  return IsInside({x, y}) ? tiles[static_cast<size_t>(PosToIndex({x, y}))] : TileType::None;
}

Found<WorldSystem::TileData> WorldSystem::GetTileData(int x, int y) {
  auto found = tileData.find(PosToIndex({x, y}));
  return found == tileData.end() ? nullptr : found->second.Get();
}

Found<WorldSystem::TileData> WorldSystem::GetObjData(const std::string& placeId) { return objData.Get(placeId).Get(); }
