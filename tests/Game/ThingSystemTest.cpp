/*
 * Tests what a life remembers about things: rows made during play, counts of uses and failures,
 * the book, and the property entries rolled for a thing. The fixture fills a few tables and starts
 * a life from a seed. A test that calls Begin again gets a new life over the same tables, which
 * shows what is carried over and what is not. Some changes reach the system as events through
 * Common::Emit, others by direct calls, and a record passes between lives through Serialize and
 * Deserialize.
 */
#include "Game/System/Thing/ThingSystem.h"

#include "Engine/Core/Dice.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/GameSmall.h"
#include "tests/Game/Tables.h"

namespace {
struct ThingSystemTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "thing": {
        "1001": {"id": 1001, "name": "Fist", "level": 2, "param0": 0, "param1": "0", "param3": "10;5"},
        "1004": {"id": 1004, "name": "Book", "level": 2, "param0": 3, "param1": "0", "param3": "10;5"},
        "3001": {"id": 3001, "use_max": 2, "param0": 9}, "3414": {"id": 3414, "param0": 9}
      },
      "event_desc": {"2345": {"type": 1}, "2346": {"type": 0}},
      "prop_entry": {
        "1": {"prop": "atk", "min": 10, "max": 20, "weight": 1}, "2": {"prop": "def", "min": 0, "max": 3, "weight": 5},
        "3": {"prop": "hit", "min": 10, "max": 20, "weight": 0}
      },
      "prop_entry_data": {
        "99101": {"tid": "99101", "var": "1", "n": 3, "pool": "320", "lv": 2, "e1": "1;5;19", "e3": "2"},
        "2001": {"tid": "2001", "n": 1, "pool": "320", "lv": -1}
      },
      "global": {"210": {"value": "1;2"}, "320": {"value": "1;2;3"}}
    })");
    things = Begin(7);
  }
  void TearDown() override {
    Scenes::Clear();
    TablesTest::TearDown();
  }
  // The seed and g are set before _Init, so the system starts with its game already in place.
  Ref<ThingSystem> Begin(uint64_t seed) {
    auto object = SceneObject::New("life");
    auto game = object->Add<GameSmall>();
    game->seed = seed;
    auto* system = object->Add<ThingSystem>();
    system->g = game;
    system->_Init();
    return system;
  }
  // Joins the saved entries so that two lists compare as one text. A missing list reads "none", an
  // empty one "".
  static std::string Told(ThingSystem::Entries* entries) {
    std::string text;
    if (!entries) return "none";
    for (auto& entry : *entries) text += entry->Save(nullptr);
    return text;
  }
  Ref<ThingSystem> things;
};
}  // namespace

TEST_F(ThingSystemTest, MadeRowsStandBeforeThoseOfTheTable) {
  auto row = Make<JsonObject>({{"id", 1001}, {"name", "Other Fist"}});
  things->RandomData().push_back(row);
  EXPECT_EQ(ThingFactory::Create("1001")->DisplayName(), "Other Fist");
  // Same id and same name give back the id that is there. With another name the row gets a new id,
  // counted down from 49000.
  EXPECT_EQ(things->AddData(Make<JsonObject>({{"id", "1001"}, {"name", "Other Fist"}})), "1001");
  EXPECT_EQ(things->AddData(Make<JsonObject>({{"id", "1001"}, {"name", "Third Fist"}})), "49000");
  EXPECT_EQ(things->AddData(Make<JsonObject>({{"id", "49000"}, {"name", "Fourth Fist"}})), "48999");
  things->RemoveData("1001");
  // HasData knows made rows alone, while GetData falls back to the table.
  EXPECT_FALSE(things->HasData("1001"));
  EXPECT_EQ(things->GetData("1001")->Text("name"), "Fist");
}

TEST_F(ThingSystemTest, UsesAndFailuresAreCounted) {
  auto player = Make<Role>();
  player->IsPlayer = true;
  for (auto* id : {"3001", "3414"}) {
    player->AttachThing(ThingFactory::Create(id));
    Common::Emit("thing_use", {player->GetThing(id)});
  }
  // Two counts in one number: 10 is one use of 3001 and none of 3414, which has no use_max.
  EXPECT_EQ(things->GetUseThing("3001") * 10 + things->GetUseThing("3414"), 10);  // only what is limited
  things->SetUseThing("3001", 2);
  things->SetUseThing("3414", 5);
  EXPECT_FALSE(things->CanUseThing("3001"));
  EXPECT_TRUE(things->CanUseThing("3414"));
  things->AddUseMax("3001", 1);
  EXPECT_TRUE(things->CanUseThing("3001"));
  things->_UpdateRound();
  // 20 means that 3001 keeps its 2 uses over the round while 3414 drops from 5 to 0.
  EXPECT_EQ(things->GetUseThing("3001") * 10 + things->GetUseThing("3414"), 20);

  // With a limit of 3 the loop ends after two failures, with 1 it doesn't start. Then nothing is
  // stored, and GetThingFail returns the default it was given, -1.
  for (auto [limit, chances] : {std::pair{1, 0}, {3, 2}}) {
    int failed = 0;
    while (things->CanThingFail("2001", limit)) failed = things->AddThingFail("2001", 1);
    EXPECT_EQ(failed, chances);
    EXPECT_EQ(things->GetThingFail("2001", -1), chances ? chances : -1);
    things->ClearThingFail("2001");
  }
}

TEST_F(ThingSystemTest, TheBookOutlivesTheLife) {
  auto player = Make<Role>();
  player->IsPlayer = true;
  Common::Emit("role_add_thing", {player, "3001", 1});
  Common::Emit("role_add_thing", {Make<Role>(), "1001", 1});
  // Events stand in the book under their id with a 5 in front; here the one of type 1 enters and
  // the one of type 0 doesn't.
  for (auto* id : {"2345", "2346"}) Common::Emit("game_event", {id});
  Common::Emit("save_current");
  things->_Stop();
  things = Begin(8);
  EXPECT_TRUE(things->InBook("3001") && things->InBook("52345"));
  EXPECT_FALSE(things->InBook("1001") || things->InBook("52346"));
  // The book held 3001 and 52345 and now holds 3001 and 1001. A save that compared sizes alone
  // would miss the change.
  things->ClearEventBook();
  things->CheckBook("1001");  // as many as before
  Common::Emit("save_current");
  things = Begin(9);
  EXPECT_TRUE(things->InBook("3001") && things->InBook("1001"));
  EXPECT_FALSE(things->InBook("52345"));
}

TEST_F(ThingSystemTest, EntriesRollInTheBandOfTheirLevel) {
  struct Case {
    const char* kind;
    int level, low, high;
  };
  // Five levels share the span from min to max. For 10 to 20 a band is 2 wide, so level 1 gives 10
  // to 12 and level 6 lies one band past max. For 0 to 3 it is 0.6 wide, and level 3, from 1.2 to
  // 1.8, rounds to 1 and 2.
  for (auto& c : {Case{"1", 1, 10, 12}, {"1", 5, 18, 20}, {"1", 6, 20, 22}, {"2", 3, 1, 2}, {"2", 5, 2, 3}}) {
    std::set<int> rolled;
    for (int i = 0; i < 100; ++i) {
      PropEntry entry(c.kind);
      entry.SetLevel(c.level);
      rolled.insert(entry.Value());
    }
    // Lowest and highest roll as one number, 1012 for the first case; the set is sorted.
    EXPECT_EQ(*rolled.begin() * 100 + *rolled.rbegin(), c.low * 100 + c.high) << c.kind << " " << c.level;
  }
  PropEntry entry("1");
  entry.SetLevel(1);
  for (int value = 0; entry.level < PropEntry::MaxLevel; value = entry.Value()) {
    entry.Upgrade();
    EXPECT_GE(entry.Value(), value);
  }
  EXPECT_FALSE(entry.Upgrade());
  // A level and value of 0 are not kept: loading rolls both, the level from 1 to 5.
  entry.Load(R"({"tid": "1", "v": 0, "lv": 0})", nullptr);
  EXPECT_TRUE(entry.level >= 1 && entry.level <= 5 && entry.Value() >= 10);
}

TEST_F(ThingSystemTest, LookingAtEntriesChangesNothingAndLoadingKeepsThem) {
  // Looking must not draw from the shared dice, or it would change the rolls that come after.
  std::string dice = Dice::Rules().State();
  std::string fist = Told(things->GetPropEntry("1001")), duck = Told(things->GetPropEntry("99101")),
              sword = Told(things->GetPropEntry("2001"));
  EXPECT_EQ(Dice::Rules().State(), dice);
  EXPECT_EQ(things->GetPropEntry("1001")->size(), 2u);
  ASSERT_EQ(things->GetPropEntry("99101")->size(), 3u);
  // e1 fixes the first entry as kind 1, level 5, value 19. There is no e2, so the second takes its
  // level from lv.
  EXPECT_EQ(things->GetPropEntry("99101")->at(0)->Value(), 19);
  EXPECT_EQ(things->GetPropEntry("99101")->at(1)->level, 2);
  EXPECT_FALSE(things->GetPropEntry("1004"));
  things->_Stop();
  EXPECT_EQ(Told(things->GetPropEntry("1001")), fist);
  // A level set by hand can't be rolled again from the tables, so the record has to hold it.
  things->GetPropEntry("99101")->at(0)->SetLevel(6);
  duck = Told(things->GetPropEntry("99101"));
  things->AddData(Make<JsonObject>({{"id", "1"}, {"name", "Made"}}));
  things->SetUseThing("3001", 1);
  std::string record = things->Serialize(nullptr);

  things = Begin(8);
  EXPECT_EQ(things->Serialize(nullptr), "{}");
  EXPECT_EQ(Told(things->GetPropEntry("2001")), sword);  // the same in every life
  things->Deserialize(record, nullptr);
  EXPECT_EQ(Told(things->GetPropEntry("99101")), duck);
  EXPECT_EQ(things->GetUseThing("3001"), 1);
  // The made row took 49000, so the loaded life goes on below it.
  EXPECT_EQ(things->NewRandomId(), 48999);
}

TEST_F(ThingSystemTest, OnlyCountedEntriesRaiseAThing) {
  auto fist = ThingFactory::Create("1001");
  auto* entries = things->GetPropEntry("1001");
  // The row has no atk of its own, so the first n entries for atk make up the whole value.
  auto sum = [&](size_t n) {
    int value = 0;
    for (size_t i = 0; i < n; ++i) value += entries->at(i)->prop == "atk" ? entries->at(i)->Value() : 0;
    return value;
  };
  for (auto [star, counted] : {std::pair{1, 0}, {2, 1}, {5, 2}}) {
    As<ThingItem>(fist)->SetStar(star);
    EXPECT_EQ(fist->GetInt("atk"), sum(counted)) << star;
  }
}
