/*
 * Edits text_ by the byte offsets caret_ and anchor_, and keeps the label, the drawn marks and the
 * input method in step with them. Typed and pasted text goes through Type, which filters it and
 * hands the result to Change; erasing goes to Change directly. Show follows each change of text or
 * caret: it rebuilds the label with composing_ put in at the caret, and KeepCaretInSight then
 * moves the text behind its window. Label offsets can differ from text offsets, so InLabel and
 * ByteUnder translate between the two.
 */
#include "Engine/UI/InputField.h"

#include "Engine/Core/Clock.h"
#include "Engine/Graphics/Screen.h"
#include "Engine/UI/Text.h"

MEMBERS(InputField, Selectable, text_, contentType, characterLimit, multiLine, onValueChanged, onEndEdit, onSubmit,
        placeholder)

namespace {
using Keys = EventSystem::Key;
constexpr double kBlink = 0.53;  // seconds

float PlaceOf(const TextLayout::Line& line, size_t at) {
  for (auto& g : line.glyphs)
    if (g.at >= at) return g.x;
  return line.glyphs.empty() ? line.left : line.glyphs.back().x + line.glyphs.back().advance;
}

// Letters and digits of any script hang together; a byte above 127 belongs to a letter.
bool InWord(char c) { return std::isalnum(static_cast<unsigned char>(c)) || (c & 0x80) || c == '_'; }
}  // namespace

class InputField::Marks : public Graphic {
 public:
  Marks() { takesTaps_ = false; }
  Weak<InputField> field;

  void Draw(Painter& painter, const Rect&) override {
    if (!field || !field->editing_ || !field->label) return;
    const TextLayout& layout = field->label->Layout();
    // The marks are stretched over the window while the label moves in it, so the difference of
    // the two positions carries the scrolling into the drawing.
    const Vec2 origin =
        field->label->LayoutPlace() + Vec2(field->label->Owner()->Position() + Owner()->Position() * -1);
    const Color ink = Color::Named("ink");
    auto under = [&](size_t from, size_t to, float height, Color color) {
      for (auto& line : layout.Lines()) {
        const size_t first = std::max<size_t>(from, line.at), last = std::min<size_t>(to, line.end);
        if (first >= last) continue;
        const float x = PlaceOf(line, first), right = PlaceOf(line, last);
        painter.Fill({origin.x + x, origin.y + line.top - line.height, right - x, height > 0 ? height : line.height},
                     color);
      }
    };
    const size_t caret = field->InLabel(field->caret_), composing = field->composing_.size();
    under(std::min(caret, field->InLabel(field->anchor_)), std::max(caret, field->InLabel(field->anchor_)), 0,
          Color::Named("selection"));
    // The composed letters stand in the label right after the caret, so they are underlined from
    // there and the caret is drawn behind them.
    under(caret, caret + composing, 1.5f, ink);
    if (!field->caretShown_) return;
    const Rect place = layout.Caret(caret + composing);
    painter.Fill({origin.x + place.x - 0.75f, origin.y + place.y + 2, 1.5f, place.height - 4}, ink);
  }
};

void InputField::Created() {
  Selectable::Created();
  if (!label) return;
  SceneObject* parent = label->Owner()->Parent();
  Ref<SceneObject> below = parent->Child("marks");
  if (!below) below = SceneObject::New("marks", parent);
  below->SetAnchors({0, 0}, {1, 1});
  below->SetSiblingIndex(0);
  below->GetOrAdd<Marks>()->field = this;
  if (multiLine) {
    label->SetWrap(true);
    label->SetAlign("top-left");
  }
  Show();
}

void InputField::SwitchedOn(bool on) {
  Selectable::SwitchedOn(on);
  if (!on) EndEditing();
}

void InputField::Frame() {
  if (!editing_) return;
  const SceneObject* window = label ? label->Owner()->Parent().Get() : nullptr;
  if (window && window->Size() != shownIn_) KeepCaretInSight();  // a layout has given it another width
  // Shown for the first half of each 1.06 seconds since the last Show: after 0.6 it is hidden,
  // after 1.1 it is back. Only a flip asks for a redraw.
  const bool shown = std::fmod(Clock::Unscaled() - blinkFrom_, 2 * kBlink) < kBlink;
  if (std::exchange(caretShown_, shown) != shown) SceneObject::Redraw();
}

void InputField::SetText(std::string text) {
  text_ = std::move(text);
  caret_ = anchor_ = text_.size();
  Show();
}

// --- Editing

Found<InputField> InputField::Edited() {
  SceneObject* selected = EventSystem::Selected();
  InputField* field = selected ? selected->Get<InputField>().Get() : nullptr;
  return field && field->editing_ ? field : nullptr;
}

void InputField::BeginEditing() {
  if (editing_ || !On() || !Interactable()) return;
  Start();
  SelectAll();
  EventSystem::Select(Owner());
}

void InputField::Start() {
  editing_ = true;
  before_ = text_;
  ShowState();
}

// The order matters. Type works only while editing_ is set, so composed letters go in first, as a
// copy because Type clears composing_. Then editing_ drops before Show, or KeepCaretInSight would
// start text input again. A second call returns at the exchange, so onEndEdit comes once for each
// editing.
void InputField::EndEditing(bool keep) {
  if (keep && !composing_.empty()) Type(std::string(composing_));  // letters for which no character was chosen yet
  if (!std::exchange(editing_, false)) return;
  composing_.clear();
  ShowState();
  Screen::StopTextInput();
  const bool takenBack = !keep && text_ != before_;
  if (takenBack) text_ = before_;
  caret_ = anchor_ = 0;  // its beginning is in sight again
  Show();
  if (takenBack) onValueChanged.Invoke({text_});
  onEndEdit.Invoke({text_});
}

void InputField::Type(std::string_view text) {
  if (!editing_) return;
  composing_.clear();
  std::string typed;
  for (char c : text) {
    if (c == '\n' && !multiLine) c = ' ';
    if (c == '\n' || (static_cast<unsigned char>(c) >= ' ' && c != 127)) typed += c;
  }
  const size_t from = std::min(caret_, anchor_), to = std::max(caret_, anchor_);
  // What is selected will be replaced, so it doesn't count: with a limit of 10, 8 units in the
  // field and 3 of them selected, 5 are kept and 5 more fit. The rest is cut off.
  if (characterLimit > 0) {
    const auto kept = static_cast<int>(Utf16Length(text_) - Utf16Length(SelectedText()));
    typed = CutUtf16(typed, 0, static_cast<size_t>(std::max(0, characterLimit - kept)));
  }
  // The whole text as it would become is tested, and a misfit refuses the insertion altogether.
  // Show still runs, since composing_ was emptied.
  if (!typed.empty() && Fits(text_.substr(0, from) + typed + text_.substr(to))) Change(from, to, typed);
  Show();
}

void InputField::Compose(std::string_view text) {
  if (!editing_ || composing_ == text) return;
  // The first composed letters remove the selection. They themselves stay out of text_, the limit
  // and the events until they arrive through Type.
  if (!text.empty() && caret_ != anchor_) Change(std::min(caret_, anchor_), std::max(caret_, anchor_), "");
  composing_ = text;
  Show();
}

// Also halfway: "-" and "" may become numbers.
bool InputField::Fits(std::string_view text) const {
  if (contentType != Content::Whole && contentType != Content::Decimal) return true;
  // Only a leading minus is taken off, so one further in fails the digit test. "-1.5" leaves "1.5"
  // with one point: accepted for Decimal, refused for Whole.
  if (text.starts_with('-')) text.remove_prefix(1);
  const auto points = std::count(text.begin(), text.end(), '.');
  return text.find_first_not_of("0123456789.") == text.npos && points <= (contentType == Content::Decimal ? 1 : 0);
}

void InputField::Change(size_t from, size_t to, std::string_view with) {
  // An erase at the edge of the text arrives as an empty range and raises no event. Otherwise
  // text, caret and label are done before listeners hear of it.
  if (from == to && with.empty()) return;
  text_.replace(from, to - from, with);
  caret_ = anchor_ = from + with.size();
  Show();
  onValueChanged.Invoke({text_});
}

void InputField::MoveCaret(size_t to, bool select) {
  caret_ = std::min(to, text_.size());
  if (!select) anchor_ = caret_;
  Show();
}

void InputField::SelectAll() {
  anchor_ = 0;
  caret_ = text_.size();
  Show();
}

std::string InputField::SelectedText() const {
  return text_.substr(std::min(caret_, anchor_), std::max(caret_, anchor_) - std::min(caret_, anchor_));
}

void InputField::Copy(bool cut) {
  if (caret_ == anchor_ || contentType == Content::Password) return;
  Screen::SetClipboard(SelectedText());
  if (cut) Erase(-1, false);
}

void InputField::Erase(int direction, bool word) {
  const size_t other = caret_ != anchor_ ? anchor_ : Beside(caret_, direction, word);
  Change(std::min(caret_, other), std::max(caret_, other), "");
}

// --- Places in the text

size_t InputField::Beside(size_t at, int direction, bool word) const {
  auto one = [&] {
    if (direction > 0) {
      NextChar(text_, at);
    } else {
      // Continuation bytes of UTF-8 look like 10xxxxxx; stepping back over them lands on a
      // character's first byte. From 3 in "aé" it passes 2 and stops at 1.
      do --at;
      while (at > 0 && (text_[at] & 0xC0) == 0x80);
    }
  };
  auto more = [&] { return direction > 0 ? at < text_.size() : at > 0; };
  auto ahead = [&] { return InWord(text_[direction > 0 ? at : at - 1]); };
  if (!more()) return at;
  // By words it first passes what lies between, then the word itself: in "one two" from 3 forward
  // to 7, and from 7 back to 4.
  if (!word) return one(), at;
  while (more() && !ahead()) one();
  while (more() && ahead()) one();
  return at;
}

size_t InputField::LineAway(int direction) const {
  const TextLayout& layout = label->Layout();
  const Rect caret = layout.Caret(InLabel(caret_));
  // y grows upward from 0 at the top of the text, and the caret's y is its bottom. With lines of
  // equal height, one and a half heights up is the middle of the line above, and half a height
  // down that of the line below.
  const float y = caret.y + caret.height * (direction > 0 ? 1.5f : -0.5f);
  if (y > 0) return 0;
  if (y < -layout.Size().y) return text_.size();
  return std::min(layout.ByteAt({caret.x, y}), text_.size());
}

size_t InputField::InLabel(size_t at) const {
  // Each character of a password shows as one bullet of three bytes: offset 3 in "aé", after two
  // characters, becomes 6.
  return contentType == Content::Password
             ? CharCount(std::string_view(text_).substr(0, at)) * std::string_view("•").size()
             : at;
}

size_t InputField::ByteUnder(Vec2 screenPoint) const {
  if (!label) return text_.size();
  const size_t shown = label->Layout().ByteAt(label->Owner()->ToWorld().Inverse() * screenPoint - label->LayoutPlace());
  for (size_t at = 0; at < text_.size(); at = Beside(at, 1))
    if (InLabel(at) >= shown) return at;
  return text_.size();
}

// --- What is seen

void InputField::Show() {
  blinkFrom_ = Clock::Unscaled();
  caretShown_ = true;
  SceneObject::Redraw();
  if (placeholder) placeholder->SetActive(text_.empty() && composing_.empty());
  if (!label) return;
  std::string shown = text_;
  if (contentType == Content::Password) {
    shown.clear();
    for (size_t i = CharCount(text_); i--;) shown += "•";
  }
  label->SetText(shown.insert(InLabel(caret_), composing_));
  KeepCaretInSight();
}

// The text is moved behind its window, which is the label's parent.
void InputField::KeepCaretInSight() {
  SceneObject* text = label->Owner();
  if (!text->Parent()) return;
  const Rect caret = label->Layout().Caret(InLabel(caret_) + composing_.size());
  const Vec2 window = shownIn_ = text->Parent()->Size(), size = label->Layout().Size();
  Vec2 by = text->OffsetMin();
  // caret.y is below zero, so -window.y - caret.y is the least lift that shows the caret's bottom,
  // and -caret.Top() the greatest that still shows its top. In a window 100 high, a caret from
  // -110 down to -130 allows 30 to 110.
  if (multiLine)
    by.y = std::min(std::max({0.f, by.y, -window.y - caret.y}), std::max(0.f, -caret.Top()));
  else
    by.x = std::clamp(by.x, std::min(0.f, window.x - size.x - 2), 0.f);
  if (by.x + caret.x > window.x - 2) by.x = window.x - 2 - caret.x;
  if (by.x + caret.x < 0) by.x = -caret.x;
  text->SetOffsets(by, by);
  if (!editing_) return;
  const Vec2 at = text->ToWorld() * (label->LayoutPlace() + caret.Min());
  Screen::StartTextInput({at.x, at.y, caret.width, caret.height});
}

// --- Keys and pointer

bool InputField::Key(Keys key, bool control, bool shift, char letter) {
  if (!editing_) return false;
  if (!composing_.empty()) return true;  // they belong to the input method
  const size_t low = std::min(caret_, anchor_), high = std::max(caret_, anchor_);
  switch (key) {
    case Keys::Escape: return EndEditing(false), true;
    case Keys::Enter:
      if (multiLine && !control) return Type("\n"), true;
      EndEditing();
      onSubmit.Invoke({text_});
      return true;
    // Without shift a selection collapses to its near end: with 2 to 5 selected, Left goes to 2
    // and Right to 5, wherever the caret is.
    case Keys::Left: return MoveCaret(low != high && !shift ? low : Beside(caret_, -1, control), shift), true;
    case Keys::Right: return MoveCaret(low != high && !shift ? high : Beside(caret_, 1, control), shift), true;
    case Keys::Up:
    case Keys::Down:
      if (multiLine && label) MoveCaret(LineAway(key == Keys::Up ? 1 : -1), shift);
      return multiLine;
    case Keys::Home: return MoveCaret(0, shift), true;
    case Keys::End: return MoveCaret(text_.size(), shift), true;
    case Keys::Backspace: return Erase(-1, control), true;
    case Keys::Delete: return Erase(1, control), true;
    case Keys::Space: return true;  // comes as text
    case Keys::Letter:
      if (control && letter == 'a') SelectAll();
      if (control && (letter == 'c' || letter == 'x')) Copy(letter == 'x');
      if (control && letter == 'v') Type(Screen::Clipboard());
      return true;
    default: return false;
  }
}

uint32_t InputField::HandledEvents() const {
  return Selectable::HandledEvents() | Bit(PointerKind::Click) | (editing_ ? Bit(PointerKind::Drag) : 0);
}

void InputField::OnPointerEvent(PointerKind kind, PointerData& data) {
  Selectable::OnPointerEvent(kind, data);
  if (kind == PointerKind::Deselect) EndEditing();
  if (kind == PointerKind::Select && EventSystem::ShowsSelection()) BeginEditing();
  if (kind == PointerKind::Click) BeginEditing();
  if (data.clicks == 0 || !Interactable()) return;
  if (kind == PointerKind::Down) {
    // Start rather than BeginEditing, which would select everything. A Click that follows finds
    // editing_ set and leaves the caret where the press put it.
    if (!editing_) Start();
    MoveCaret(ByteUnder(data.position), false);
    if (data.clicks == 2) {  // the word
      // Forward to the word's end, then back from there to its start: a press at 5 in "one two"
      // selects 4 to 7.
      caret_ = Beside(caret_, 1, true);
      anchor_ = Beside(caret_, -1, true);
      Show();
    }
    if (data.clicks > 2) SelectAll();
  }
  if (kind == PointerKind::Drag && editing_) MoveCaret(ByteUnder(data.position), true);
}
