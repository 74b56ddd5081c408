// Things with levels and stars: what they give, what they cost, and that a record brings them back as they were.
#include "Engine/Core/Dice.h"
#include "Engine/Platform/Assets.h"
#include "Framework/Common/Common.h"
#include "Game/Common/CalcBase.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/Talent.h"
#include "tests/Game/Tables.h"

namespace {
// Runs each test on tables small enough to work its numbers out by hand, and writes down the
// events that things raise. The expected values below follow from these rows, so a changed number
// here changes them.
struct ThingItemTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "thing": {
        "1001": {"id": 1001, "level": 5, "param0": 0, "param1": "atk 0.5;hit 1", "param2": "m 100;i 50", "param3": "10;5", "param4": 1, "param5": "3;5", "param6": 1},
        "1002": {"id": 1002, "level": 1, "param0": 1, "param1": "def 1", "param2": "0", "param3": "10;5", "param4": "1;2;4", "param6": 2, "air": 70},
        "1003": {"id": 1003, "level": 1, "param0": 2, "param1": "0", "param3": "10"},
        "1101": {"id": 1101, "level": 1, "param0": 4, "param1": "another 1", "param3": "10;5", "param4": 1},
        "1104": {"id": 1104, "level": 1, "param0": 4, "param1": "0", "param3": "10;5", "param4": 3},
        "2001": {"id": 2001, "level": 0, "param0": 0, "param1": "atk 0.8", "param2": "p 10", "param3": "10;5", "param5": 1, "param6": "2-1.5;4-0.5", "atk": 40, "price": 100},
        "2002": {"id": 2002, "level": 6, "param0": 2, "param1": "def 0.7", "param2": "p 10", "param3": "10;5", "param5": 0, "param6": "0", "unique": 1},
        "2003": {"id": 2003, "param0": 0, "param5": 2, "atk": 40},
        "8001": {"id": 8001, "param0": 21, "param1": "v 100 50 1", "param3": "3;0", "desc": "By {0}"},
        "8023": {"id": 8023, "param0": 23, "param1": "v 200 0 1", "param3": "1;0"},
        "8101": {"id": 8101, "param0": 100, "param1": "0", "param3": "1;0", "param6": 4},
        "9001": {"id": 9001, "param0": 0, "param1": "n 2 0 1", "param2": "m 100 50 1", "param3": "6;0"}
      },
      "global": {
        "73": {"value": 0.4}, "142": {"value": 0.5}, "143": {"value": "1;2;4;8;14;24"}, "169": {"value": "800;1201"},
        "203": {"value": 0.5}, "204": {"value": 0.5}, "205": {}, "206": {}, "207": {"value": "def 1000"},
        "208": {"value": "evd 1000"}, "209": {}, "213": {"value": "another 1000"}, "230": {"value": "atk 10"},
        "231": {"value": "atk 1000"}, "232": {}, "233": {}, "234": {}, "235": {"value": "def 1000"}, "241": {"value": "0;0;0;0;0;0;0.5"}, "243": {"value": 0.1},
        "270": {"value": 20}, "282": {"value": "0.7,0.9;0.85,1"}, "305": {"value": "0.5,0.8;0.2,1"}
      },
      "five_elements": {"1": {"id": 0}, "2": {"id": 1, "skillatk_max_prop": "atk 2000;hit 1000"}},
      "level_ratio": {"1": {"in": 0.125, "out": 0.1}, "2": {"in": 0.375, "out": 0.2}, "3": {"in": 0.75, "out": 0.4}},
      "star_ratio": {"1": {"in": 0.25, "out": 0.5}, "2": {"in": 1, "out": 1}},
      "quality_ratio": {"1": {"value": 0.5}, "2": {"value": 1}}
    })");
    // Works from the tables in place, so it has to run after each change of them: here, once
    // TearDown has put the others back, and around the last test.
    CalcUtility::Init();
    for (auto* name : {"thing_lv", "thing_star", "thing_pot", "equip_up", "another_skill_atk"})
      Common::On(name, {heard.Get(), [this, name] { events += std::string(name) + " "; }});
  }
  void TearDown() override {
    TablesTest::TearDown();
    CalcUtility::Init();
  }
  template <class T>
  static Ref<T> New(const char* id) {
    return As<T>(ThingFactory::Create(id));
  }
  // Hands over what was heard and empties it, so each check sees just the events since the one
  // before.
  std::string Heard() { return std::exchange(events, ""); }

  Ref<Object> heard = Make<Object>();
  std::string events;
};
}  // namespace

TEST_F(ThingItemTest, LevelsAndStarsKeepToTheirLimits) {
  auto skill = New<Skill>("1001");
  // Progress carries over into levels: 2.5 makes two levels, each with its own event, and leaves a
  // half.
  skill->SetProg(2.5f);
  EXPECT_EQ(skill->Level() + skill->Prog(), 2.5f);
  EXPECT_EQ(Heard(), "thing_lv thing_lv ");
  // Stops at 10, the first number of param3, with one event for the whole jump. Progress at the
  // top is lost and raises none.
  skill->SetLevel(99);
  skill->SetProg(1);
  EXPECT_EQ(skill->Level() + skill->Prog(), 10);
  EXPECT_FALSE(skill->CanLevelUp());
  skill->SetStar(1);
  // The same star again is no change and no event. LevelCap is another limit than the one SetLevel
  // keeps to: it is 4 here while the level stands at 10.
  skill->SetStar(1);
  EXPECT_EQ(skill->LevelCap(), 4);
  skill->SetStar(7);
  EXPECT_EQ(skill->Star(), 5);
  EXPECT_EQ(Heard(), "thing_lv thing_star thing_star ");
  auto step = New<Skill>("1003");
  EXPECT_EQ(step->MaxStar() + step->LevelCap(), 0);
  EXPECT_EQ(step->ActiveEntryCount(), -1) << "no star is missing for its lines";
  EXPECT_TRUE(step->CheckUpCond());
}

TEST_F(ThingItemTest, PropertiesFollowLevelStarAndPotential) {
  auto skill = New<Skill>("1001");
  EXPECT_EQ(skill->GetInt("atk"), 0);
  skill->SetGrown(2, 1);
  // 2000, by its potential of a half, by half of the level's 0.2 and half of the star's 0.5
  EXPECT_EQ(skill->GetInt("atk"), 350);
  skill->SetPot("atk", 1);
  EXPECT_EQ(skill->GetInt("atk"), 700);
  EXPECT_EQ(Heard(), "thing_lv thing_star thing_pot ");
  // Level, star and quality can be read like properties; the quality is the level column of the
  // row. A property the skill doesn't have reads as 0.
  for (auto [key, value] : {std::pair{"lv", 2}, {"star", 1}, {"quality", 5}, {"def", 0}})
    EXPECT_EQ(skill->GetInt(std::string_view(key)), value) << key;
}

TEST_F(ThingItemTest, CostsFollowTheSameCurvesAndNothingIsForFree) {
  auto skill = New<Skill>("1001");
  EXPECT_EQ(skill->LevelMoneyCost(), 7);  // 100 × 0.5 × 0.125, rounded up
  skill->SetLevel(2);
  EXPECT_EQ(skill->LevelMoneyCostAt(1, 2), 25);
  // The step from level 2 to 3 costs the difference of their ratios: 50 × 0.5 × (0.75 − 0.375) =
  // 9.375, rounded up.
  EXPECT_EQ(skill->LevelMindCost(), 10);
  // 50 × 0.5 × 0.25 for the first star is 6.25, rounded up.
  EXPECT_EQ(skill->StarMindCost(), 7);
  // Grade 5 has the factor 14, and the first star needs 1 of that.
  EXPECT_EQ(skill->StarNeed(), 14);
  EXPECT_EQ(skill->StarMoneyCost(), 1);  // less than its material is worth
  skill->SetPot("atk", 2);
  EXPECT_EQ(skill->PotFactor(), 1.5f);
  // The same 9.375 by a factor of 1.5 is 14.06, rounded up only at the end; rounding first would
  // also give 15, but from 10.
  EXPECT_EQ(skill->LevelMindCost(), 15);
  skill->SetLevel(10);
  // At the top there is no further step to pay for, yet the cost never falls below 1 here.
  EXPECT_EQ(skill->LevelMindCost(), 1);
  EXPECT_EQ(New<ThingItem>("9001")->LevelMoneyCost(), 100);
  for (auto [star, need] : {std::pair{0, 1}, {1, 1}, {2, 2}, {5, 12}}) EXPECT_EQ(ThingItem::StarNeedOf(star), need);
  // Grades count from 1 in the list of six factors. Grade 0 gives 0, and a grade past the end
  // takes the last, so 9 gives 24 like 6.
  for (auto [grade, factor] : {std::pair{0, 0}, {1, 1}, {6, 24}, {9, 24}})
    EXPECT_EQ(ThingItem::QualityFactorOf(grade), factor);
}

TEST_F(ThingItemTest, GearTurnsOutAsChanceWillHaveIt) {
  auto sword = New<Equipment>("2001");
  EXPECT_EQ(sword->GetPot("atk"), 0.8f);
  sword->SetLevel(2);
  // By grade 0 a fiftieth counts: 1000 × 0.8 × 0.02 × 0.2, and a tenth more for each lucky blow.
  EXPECT_EQ(sword->GetInt("atk"), 40 + 3);
  // Ten lucky blows are the most that count. They double the grown part, 3.2 to 6.4, and the
  // fraction is dropped when it joins the 40 of the row.
  sword->SetUpCrit(99);
  EXPECT_EQ(sword->UpCrit(), 10);
  EXPECT_EQ(sword->GetInt("atk"), 40 + 6);
  // The rate is shared by all things, so it is set to 0 as soon as the price has been read.
  Thing::priceRate = 1;
  EXPECT_EQ(sword->Price(), 115);
  Thing::priceRate = 0;
  EXPECT_EQ(sword->MainMaterial(), Equipment::Jade);
  // The row names rates for materials 2 and 4 in param6. Material 0 isn't listed and still gets
  // 0.4, while 5 gets nothing.
  for (auto [material, rate] : {std::pair{2, 1.5f}, {4, 0.5f}, {0, 0.4f}, {5, 0.0f}})
    EXPECT_EQ(sword->MaterialRate(static_cast<Equipment::Material>(material)), rate) << material;

  int top = 0;
  // The potential is rolled anew for each piece, so many are made to try the bounds and to see
  // that none of them misses the top.
  for (int i = 0; i < 50; ++i) {
    auto mail = New<Equipment>("2002");
    EXPECT_TRUE(mail->GetPot("def") >= 0.5f && mail->GetPot("def") <= 0.9f);
    top += mail->IsTop();
  }
  EXPECT_EQ(top, 50);  // 0.2 is enough here
}

TEST_F(ThingItemTest, AnAttackSkillCountsOnlyWithItsWeapon) {
  auto role = Make<Role>();
  auto skill = New<SkillAtk>("1001");
  skill->SetGrown(2, 1);
  EXPECT_EQ(skill->KindCode(), 1010);
  role->AttachThing(skill);
  skill->SetEquipped(true);
  // Equipped but without a weapon, the skill gives nothing. The sword fits because its param5
  // equals the skill's param4, and then the skill gives the 350 worked out above.
  EXPECT_EQ(skill->GetInt("atk"), 0);
  role->AttachThing(New<Thing>("2001"));
  role->GetThing("2001")->SetEquipped(true);
  EXPECT_EQ(skill->GetInt("atk"), 350);
  for (auto [flag, index, element] : {std::tuple{0, 0, 1}, {1, 1, 4}, {2, 2, 3}, {4, 3, 0}, {8, 0, 0}, {16, 4, 2}}) {
    EXPECT_EQ(WeaponTypeUtil::ToIndex(flag), index);
    EXPECT_EQ(SkillAtk::WeaponIndexOf(flag), element);
    // Flag 8 has no index of its own and falls to 0, whose flag is 0, so the way back can't be
    // asked of it.
    if (flag != 8) EXPECT_EQ(WeaponTypeUtil::ToFlag(index), flag);
  }

  auto breath = New<SkillFp>("1002");
  EXPECT_EQ(breath->Balance(), 0.5f);
  // Two checks in one: type 1 and air 70 make 170.
  EXPECT_EQ(breath->FpType * 100 + breath->GetProp("air"), 170);
  breath->SetStar(1);
  EXPECT_EQ(breath->GetInt("def"), 125);
}

TEST_F(ThingItemTest, ASecondAttackBringsItsWeapon) {
  auto role = Make<Role>();
  auto special = New<SkillSpecial>("1101");
  auto attack = New<SkillAtk>("1001");
  attack->SetGrown(2, 1);
  Ref<Equipment> sword = New<Equipment>("2001"), sabre = New<Equipment>("2003");
  for (Ref<Thing> thing : std::initializer_list<Ref<Thing>>{special, attack, sword, sabre}) role->AttachThing(thing);
  // Counted in thousandths, so the second attack and its weapon give half of their values.
  special->SetProp("another", 500);
  // Throws away the events of the setup, so the next check begins with an empty list.
  Heard();

  special->SetAnotherAtk(attack.Get());
  special->SetAnotherWeapon(sabre.Get());
  special->SetAnotherWeapon(sabre.Get());
  EXPECT_EQ(Heard(), "equip_up another_skill_atk equip_up ");
  // A weapon taken for the second attack can't be equipped as well; it is free again once another
  // takes its place.
  EXPECT_FALSE(sabre->CanEquip());
  EXPECT_EQ(special->GetInt("atk"), 20);  // half of the sabre; the skill wants a sword
  special->SetAnotherWeapon(sword.Get());
  EXPECT_TRUE(sabre->CanEquip());
  // Now skill and weapon fit: 350 of the skill and 40 of the ungrown sword, halved to 195.
  EXPECT_EQ(special->GetInt("atk"), (350 + 40) / 2);

  // The talent must not hold on to things the role no longer has. Without the skill, half of the
  // sword remains, and whichever of weapon or talent leaves the role, the weapon can be equipped
  // again.
  role->RemoveThing("1001");
  EXPECT_FALSE(special->GetAnotherAtk());
  EXPECT_EQ(special->GetInt("atk"), 20);
  special->SetAnotherWeapon(sabre.Get());
  role->RemoveThing("2003");
  EXPECT_TRUE(sabre->CanEquip());
  special->SetAnotherWeapon(sword.Get());
  role->RemoveThing("1101");
  EXPECT_TRUE(sword->CanEquip());
  Heard();
  // The talent went before, so nothing is tied to the sword any more and its leaving is no news.
  role->RemoveThing("2001");
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(New<SkillSpecial>("1104")->UseRatio(), 0.5f);
}

TEST_F(ThingItemTest, TalentsRollTheirValueWithEachLevel) {
  auto gift = New<Talent>("8001");
  EXPECT_EQ(gift->Level(), 1);
  // "v 100 50 1" gives 100 × level + 50, and the roll lies between 0.9 and 1.2 of that: 150 makes
  // 135 to 180, and 350 at level 3 makes 315 to 420.
  EXPECT_TRUE(gift->Value() >= 135 && gift->Value() <= 180) << gift->Value();
  EXPECT_EQ(gift->GetInt("fpuse"), gift->Value());
  int before = gift->Value();
  // Neither the present level nor a lower one rolls again, so the value stays.
  gift->SetLevel(1);
  gift->SetLevel(0);
  EXPECT_EQ(gift->Value(), before);
  gift->SetLevel(3);
  int best = gift->Value();
  EXPECT_TRUE(best >= 315 && best <= 420) << best;
  for (int i = 0; i < 20; ++i) {
    gift->SetLevel(3);  // again at the highest: it can only improve
    EXPECT_GE(gift->Value(), best);
    best = gift->Value();
  }
  // Values are in thousandths, so 125 is shown as 12.5%.
  gift->SetValue(125);
  EXPECT_EQ(gift->Desc(), "By 12.5%");
  // Drawn from the global row "800;1201", whose upper end is not reached.
  int element = New<Talent>("8101")->Value();
  EXPECT_TRUE(element >= 800 && element <= 1200) << element;

  auto role = Make<Role>();
  auto swords = New<Talent>("8023");
  swords->SetValue(200);
  role->AttachThing(swords);
  // Attached before there is a sword or a skill, so it must turn active later, when both are
  // equipped. Then 200 thousandths of the skill's 350 are 70.
  EXPECT_FALSE(swords->IsActive());
  auto skill = New<SkillAtk>("1001");
  skill->SetGrown(2, 1);
  role->AttachThing(New<Thing>("2001"));
  role->AttachThing(skill);
  for (auto& thing : role->GetThings()) thing->SetEquipped(true);
  EXPECT_TRUE(swords->IsActive());
  EXPECT_EQ(swords->GetInt("atk"), 70);
  EXPECT_EQ(swords->GetInt("def"), 0);
}

// The things of the game, with its numbers.
TEST(EveryThing, ComesBackFromItsRecordAsItWas) {
  auto tables = Make<JsonObject>();
  for (const char* name :
       {"thing", "global", "lang", "five_elements", "level_ratio", "star_ratio", "quality_ratio", "prop_entry"})
    tables->Set(std::string_view(name), Json::Parse(*Assets::Read("Config/" + std::string(name) + ".json"), name));
  C::UseTables(tables);
  CalcUtility::Init();
  // Sets the derived numbers beside the record, so a thing whose record matches but which
  // calculates differently after loading is caught too.
  auto shown = [](Thing& thing) {
    std::string text = thing.Save(nullptr) + " " + std::to_string(thing.Power()) + " " + std::to_string(thing.Price());
    for (const Name& key : BaseBattleObject::FightKeys) text += " " + std::to_string(thing.GetInt(key));
    return text;
  };
  int made = 0;
  for (auto [id, row] : C::Table("thing")->Each()) {
    auto thing = ThingFactory::Create(id.Str());
    ASSERT_TRUE(thing) << id.View();
    EXPECT_FALSE(thing->NeedSave()) << id.View();
    // Growth gives the record something to carry. Not everything in the table is a ThingItem, and
    // the rest go through with just their count.
    if (auto item = As<ThingItem>(thing)) item->SetGrown(2.5f, 3);
    thing->SetCount(2);
    // Made from the id alone, it may have rolled values of its own; Load has to replace them with
    // those of the first.
    auto again = ThingFactory::Create(id.Str());
    again->Load(thing->Save(nullptr), nullptr);
    EXPECT_EQ(shown(*again), shown(*thing));
    ++made;
  }
  // Keeps the test from passing on a table that came out empty or cut short.
  EXPECT_GT(made, 200);
  C::UseTables(nullptr);
  CalcUtility::Init();
}
