/*
 * Checks, with the real tables, what the thing system does to a player in a running life: the
 * fates dealt when a life begins, the names put together for made skills, and a thing that comes
 * and goes with the equipment. The fixture starts ThingSystem before it takes the player. Results
 * that depend on chance are repeated and judged by how many different ones appear.
 */
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/ThingRequirement.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/Country.h"

namespace {
struct FatesTest : CountryTest {
  void SetUp() override {
    RealTables();
    Begin();
    things = Start<ThingSystem>();
    game->player = player = roles->GetRole(GameUtil::PlayerId);
  }
  Ids Fates() {
    Ids ids;
    for (auto& fate : player->GetThings(ThingType::RoleState)) ids.push_back(fate->tid);
    return ids;
  }
  Ref<ThingSystem> things;
  Ref<Role> player;
};
}  // namespace

TEST_F(FatesTest, BindThePlayerToFivePeople) {
  std::set<Ids> dealt;
  for (int life = 0; life < 60; ++life) {
    // Fates and talents of the life before are taken away first, so that only the new deal is
    // counted. The talents then take turns from 8101 to 8105; life 7 gets 8103.
    for (auto& id : Fates()) player->RemoveThing(id, 1);
    for (auto& talent : player->GetThings(ThingType::Talent)) player->RemoveThing(talent.Get(), 1);
    player->AddThing(std::to_string(8101 + life % 5), 1);
    Common::Emit("game_player_init");
    // Keeps repeats, so five here and five in the plain set below mean five different people.
    std::multiset<std::string> people;
    for (auto& id : Fates()) {
      ThingRequirement fate(id);
      people.insert(fate.roles.begin(), fate.roles.end());
    }
    EXPECT_EQ(people.size(), 5u);
    EXPECT_EQ(std::set(people.begin(), people.end()).size(), 5u);
    dealt.insert(Fates());
  }
  EXPECT_GT(dealt.size(), 10u);
}

TEST_F(FatesTest, AMadeSkillIsNamedAfterOthersOfItsKind) {
  auto row = Make<JsonObject>();
  std::set<std::string> names;
  for (int i = 0; i < 30; ++i) {
    // The filter admits a single lender, 1005, whose name ends in Fist. The ending is therefore
    // fixed, while the rest must vary over the thirty rounds.
    things->SetRandomName(row, 0, [](auto& lender) { return lender->Text("id") == "1005"; });
    names.insert(ConfigRowUtil::GetNameIn(Language::English, row));
    EXPECT_TRUE(names.rbegin()->ends_with(" Fist")) << *names.rbegin();
    EXPECT_TRUE(ConfigRowUtil::GetNameIn(Language::ChineseSimplified, row).ends_with("拳"));
  }
  EXPECT_GT(names.size(), 3u);
  EXPECT_EQ(things->RandomIcon(0, [](auto& lender) { return lender->Text("id") == "1005"; }), "1005");
}

TEST_F(FatesTest, SomeComeAndGoWithWhatIsWorn) {
  // 6732 asks for a pair of things.
  for (auto* id : {"2029", "1005"}) {
    // Checked before each of the two is added, so it also shows that the first alone isn't enough.
    EXPECT_FALSE(player->GetThing("6732"));
    player->AddThingsByText(std::string("+") + id);
  }
  ASSERT_TRUE(player->GetThing("6732"));
  EXPECT_TRUE(player->GetThing("6732")->eq);
  EXPECT_EQ(player->CountOf("6732"), 1);
  // Taking off one of the pair is enough to lose 6732, though the player still owns both.
  player->GetThing("1005")->SetEquipped(false);
  EXPECT_FALSE(player->GetThing("6732"));
}
