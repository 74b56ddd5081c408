// Practising a skill, a level or a part of one at a time. It costs less under a master, beside a stronger skill of the
// same kind, and for whoever has its element or knows its school.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Step.h"

class Practice {
 public:
  struct Discount {
    float master = 0, similar = 0, insight = 0;
    int insightText = 0;  // what the last one is for; 0 for kinds that have none
    float total = 0;
  };

  // The master, if there is one, shows it as far as they have come themselves.
  explicit Practice(Skill& skill, Role* master = nullptr);

  const Discount& Off() const { return off_; }
  int MasterLevel() const;
  // The next step, as a share of a whole level. What would go past the level is cut off. The price alone is found at
  // once; what the step brings takes a reading of the owner's power.
  Step Next(float share = 1) const;
  Step Price(float share = 1) const;
  bool Completes(float share) const { return Cut(share) >= 1 - skill_->Prog(); }
  // The share that this year's effort and the purse pay for; 0 when they pay for nothing.
  float Affordable() const;
  // Pays and practises. False when it was refused; why has been said then.
  bool Take(float share = 1);

 private:
  std::string Refusal() const;
  float Cut(float share) const;

  Ref<Skill> skill_;
  Ref<Role> master_;
  Discount off_;
};
