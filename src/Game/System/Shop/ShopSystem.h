// What is for sale, and for how much: in the pedlar's shop, which sells everywhere what table "shop" lists, and among
// the belongings of anybody. The shop has some things only so often; these leave with the last one.
#pragma once
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSystem.h"

struct Purchase;

class ShopSystem : public GameSystem {
 public:
  static inline Weak<ShopSystem> active;
  static constexpr int sellerId = 99996;
  enum Shelf : int { EveryDay = 0, Presents = 1, Manuals = 2, Wearing = 3 };

  Found<Role> Seller();  // who keeps the shop; none where table "role" knows nobody of that id
  bool IsShop(Role& seller) { return seller.tid == std::to_string(sellerId); }
  int GetThingCount(const std::string& tid);  // the largest int when there is no end of it
  bool IsThingFinite(const std::string& tid) { return Contains(finiteThings, tid); }

  // The piece that is sold next: where each turns out differently, one gets what one has seen. Looking changes nothing.
  static Ref<Thing> NextPiece(const std::string& tid);
  // What one can buy of somebody, each thing once and as it leaves the shelf: new.
  Role::Things Goods(Role& seller, int types = ThingType::All);
  bool HasGoods(Role& seller);  // somebody other than the shop
  bool SellsAsPerson(Thing& held);
  static bool MaySellAsPerson(const std::string& tid);  // somebody who has it
  static bool IsListed(const std::string& tid);         // in the shop, at the beginning of a life
  static int ShelfOf(const std::string& tid);

  // People ask more of whom they don't like. The shop likes everybody.
  float PriceRatio(Role& seller);
  // What the player pays for it there.
  Purchase Offer(Role& seller, const std::string& tid);
  // What is bought to be used, at once; how many were: no more than help. Tickets are drawn together, and no prize
  // comes twice.
  static int UseBought(Role& buyer, const std::string& tid, int count);

  void _Init() override;
  void _Start() override;
  void _Stop() override;
  void Fields(Record& r) override;

 private:
  void InitShop();
  void OnSold(const std::string& tid, int count);

  bool shopInited = false;
  Ids finiteThings;
  Weak<Role> seller;
};
