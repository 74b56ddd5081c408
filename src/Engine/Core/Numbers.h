// The rules for numbers that the whole game shares. No rule depends on the system's locale.
#pragma once
#include <cstdint>
#include <limits>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>

struct DivisionByZero : std::runtime_error {
  DivisionByZero() : runtime_error("division by zero") {}
};

constexpr int kMaxInt = std::numeric_limits<int>::max();
constexpr int kMinInt = std::numeric_limits<int>::min();

// Cuts toward zero. What is not a number or lies out of range gives the smallest int, which some formulas rely on.
constexpr int Truncate(double x) { return x > -2147483649.0 && x < 2147483648.0 ? static_cast<int>(x) : kMinInt; }
constexpr int64_t TruncateLong(double x) {
  return x >= -9223372036854775808.0 && x < 9223372036854775808.0 ? static_cast<int64_t>(x)
                                                                  : std::numeric_limits<int64_t>::min();
}
// The nearest whole number, halves to the even neighbour.
double RoundEven(double x);
double RoundEven(double x, int decimals);

constexpr int ClampToInt(int64_t x) { return x > kMaxInt ? kMaxInt : x < kMinInt ? kMinInt : static_cast<int>(x); }

// Whole division that fails as a failure, not as a crash.
template <class A, class B>
constexpr auto Divide(A a, B b) {
  if (b == 0) throw DivisionByZero();
  if (b == -1)
    return static_cast<decltype(a / b)>(0 - static_cast<uint64_t>(a));  // the smallest number has no opposite
  return a / b;
}

// A whole number with optional white space around it and a sign, and nothing else; none when it does not fit.
std::optional<int64_t> ParseWhole(std::string_view text);
std::optional<uint64_t> ParseUnsigned(std::string_view text);
std::optional<double> ParseNumber(std::string_view text);

// The shortest text that reads back as the same number.
std::string NumberText(int64_t x);
inline std::string NumberText(int x) { return NumberText(int64_t{x}); }
std::string NumberText(double x);
std::string NumberText(float x);
// A fixed count of decimals, halves away from zero.
std::string FixedText(double x, int decimals);
// The double with the shortest decimal text of a float: 0.1f becomes 0.1.
double Widen(float x);
