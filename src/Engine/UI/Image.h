// Pictures, boxes and lines.
#pragma once
#include "Engine/UI/Graphic.h"

// Shows a sprite, or nothing without one. The tint reads back exactly as it was set.
class Image : public Graphic {
 public:
  Ref<Sprite> GetSprite() const { return sprite_; }
  void SetSprite(Ref<Sprite> sprite);
  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount);  // kept within 0 to 1
  void Draw(Painter& painter, const Rect& area) override;
  Vec2 PreferredSize(float width = 0) const override;

 private:
  friend struct MembersOf<Image>;
  Ref<Sprite> sprite_;
  float fillAmount_ = 1;
  std::string fill_ = "none";  // from which side it fills: left, right, bottom, top, or none: always whole
  bool preserveAspect_ = false;
};

// A panel, card, button face or bar, in a style of the theme ("panel", "card", "button", "primary", "bar" ...). `color`
// tints. Can fill like an image, so a bar of health is a box in a box.
class Box : public Graphic {
 public:
  const std::string& Style() const { return style_; }
  void SetStyle(std::string style);
  // The state of a control that it shows: "hovered", "pressed", "selected", "disabled" or none.
  void SetFace(std::string face);
  bool HasFace(std::string_view face) const;  // the style has a look of its own for it
  float FillAmount() const { return fillAmount_; }
  void SetFillAmount(float amount);
  void Draw(Painter& painter, const Rect& area) override;

 private:
  friend struct MembersOf<Box>;
  std::string style_ = "panel", face_;
  float fillAmount_ = 1;
  std::string fill_ = "left";
};

// Lines through points, as fractions of the rectangle.
class Polyline : public Graphic {
 public:
  std::vector<Vec2> points;
  float width = 2, dash = 0;
  void Draw(Painter& painter, const Rect& area) override;
};
