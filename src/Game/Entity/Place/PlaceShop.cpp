/*
 * Keeps a shop's changing offers and trades them against the money and things of its owner. The
 * offers live in stock while the game runs and as text in param1, from which ShopItems reads them
 * on first use; param2 holds the restocks left this year. Fill tops the shelves up by weighted
 * draw, and Fill and Trade both end in Store, which writes the text back. Trade, Fill and Store
 * use stock directly, so it has to be filled in before they run.
 */
#include "Game/Entity/Place/PlaceShop.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/BuildShopItem.h"
#include "Game/Entity/Place/Stores.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Shop/Purchase.h"

namespace {
constexpr double kResale = 0.8;  // what whole stacks bring

Ref<JsonObject> RowOf(const std::string& good) { return C::FindRow("place_shop", good); }
}  // namespace

// The stock.

// A good is on the shelves at its level, and at the next one when that is odd.
Rows PlaceShop::Goods() {
  // Level 3 offers rows of 2 and 3, level 4 only those of 4.
  const int level = Level(), from = level - level % 2;
  Rows rows = C::Rows("place_shop");
  std::erase_if(rows, [&](auto& row) { return row->Int("plv") < from || row->Int("plv") > level; });
  return rows;
}

const PlaceShop::Stock& PlaceShop::ShopItems() {
  if (stock) return *stock;
  stock.emplace();
  for (auto& text : C::Words(param1, ' ')) {
    auto offer = Make<BuildShopItem>();
    offer->Load(text);
    if (!ThingOf(*offer).empty()) stock->push_back(offer);
  }
  // Only a shop that has had no goods yet is filled here. One that sold out has a single space in
  // param1, so reading it again brings no free restock.
  if (param1.empty()) Fill();
  return *stock;
}

void PlaceShop::Fill() {
  Rows rows = Goods();
  std::erase_if(rows, [&](auto& row) {
    return std::ranges::any_of(*stock, [&](auto& offer) { return offer->tid == row->Text("id"); });
  });
  // The draw returns positions in rows, so the weights must be gathered after the goods already on
  // offer are erased, in the same order.
  std::vector<int> weights;
  for (auto& row : rows) weights.push_back(row->Int("weight"));
  const int missing = Capacity() - static_cast<int>(stock->size());
  if (missing > 0)
    for (int i : Common::DrawIndices(static_cast<int>(rows.size()), missing, &weights)) {
      auto& row = rows[static_cast<size_t>(i)];
      auto offer = Make<BuildShopItem>();
      offer->tid = row->Text("id");
      const int type = row->Int("type");
      offer->type = static_cast<ShopItemType>(type == -1 ? Common::Rand(2) : type);
      // A minimum of 3 and a maximum of 5 give three values from 3 on. A maximum below the minimum
      // counts as the minimum.
      offer->num = Common::Rand(std::max(0, row->Int("max") - row->Int("min")) + 1, row->Int("min"));
      offer->round = row->Int("round");
      const float least = row->Float("price_min");
      offer->priceRate = Common::Rand(std::max(0.0f, row->Float("price_max") - least), least);
      stock->push_back(offer);
    }
  Store();
}

void PlaceShop::Store() {
  std::vector<std::string> offers;
  for (auto& offer : *stock) offers.push_back(offer->Save());
  param1 = offers.empty() ? " " : Join(" ", offers);  // who is sold out has had goods
  needSave = true;
}

void PlaceShop::RefreshStock() {
  stock.emplace();
  Fill();
}

void PlaceShop::Work(Place& place, Role& folk) {
  param2.clear();  // the carts come again
  // Makes sure that stock is there before it is aged. An offer with 1 round left goes now, one
  // with 2 stays for another year; Fill then replaces what went and saves the rest with its new
  // rounds.
  ShopItems();
  std::erase_if(*stock, [](auto& offer) { return --offer->round < 1; });
  Fill();
}

// Trade.

std::string PlaceShop::ThingOf(BuildShopItem& offer) {
  auto row = RowOf(offer.tid);
  const std::string thing = row ? row->Text("tid") : "";
  return !thing.empty() && Thing::GetConfigData(thing) ? thing : "";
}

int PlaceShop::UnitPrice(BuildShopItem& offer) { return offer.PriceOf(ThingOf(offer)); }

Purchase PlaceShop::Buying(BuildShopItem& offer) {
  return {.buyer = owner.Get(),
          .tid = ThingOf(offer),
          .price = static_cast<double>(UnitPrice(offer)),
          .purse = Purse::Money(owner.Get()),
          .stock = offer.num};
}

// The type is seen from the shop: for Buy the place hands over things it owns, so its store and
// the offer set the limit. Otherwise the place is the buyer, and its purse counts too.
int PlaceShop::MostTraded(BuildShopItem& offer) {
  if (!owner) return 0;
  return offer.type == ShopItemType::Buy ? std::min(owner->CountOf(ThingOf(offer)), offer.num) : Buying(offer).Most();
}

int PlaceShop::Trade(Ref<BuildShopItem> offer, int wanted) {
  auto place = Home();
  const int n = std::min(wanted, MostTraded(*offer));
  if (!place || n < 1) return 0;
  // A sale to the shop moves exactly n, but a purchase may make fewer, and only what really
  // changed hands leaves the offer. With 5 on offer, 8 wanted and 3 possible, 3 are traded and 2
  // remain.
  int traded = n;
  if (offer->type == ShopItemType::Buy) {
    owner->RemoveThing(ThingOf(*offer), n);
    place->AddMoney(GameUtil::CapToInt(int64_t{UnitPrice(*offer)} * n, false));
  } else {
    traded = Buying(*offer).Make(n);
  }
  offer->num -= traded;
  if (offer->num < 1) std::erase(*stock, offer);
  Store();
  return traded;
}

// Restocking.

int PlaceShop::RestockPrice() { return C::GlobalInt(Constant::RestockPrice); }
int PlaceShop::RefreshesLeft() {
  return param2.empty() ? C::GlobalInt(Constant::RestocksAYear) : Value(param2).ToInt();
}

std::string PlaceShop::RestockRefusal() {
  if (RefreshesLeft() < 1) return C::Text(4050);
  const bool pays = owner && owner->Money() >= RestockPrice();
  return pays ? "" : C::Format(3085, {DisplayName(), RestockPrice()});
}

void PlaceShop::Restock() {
  if (!RestockRefusal().empty()) return;
  Home()->SpendMoney(RestockPrice());
  // An empty param2 means the full yearly number, so the first of 3 restocks writes 2.
  // RefreshStock then marks the shop for saving, which covers this count as well.
  param2 = std::to_string(RefreshesLeft() - 1);
  RefreshStock();
}

// Whole stacks.

std::vector<Ref<Thing>> PlaceShop::Sellable() {
  // Gathered from the whole table, not just this level's goods: the shop takes stacks of things
  // that it doesn't offer itself yet.
  OrderedMap<bool> traded;
  for (auto& row : C::Rows("place_shop")) traded[row->Text("tid")] = true;
  auto things = owner ? owner->GetThings() : std::vector<Ref<Thing>>();
  std::erase_if(things, [&](auto& thing) {
    auto* skill = dynamic_cast<Skill*>(thing.Get());
    const bool trained = skill && skill->Level() + skill->Prog() > 0;  // which would go with it
    return thing->count < 1 || !traded.Has(thing->tid) || thing->lk || trained || !Stores::IsOffered(*thing);
  });
  return things;
}

// The cut is taken once from the whole sum, not per stack: 3 things at 15 and one at 6 are worth
// 51 and bring 40.
int PlaceShop::SellPrice(const std::vector<Ref<Thing>>& things) {
  int64_t worth = 0;
  for (auto& thing : things) worth += int64_t{thing->Price()} * thing->count;
  return GameUtil::CapToInt(TruncateLong(static_cast<double>(worth) * kResale), false);
}

int PlaceShop::SellStacks(const std::vector<Ref<Thing>>& things) {
  const int money = SellPrice(things);
  for (auto& thing : things) owner->RemoveThingByKey(thing->id, thing->count);
  if (auto place = Home()) place->AddMoney(money);
  return money;
}
