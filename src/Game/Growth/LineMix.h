// Working one skill into another that the player made up: lines of the first take the place of lines of the second. One
// copy of what is worked in is used up. Lines belong to a skill, not to a copy: all who know it have the same.
#pragma once
#include <set>

#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Step.h"

class LineMix {
 public:
  explicit LineMix(Skill& skill);

  std::vector<Ref<Thing>> Offers() const;
  // `locked` are numbers of lines, from 0.
  Step Next(Skill* material, const std::set<int>& locked) const;
  // False when it was refused; why has been said then.
  bool Take(Skill* material, const std::set<int>& locked);

 private:
  Ref<Skill> skill_;
};
