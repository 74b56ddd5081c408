/*
 * Keeps tiles in rows and draws those in sight, each into the box that a grid gives its cell. The
 * grid takes place and scale from its object, so moving that object moves the map. Tiles are
 * stored row by row, and cells outside the size are ignored when set and empty when asked for.
 */
#include "Engine/World/Tilemap.h"

MEMBERS(Grid, Component, cellSize)
MEMBERS(Tile, Object)
MEMBERS(Tilemap, WorldGraphic, grid)

namespace {
Vec2 Middle(MapCell cell, Vec2 size) {
  // Cell (0, 0) begins at the grid's own place, not around it: with a size of 1 the middle of cell
  // (2, 0) is at (2.5, 0.5).
  return Vec2{static_cast<float>(cell.x) + 0.5f, static_cast<float>(cell.y) + 0.5f} * size;
}
}  // namespace

Vec2 Grid::CellInWorld() const {
  const Placement place = Owner()->ToWorld();
  return cellSize * Vec2{place.a, place.d};
}

Vec3 Grid::GetCellCenterLocal(MapCell cell) const { return Middle(cell, cellSize); }

Vec3 Grid::GetCellCenterWorld(MapCell cell) const { return Owner()->ToWorld() * Middle(cell, cellSize); }

Rect Grid::CellBox(MapCell cell) const {
  const Vec2 size = CellInWorld(), middle = GetCellCenterWorld(cell);
  return {middle.x - size.x / 2, middle.y - size.y / 2, size.x, size.y};
}

void Tilemap::Created() {
  if (!grid) grid = Owner()->GetAbove<Grid>();
}

void Tilemap::SetSize(MapCell size) {
  if (size == size_) return;
  std::vector<Ref<Tile>> tiles(static_cast<size_t>(std::max(0, size.x) * std::max(0, size.y)));
  // Keeps the tiles that both sizes have. With 5 columns cell (1, 2) goes to 1 + 2 * 5 = 11. The
  // old size_ bounds the loops, so it may change only afterwards.
  for (int y = 0; y < std::min(size.y, size_.y); ++y)
    for (int x = 0; x < std::min(size.x, size_.x); ++x)
      tiles[static_cast<size_t>(x + y * size.x)] = std::move(tiles_[At({x, y})]);
  tiles_ = std::move(tiles);
  size_ = size;
  SceneObject::Redraw();
}

void Tilemap::ClearAllTiles() {
  for (auto& tile : tiles_) tile = nullptr;
  SceneObject::Redraw();
}

void Tilemap::SetTile(MapCell cell, Ref<Tile> tile) {
  if (!Has(cell)) return;
  tiles_[At(cell)] = std::move(tile);
  SceneObject::Redraw();
}

Found<Tile> Tilemap::GetTile(MapCell cell) const { return Has(cell) ? tiles_[At(cell)].Get() : nullptr; }

void Tilemap::Draw(Painter& painter, const Sight& sight) {
  if (!grid) return;
  const Rect first = grid->CellBox({0, 0}), seen = sight.Visible();
  auto cell = [](float at, float side, int end) {
    // Limited before the cast, as a float too large for an int would be undefined. With 10 columns
    // a view right of the map gives from 10 and to 9, one left of it a to of -1, and neither draws
    // anything.
    return static_cast<int>(std::clamp(std::floor(at / side), -1.f, static_cast<float>(end)));
  };
  const MapCell from{std::max(0, cell(seen.x - first.x, first.width, size_.x)),
                     std::max(0, cell(seen.y - first.y, first.height, size_.y))},
      to{std::min(size_.x - 1, cell(seen.Right() - first.x, first.width, size_.x)),
         std::min(size_.y - 1, cell(seen.Top() - first.y, first.height, size_.y))};
  // Goes from the top row down, so where sprites overlap the lower row lies over the one above.
  for (int y = to.y; y >= from.y; --y)
    for (int x = from.x; x <= to.x; ++x) {
      const Tile* tile = tiles_[At({x, y})].Get();
      if (!tile) continue;
      // The tile is told its cell and map, so one tile can look different from place to place.
      const Sprite* sprite = tile->SpriteAt({x, y}, *this);
      if (!sprite) continue;
      const Vec2 shift = Vec2{static_cast<float>(x), static_cast<float>(y)} * first.Size();
      sprite->Draw(painter, sight.OnScreen({first.x + shift.x, first.y + shift.y, first.width, first.height}), {});
    }
}
