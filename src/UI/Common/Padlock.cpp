/*
 * Draws the mark from a bow and a body on a grid of 24 units around the middle of the area, so
 * that it keeps its shape at any size.
 */
#include "UI/Common/Padlock.h"

#include <cmath>
#include <numbers>

#include "Engine/Core/Members.h"

MEMBERS(Padlock, Graphic)

void Padlock::Shut(bool shut) {
  // exchange hands back the former state, so it is only drawn again when something has changed.
  if (std::exchange(shut_, shut) != shut) SceneObject::Redraw();
}

void Padlock::Draw(Painter& painter, const Rect& area) {
  const Color color = Color::Named(shut_ ? "ink" : "quiet").Faded(shut_ ? 1 : 0.6f);
  const Vec2 middle = area.Min() + area.Size() * 0.5f;
  // The shorter side counts: in an area of 48 by 72 a unit is 2, and the bow is 4 thick.
  const float unit = std::min(area.width, area.height) / 24;
  auto at = [&](float x, float y) { return middle + Vec2{x, y} * unit; };
  // The bow; an open one is lifted out on its right.
  constexpr float kBow = 4.5f, kPi = std::numbers::pi_v<float>;
  constexpr int kParts = 8;
  const float lift = shut_ ? 0 : 3;
  std::vector<Vec2> bow{at(-kBow, 0)};
  for (int i = 0; i <= kParts; ++i) {
    // Runs from pi down to 0, so the arc goes from left to right over the top: shut, it passes
    // (-4.5, 4), (0, 8.5) and (4.5, 4).
    const float turn = kPi * (1 - static_cast<float>(i) / kParts);
    bow.push_back(at(kBow * std::cos(turn), 4 + lift + kBow * std::sin(turn)));
  }
  // The body reaches up to 1.5. A shut bow ends below that, at 0, and the body drawn after it
  // covers its feet; an open one stops at 5 and leaves a gap.
  bow.push_back(at(kBow, shut_ ? 0 : 5));
  painter.Line(bow, 2 * unit, color);
  const Vec2 corner = at(-7.5f, -9), size = Vec2{15, 10.5f} * unit;
  painter.Box({corner.x, corner.y, size.x, size.y}, {.fill = color, .radius = 2 * unit});
}
