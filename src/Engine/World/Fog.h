// Paper that is not painted yet: it covers the cells of a grid that somebody has not come near. What lies close to them
// is clear, what they have seen before shows through faintly.
#pragma once
#include "Engine/World/Tilemap.h"

class Fog : public WorldGraphic {
 public:
  Fog() : WorldGraphic(kFrame) { order = 100; }

  // Set in the scene; distances in cells.
  Weak<Grid> grid;       // the one on its object or above it
  Weak<Tilemap> ground;  // where it has no tile, there is nothing to cover
  Color color;
  float clear = 3.3f, reach = 6;  // all is clear so far; from there it thickens, and beyond nothing new is seen
  float memory = 0.3f;            // how clear it stays where they have been
  float seconds = 0.3f;           // it takes to clear

  // Covers a ground of this size anew; `seen` tells which cells are known already, as Seen() told it.
  void Reset(MapCell size, std::string_view seen = "");
  std::string Seen() const;  // a character for each cell: "1" when it has been seen
  void Follow(SceneObject* who);

  // From 0, covered, to 1. Without somebody to follow everything is clear.
  float Clarity(MapCell cell) const;
  float Clarity(Vec2 world) const;

  void Draw(Painter& painter, const Sight& sight) override;

 protected:
  void Created() override;
  void Frame() override;

 private:
  Vec2 ToCells(Vec2 world) const;
  void Clear(float most);  // brings each cell nearer to what it should be, by so much at most
  float Wanted(int x, int y, Vec2 from) const;

  MapCell size_;
  std::vector<float> shown_;
  std::vector<bool> seen_;
  Weak<SceneObject> who_;
  Vec2 from_;  // where they stood last, in cells
  bool clearing_ = false;
};
