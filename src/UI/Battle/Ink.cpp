/*
 * Draws two brush effects whose progress is set from outside: SetReach and SetWay store a number
 * and ask for a redraw, and Draw builds the whole shape from it again. The stroke is a strip of
 * four-cornered pieces along the curve of At, closed by a round head; the splash is a ring of
 * short lines moving outwards.
 */
#include "UI/Battle/Ink.h"

#include <numbers>

#include "Engine/UI/Theme.h"

MEMBERS(BrushStroke, Graphic)
MEMBERS(Splash, Graphic)

void BrushStroke::SetReach(float part) {
  reach_ = part;
  SceneObject::Redraw();
}

// It rises a little on its way.
Vec2 BrushStroke::At(float part) const {
  // 4 * part * (1 - part) is 0 at both ends and 1 in the middle, so the stroke is 46 above the
  // straight line at 0.5 and 34.5 at 0.25.
  constexpr float kRise = 46;
  const Vec2 straight = from + (to - from) * part;
  return {straight.x, straight.y + 4 * kRise * part * (1 - part)};
}

// Thin where it set out, and broad at its head.
void BrushStroke::Draw(Painter& painter, const Rect& area) {
  constexpr int kPieces = 24;
  constexpr float kThin = 0.6f, kBroad = 15;
  if (reach_ <= 0) return;
  struct Edge {
    Vec2 left, right;
  };
  auto edge = [&](float along) {
    const float part = along * reach_;
    const Vec2 here = At(part), way = At(part + 0.01f) - At(part - 0.01f);
    // Dividing by the length of way makes aside exactly half as long as the stroke is wide; the
    // lower bound avoids a division by zero. The full breadth is reached at two thirds of the way:
    // at reach 1 the head has a half width of 15.6.
    const float half = (kThin + kBroad * along * along * std::min(1.f, 1.5f * reach_)) / std::max(0.01f, way.Length());
    const Vec2 aside{-way.y * half, way.x * half};
    return Edge{here + aside, here - aside};
  };
  const Color ink = Theme::OnPaper(GetColor());
  // Each piece begins well inside the one before it, or one would see through between them.
  for (int i = 1; i <= kPieces; ++i) {
    const Edge first = edge(std::max(0.f, static_cast<float>(i) - 2) / kPieces),
               last = edge(static_cast<float>(i) / kPieces);
    const Vec2 corners[] = {first.left, last.left, last.right, first.right};
    painter.Polygon(corners, ink);
  }
  const Edge end = edge(1);
  Vec2 head[12];
  const Vec2 middle = At(reach_);
  // Half the width at the end, so the head joins the strip without a step.
  const float radius = (end.left - end.right).Length() / 2;
  for (size_t i = 0; i < std::size(head); ++i) {
    const float angle = static_cast<float>(i) * 2 * std::numbers::pi_v<float> / static_cast<float>(std::size(head));
    head[i] = middle + Vec2{std::cos(angle), std::sin(angle)} * radius;
  }
  painter.Polygon(head, ink);
}

void Splash::SetWay(float length) {
  way_ = length;
  SceneObject::Redraw();
}

void Splash::Draw(Painter& painter, const Rect& area) {
  constexpr int kLines = 6;
  constexpr float kStart = 50, kLength = 24, kWidth = 5;
  for (int i = 0; i < kLines; ++i) {
    // The half step puts the lines at 30, 90, 150 degrees and so on.
    const float angle = (0.5f + static_cast<float>(i)) * 2 * std::numbers::pi_v<float> / kLines;
    const Vec2 out{std::cos(angle), std::sin(angle)};
    const Vec2 line[] = {out * (kStart + way_), out * (kStart + way_ + kLength)};
    painter.Line(line, kWidth, Theme::OnPaper(GetColor()));
  }
}
