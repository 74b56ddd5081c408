/*
 * Intersects rectangles, reads colours from text, and carries points, rectangles and colours to
 * and from lists of numbers. Numbers does the reading for all of the lists, and the length of a
 * list decides which form it is. Colours given as text go through Color::Parse, which takes hex
 * digits or looks a name up in the palette that Define fills.
 */
#include "Engine/Core/Geometry.h"

#include <algorithm>
#include <map>

namespace {
// Made at the first use and never destroyed, so the start and end of other static objects cannot
// come before or after it.
std::map<std::string, Color, std::less<>>& Palette() {
  static auto& palette = *new std::map<std::string, Color, std::less<>>;
  return palette;
}

// Reads `count` numbers of a list.
bool Numbers(const Value& v, std::initializer_list<float*> to) {
  auto list = v.To<JsonArray>();
  // A list of another length is refused before anything is written, so a caller can try one form
  // after the other.
  if (!list || list->Size() != to.size()) return false;
  size_t i = 0;
  for (float* f : to) *f = list->items[i++].ToFloat();
  return std::all_of(list->begin(), list->end(), [](const Value& x) { return x.IsNumber(); });
}
}  // namespace

Rect Rect::Intersect(const Rect& r) const {
  float left = std::max(x, r.x), bottom = std::max(y, r.y);
  // Rectangles that do not meet get size 0 instead of a negative one: spans 0 to 2 and 5 to 7 give
  // left 5 and width max(0, 2 - 5) = 0.
  return {left, bottom, std::max(0.f, std::min(Right(), r.Right()) - left),
          std::max(0.f, std::min(Top(), r.Top()) - bottom)};
}

bool Color::Parse(std::string_view text, Color& to) {
  if (!text.starts_with('#')) {
    auto it = Palette().find(text);
    if (it == Palette().end()) return false;
    to = it->second;
    return true;
  }
  std::string digits(text.substr(1));
  // "#f80" becomes ff8800 here and ff8800ff in the next step, which is opaque.
  if (digits.size() == 3) digits = {digits[0], digits[0], digits[1], digits[1], digits[2], digits[2]};
  if (digits.size() == 6) digits += "ff";
  // Checked first because stoul throws on text without digits and would accept a sign or a leading
  // space. Eight hex digits just fill 32 bits.
  if (digits.size() != 8 || digits.find_first_not_of("0123456789abcdefABCDEF") != digits.npos) return false;
  auto bits = static_cast<uint32_t>(std::stoul(digits, nullptr, 16));
  to = {static_cast<float>(bits >> 24) / 255.f, static_cast<float>(bits >> 16 & 255) / 255.f,
        static_cast<float>(bits >> 8 & 255) / 255.f, static_cast<float>(bits & 255) / 255.f};
  return true;
}

void Color::Define(std::string_view name, Color color) { Palette().insert_or_assign(std::string(name), color); }

Color Color::Named(std::string_view name) {
  // Starts as opaque white, which Parse leaves alone when it fails.
  Color c;
  Parse(name, c);
  return c;
}

Value Convert<Vec2>::From(const Vec2& v) { return Make<JsonArray>(std::vector<Value>{v.x, v.y}); }
bool Convert<Vec2>::To(const Value& v, Vec2& to) { return Numbers(v, {&to.x, &to.y}); }
Value Convert<Vec3>::From(const Vec3& v) { return Make<JsonArray>(std::vector<Value>{v.x, v.y, v.z}); }
bool Convert<Vec3>::To(const Value& v, Vec3& to) {
  // [1, 2] fails the first try by its length and then fills x and y, while z keeps what it held.
  return Numbers(v, {&to.x, &to.y, &to.z}) || Numbers(v, {&to.x, &to.y});
}
Value Convert<Rect>::From(const Rect& v) { return Make<JsonArray>(std::vector<Value>{v.x, v.y, v.width, v.height}); }
bool Convert<Rect>::To(const Value& v, Rect& to) { return Numbers(v, {&to.x, &to.y, &to.width, &to.height}); }
Value Convert<Color>::From(const Color& v) { return Make<JsonArray>(std::vector<Value>{v.r, v.g, v.b, v.a}); }
bool Convert<Color>::To(const Value& v, Color& to) {
  // Three numbers leave the opacity as it was, which is 1 in a fresh Color.
  return v.IsText() ? Color::Parse(v.View(), to)
                    : Numbers(v, {&to.r, &to.g, &to.b, &to.a}) || Numbers(v, {&to.r, &to.g, &to.b});
}
