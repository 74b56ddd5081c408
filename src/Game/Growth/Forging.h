// Working on a piece of gear: other pieces and money go into it, and it gains levels, some of them by a lucky stroke.
// At its top level the same makes it turn out better (Improvement). It can also be sold, together with others.
#pragma once
#include "Game/Common/Constants.h"
#include "Game/Entity/Equipment.h"
#include "Game/Growth/Improvement.h"
#include "Game/Growth/Material.h"

class Forging : public Material {
 public:
  explicit Forging(Equipment& gear) : gear_(&gear) {}

  std::vector<Ref<ThingItem>> Offers() const override;
  int Most(ThingItem& offer) const override { return offer.count; }
  using Material::Points;
  int Points(ThingItem& offer, int count) const override;
  int Need() const override;  // for the next level, or for one improvement

  bool IsTop() const { return gear_->Level() >= gear_->MaxLevel(); }
  int LevelWith(const Given& given) const;
  bool WastesMost(const Given& given) const;  // what is too good for it
  Step Next(const Given& given) const;
  bool Take(const Given& given);

  Step NextImprovement(const Given& given, const Ids& locked) const;
  Improvement::Outcome Improve(const Given& given, const Ids& locked);

  static bool MaySell(Thing& thing);  // what has no price is not given away
  int Price(const Given& with) const;
  void Sell(const Given& with);

 protected:
  Role& Owner() const override { return *gear_->owner; }
  int Spare(ThingItem& offer) const override;

 private:
  Step Verdict() const;  // a refusal, or nothing in its way
  int Cap() const;
  float GrownWith(int& points) const;  // in levels; leaves what is too much
  void Use(const Given& given) const;

  Ref<Equipment> gear_;
};
