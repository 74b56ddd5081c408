// The passages of breath as one ring round the body: pieces of it between points, as far as each is open, warm ones and
// cool ones.
#pragma once
#include "Engine/UI/Graphic.h"

class BreathRing : public Graphic {
 public:
  struct Stretch {
    std::vector<int> points;  // that it passes, from 1
    bool warm = true, chosen = false;
    float open = 0;  // share
  };
  BreathRing() = default;
  void Show(std::vector<Stretch> stretches);
  void SetGlow(float glow);  // of the chosen one: 0 is dark, 1 burns in full
  void Draw(Painter& painter, const Rect& area) override;

 private:
  friend struct MembersOf<BreathRing>;
  static Vec2 PointAt(const Rect& area, float point);
  void DrawStretch(Painter& painter, const Rect& area, const Stretch& stretch) const;

  std::vector<Stretch> stretches_;
  float glow_ = 1;
};
