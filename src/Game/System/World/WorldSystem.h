// The map of the country: roads, where a place can be founded, and the places that stand. It is the same in every life.
#pragma once
#include <map>

#include "Engine/World/MapCell.h"
#include "Game/Life/GameSystem.h"

class WorldSystem : public GameSystem {
 public:
  enum TileType : int { None = 0, Place = 1, Obj = 100 };  // Obj and more: a place, by its id
  struct TileData : Object {
    MapCell pos;
    std::string tid;  // "" on a road
  };

  static inline Weak<WorldSystem> active;

  MapCell size;  // in cells
  int GetTile(int x, int y);
  Found<TileData> GetTileData(int x, int y);               // of a road
  Found<TileData> GetObjData(const std::string& placeId);  // of a place
  int PosToIndex(MapCell pos) { return pos.x + pos.y * size.x; }
  bool IsInside(MapCell pos) { return pos.x >= 0 && pos.y >= 0 && pos.x < size.x && pos.y < size.y; }
  const std::map<int, Ref<TileData>>& AllTileData() { return tileData; }
  const OrderedMap<Ref<TileData>>& AllObjData() { return objData; }

  void _Init() override;

 protected:
  void LoadWorldMap();

  std::vector<int> tiles;
  std::map<int, Ref<TileData>> tileData;  // by index
  OrderedMap<Ref<TileData>> objData;      // by place
};
