/*
 * Lays out a string in the letters of a theme style, draws it and finds the links in it.
 * Measuring, drawing and link search all go through LayoutFor, which keeps one layout and makes it
 * anew only when the text, the style or the needed width differs. The setters therefore only
 * report a change; the work waits for the next question. The reference that LayoutFor returns is
 * to that one kept layout, so asking for another width changes what it shows.
 */
#include "Engine/UI/Text.h"

#include "Engine/UI/Layout.h"
#include "Engine/UI/Theme.h"

MEMBERS(Text, Graphic, text_, style_, size_, bold_, rich_, wrap_, maxLines_, align_, onLink)

void Text::SetText(std::string text) {
  if (text_ == text) return;
  text_ = std::move(text);
  Resized();
}

void Text::SetStyle(std::string style) {
  if (style_ == style) return;
  style_ = std::move(style);
  Resized();
}

// The kept layout needs no reset: LayoutFor compares the whole style and so notices when the face
// brings other letters.
void Text::SetFace(std::string face) {
  if (face_ == face) return;
  face_ = std::move(face);
  SceneObject::Redraw();
}

void Text::SetWrap(bool wrap) {
  if (wrap_ == wrap) return;
  wrap_ = wrap;
  Resized();
}

void Text::SetAlign(std::string align) {
  if (align_ == align) return;
  align_ = std::move(align);
  SceneObject::Redraw();
}

// One line that is too long for its place is set in smaller letters before it is cut.
TextLayout Text::Wrapped(TextStyle style) const {
  constexpr float kSmallest = 15;  // that can still be read
  if (maxLines_ == 1 && style.size > kSmallest) {
    // Letters of 20 that take 100 in a place of 80 become floor(16) = 16, with the spacing times
    // 0.8. In a place of 60 they would be 12: they stay at 15, without bold and spacing to save
    // room, and the layout cuts the rest.
    const float size = std::floor(style.size * style.width / natural_.x);
    style.spacing *= size / style.size;
    style.size = std::max(kSmallest, size);
    if (size < kSmallest) style.bold = false, style.spacing = 0;
  }
  return TextLayout(text_, style);
}

// A text that needs no wrapping is laid out once for all widths; its block is then placed as a whole.
const TextLayout& Text::LayoutFor(float width) const {
  const Theme::Letters& letters = Theme::Text(style_, face_);
  const float x = AlignOf(align_).x;
  TextStyle style;
  style.size = size_ > 0 ? size_ : letters.size;
  style.bold = bold_ || letters.bold;
  style.rich = rich_;
  // This text counts too once onLink has a listener. The answer is part of the style, so a handler
  // that comes or goes leads to a new layout at the next call.
  style.links = std::ranges::any_of(Owner()->Components(), [](auto& c) {
    return c && c->HandledEvents() & Bit(PointerKind::Click);
  });  // where a tap does nothing, none is marked
  style.spacing = letters.spacing;
  style.lineSpacing = letters.lineSpacing;
  style.paragraph = letters.paragraph;
  style.align = x == 0 ? TextAlign::Left : x == 1 ? TextAlign::Right : TextAlign::Center;
  style.maxLines = maxLines_;
  style.ink = Theme::OnPaper;
  // White is what no colour was chosen for: the style's own ink.
  const Color chosen = Theme::OnPaper({color_.r, color_.g, color_.b});
  style.color = color_.r == 1 && color_.g == 1 && color_.b == 1 ? letters.color : chosen;

  // Takes over the last width, so that the comparison looks at everything else; a new width alone
  // is dealt with below and keeps natural_.
  style.width = laidOut_.width;
  if (!fresh_ || style != laidOut_ || laidOutText_ != text_) {
    style.width = 0;
    layout_ = TextLayout(text_, style);
    laidOut_ = style;
    laidOutText_ = text_;
    natural_ = text_.empty() ? Vec2() : layout_.Size();
    fresh_ = true;
  }
  // The slack of 0.01 leaves a text on its line when its place misses the natural width by
  // rounding alone. A line limit needs the width even when wrapping is off.
  style.width = (wrap_ || maxLines_ > 0) && width > 0 && natural_.x > width + 0.01f ? width : 0;
  if (style.width != laidOut_.width) {
    // Wrapped changes its own copy, so laidOut_ keeps the size that was asked for. With the
    // smaller size in it, the next call would find a difference and lay out again.
    layout_ = style.width > 0 ? Wrapped(style) : TextLayout(text_, style);
    laidOut_ = style;
  }
  return layout_;
}

const TextLayout& Text::Layout() const { return LayoutFor(Owner()->Size().x); }

Vec2 Text::PlaceIn(const Rect& area) const {
  const TextLayout& layout = LayoutFor(area.width);
  const Vec2 align = AlignOf(align_);
  // Wrapped lines are aligned within the width already.
  const float width = laidOut_.width > 0 ? laidOut_.width : layout.Size().x;
  // An align.y of 1 is the top: a text 20 high in an area of 100 stands 40 below the top with 0.5,
  // and 80 below it with 0.
  return {area.x + (area.width - width) * align.x, area.Top() - (area.height - layout.Size().y) * (1 - align.y)};
}

Vec2 Text::PreferredSize(float width) const {
  const TextLayout& layout = LayoutFor(width);
  if (text_.empty()) return {};
  if (laidOut_.width <= 0) return natural_;
  return {layout.Size().x, maxLines_ == 1 ? natural_.y : layout.Size().y};  // small letters move nothing
}

void Text::Draw(Painter& painter, const Rect& area) {
  if (text_.empty() || color_.a <= 0) return;
  const Vec2 at = PlaceIn(area);  // lays out as well
  // Only the alpha is given here, as the colour is in the layout already; fading a text thus needs
  // no new layout.
  painter.Text(layout_, at, {1, 1, 1, color_.a});
}

int Text::LinkAt(Vec2 screenPoint) const {
  const TextLayout& layout = Layout();
  // The point goes into the object's own space first and is then counted from the layout's upper
  // left corner.
  return layout.LinkCount() ? layout.LinkAt(Owner()->ToWorld().Inverse() * screenPoint - LayoutPlace()) : -1;
}

std::string Text::LinkTarget(int link) const { return link < 0 ? "" : Layout().LinkTarget(link); }

uint32_t Text::HandledEvents() const { return onLink.Any() ? Bit(PointerKind::Click) : 0; }

void Text::OnPointerEvent(PointerKind kind, PointerData& data) {
  if (kind == PointerKind::Click) onLink.Invoke({LinkTarget(LinkAt(data.position))});
}

// Looks at the object and its direct parent, no further up.
bool Text::TakesTaps() const {
  if (!takesTaps_) return false;
  for (const SceneObject* o : {Owner(), Owner()->Parent().Get()})
    if (o &&
        std::any_of(o->Components().begin(), o->Components().end(), [](auto& c) { return c && c->HandledEvents(); }))
      return true;
  return false;
}
