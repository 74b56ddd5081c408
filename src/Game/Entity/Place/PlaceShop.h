// A counter of the place: it sells what the people there need, and buys what they make. Every year some goods change.
#pragma once
#include "Game/Entity/Place/Building.h"

class BuildShopItem;
struct Purchase;

class PlaceShop : public Building {
 public:
  using Stock = std::vector<Ref<BuildShopItem>>;

  // What is on offer now.
  const Stock& ShopItems();
  Rows Goods();                                      // rows that may be on offer at this level
  static std::string ThingOf(BuildShopItem& offer);  // "" for one that no table knows any more
  static int UnitPrice(BuildShopItem& offer);
  int MostTraded(BuildShopItem& offer);  // with what the place has: coppers, or the thing
  // Money, goods and stock change together, or not at all. How many were traded.
  int Trade(Ref<BuildShopItem> offer, int wanted);

  // All goods anew, a few times a year. The refusal says why not, or "".
  std::string RestockRefusal();
  static int RestockPrice();
  int RefreshesLeft();
  void Restock();
  void RefreshStock();

  // What the shop trades in and lies in the stores, but for skills that people have been trained in; for a part of the
  // price.
  std::vector<Ref<Thing>> Sellable();
  int SellPrice(const std::vector<Ref<Thing>>& things);
  int SellStacks(const std::vector<Ref<Thing>>& things);

 protected:
  float Upkeep() override { return Place::ShopUpkeep(); }
  void Work(Place& place, Role& folk) override;

 private:
  Purchase Buying(BuildShopItem& offer);
  void Fill();
  void Store();

  std::optional<Stock> stock;  // once it is read
};
