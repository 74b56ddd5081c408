// Text on the screen: rich (tags are read, links can be tapped) or plain.
#pragma once
#include "Engine/Graphics/TextLayout.h"
#include "Engine/Scene/BoundEvent.h"
#include "Engine/UI/Graphic.h"

class Text : public Graphic {
 public:
  const std::string& GetText() const { return text_; }
  void SetText(std::string text);
  const TextLayout& Layout() const;  // at the width it has now
  Vec2 PreferredSize(float width = 0) const override;  // right after the text was set
  void Draw(Painter& painter, const Rect& area) override;

  float FontSize() const { return size_; }
  void SetFontSize(float size);
  void SetWrap(bool wrap);
  void SetAlign(std::string align);  // names as in templates: "left", "top-right", "center"

  // The link under a point of the screen, or -1; a click outside every link still reports "".
  int LinkAt(Vec2 screenPoint) const;
  std::string LinkTarget(int link) const;
  BoundEvent onLink;  // (target)
  uint32_t HandledEvents() const override;
  void OnPointerEvent(PointerKind kind, PointerData& data) override;

 protected:
  friend struct MembersOf<Text>;
  std::string text_;
  std::string style_;             // of the theme: "body", "title", "quiet" ...; size, weight and colour from there unless set
  float size_ = 0;                // 0: the style's
  bool bold_ = false, rich_ = true, wrap_ = true;
  int maxLines_ = 0;
  std::string align_ = "left";
  mutable TextLayout layout_;
  mutable TextStyle laidOut_;
  mutable std::string laidOutText_;
};
