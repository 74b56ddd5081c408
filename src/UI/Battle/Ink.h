// What a battle draws with a brush: the stroke from one to the other, and the lines that fly off where it lands.
#pragma once
#include "Engine/UI/Graphic.h"

// Points are relative to the pivot of its object.
class BrushStroke : public Graphic {
 public:
  Vec2 from, to;
  void SetReach(float part);  // how far it has come, 0 to 1
  Vec2 At(float part) const;  // on its way
  void Draw(Painter& painter, const Rect& area) override;
  bool TakesTaps() const override { return false; }

 private:
  float reach_ = 0;
};

class Splash : public Graphic {
 public:
  void SetWay(float length);  // that the lines have flown
  void Draw(Painter& painter, const Rect& area) override;
  bool TakesTaps() const override { return false; }

 private:
  float way_ = 0;
};
