#include "Engine/Graphics/TextLayout.h"

#include "Engine/Core/Numbers.h"
#include "Engine/Core/Texts.h"
#include "Engine/Graphics/Fonts.h"

namespace {
using Glyph = TextLayout::Glyph;
constexpr char32_t kEllipsis = U'…';
constexpr float kSealSize = 1.25f;  // of a seal in a line, in letters

bool In(std::u32string_view set, char32_t c) { return set.find(c) != set.npos; }
bool Blank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool Chinese(char32_t c) {
  return (c >= 0x2E80 && c < 0xD800) || (c >= 0xF900 && c < 0xFB00) || (c >= 0xFE30 && c < 0xFE50) ||
         (c >= 0xFF00 && c < 0xFFF0) || c >= 0x20000;
}

// Whether a line may end between two letters that stand side by side.
bool MayBreak(const Glyph& before, const Glyph& after) {
  constexpr std::u32string_view opening = U"（〔［｛〈《「『【〖‘“([{￥¥$",
                                closing = U"、。，．：；？！）〕］｝〉》」』】〗’”…·～％°,.:;?!)]}%";
  char32_t a = before.character, b = after.character;
  if (after.seal < 0 && Blank(b)) return false;  // blanks hang over the end
  if (before.seal >= 0 || after.seal >= 0) return after.seal >= 0 || !In(closing, b);
  if (Blank(a)) return b != U'·';
  if (In(opening, a) || In(closing, b)) return false;
  if (a == U'—' || b == U'—') return a != b && (a == U'—' || Chinese(a));  // two make one dash
  return Chinese(a) || Chinese(b);
}

// Chinese gives a quotation mark the room of a letter, empty on the outside. The font has the narrow ones of English.
void SpaceQuotes(std::vector<Glyph>& glyphs) {
  constexpr std::u32string_view opening = U"“‘", closing = U"”’";
  constexpr float kRoom = 0.4f;  // in letters
  auto word = [](const Glyph& g) {
    const char32_t c = g.character;
    return g.seal < 0 && ((c >= 0x3400 && c < 0xD800) || c >= 0x20000);
  };
  for (size_t i = 1; i < glyphs.size(); ++i) {
    Glyph &before = glyphs[i - 1], &after = glyphs[i];
    if ((word(before) && In(opening, after.character)) || (In(closing, before.character) && word(after)))
      before.advance += kRoom * before.size;
  }
}

// Reads the tags of a text and hands on its letters.
class Reader {
 public:
  Reader(std::string_view text, const TextStyle& style) : text_(text), style_(style) {}

  void Read() {
    for (size_t at = 0; at < text_.size();) {
      if (style_.rich && text_[at] == '<') {
        size_t end = text_.find('>', at);
        if (end != text_.npos && Tag(text_.substr(at + 1, end - at - 1))) {
          at = end + 1;
          continue;
        }
      }
      char32_t c = NextChar(text_, at);
      if (c != '\r') Add(c, -1);
    }
  }

  std::vector<Glyph> glyphs;  // with line feeds between them
  std::string plain;
  std::vector<std::string> links;
  std::vector<Color> seals;

 private:
  void Add(char32_t c, int seal) {
    const float size = sizes_.empty() ? style_.size : sizes_.back();
    const bool bold = style_.bold || bold_ > 0;
    Color color = colors_.empty() ? style_.color : colors_.back();
    if (quiet_ > 0 && !Color::Parse("quiet", color)) color = color.Faded(0.7f);
    float advance = c == '\n'   ? 0
                    : seal >= 0 ? size * (kSealSize + 0.15f)
                    : c == '\t' ? 2 * size
                                : Fonts::Advance(c, bold) * size + style_.spacing;
    glyphs.push_back({c, static_cast<uint32_t>(plain.size()), 0, advance, size, color, bold,
                      static_cast<int16_t>(open_.empty() ? -1 : open_.back()), static_cast<int16_t>(seal)});
    AppendChar(plain, c);
  }

  // False when this is no tag but text.
  bool Tag(std::string_view tag) {
    const bool ends = tag.starts_with('/');
    if (ends) tag.remove_prefix(1);
    size_t nameEnd = tag.find_first_of(" =");
    std::string_view name = tag.substr(0, nameEnd);
    size_t equals = tag.find('=');
    std::string_view value = equals == tag.npos ? "" : Trimmed(tag.substr(equals + 1));
    if (value.size() > 1 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0])
      value = value.substr(1, value.size() - 2);

    auto change = [&](auto& stack, auto next) {
      if (!ends)
        stack.push_back(next());
      else if (!stack.empty())
        stack.pop_back();
      return true;
    };
    auto count = [&](int& open) { return open = std::max(0, open + (ends ? -1 : 1)), true; };
    if (name == "b") return count(bold_);
    if (name == "i") return count(quiet_);
    if (!ends && value.empty()) return false;
    if (name == "size")
      return change(
          sizes_, [&] { return std::clamp(static_cast<float>(ParseNumber(value).value_or(style_.size)), 1.f, 400.f); });
    if (name == "color")
      return change(colors_, [&] {
        Color color = colors_.empty() ? style_.color : colors_.back();
        if (Color::Parse(value, color) && style_.ink) color = style_.ink(color);
        return color;
      });
    if (name == "a" || name == "link")
      return !style_.links || change(open_, [&] {
        links.emplace_back(value);
        return static_cast<int>(links.size()) - 1;
      });
    if (name == "seal" && !ends) {
      size_t at = 0;
      char32_t c = NextChar(value, at);
      Color color = style_.color;
      if (at < value.size()) Color::Parse(Trimmed(value.substr(at + 1)), color);
      seals.push_back(color);
      Add(c, static_cast<int>(seals.size()) - 1);
      return true;
    }
    return false;
  }

  std::string_view text_;
  const TextStyle& style_;
  std::vector<float> sizes_;
  std::vector<Color> colors_;
  std::vector<int> open_;  // links
  int bold_ = 0, quiet_ = 0;
};

// A dot between two things, "a · b", which parts nothing where the line ends.
bool Parts(const std::vector<Glyph>& glyphs, size_t i) {
  return i > 0 && glyphs[i].character == U'·' && Blank(glyphs[i - 1].character);
}

// The end of the line that starts at `start`: behind its last letter, its blanks or its line feed. A word that is too
// long for a line is parted at its hyphen, if it has one.
size_t LineEnd(const std::vector<Glyph>& glyphs, size_t start, float width) {
  float x = 0;
  size_t mayEnd = start, hyphen = start;
  for (size_t i = start; i < glyphs.size(); ++i) {
    const Glyph& g = glyphs[i];
    if (g.character == '\n') return i + 1;
    const bool counts = i > 1 && glyphs[i - 2].character == U'×';  // "× 3" stays together
    if (i > start && MayBreak(glyphs[i - 1], g) && !counts) mayEnd = i;
    if (i > start && glyphs[i - 1].character == '-') hyphen = i;
    x += g.advance;
    if (width > 0 && x > width + 0.01f && i > start && !Blank(g.character) && !Parts(glyphs, i))
      return mayEnd > start ? mayEnd : hyphen > start ? hyphen : i;
  }
  return glyphs.size();
}

// Behind the last sentence that ends among the first `end` letters, of which there are more; 0 when none does.
size_t SentenceEnd(const std::vector<Glyph>& glyphs, size_t end) {
  constexpr std::u32string_view stops = U".!?。！？", quotes = U"”’」』";
  for (size_t behind = end; behind > 0; --behind) {
    size_t last = behind - 1;
    while (last > 0 && In(quotes, glyphs[last].character)) --last;
    const char32_t stop = glyphs[last].character, next = glyphs[behind].character;
    if (In(stops, stop) && !In(quotes, next) && (Chinese(stop) || next <= ' ')) return behind;
  }
  return 0;
}

// Cuts a line so that "…" still fits behind it.
void Shorten(std::vector<Glyph>& line, const Glyph& model, float width) {
  Glyph dots = model;
  dots.character = kEllipsis;
  dots.seal = -1;
  dots.advance = Fonts::Advance(kEllipsis, dots.bold) * dots.size;
  float x = dots.advance;
  size_t keep = 0;
  while (keep < line.size() && (width <= 0 || x + line[keep].advance <= width + 0.01f)) x += line[keep++].advance;
  line.resize(keep);
  while (!line.empty() && Blank(line.back().character)) line.pop_back();
  if (!line.empty()) dots.at = line.back().at;
  line.push_back(dots);
}

void DropDot(std::vector<Glyph>& line) {
  size_t end = line.size();
  while (end > 0 && Blank(line[end - 1].character)) --end;
  if (end > 0 && Parts(line, end - 1)) line.resize(end - 1);
}

// Places the letters of a line one after the other. Blanks that hang over a soft end do not count.
void Set(TextLayout::Line& line, const TextStyle& style, float size, bool softEnd) {
  float x = 0;
  for (Glyph& g : line.glyphs) {
    g.x = x;
    x += g.advance;
    size = std::max(size, g.size);
    if (!softEnd || !Blank(g.character)) line.width = x;
  }
  line.width = std::max(0.f, line.width - style.spacing);
  const float letters = (Fonts::Ascent() + Fonts::Descent()) * size;
  line.height = letters * style.lineSpacing;
  line.baseline = (line.height - letters) / 2 + Fonts::Ascent() * size;
}
}  // namespace

TextLayout::TextLayout(std::string_view text, const TextStyle& style) {
  Reader reader(text, style);
  reader.Read();
  auto& glyphs = reader.glyphs;
  SpaceQuotes(glyphs);
  plain_ = std::move(reader.plain);
  links_ = std::move(reader.links);
  sealColors_ = std::move(reader.seals);

  auto byte = [&](size_t glyph) {
    return glyph < glyphs.size() ? glyphs[glyph].at : static_cast<uint32_t>(plain_.size());
  };
  for (size_t start = 0, more = true; more;) {
    const size_t end = LineEnd(glyphs, start, style.width);
    const bool fed = end > start && glyphs[end - 1].character == '\n';
    const bool last = LineCount() + 1 == style.maxLines;
    if (const size_t whole = last && end < glyphs.size() ? SentenceEnd(glyphs, end) : 0) {
      glyphs.resize(whole);
      lines_.clear();
      size_ = {};
      start = 0;
      continue;
    }
    Line line{-size_.y, 0, 0, 0, 0, byte(start), byte(end), {}};
    line.glyphs.assign(glyphs.begin() + static_cast<ptrdiff_t>(start),
                       glyphs.begin() + static_cast<ptrdiff_t>(end - fed));
    if (last && end < glyphs.size()) {
      // Filled up with the next word, letter by letter.
      const size_t next = fed ? end : LineEnd(glyphs, end, style.width);
      for (size_t i = end; i < next && glyphs[i].character != '\n'; ++i) line.glyphs.push_back(glyphs[i]);
      Shorten(line.glyphs, glyphs[start], style.width);
    }
    const bool softEnd = !fed && end < glyphs.size();
    if (softEnd) DropDot(line.glyphs);
    Set(line, style, line.glyphs.empty() ? (fed ? glyphs[start].size : style.size) : 0, softEnd);
    const float room = fed && !last && end < glyphs.size() ? style.paragraph * line.height : 0;
    size_ = {std::max(size_.x, line.width), size_.y + line.height + room};
    lines_.push_back(std::move(line));
    more = !last && (fed || softEnd);  // a line feed at the very end opens one more line
    start = end;
  }

  if (style.align == TextAlign::Left) return;
  for (Line& line : lines_) {
    float room = std::max(0.f, (style.width > 0 ? style.width : size_.x) - line.width);
    line.left = style.align == TextAlign::Center ? room / 2 : room;
    for (Glyph& g : line.glyphs) g.x += line.left;
  }
}

int TextLayout::LinkAt(Vec2 point) const {
  constexpr float kFinger = 10;  // a short word is hard to hit
  int nearest = -1;
  float least = kFinger;
  for (const Line& line : lines_)
    for (const Glyph& g : line.glyphs) {
      if (g.link < 0) continue;
      const float aside = std::max({g.x - point.x, point.x - g.x - g.advance, 0.f}),
                  off = std::max({point.y - line.top, line.top - line.height - point.y, 0.f});
      if (const float away = std::hypot(aside, off); away < least) nearest = g.link, least = away;
    }
  return nearest;
}

Vec2 TextLayout::LinkCenter(int link) const {
  for (const Line& line : lines_) {
    auto first = std::find_if(line.glyphs.begin(), line.glyphs.end(), [&](const Glyph& g) { return g.link == link; });
    if (first == line.glyphs.end()) continue;
    auto end = std::find_if(first, line.glyphs.end(), [&](const Glyph& g) { return g.link != link; });
    return {(first->x + end[-1].x + end[-1].advance) / 2, line.top - line.height / 2};
  }
  return {};
}

Rect TextLayout::Caret(size_t at) const {
  if (lines_.empty()) return {};
  auto line = std::find_if(lines_.begin(), lines_.end() - 1, [&](const Line& l) { return at < l.end; });
  float x = line->left;
  for (const Glyph& g : line->glyphs) {
    x = g.x;
    if (g.at >= at) break;
    x += g.advance;
  }
  return {x, line->top - line->height, 1, line->height};
}

size_t TextLayout::ByteAt(Vec2 point) const {
  if (lines_.empty()) return 0;
  auto line = std::find_if(lines_.begin(), lines_.end() - 1, [&](const Line& l) { return point.y > l.top - l.height; });
  for (const Glyph& g : line->glyphs)
    if (point.x < g.x + g.advance / 2) return g.at;
  // Behind the last letter, but before a line feed or the first letter of the next line.
  if (line->glyphs.empty()) return line->at;
  size_t end = line->glyphs.back().at;
  NextChar(plain_, end);
  return line + 1 != lines_.end() && end == line->end ? line->glyphs.back().at : end;
}
