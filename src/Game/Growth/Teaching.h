// Teaching somebody, or one's animal, a skill of one's own. Spare copies of it are used up. It climbs by luck, a level
// or a star at a time, and takes the place of what the pupil did before in that way.
#pragma once
#include "Game/Entity/Skill/Skill.h"
#include "Game/Growth/Material.h"
#include "Game/Growth/Step.h"

class Teaching : public Material {
 public:
  Teaching(Role& pupil, int kind) : pupil_(&pupil), kind_(kind) {}

  // An animal of the player's; or a pupil, or a friend whom fate has sent, who is weaker, once both are 18.
  static bool MayLearn(Role& pupil);
  static int Kinds(Role& pupil);  // of skills that may be taught

  std::vector<Ref<ThingItem>> Offers() const override;  // what the pupil knows already comes first
  int Most(ThingItem& offer) const override { return offer.count - 1; }
  using Material::Points;
  int Points(ThingItem& offer, int count) const override { return CopiesWorth(offer, count); }
  int Need() const override;
  bool OnlyOne() const override { return true; }
  int Missing(const Given& given, ThingItem& offer) const override;
  Given Enough() const override;  // never what would replace something

  Found<Skill> Known() const;  // what the pupil carries of this kind
  bool Replaces(const Given& given) const;
  Step Next(const Given& given) const;
  bool Take(const Given& given);

 protected:
  Role& Owner() const override;

 private:
  Found<Skill> Chosen(const Given& given) const;
  std::string Refusal(Skill* source) const;
  Found<Skill> TakeUp(Skill& source);
  static void Climb(Skill& skill);

  Ref<Role> pupil_;
  int kind_;
};
