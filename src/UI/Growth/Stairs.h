// The levels of something as stairs: those that were climbed, the next one, and those that still wait for a star. Four
// stairs, say, make a flight, and each flight takes one more star.
#pragma once
#include "Engine/UI/Graphic.h"

class Stairs : public Graphic {
 public:
  Stairs() = default;
  // `open` is the highest level that the present star allows.
  void Show(int level, int open, int top, int flight);
  Vec2 Top(int step) const;  // the middle of its tread, relative to the pivot; steps count from 1
  void Draw(Painter& painter, const Rect& area) override;

 private:
  friend struct MembersOf<Stairs>;
  Rect StepArea(int step, const Rect& area) const;
  int level_ = 0, open_ = 0, top_ = 1, flight_ = 4;
};
