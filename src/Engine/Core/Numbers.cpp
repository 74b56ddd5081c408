/*
 * Converts between numbers and text with from_chars and to_chars, which know no locale. Parse is
 * behind the three parsing functions and accepts a text only if all of it is used up after
 * trimming. Shortest writes floating numbers, while FixedText rounds first and then prints its
 * decimals.
 */
#include "Engine/Core/Numbers.h"

#include <charconv>
#include <cmath>

#include "Engine/Core/Texts.h"

namespace {
template <class T>
std::optional<T> Parse(std::string_view text) {
  text = Trimmed(text);
  // from_chars takes no plus sign, so "+5" is read as "5". "+-5" keeps its plus and fails.
  if (text.starts_with('+') && text.size() > 1 && text[1] != '-') text.remove_prefix(1);
  T value{};
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return value;
}

template <class T>
std::string Shortest(T x) {
  if (std::isnan(x)) return "NaN";
  if (std::isinf(x)) return x > 0 ? "Infinity" : "-Infinity";
  char buffer[400];
  double size = std::fabs(static_cast<double>(x));
  // Plain digits for ordinary sizes: 123456789 stays as it is, where the general format would give
  // "1.23456789e+08".
  auto format = size == 0 || (size >= 1e-5 && size < 1e15) ? std::chars_format::fixed : std::chars_format::general;
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, x, format).ptr};
}
}  // namespace

double RoundEven(double x) { return std::nearbyint(x); }

double RoundEven(double x, int decimals) {
  double unit = std::pow(10.0, decimals);
  return std::nearbyint(x * unit) / unit;
}

std::optional<int64_t> ParseWhole(std::string_view text) { return Parse<int64_t>(text); }
std::optional<uint64_t> ParseUnsigned(std::string_view text) { return Parse<uint64_t>(text); }

std::optional<double> ParseNumber(std::string_view text) {
  auto value = Parse<double>(text);
  // from_chars also reads "inf" and "nan", which count as no number here.
  return value && std::isfinite(*value) ? value : std::nullopt;
}

std::string NumberText(int64_t x) { return std::to_string(x); }
std::string NumberText(double x) { return Shortest(x); }
std::string NumberText(float x) { return Shortest(x); }

std::string FixedText(double x, int decimals) {
  if (!std::isfinite(x)) return NumberText(x);
  // Rounds the decimal text, not the binary number: 1.005 has a half that its bits don't show.
  double unit = std::pow(10.0, decimals), scaled = std::fabs(x) * unit;
  // For 1.005 and two decimals, scaled is 100.49999999999999. The next double is 100.5, adding 0.5
  // and cutting gives 101, and the result is 1.01.
  if (scaled < 1e15) x = std::copysign(std::floor(std::nextafter(scaled, INFINITY) + 0.5) / unit, x);
  if (x == 0) x = 0;  // no "-0"
  char buffer[400];
  return {buffer, std::to_chars(buffer, buffer + sizeof buffer, x, std::chars_format::fixed, decimals).ptr};
}

double Widen(float x) {
  if (!std::isfinite(x)) return x;
  char buffer[64];
  double wide = x;
  // Goes by way of the text, since a plain cast of 0.1f gives 0.10000000149011612.
  std::from_chars(buffer, std::to_chars(buffer, buffer + sizeof buffer, x).ptr, wide);
  return wide;
}
