// Working on breath with a technique: warm and cool are gathered, settle together into more room for breath, and what
// was spent is drawn in again. What a step would leave stands among its gains; Take sets it.
#pragma once
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Growth/Step.h"

class Breath {
 public:
  enum Side : int { Cool = -1, Warm = 1 };

  Breath(Role& owner, SkillFp& technique);

  // By the best level of the owner or of a technique: a factor of all that is gathered.
  static float Ratio(Role& owner);

  int Gathered(Side side) const;
  int Most(Side side) const;  // as much of it will settle, at the present breath

  // So much effort spent on one side. More than will settle is gathered only `beyond` it, on purpose.
  Step Gather(Side side, int64_t effort, bool beyond = false) const;
  Step Settle() const;
  Step Fill(int64_t effort) const;
  // Both sides in the proportion that the technique asks for, with up to so much effort for each, and they settle.
  Step All(int64_t effort) const;

  // Pays, and leaves what the step promised. False when it was refused; why has been said then.
  bool Take(const Step& step);

 private:
  float Rate(Side side) const;
  float Share(Side side) const;  // of the two that the technique asks for, against the greater
  int Room(int warm, int cool) const;
  Step Spend(int64_t effort, bool money = true) const;
  void Set(const std::string& key, int value);

  Ref<Role> owner_;
  Ref<SkillFp> technique_;
};
