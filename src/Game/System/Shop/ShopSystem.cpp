/*
 * Keeps the shop's stock among the belongings of one role, the seller, and works out what can be
 * bought of that role or of other people, and for how much. InitShop turns the table into
 * belongings and notes in finiteThings what can run out; from then on that list decides between a
 * counted stock and an endless one. Goods shows pieces and Offer sells them, both drawing on
 * NextPiece, so that what is seen is what is got. A sale from the shop comes back to OnSold.
 */
#include "Game/System/Shop/ShopSystem.h"

#include <numeric>
#include <unordered_set>
#include <utility>

#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Thing/ThingSystem.h"

MEMBERS(ShopSystem, GameSystem)

namespace {
constexpr int kDearestGrade = 3;  // that people part with
constexpr int kPieces = 200;      // that don't stack: whoever has many of them waits for each
constexpr int kNotOfPeople = ThingType::Skill | ThingType::Special | ThingType::RoleState;

struct Stock {
  std::string tid;
  int count;  // below 1 there is no end of it
};

// An entry that is wrong costs itself, not the shop.
std::vector<Stock> ReadStock() {
  std::vector<Stock> stock;
  auto table = C::FindTable("shop");
  if (!table) return stock;
  for (auto [id, row] : table->Each()) {
    auto cells = row.To<JsonObject>();
    if (!cells) continue;
    for (const std::string& entry : Split(cells->Text("thing"), ";")) {
      if (entry.empty()) continue;
      const C::Entry fields(entry, '-');
      // An entry is a thing and, after a dash, its count: "3001-5" is five of it, "3001" alone an
      // endless stock. The 0 of the latter still is a count, so only text that can't be read is
      // logged.
      const auto count = fields.Size() > 1 ? ParseWhole(fields.Text(1)) : 0;
      const std::string wrong = !C::FindRow("thing", fields.Text(0)) ? "no thing {2}"
                                : !count                             ? "no count in \"{1}\""
                                                                     : "";
      if (wrong.empty())
        stock.push_back({fields.Text(0), ClampToInt(*count)});
      else
        Log::Error("shop.json [{0}] thing: " + wrong + ". The entry is left out.", {id.Str(), entry, fields.Text(0)});
    }
  }
  return stock;
}

const std::vector<Stock>& Listed() {
  static auto& listed = *new C::FromTable<std::vector<Stock>>("shop", ReadStock);
  return listed.Get();
}

}  // namespace

// --- The stock of the shop

Found<Role> ShopSystem::Seller() {
  const std::string id = std::to_string(sellerId);
  if (!seller && RoleSystem::active && RoleSystem::active->HasRoleData(id)) seller = RoleSystem::active->GetRole(id);
  return seller.Get();
}

// A life that has its stock gets only what has come to the table since.
void ShopSystem::InitShop() {
  const bool stocked = std::exchange(shopInited, true);
  std::erase_if(finiteThings, [](auto& tid) {  // a mod that is gone may have set an end to it
    return IsListed(tid) && std::ranges::none_of(Listed(), [&](auto& s) { return s.tid == tid && s.count > 0; });
  });
  // Copied before the loop adds to it, or a new thing listed twice, as "3001-5" and "3001-3",
  // would lose its second entry in a life already stocked.
  const Ids finite = finiteThings;
  auto keeper = Seller();
  if (!keeper) return Log::Error("role.json [{0}]: there is nobody to keep the shop.", {sellerId});
  for (const Stock& stock : Listed()) {
    // A finite thing is passed over even when the seller has none left: it was sold out and must
    // not come back. An endless one is given again only if the seller lacks it.
    if (stocked && (Contains(finite, stock.tid) || (stock.count < 1 && keeper->CountOf(stock.tid) > 0))) continue;
    if (stock.count > 0) finiteThings.push_back(stock.tid);
    keeper->AddThing(stock.tid, std::max(1, stock.count));
  }
}

int ShopSystem::GetThingCount(const std::string& tid) {
  if (!IsThingFinite(tid)) return kMaxInt;
  auto keeper = Seller();
  return keeper ? keeper->CountOf(tid) : 0;
}

void ShopSystem::OnSold(const std::string& tid, int count) {
  if (!IsThingFinite(tid)) return;
  Seller()->RemoveThing(tid, count);
  Common::Emit(Event::ShopThing, {tid, GetThingCount(tid)});
}

// --- What is for sale

bool ShopSystem::IsListed(const std::string& tid) {
  return std::any_of(Listed().begin(), Listed().end(), [&](const Stock& stock) { return stock.tid == tid; });
}

int ShopSystem::ShelfOf(const std::string& tid) {
  auto row = Thing::GetConfigData(tid);
  switch (Thing::GetTypeOfId(tid)) {
    case ThingType::Special: return Presents;
    case ThingType::Skill: return Manuals;
    case ThingType::Equipment: return Wearing;
    default: return row && row->Int("shop") == 2 ? Presents : EveryDay;
  }
}

Ref<Thing> ShopSystem::NextPiece(const std::string& tid) {
  auto game = GameUtil::CurGame();
  // The seed is made of the life, the thing, the round and how many the player has: "3001/12/0"
  // gives the same piece however often one looks, and "3001/12/1", after one was bought, is a new
  // draw.
  const std::string turn = tid + "/" + std::to_string(game->round) + "/" + std::to_string(game->player->CountOf(tid));
  BorrowedDice dice(Dice::Mix(game->seed, turn));
  return ThingFactory::Create(tid);
}

Role::Things ShopSystem::Goods(Role& from, int types) {
  Ids ids;
  std::unordered_set<std::string> seen;
  auto offer = [&](const std::string& tid) {
    if (seen.insert(tid).second) ids.push_back(tid);
  };
  // The shop goes by its list, so that other belongings of the seller aren't offered; people go by
  // what they hold.
  if (IsShop(from)) {
    for (const Stock& stock : Listed())
      if (Thing::GetTypeOfId(stock.tid) & types && from.CountOf(stock.tid) > 0) offer(stock.tid);
  } else {
    for (auto& thing : from.GetThings(types))
      if (SellsAsPerson(*thing)) offer(thing->tid);
  }
  Role::Things goods;
  for (const std::string& tid : ids)
    if (auto thing = NextPiece(tid); thing && thing->Price() > 0) goods.push_back(thing);
  return goods;
}

bool ShopSystem::HasGoods(Role& from) {
  auto things = from.GetThings();
  return std::any_of(things.begin(), things.end(), [this](auto& thing) { return SellsAsPerson(*thing); });
}

bool ShopSystem::SellsAsPerson(Thing& held) {
  // A thing stays in finiteThings when the shop has sold the last one, so people don't go on
  // selling what has run out there.
  return held.count > 0 && !(held.type & kNotOfPeople) && ThingSystem::active->Knows(held.tid) && held.Price() > 0 &&
         held.Quality() <= kDearestGrade && !IsThingFinite(held.tid);
}

bool ShopSystem::MaySellAsPerson(const std::string& tid) {
  // The rules of SellsAsPerson, asked of the table row because nobody need hold the thing; a
  // change to one belongs in both.
  auto row = ThingSystem::active->Knows(tid) ? Thing::GetConfigData(tid) : nullptr;
  return row && Thing::GetPrice(row) > 0 && row->Int("level") <= kDearestGrade &&
         !(Thing::GetTypeOfId(tid) & kNotOfPeople) && !(active && active->IsThingFinite(tid));
}

// --- Buying

float ShopSystem::PriceRatio(Role& from) {
  if (IsShop(from)) return 1;
  const auto feel = static_cast<float>(RelationSystem::active->GetFeel(from.tid, GameUtil::PlayerId));
  // A rate of 1 gives the plain price and -1 gives 1.4 of it; 6 would give 0, which the lower
  // bound lifts to a tenth.
  return std::clamp(1.2f - 0.2f * Role::FeelRate(feel), 0.1f, 10.0f);
}

Purchase ShopSystem::Offer(Role& from, const std::string& tid) {
  const Ref<Role> player = GameUtil::Player().Get();
  const float price = static_cast<float>(Thing::GetPrice(Thing::GetConfigData(tid))) * PriceRatio(from);
  // The fraction is dropped from the price of one, before any sum: 15 at a ratio of 1.1 costs 16,
  // and ten of them 160.
  Purchase offer{.buyer = player, .tid = tid, .price = double(Truncate(price)), .purse = Purse::Money(player)};
  if (Thing::IsUniqueOf(tid)) {
    offer.atOnce = kPieces;
    // Handed over one by one, since each that comes changes the player's count and with it the
    // next draw. The first that can't be taken ends it. Captured by value, as the offer outlives
    // this call.
    offer.give = [player, tid](int count) {
      int came = 0;
      while (came < count && player->AddThing(NextPiece(tid), 1, true)) ++came;
      return came;
    };
  }
  if (!IsShop(from)) return offer;
  // Counted once, now, so a later sale needs a new offer. Other sellers keep the endless default.
  offer.stock = GetThingCount(tid);
  offer.taken = [this, tid](int count) { OnSold(tid, count); };
  return offer;
}

// --- Using at once

namespace {
constexpr int kTickets = 2075, kNoPrize = 3064, kPrize = 3065;

// Of a ticket's gifts, one each: as many blanks as say their weights.
int64_t Draw(const Ref<JsonObject>& ticket, int64_t count) {
  const auto gifts = C::Entries(ticket->Get("param1"), '=');
  const auto weights = C::Numbers<int>(ticket->Get("param3"));
  const int all = std::accumulate(weights.begin(), weights.end(), 0);
  if (all < 1 || gifts.size() < weights.size()) return 0;
  // The last weight is that of the blanks. With weights 1, 4 and 95 there are 100 tickets; while
  // no prize is gone, a draw of 0 wins the first gift, 1 to 4 the second, and the rest nothing.
  const size_t prizes = weights.size() - 1;
  int64_t won = 0;
  for (size_t i = 0; i < prizes; ++i) won += count / all * gifts[i].Int(1);  // whoever has all tickets gets all prizes
  std::vector<bool> gone(prizes);
  for (count %= all; count > 0 && std::find(gone.begin(), gone.end(), false) != gone.end(); --count) {
    const int drawn = Common::Rand(all);
    int below = 0;
    for (size_t i = 0; i < prizes; ++i) {
      below += weights[i];
      if (gone[i] || drawn >= below) continue;
      gone[i] = true;
      won += gifts[i].Int(1);
      break;
    }
  }
  return won;
}

void UseTickets(Role& buyer, const std::string& tid, int count) {
  buyer.RemoveThing(tid, count);
  const int won = ClampToInt(Draw(Thing::GetConfigData(tid), count));
  if (won < 1) return EventLog::Bad(C::Text(kNoPrize), C::Text(kTickets));
  EventLog::Good(C::Format(kPrize, {won}), C::Text(kTickets));
  buyer.AddMoney(won);
}
}  // namespace

int ShopSystem::UseBought(Role& buyer, const std::string& tid, int count) {
  if (tid == "3203" || tid == "3204") return UseTickets(buyer, tid, count), count;
  for (int used = 0; used < count; ++used) {
    // Looked up anew each time, as the last use may have finished the one before. What no longer
    // helps stays with the buyer.
    Ref<Thing> thing = buyer.GetThing(tid);  // a stack, or else one of several
    if (!thing) thing = buyer.FindThingByTid(tid);
    if (!thing || !thing->IsUsable() || !thing->Helps(buyer)) return used;
    thing->Use(nullptr);
  }
  return count;
}

// --- The session

void ShopSystem::_Init() {
  GameSystem::_Init();
  Name = "shop";
  active = this;
}

void ShopSystem::_Start() {
  GameSystem::_Start();
  InitShop();
}

void ShopSystem::_Stop() {
  GameSystem::_Stop();
  seller = nullptr;
  shopInited = false;
  finiteThings.clear();
}

void ShopSystem::Fields(Record& r) {
  // The flag keeps a stocked life from being stocked twice, and the list lets InitShop tell a
  // sold-out thing from a new one.
  r("initShop", shopInited);
  r("finiteThings", finiteThings);
}
