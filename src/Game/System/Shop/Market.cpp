/*
 * Runs a pedlar's stall: offers are drawn, put into the one shared market by Open, and used up as
 * Trade lowers their numbers. Buy and Sell are meant from the pedlar's side, so at a Buy offer the
 * player hands over goods and receives money. Open must have set the trader before anything is
 * counted or traded.
 */
#include "Game/System/Shop/Market.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Shop/Purchase.h"

namespace {
constexpr int kBought = 4143, kSold = 4144;
constexpr const char* kWindow = "UIMarket";
}  // namespace

Market& Market::Current() {
  // Made with new and not deleted, so its references are not released among the other statics at
  // program exit.
  static auto& current = *new Market();
  return current;
}

// Whoever left for the title has left the market as well.
bool Market::IsOpen() { return App::UI()->IsShowing(kWindow); }

// All but two of its goods, on either side.
Market::Offers Market::Travelling() {
  const auto goods = C::Entries(C::Global(Constant::MarketGoods), '-');
  const int count = static_cast<int>(goods.size());
  Offers offers;
  auto draw = [&](ShopItemType type, float rate) {
    std::vector<int> weights;
    // The second number of an entry is both its weight in the draw and the amount on offer.
    for (auto& one : goods) weights.push_back(one.Int(1, 1));
    // Seven goods give five offers, and with one or two goods one is still drawn.
    for (int i : Common::DrawIndices(count, std::max(1, count - 2), &weights)) {
      auto offer = Make<BuildShopItem>();
      offer->tid = goods[static_cast<size_t>(i)].Text(0);
      offer->type = type;
      offer->num = goods[static_cast<size_t>(i)].Int(1, 1);
      offer->round = 1;
      offer->priceRate = rate;
      offers.push_back(offer);
    }
  };
  // Must come before the draws, which would ask for one item out of none.
  if (goods.empty()) return offers;
  // One rate is drawn for each side, so all offers of a side share it for this visit.
  draw(ShopItemType::Buy, Common::Rand(0.3f, 0.5f));
  draw(ShopItemType::Sell, Common::Rand(0.8f, 1.2f));
  return offers;
}

void Market::Open(Offers offers, const std::string& name) {
  auto& market = Current();
  market.offers = std::move(offers);
  market.name = name;
  market.trader = GameUtil::Player();
  GameUtil::ShowWindow(kWindow);
}

int Market::Price(BuildShopItem& offer) const { return offer.PriceOf(offer.tid); }

// What its owner has locked is not for sale.
int Market::Held(const std::string& tid) const {
  // Summed in 64 bits, since several stacks together may exceed an int.
  int64_t held = 0;
  for (auto& thing : trader->GetThingsByTid(tid))
    if (!thing->lk) held += thing->count;
  return ClampToInt(held);
}

int Market::Most(BuildShopItem& offer) const {
  if (offer.type == ShopItemType::Buy) return std::min(Held(offer.tid), offer.num);
  const int price = Price(offer);
  // Money 100 at price 30 pays for 3, even if 5 are on offer. A price below 1 gives 0, which also
  // avoids dividing by zero.
  return price < 1 ? 0 : std::min(trader->Money() / price, offer.num);
}

void Market::Trade(BuildShopItem& offer, int count) const {
  count = std::min(count, Most(offer));
  if (count < 1) return;
  const int price = Price(offer);
  const bool buys = offer.type == ShopItemType::Buy;
  if (buys) {
    trader->AddMoney(ClampToInt(int64_t{price} * count));
    trader->RemoveThing(offer.tid, count);
    offer.num -= count;
  } else {
    Purchase purchase{.buyer = trader, .tid = offer.tid, .price = double(price), .purse = Purse::Money(trader)};
    purchase.stock = offer.num;
    // Refers to the offer itself, which is enough because Make calls it before it returns.
    purchase.taken = [&](int came) { offer.num -= came; };
    // Fewer may come than were asked for, and the line in the log must name what came.
    count = purchase.Make(count);
    if (count < 1) return;
  }
  const int64_t money = int64_t{price} * count;
  const std::string line = C::Format(buys ? kSold : kBought, {Thing::GetShowName(offer.tid), count,
                                                              GameUtil::BigNumText(buys ? money : -money, 1, true)});
  EventLog::Log(line, name);
  UITip::ShowTip(line);
}
