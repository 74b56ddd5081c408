// Making up a skill of one's own, out of one that was mastered and of which there is a copy to spare. Its grade is a
// matter of luck; after so many that were no better than what they came from, the next one is.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Step.h"

class NewSkill {
 public:
  struct Wishes {
    int subType = -1;        // of breathing, its number in SkillSystem::GetSkillSubTypeNames; else as it was
    std::string name, icon;  // empty: left to chance
  };

  explicit NewSkill(Role& maker) : maker_(&maker) {}

  static bool MayMake(Role& maker);  // from the seventh star on
  std::vector<Ref<Thing>> Sources() const;
  int BetterWithin() const;  // makings
  Step Next(Skill* source) const;
  // None when it was refused; why has been said then.
  Ref<Skill> Make(Skill* source, const Wishes& wishes);

 private:
  Ref<Role> maker_;
};
