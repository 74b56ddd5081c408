/*
 * Draws stretches of points along a wavy closed ring, each filled as far as it is open. Show
 * replaces the stretches and SetGlow changes only the strength of the chosen one; both ask for a
 * redraw. Draw then turns points into positions through PointAt, laying the lines first and the
 * discs over them.
 */
#include "UI/Growth/BreathRing.h"

#include <numbers>

#include "Engine/Core/Members.h"

MEMBERS(BreathRing, Graphic)

namespace {
constexpr int kPoints = 24;  // on the whole ring, like the hours of a day, the first one at the bottom
constexpr Color kShut = Color::Of(0xd4c6a8), kWarm = Color::Of(0xa5372c), kCool = Color::Of(0x3f5d57),
                kPoint = Color::Of(0xf6efdf), kLine = Color::Of(0xb9a988);

void Disc(Painter& painter, Vec2 middle, float radius, Color color, Color line) {
  painter.Box({middle.x - radius, middle.y - radius, 2 * radius, 2 * radius},
              {.fill = color, .radius = radius, .line = 1.5f, .lineColor = line});
}
}  // namespace

// The glow goes back to full here, so a caller that wants another value has to call SetGlow after
// Show.
void BreathRing::Show(std::vector<Stretch> stretches) {
  stretches_ = std::move(stretches);
  glow_ = 1;
  SceneObject::Redraw();
}

void BreathRing::SetGlow(float glow) {
  glow_ = glow;
  SceneObject::Redraw();
}

// In and out, as breath goes.
Vec2 BreathRing::PointAt(const Rect& area, float point) {
  constexpr float kTurn = 2 * std::numbers::pi_v<float>, kWave = 0.07f;
  // Point 1 lies at -90 degrees and each further point is 15 degrees on, so point 7 lies at -180.
  // Fractions and numbers past 24 work too, since the angle simply carries on round.
  const float angle = -kTurn / 4 - kTurn * (point - 1) / kPoints;
  // The wave repeats every 45 degrees, that is every three points, and moves the reach between
  // 0.83 and 0.97 of half the area.
  const float reach = 0.9f + kWave * std::cos(angle * 8);
  return area.Center() + Vec2{std::cos(angle), std::sin(angle)} * area.Size() * (reach / 2);
}

// Each piece bends the short way from one point to the next.
void BreathRing::DrawStretch(Painter& painter, const Rect& area, const Stretch& stretch) const {
  constexpr int kPieces = 8;
  std::vector<Vec2> way;
  for (size_t i = 0; i + 1 < stretch.points.size(); ++i) {
    const float from = static_cast<float>(stretch.points[i]);
    float by = static_cast<float>(stretch.points[i + 1]) - from;
    // A step of more than half the ring is turned the other way: from 23 to 2 is -21, which
    // becomes +3, so the line runs to 26, the same place as 2.
    if (std::abs(by) > kPoints / 2) by -= std::copysign(static_cast<float>(kPoints), by);
    // After the first leg piece 0 is skipped, because it is the end of the leg before. Three
    // points thus give 9 + 8 = 17 positions.
    for (int piece = i ? 1 : 0; piece <= kPieces; ++piece)
      way.push_back(PointAt(area, from + by * static_cast<float>(piece) / kPieces));
  }
  if (way.size() < 2) return;
  const Color color = stretch.warm ? kWarm : kCool;
  painter.Line(way, stretch.chosen ? 8 : 4, stretch.chosen ? color.Faded(0.25f) : kShut);
  // The share is of the legs between positions: with 9 positions, 0.5 keeps 1 + 4 = 5. It has to
  // stay within 0 to 1, since a larger one would lengthen the way instead of cutting it.
  const size_t open = 1 + static_cast<size_t>(std::round(stretch.open * static_cast<float>(way.size() - 1)));
  if (open < 2) return;
  way.resize(open);
  painter.Line(way, stretch.chosen ? 5 : 4, stretch.chosen ? color.Faded(glow_) : color);
}

void BreathRing::Draw(Painter& painter, const Rect& area) {
  // Two passes put the chosen stretches on top where lines cross or share points.
  for (bool chosen : {false, true})
    for (auto& stretch : stretches_)
      if (stretch.chosen == chosen) DrawStretch(painter, area, stretch);
  for (auto& stretch : stretches_)
    for (int point : stretch.points)
      Disc(painter, PointAt(area, static_cast<float>(point)), stretch.chosen ? 6 : 4,
           stretch.open >= 1 ? (stretch.warm ? kWarm : kCool) : kPoint, stretch.chosen ? kWarm : kLine);
}
