/*
 * Keeps game arithmetic within int range by working in wider types and clamping before the result
 * is narrowed.
 */
#include "Game/Common/GameNumbers.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"

namespace GameUtil {
int CapToInt(int64_t value, bool jitter) {
  if (value < kMaxInt) return ClampToInt(value);
  return kMaxInt - (jitter ? Common::Rand(100000000, 50000000) : 100000000);
}

float Round3(float value) { return static_cast<float>(Truncate(RoundEven(value * 1000))) / 1000; }

// A b below 1 changes nothing, so a negative amount cannot turn adding into taking; SubClamp does
// likewise.
int AddClamp(int a, int b) {
  return b < 1 ? a : static_cast<int>(std::min<int64_t>(static_cast<int64_t>(a) + b, MaxValue));
}

int SubClamp(int a, int b) {
  return b < 1 ? a : static_cast<int>(std::max<int64_t>(static_cast<int64_t>(a) - b, MinValue));
}

int AtLeastOne(int64_t value) { return ClampToInt(std::max<int64_t>(value, 1)); }

int MulClamp(const std::vector<float>& factors) {
  // No factors give 0, not the 1 of an empty product.
  double product = factors.empty() ? 0 : 1;
  for (float factor : factors) product *= factor;
  return Truncate(std::clamp(product, static_cast<double>(MinValue), static_cast<double>(kMaxInt)));
}

bool CanAfford(int64_t have, int64_t cost) { return cost > 0 && have >= cost; }
}  // namespace GameUtil
