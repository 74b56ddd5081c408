/*
 * Draws a polyline of world points as dots spaced evenly on the screen, whatever the length of its
 * segments.
 */
#include "Engine/World/Trail.h"

MEMBERS(Trail, WorldGraphic, color, dot, gap)

void Trail::Show(std::vector<Vec2> points) {
  if (points == points_) return;
  points_ = std::move(points);
  SceneObject::Redraw();
}

void Trail::Draw(Painter& painter, const Sight& sight) {
  const BoxStyle style{.fill = color, .radius = dot / 2};
  float next = 0;  // to the next dot
  for (size_t i = 0; i + 1 < points_.size(); ++i) {
    const Vec2 from = sight.OnScreen(points_[i]), way = sight.OnScreen(points_[i + 1]) - from;
    const float length = way.Length();
    // The rest of a gap carries over corners: with dot 5 and gap 10, a 40 pixel segment gets dots
    // at 0, 15 and 30, and the following one starts at 45 - 40 = 5. A segment of no length draws
    // nothing, so the division is never by zero.
    for (; next < length; next += dot + gap) {
      const Vec2 at = from + way * (next / length);
      painter.Box({at.x - dot / 2, at.y - dot / 2, dot, dot}, style);
    }
    next -= length;
  }
}
