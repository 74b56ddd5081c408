// What stories read of a role and tell it to do, in the words of the tables.
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/Poison.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventCondition.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "tests/Game/Country.h"

namespace {
const std::string Player = GameUtil::PlayerId, Ann = "100001", Bo = "100002", Stranger = "100012";

// Begins a life on the real tables and adds the systems that the variables draw on. The life has
// to come first, since the story is attached to its owner and the player is looked up among its
// roles.
struct RoleVarsTest : CountryTest {
  void SetUp() override {
    RealTables();
    Begin();
    story = game->Owner()->Add<GameEventSystem>();
    GameEventSystem::active = story;
    relations = Start<RelationSystem>();
    Start<PlaceSystem>();
    player = roles->GetRole(Player);
  }
  // Read and Do go through the text helpers with the prefix r., the way the tables do, so the
  // parsing of names is tested along with the role.
  static std::string Read(const std::string& name) { return StringUtil::FillTemplate("{r." + name + "}"); }
  static void Do(const std::string& name, const std::string& value = "") { StringUtil::SetValue("r." + name, value); }
  // The dash stands for a variable that has not been written, which tells it apart from one
  // holding an empty text or 0.
  std::string Var(int i) { return story->GetVarString(i, "-"); }
  // What a feels for b is kept apart from what b feels for a, so the order of the two ids matters.
  Ref<RoleFeel> Feel(const std::string& a, const std::string& b) {
    return relations->GetRelation(a, true)->GetFeel(b, true);
  }

  Ref<GameEventSystem> story;
  Ref<RelationSystem> relations;
  Ref<Role> player;
};
}  // namespace

TEST_F(RoleVarsTest, Read) {
  Feel(Player, Ann)->SetFeelValue(12);
  Feel(Player, Ann)->relation = RoleFeel::Friend;
  player->AddThing("3005", 3);
  player->SetMoney(77);
  player->SetStar(3);
  player->SetAge(30);
  player->Team().push_back(Bo);
  auto state = player->AddStateById("6605");
  ASSERT_TRUE(As<Poison>(state));
  // Only a pass at its highest level counts as passed. The second, at level 1, is not counted, so
  // pass reads 1.
  player->GetPass("1")->SetLevel(player->GetPass("1")->MaxLevel());
  player->GetPass("2")->SetLevel(1);
  const struct {
    const char *name, *value;
  } cases[] = {{"t3005", "3"},   {"t3006", "0"},    {"m", "77"},         {"step", "2"},       {"f100001", "12"},
               {"f100002", "0"}, {"r100001", "16"}, {"team100002", "1"}, {"team100001", "0"}, {"poison", "1"},
               {"pass", "1"},    {"t_lv3001", "0"}, {"age", "30"},       {"class0", ""},      {"class1", "999"},
               {"class2", "0"},  {"class3", "0"},   {"class4", ""},      {"class9", ""},      {"class_fame", ""},
               {"nothing", "0"}};
  for (auto& c : cases) EXPECT_EQ(Read(c.name), c.value) << c.name;
  EXPECT_EQ(Read("name"), player->DisplayName());
  EXPECT_EQ(Read("fpmax"), std::to_string(player->FpMax()));
  // Thing 5005 is the role's mind under another name: its count reads the same, and taking one
  // away lowers Mind by 1.
  EXPECT_EQ(Read("t5005"), std::to_string(player->Mind()));
  const int64_t effort = player->Mind();
  player->RemoveThing("5005", 1);
  EXPECT_EQ(player->Mind(), effort - 1);
  EXPECT_EQ(Read("fet"), std::to_string(player->Element()));
  // Two stars make a step, rounded up: (star + 1) / 2, so 3 stars give step 2 and 6 give step 3.
  const int steps[] = {0, 1, 1, 2, 2, 3, 3};
  for (int star = 0; star < 7; ++star) {
    player->SetStar(star);
    EXPECT_EQ(Read("step"), std::to_string(steps[star]));
  }
  EXPECT_TRUE(EventConditions("r.t3005>=3,r.f100001>11,r.n16=1").Check());
  // Asking for n16 also leaves the ids it counted in the story's variables, even when it is asked
  // inside a condition.
  EXPECT_EQ(Var(1), Ann);
}

TEST_F(RoleVarsTest, BreathOfItsLimit) {
  player->SetFpLimit(0);
  // Without a limit there is no true percentage. Up to 100000 the answer is empty, just above it
  // 100, and above 500000 it is 200.
  const std::pair<int, const char*> without[] = {{100000, ""}, {100001, "100"}, {500001, "200"}};
  for (auto& [breath, percent] : without) {
    player->SetFpMax(breath);
    ASSERT_EQ(player->FpLimitMax(), 0);
    EXPECT_EQ(player->GetVar("fpr"), percent);
  }
  player->SetFpLimit(60000000);
  player->SetFpMax(30000000);
  // The product needs 64 bits: 30000000 * 100 is 3000000000, more than an int can hold.
  EXPECT_EQ(player->GetVar("fpr"), std::to_string(int64_t{player->FpMax()} * 100 / player->FpLimitMax()));
}

// The first five of a list stand in the variables of the story.
TEST_F(RoleVarsTest, ListsOfPeople) {
  EXPECT_EQ(Read("n16"), "0");
  EXPECT_EQ(Var(1), "-");
  int women = 0;
  const std::string first = "10000";
  // Makes the ids 100001 to 100007, two more than the story has variables for, and counts the
  // women for comparison below.
  for (char last = '1'; last <= '7'; ++last) {
    Feel(Player, first + last)->relation = RoleFeel::Friend;
    women += Role::SexOf(first + last) == RoleSex::Female;
  }
  player->SetSex(RoleSex::Female);
  EXPECT_EQ(Read("n16"), "7");
  // The first and the fifth friend are there, and the sixth variable is still unwritten: 7 are
  // counted, 5 listed.
  EXPECT_EQ(Var(1) + Var(5) + Var(6), Ann + "100005-");
  // The name is n_sex, then the relation 16, then the sex: 1 for women, 0 for men, whatever the
  // player is.
  EXPECT_EQ(Read("n_sex161"), std::to_string(women));
  EXPECT_EQ(Read("n_sex160"), std::to_string(7 - women));

  Do("get_role16", "2 x");
  // The leading 2 is how many to fetch. Their ids land in variable 1, parted by a space, and their
  // summed power in variable 2.
  EXPECT_EQ(Var(1), Ann + " " + Bo);
  EXPECT_EQ(story->GetVar(2), int64_t{roles->GetRole(Ann)->Power()} + roles->GetRole(Bo)->Power());

  Feel(Player, Stranger)->relation = RoleFeel::Hatred;
  Feel(Stranger, Player)->SetFeelValue(-500);
  Feel(Ann, Player)->SetFeelValue(-500);
  Do("clear_hatred");
  // Only those the player is at odds with are set back to 0. Ann is a friend and keeps her -500.
  EXPECT_EQ(Feel(Stranger, Player)->Feel(), 0);
  EXPECT_EQ(Feel(Ann, Player)->Feel(), -500);
}

TEST_F(RoleVarsTest, Sect) {
  auto place = PlaceSystem::active->GetPlace("1");
  place->AddMember(Player, 2);
  player->SetClassId("1");
  // Place 1 and position 2, read one after the other, make 12.
  EXPECT_EQ(Read("class0") + Read("class2"), "12");
  EXPECT_EQ(Read("class1"), std::to_string(place->EnterLover()));
  EXPECT_EQ(Read("class3"), std::to_string(place->GetMembers().size() - 1));
  // The reads above also leave a fellow member in variable 1, and the player is left out of both
  // the count and the choice.
  EXPECT_TRUE(place->HasMember(Var(1)) && Var(1) != Player);
  EXPECT_EQ(Read("class4"), place->PlaceRoleId());
  const int fame = place->Fame();
  // Writing class_fame adds to the fame instead of replacing it.
  Do("class_fame", "5");
  EXPECT_EQ(Read("class_fame"), std::to_string(fame + 5));
  Do("class_leave", "0");
  EXPECT_EQ(player->ClassId(), "");
}

TEST_F(RoleVarsTest, Commands) {
  Do("thing", "3005-2;3006-1");
  EXPECT_EQ(Read("t3005") + Read("t3006"), "21");
  player->AddStateById("6605");
  Do("poison_clear");
  EXPECT_EQ(Read("poison"), "0");

  const int hp = player->Hp();
  Do("hp", "7");  // a number of its own, not its health
  EXPECT_EQ(player->Hp(), hp);
  EXPECT_EQ(player->GetProp("hp"), 7);
  EXPECT_TRUE(player->NeedSave());

  auto worn = player->GetSkill(SkillKind::Fly);
  Do("play3", "4");
  // The kind is part of the name and the value says which variable gets the skill's id; 1002 is
  // the answer when none of that kind is worn.
  EXPECT_EQ(Var(4), worn ? worn->tid : "1002");

  // What breath gathers is at least 1.
  player->SetFpType(1);
  player->SetFpp(30);
  player->SetFpn(50);
  const int breath = player->FpMax();
  // Uses up both breaths, adds the gain to the maximum and puts it in variable 1. The second call
  // has far too much to work with, so its gain stops at the constant.
  Do("make_fp", "1");
  EXPECT_EQ(player->FpMax(), breath + 1);
  EXPECT_EQ(player->Fpp() + player->Fpn(), 0);
  EXPECT_EQ(Var(1), "1");
  player->SetFpp(1000000);
  Do("make_fp", "0.5");
  EXPECT_EQ(Var(1), C::Global(Constant::ScriptBreathMost));

  const size_t all = C::Table("role_pass")->Size();
  // A bare pass opens the next one and does nothing when none is left, so the number read stops at
  // the size of the table.
  for (size_t open = 1; open <= all + 1; ++open) {  // once more than there are
    Do("pass");
    EXPECT_EQ(Read("pass"), std::to_string(std::min(open, all)));
  }
  Do("pass4711");
  EXPECT_FALSE(player->FindPass("4711"));
}

TEST_F(RoleVarsTest, RetirementEndsALife) {
  // Takes the place of the running game to catch the reason it is given for the end.
  struct Ending : GameBase {
    std::string reason;
    void OnGameOver(const std::string& why) override { reason = why; }
  };
  auto ending = game->Owner()->Add<Ending>();
  ending->Started = true;
  GameBase::active = ending;
  player->SetAge(30);
  player->SetLife(80);
  const int power = player->Power();
  Do("retire");
  // Retiring lives the remaining 50 years at once, up to the limit of 80. Power grows on the way,
  // and the life ends of age.
  EXPECT_EQ(player->Age(), 80);
  EXPECT_GT(player->Power(), power);
  EXPECT_EQ(ending->reason, "age");
}
