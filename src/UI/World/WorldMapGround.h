// The land below the places: rivers and the dry bed of one, the lake, mountains and roads, from the table of the world
// map.
#pragma once
#include "Engine/UI/Graphic.h"

class MapMgr;

class WorldMapGround : public Graphic {
 public:
  // Set in the template.
  Color water, dry, stones, ridge, road;
  float riverWidth = 26;

  void Show(const MapMgr& grid);
  void Draw(Painter& painter, const Rect& area) override;

 private:
  struct Stroke {
    std::vector<Vec2> points;
    float width;
    Color color;
    float dash;
  };
  void Add(std::vector<Vec2> points, float width, Color color, float dash = 0);
  void AddMountain(Vec2 foot, int number);

  std::vector<Vec2> lake_;
  std::vector<Stroke> strokes_;  // in the order of drawing
};
