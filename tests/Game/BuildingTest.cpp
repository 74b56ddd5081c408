// A place that the player founded, and what each kind of building does for it in a year.
#include "Engine/Core/Dice.h"
#include "Game/Entity/Place/BigTable.h"
#include "Game/Entity/Place/BuildShopItem.h"
#include "Game/Entity/Place/House.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlaceShop.h"
#include "Game/Entity/Place/Stores.h"
#include "Game/Entity/Place/Study.h"
#include "Game/Entity/Place/Workshop.h"
#include "Game/Entity/Place/Yard.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Shop/ShopSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/Country.h"

namespace {
// Founds a place over the shipped tables for each test, builds on its ground and checks what years
// make of it. SetUp starts the systems and keeps `folk`, the role behind the place, whose money
// and things the tests use as the common purse and stores. Build pays from that purse and hands
// back the new building in its own type. Tests then set people, targets or orders, and Year runs
// the place, its buildings and the closing in that order. Everything hangs on this shared state,
// so a test's steps can't be reordered freely.
struct BuildingTest : CountryTest {
  void SetUp() override {
    // Has to come before Begin, which adds the five elements only when RealTables has set `real`.
    RealTables({"place_shop", "shop", "prop_entry", "prop_entry_data"});
    Begin();
    places = Start<PlaceSystem>();
    relations = Start<RelationSystem>();
    things = Start<ThingSystem>();
    player = roles->GetRole("99998").Get();
    // A static that outlives a single test, so it is set before any price is compared.
    Thing::priceRate = 1;
    place = places->CreatePlace(player.Get(), "Lamp Inn", 12, 9).Get();
    folk = place->PlaceRole().Get();
  }
  template <class T>
  T& Build(const char* id) {
    // Each call sets the purse to 100000, so a test that needs a certain sum has to set it after
    // its last Build.
    folk->SetMoney(100000);
    auto built = place->Build({id}, folk.Get());
    EXPECT_TRUE(built) << id;
    // The cast to a reference throws if the id yields another type, so no test runs on with the
    // wrong building.
    return dynamic_cast<T&>(*built);
  }
  void Year() {
    place->UpdateRound();
    // Minds are set anew between the place's round and the buildings', so what either finds
    // doesn't depend on earlier years.
    folk->SetMindValue(-1);
    for (auto& member : place->GetMembers()) member->Role()->SetMindValue(-1);
    for (auto& building : place->Buildings()) building->UpdateRound();
    // Comes after the last building's round; the tests read roundInfo only once this has run.
    place->CloseYear();
  }

  Ref<PlaceSystem> places;
  Ref<RelationSystem> relations;
  Ref<ThingSystem> things;
  Ref<Role> player, folk;
  Ref<Place> place;
};
}  // namespace

TEST_F(BuildingTest, GroundAndPurseDecideWhatIsBuilt) {
  const Place::Plan table{"9001", 1}, house{"9002"};
  EXPECT_FALSE(place->Build(house, folk.Get()));  // a new place has no coppers
  player->SetMoney(10000);
  ASSERT_TRUE(place->Build(house, player.Get()));
  // A house costs 800, 10000 - 9200, and whoever is passed to Build pays, here the player and not
  // the place.
  EXPECT_EQ(player->Money(), 9200);
  EXPECT_EQ(place->UsedLand(), 6);
  ASSERT_TRUE(place->Build(table, player.Get()));
  // One big table is the limit at this point, though ground and money would do for more.
  EXPECT_EQ(place->BuildRefusal(table), C::Text(3698));
  while (place->BuildRefusal(house).empty()) ASSERT_TRUE(place->Build(house, player.Get()));
  // The loop ends at the first refusal of whatever kind; the count shows that it was HouseMax and
  // neither ground nor purse.
  EXPECT_EQ(folk->CountOf("9002"), place->HouseMax());
  // Leaves only 5 of ground free, too little for a 9003, and the refusal names what doesn't fit.
  place->ConfigRow()->Set("land", place->UsedLand() + 5);
  EXPECT_EQ(place->BuildRefusal({"9003"}), C::Format(3694, {Thing::GetShowName("9003")}));

  // Houses share one Building with a count, so the loop takes them down one at a time to 1, and
  // the call after it must change nothing.
  Ref<Building> houses = place->Buildings()[0];
  while (houses->count > 1) place->RemoveBuilding(houses.Get());
  place->RemoveBuilding(houses.Get());
  EXPECT_EQ(folk->CountOf("9002"), 1);  // the last roof stays up
}

TEST_F(BuildingTest, WordOfMouthFillsTheHouses) {
  House& house = Build<House>("9002");
  // The budget must stand before the year runs, since that year brings the people in and takes the
  // money.
  house.SetAdBudget(house.BudgetToFill());
  EXPECT_EQ(house.RecruitCount(), house.Capacity() - 1);
  const int before = folk->Money();
  Year();
  EXPECT_GT(place->People(), 10);
  EXPECT_LE(place->People(), house.Capacity());
  EXPECT_LT(folk->Money(), before);
  // With the last bed taken, beds are what the year has to name as lacking.
  place->SetPeople(house.Capacity());
  Year();
  EXPECT_EQ(place->roundInfo.lack, Lack::Beds);
  // Far more people than beds: fewer than 95 left means that at least six of the hundred go within
  // one year.
  place->SetPeople(100);
  Year();
  EXPECT_LT(place->People(), 95);  // who has no bed leaves
  folk->SetMoney(0);
  // A single person has a bed, so with the purse at 0 the lack named is money.
  place->SetPeople(1);
  Year();
  EXPECT_EQ(place->roundInfo.lack, Lack::Money);

  house.SetPayRate(0.25f);
  auto again = Building::OfType(BuildingType::House);
  // A new building of the same type must get its settings back from the save alone. 0.25 is exact
  // in binary, so the rates compare without a tolerance.
  again->Load(house.Save(nullptr), nullptr);
  EXPECT_EQ(As<House>(again)->PayRate(), 0.25f);
  EXPECT_EQ(As<House>(again)->AdBudget(), house.AdBudget());
}

TEST_F(BuildingTest, TheBigTableTakesPeopleOnOnceAYear) {
  BigTable& table = Build<BigTable>("9001");
  EXPECT_EQ(table.Capacity(), 5);
  const auto found = table.AskAround(true);
  ASSERT_GE(found.size(), 3u);
  for (auto& role : found) EXPECT_TRUE(role->IsAdult());
  // AskAround has used up this year's asking, hence a refusal although seats are free.
  EXPECT_EQ(table.AskRefusal(false), C::Text(4354));
  // Declarators are evaluated from left to right, so `before` is read ahead of TakeOn, which takes
  // its cost from the purse.
  const int before = folk->Money(), came = table.TakeOn(found, true, false);
  EXPECT_GE(came, 1);
  EXPECT_EQ(table.Seated(), came);
  EXPECT_LT(folk->Money(), before);
  for (auto& member : place->GetMembersExceptLeader()) {
    EXPECT_GT(member->MindUse(), 0);
    EXPECT_EQ(member->Role()->ClassId(), place->tid);
  }

  // With the table full the weakest makes room, and a child is never asked.
  for (auto& row : roles->AllHumanData())
    if (table.Seated() < table.Capacity() && row->Int("age") >= 18 && !place->HasMember(row->Text("id")))
      place->AddMember(row->Text("id"), MemberType::Worker)->BeginWork();
  // Still the same year, yet the answer is no longer 4354: a full table outranks an asking already
  // spent.
  EXPECT_EQ(table.AskRefusal(false), C::Text(3698));
  for (auto& row : roles->AllHumanData())
    if (int cost = 0; row->Int("age") < 18) EXPECT_FALSE(place->Invite(row->Text("id"), true, cost));
  folk->SetMoney(0);
  EXPECT_EQ(table.TakeOn(found, true, true), 0);
}

TEST_F(BuildingTest, WhatTheStudyWorksOutTheYardTeaches) {
  Study& study = Build<Study>("9004");
  Yard& yard = Build<Yard>("9003");
  place->SetPeople(30);
  auto teacher = place->AddMember("100009", MemberType::Worker);
  teacher->BeginWork();
  folk->AddThing("1060", 1);
  ASSERT_EQ(place->StudySkills().size(), 1u);
  EXPECT_TRUE(place->TrainedSkills().empty());
  // Works out the yearly money and mind into the study's own fields, which the year then draws on.
  study.StudyCalc("1060", teacher->tid, study.money, study.mind);
  ASSERT_GT(study.mind, 0);
  std::string told;
  // Has to be registered before SetTarget, as the event is raised inside that call.
  Common::Once("building_mind_role", {&study, [&](const Value&, const std::string& who) { told = who; }});
  study.SetTarget("1060", teacher->tid);
  EXPECT_EQ(told, teacher->tid);  // mods hear it, too
  EXPECT_EQ(teacher->StudyMind(), study.mind);
  Year();
  // Learning is spread over years: at least 0.8 after the first, and from 1 on the yard can teach
  // it.
  EXPECT_GE(place->TrainValue("1060"), 0.8f) << study.told;
  Year();
  ASSERT_GE(place->TrainValue("1060"), 1) << study.told;

  const int before = folk->Power();
  yard.SetTarget("1060", "");
  EXPECT_TRUE(yard.CanChangeTarget());
  // This skill needs no weapon, so only the yard's capacity limits how many can practise.
  yard.SetPeople(yard.MostPeople("1060", ""));
  EXPECT_EQ(yard.people, yard.Capacity());
  int effort = 0;
  yard.TrainCalc(yard.people, "1060", yard.money, effort);
  Year();
  EXPECT_GE(yard.Trained()->Level(), 1) << yard.told;
  EXPECT_GT(folk->Power(), before);

  // Losing the member must also clear the study's teacher, or it would go on naming somebody who
  // is gone.
  place->RemoveMember(teacher->tid);
  EXPECT_EQ(study.TeacherId(), "");
  folk->AddThing("1061", 1);  // a staff wants poles, and a fist has none
  EXPECT_EQ(yard.MostPeople("1061", ""), 0);
  folk->AddThing("2017", 5);
  folk->AddThing("2011", 5);
  // Both 2017 and 2011 lie in the stores, but only one of them suits this skill.
  ASSERT_EQ(yard.WeaponsFor("1061").size(), 1u);
  // One weapon for each person: five pieces, five people.
  EXPECT_EQ(yard.MostPeople("1061", "2017"), 5);

  // What is practised with is carried until the yard is no more, and isn't for sale. Nor is what they have learnt.
  yard.SetTarget("1061", "2017");
  EXPECT_TRUE(folk->GetThing("2017")->eq);
  for (auto& thing : Build<PlaceShop>("9007").Sellable())
    EXPECT_FALSE(Contains(Ids{"1060", "1061", "2017"}, thing->tid)) << thing->tid;
  folk->RemoveThing("2017", 5);
  EXPECT_FALSE(folk->GetThing("2011")->eq);  // what lies in the stores beside it stays there
  folk->AddThing("2017", 5);
  // Marks the five new pieces as carried, so that removing the yard has something to put down.
  yard.Carry("2017", true);
  place->RemoveBuilding(&yard);
  EXPECT_FALSE(folk->GetThing("2017")->eq);
}

TEST_F(BuildingTest, ALastingLackIsBroughtUpAgainAlsoAfterANewStart) {
  std::string news;
  for (int year = 1; year <= 20; ++year) {
    // Reloads in years 4, 8, 12, 16 and 20, before the year runs. The lack is news every fifth
    // year, so a count that got lost in the save would shift the list.
    if (year % 4 == 0) place->Load(place->Save(nullptr), nullptr);
    Year();
    EXPECT_EQ(place->roundInfo.lack, Lack::Roof);
    if (place->roundInfo.IsNews()) news += std::to_string(year) + " ";
  }
  EXPECT_EQ(news, "1 6 11 16 ");
}

// Neither stops a hair before a level, where what is missing costs next to nothing.
TEST_F(BuildingTest, StudyAndYardComeToTheEndOfALevel) {
  Study& study = Build<Study>("9004");
  Yard& yard = Build<Yard>("9003");
  place->SetPeople(30);
  study.SetLevel(2);
  auto teacher = place->AddMember("100020", MemberType::Worker);
  teacher->BeginWork();
  folk->AddThing("1060", 1);
  study.SetTarget("1060", teacher->tid);
  yard.SetTarget("1060", "");
  // Runs one building only, without the place's round or closing, and refills purse and minds so
  // that neither holds up the progress.
  auto year = [&](Building& building) {
    folk->SetMoney(100000);
    folk->SetMindValue(-1);
    teacher->Role()->SetMindValue(-1);
    building.UpdateRound();
  };
  // Climbs from 0 to 12 thirty times over. Were the study to stick just short of a level, the 300
  // years would run out and the assert show what it told.
  for (int life = 0; life < 30; ++life) {
    place->SetTrainValue("1060", 0);
    for (int years = 0; years < 300 && place->TrainValue("1060") < 12; ++years) {
      // Costs are worked out anew each year, because the value they start from has moved.
      study.StudyCalc("1060", teacher->tid, study.money, study.mind);
      year(study);
    }
    ASSERT_GE(place->TrainValue("1060"), 12) << study.told;
  }
  for (int people : {1, 2})
    for (int most = 2; most <= 12; ++most) {
      yard.SetLevel(people == 1 ? 5 : 0);
      // What is taught lies 0.37 above the level sought, 7.37 for level 7, so the yard has to get
      // there close under its ceiling.
      place->SetTrainValue("1060", static_cast<float>(most) + 0.37f);
      yard.Trained()->SetLevel(0);
      yard.SetPeople(people);
      for (int years = 0, effort = 0; years < 1000 && yard.Trained()->Level() < most; ++years) {
        yard.TrainCalc(people, "1060", yard.money, effort);
        year(yard);
      }
      ASSERT_EQ(yard.Trained()->Level(), most) << people << yard.told;
    }
}

TEST_F(BuildingTest, AWorkshopMakesWhatIsOrderedOfWhatThereIs) {
  Build<House>("9002");
  Workshop& shop = Build<Workshop>("9005");
  place->SetPeople(10);
  folk->AddThing("3701", 1);  // cakes: three of rice and an egg
  folk->AddThing("3704", 1);  // ropes belong into the smithy
  // Only the cakes count here: a workshop lists just the recipes of its own kind.
  ASSERT_EQ(shop.Recipes().size(), 1u);
  folk->AddThing("3601", 30);
  folk->AddThing("3303", 8);
  Workshop::Plan plan;
  plan["3701"] = 10;
  EXPECT_EQ(shop.PeopleNeeded(plan), 1);
  shop.SetPeople(1);
  shop.SetOrders(plan);
  auto again = As<Workshop>(Building::OfType(BuildingType::Item));
  again->Load(shop.Save(nullptr), nullptr);
  EXPECT_EQ(again->OrderCount("3701"), 10);
  Year();
  // Eggs run out first: 8 eggs make 8 cakes and use 24 of the 30 rice, which leaves 6 rice and 2
  // cakes on order.
  EXPECT_EQ(folk->CountOf("3304"), 8) << shop.told;
  EXPECT_EQ(folk->CountOf("3601"), 6);
  EXPECT_EQ(shop.OrderCount("3701"), 2);
  Year();
  // Two cakes are still ordered but no egg is left, so the year makes nothing, and the worker
  // stays on for the open order.
  EXPECT_EQ(place->roundInfo.lack, Lack::Material);
  EXPECT_EQ(folk->CountOf("3304"), 8);
  EXPECT_EQ(shop.people, 1);
  // Two eggs and the 6 rice left are just enough for the last two cakes.
  folk->AddThing("3303", 2);
  Year();
  EXPECT_EQ(folk->CountOf("3304"), 10);
  EXPECT_EQ(shop.people, 0);  // with nothing left to make
}

TEST_F(BuildingTest, OrdersOfTheLeader) {
  place->SetPeople(50);
  auto strong = place->AddMember("100009", MemberType::Worker), weak = place->AddMember("100013", MemberType::Worker);
  for (auto& member : {strong, weak}) member->BeginWork();
  EXPECT_EQ(strong->AppointRefusal(300), C::Text(3687));
  EXPECT_EQ(strong->MostPeople(), 0);  // without a post nobody leads anybody
  const int post = strong->BestPost();
  ASSERT_GT(post, 100);
  strong->SetPosCode(post);
  strong->SetLeadValue(strong->MostPeople());
  EXPECT_GE(strong->LeadValue(), 10);
  // At least 10 of the 50 are now led, so no more than 40 are free.
  EXPECT_LE(place->FreePeople(), 40);

  // Practice comes before work.
  strong->SetSkillMind(strong->MindUse() / 2);
  strong->Role()->SetMoney(100000);
  auto skill = strong->Role()->GetSkill(SkillKind::Atk);
  // Level and progress are added up, so that a rise from 3.9 to 4.1 counts as a gain although the
  // progress alone fell.
  const float before = static_cast<float>(skill->Level()) + skill->Prog();
  Year();
  EXPECT_GT(static_cast<float>(skill->Level()) + skill->Prog(), before) << strong->told;
  place->ReleasePeople();
  EXPECT_EQ(place->FreePeople(), 50);
}

TEST_F(BuildingTest, TheShopTradesWithTheCommonPurse) {
  PlaceShop& shop = Build<PlaceShop>("9007");
  const std::string dice = Dice::Rules().State();
  ASSERT_EQ(std::ssize(shop.ShopItems()), shop.Capacity());
  auto offer = Make<BuildShopItem>();
  offer->Load("12;1;3;2;0.75");
  EXPECT_EQ(offer->Save(), "12;1;3;2;0.75");
  EXPECT_GT(offer->PriceOf("2001"), 0);
  offer->priceRate = 1.1f;
  EXPECT_EQ(offer->PriceOf("3004"), 110);  // of 100
  EXPECT_EQ(Dice::Rules().State(), dice);  // nobody's luck changes because somebody asks for goods and prices

  Ref<BuildShopItem> sold;
  for (auto& one : shop.ShopItems())
    if (one->type == ShopItemType::Sell) sold = one;
  ASSERT_TRUE(sold);
  const int price = PlaceShop::UnitPrice(*sold), stock = sold->num;
  // One short of the price of two, so of the five asked for only one is sold, and price - 1
  // remains.
  folk->SetMoney(price * 2 - 1);
  EXPECT_EQ(shop.Trade(sold, 5), 1);  // as much as the purse can pay
  EXPECT_EQ(folk->Money(), price - 1);
  EXPECT_EQ(folk->CountOf(PlaceShop::ThingOf(*sold)), 1);
  auto again = As<PlaceShop>(Building::OfType(BuildingType::Shop));
  again->Load(shop.Save(nullptr), nullptr);
  int left = 0;
  for (auto& one : again->ShopItems()) left += one->tid == sold->tid ? one->num : 0;
  EXPECT_EQ(left, stock - 1);

  // What the study, the yard and the workshops begin with is for sale at every level.
  for (int level = 0; level <= 6; ++level) {
    shop.SetLevel(level);
    Ids goods;
    for (auto& row : shop.Goods()) goods.push_back(row->Text("tid"));
    for (auto* needed : {"1060", "1061", "1062", "2011", "2017", "3701", "3704"})
      EXPECT_TRUE(Contains(goods, needed)) << needed << " at level " << level;
  }

  // Nothing is bought for more than it is sold for.
  std::map<std::string, float> least;
  // Finds the lowest rate at which each thing is sold. An entry starts at 9, so a thing that is
  // bought but not sold is held only to that.
  for (auto& row : C::Rows("place_shop"))
    if (float& known = least.try_emplace(row->Text("tid"), 9.0f).first->second; row->Int("type") == 0)
      known = std::min(known, row->Float("price_min"));
  // The loop before has made an entry for every row, so this lookup never adds a 0.
  for (auto& row : C::Rows("place_shop"))
    if (row->Int("type") != 0) EXPECT_LE(row->Float("price_max"), least[row->Text("tid")]) << row->Text("id");

  // And nobody lives on carrying things here that the pedlar has no end of, or whoever else owns one.
  auto pedlar = Start<ShopSystem>();
  pedlar->_Start();
  for (auto& row : C::Rows("place_shop"))
    if (const std::string id = row->Text("tid");
        !pedlar->IsThingFinite(id) && (ShopSystem::IsListed(id) || ShopSystem::MaySellAsPerson(id)))
      EXPECT_LT(shop.SellPrice({ThingFactory::Create(id)}), C::Table("thing", id)->Int("price")) << id;

  // Uses up the refreshes left; the year further down gives them back.
  folk->SetMoney(1000);
  for (int left = shop.RefreshesLeft(); left > 0; --left) shop.Restock();
  EXPECT_EQ(shop.RestockRefusal(), C::Text(4050));
  Year();
  EXPECT_EQ(shop.RestockRefusal(), "");
  folk->AddThing("3304", 10);
  const int before = folk->Money(), worth = folk->GetThing("3304")->Price() * 10;
  // Goods fetch eight tenths of their worth. Multiplying before dividing rounds only once: a worth
  // of 70 gives 56.
  EXPECT_EQ(shop.SellStacks({folk->GetThing("3304").Get()}), worth * 8 / 10);
  EXPECT_EQ(folk->Money(), before + worth * 8 / 10);

  // What is sold out stays so until the carts come, also after a new start.
  for (auto& one : PlaceShop::Stock(shop.ShopItems())) {
    // Purse and stores are both filled first, so that offers to sell and offers to buy can each be
    // cleared completely.
    folk->SetMoney(1000000);
    folk->AddThing(PlaceShop::ThingOf(*one), one->num);
    shop.Trade(one, one->num);
  }
  EXPECT_TRUE(shop.ShopItems().empty());
  again = As<PlaceShop>(Building::OfType(BuildingType::Shop));
  again->Load(shop.Save(nullptr), nullptr);
  EXPECT_TRUE(again->ShopItems().empty());
  Year();
  EXPECT_EQ(std::ssize(shop.ShopItems()), shop.Capacity());
}

TEST_F(BuildingTest, MembersTakeFromTheStoresForMerit) {
  folk->AddThing("3304", 10);
  Ref<Thing> cakes = folk->GetThing("3304").Get();
  auto founder = place->GetMember(player->tid);
  Stores stores(*place);
  EXPECT_EQ(stores.Refusal(*cakes), C::Text(3670));
  founder->SetContri(7);
  const float each = place->GetGoodPrice("3304").contribution;
  const int most = stores.Most(*cakes), before = player->CountOf("3304");
  // Pieces are rounded down and the merit paid is rounded up: at 1.3 each, 7 would allow 5 pieces
  // and cost 7, as 6.5 goes up. So merit can't fall below 0.
  EXPECT_EQ(most, static_cast<int>(7 / each));
  EXPECT_EQ(stores.Take(*cakes, 99).count, most);
  EXPECT_EQ(player->CountOf("3304"), before + most);
  EXPECT_EQ(folk->CountOf("3304"), 10 - most);
  EXPECT_EQ(founder->Contri(), 7 - static_cast<int>(std::ceil(each * static_cast<float>(most))));
  auto town = places->GetPlace("2");
  EXPECT_EQ(Stores(*town).Refusal(*town->PlaceRole()->GetThing("3704")), C::Text(27121));
}
