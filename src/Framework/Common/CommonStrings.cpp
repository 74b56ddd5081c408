/*
 * Compares versions, converts numbers and colours to text, and measures, wraps and shortens UTF-8
 * text. The width functions share IsLead and WidthOf and step by whole letters with NextChar; the
 * wrapping and counting ones use TagEnd to pass over tags. Logs go through MergeRepeatLines, which
 * folds equal lines with Repeated and then hands the result to TrimLogHead.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"

namespace {
constexpr char kHex[] = "0123456789ABCDEF";

// In UTF-8 the bytes after the first of a letter have the form 10xxxxxx, so counting the other
// bytes counts letters.
bool IsLead(char byte) { return (byte & 0xC0) != 0x80; }
// Any letter outside ASCII counts 2, an accented Latin one too.
int WidthOf(char lead) { return static_cast<unsigned char>(lead) < 128 ? 1 : 2; }

// The end of the tag that starts here; a "<" that is never closed is no tag.
size_t TagEnd(std::string_view text, size_t at) {
  size_t close = text.find('>', at);
  return close == text.npos ? at : close + 1;
}
bool IsColorTag(std::string_view text, size_t at) {
  return text.substr(at).starts_with("<c") || text.substr(at).starts_with("</c");
}

std::string WithoutLastBreak(std::string text) {
  if (text.ends_with('\n')) text.pop_back();
  return text;
}

int CountOf(std::string_view text, std::string_view what) {
  int count = 0;
  for (size_t at = 0; (at = text.find(what, at)) != text.npos; at += what.size()) ++count;
  return count;
}
}  // namespace

int Common::CompareVersion(std::string_view a, std::string_view b) {
  auto left = Split(a, "."), right = Split(b, ".");
  const size_t parts = std::max(left.size(), right.size());
  // Missing parts count as 0, so "1.2" equals "1.2.0". Parts compare as numbers: "1.10" is newer
  // than "1.9" and gives 1.
  left.resize(parts, "0");
  right.resize(parts, "0");
  for (size_t i = 0; i < parts; ++i)
    if (int difference = SaturatingSub(Value(left[i]).ToInt(), Value(right[i]).ToInt())) return difference;
  return 0;
}

// The leading :: is needed; without it the function would call itself.
int Common::ClampToInt(int64_t value) { return ::ClampToInt(value); }
// Widened before adding, since an int sum could overflow before it is clamped.
int Common::SaturatingAdd(int a, int b) { return ::ClampToInt(int64_t{a} + b); }
int Common::SaturatingSub(int a, int b) { return ::ClampToInt(int64_t{a} - b); }

std::string Common::JoinNonEmpty(std::string_view separator, const std::vector<std::string>& texts) {
  std::vector<std::string> some;
  std::copy_if(texts.begin(), texts.end(), std::back_inserter(some), [](auto& text) { return !text.empty(); });
  return Join(separator, some);
}

bool Common::IsDigits(std::string_view text) { return text.find_first_not_of("0123456789") == text.npos; }

std::string Common::PadLeft(std::string_view text, int width, char fill) {
  // Counts letters, not bytes. A text already as long as the width stays whole.
  const int missing = width - static_cast<int>(CharCount(text));
  return std::string(std::max(missing, 0), fill) + std::string(text);
}
std::string Common::PadLeft(int number, int width, char fill) { return PadLeft(NumberText(number), width, fill); }

std::string Common::FirstToStr(const Args& values) { return values.empty() ? "" : values[0].ToStr(); }

std::string Common::HexLower(std::string_view bytes) { return Hex(bytes); }

std::string Common::HexJoin(std::string_view bytes, bool hex, std::string_view separator) {
  std::vector<std::string> texts;
  for (char byte : bytes)
    texts.push_back(hex ? Hex(std::string_view(&byte, 1)) : std::to_string(static_cast<unsigned char>(byte)));
  return Join(separator, texts);
}

std::string Common::FormatSize(int64_t bytes, std::string_view numberFormat) {
  constexpr std::string_view units = "bkmg";
  double size = static_cast<double>(bytes);
  size_t unit = 0;
  // 1536 becomes 1.5 with unit k, while exactly 1024 stays in b. From g on the number just grows.
  for (; size > 1024 && unit + 1 < units.size(); ++unit) size /= 1024;
  return ::Format("{0:" + std::string(numberFormat) + "}", {size}) + units[unit];
}

uint32_t Common::ColorToRGBA(const Color& color) {
  uint32_t rgba = 0;
  for (float channel : {color.r, color.g, color.b, color.a})
    rgba = rgba << 8 | static_cast<uint32_t>(RoundEven(std::clamp(channel, 0.f, 1.f) * 255));
  return rgba;
}
std::string Common::ColorToHex(const Color& color) { return IntToHex6(static_cast<int>(ColorToRGBA(color) >> 8)); }
std::string Common::IntToHex6(int value) {
  std::string text;
  // Takes the low 24 bits, four at a time from the top: 255 gives "0000FF".
  for (int bits = 20; bits >= 0; bits -= 4) text += kHex[value >> bits & 15];
  return text;
}

int Common::TextWidth(std::string_view text) {
  int width = 0;
  for (char byte : text)
    if (IsLead(byte)) width += WidthOf(byte);
  return width;
}

std::string Common::SubstringByWidth(std::string_view text, size_t start, int maxWidth) {
  size_t end;
  int width;
  return SubstringByWidthEx(text, start, maxWidth, end, width);
}

std::string Common::SubstringByWidthEx(std::string_view text, size_t start, int maxWidth, size_t& end, int& width) {
  width = 0;
  end = std::min(start, text.size());
  const size_t from = end;
  // A letter that would pass the limit stays out whole: a limit of 3 on "ab中" gives "ab", with
  // width 2 and end 2. A caller that continues from `end` needs a limit of at least 2, or a wide
  // letter holds it in place.
  while (end < text.size() && width + WidthOf(text[end]) <= maxWidth) {
    width += WidthOf(text[end]);
    NextChar(text, end);
  }
  return std::string(text.substr(from, end - from));
}

int Common::VisibleLength(std::string_view text) {
  int length = 0;
  for (size_t at = 0; at < text.size();) {
    // Any closed <...> is a tag here, not just colours; an unclosed "<" counts as a letter.
    size_t end = text[at] == '<' ? TagEnd(text, at) : at;
    if (end > at) {
      at = end;
    } else {
      NextChar(text, at);
      ++length;
    }
  }
  return length;
}

std::string Common::WrapText(std::string_view text, int n) {
  if (text.empty() || n < 1) return std::string(text);
  std::string wrapped;
  int visible = 0;
  for (size_t at = 0; at < text.size();) {
    const size_t from = at;
    if (IsColorTag(text, at) && TagEnd(text, at) > at) {
      at = TagEnd(text, at);
    } else if (text[at] == '\n') {
      ++at;
      visible = 0;
    } else {
      // The break waits for the next letter. So a text of exactly n letters gets none, a closing
      // colour tag stays on its line, and a break already in the text is not doubled.
      if (visible == n) wrapped += '\n', visible = 0;
      NextChar(text, at);
      ++visible;
    }
    wrapped += text.substr(from, at - from);
  }
  return WithoutLastBreak(wrapped);
}

std::string Common::WrapTextWide(std::string_view text, int width) {
  if (text.empty() || width < 1) return std::string(text);
  std::string wrapped;
  int taken = 0;  // of the current line
  for (size_t at = 0; at < text.size();) {
    const size_t from = at;
    // Tags starting with "<c", "<a" or "</" have no width; for other characters find gives npos,
    // which is not below 3.
    const bool tag = text[at] == '<' && at + 1 < text.size() && std::string_view("ca/").find(text[at + 1]) < 3;
    if (tag && TagEnd(text, at) > at) {
      at = TagEnd(text, at);
    } else if (text[at] == '\n') {
      ++at;
      if (std::exchange(taken, 0) == 0) continue;  // empty lines disappear
    } else {
      const int wide = WidthOf(text[at]);
      const bool stays = text[at] == ',' || text[at] == '.';  // punctuation never begins a line
      // The first letter of a line is always taken, even if wider than the limit, so no empty line
      // arises. A comma or full stop may stand past the limit.
      if (taken > 0 && taken + wide > width && !stays) wrapped += '\n', taken = 0;
      NextChar(text, at);
      taken += wide;
    }
    wrapped += text.substr(from, at - from);
  }
  return WithoutLastBreak(wrapped);
}

namespace {
// MergeRepeatLines finds the counts of an earlier merge by these same pieces, so text merged with
// other ones would no longer be recognised.
constexpr std::string_view kBefore = "<b><color=magenta>", kTimes = " × ", kAfter = "</color></b>";
}

std::string Common::Repeated(int count, std::string_view line) {
  if (count < 2) return std::string(line);
  return std::string(kBefore).append(std::to_string(count)).append(kTimes).append(kAfter).append(line);
}

std::string Common::MergeRepeatLines(std::string_view text, int maxLength) {
  // How often a line stands for itself: one merged before counts as often as it says.
  const auto takeCount = [](std::string_view& line) {
    const size_t end = line.starts_with(kBefore) ? line.find(kAfter) : line.npos;
    if (end == line.npos) return 1;
    // atoi stops at the space before the ×; anything below 1 counts as one line.
    const int count = std::max(1, atoi(std::string(line.substr(kBefore.size(), end - kBefore.size())).c_str()));
    line.remove_prefix(end + kAfter.size());
    return count;
  };
  std::string merged;
  const auto lines = Split(text, "\n");
  for (size_t i = 0; i < lines.size();) {
    std::string_view line = lines[i++];
    int count = takeCount(line);
    for (; i < lines.size(); ++i) {
      std::string_view next = lines[i];
      const int more = takeCount(next);
      // The differing line is not consumed: `i` stays on it, and the outer loop reads it again
      // with its count.
      if (next != line) break;
      count += more;
    }
    // Empty lines are dropped, but they still end a run, so equal lines on both sides of one stay
    // apart.
    if (!line.empty()) merged.append(Repeated(count, line)).append("\n");
  }
  return maxLength < 1 ? merged : TrimLogHead(merged, maxLength);
}

// Keeps the lines of the last half of maxLength, and drops what a colour from before the cut would still have covered.
std::string Common::TrimLogHead(std::string_view text, int maxLength) {
  const int length = static_cast<int>(CharCount(text));
  if (maxLength >= length || maxLength >= VisibleLength(text)) return std::string(text);
  // With 1000 letters and a maxLength of 400, the last 200 remain, tags counted. Keeping half
  // leaves room for the log to grow before the next cut.
  std::string_view rest = CutChars(text, length - maxLength / 2);
  const size_t lineEnd = rest.find('\n');
  if (lineEnd != rest.npos) {
    rest.remove_prefix(lineEnd + 1);
  } else {  // one long line: at least no half tag
    const size_t open = rest.find('<'), close = rest.find('>');
    // A ">" ahead of any "<" shows that the cut fell inside a tag, whose rest goes too.
    if (close < open && close != rest.npos) rest.remove_prefix(close + 1);
  }
  // Taken after the cut has moved, so that the tags dropped on the way are counted as well.
  const std::string_view before = text.substr(0, text.size() - rest.size());
  for (int open = CountOf(before, "<c") - CountOf(before, "</c"); open > 0; --open) {
    const size_t closing = rest.find("</c");
    if (closing == rest.npos) break;
    rest.remove_prefix(TagEnd(rest, closing));
    // With one colour open, "old</color>\nnew" becomes "new": the break goes with the text it
    // ended, or an empty line would be left.
    if (open == 1 && rest.starts_with('\n')) rest.remove_prefix(1);
  }
  return "<color=magenta>...</color>\n" + std::string(rest);
}
