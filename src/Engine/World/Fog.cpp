/*
 * Covers the cells of a grid by how far they lie from somebody who is followed. Each frame Clear
 * brings the shown clarity of the cells nearer to what Wanted asks for, and marks those that were
 * seen; Draw then paints what is missing. Seen and Reset carry the marks out as text and in again.
 * With nobody to follow, nothing is covered.
 */
#include "Engine/World/Fog.h"

#include "Engine/Core/Clock.h"

MEMBERS(Fog, WorldGraphic, grid, ground, color, clear, reach, memory, seconds)

void Fog::Created() {
  if (!grid) grid = Owner()->GetAbove<Grid>();
}

void Fog::Reset(MapCell size, std::string_view seen) {
  size_ = size;
  const auto cells = static_cast<size_t>(std::max(0, size.x * size.y));
  shown_.assign(cells, 0);
  seen_.assign(cells, false);
  // A shorter text leaves the remaining cells unseen, and what is too long is ignored.
  for (size_t i = 0; i < std::min(cells, seen.size()); ++i) seen_[i] = seen[i] == '1';
  Follow(who_.Get());
}

std::string Fog::Seen() const {
  std::string text(seen_.size(), '0');
  for (size_t i = 0; i < seen_.size(); ++i)
    if (seen_[i]) text[i] = '1';
  return text;
}

void Fog::Follow(SceneObject* who) {
  who_ = who;
  if (!who) return SceneObject::Redraw();
  // A place far off makes the next Clear take the step for a jump, so that all cells get their
  // clarity at once. Without a grid Clear returns early, and this waits until there is one.
  from_ = {-1000, -1000};
  Clear(1);
}

// The time is that for the whole way from 0 to 1: with 0.3 seconds and a frame of 0.03 a cell
// gains at most 0.1. Zero seconds clear at once instead of dividing by zero.
void Fog::Frame() { Clear(seconds > 0 ? Clock::Delta() / seconds : 1); }

Vec2 Fog::ToCells(Vec2 world) const {
  const Rect first = grid->CellBox({0, 0});
  return {(world.x - first.x) / first.width, (world.y - first.y) / first.height};
}

float Fog::Wanted(int x, int y, Vec2 from) const {
  const float distance = (Vec2{static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f} - from).Length();
  if (distance <= clear) return 1;
  // With 3.3, 6 and 0.3, a cell at 4.65 is halfway: 1 - 0.7 * 1.35 / 2.7 = 0.65. At reach it comes
  // down to memory, so there is no edge towards cells seen before.
  if (distance < reach) return 1 - (1 - memory) * (distance - clear) / (reach - clear);
  return seen_[static_cast<size_t>(x + y * size_.x)] ? memory : 0;
}

void Fog::Clear(float most) {
  if (!who_ || !grid || shown_.empty()) return;
  const Vec2 now = ToCells(who_->WorldPosition());
  // Standing still costs nothing once the visited cells have settled.
  if (now == from_ && !clearing_) return;
  // Whoever walks changes only what lies around them.
  const bool all = (now - from_).Length() > 1;
  // Beyond reach the wanted clarity no longer depends on the place, so settled cells outside this
  // square can be left alone. The 3 cells more give those just left behind room to fade to memory.
  const int around = static_cast<int>(reach) + 3, cx = static_cast<int>(now.x), cy = static_cast<int>(now.y);
  from_ = now;
  clearing_ = false;
  for (int y = all ? 0 : std::max(0, cy - around); y < (all ? size_.y : std::min(size_.y, cy + around + 1)); ++y)
    for (int x = all ? 0 : std::max(0, cx - around); x < (all ? size_.x : std::min(size_.x, cx + around + 1)); ++x) {
      const auto i = static_cast<size_t>(x + y * size_.x);
      const float wanted = Wanted(x, y, now);
      if (wanted > memory) seen_[i] = true;
      const float step = all ? 1 : most;
      shown_[i] += std::clamp(wanted - shown_[i], -step, step);
      clearing_ |= shown_[i] != wanted;
    }
  SceneObject::Redraw();
}

float Fog::Clarity(MapCell c) const {
  if (!who_ || !On()) return 1;
  return c.x < 0 || c.y < 0 || c.x >= size_.x || c.y >= size_.y ? 0 : shown_[static_cast<size_t>(c.x + c.y * size_.x)];
}

float Fog::Clarity(Vec2 world) const {
  if (!who_ || !grid) return 1;
  const Vec2 at = ToCells(world);
  // Rounds down, since a cast alone would turn -0.5 into cell 0 instead of -1, which is outside.
  return Clarity(MapCell{static_cast<int>(std::floor(at.x)), static_cast<int>(std::floor(at.y))});
}

void Fog::Draw(Painter& painter, const Sight& sight) {
  if (!who_ || !grid) return;
  const Rect first = grid->CellBox({0, 0}), seen = sight.Visible();
  const Vec2 low = ToCells(seen.Min()), high = ToCells(seen.Max());
  const int left = std::max(0, static_cast<int>(std::floor(low.x))),
            right = std::min(size_.x, static_cast<int>(std::ceil(high.x)));
  auto clear = [&](int x, int y) { return ground && !ground->GetTile({x, y}) ? 1 : Clarity(MapCell{x, y}); };
  for (int y = std::max(0, static_cast<int>(std::floor(low.y)));
       y < std::min(size_.y, static_cast<int>(std::ceil(high.y))); ++y)
    for (int x = left; x < right;) {
      const float clarity = clear(x, y);
      // Neighbours in a row with the same clarity become one box: five cells at 0.3 are a single
      // fill at 0.7. The loop below takes at least this cell, so x moves on.
      const int from = x;
      while (x < right && clear(x, y) == clarity) ++x;
      if (clarity >= 1) continue;
      painter.Fill(sight.OnScreen({first.x + static_cast<float>(from) * first.width,
                                   first.y + static_cast<float>(y) * first.height,
                                   static_cast<float>(x - from) * first.width, first.height}),
                   color.Faded(1 - clarity));
    }
}
