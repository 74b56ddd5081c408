// A dotted way over the ground.
#pragma once
#include "Engine/World/WorldGraphic.h"

class Trail : public WorldGraphic {
 public:
  Trail() { order = 10; }

  Color color;
  float dot = 5, gap = 10;  // interface pixels

  void Show(std::vector<Vec2> points);  // in the world; none: nothing
  const std::vector<Vec2>& Points() const { return points_; }
  void Draw(Painter& painter, const Sight& sight) override;

 private:
  std::vector<Vec2> points_;
};
