// One's own star: what it asks for, what a try costs, and when it is certain.
#include "Game/Growth/RoleStarStep.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/Country.h"

namespace {
using Outcome = RoleStarStep::Outcome;

struct RoleStarTest : CountryTest {
  void SetUp() override {
    RealTables();
    Begin();
    things = Start<ThingSystem>();
    player = roles->GetRole(GameUtil::PlayerId);
    skill = player->ThingsOf<Skill>()[0];
    // Row 0 holds what must be met before star 0 can be left, and a power of 1 keeps that demand
    // out of the way. Rows 1 and 2 hold the price and the odds of a try: with chance 0 a try fails
    // until the failures make it certain.
    C::Table("role_star", "0")->Set("power", 1);
    for (const std::string star : {"1", "2"})
      for (auto [column, value] : {std::pair{"potential", 5}, {"wake_num", 10}, {"chance", 0}, {"fail", 3}})
        C::Table("role_star", star)->Set(std::string(column), value);
    player->SetLv(player->MaxLv());
    skill->SetStar(player->MaxSkillStar());
    player->SetPot(100);
    // Tops the count up to exactly 100, whatever the player began with, so that Left starts at
    // (100, 100).
    player->AddThing(Counter::Slap, 100 - player->CountOf(Counter::Slap));
  }
  std::pair<int, int> Left() { return {player->Pot(), player->CountOf(Counter::Slap)}; }

  Ref<ThingSystem> things;
  Ref<Role> player;
  Ref<Skill> skill;
};
}  // namespace

TEST_F(RoleStarTest, CertainAfterSoManyFailuresAndEachTryIsPaid) {
  const int power = player->Power(), health = player->HpMax();
  // Each call builds a new RoleStarStep, so the count of failures has to outlive the step: after
  // one failure the promise shrinks from 3 tries to 2. Two tries cost 2 * 5 potential and 2 * 10
  // Slap.
  for (int tries : {3, 2}) {
    EXPECT_EQ(RoleStarStep(*player).Next().sureWithin, tries);
    EXPECT_EQ(RoleStarStep(*player).Take(), Outcome::Failed);
  }
  EXPECT_EQ(player->Star(), 0);
  EXPECT_EQ(Left(), std::pair(90, 80));

  const Step last = RoleStarStep(*player).Next();
  EXPECT_EQ(last.chance, 1);
  EXPECT_EQ(player->HpMax(), health) << "asking changes nothing";
  EXPECT_EQ(RoleStarStep(*player).Take(), Outcome::Raised);
  EXPECT_EQ(player->Star(), 1);
  EXPECT_EQ(Left(), std::pair(85, 70));
  EXPECT_EQ(player->Power(), power + last.power) << "it brings what it promised";
  for (const Step::Gain& gain : last.gains) EXPECT_EQ(player->GetInt(gain.key), gain.after) << gain.key;
  EXPECT_EQ(RoleStarStep(*player).Next().sureWithin, 3) << "the next star begins anew";
}

TEST_F(RoleStarTest, WhoIsRefusedPaysNothing) {
  // The try itself is now sure, so a refusal below cannot be mistaken for bad luck.
  C::Table("role_star", "1")->Set("chance", 100);
  const auto refused = [&] {
    EXPECT_NE(RoleStarStep(*player).Next().refusal, "");
    EXPECT_EQ(RoleStarStep(*player).Take(), Outcome::Refused);
    EXPECT_EQ(Left(), std::pair(100, 100));
  };
  player->SetLv(player->MaxLv() - 1);
  refused();
  player->SetLv(player->MaxLv());
  skill->SetStar(0);
  refused();
  skill->SetStar(1);
  // Power is read after the skill's star has changed. One point more than the player has is
  // refused, while exactly that much is enough.
  C::Table("role_star", "0")->Set("power", player->Power() + 1);
  refused();
  C::Table("role_star", "0")->Set("power", player->Power());
  EXPECT_EQ(RoleStarStep(*player).Next().refusal, "");

  // A try costs 5 potential; with 4 it is refused, and the ten Slap stay too.
  player->SetPot(4);
  EXPECT_EQ(RoleStarStep(*player).Take(), Outcome::Refused);
  EXPECT_EQ(Left(), std::pair(4, 100)) << "all of it, or nothing";
  C::Table("role_star", "1")->Set("potential", 0);
  player->SetPot(0);
  EXPECT_EQ(RoleStarStep(*player).Take(), Outcome::Raised);

  player->SetStar(Role::MaxStar());
  EXPECT_TRUE(RoleStarStep(*player).IsTop());
  EXPECT_EQ(RoleStarStep(*player).Take(), Outcome::Refused);
}
