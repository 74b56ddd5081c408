// Getting more out of a skill or a piece of gear that is at its top level: how well each property turned out is rolled
// anew. What is locked stays as it is, for money. After so many lesser rolls in a row the next one is of the best kind.
#pragma once
#include "Game/Common/Constants.h"
#include "Game/Entity/BaseObject.h"
#include "Game/Growth/Step.h"

class Equipment;
class Skill;
class ThingItem;

class Improvement {
 public:
  explicit Improvement(Skill& skill);
  explicit Improvement(Equipment& gear);  // which takes material too: its own window adds that

  Step Next(const Ids& locked) const;
  int BestWithin() const;  // rolls
  // Once it is paid for. True when one was of the best kind.
  bool Roll(const Ids& locked);
  enum class Outcome { Refused, Rolled, Best };
  // Pays, rolls and says what came of it, or why not.
  Outcome Take(const Ids& locked);

 private:
  Ref<ThingItem> item_;
  const char* counter_;  // of lesser rolls, one for all things of its kind
  Constant sureAfter_, tiers_, lockPrice_;
  const std::vector<float>& bounds_;  // pairs, by tier
  int slaps_ = 0;
  int told_;
};
