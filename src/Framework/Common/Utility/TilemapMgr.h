// The ground of a scene: turns places into cells and cells into places, and draws tiles by their numbers.
#pragma once
#include "Engine/World/Tilemap.h"
#include "Framework/App/BaseScript.h"

class TilemapMgr : public BaseScript {
 public:
  // Set in the scene.
  Weak<Grid> grid;                      // the one on its own object
  std::vector<Weak<Tilemap>> tilemaps;  // all below it, in hierarchy order
  std::vector<Ref<Tile>> tiles;         // by number

  MapCell GetCellPosLogic(Vec3 world) const;  // as if the grid stood at the origin
  Vec3 GetCellCenterWorld(MapCell cell) const { return grid->GetCellCenterWorld(cell); }
  Vec3 GetCellCenterLocal(MapCell cell) const { return grid->GetCellCenterLocal(cell); }

  Found<Tilemap> GetTilemap(std::string_view name) const;
  Found<Tilemap> GetTilemap(int index) const { return tilemaps.at(static_cast<size_t>(index)).Get(); }
  int GetTilemapIndex(std::string_view name) const;  // -1: there is none
  void SetTile(int x, int y, int tile, int tilemap);

 protected:
  void OnAwake() override;
};
