/*
 * Draws a sprite centred on its object, with an optional frame beneath it. WorldBox gives the size
 * in units, and the Sight turns it into interface pixels.
 */
#include "Engine/World/SpriteRenderer.h"

MEMBERS(SpriteRenderer, WorldGraphic, sprite_, frame_, frameWidth_)

void SpriteRenderer::SetSprite(Ref<Sprite> sprite) {
  if (sprite_ == sprite) return;
  sprite_ = std::move(sprite);
  SceneObject::Redraw();
}

void SpriteRenderer::SetFrame(Color color) {
  if (frame_ == color) return;
  frame_ = color;
  SceneObject::Redraw();
}

Rect SpriteRenderer::WorldBox() const {
  const Placement place = Owner()->ToWorld();
  // The sign of the scale only mirrors, so the size takes it without: 200 pixels at a scale of
  // -0.5 are 1 unit.
  const Vec2 size =
      sprite_ ? sprite_->Size() * Vec2{std::abs(place.a), std::abs(place.d)} * (1 / kPixelsPerUnit) : Vec2();
  return {place.x - size.x / 2, place.y - size.y / 2, size.x, size.y};
}

void SpriteRenderer::Draw(Painter& painter, const Sight& sight) {
  if (!sprite_) return;
  const Rect to = sight.OnScreen(WorldBox());
  if (frame_.a > 0) {
    const float w = frameWidth_;
    painter.Box({to.x - w, to.y - w, to.width + 2 * w, to.height + 2 * w}, {.fill = frame_, .radius = 2 * w});
  }
  // Whoever walks left is turned round, but a character stays readable.
  if (Owner()->ToWorld().a >= 0 || dynamic_cast<SealSprite*>(sprite_.Get())) return sprite_->Draw(painter, to, {});
  // Mirrors about the sprite's own middle: with the centre at 300, x = 280 goes to 600 - 280 =
  // 320.
  painter.Place({.a = -1, .x = 2 * to.Center().x});
  sprite_->Draw(painter, to, {});
  // Without this whatever is drawn next would be mirrored too.
  painter.Place({});
}
