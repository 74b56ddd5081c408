// Text on the screen: rich (tags are read, links can be tapped) or plain. Where it may have one line only, a long one
// is set in smaller letters.
#pragma once
#include "Engine/Graphics/TextLayout.h"
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Graphic.h"

class Text : public Graphic {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);
  const TextLayout& Layout() const;  // at the width it has now
  // Where the layout's upper left corner stands, relative to the pivot.
  Vec2 LayoutPlace() const { return PlaceIn(Owner()->Area()); }
  Vec2 PreferredSize(float width = 0) const override;  // right after the text was set
  void Draw(Painter& painter, const Rect& area) override;

  const std::string& Style() const { return style_; }
  void SetStyle(std::string style);
  // The state of a control that it shows: "hovered", "pressed", "selected", "disabled" or none.
  void SetFace(std::string face);
  void SetWrap(bool wrap);
  void SetAlign(std::string align);  // names as in templates: "left", "top-right", "center"

  // The link under a point of the screen, or -1; a click outside every link still reports "".
  int LinkAt(Vec2 screenPoint) const;
  std::string LinkTarget(int link) const;
  BoundEvent onLink;  // (target)
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;
  // Only when it belongs to something that handles taps, so that a wide label covers nothing beside it.
  bool TakesTaps() const override;

 protected:
  friend struct MembersOf<Text>;
  std::string text_;
  std::string style_ = "body";  // of the theme: size, weight and colour come from there unless set
  std::string face_;
  float size_ = 0;  // 0: the style's
  bool bold_ = false, rich_ = true, wrap_ = true;
  int maxLines_ = 0;
  std::string align_ = "left";

 private:
  const TextLayout& LayoutFor(float width) const;
  TextLayout Wrapped(TextStyle style) const;
  Vec2 PlaceIn(const Rect& area) const;
  mutable TextLayout layout_;
  mutable TextStyle laidOut_;
  mutable std::string laidOutText_;
  mutable Vec2 natural_;  // its size without wrapping
  mutable bool fresh_ = false;
};
