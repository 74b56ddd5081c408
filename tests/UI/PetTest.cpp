// An animal joins, grows, wakes, learns and lends its owner strength; and somebody is taught.
#include <gtest/gtest.h>

#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Text.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Growth/PetGrowth.h"
#include "Game/Growth/Teaching.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
const std::string Duck = "99101", Cat = "99102";
}

TEST(Pet, ADuckGrowsAndHelps) {
  Driver driver;
  BeginLifeAtHome(driver);
  Role& me = *GameUtil::Player();
  GameEventSystem::active->DoEvent("47500", false);
  driver.Step(1);
  driver.Tap("\"带上它\"");
  driver.Step(2);
  me.SetVar("pet", Cat);
  ASSERT_TRUE(me.TeamPet());
  EXPECT_EQ(me.TeamPet()->tid, Duck) << "one at a time";
  EXPECT_TRUE(RelationSystem::active->GetSpecialRelation(me.tid, Cat) & RoleFeel::Friend) << "the other stays a friend";
  EXPECT_EQ(me.GetVar("n16"), "0") << "animals are not asked over by the stories of people";
  Pet& duck = *me.TeamPet();

  // By taps: fed with what there is, a level at a time.
  driver.Step(1);
  driver.Tap("\"人缘\"");
  driver.Tap("UIRelation/tab/1");
  driver.Tap("\"宠物\"");
  driver.Step(0.5);
  EXPECT_THROW(driver.Tap("UIPet/grow/step/button"), DriveFailure) << "there is nothing to eat";
  me.AddThing("3421", 100);
  driver.Step(0.2);
  const int food = duck.LevelUpCost(), power = duck.Power();
  const Step step = PetGrowth(duck).NextLevel();
  driver.Tap("UIPet/grow/step/button");
  EXPECT_EQ(duck.Lv(), 1);
  EXPECT_EQ(me.CountOf("3421"), 100 - food);
  EXPECT_EQ(duck.Power(), power + step.power);
  EXPECT_EQ(driver.Find("UIRelation/icon/down")->Get<Text>()->GetText(), "1") << "the list behind it has heard";

  // At the highest level of its star it has to wake.
  duck.SetLv(duck.MaxLv());
  EXPECT_FALSE(PetGrowth(duck).Feed());
  me.AddThing("5020", 100);
  ASSERT_TRUE(PetGrowth(duck).Wake());
  EXPECT_EQ(duck.Star(), 1);
  EXPECT_FALSE(PetGrowth(duck).Wake()) << "not before it has grown again";

  // With every second star one of its lines is in force, and its owner has it.
  auto& lines = *ThingSystem::active->GetPropEntry(Duck);
  ASSERT_GE(lines.size(), 2u);
  lines[0] = Make<PropEntry>("21");  // for its owner's defence
  lines[0]->SetLevel(6);
  const int alone = me.GetInt("def_p");
  duck.SetStar(2);
  EXPECT_EQ(duck.ActiveEntryCount(), 1);
  EXPECT_GT(me.GetInt("def_p"), alone);

  // At the top its temper can change, but for what is kept; the first line always stays.
  EXPECT_NE(PetGrowth(duck).NextTemper({}).refusal, "");
  duck.SetStar(Role::MaxStar());
  me.AddThing("3422", 3);
  const std::string first = lines[0]->prop, second = lines[1]->prop;
  const int worth = lines[1]->Value();
  ASSERT_TRUE(PetGrowth(duck).Refresh({1}));
  EXPECT_EQ(me.CountOf("3422"), 1);
  EXPECT_EQ(lines[0]->prop, first);
  EXPECT_EQ(lines[1]->prop, second);
  EXPECT_GE(lines[1]->Value(), worth) << "what is kept grows";
  for (size_t i = 2; i < lines.size(); ++i) {
    EXPECT_EQ(lines[i]->level, 1);
    EXPECT_NE(lines[i]->prop, first);
    EXPECT_NE(lines[i]->prop, second);
  }
  driver.Step(0.3);
  driver.Tap("UIPet/tab/2");
  Scenes::Clear();
}

TEST(Pet, SkillsAreHandedOn) {
  Driver driver;
  BeginLifeAtHome(driver);
  Role& me = *GameUtil::Player();
  me.SetVar("pet", Duck);
  Pet& duck = *me.TeamPet();
  Ref<Skill> cut = dynamic_cast<Skill*>(me.GetSkill(SkillKind::Atk).Get());
  auto learn = [&] { return Teaching(duck, SkillKind::Atk); };
  auto given = [&](Skill& skill) {
    Material::Given one;
    one[skill.id] = Teaching(duck, SkillKind::Atk).Missing({}, skill);
    return one;
  };

  // Only with copies to spare, and no further than the animal has grown.
  EXPECT_NE(learn().Next(given(*cut)).refusal, "");
  me.AddThing(cut->tid, 40);
  cut->SetLevel(3);
  EXPECT_NE(learn().Next(given(*cut)).refusal, "") << "at level 0 it learns nothing";
  duck.SetLv(3);
  const int copies = cut->count;
  ASSERT_TRUE(learn().Take(given(*cut)));
  auto learned = duck.GetSkill(SkillKind::Atk);
  ASSERT_TRUE(learned);
  EXPECT_EQ(learned->tid, cut->tid);
  EXPECT_LE(cut->count, copies);
  EXPECT_GE(cut->count, 1);

  // The plainest skills are worth nothing to others.
  me.AddThing("1060", 3);
  EXPECT_EQ(learn().Next(given(dynamic_cast<Skill&>(*me.FindThingByTid("1060")))).refusal, C::Text(25301));

  // People: friends whom fate has sent, weaker than oneself, and only among the grown up.
  const Ids fated = me.FateRoles();
  ASSERT_FALSE(fated.empty());
  Role& pupil = *RoleSystem::active->GetRole(fated[0]);
  for (auto& [who, whom] : {std::pair(pupil.tid, me.tid), std::pair(me.tid, pupil.tid)})
    RelationSystem::active->GetRelation(who, true)->GetFeel(whom, true)->SetRelationFlags(RoleFeel::Friend);
  me.SetProp("atk", 100000000);
  me.SetPowerDirty(true);
  me.SetAge(17);
  EXPECT_FALSE(Teaching::MayLearn(pupil));
  me.SetAge(18);
  ASSERT_TRUE(Teaching::MayLearn(pupil));
  GameUtil::ShowWindow("UITeach", pupil.tid);
  driver.Step(0.5);
  Scenes::Clear();
}
