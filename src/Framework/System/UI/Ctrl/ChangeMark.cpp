/*
 * Marks a number that has just changed in a text with a box that fades within 0.9 seconds. Show
 * compares the text that stands there with the next one, so it must be called before the new text
 * is set. It keeps only the range of letters, and Draw asks the layout where they are.
 */
#include "Framework/System/UI/Ctrl/ChangeMark.h"

#include "Engine/Core/Texts.h"
#include "Engine/Scene/Tween.h"

namespace {
constexpr size_t kLongest = 200;  // longer ones are stories

bool IsOfNumber(char c) { return (c >= '0' && c <= '9') || c == '.' || c == ','; }

std::string Words(std::string text) {
  std::erase_if(text, IsOfNumber);
  return text;
}
}  // namespace

void ChangeMark::Show(Text* text, const std::string& next) {
  if (text->GetText().empty() || next.size() > kLongest || text->GetText().size() > kLongest) return;
  const std::string before = PlainText(text->GetText()), now = PlainText(next);
  // Only numbers may differ: "Gold 90" and "Gold 120" both leave "Gold ", while a changed word
  // gives no mark.
  if (before == now || Words(before) != Words(now)) return;
  size_t from = 0, end = 0;  // equal letters on both sides
  // The equal end may not reach into the equal beginning: from "11" to "111" both letters count as
  // beginning and none as end.
  const size_t least = std::min(before.size(), now.size());
  while (from < least && before[from] == now[from]) ++from;
  while (end < least - from && before[before.size() - 1 - end] == now[now.size() - 1 - end]) ++end;
  // Widened to the whole number: from "Gold 90" to "Gold 120" the letters 5 to 7 differ, and the
  // equal "0" at the end is taken in, so that "120" is marked.
  size_t to = now.size() - end;
  while (from > 0 && IsOfNumber(now[from - 1])) --from;
  while (to < now.size() && IsOfNumber(now[to])) ++to;

  auto* mark = text->Owner()->GetOrAdd<ChangeMark>();
  mark->text_ = text;
  mark->from_ = from;
  mark->to_ = to;
  mark->SetAlpha(1);
  // A fade still running from the last change would go on pulling at the same alpha.
  Tween::Kill(mark);
  Tween(mark).Unscaled().Fade(0, 0.9);
}

void ChangeMark::SetAlpha(float alpha) {
  if (std::exchange(alpha_, alpha) != alpha) SceneObject::Redraw();
}

void ChangeMark::Draw(Painter& painter, const Rect& area) {
  if (alpha_ <= 0 || !text_) return;
  const TextLayout& layout = text_->Layout();
  const Rect low = layout.Caret(from_), high = layout.Caret(to_);
  if (low.y != high.y || high.x <= low.x) return;  // broken over two lines
  const Vec2 at = text_->LayoutPlace() + low.Min();
  painter.Box({at.x - 3, at.y, high.x - low.x + 6, low.height},
              {.fill = Color::Named("selection").Faded(alpha_), .radius = 4});
}
