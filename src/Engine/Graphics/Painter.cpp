/*
 * Turns rectangles, boxes, text, lines and pictures into textured triangles and sends them to the
 * renderer in as few calls as it can. Begin sets up a frame and End sends the rest; between them
 * Place and the clips decide where things land. Shapes are converted to cells, then collected in
 * one list of vertices that is sent when the texture or the clip changes. Plain colour, letters
 * and corners share the atlas, so they can go together. Since a full atlas is emptied in the
 * middle of a frame, a piece must be used before the next one is asked for.
 */
#include "Engine/Graphics/Painter.h"

#include <SDL.h>

#include "Engine/Core/Texts.h"
#include "Engine/Graphics/Atlas.h"

namespace {
const Color kShadow{0.4f, 0.3f, 0.1f, 0.24f};  // warm, as on paper
const Color kSealLetter{0.984f, 0.957f, 0.894f, 1}, kSealLine{1, 0.95f, 0.85f, 0.16f};
// Only their proportion is kept exactly: Side stretches both to fit its length.
constexpr float kDashOn = 3, kDashOff = 2;  // of dashed outlines

// Rounds to the nearest step, so 0.5 becomes 128. Clamping comes first, as a float outside the
// byte's range must not be converted.
SDL_Color Shown(Color c, float opacity = 1) {
  auto part = [](float x) { return static_cast<uint8_t>(std::clamp(x, 0.f, 1.f) * 255 + 0.5f); };
  return {part(c.r), part(c.g), part(c.b), part(c.a * opacity)};
}

// Halves go up on both sides of zero: -2.5 becomes -2, where std::round would give -3. So shapes
// keep their widths when they move past the edge of the screen.
float Whole(float x) { return std::floor(x + 0.5f); }

// Edges of a rectangle in pixels, y downward.
struct Edges {
  float left, top, right, bottom;
};
// Where they stand while a window grows into its place: anywhere, on whole pixels, or there and never gone.
enum class Growing { Free, Whole, Kept };
}  // namespace

// Everything is measured in cells, y downward. While a placement neither scales nor rotates, cells are the pixels of
// the screen and what is rounded to them is sharp; otherwise `turn` leads from the cells to the screen.
struct Painter::Impl {
  // The pointer `alive` has a deleter that does nothing: it does not own the renderer, and only
  // its count matters, which ends with this painter.
  explicit Impl(SDL_Renderer* r) : renderer(r), alive(r, [](SDL_Renderer*) {}), atlas(r) {
    SDL_RendererInfo info{};
    SDL_GetRendererInfo(r, &info);
    software = info.flags & SDL_RENDERER_SOFTWARE;
  }

  // The given y points upward and cells point downward, so y is subtracted. At 2 cells per unit
  // and an origin of 1200, a y of 100 lands at 1000.
  Vec2 Cell(Vec2 p) const { return {origin.x + p.x * cells, origin.y - p.y * cells}; }
  // Rounds each edge by itself rather than the width, so two areas with a common edge meet without
  // a gap or an overlap.
  Edges Cells(const Rect& area) const {
    Vec2 upper = Cell({area.x, area.Top()}), lower = Cell({area.Right(), area.y});
    Edges e{Whole(upper.x), Whole(upper.y), Whole(lower.x), Whole(lower.y)};
    if (e.right == e.left && area.width > 0) ++e.right;  // thin lines stay
    if (e.bottom == e.top && area.height > 0) ++e.bottom;
    return e;
  }

  // Sends what was collected with the texture and clip it was collected for; the clip on top of
  // the stack may already be another. With nothing waiting it costs no call.
  void Flush() {
    if (indices.empty()) return;
    if (Mesh mesh{vertices, indices}; change) change(mesh);
    SDL_RenderSetClipRect(renderer, &shownClip);
    SDL_RenderGeometry(renderer, texture, vertices.data(), static_cast<int>(vertices.size()), indices.data(),
                       static_cast<int>(indices.size()));
    vertices.clear();
    indices.clear();
    ++calls;
  }

  // What is drawn next comes from this texture and stays inside the clip of the moment.
  void Use(SDL_Texture* next) {
    // Pushing or popping a clip sends nothing by itself; the difference is noticed here, at the
    // next shape. This must come before a shape's first vertex, because Flush empties the list
    // that its indices count in.
    const SDL_Rect& clip = clips.back();
    if (next == texture && SDL_RectEquals(&clip, &shownClip)) return;
    Flush();
    texture = next;
    shownClip = clip;
  }

  // A piece of the atlas, which begins anew when it is full.
  template <class... A>
  Atlas::Piece Get(bool (Atlas::*find)(A...), auto... arguments) {
    // Triangles that wait still point into the old atlas, so they are sent before it is cleared.
    // Forgetting the texture makes the next Use take the new one even if it has the same address.
    // If the piece does not fit the emptied atlas either, an empty one is returned, which Quad
    // later drops.
    Atlas::Piece piece;
    if ((atlas.*find)(arguments..., piece)) return piece;
    Flush();
    atlas.Clear(true);
    texture = nullptr;
    return (atlas.*find)(arguments..., piece) ? piece : Atlas::Piece{};
  }

  // A corner of a triangle, in cells.
  void Vertex(Vec2 p, SDL_Color color, float u, float v) {
    if (!exact) p = turn * p;
    if (software) p = p + Vec2{0.5f, 0.5f};  // which cuts them to whole pixels
    vertices.push_back({{p.x, p.y}, color, {u, v}});
  }

  // By the numbers of its corners. The software renderer takes some pairs with common corners for rectangles, so there
  // each has its own.
  void Triangle(int a, int b, int c) {
    // The new corners go at the end, so numbers handed out earlier stay right, but in software the
    // list grows with each triangle. Callers therefore note their first number before adding
    // vertices.
    for (int i : {a, b, c}) {
      if (software) vertices.push_back(SDL_Vertex(vertices[static_cast<size_t>(i)]));
      indices.push_back(software ? static_cast<int>(vertices.size()) - 1 : i);
    }
  }

  // A rectangle in cells, filled with a part of the texture.
  void Quad(Edges to, SDL_Color color, float u0, float v0, float u1, float v1, Growing growing = Growing::Whole) {
    // Callers rely on this: the bands of a small box may have no width or even a negative one.
    if (color.a == 0 || to.right <= to.left || to.bottom <= to.top) return;
    const auto first = static_cast<int>(vertices.size());
    // Upright rectangles skip Vertex and share their corners, so the software renderer can take
    // the two triangles for one rectangle.
    if (straight) {
      if (!exact) to = Grown(to, growing);
      vertices.push_back({{to.left, to.top}, color, {u0, v0}});
      vertices.push_back({{to.right, to.top}, color, {u1, v0}});
      vertices.push_back({{to.right, to.bottom}, color, {u1, v1}});
      vertices.push_back({{to.left, to.bottom}, color, {u0, v1}});
      for (int i : {0, 1, 2, 0, 2, 3}) indices.push_back(first + i);
    } else {
      Vertex({to.left, to.top}, color, u0, v0);
      Vertex({to.right, to.top}, color, u1, v0);
      Vertex({to.right, to.bottom}, color, u1, v1);
      Vertex({to.left, to.bottom}, color, u0, v1);
      Triangle(first, first + 1, first + 2);
      Triangle(first, first + 2, first + 3);
    }
  }
  Edges Grown(const Edges& e, Growing growing) const {
    // Works only while `straight` holds, as two opposite corners then still describe the whole
    // rectangle. Kept gives at least one pixel each way, while with Whole a thin part may vanish.
    const Vec2 upper = turn * Vec2{e.left, e.top}, lower = turn * Vec2{e.right, e.bottom};
    // The software renderer cuts instead of rounding, and would leave gaps.
    if (growing == Growing::Free && !software) return {upper.x, upper.y, lower.x, lower.y};
    const float least = growing == Growing::Kept ? 1 : 0, left = Whole(upper.x), top = Whole(upper.y);
    return {left, top, std::max(left + least, Whole(lower.x)), std::max(top + least, Whole(lower.y))};
  }
  void Plain(Edges to, SDL_Color color, Growing growing = Growing::Whole) {
    Use(atlas.Texture());
    // All corners take the middle of the second pixel of the atlas, so the rectangle has one even
    // colour.
    const float white = 1.5f / static_cast<float>(atlas.Side());
    Quad(to, color, white, white, white, white, growing);
  }
  void Piece(Edges to, SDL_Color color, int x, int y, int width, int height, Growing growing = Growing::Whole) {
    Use(atlas.Texture());
    const float unit = 1 / static_cast<float>(atlas.Side());
    Quad(to, color, static_cast<float>(x) * unit, static_cast<float>(y) * unit, static_cast<float>(x + width) * unit,
         static_cast<float>(y + height) * unit, growing);
  }
  // The quarters of a square piece at the corners of a box.
  void Corners(const Edges& e, const Atlas::Piece& p, SDL_Color color) {
    // The piece is cut through its middle and each quarter is drawn at its real size, so the box
    // may be of any size without stretching its corners.
    const int half = p.width / 2;
    const auto size = static_cast<float>(half);
    Piece({e.left, e.top, e.left + size, e.top + size}, color, p.x, p.y, half, half);
    Piece({e.right - size, e.top, e.right, e.top + size}, color, p.x + half, p.y, half, half);
    Piece({e.left, e.bottom - size, e.left + size, e.bottom}, color, p.x, p.y + half, half, half);
    Piece({e.right - size, e.bottom - size, e.right, e.bottom}, color, p.x + half, p.y + half, half, half);
  }

  bool Hidden(const Rect& area) const {
    // Under a scale or a turn, cells are not pixels of the screen and cannot be compared with the
    // clip, so nothing is skipped.
    if (!exact) return false;
    const SDL_Rect& clip = clips.back();
    Vec2 upper = Cell({area.x, area.Top()}), lower = Cell({area.Right(), area.y});
    return upper.x >= static_cast<float>(clip.x + clip.w) || lower.x <= static_cast<float>(clip.x) ||
           upper.y >= static_cast<float>(clip.y + clip.h) || lower.y <= static_cast<float>(clip.y);
  }

  void Shadow(const Edges& e, float radius, float depth, int corner);
  void Side(Edges side, bool dashed, SDL_Color color);
  void Letter(const TextLayout::Glyph& glyph, Vec2 at, SDL_Color color);
  void Strip(std::span<const Vec2> points, float width, SDL_Color color);
  // Only alpha is weakened and the colour stays, so an edge that fades to 0 does not darken on its
  // way.
  void White(Vec2 p, SDL_Color color, float strength) {
    const float white = 1.5f / static_cast<float>(atlas.Side());
    color.a = static_cast<uint8_t>(static_cast<float>(color.a) * strength);
    Vertex(p, color, white, white);
  }

  SDL_Renderer* renderer;
  std::shared_ptr<SDL_Renderer> alive;  // tells pictures whether their copy for the screen still stands
  Atlas atlas;
  bool software;

  Vec2 size;
  // Zero differs from a real scale, so the first Begin clears the atlas and thereby sets it up.
  float scale = 0;
  Placement turn;
  // `cells` is how many cells one unit of the layout takes: the scale of the screen, times the
  // step from Place.
  float opacity = 1, cells = 1;
  Vec2 origin;
  bool exact = true, straight = true;

  // The last one is in force and lies within those before it. From Begin on there is at least one,
  // the whole screen.
  std::vector<SDL_Rect> clips;
  // This and `texture` belong to the vertices that wait, not to the next shape.
  SDL_Rect shownClip{};
  SDL_Texture* texture = nullptr;
  std::vector<SDL_Vertex> vertices;
  std::vector<int> indices;
  std::function<void(Mesh&)> change;
  int calls = 0;
};

Painter::Painter(SDL_Renderer* renderer) : impl_(std::make_unique<Impl>(renderer)) {}
Painter::~Painter() = default;

void Painter::Begin(Vec2 size, float scale, Color background) {
  Impl& i = *impl_;
  // Letters and corners are made for one scale. As long as it stays, they are kept from frame to
  // frame.
  if (scale != i.scale) i.atlas.Clear(false);
  i.size = size;
  i.scale = scale;
  i.calls = 0;
  i.vertices.clear();  // of a picture that failed halfway
  i.indices.clear();
  i.change = nullptr;
  i.texture = nullptr;
  i.shownClip = {0, 0, static_cast<int>(std::lround(size.x * scale)), static_cast<int>(std::lround(size.y * scale))};
  i.clips.assign(1, i.shownClip);
  SDL_Color c = Shown(background);
  SDL_RenderSetClipRect(i.renderer, nullptr);
  SDL_SetRenderDrawColor(i.renderer, c.r, c.g, c.b, 255);
  SDL_RenderClear(i.renderer);
  // Last, because it computes from the size and scale set above.
  Place({});
}

void Painter::End() {
  impl_->Flush();
  // Lifts the clip, so that it does not cut what others draw with this renderer afterwards.
  SDL_RenderSetClipRect(impl_->renderer, nullptr);
  SDL_RenderFlush(impl_->renderer);
}

void Painter::Rework(std::function<void(Mesh&)> change) {
  // What was collected so far still goes out with the change that was set before.
  impl_->Flush();
  impl_->change = std::move(change);
}

int Painter::Calls() const { return impl_->calls; }

void Painter::Place(const Placement& p, float opacity) {
  Impl& i = *impl_;
  i.opacity = opacity;
  // Straight means no turn and no mirroring; exact also means no scale, within a ten-thousandth. A
  // placement that only moves things is therefore exact, and its shift goes into `origin`.
  i.straight = p.b == 0 && p.c == 0 && p.a > 0 && p.d > 0;
  i.exact = i.straight && std::abs(p.a - 1) < 1e-4f && std::abs(p.d - 1) < 1e-4f;
  // `turn` keeps its old value on this path, so it may be read only while `exact` is false.
  if (i.exact) {
    i.cells = i.scale;
    i.origin = {p.x * i.scale, (i.size.y - p.y) * i.scale};
    return;
  }
  // Drawn as large as it will stand, in steps, so that a window may grow into its place without new letters at each
  // size.
  float size = std::sqrt(std::abs(p.a * p.d - p.b * p.c));
  // Steps are half powers of two between 0.25 and 8: a size of 1.3 gives 1.41, and the remaining
  // factor 0.92 goes into `turn`. A placement flattened to nothing has no logarithm and takes 1.
  float step = size > 0 ? std::exp2(std::round(std::log2(std::clamp(size, 0.25f, 8.f)) * 2) / 2) : 1;
  i.cells = i.scale * step;
  i.origin = {};
  // `b` and `c` change their sign because y points downward here but upward in the placement.
  i.turn = {p.a / step, -p.b / step, -p.c / step, p.d / step, p.x * i.scale, (i.size.y - p.y) * i.scale};
}

void Painter::PushClip(const Rect& area) {
  Impl& i = *impl_;
  // All four corners are needed, since after a turn any of them may be the outermost. The clip is
  // the upright rectangle around them, so a tilted area is cut more loosely than its shape.
  const Vec2 corners[] = {area.Min(), {area.Right(), area.y}, area.Max(), {area.x, area.Top()}};
  float left = 1e9f, top = 1e9f, right = -1e9f, bottom = -1e9f;
  for (Vec2 p : corners) {
    p = i.Cell(p);
    if (!i.exact) p = i.turn * p;
    left = std::min(left, p.x), right = std::max(right, p.x), top = std::min(top, p.y), bottom = std::max(bottom, p.y);
  }
  // The limit keeps huge areas within the range of an int, also when their edges are subtracted.
  auto pixel = [](float x) { return static_cast<int>(Whole(std::clamp(x, -1e6f, 1e6f))); };
  SDL_Rect clip{pixel(left), pixel(top), pixel(right) - pixel(left), pixel(bottom) - pixel(top)}, both;
  // Without a common part the clip becomes empty, and so do those pushed on top of it.
  if (!SDL_IntersectRect(&clip, &i.clips.back(), &both)) both = {0, 0, 0, 0};
  i.clips.push_back(both);
}

void Painter::PopClip() {
  // The first clip stays even if there is one pop too many, as drawing reads the last one
  // unchecked.
  if (impl_->clips.size() > 1) impl_->clips.pop_back();
}

void Painter::Fill(const Rect& area, Color color) {
  Impl& i = *impl_;
  if (i.Hidden(area)) return;
  i.Plain(i.Cells(area), Shown(color, i.opacity), Growing::Kept);
}

// Only what shows around the box: its middle may be clear.
void Painter::Impl::Shadow(const Edges& e, float radius, float depth, int corner) {
  // The shadow fades over half the depth and falls by the other half. With 12 cells, reach, more
  // and drop are all 6: its upper end is level with the top of the box, so it shows at the sides
  // and below, and needs no strip on top.
  const float reach = depth / 2, inner = static_cast<float>(corner), more = std::ceil(reach), drop = Whole(reach);
  auto piece = Get(&Atlas::Shadow, radius, reach, corner);
  Corners({e.left - more, e.top + drop - more, e.right + more, e.bottom + drop + more}, piece, Shown(kShadow, opacity));
  auto shade = [&](float outside) { return Shown(kShadow, opacity * Atlas::Shade(outside, reach)); };
  // Columns one cell wide on both sides, each in the shade at its middle. They run between the
  // corner pieces, which take up `corner` plus `more` cells.
  for (float k = 0; k < more; ++k) {
    Plain({e.left - k - 1, e.top + drop + inner, e.left - k, e.bottom + drop - inner}, shade(k + 0.5f));
    Plain({e.right + k, e.top + drop + inner, e.right + k + 1, e.bottom + drop - inner}, shade(k + 0.5f));
  }
  // Starts at the bottom of the box, which lies `drop` cells within the shadow; so the first rows
  // have a distance below zero.
  for (float k = -drop; k < more; ++k)
    Plain({e.left + inner, e.bottom + drop + k, e.right - inner, e.bottom + drop + k + 1}, shade(k + 0.5f));
}

// One straight side of an outline.
void Painter::Impl::Side(Edges side, bool dashed, SDL_Color color) {
  if (!dashed) return Plain(side, color, Growing::Kept);
  const bool upright = side.bottom - side.top > side.right - side.left;
  const float from = upright ? side.top : side.left, length = upright ? side.bottom - side.top : side.right - side.left;
  // A whole number of dashes is stretched to the length. A side of 52 cells at one cell per unit
  // gets 10 periods of 5.2 with dashes of 3.12. Half a gap stands at either end, so both corners
  // look alike, and the first dash goes from 1 to 4.
  const float count = std::max(1.f, Whole(length / (cells * (kDashOn + kDashOff)))), period = length / count,
              on = period * kDashOn / (kDashOn + kDashOff);
  for (float n = 0; n < count; ++n) {
    float start = Whole(from + n * period + (period - on) / 2), end = start + std::max(1.f, Whole(on));
    Plain(upright ? Edges{side.left, start, side.right, end} : Edges{start, side.top, end, side.bottom}, color,
          Growing::Kept);
  }
}

void Painter::Box(const Rect& area, const BoxStyle& style) {
  Impl& i = *impl_;
  // The margin is the full depth, since the shadow falls by half of it and reaches out by the
  // other half.
  if (i.Hidden({area.x - style.shadow, area.y - style.shadow, area.width + 2 * style.shadow,
                area.height + 2 * style.shadow}))
    return;
  const Edges e = i.Cells(area);
  // Neither line nor radius may pass the middle of the shorter side, or opposite corners would
  // overlap.
  const float room = std::floor(std::min(e.right - e.left, e.bottom - e.top) / 2);
  const float line = style.line > 0 ? std::clamp(Whole(style.line * i.cells), 1.f, std::max(1.f, room)) : 0;
  // The corner is a whole number of cells and at least as wide as the line, so that the straight
  // sides join the corner pieces exactly.
  const float radius = std::clamp(style.radius * i.cells, 0.f, std::min(room, 250.f)),
              corner = std::max(std::ceil(radius), line);
  const int pixels = static_cast<int>(corner), width = static_cast<int>(line);

  if (style.shadow > 0) i.Shadow(e, radius, style.shadow * i.cells, pixels);
  if (SDL_Color fill = Shown(style.fill, i.opacity); fill.a > 0) {
    // The fill stops at the inner edge of a solid line, so a clear line does not mix with it.
    // Under dashes it goes to the outer edge, or the gaps would be empty.
    const float inset = style.dashed ? 0 : line;
    if (corner > 0) i.Corners(e, i.Get(&Atlas::Inside, radius, static_cast<int>(inset), pixels), fill);
    // Three bands that overlap neither each other nor the corners, as a half clear fill would be
    // darker where it is drawn twice.
    i.Plain({e.left + corner, e.top + inset, e.right - corner, e.top + corner}, fill);
    i.Plain({e.left + inset, e.top + corner, e.right - inset, e.bottom - corner}, fill);
    i.Plain({e.left + corner, e.bottom - corner, e.right - corner, e.bottom - inset}, fill);
  }
  if (SDL_Color color = Shown(style.lineColor, i.opacity); line > 0 && color.a > 0) {
    i.Corners(e, i.Get(&Atlas::Outline, radius, width, pixels), color);
    i.Side({e.left + corner, e.top, e.right - corner, e.top + line}, style.dashed, color);
    i.Side({e.left + corner, e.bottom - line, e.right - corner, e.bottom}, style.dashed, color);
    i.Side({e.left, e.top + corner, e.left + line, e.bottom - corner}, style.dashed, color);
    i.Side({e.right - line, e.top + corner, e.right, e.bottom - corner}, style.dashed, color);
  }
}

// `at` is the letter's place on the baseline, in cells.
void Painter::Impl::Letter(const TextLayout::Glyph& glyph, Vec2 at, SDL_Color color) {
  // The limit bounds the room that one letter takes in the atlas, however large the text.
  const float size = std::min(glyph.size * cells, 400.f);
  // Letters of proportional width stand at quarters of a pixel, or words would fall apart; Chinese ones are sharper on
  // whole ones.
  const bool whole = glyph.advance >= 0.9f * glyph.size;
  // At 10.6 a narrow letter goes to 10.5: left is 10 and the quarter 2. At 10.9 it goes to 11 with
  // quarter 0, so the quarter is from 0 to 3.
  const float place = whole ? Whole(at.x) : std::floor(at.x * 4 + 0.5f) / 4, left = std::floor(place);
  auto piece = Get(&Atlas::Letter, glyph.character, glyph.bold, size, static_cast<int>((place - left) * 4));
  Edges e{left + static_cast<float>(piece.left), at.y + static_cast<float>(piece.top), 0, 0};
  e.right = e.left + static_cast<float>(piece.width);
  e.bottom = e.top + static_cast<float>(piece.height);
  Piece(e, color, piece.x, piece.y, piece.width, piece.height, Growing::Free);
}

void Painter::Text(const TextLayout& text, Vec2 at, Color tint) {
  Impl& i = *impl_;
  for (const auto& line : text.Lines()) {
    const float top = at.y + line.top;
    // The area is wider and higher than the line, because letters and seals may reach beyond it.
    if (i.Hidden(
            {at.x + line.left - line.height, top - line.height * 1.5f, line.width + 2 * line.height, line.height * 2}))
      continue;
    Vec2 start = i.Cell({at.x + line.left, top - line.baseline});
    // The place where the line begins is rounded, not each letter, so distances within it stay.
    // The letters' own x already counts `line.left`, which is therefore taken off again.
    start = {Whole(start.x) - line.left * i.cells, Whole(start.y)};
    Color last;
    SDL_Color color = Shown(tint, i.opacity);
    for (size_t n = 0; n < line.glyphs.size(); ++n) {
      const auto& g = line.glyphs[n];
      if (g.seal >= 0) {
        // The square is a quarter larger than the letter, with its middle 0.38 of the size above
        // the baseline. For 20 it is 25 wide and reaches from 4.9 below the baseline to 20.1
        // above.
        const float size = g.size * 1.25f, y = top - line.baseline + g.size * 0.38f - size / 2;
        std::string character;
        AppendChar(character, g.character);
        Seal({at.x + g.x + g.size * 0.05f, y, size, size}, character, text.SealColor(g.seal), tint);
        continue;
      }
      // The colour is mixed anew only where it changes from one letter to the next.
      if (g.color != last) color = Shown((last = g.color) * tint, i.opacity);
      if (g.character != ' ') i.Letter(g, {start.x + g.x * i.cells, start.y}, color);
      if (g.link >= 0) {
        // The underline is drawn letter by letter. Its ends are rounded from the letters' places,
        // so where one advance ends and the next letter begins, the parts join without a gap.
        const float y = start.y + std::max(2.f, Whole(g.size * 0.15f * i.cells));
        i.Plain({Whole(start.x + g.x * i.cells), y, Whole(start.x + (g.x + g.advance) * i.cells),
                 y + std::max(1.f, Whole(i.cells))},
                color);
      }
    }
  }
}

namespace {
// A rectangle without its corners.
std::vector<Vec2> Cut(const Rect& r, float corner) {
  return {{r.x + corner, r.y},           {r.Right() - corner, r.y},
          {r.Right(), r.y + corner},     {r.Right(), r.Top() - corner},
          {r.Right() - corner, r.Top()}, {r.x + corner, r.Top()},
          {r.x, r.Top() - corner},       {r.x, r.y + corner}};
}
}  // namespace

void Painter::Seal(const Rect& area, std::string_view character, Color color, Color tint) {
  const float side = std::min(area.width, area.height);
  const Rect inner{area.x + 3, area.y + 3, area.width - 6, area.height - 6};
  if (impl_->straight) {
    Box(area, {.fill = color * tint, .radius = std::clamp(side * 0.09f, 2.f, 6.f)});
    if (side >= 36)  // a hair of light inside the border, as stones are cut
      Box(inner, {.fill = {0, 0, 0, 0}, .radius = 3, .line = 1, .lineColor = kSealLine * tint});
  } else {  // tilted, boxes would have steps
    Polygon(Cut(area, 3), color * tint);
    std::vector<Vec2> border = Cut(inner, 2);
    // Strip takes a row with the same point at both ends for a ring, and joins it there like any
    // other corner.
    border.push_back(border.front());
    if (side >= 36) Line(border, 1, kSealLine * tint);
  }
  TextStyle style{
      .size = side * (CharCount(character) > 1 ? 0.42f : 0.57f), .bold = true, .rich = false, .color = kSealLetter};
  TextLayout text(character, style);
  Vec2 size = text.Size();
  // Text starts at its upper left corner and y points upward, so half the height is added.
  Text(text, {area.Center().x - size.x / 2, area.Center().y + size.y / 2}, tint);
}

void Painter::Picture(const Texture& texture, const Rect& to, const Rect& part, Color tint) {
  Impl& i = *impl_;
  if (i.Hidden(to)) return;
  auto& shown = const_cast<Texture&>(texture).onScreen_;
  // The copy is kept with the picture and made anew if it belongs to another painter or one that
  // is gone. If making it fails, nothing is drawn and the next call tries again.
  if (!shown || shown->renderer.lock() != i.alive) {
    SDL_Texture* made = SDL_CreateTextureFromSurface(i.renderer, texture.Surface());
    if (!made) return;
    SDL_SetTextureScaleMode(made, SDL_ScaleModeLinear);
    shown.reset(new Texture::OnScreen{i.alive, made});
  }
  i.Use(shown->texture);
  // A hair more, since the software renderer cuts places in a picture to whole pixels; beyond 1 the library refuses
  // them.
  auto place = [](float at, int side) { return std::clamp((at + 0.01f) / static_cast<float>(side), 0.f, 1.f); };
  // `part` counts the picture's pixels from its top, so its y gives the upper edge here, although
  // the areas on screen count upward.
  i.Quad(i.Cells(to), Shown(tint, i.opacity), place(part.x, texture.Width()), place(part.y, texture.Height()),
         place(part.Right(), texture.Width()), place(part.Top(), texture.Height()));
}

namespace {
// The two points must differ, or this divides by zero; rows built with Append make sure of it.
Vec2 Direction(Vec2 from, Vec2 to) {
  Vec2 d = to - from;
  return d * (1 / d.Length());
}
// Neighbours in a row never fall together, or they had no direction.
void Append(std::vector<Vec2>& to, Vec2 p) {
  if (to.empty() || (p - to.back()).Length() > 0.01f) to.push_back(p);
}
Vec2 Left(Vec2 d) { return {-d.y, d.x}; }
float Dot(Vec2 a, Vec2 b) { return a.x * b.x + a.y * b.y; }
// Where the sides of two neighbours meet, one away from both.
Vec2 Meeting(Vec2 a, Vec2 b) { return (a + b) * (1 / std::max(0.1f, 1 + Dot(a, b))); }
}  // namespace

// A band along the points whose edges fade over one pixel.
void Painter::Impl::Strip(std::span<const Vec2> p, float width, SDL_Color color) {
  // The band is a chain of rings, each with four vertices across the line: clear, full, full,
  // clear. A width of 3 puts them at -2, -1, 1 and 2. Below a width of 1 the shape stays as for 1
  // and only the strength falls, so hairlines become fainter instead of breaking up.
  if (p.size() < 2) return;
  Use(atlas.Texture());
  const float half = std::max(width, 1.f) / 2, strength = std::min(width, 1.f);
  int last = -1;  // the ring before
  auto ring = [&](Vec2 at, Vec2 side, float alpha) {
    const float offsets[] = {-half - 0.5f, 0.5f - half, half - 0.5f, half + 0.5f};
    const auto next = static_cast<int>(vertices.size());
    for (int k = 0; k < 4; ++k) White(at + side * offsets[k], color, k % 3 ? alpha : 0);
    // Three strips of two triangles each join this ring to the one before; the first ring has
    // none.
    for (int k = 0; last >= 0 && k < 3; ++k) {
      Triangle(last + k, last + k + 1, next + k + 1);
      Triangle(last + k, next + k + 1, next + k);
    }
    last = next;
  };

  const bool closed = p.size() > 3 && p.front() == p.back();
  const Vec2 start = Direction(p[0], p[1]), end = Direction(p[p.size() - 2], p.back());
  // An open line gets a clear ring half a cell before its start and a full one half a cell after
  // it, so its ends fade like its sides.
  if (!closed) ring(p[0] - start * 0.5f, Left(start), 0);
  // In a ring the last side leads into the first point, which gives the first and last ring the
  // same slant.
  Vec2 before = closed ? end : start;
  for (size_t i = 0; i < p.size(); ++i) {
    const Vec2 after = i + 1 < p.size() ? Direction(p[i], p[i + 1]) : closed ? start : end;
    const Vec2 inward = closed ? Vec2{} : i == 0 ? start * 0.5f : i + 1 == p.size() ? end * -0.5f : Vec2{};
    // Near a full turn the common point would run far away. At the limit of -0.85 it is about 3.7
    // half widths from the line; beyond that, each side gets a ring of its own.
    if (Dot(before, after) > -0.85f) {
      ring(p[i] + inward, Meeting(Left(before), Left(after)), strength);
    } else {  // too sharp for a point
      ring(p[i], Left(before), strength);
      ring(p[i], Left(after), strength);
    }
    before = after;
  }
  if (!closed) ring(p.back() + end * 0.5f, Left(end), 0);
}

void Painter::Line(std::span<const Vec2> points, float width, Color color, float dash) {
  Impl& i = *impl_;
  std::vector<Vec2> cells;
  for (Vec2 p : points) Append(cells, i.Cell(p));
  const SDL_Color shown = Shown(color, i.opacity);
  width *= i.cells;
  dash *= i.cells;
  if (dash <= 0) return i.Strip(cells, width, shown);

  // Gaps are a little longer than dashes, which go around corners.
  std::vector<Vec2> one;
  const float gap = dash * 1.2f;
  // What remains of the current dash or gap, carried over from one side to the next. With a dash
  // of 5 and a gap of 6, a side of 14 holds a dash to 5 and a gap to 11, and 2 cells of the next
  // dash are left for the following side.
  float left = dash;
  bool on = true;
  for (size_t n = 0; n + 1 < cells.size(); ++n) {
    Vec2 at = cells[n], direction = Direction(at, cells[n + 1]);
    float length = (cells[n + 1] - at).Length();
    if (on) Append(one, at);
    for (; length > left; on = !on, left = on ? dash : gap) {
      at = at + direction * left;
      length -= left;
      Append(one, at);
      // The end of a gap is the first point of the next dash, so it stays in `one`; only a
      // finished dash is drawn.
      if (!on) continue;
      i.Strip(one, width, shown);
      one.clear();
    }
    left -= length;
  }
  // The last dash is usually cut short by the end of the line and is still waiting here.
  if (on && !cells.empty()) Append(one, cells.back()), i.Strip(one, width, shown);
}

void Painter::Polygon(std::span<const Vec2> points, Color color) {
  Impl& i = *impl_;
  std::vector<Vec2> p;
  for (Vec2 point : points) Append(p, i.Cell(point));
  // A repeated first point would leave a side without length, and so without direction.
  if (p.size() > 1 && (p.front() - p.back()).Length() < 0.01f) p.pop_back();
  if (p.size() < 3) return;
  float area = 0;
  for (size_t n = 0; n < p.size(); ++n) {
    const Vec2 a = p[n], b = p[(n + 1) % p.size()];
    area += a.x * b.y - a.y * b.x;
  }
  // The sign of the area tells which way the points go round, and so whether Left leads inward or
  // outward. A square through (0,0), (10,0), (10,10) and (0,10) adds up to 200: Left leads inward
  // there, and the factor turns it around.
  const float outward = area > 0 ? -0.5f : 0.5f;
  i.Use(i.atlas.Texture());
  const SDL_Color shown = Shown(color, i.opacity);
  const auto first = static_cast<int>(i.vertices.size()), count = static_cast<int>(p.size());
  // Each corner gives a full vertex half a cell within the outline and a clear one half a cell
  // outside. All are added before the first triangle, so corner n stays at first + 2 * n also in
  // software.
  for (size_t n = 0; n < p.size(); ++n) {
    const Vec2 before = Direction(p[(n + p.size() - 1) % p.size()], p[n]),
               after = Direction(p[n], p[(n + 1) % p.size()]);
    const Vec2 side = Meeting(Left(before), Left(after)) * outward;
    i.White(p[n] - side, shown, 1);
    i.White(p[n] + side, shown, 0);
  }
  for (int n = 0; n < count; ++n) {
    const int a = first + 2 * n, b = first + 2 * ((n + 1) % count);
    // The inside is a fan from the first corner, which expects a convex outline: five corners give
    // three triangles, from n = 2 to 4. The two triangles below it fill the fading rim along each
    // side.
    if (n > 1) i.Triangle(first, a - 2, a);
    i.Triangle(a, a + 1, b + 1);
    i.Triangle(a, b + 1, b);
  }
}
