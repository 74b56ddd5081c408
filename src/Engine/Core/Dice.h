// Random numbers. Equal seeds give equal rolls on every machine: the generator and its mapping to ranges are our own.
#pragma once
#include <array>
#include <cstdint>
#include <string>
#include <string_view>

class Dice {
 public:
  explicit Dice(uint64_t seed = 1) { Seed(seed); }
  void Seed(uint64_t seed);

  uint64_t Next();
  // A uniform whole number in [0, n); 0 when n is below 2, and then nothing is rolled.
  int Below(int n);
  // A uniform number in [0, 1], both ends possible.
  double Unit();

  // The state as text, as a record keeps it. A text that is no state is refused and changes nothing.
  std::string State() const;
  bool Restore(std::string_view state);

  // The dice of the rules, whose state belongs to a life, and those for what no rule sees: shuffles, drifting leaves.
  static Dice& Rules();
  static Dice& Other();
  // The seed for making again what was made before: the same for the same life and id.
  static uint64_t Mix(uint64_t life, std::string_view id);

 private:
  std::array<uint64_t, 4> state_{};
};

// Rolls the rules from other dice until the end of the scope, then goes on where they were. Without a seed it is for
// what is only proposed to the player.
class BorrowedDice {
 public:
  explicit BorrowedDice(uint64_t seed = Dice::Other().Next()) : kept_(Dice::Rules()) { Dice::Rules().Seed(seed); }
  ~BorrowedDice() { Dice::Rules() = kept_; }
  BorrowedDice(const BorrowedDice&) = delete;

 private:
  Dice kept_;
};
