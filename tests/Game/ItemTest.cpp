/*
 * Checks what happens when items are used up, ripen over the years or serve as recipes, against a
 * small thing table written out as JSON. The fixture loads the tables, makes a game at round 0 and
 * hooks the event for added things, so that a test can refuse a gift. Each test then gives things
 * to a role, uses them by table id and counts what is left. A round stands for a year, and the
 * tests move it by hand.
 */
#include "Game/Entity/Item.h"

#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/GameSmall.h"
#include "tests/Game/Tables.h"

namespace {
struct ItemTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "thing": {
        "1001": {"id": 1001, "type": 1, "level": 1, "param0": 2, "param1": "0", "param3": "10;5"},
        "3001": {"id": 3001, "type": 3, "param0": 1, "param1": "3301=2=4;1001=1=1=2.5=3", "param2": 0, "param3": "0"},
        "3002": {"id": 3002, "type": 3, "param0": 1, "param1": "3301;3302", "param2": 0, "param3": "1;3", "unique": 1},
        "3003": {"id": 3003, "type": 3, "param0": 1, "param1": "3301=-2", "param2": 0, "param3": "0"},
        "3005": {"id": 3005, "type": 3, "param0": 2, "param1": "3301=7", "param3": "0", "param4": "0.3 0.5", "param5": "3302-2", "use": 1},
        "3006": {"id": 3006, "type": 3, "param0": 2, "param1": "3301=7", "param3": "0", "param4": "0.5 0", "param5": "", "use": 0, "unique": 1},
        "3007": {"id": 3007, "type": 3, "param0": 4, "param1": "3301-2;3302-3;5005-1", "param2": "3003"},
        "3008": {"id": 3008, "type": 3, "param0": 4, "param1": "5005-1", "param2": "3001-2;3003"},
        "3301": {"id": 3301, "type": 3, "param0": 9}, "3302": {"id": 3302, "type": 3, "param0": 9}
      },
      "lang": {"2074": {"10": ""}, "2075": {"10": ""}, "2081": {"10": ""}, "3081": {"10": ""}, "3082": {"10": ""}, "3083": {"10": ""}, "3086": {"10": ""}, "4303": {"10": ""}, "4304": {"10": ""}},
      "global": {}
    })");
    game = SceneObject::New("life")->Add<GameSmall>();
    GameBase::active = game;
    game->round = 0;
    // The handler reads refuse whenever the event comes, so a test switches refusal on and off by
    // setting the flag.
    Common::On("role_add_thing", {game.Get(), [this] { role->addCancelled = refuse; }});
  }
  void TearDown() override {
    Scenes::Clear();
    TablesTest::TearDown();
  }
  // Looks the thing up again for each use and dereferences the result unchecked, so the role must
  // hold enough of them.
  void Use(const char* id, int times = 1) {
    while (times--) role->FindThingByTid(id)->Use(nullptr);
  }

  Ref<GameSmall> game;
  Ref<Role> role = Make<Role>();
  bool refuse = false;
};
}  // namespace

TEST_F(ItemTest, RewardsOfOneUse) {
  role->AddThing("3001", 2);
  refuse = true;
  Use("3001");
  EXPECT_EQ(role->CountOf("3001"), 2);  // nobody took anything
  refuse = false;
  Use("3001");
  EXPECT_EQ(role->CountOf("3001"), 1);
  EXPECT_TRUE(role->CountOf("3301") >= 2 && role->CountOf("3301") <= 4);
  auto skill = As<ThingItem>(role->GetThings(ThingType::Skill)[0]);
  // Level and progress make 2.5 and three stars add 30, as the row's 2.5=3 asks.
  EXPECT_EQ(skill->Level() + skill->Prog() + skill->Star() * 10, 32.5f);

  // Clears the first reward, so that the 400 uses below account for the whole sum.
  role->RemoveThing("3301", 100);
  role->AddThing("3002", 400);
  Use("3002", 400);
  EXPECT_EQ(role->CountOf("3002"), 0);
  EXPECT_EQ(role->CountOf("3301") + role->CountOf("3302"), 400);
  // Weights 1 and 3 give 3301 a quarter of 400 draws, about 100; the margin of 40 leaves room for
  // chance.
  EXPECT_NEAR(role->CountOf("3301"), 100, 40);

  int before = role->CountOf("3301");
  role->AddThing("3003", 1);
  Use("3003");
  EXPECT_EQ(role->CountOf("3301"), before - 2);
}

TEST_F(ItemTest, WhatRipensTakesItsYearsAndItsMaterial) {
  role->AddThing("3005", 1);
  role->AddThing("3302", 1);
  Use("3005");
  EXPECT_EQ(role->CountOf("3302"), 1);  // not enough: nothing is paid
  role->AddThing("3302", 99);
  int years = 0;
  for (; role->CountOf("3005"); ++years) {
    game->round = years;
    Use("3005");
    // A second use in the same round must cost nothing: four years leave 100 - 2 * 4 = 92 of the
    // material.
    if (role->CountOf("3005")) Use("3005");  // once a year
  }
  EXPECT_TRUE(years >= 3 && years <= 7) << years;
  EXPECT_EQ(role->CountOf("3302"), 100 - 2 * years);
  EXPECT_EQ(role->CountOf("3301"), 7);
}

TEST_F(ItemTest, SomeRipenByThemselvesButNotWhileTheyAreLoaded) {
  role->AddThing("3006", 1);
  EXPECT_EQ(As<Item>(role->GetThings()[0])->Progress(), 0);  // of another than the player
  role->RemoveThing("3006", 1);
  // Must be set before the thing is added, since the first half of the ripening comes with the
  // adding.
  role->IsPlayer = true;
  role->AddThing("3006", 1);
  Ref<Item> item = As<Item>(role->GetThings()[0]);
  EXPECT_EQ(item->Progress(), 0.5f);

  auto again = ThingFactory::Create("3006");
  again->Load(R"({"tid": "3006", "id": "-900"})", nullptr);
  role->AttachThing(again);
  EXPECT_EQ(As<Item>(again)->Progress(), 0);

  ++game->round;
  item->UpdateRound();
  EXPECT_EQ(role->CountOf("3301"), 7);
  // Asked by id, because the loaded thing shares the table id 3006.
  EXPECT_FALSE(role->GetThing(item->id));
}

TEST_F(ItemTest, Recipes) {
  for (auto [egg, salt, times] : {std::tuple{5, 7, 2}, {5, 2, 0}}) {
    auto cook = Make<Role>();
    cook->AddThingsByText("3301-" + std::to_string(egg) + ";3302-" + std::to_string(salt) + ";3007;3008");
    // Five eggs at 2 each and seven salts at 3 each both allow 2 rounds of cooking; two salts
    // allow none. 5005 has no row here and does not limit the count.
    EXPECT_EQ(As<Item>(Ref<Thing>(cook->GetThing("3007")))->MakeCount(), times);
    EXPECT_EQ(As<Item>(Ref<Thing>(cook->GetThing("3008")))->MakeCount(), 0);
  }
  EXPECT_EQ(Item::RecipesMaking("3003"), (Ids{"3007", "3008"}));
  // 3005 also consumes 3302 but is no recipe, so it is not listed.
  EXPECT_EQ(Item::RecipesUsing("3302"), Ids{"3007"});
}
