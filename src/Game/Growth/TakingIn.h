// Taking other skills to pieces for one: what was once put into their levels comes back in part and goes into its own,
// their stars become copies again, and what is left over is the owner's.
#pragma once
#include "Game/Entity/Skill/Skill.h"

class TakingIn {
 public:
  struct Yield {
    int64_t money = 0, effort = 0;
    int stars = 0;   // steps of stars that become copies
    int levels = 0;  // of the skill, with what is left over above
    bool Empty() const { return money < 1 && effort < 1 && stars < 1; }
  };

  explicit TakingIn(Skill& skill);

  // Practised, and neither worn nor locked: the best first, and behind them what is in use all the same.
  std::vector<Ref<Skill>> Offers() const;
  Yield Of(const std::vector<Ref<Skill>>& taken) const;
  std::string Refusal(const std::vector<Ref<Skill>>& taken) const;
  // False when it was refused; why has been said then.
  bool Take(const std::vector<Ref<Skill>>& taken);

 private:
  Yield Of(Skill& other) const;
  bool MayRise(int level) const;
  void Spend(Yield& yield) const;

  Ref<Skill> skill_;
};
