/*
 * Paints a night landscape with a road, on which the first `lit_` of `lamps_` lamps burn. Show
 * sets both counts and SetGlow the brightness of the newest burning lamp; each asks for a redraw,
 * and Draw works from these fields alone. Places are given on a fixed sheet and pass through At
 * into the area at hand, while line widths, radii and lamp sizes are not scaled. ByLamp and
 * Traveller use the same road formula as Draw, so what is set beside the road stays with it at any
 * size. Heights grow upwards.
 */
#include "UI/Growth/StarRoad.h"

#include "Engine/Core/Members.h"

MEMBERS(StarRoad, Graphic)

namespace {
constexpr Color kNight = Color::Of(0x2f2a26), kRidge = Color::Of(0x4a433c), kMoon = Color::Of(0xe8dcc8),
                kWater = Color::Of(0x47524c), kRipple = Color::Of(0x6f8781), kBoat = Color::Of(0xe0d3bb),
                kLamp = Color::Of(0xe6b24f), kPost = Color::Of(0x9a8a6c), kDark = Color::Of(0x6e655a),
                kNext = Color::Of(0xd9786a);

// The land is drawn on a sheet of this size, and stretched to whatever room there is.
constexpr Vec2 kSheet{1000, 392};
// Heights in sheet units, a tenth of the road apart; HeightAt takes the spacing from the number of
// entries, so adding one moves all those between the ends.
constexpr std::array<float, 11> kRoad{80, 120, 142, 144, 142, 154, 182, 220, 252, 268, 270};
constexpr std::array<float, 6> kRiver{40, 30, 30, 52, 58, 46};

// A soft line through heights that stand evenly apart; `share` is how far along.
template <size_t N>
float HeightAt(const std::array<float, N>& heights, float share) {
  // A share of 0.25 on the eleven heights of the road gives place 2.5, so i is 2 and t is 0.5:
  // halfway between 142 and 144.
  const float place = std::clamp(share, 0.0f, 1.0f) * (N - 1);
  // Stopping at N - 2 keeps `c` inside the array: at share 1 the last piece is used with t = 1,
  // which yields exactly the last height.
  const size_t i = std::min(static_cast<size_t>(place), N - 2);
  // The curve needs a neighbour on either side of the piece; at the ends, where there is none, the
  // end height stands in for it.
  const float t = place - static_cast<float>(i), a = heights[i ? i - 1 : 0], b = heights[i], c = heights[i + 1],
              d = heights[std::min(i + 2, N - 1)];
  // A Catmull-Rom curve: it passes through every height and bends smoothly there. With 120, 142,
  // 144, 142 and t = 0.5 it gives 144.5, a little above the straight line's 143.
  return b + t / 2 * (c - a + t * (2 * a - 5 * b + 4 * c - d + t * (3 * b - a - 3 * c + d)));
}

// Width and height are stretched separately, so a shape laid out on the sheet changes its
// proportions with the area.
Vec2 At(const Rect& area, Vec2 place) {
  return area.Min() + area.Size() * Vec2{place.x / kSheet.x, place.y / kSheet.y};
}
// Runs from 63 to 863 across the sheet; the far end is the x of the moon's middle, so the last
// lamp stands before the moon.
Vec2 RoadAt(const Rect& area, float share) { return At(area, {63 + 800 * share, HeightAt(kRoad, share)}); }

void Stroke(Painter& painter, const Rect& area, std::initializer_list<Vec2> places, float width, Color color) {
  std::vector<Vec2> points;
  for (Vec2 place : places) points.push_back(At(area, place));
  painter.Line(points, width, color);
}

// The road between two shares of it.
void DrawRoad(Painter& painter, const Rect& area, float from, float to, float width, Color color, float dash = 0) {
  constexpr int kPieces = 60;
  std::vector<Vec2> points;
  for (int i = 0; i <= kPieces; ++i)
    points.push_back(RoadAt(area, from + (to - from) * static_cast<float>(i) / kPieces));
  // With no lamp lit, or with all of them lit, one of the two stretches that Draw asks for has no
  // length and is left out.
  if (from < to) painter.Line(points, width, color, dash);
}

void Disc(Painter& painter, Vec2 middle, float radius, Color color) {
  painter.Box({middle.x - radius, middle.y - radius, 2 * radius, 2 * radius}, {.fill = color, .radius = radius});
}
}  // namespace

// At least one lamp is kept because Share divides by the count. The glow goes back to full, so a
// fade has to be started after this call, not before.
void StarRoad::Show(int lit, int lamps) {
  lamps_ = std::max(1, lamps);
  lit_ = std::clamp(lit, 0, lamps_);
  glow_ = 1;
  SceneObject::Redraw();
}

void StarRoad::SetGlow(float glow) {
  glow_ = glow;
  SceneObject::Redraw();
}

Vec2 StarRoad::ByLamp(int lamp) const {
  // Of ten lamps, 1 to 8 have the name 70 above the foot, and 9 and 10 have it 48 below.
  const float rise = lamp < lamps_ - 1 ? 70 : -48;
  return RoadAt(Owner()->Area(), Share(static_cast<float>(lamp))) + Vec2{0, rise};
}

Vec2 StarRoad::Traveller() const {
  // Nearly midway to the next lamp, or half a step short of the last when all are lit. With 3 of
  // 10 lit the share is 0.344, with 10 of 10 it is 0.95.
  const float halfway = lit_ < lamps_ ? 0.44f : -0.5f;
  return RoadAt(Owner()->Area(), Share(static_cast<float>(lit_) + halfway));
}

void StarRoad::Draw(Painter& painter, const Rect& area) {
  // The river runs past both sides of the area and is cut off here; the clip has to be popped at
  // the end.
  painter.PushClip(area);
  DrawCountry(painter, area);
  // The road changes its look at the newest burning lamp: with 3 of 10 lit, it is solid up to 0.3
  // and dashed beyond. Lamps come last so that they stand on top of the road.
  const float come = Share(static_cast<float>(lit_));
  DrawRoad(painter, area, come, 1, 3, kDark, 5);
  DrawRoad(painter, area, 0, come, 3, kLamp);
  for (int lamp = 1; lamp <= lamps_; ++lamp) DrawLamp(painter, RoadAt(area, Share(static_cast<float>(lamp))), lamp);
  painter.PopClip();
}

void StarRoad::DrawCountry(Painter& painter, const Rect& area) const {
  constexpr float kCorner = 5;  // above it lies in those of the sheet
  painter.Box(area, {.fill = kNight, .radius = kCorner});
  // Covers all but the top strip, which squares the two lower corners of the rounded box and
  // leaves the upper ones round.
  painter.Fill({area.x, area.y, area.width, area.height - kCorner}, kNight);
  Stroke(painter, area, {{0, 142}, {71, 196}, {111, 170}, {191, 242}, {251, 187}, {301, 216}, {383, 155}}, 2, kRidge);
  Stroke(painter, area, {{560, 202}, {641, 274}, {691, 242}, {771, 322}, {1000, 203}}, 2, kRidge);
  Disc(painter, At(area, {863, 314}), 56, kMoon);

  constexpr int kPieces = 60;
  std::vector<Vec2> river;
  for (int i = 0; i <= kPieces; ++i) {
    const float share = static_cast<float>(i) / kPieces;
    // Goes from -20 to 1020 on a sheet 1000 wide, so the blunt ends of the thick line fall outside
    // the clip set by Draw.
    river.push_back(At(area, {1040 * share - 20, HeightAt(kRiver, share)}));
  }
  painter.Line(river, 32, kWater);
  Stroke(painter, area, {{124, 35}, {200, 32}, {292, 31}}, 2, kRipple);
  Stroke(painter, area, {{652, 54}, {720, 56}, {785, 54}}, 2, kRipple);
  Stroke(painter, area, {{250, 58}, {266, 44}, {314, 44}, {330, 58}}, 2.5f, kBoat);
  Stroke(painter, area, {{276, 45}, {279, 60}, {299, 60}, {302, 45}}, 2.5f, kBoat);
  Stroke(painter, area, {{311, 45}, {325, 98}}, 2.5f, kBoat);
}

void StarRoad::DrawLamp(Painter& painter, Vec2 foot, int lamp) const {
  // Once all are lit, `lit_ + 1` is beyond the last lamp and none is marked as next.
  const bool burns = lamp <= lit_, next = lamp == lit_ + 1;
  // Only the newest burning lamp follows `glow_`; the older ones and the next one keep their full
  // strength.
  const float glow = lamp == lit_ ? glow_ : 1, half = next ? 13 : 9, tall = next ? 34 : 24;
  const Vec2 middle = foot + Vec2{0, next ? 46.0f : 42.0f};
  const Color halo = next ? kNext : kLamp;
  // Two faint discs, the larger first: where they overlap the light is stronger, which makes the
  // halo fade outwards.
  if (burns || next)
    for (float radius : {next ? 48.0f : 22.0f, next ? 30.0f : 15.0f})
      Disc(painter, middle, radius, halo.Faded(0.16f * glow));
  // The post ends at the lower edge of the glass, so it doesn't show through a lamp that is still
  // fading in.
  const std::array post{foot, middle - Vec2{0, tall / 2}};
  painter.Line(post, 2, next ? kNext : burns ? kPost : kDark);
  const Rect glass{middle.x - half, middle.y - tall / 2, 2 * half, tall};
  if (burns)
    painter.Box(glass, {.fill = kLamp.Faded(glow), .radius = 5});
  else
    painter.Box(
        glass,
        {.fill = kNight, .radius = next ? 8.0f : 6.0f, .line = next ? 2.5f : 1.5f, .lineColor = next ? kNext : kDark});
}
