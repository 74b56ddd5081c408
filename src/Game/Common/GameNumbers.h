// Numbers as the rules reckon with them: sums that stop somewhere, and what can be paid.
#pragma once
#include <cstdint>
#include <vector>

namespace GameUtil {
constexpr int MaxValue = 2000000000, MinValue = -2000000000;

// With `jitter` what is too large ends a little below the largest int, so that orders stay varied.
int CapToInt(int64_t value, bool jitter);
float Round3(float value);
inline int Sign(int64_t value) { return value > 0 ? 1 : value < 0 ? -1 : 0; }
// Money and counts of things add up with these two: they stop at two thousand million either way, and an amount below 1
// changes nothing. For other sums, of feelings or of properties, ClampToInt(int64_t{a} + b) is enough.
int AddClamp(int a, int b);
int SubClamp(int a, int b);
int AtLeastOne(int64_t value);
int MulClamp(const std::vector<float>& factors);

bool CanAfford(int64_t have, int64_t cost);  // nothing is for free
}  // namespace GameUtil
