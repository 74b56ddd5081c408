/*
 * Composes, inverts and builds the affine transforms that put things in their place; in a product
 * the right one applies first.
 */
#include <numbers>

#include "Engine/Graphics/Painter.h"

Placement Placement::operator*(const Placement& i) const {
  Vec2 at = *this * Vec2{i.x, i.y};
  return {a * i.a + c * i.b, b * i.a + d * i.b, a * i.c + c * i.d, b * i.c + d * i.d, at.x, at.y};
}

Placement Placement::Inverse() const {
  float size = a * d - b * c;
  if (size == 0) return {0, 0, 0, 0, 0, 0};
  Placement p{d / size, -b / size, -c / size, a / size, 0, 0};
  // The offset is undone after the scale: with scale 2 and x 10, p takes 10 to 5, so x becomes -5.
  Vec2 at = p * Vec2{x, y};
  p.x = -at.x;
  p.y = -at.y;
  return p;
}

Placement Placement::At(Vec2 position, float degrees, Vec2 scale) {
  if (degrees == 0) return {scale.x, 0, 0, scale.y, position.x, position.y};
  float angle = degrees * std::numbers::pi_v<float> / 180, cos = std::cos(angle), sin = std::sin(angle);
  return {cos * scale.x, sin * scale.x, -sin * scale.y, cos * scale.y, position.x, position.y};
}
