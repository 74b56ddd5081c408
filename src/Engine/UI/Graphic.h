// Something that is seen: it draws itself into the rectangle of its object.
#pragma once
#include "Engine/Graphics/Painter.h"
#include "Engine/Scene/SceneObject.h"

class Graphic : public Component {
 public:
  Color GetColor() const { return color_; }
  void SetColor(Color color) {
    if (color_ == color) return;
    color_ = color;
    SceneObject::Redraw();
  }
  // Taps on it reach it and the handlers above it; others go through to what lies behind.
  virtual bool TakesTaps() const { return takesTaps_; }
  // A cover that keeps taps from what lies behind, but leaves it the wheel and drags: one may still read it.
  bool LetsScroll() const { return letsScroll_; }

  // The painter stands at the object's pivot; `area` is Owner()->Area().
  virtual void Draw(Painter& painter, const Rect& area) = 0;
  // The size it would like: for layouts. A width of 0 asks for the one it has without wrapping.
  virtual Vec2 PreferredSize(float width = 0) const { return {}; }

 protected:
  explicit Graphic(int hooks = kNoFrames) : Component(hooks | kGraphic) {}
  void Resized() const {  // its content wants another size
    if (HasOwner()) Owner()->Relayout();
  }

  friend struct MembersOf<Graphic>;
  Color color_;
  bool takesTaps_ = true, letsScroll_ = false;
};
