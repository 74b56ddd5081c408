// The ground of the wood, drawn by code: bare cells, trees, gaps between them, and the ways on and back. Templates name
// them "wood/floor", "wood/tree", "wood/gap", "wood/on" and "wood/back".
#pragma once
#include "Engine/World/Tilemap.h"

// A tile that is nothing but a sprite.
class MyTile : public Tile {
 public:
  Ref<Sprite> spr;
  const Sprite* SpriteAt(MapCell, const Tilemap&) const override { return spr.Get(); }
};
