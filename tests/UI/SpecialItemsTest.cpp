// The things that do something of their own, used from the bag as a player uses them.
#include <gtest/gtest.h>

#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/Fate.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingRequirement.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Shop/Market.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
struct SpecialItems : testing::Test {
  void SetUp() override {
    BeginLifeAtHome(driver);
    driver.Step(1);
    me = GameUtil::Player().Get();
  }
  // The first thing that is offered, if any is.
  void Choose() {
    driver.Tap("UIThingSelect/listThings/viewport/content/0/bg");
    driver.Tap("UIThingSelect/btnOK");
  }
  Ref<Thing> Have(const std::string& tid) { return me->AddThing(tid, 1).Get(); }
  // One made for the test, of an effect that no row uses.
  Ref<Thing> HaveMade(JsonObject::Literal cells) {
    auto row = C::Table("thing", "3409")->Copy();
    row->Remove("id");
    row->Set("type", ThingType::Item);
    for (auto& [column, value] : cells) row->Set(std::string_view(column), value);
    return Have(ThingSystem::active->AddData(row));
  }
  Driver driver;
  Ref<Role> me;
};
}  // namespace

TEST_F(SpecialItems, ASongMakesABladeFiner) {
  Have("3407");
  auto best = [this] {
    int grades = 0;
    for (auto& gear : me->GetThings(ThingType::Equipment)) grades += gear->Quality();
    return grades;
  };
  const int before = best();
  me->FindThingByTid("3407")->Use(nullptr);
  driver.Key("Escape");  // not now
  EXPECT_EQ(me->CountOf("3407"), 1);
  Have("3407");
  const int power = me->Power();
  me->FindThingByTid("3407")->Use(nullptr);
  Choose();
  EXPECT_EQ(best(), before + 1);
  EXPECT_GT(me->Power(), power);  // it is worn
  EXPECT_EQ(me->CountOf("3407"), 1);
}

TEST_F(SpecialItems, ABrushMakesAMasteredSkillFiner) {
  Ref<Thing> brush = Have("3408");
  brush->Use(nullptr);
  EXPECT_EQ(me->CountOf("3408"), 1) << "nothing is mastered yet";
  auto skill = As<Skill>(Ref<Thing>(me->FindThingByTid("1014")));
  skill->SetCount(3);
  skill->SetStar(7);
  brush->Use(nullptr);
  Choose();
  EXPECT_EQ(me->CountOf("3408"), 0);
  EXPECT_EQ(skill->count, 2);
  int finer = 0;
  for (auto& one : me->GetThings(ThingType::Skill)) finer += one->IsGeneratedId() && one->Quality() == 2;
  EXPECT_EQ(finer, 1);
}

TEST_F(SpecialItems, AnAntidoteTellsOfWhatItCured) {
  Ref<Thing> antidote = Have("3041");
  EXPECT_FALSE(antidote->Helps(*me));
  Have("6604");
  ASSERT_TRUE(antidote->Helps(*me));
  antidote->Use(nullptr);
  EXPECT_EQ(me->CountOf("3041") + me->CountOf("6604"), 0);
  driver.Step(0.5);
  driver.Expect("瘸着");
  driver.Refuse("麻了");
  // What only a script knows the use of can be used, and what is taken at once is not kept for another day.
  EXPECT_TRUE(HaveMade({{"param0", ItemKind::Reward}, {"param1", ""}})->Helps(*me));
  EXPECT_EQ(HaveMade({{"param0", ItemKind::Reward}, {"param1", "6604=-1"}, {"auto_use", 1}})->count, 0);
}

TEST_F(SpecialItems, ADrumBringsAMarket) {
  me->SetMoney(500);
  Have("3409")->Use(nullptr);
  EXPECT_EQ(me->CountOf("3409"), 0);
  auto& market = Market::Current();
  auto offer = [&](ShopItemType type) {
    return *std::find_if(market.offers.begin(), market.offers.end(), [&](auto& one) { return one->type == type; });
  };
  auto bought = offer(ShopItemType::Sell), wanted = offer(ShopItemType::Buy);
  const int had = me->CountOf(bought->tid), left = bought->num, price = market.Price(*bought);
  market.Trade(*bought, 1);
  EXPECT_EQ(me->CountOf(bought->tid), had + 1);
  EXPECT_EQ(bought->num, left - 1);
  EXPECT_EQ(me->Money(), 500 - price);

  me->AddThing(wanted->tid, wanted->num + 5);
  const int money = me->Money(), most = market.Most(*wanted), gain = market.Price(*wanted);
  EXPECT_EQ(most, wanted->num);
  market.Trade(*wanted, 99);
  EXPECT_EQ(me->Money(), money + most * gain);
  EXPECT_EQ(wanted->num, 0);

  // It is asked before one leaves, since it won't be there again.
  driver.Step(0.5);
  GameUtil::SpendYear(GameUtil::CurGame()->PlaceId());
  driver.Tap("btnNegative");
  EXPECT_EQ(GameUtil::CurGame()->round, 0);
  driver.Tap("UIMarket/close");
  EXPECT_TRUE(App::UI()->IsShowing("UIMarket"));
  driver.Tap("btnPositive");
  EXPECT_FALSE(App::UI()->IsShowing("UIMarket"));

  // Nor does the next life hear of one that was left for the title.
  Market::Open(Market::Travelling(), "");
  EXPECT_TRUE(Market::IsOpen());
  App::ChangeScene("login");
  driver.Step(1);
  EXPECT_FALSE(Market::IsOpen());
}

TEST_F(SpecialItems, OtherFatesNameFivePeople) {
  Ref<Thing> introduction = Have("3410");
  introduction->Use(nullptr);
  for (int i = 0; i < 3 && App::UI()->IsShowing("UIThingSelect"); ++i) Choose();
  EXPECT_EQ(me->CountOf("3410"), 0);
  Ids people;
  for (auto& fate : me->ThingsOf<Fate>())
    for (auto& id : ThingRequirement(fate->tid).roles) people.push_back(id);
  EXPECT_EQ(people.size(), 5u);
  std::sort(people.begin(), people.end());
  EXPECT_EQ(std::unique(people.begin(), people.end()), people.end());

  GameUtil::CurGame()->round = 6;  // too late to meet others
  Have("3410")->Use(nullptr);
  EXPECT_FALSE(App::UI()->IsShowing("UIThingSelect"));
}

TEST_F(SpecialItems, AStringKeepsAThingForTheHeir) {
  Ref<Thing> sword = me->FindThingByTid("2006").Get();
  if (!sword) sword = Have("2006");
  Have("3411")->Use(nullptr);
  Choose();
  EXPECT_EQ(me->CountOf("3411"), 0);
  auto things = me->GetThings();
  EXPECT_EQ(std::count_if(things.begin(), things.end(), [](auto& thing) { return thing->inherit; }), 1);
  EXPECT_FALSE(me->FindThingByTid(Counter::Experience) && me->FindThingByTid(Counter::Experience)->inherit);
}

TEST_F(SpecialItems, TeaForTheTableFiveTimesAYear) {
  me->AddThing("3414", 7);
  for (int i = 0; i < 6; ++i) {
    me->FindThingByTid("3414")->Use(nullptr);
    App::UI()->Hide("UIDialogInput");
    driver.Step(0.5);
  }
  EXPECT_EQ(me->CountOf("3414"), 2) << "the sixth was refused";
}

TEST_F(SpecialItems, WhatNoRowDoesYet) {
  // A box that opens to its word only.
  Ref<Thing> box = HaveMade({{"param1", 6}, {"param2", "duck"}, {"param3", "0"}});
  const std::string id = box->tid;
  box->Use(nullptr);
  EXPECT_EQ(me->CountOf(id), 1);
  driver.Type("Duck");
  driver.Tap("UIDialogInput/btnNeutral");
  EXPECT_EQ(me->CountOf(id), 0) << "a wrong word breaks it";

  // A saying, and never a code where nobody could take it.
  for (int i = 0; i < 6; ++i) HaveMade({{"param1", 0}})->Use(nullptr);
  EXPECT_FALSE(App::UI()->IsShowing("UIDialogInput"));

  // Money for the account, kept with the life.
  const int account = App::Data()->Money();
  HaveMade({{"param1", 2}, {"param2", "0"}, {"param3", 500}})->Use(nullptr);
  EXPECT_EQ(App::Data()->Money(), account + 500);

  // A parcel of loot, and a letter that changes a mind.
  Ref<Thing> parcel = HaveMade({{"param1", 8}, {"param2", "1"}});
  const std::string parcelId = parcel->tid;
  parcel->Use(nullptr);
  EXPECT_EQ(me->CountOf(parcelId), 0);
  const int feel = RelationSystem::active->GetFeel("100020", GameUtil::PlayerId);
  HaveMade({{"param1", 11}, {"param2", "100020=50;100033=30"}})->Use(nullptr);
  EXPECT_EQ(RelationSystem::active->GetFeel("100020", GameUtil::PlayerId), feel + 50);
}
