// A ground of equal cells. A Grid says how large they are and where they stand, a Tilemap holds a tile for each cell,
// and a tile says what is drawn there.
#pragma once
#include "Engine/Graphics/Texture.h"
#include "Engine/World/MapCell.h"
#include "Engine/World/WorldGraphic.h"

class Grid : public Component {
 public:
  Vec2 cellSize{1, 1};  // before the scale of its object

  Vec2 CellInWorld() const;  // the size with the scale
  Vec3 GetCellCenterLocal(MapCell cell) const;
  Vec3 GetCellCenterWorld(MapCell cell) const;
  Rect CellBox(MapCell cell) const;  // in the world
};

class Tilemap;

// One kind of ground.
class Tile : public Object {
 public:
  // What is drawn on that cell; none: nothing.
  virtual const Sprite* SpriteAt(MapCell cell, const Tilemap& map) const = 0;
};

class Tilemap : public WorldGraphic {
 public:
  Weak<Grid> grid;  // the one on its object or above it

  MapCell Size() const { return size_; }
  void SetSize(MapCell size);  // what lies outside is gone
  void ClearAllTiles();
  void SetTile(MapCell cell, Ref<Tile> tile);  // nothing outside its size
  Found<Tile> GetTile(MapCell cell) const;

  void Draw(Painter& painter, const Sight& sight) override;

 protected:
  void Created() override;

 private:
  bool Has(MapCell c) const { return c.x >= 0 && c.y >= 0 && c.x < size_.x && c.y < size_.y; }
  size_t At(MapCell c) const { return static_cast<size_t>(c.x + c.y * size_.x); }
  MapCell size_;
  std::vector<Ref<Tile>> tiles_;
};
