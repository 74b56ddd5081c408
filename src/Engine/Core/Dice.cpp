/*
 * Draws random numbers from four words of state. Seed fills them, Next steps them, and Below and
 * Unit shape what Next returns. State and Restore carry the words as text, so a sequence can go on
 * where it was.
 */
#include "Engine/Core/Dice.h"

#include <bit>
#include <charconv>
#include <cstdio>

void Dice::Seed(uint64_t seed) {
  for (uint64_t& word : state_) {  // splitmix64 spreads any seed over the whole state
    uint64_t z = seed += 0x9e3779b97f4a7c15;
    z = (z ^ z >> 30) * 0xbf58476d1ce4e5b9;
    z = (z ^ z >> 27) * 0x94d049bb133111eb;
    word = z ^ z >> 31;
  }
}

uint64_t Dice::Next() {  // xoshiro256**
  auto& s = state_;
  uint64_t result = std::rotl(s[1] * 5, 7) * 9, t = s[1] << 17;
  s[2] ^= s[0];
  s[3] ^= s[1];
  s[1] ^= s[2];
  s[0] ^= s[3];
  s[2] ^= t;
  s[3] = std::rotl(s[3], 45);
  return result;
}

int Dice::Below(int n) {
  if (n < 2) return 0;
  // Scales the upper 32 bits to the range without a division: for n = 6, a draw of 0x80000000
  // gives 3.
  return static_cast<int>((Next() >> 32) * static_cast<uint64_t>(n) >> 32);
}

// 53 bits fit a double exactly, and dividing by the largest such number makes 1 reachable.
double Dice::Unit() { return static_cast<double>(Next() >> 11) / static_cast<double>((1ull << 53) - 1); }

std::string Dice::State() const {
  char text[68];
  snprintf(text, sizeof text, "%016lx%016lx%016lx%016lx", state_[0], state_[1], state_[2], state_[3]);
  return text;
}

bool Dice::Restore(std::string_view text) {
  if (text.size() != 64) return false;
  std::array<uint64_t, 4> read{};
  for (size_t i = 0; i < 4; ++i) {
    const char* from = text.data() + 16 * i;
    // Parsing stops at the first character that is no hex digit, so a word that ends early is
    // refused.
    if (std::from_chars(from, from + 16, read[i], 16).ptr != from + 16) return false;
  }
  // From an all-zero state the generator would return 0 for ever.
  if (read == std::array<uint64_t, 4>{}) return false;
  state_ = read;
  return true;
}

Dice& Dice::Rules() {
  static Dice dice;
  return dice;
}

Dice& Dice::Other() {
  static Dice dice(2);
  return dice;
}

uint64_t Dice::Mix(uint64_t life, std::string_view id) {
  uint64_t h = life ^ 0xcbf29ce484222325;
  for (char c : id) h = (h ^ static_cast<uint8_t>(c)) * 0x100000001b3;
  return h ^ h >> 29;
}
