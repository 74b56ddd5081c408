// One step of getting better at something: what it takes, what it brings, or why it can't be taken now. The rules make
// it (Practice, …); windows show it in the strip "Prefab/Step", and whoever lives a life by rule weighs one against
// another. Nothing changes by asking.
#pragma once
#include "Engine/Core/OrderedMap.h"

class Role;

struct Step {
  struct Gain {
    std::string key;  // a property
    int before = 0, after = 0;
  };

  std::string refusal;     // "" when it may be taken
  bool needsStar = false;  // refused for want of a star of one's own
  int money = 0;
  int64_t effort = 0;
  OrderedMap<int> things;  // by id, what else is given up
  float chance = 1;
  int sureWithin = 0;  // tries, where the chance is below 1 and luck is not left alone with it
  int power = 0;       // more than the owner has now
  std::vector<Gain> gains;

  // Whether somebody has all of it.
  bool Payable(Role& payer) const;
  // Takes all of it, or nothing when it is refused or something is missing, which it says.
  bool Pay(Role& payer) const;
};
