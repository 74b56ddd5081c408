/*
 * Tests single things without a running life: how an id gives type and table, which class the
 * factory picks for a row, what a thing writes when saved, and how properties, power and price are
 * worked out. The fixture fills the tables for each test and listens to two events, so a test can
 * tell what was announced and how often. The counter of temporary ids and the price rate are
 * static and outlast a test, which is why they are set by hand.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/ModUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/ThingFactory.h"
#include "tests/Game/Tables.h"

namespace {
struct ThingTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "thing": {
        "1001": {"id": 1001, "name": "Fist", "param0": 0, "atk": 100, "def": 0},
        "1002": {"id": 1002, "param0": 1}, "1003": {"id": 1003, "param0": 4}, "1004": {"id": 1004, "param0": 2},
        "2001": {"id": 2001, "name": "Sword", "param0": 0, "level": 2, "price": 30, "def": 15, "unique": 1},
        "2002": {"id": 2002, "name": "Sabre", "param0": 0, "unique": 1},
        "2003": {"id": 2003, "name": "Mail", "param0": 2, "unique": 1},
        "5001": {"id": 5001, "type": 5, "price": 7}, "a.b.12000": {"type": 8}
      },
      "global": {"10": {"name": "atk", "value": 2}, "11": {"name": "def", "value": 0.5}}
    })");
    // Without this the ids -1 and -2 expected below would depend on the tests that ran before.
    ThingFactory::SetTempIdCounter(0);
    Common::On("equip", {heard.Get(), [this](Args& args) { worn += args[0].To<Thing>()->DisplayName() + " "; }});
    Common::On("thing_name", {heard.Get(), [this] { ++named; }});
  }
  Ref<Object> heard = Make<Object>();
  std::string worn;
  int named = 0;
};
}  // namespace

TEST_F(ThingTest, IdsSayWhatAThingIs) {
  struct Case {
    const char* id;
    int number, type;
    const char* table;
  };
  // The number is what follows the last dot, and 0 if there is none or it doesn't fit an int. Type
  // and table are found separately: 12 is a skill by type, yet its table is "place".
  for (auto& c : {Case{"1001", 1001, ThingType::Skill, "thing"},
                  {"hero.2001", 2001, ThingType::Equipment, "thing"},
                  {"a.b.12000", 12000, ThingType::Event, "thing"},
                  {"99998", 99998, ThingType::Role, "role"},
                  {"12", 12, ThingType::Skill, "place"},
                  {"-3", -3, kMinInt, "place"},
                  {"hero", 0, kMinInt, "place"},
                  {"99999999999", 0, kMinInt, "place"}}) {
    EXPECT_EQ(ModUtil::IdNumber(c.id), c.number) << c.id;
    EXPECT_EQ(Thing::GetTypeOfId(c.id), c.type) << c.id;
    EXPECT_EQ(Thing::TableOfId(c.id), c.table) << c.id;
  }
}

TEST_F(ThingTest, TheFactoryPicksTheClassAndTheKey) {
  // param0 picks the class of a skill: 0, 1 and 4 lead to special ones.
  EXPECT_TRUE(As<SkillAtk>(ThingFactory::Create("1001")));
  EXPECT_TRUE(As<SkillFp>(ThingFactory::Create("1002")));
  EXPECT_TRUE(As<SkillSpecial>(ThingFactory::Create("1003")));
  EXPECT_TRUE(As<Skill>(ThingFactory::Create("1004")));

  // The parameters go to the next thing made and are used up by it.
  ThingFactory::SetNextParams({"x"});
  auto first = ThingFactory::Create("2001"), second = ThingFactory::Create("2001"),
       money = ThingFactory::Create("5001");
  // Unique rows get the temporary ids -1 and -2, while 5001 keeps its own; the three are joined
  // into one text.
  EXPECT_EQ(first->id + second->id + money->id, "-1-25001");
  EXPECT_EQ(first->param1, "x");
  EXPECT_EQ(second->param1, "");
  EXPECT_EQ(money->type, ThingType::Special);
  // A row of its own is used as it is.
  EXPECT_EQ(
      ThingFactory::Create("3001", Make<JsonObject>(std::initializer_list<std::pair<const char*, Value>>{{"atk", 5}}))
          ->Atk(),
      5);
}

TEST_F(ThingTest, OnlyWhatDiffersIsSaved) {
  auto sword = ThingFactory::Create("2001");
  EXPECT_EQ(sword->Save(nullptr), R"({"tid":"2001","id":"-1","type":2})");
  // The row already says 15, so def stays out of the record. hit is not in the row and goes in.
  sword->SetProp("def", 15);
  sword->SetProp("hit", 3);
  sword->SetCount(4);
  sword->SetCustomName("Old Nail");
  sword->SetCustomName("Old Nail");
  sword->eq = sword->lk = true;
  EXPECT_EQ(named, 1);
  auto json = Make<JsonObject>();
  // Given an object, Save fills it and returns an empty text.
  EXPECT_EQ(sword->Save(json), "");
  EXPECT_EQ(Json::Write(json),
            R"({"tid":"2001","prop":{"hit":3},"id":"-1","type":2,"count":4,"eq":1,"lk":1,"name":"Old Nail"})");

  auto again = ThingFactory::Create("2001");
  again->Load("", json);
  EXPECT_EQ(again->Save(nullptr), Json::Write(json));
  EXPECT_TRUE(again->NeedSave());
  // The record has no def, so this 15 comes from the row.
  EXPECT_EQ(again->Def(), 15);
}

TEST_F(ThingTest, OneOfAKindIsWorn) {
  auto role = Make<Role>();
  for (auto* id : {"2001", "2002", "2003"}) role->AttachThing(ThingFactory::Create(id));
  for (auto& thing : role->GetThings(ThingType::Equipment)) thing->SetEquipped(true);
  // Sword and Sabre share param0 0, so the Sabre takes the Sword off first and the event is heard
  // for both. The Mail has param0 2 and displaces nothing, which leaves two worn.
  EXPECT_EQ(worn, "Sword Sword Sabre Mail ");
  EXPECT_EQ(role->GetActiveThings(ThingType::Equipment).size(), 2u);
}

TEST_F(ThingTest, PropertiesPowerAndPrice) {
  auto thing = ThingFactory::Create("1001");
  thing->SetProp("atk_t", 150);
  // atk_t counts in thousandths: 100 raised by 150 of 1000 is 115. Naming Thing:: calls its own
  // version, not an override.
  EXPECT_EQ(thing->Thing::GetPropValue("atk"), 115);
  EXPECT_EQ(thing->Thing::GetPropValue("atk_t"), 150);
  thing->SetProp("def", kMaxInt - 1);
  thing->AddProp("def", 100);
  // The plain sum would overflow an int; it has to stay large and still below kMaxInt.
  EXPECT_LT(thing->GetProp("def"), kMaxInt);
  EXPECT_GT(thing->GetProp("def"), kMaxInt - 150000001);

  Thing::priceRate = 0;
  auto plain = BaseObject::Create<Thing>("2001");
  EXPECT_EQ(plain->GetVar("name") + plain->GetVar("def") + plain->GetVar("luck"), "Sword150");
  EXPECT_EQ(plain->Power(), 7);  // 15 × 0.5
  Thing::priceRate = 0;
  EXPECT_EQ(plain->Price(), 0);
  Thing::priceRate = 1.5f;
  EXPECT_EQ(plain->Price(), 45);
  // At this rate a price of 7 would come to 10, yet this thing costs 1.
  EXPECT_EQ(BaseObject::Create<Thing>("5001")->Price(), 1);
  Thing::priceRate = 0;

  // Speeds below 0 count as 0, and 60000 is no faster than 30000.
  for (auto [asp, seconds] : {std::pair{-100, 3.030303f}, {0, 3.030303f}, {30000, 0.8f}, {60000, 0.8f}})
    EXPECT_FLOAT_EQ(BaseBattleObject::IntervalOfSpeed(asp), seconds);
}

TEST_F(ThingTest, HowPropertiesAreShown) {
  // The key decides the unit: p_fpuse and atk_p count tenths of a percent, crit_times whole
  // percents. A leading p_ alone proves nothing, as p_crit_times stays a bare number.
  for (auto [key, value, text] : {std::tuple{"p_fpuse", 50, "5%"},
                                  {"crit_times", 150, "150%"},
                                  {"p_crit_times", 50, "50"},
                                  {"atk_p", 125, "12.5%"},
                                  {"atk", 9999, "9999"}})
    EXPECT_EQ(BaseBattleObject::FormatPropValue(key, value), text) << key;
}

TEST_F(ThingTest, RowsWithoutAColumnReadAsZero) {
  auto row = [](const char* json) { return Json::ParseObject(json); };
  // 0, -1 and -5 mean no place but -4 doesn't, so a check for negative numbers would not do.
  for (auto [place, placeless] : {std::pair{"0", true}, {"-1", true}, {"-5", true}, {"-4", false}, {"1", false}})
    EXPECT_EQ(ConfigRowUtil::IsPlaceless(row((std::string(R"({"place":)") + place + "}").c_str())), placeless) << place;
  EXPECT_TRUE(ConfigRowUtil::IsPlaceless(nullptr));
  EXPECT_FALSE(ConfigRowUtil::CanMarry(row(R"({"marry":2})")));
  EXPECT_TRUE(ConfigRowUtil::CanMarry(row(R"({"marry":"1","age":18})")));
  EXPECT_FALSE(ConfigRowUtil::CanMarry(row(R"({"marry":"1","age":17})")));
  EXPECT_EQ(ConfigRowUtil::GetName(nullptr), "");
}
