// A stall for one visit: what its pedlar sells, and what he would buy. He pays less than a thing is worth, and asks
// more.
#pragma once
#include "Game/Entity/Place/BuildShopItem.h"
#include "Game/Entity/Role/Role.h"

class Market {
 public:
  using Offers = std::vector<Ref<BuildShopItem>>;

  static Offers Travelling();  // drawn anew for each visit
  static void Open(Offers offers, const std::string& name);
  static Market& Current();  // the one that was opened last
  static bool IsOpen();
  static constexpr int kLeave = 4145;  // asks whether to go, since none of it will be there again

  Offers offers;
  std::string name;
  Ref<Role> trader;  // the player

  int Price(BuildShopItem& offer) const;  // of one
  int Most(BuildShopItem& offer) const;   // that can change hands
  void Trade(BuildShopItem& offer, int count) const;

 private:
  int Held(const std::string& tid) const;
};
