// Raising a skill by a star. It takes other people's ways of doing it: copies of skills, the nearer to this one the
// better. Luck decides, and ends after so many tries; what was given is gone either way.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Step.h"

class StarRaise {
 public:
  // Copies to give: by the key under which the owner holds them.
  using Given = OrderedMap<int>;

  explicit StarRaise(Skill& skill, Role* master = nullptr);

  std::vector<Ref<Skill>> Offers() const;  // what may be given, the most useful first
  int Most(Skill& offer) const;            // one of what is worn, locked or meant itself stays
  int Points(Skill& offer, int count) const;
  int Points(const Given& given) const;
  int Need() const;
  // As many as are missing of this one, no more; and enough of all, from the least useful on. The last of a skill that
  // was practised is given up only on purpose.
  int Missing(const Given& given, Skill& offer) const;
  Given Enough() const;

  Step Next(const Given& given) const;
  bool Take(const Given& given);

 private:
  std::string Refusal() const;
  int Chance() const;  // in percent
  int SureAfter() const;

  Ref<Skill> skill_;
  Ref<Role> master_;
  float off_ = 0;
};
