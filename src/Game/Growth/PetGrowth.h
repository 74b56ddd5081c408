// An animal grows by what its owner feeds it, level by level; it wakes to its next star; and at the top its temper can
// be changed: the lines that it lends its owner. What is kept of them grows a little each time.
#pragma once
#include <set>

#include "Game/Entity/Role/Pet.h"
#include "Game/Growth/Step.h"

class PetGrowth {
 public:
  explicit PetGrowth(Pet& pet) : pet_(&pet) {}

  // Each pays, and says how it went or why not.
  Step NextLevel() const;
  bool Feed();
  Step NextStar() const;
  bool Wake();
  Step NextTemper(const std::set<int>& kept) const;  // numbers of lines, from 0; the first one always stays
  bool Refresh(const std::set<int>& kept);

  // What a line of an animal is to the player: "p_def" is defence.
  static std::string ForItsOwner(const std::string& prop) { return prop.starts_with("p_") ? prop.substr(2) : prop; }

 private:
  Ref<Pet> pet_;
};
