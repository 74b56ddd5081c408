// What can be given up so that something else gets better: what there is of it, how much may go, and what it is worth
// there. StarRaise takes skills, Forging other gear; MaterialList shows it and lets the player choose.
#pragma once
#include "Game/Entity/ThingItem.h"

class Material {
 public:
  // How many of each, by the key under which the owner holds it.
  using Given = OrderedMap<int>;

  virtual ~Material() = default;
  virtual std::vector<Ref<ThingItem>> Offers() const = 0;  // the most useful first
  virtual int Most(ThingItem& offer) const = 0;
  virtual int Points(ThingItem& offer, int count) const = 0;
  virtual int Need() const = 0;
  virtual bool OnlyOne() const { return false; }  // another choice lets the first one go

  int Points(const Given& given) const;
  // As many as are missing of this one, no more; and enough of all, from the least useful on.
  virtual int Missing(const Given& given, ThingItem& offer) const;
  virtual Given Enough() const;
  bool HasSpare() const;  // something that may be chosen for the player

 protected:
  virtual Role& Owner() const = 0;
  int CopiesFor(int left, ThingItem& offer) const;
  virtual int Spare(ThingItem& offer) const { return Most(offer); }  // what is chosen for the player at most
  static int CopiesWorth(ThingItem& skill, int count);               // nothing for the plainest
  static void BestFirst(std::vector<Ref<ThingItem>>& offers, const std::string& same);  // `same` before all others
};
