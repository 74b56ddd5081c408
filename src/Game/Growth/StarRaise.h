// Raising a skill by a star. It takes other people's ways of doing it: copies of skills, the nearer to this one the
// better. Luck decides, and ends after so many tries; what was given is gone either way.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Material.h"
#include "Game/Growth/Step.h"

class StarRaise : public Material {
 public:
  explicit StarRaise(Skill& skill, Role* master = nullptr);

  std::vector<Ref<ThingItem>> Offers() const override;
  int Most(ThingItem& offer) const override;  // one of what is worn, locked or meant itself stays
  using Material::Points;
  int Points(ThingItem& offer, int count) const override;
  int Need() const override;

  float Off() const { return off_; }  // what a fond master saves of everything
  Step Next(const Given& given) const;
  bool Take(const Given& given);

 protected:
  Role& Owner() const override;
  int Spare(ThingItem& offer) const override;

 private:
  Step Verdict() const;  // a refusal, or nothing in its way
  int Chance() const;    // in percent
  int SureAfter() const;

  Ref<Skill> skill_;
  Ref<Role> master_;
  float off_ = 0;
};
