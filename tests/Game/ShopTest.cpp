// Buying: the rule that all shops share, what the pedlar and other people sell, and the ways to a thing.
#include <gtest/gtest.h>

#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Meetings.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/Purchase.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Thing/ThingGet.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Expected.h"
#include "tests/Game/BeginLife.h"

namespace {
// Each test gets a life of its own, with a buyer of 20 years and 100 coppers, so amounts can be
// compared exactly.
struct Shop : testing::Test {
  void SetUp() override {
    BeginLife(driver);
    me = GameUtil::Player().Get();
    me->SetAge(20);
    me->SetMoney(100);
  }
  ShopSystem& shop() { return *ShopSystem::active; }
  Driver driver;
  Ref<Role> me;
};

// Keeps the order and any double, so that a test can count how often a thing is offered.
Ids TidsOf(const Role::Things& things) {
  Ids ids;
  for (auto& thing : things) ids.push_back(thing->tid);
  return ids;
}
}  // namespace

TEST_F(Shop, ChargesForWhatCameAndNothingElse) {
  int left = 9;
  Purchase purchase{.buyer = me, .tid = "3303", .price = 2.5, .purse = Purse::Money(me), .stock = left};
  purchase.taken = [&](int count) { left -= count; };
  me->SetMoney(7);
  // Two pieces cost 5 and three would cost 7.5, so the 7 coppers set the limit here and not the 9
  // in stock.
  EXPECT_EQ(purchase.Most(), 2);
  const int eggs = me->CountOf("3303");
  EXPECT_EQ(purchase.Make(5), 2);
  EXPECT_EQ(me->CountOf("3303"), eggs + 2);
  EXPECT_EQ(me->Money(), 2);
  // The callback is told the 2 that came and not the 5 that were asked for: 9-2=7.
  EXPECT_EQ(left, 7);

  EXPECT_EQ(purchase.Make(1), 0);  // 3 coppers are needed
  EXPECT_EQ(me->Money(), 2);

  // Whoever may not have it keeps the money.
  me->SetMoney(50);
  // Cancels the thing while it is being added, so nothing comes. The purchase must then take
  // neither coppers nor stock.
  const GameCallback refuse(me.Get(), [this](Ref<Role> who, const std::string& tid) {
    if (who == me && tid == "3303") who->addCancelled = true;
  });
  Common::On(Event::RoleAddThing, refuse);
  EXPECT_EQ(purchase.Make(3), 0);
  // Taken off again before the next purchase, which would be refused as well.
  Common::Off(Event::RoleAddThing, refuse);
  EXPECT_EQ(me->Money(), 50);
  EXPECT_EQ(left, 7);

  int merit = 5;  // another purse
  // Nothing but the purse changes: 5 merit at 2.5 a piece buys 2 and leaves 0, and the coppers
  // stay at 50.
  purchase.purse = {.held = [&] { return merit; }, .pay = [&](int n) { merit -= n; }};
  EXPECT_EQ(purchase.Make(9), 2);
  EXPECT_EQ(merit, 0);
  EXPECT_EQ(me->Money(), 50);
}

TEST_F(Shop, SellsWhatItsTableListsAndRunsOutOfSome) {
  Role& keeper = *shop().Seller();
  const Ids goods = TidsOf(shop().Goods(keeper));
  EXPECT_TRUE(Contains(goods, "3001"));
  EXPECT_FALSE(Contains(goods, Counter::Slap)) << "everybody carries one";
  // The largest int stands for a stock without end.
  EXPECT_EQ(shop().GetThingCount("3001"), kMaxInt);

  // Enough money that the stock alone sets the limit when 5 more than there are get asked for.
  me->SetMoney(1000000);
  const int stock = shop().GetThingCount("3006");
  ASSERT_GT(stock, 0);
  EXPECT_EQ(shop().Offer(keeper, "3006").Make(stock + 5), stock);
  EXPECT_EQ(shop().GetThingCount("3006"), 0);
  EXPECT_FALSE(Contains(TidsOf(shop().Goods(keeper)), "3006"));
  EXPECT_EQ(shop().Offer(keeper, "3006").Make(1), 0);

  // A record keeps both what is gone and that the stock was given.
  const auto record = Json::ParseObject(shop().Serialize(nullptr));
  auto finite = record->Array("finiteThings");
  std::erase_if(finite->items, [](auto& id) { return id.ToStr() == "2004"; });  // as if it came to the table only now
  keeper.RemoveThing("2004", 1);
  finite->items.push_back("3001");  // as if a mod that is gone had set an end to it
  keeper.RemoveThing("3001", keeper.CountOf("3001"));
  const int eggs = keeper.CountOf("3303");
  // The record now differs from the table in two ways, and the keeper's things were changed to
  // match. Starting must give the one piece of 2004 that the record doesn't know of, and make 3001
  // endless again, though the keeper has none left.
  shop().Deserialize("", record);
  shop()._Start();
  EXPECT_EQ(shop().GetThingCount("3006"), 0);
  EXPECT_TRUE(shop().IsThingFinite("3006"));
  EXPECT_EQ(shop().GetThingCount("2004"), 1);
  EXPECT_TRUE(Contains(TidsOf(shop().Goods(keeper)), "3001"));
  EXPECT_EQ(shop().GetThingCount("3001"), kMaxInt);
  // Had the start given the whole stock a second time, there would be more eggs than before.
  EXPECT_EQ(keeper.CountOf("3303"), eggs);
}

TEST_F(Shop, OneGetsThePieceThatOneHasSeen) {
  me->SetMoney(1000);
  // Looking twice must show the same piece, and buying must hand over that very one. Several
  // rounds also show that a new piece is put out after each sale and that the promise holds for it
  // too.
  for (int i = 0; i < 3; ++i) {
    const int seen = ShopSystem::NextPiece("2012")->GetPropValue("atk");
    EXPECT_EQ(ShopSystem::NextPiece("2012")->GetPropValue("atk"), seen);
    ASSERT_EQ(shop().Offer(*shop().Seller(), "2012").Make(1), 1);
    EXPECT_EQ(me->GetThingsByTid("2012").back()->GetPropValue("atk"), seen);
  }
}

TEST_F(Shop, PeopleSellNewThingsAtAPriceThatFollowsTheirFeeling) {
  Ref<Role> xing = RoleSystem::active->GetRole("100020").Get();
  // Two separate pieces of one kind, which must still make a single entry among the goods.
  xing->AddThing("2007", 1);
  xing->AddThing("2007", 1);
  xing->AddThing("1014", 1);  // nobody sells a skill
  const Ids goods = TidsOf(shop().Goods(*xing));
  EXPECT_EQ(std::count(goods.begin(), goods.end(), "2007"), 1);
  EXPECT_FALSE(Contains(goods, "1014"));

  auto feel = RelationSystem::active->GetRelation(xing->tid, true)->GetFeel(GameUtil::PlayerId, true);
  // The price is 14 for a stranger, and full liking or full dislike moves it by 2 down or up.
  for (auto [value, price] : {std::pair{0, 14}, {Role::FeelMax(), 12}, {-Role::FeelMax(), 16}}) {
    feel->SetFeelValue(value);
    EXPECT_EQ(shop().Offer(*xing, "2007").Cost(1), price) << value;
  }
}

TEST_F(Shop, TicketsWinEachPrizeOnce) {
  // Starting from no money, what is there afterwards is the winnings alone.
  me->SetMoney(0);
  me->AddThing("3203", 22222);
  ShopSystem::UseBought(*me, "3203", 22222);
  EXPECT_EQ(me->Money(), 22200);
  EXPECT_EQ(me->CountOf("3203"), 0);
}

TEST_F(Shop, AWrongEntryCostsItself) {
  // Fetched before the tables are exchanged, since the made-up set is built from the real things
  // and roles.
  const Ref<JsonObject> real = C::Table("thing"), roles = C::Table("role");
  for (std::string line : {"shop.json [7] thing: no thing 9999", "shop.json [7] thing: no count in \"3002-many\""}) {
    Expected::Error(line);
    driver.Allow(line);
  }
  // Of the four entries two are wrong, one for its thing and one for its count. Those two are
  // reported, and 3001 and 3003 around them must still be listed.
  C::UseTables(Make<JsonObject>(
      JsonObject::Literal{{"thing", real},
                          {"role", roles},
                          {"shop", Json::ParseObject(R"({"7": {"thing": "9999;3001;3002-many;3003-2"}})")}}));
  EXPECT_TRUE(ShopSystem::IsListed("3001"));
  EXPECT_TRUE(ShopSystem::IsListed("3003"));
  EXPECT_FALSE(ShopSystem::IsListed("3002"));
  EXPECT_TRUE(Expected::Seen("no count in"));
  // Ends the use of the made-up tables, which would otherwise reach into the tests that follow.
  C::UseTables(nullptr);
}

TEST_F(Shop, WithoutAKeeperThereIsNone) {
  auto tables = Make<JsonObject>();
  for (std::string_view name : {"thing", "shop", "lang", "window", "global"}) tables->Set(name, C::Table(name));
  // A copy, because removing the keeper from the table itself would take them from the other tests
  // too.
  auto roles = C::Table("role")->Copy();
  roles->Remove(std::to_string(ShopSystem::sellerId));
  tables->Set("role", roles);
  const std::string line = "role.json [99996]: there is nobody to keep the shop";
  Expected::Error(line);
  driver.Allow(line);
  // The shop is stopped under the old tables and started under the new ones, so that it looks for
  // its keeper again and finds nobody.
  shop()._Stop();
  C::UseTables(tables);
  shop()._Start();
  EXPECT_TRUE(Expected::Seen(line));
  EXPECT_FALSE(Meetings::HasCome("UIShop"));
  C::UseTables(nullptr);
}

// --- The ways to a thing

TEST_F(Shop, TellsTheWaysToAThing) {
  // Gives the kinds of way in the order in which they are found. A thing that nobody knows has
  // none, which is no error.
  auto ways = [](const std::string& tid) {
    std::vector<ThingGetType> types;
    for (auto& way : ThingGet::Instance().GetInfos(tid)) types.push_back(way->type);
    return types;
  };
  EXPECT_TRUE(Contains(ways("3001"), ThingGetType::Shop));
  EXPECT_TRUE(Contains(ways("8021"), ThingGetType::Class)) << "its place gives it to whoever joins";
  EXPECT_TRUE(Contains(ways("1502"), ThingGetType::ShopClass));
  EXPECT_TRUE(ways("9999").empty());

  // Nobody is sent to a child, and in love only to somebody whom one may love.
  for (auto& row : C::Rows("thing")) {
    const std::string tid = row->Text("id");
    for (auto& way : ThingGet::Instance().GetInfos(tid)) {
      // Of the ways, these four are the ones checked for whom they send the player to.
      if (way->type != ThingGetType::FightAppoint && way->type != ThingGetType::ShopRole &&
          way->type != ThingGetType::RolePlay && way->type != ThingGetType::RoleMakeLove)
        continue;
      for (const std::string& id : way->Sources()) {
        EXPECT_TRUE(Role::KindOfId(id) == RoleKind::Pet || Role::IsAdultId(id)) << tid << " " << id;
        if (way->type == ThingGetType::RoleMakeLove) EXPECT_TRUE(RelationSystem::MayLove(GameUtil::PlayerId, id));
      }
    }
  }

  // What a place trains its people with stays there, and a ruin gives nothing.
  auto& places = *PlaceSystem::active;
  // Both ways were there at the top of the test, so each change below is what takes one away.
  places.GetPlace("10")->PlaceRole()->GetThing("1502")->SetEquipped(true);
  EXPECT_FALSE(Contains(ways("1502"), ThingGetType::ShopClass));
  places.RemovePlace("5", "");
  EXPECT_FALSE(Contains(ways("8021"), ThingGetType::Class));
}

TEST_F(Shop, TheWeakestThreeAreNamedUntilAnotherLifeBegins) {
  // The sources are asked for after the check of the same thing has succeeded, and a failed check
  // counts as no sellers.
  auto sellers = [] {
    auto way = ThingGet::Instance().GetInfo(ThingGetType::ShopRole);
    return way->Check("3515") ? way->Sources() : Ids();
  };
  // Four people have the thing and three are named, ordered by power from the weakest up.
  for (auto id : {"100020", "100033", "100026", "100001"}) RoleSystem::active->GetRole(id)->AddThing("3515", 1);
  const Ids first = sellers();
  ASSERT_EQ(first.size(), 3u);
  for (size_t i = 1; i < first.size(); ++i)
    EXPECT_LE(Role::RoleConfig(first[i - 1])->Int("power"), Role::RoleConfig(first[i])->Int("power"));
  // The weakest of them has none left, yet the list stays as it was first told. The end of the
  // game drops it, and then the fourth can move up.
  RoleSystem::active->GetRole(first[0])->RemoveThing("3515", 99);
  EXPECT_EQ(sellers(), first);
  Common::Emit(Event::GameStop, {});
  EXPECT_NE(sellers(), first);
}
