// What a drop gives, how its parts get better with use, and what could come.
#include "Game/System/Drop/DropSystem.h"

#include "Game/Entity/ThingGetEntry.h"
#include "tests/Game/Country.h"

namespace {
struct DropTest : CountryTest {
  void SetUp() override {
    // Part 4 turns into part 6 at its third use, and part 6 holds only a thing of weight 0. Drop 3
    // leads to a thing with tid 0 and to a part and a thing that don't exist.
    Tables(R"({
      "drop": {"1": {"sids": "1;2;3"}, "2": {"sids": "4"}, "3": {"sids": "5;5;9"}, "4": {"sids": ""}},
      "drop_sub": {
        "1": {"things": "1", "up_id": "0"}, "2": {"things": "2;3", "up_id": "0"}, "3": {"things": "4", "up_id": "0"},
        "4": {"things": "1", "up_id": "6", "up_min": 3, "up_max": 3}, "5": {"things": "5;9", "up_id": "7"},
        "6": {"things": "4", "up_id": "0"}
      },
      "drop_thing": {
        "1": {"tid": "3001", "min": 2, "max": 2, "weight": 10000}, "2": {"tid": "3001", "min": 3, "max": 3, "weight": 5},
        "3": {"tid": "3002", "min": 1, "max": 1, "weight": 0}, "4": {"tid": "3003", "min": 1, "max": 4, "weight": 0},
        "5": {"tid": "0", "weight": 1}
      },
      "thing": {"3001": {"type": 3}, "3002": {"type": 3}, "3003": {"type": 3}}, "global": {}, "role": {}})");
    Begin();
    drops = Start<DropSystem>();
  }
  std::string Roll(const std::string& id) {
    DropSystem::Entries entries;
    drops->Drop(id, entries);
    std::string text;
    for (auto& entry : entries) text += entry->id + "*" + std::to_string(entry->Count()) + " ";
    return text;
  }
  Ref<DropSystem> drops;
};
}  // namespace

TEST_F(DropTest, RollsEveryPartOnceAndAddsUp) {
  // Part 1 gives 2 and part 2 gives 3, added up in one entry. Weights count only against others of
  // the same part: 5 beside 0 is certain, and 0 alone never comes.
  EXPECT_EQ(Roll("1"), "3001*5 ");
  for (const char* nothing : {"3", "4", "4711"}) EXPECT_EQ(Roll(nothing), "") << nothing;

  DropSystem::Things things;
  drops->Drop("1", things);
  // Dropping into a list that isn't empty adds to the entry there, 5 and 5.
  drops->Drop("1", things);
  ASSERT_EQ(things.size(), 1u);
  EXPECT_EQ(things[0]->count, 10);
}

TEST_F(DropTest, PartsGetBetterWithUse) {
  EXPECT_EQ(Roll("2") + Roll("2"), "3001*2 3001*2 ");
  auto saved = Make<JsonObject>();
  drops->Serialize(saved);
  EXPECT_EQ(Roll("2"), "");  // the better part has a bad day
  EXPECT_EQ(Roll("2"), "3001*2 ");
  // Stopping forgets the uses counted so far. The record was made after two, so the next roll is
  // the third again.
  drops->_Stop();
  drops->Deserialize("", saved);
  EXPECT_EQ(Roll("2"), "");
}

TEST_F(DropTest, ShowsWhatCouldCome) {
  auto counts = [&](const std::string& id) {
    std::string text;
    for (auto& entry : drops->GetDropThingItems(id)) text += entry->id + "*" + std::to_string(entry->Count()) + " ";
    return text;
  };
  // Nothing is rolled here, and things of weight 0 are listed too. 3001 shows 3 and not the sum of
  // 5, and a range of 1 to 4 shows 2. Drop 2 below also lists what its better part holds.
  EXPECT_EQ(counts("1"), "3001*3 3002*1 3003*2 ");
  EXPECT_EQ(counts("2"), "3001*2 3003*2 ");
  EXPECT_EQ(counts("3"), "");
}
