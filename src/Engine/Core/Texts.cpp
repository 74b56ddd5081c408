/*
 * Fills placeholders in texts and handles UTF-8 by whole characters. Fill reads each placeholder,
 * hands its value to Formatted and pads the result; Formatted knows the one-letter formats and
 * leaves patterns of 0 and # to Pattern. Counting, cutting and checking read characters through
 * NextChar, which moves on by at least one byte even over damage, so their loops end.
 */
#include "Engine/Core/Texts.h"

#include <cmath>
#include <cstdio>
#include <cstring>

#include "Engine/Core/Numbers.h"

namespace {
constexpr int64_t kMostDigits = 60, kWidest = 1000;  // players rewrite texts and hand them on

std::string Thousands(std::string digits) {
  size_t end = digits.find('.');
  if (end == digits.npos) end = digits.size();
  size_t start = digits.starts_with('-') ? 1 : 0;
  // Goes from the dot to the left, so an insert does not shift the places still to come:
  // "-1234567.5" becomes "-1234,567.5", then "-1,234,567.5". The bound keeps a comma from the
  // front of "123" and "-123".
  for (size_t i = end; i > start + 3;) digits.insert(i -= 3, ",");
  return digits;
}

// A pattern such as "0.##" or "#,##0.0": zeros are digits that are always there.
std::string Pattern(double x, std::string_view pattern) {
  size_t dot = pattern.find('.');
  std::string_view whole = pattern.substr(0, dot), part = dot == pattern.npos ? "" : pattern.substr(dot + 1);
  size_t least = std::count(part.begin(), part.end(), '0'), most = least + std::count(part.begin(), part.end(), '#');
  size_t digits = std::count(whole.begin(), whole.end(), '0');
  std::string s = FixedText(std::fabs(x), static_cast<int>(std::min<size_t>(most, kMostDigits)));
  // What rounds to zero loses its sign: -0.001 by "0.##" is "0", not "-0".
  bool negative = x < 0 && s.find_first_not_of("0.") != s.npos;
  if (size_t at = s.find('.'); at != s.npos) {
    while (s.size() - at - 1 > least && s.back() == '0') s.pop_back();
    if (s.back() == '.') s.pop_back();
  }
  size_t before = std::min(s.find('.'), s.size());
  // A pattern without a 0 before the dot drops the lone zero: 0.5 by "#.##" is ".5", while a plain
  // "0" stays.
  if (digits == 0 && s.starts_with("0") && before == 1 && s.size() > 1) s.erase(0, 1);
  if (before < digits) s.insert(0, digits - before, '0');
  if (whole.find(',') != whole.npos) s = Thousands(s);
  return negative ? "-" + s : s;
}

std::string Formatted(const Value& v, std::string_view how) {
  if (how.empty() || !(v.IsNumber() || v.Type() == Value::Bool)) return v.ToStr();
  // The bit makes a capital small and leaves digits as they are, so "0" or "00" matches no case
  // and reaches Pattern below.
  char kind = static_cast<char>(how[0] | 0x20);
  auto count = ParseWhole(how.substr(1));
  if (how.size() == 1 || count) {
    int n = static_cast<int>(std::clamp(count.value_or(-1), int64_t{-1}, kMostDigits));
    switch (kind) {
      case 'f': return FixedText(v.ToDouble(), n < 0 ? 2 : n);
      case 'n': return Thousands(FixedText(v.ToDouble(), n < 0 ? 2 : n));
      case 'p': return Thousands(FixedText(v.ToDouble() * 100, n < 0 ? 2 : n)) + "%";
      case 'd': {
        std::string s = NumberText(v.ToLong());
        // Zeros go behind the sign: -7 by "d3" is "-007".
        size_t sign = s.starts_with('-');
        if (n > 0 && s.size() - sign < static_cast<size_t>(n))
          s.insert(sign, static_cast<size_t>(n) - (s.size() - sign), '0');
        return s;
      }
      case 'x': {
        // Room for the most digits and the closing null; 64 bits need only 16.
        char buffer[kMostDigits + 1];
        snprintf(buffer, sizeof buffer, how[0] == 'x' ? "%0*llx" : "%0*llX", std::max(n, 1),
                 static_cast<long long>(v.ToLong()));
        return buffer;
      }
      default: break;
    }
  }
  if (how.find_first_of("0#") != how.npos) return Pattern(v.ToDouble(), how);
  return v.ToStr();
}

std::string Fill(std::string_view format, const Args& args, bool strict) {
  std::string out;
  out.reserve(format.size() + 16);
  // Throws only when strict; otherwise it returns, and the code after each call copies the piece
  // as it stands.
  auto fail = [&](const char* why) {
    if (strict) throw FormatError(std::string(why) + " in the text \"" + std::string(format) + "\"");
  };
  for (size_t i = 0; i < format.size(); ++i) {
    char c = format[i];
    if ((c == '{' || c == '}') && i + 1 < format.size() && format[i + 1] == c) {
      out += c;
      ++i;
      continue;
    }
    if (c != '{') {
      if (c == '}') fail("a brace that closes nothing");
      out += c;
      continue;
    }
    size_t end = format.find('}', i);
    if (end == format.npos) {
      fail("a brace that is never closed");
      out += format.substr(i);
      break;
    }
    std::string_view inside = format.substr(i + 1, end - i - 1);
    // The colon is sought before the comma, since a pattern may hold commas too: in "{0,8:#,##0}"
    // the width is 8 and the pattern "#,##0".
    size_t colon = inside.find(':');
    std::string_view how = colon == inside.npos ? "" : inside.substr(colon + 1);
    inside = inside.substr(0, colon);
    size_t comma = inside.find(',');
    auto index = ParseWhole(inside.substr(0, comma));
    if (!index || *index < 0 || static_cast<size_t>(*index) >= args.size()) {
      fail(index ? "a placeholder without its argument" : "a placeholder without a number");
      out += format.substr(i, end - i + 1);
    } else {
      std::string s = Formatted(args[static_cast<size_t>(*index)], how);
      int64_t width = comma == inside.npos ? 0 : ParseWhole(inside.substr(comma + 1)).value_or(0);
      // Comes before std::abs, which has no result for the lowest int64_t.
      width = std::clamp(width, -kWidest, kWidest);
      // A longer text is not cut. A positive width puts the blanks in front, a negative one
      // behind.
      int64_t missing = std::abs(width) - static_cast<int64_t>(Utf16Length(s));
      if (missing > 0) s.insert(width > 0 ? 0 : s.size(), static_cast<size_t>(missing), ' ');
      out += s;
    }
    i = end;
  }
  return out;
}

// Cuts by units that `size` gives for each character.
template <class Size>
std::string_view Cut(std::string_view text, size_t start, size_t count, Size size) {
  // A start that falls inside a character of two units moves behind it, so that character is left
  // out.
  size_t at = 0, passed = 0;
  while (at < text.size() && passed < start) passed += size(NextChar(text, at));
  size_t from = at, taken = 0;
  while (at < text.size() && taken < count) {
    size_t next = at;
    size_t units = size(NextChar(text, next));
    // Compared with what is left, since adding to a count of npos would wrap around.
    if (units > count - taken) break;
    taken += units;
    at = next;
  }
  return text.substr(from, at - from);
}
size_t One(char32_t) { return 1; }
size_t Units(char32_t c) { return c > 0xFFFF ? 2 : 1; }
}  // namespace

std::string Format(std::string_view format, const Args& args) { return Fill(format, args, true); }
std::string FormatLine(std::string_view format, const Args& args) {
  return args.empty() ? std::string(format) : Fill(format, args, false);
}

char32_t NextChar(std::string_view text, size_t& at) {
  // Past the end it reads 0, which is no continuation byte, so a character cut off by the end
  // counts as damaged.
  auto byte = [&](size_t i) { return i < text.size() ? static_cast<uint8_t>(text[i]) : 0; };
  uint8_t first = byte(at);
  // How many bytes follow the first; 9 marks 0x80 to 0xC1, which cannot begin a character. Bytes
  // from 0xF5 get 2 here and are refused below.
  size_t more = first < 0x80 ? 0 : first >= 0xF0 && first < 0xF5 ? 3 : first >= 0xE0 ? 2 : first >= 0xC2 ? 1 : 9;
  if (more == 0) return ++at, first;
  if (more > 3 || first >= 0xF5) return ++at, 0xFFFD;
  // Keeps the payload of the first byte: C3 A9 gives 3, then 3 << 6 | 0x29 = 0xE9.
  char32_t c = first & (0x3F >> more);
  for (size_t i = 1; i <= more; ++i) {
    // Only one byte is passed, so a sound character right behind the damage is still read.
    if ((byte(at + i) & 0xC0) != 0x80) return ++at, 0xFFFD;
    c = c << 6 | (byte(at + i) & 0x3F);
  }
  // Refuses a character written with more bytes than it needs: E0 80 80 would give 0, below 0x800.
  constexpr char32_t kLeast[] = {0, 0x80, 0x800, 0x10000};
  const bool isHalfAPair = c >= 0xD800 && c < 0xE000;
  if (c < kLeast[more] || c > 0x10FFFF || isHalfAPair) return ++at, 0xFFFD;
  at += more + 1;
  return c;
}

void AppendChar(std::string& text, char32_t c) {
  if (c < 0x80) {
    text += static_cast<char>(c);
  } else if (c < 0x800) {
    text += {static_cast<char>(0xC0 | c >> 6), static_cast<char>(0x80 | (c & 0x3F))};
  } else if (c < 0x10000) {
    text += {static_cast<char>(0xE0 | c >> 12), static_cast<char>(0x80 | (c >> 6 & 0x3F)),
             static_cast<char>(0x80 | (c & 0x3F))};
  } else {
    text += {static_cast<char>(0xF0 | c >> 18), static_cast<char>(0x80 | (c >> 12 & 0x3F)),
             static_cast<char>(0x80 | (c >> 6 & 0x3F)), static_cast<char>(0x80 | (c & 0x3F))};
  }
}

// Whole records pass here, most of them plain letters.
size_t ValidLength(std::string_view text) {
  for (size_t at = 0; at < text.size();) {
    // This start value fails the test below when fewer than eight bytes are left, so the tail goes
    // byte by byte.
    uint64_t eight = 0x80;
    if (at + 8 <= text.size()) memcpy(&eight, text.data() + at, 8);
    if ((eight & 0x8080808080808080) == 0) {
      at += 8;
    } else if (static_cast<int8_t>(text[at]) >= 0) {
      ++at;
    } else {
      const size_t from = at;
      // A U+FFFD truly written in the text is sound; only its own bytes tell it from damage.
      if (NextChar(text, at) == 0xFFFD && text.substr(from, at - from) != "\uFFFD") return from;
    }
  }
  return text.size();
}

size_t CharCount(std::string_view text) {
  size_t n = 0;
  for (size_t at = 0; at < text.size(); ++n) NextChar(text, at);
  return n;
}
std::string_view CutChars(std::string_view text, size_t start, size_t count) { return Cut(text, start, count, One); }

size_t Utf16Length(std::string_view text) {
  size_t n = 0;
  for (size_t at = 0; at < text.size();) n += Units(NextChar(text, at));
  return n;
}
std::string_view CutUtf16(std::string_view text, size_t start, size_t count) { return Cut(text, start, count, Units); }

std::vector<std::string> Split(std::string_view text, std::string_view separator) {
  std::vector<std::string> out;
  for (size_t from = 0;;) {
    // An empty separator would match everywhere without moving on, so the text comes back whole.
    size_t to = separator.empty() ? text.npos : text.find(separator, from);
    // There is at least one piece, and empty ones are kept: "a,,b" gives "a", "" and "b".
    out.emplace_back(text.substr(from, to - from));
    if (to == text.npos) return out;
    from = to + separator.size();
  }
}

std::string Join(std::string_view separator, const std::vector<std::string>& texts) {
  std::string out;
  for (size_t i = 0; i < texts.size(); ++i) {
    if (i) out += separator;
    out += texts[i];
  }
  return out;
}

std::string Replace(std::string_view text, std::string_view what, std::string_view with) {
  // What was put in is not searched again: "aaaa" with "aa" replaced by "a" gives "aa".
  return what.empty() ? std::string(text) : Join(with, Split(text, what));
}

std::string_view Trimmed(std::string_view text) {
  constexpr std::string_view kBlank = " \t\r\n\v\f";
  size_t from = text.find_first_not_of(kBlank);
  return from == text.npos ? std::string_view() : text.substr(from, text.find_last_not_of(kBlank) - from + 1);
}

std::string Lower(std::string_view text) {
  std::string out(text);
  for (char& c : out)
    if (c >= 'A' && c <= 'Z') c = static_cast<char>(c + 32);
  return out;
}

std::string Hex(std::string_view bytes) {
  std::string out;
  out.reserve(bytes.size() * 2);
  for (char c : bytes) {
    // Without the cast a signed char could give a negative index; the mask below needs none.
    out += "0123456789abcdef"[static_cast<uint8_t>(c) >> 4];
    out += "0123456789abcdef"[c & 15];
  }
  return out;
}

std::string PlainText(std::string_view richText) {
  std::string out;
  for (size_t i = 0; i < richText.size(); ++i) {
    char c = richText[i], next = i + 1 < richText.size() ? richText[i + 1] : ' ';
    // A tag needs a letter or slash right after the < and a > further on, so "1 < 2" and "<3"
    // stay.
    size_t end =
        c == '<' && (isalpha(static_cast<unsigned char>(next)) || next == '/') ? richText.find('>', i) : richText.npos;
    if (end != richText.npos)
      i = end;
    else
      out += c == '\n' ? ' ' : c;
  }
  return out;
}
