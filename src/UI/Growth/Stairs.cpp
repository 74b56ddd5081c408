/*
 * Draws levels as a row of rising bars, coloured by whether they are climbed, next, allowed or
 * shut. Show stores the numbers that StepArea and Draw work from.
 */
#include "UI/Growth/Stairs.h"

#include "Engine/Core/Members.h"

MEMBERS(Stairs, Graphic)

namespace {
constexpr Color kClimbed = Color::Of(0x8a6d2f), kClimbedToo = Color::Of(0x9b7d3f), kNext = Color::Of(0xd9b9a0),
                kNextLine = Color::Of(0xa5372c), kOpen = Color::Of(0xddd0b2), kShut = Color::Of(0xe8e0c6);
}  // namespace

void Stairs::Show(int level, int open, int top, int flight) {
  level_ = level;
  open_ = open;
  // Both are divisors later, so neither may fall below 1.
  top_ = std::max(1, top);
  flight_ = std::max(1, flight);
  SceneObject::Redraw();
}

Rect Stairs::StepArea(int step, const Rect& area) const {
  constexpr float kLowest = 0.08f;
  const float width = area.width / static_cast<float>(top_);
  // With five stairs, step 1 has share 0 and 0.08 of the height, step 3 has 0.54 and step 5 all of
  // it. A single stair gets full height without a division by zero.
  const float share = top_ > 1 ? static_cast<float>(step - 1) / static_cast<float>(top_ - 1) : 1;
  return {area.x + width * static_cast<float>(step - 1), area.y, width - 1,
          area.height * (kLowest + (1 - kLowest) * share)};
}

// Clamping makes level 0 point at the first stair.
Vec2 Stairs::Top(int step) const {
  const Rect tread = StepArea(std::clamp(step, 1, top_), Owner()->Area());
  return {tread.x + tread.width / 2, tread.Top()};
}

void Stairs::Draw(Painter& painter, const Rect& area) {
  for (int step = 1; step <= top_; ++step) {
    BoxStyle style{.radius = 2};
    // With flights of four, steps 1 to 4 take one shade and 5 to 8 the other.
    const bool oddFlight = (step - 1) / flight_ % 2;
    if (step <= level_)
      style.fill = oddFlight ? kClimbedToo : kClimbed;
    else if (step == level_ + 1 && step <= open_)
      style = {.fill = kNext, .radius = 2, .line = 2, .lineColor = kNextLine};
    else
      style.fill = step <= open_ ? kOpen : kShut;
    painter.Box(StepArea(step, area), style);
  }
}
