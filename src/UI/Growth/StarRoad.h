// A mountain road by night, with a lamp for every star: those that burn, the next one, and those that still wait.
#pragma once
#include "Engine/UI/Graphic.h"

class StarRoad : public Graphic {
 public:
  StarRoad() = default;
  void Show(int lit, int lamps);
  void SetGlow(float glow);  // of the newest lamp: 0 is dark, 1 burns in full

  // Relative to the pivot: where the name of a lamp stands, counted from 1, and where one stands who has lit so many.
  // It is above the lamp, and below the last two, which have the moon behind them.
  Vec2 ByLamp(int lamp) const;
  Vec2 Traveller() const;
  void Draw(Painter& painter, const Rect& area) override;

 private:
  friend struct MembersOf<StarRoad>;
  float Share(float lamp) const { return lamp / static_cast<float>(lamps_); }
  void DrawCountry(Painter& painter, const Rect& area) const;
  void DrawLamp(Painter& painter, Vec2 foot, int lamp) const;

  int lit_ = 0, lamps_ = 10;
  float glow_ = 1;
};
