// A window onto something larger.
#pragma once
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Selectable.h"

// Moves by finger, wheel, keyboard and its bar, with a little momentum. What fits leaves drags and wheel to the view
// around it.
class ScrollView : public Component {
 public:
  ScrollView() : Component(kLateFrame) {}
  Weak<SceneObject> content, viewport;  // the viewport is the object itself when none is given
  Weak<SceneObject> bar;                // shows how far, with its first child as handle; hidden when everything fits
  bool horizontal = false, vertical = true;
  // 0 to 1; x from the left, y from the bottom. 0 on an axis that fits.
  Vec2 NormalizedPosition() const;
  void SetNormalizedPosition(Vec2 position);
  void StopMovement();
  bool Moving() const;
  bool Dragging() const { return dragging_; }
  void Glide(Vec2 distance);         // moves the window, not the content; as wheel and keys do
  void Reveal(const Rect& inWorld);  // moves just as far as is needed to see it
  void Reveal(const SceneObject* inside) { Reveal(inside->WorldArea()); }
  Vec2 Hidden() const;  // how much larger the content is, 0 on an axis that does not scroll
  Rect View() const;    // the viewport on the screen
  Vec2 ViewSize() const { return Viewport()->Size(); }
  float Above() const;        // how much of the content lies above the viewport
  BoundEvent onValueChanged;  // (x, y)
  // Who fills it only as far as it can be seen fills all of it here, and says whether anything was missing: for whoever
  // reads or taps what one would have to scroll to.
  std::function<bool()> fillAll;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  // For subclasses that keep some drags and hand on others.
  virtual void OnBeginDrag(PointerData& data);
  virtual void OnDrag(PointerData& data);
  virtual void OnEndDrag(PointerData& data);

 protected:
  void Created() override;
  void SwitchedOn(bool on) override;
  void LateFrame() override;

 private:
  friend struct MembersOf<ScrollView>;
  SceneObject* Viewport() const;
  Rect ContentArea() const;  // in the viewport's own lengths
  void MoveContent(Vec2 by);
  void ShowBar();
  struct Standing {  // of the content, and the size of the view
    Vec2 low, high, view;
    friend bool operator==(const Standing&, const Standing&) = default;
  };
  Standing Stands() const { return {content->OffsetMin(), content->OffsetMax(), Viewport()->Size()}; }

  Vec2 way_;         // what is left of a glide
  float haste_ = 0;  // the share of it that is done in a second, about
  Vec2 speed_;       // of the finger
  Vec2 dragPoint_, last_, told_;
  Standing rests_;  // as it was left in the last frame
  bool dragging_ = false;
};

// The bar of a scroll view: the handle can be dragged, a press beside it goes there.
class ScrollBar : public Selectable {
 public:
  Weak<ScrollView> view;
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  void Show(float from, float to);  // as fractions, from the left or the bottom
  bool upright = true;

 private:
  friend struct MembersOf<ScrollBar>;
  SceneObject* Handle() const;
  float grip_ = 0;  // where the handle was taken, from its middle
};
