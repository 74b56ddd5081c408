/*
 * Draws sprites, themed boxes and lines into the rectangle of their object, and makes seal sprites
 * for templates. The setters compare first and ask for a redraw when something changes. Image and
 * Box both draw through DrawPart, which clips to the filled part, so a partly filled picture is
 * cut off and not squeezed.
 */
#include "Engine/UI/Image.h"

#include "Engine/Scene/Templates.h"
#include "Engine/UI/Theme.h"

MEMBERS(Image, Graphic, sprite_, fillAmount_, fill_, preserveAspect_)
MEMBERS(Box, Graphic, style_, fillAmount_, fill_)
MEMBERS(Polyline, Graphic, points, width, dash)

namespace {
// "seal/剑/seal-black" in a template is a seal of that character and colour.
const bool sealsForTemplates = [] {
  // Registered while the program's statics are set up; the constant exists for that. A path of
  // another shape, or a seal that doesn't fit the wanted type, gives null.
  Templates::AddAssets([](const std::string& path, bool (*fits)(Object*)) -> Ref<Object> {
    auto parts = Split(path, "/");
    if (parts.size() != 3 || parts[0] != "seal") return nullptr;
    auto seal = Make<SealSprite>(parts[1], Color::Named(parts[2]));
    return fits(seal.Get()) ? seal : nullptr;
  });
  return true;
}();

// The part of an area that is filled from one side.
Rect Filled(const Rect& area, const std::string& from, float amount) {
  Rect part = area;
  if (from == "left" || from == "right") part.width *= amount;
  if (from == "bottom" || from == "top") part.height *= amount;
  // Needs the width already reduced: from x 10 and width 200, a quarter from the right is 50 wide
  // and starts at 160. An unknown side leaves the area whole.
  if (from == "right") part.x = area.Right() - part.width;
  if (from == "top") part.y = area.Top() - part.height;
  return part;
}

template <class F>
void DrawPart(Painter& painter, const Rect& area, const std::string& from, float amount, F draw) {
  const Rect part = Filled(area, from, amount);
  if (part == area) return draw();
  if (part.width <= 0 || part.height <= 0) return;
  painter.PushClip(part);
  draw();
  painter.PopClip();
}

bool Change(float& amount, float to) {
  to = to > 0 ? std::min(to, 1.f) : 0;  // also when it is no number
  if (amount == to) return false;
  amount = to;
  SceneObject::Redraw();
  return true;
}
}  // namespace

void Image::SetSprite(Ref<Sprite> sprite) {
  if (sprite_ == sprite) return;
  // Measured before the exchange, so sprites of equal size cost a redraw but no new layout.
  const Vec2 was = PreferredSize();
  sprite_ = std::move(sprite);
  SceneObject::Redraw();
  if (PreferredSize() != was) Resized();
}

void Image::SetFillAmount(float amount) { Change(fillAmount_, amount); }

void Image::Draw(Painter& painter, const Rect& area) {
  if (!sprite_) return;
  Rect to = area;
  if (Vec2 size = sprite_->Size(); preserveAspect_ && size.x > 0 && size.y > 0) {
    // A 50 by 50 sprite in 200 by 100 grows by the smaller factor, 2, and stands centred with 50
    // free on both sides.
    size = size * std::min(area.width / size.x, area.height / size.y);
    to = {area.Center().x - size.x / 2, area.Center().y - size.y / 2, size.x, size.y};
  }
  DrawPart(painter, to, fill_, fillAmount_, [&] { sprite_->Draw(painter, to, Theme::OnPicture(color_)); });
}

Vec2 Image::PreferredSize(float) const { return sprite_ ? sprite_->Size() : Vec2(); }

void Box::SetStyle(std::string style) {
  if (style_ == style) return;
  style_ = std::move(style);
  SceneObject::Redraw();
}

void Box::SetFace(std::string face) {
  if (face_ == face) return;
  face_ = std::move(face);
  SceneObject::Redraw();
}
// Compares addresses: a face without a style of its own yields the same entry as no face.
bool Box::HasFace(std::string_view face) const { return &Theme::Box(style_, face) != &Theme::Box(style_); }

void Box::SetFillAmount(float amount) { Change(fillAmount_, amount); }

void Box::Draw(Painter& painter, const Rect& area) {
  // A copy, so tinting leaves the theme's style as it is.
  BoxStyle style = Theme::Box(style_, face_);
  const Color tint = Theme::OnPicture(color_);
  style.fill = style.fill * tint;
  style.lineColor = style.lineColor * tint;
  DrawPart(painter, area, fill_, fillAmount_, [&] { painter.Box(area, style); });
}

void Polyline::Draw(Painter& painter, const Rect& area) {
  std::vector<Vec2> places;
  for (Vec2 p : points) places.push_back(area.Min() + area.Size() * p);
  painter.Line(places, width, Theme::OnPaper(color_), dash);
}
