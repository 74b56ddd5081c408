// A year's effort becomes strength: by the rule, and by taps.
#include <gtest/gtest.h>

#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Growth/Forging.h"
#include "Game/Growth/Improvement.h"
#include "Game/Growth/Practice.h"
#include "Game/Growth/StarRaise.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/BeginLife.h"
#include "tests/Game/GrownLife.h"

TEST(Growth, WhoeverStandsStillHearsWhatWouldHelp) {
  Driver driver;
  BeginLifeAtHome(driver);
  auto game = GameUtil::CurGame();
  driver.Expect("进城看看");
  App::Data()->SetGuideStep(0);  // no questions
  // Both years are spent where the player already is. That is what has to change the advice from
  // going to town to practising.
  for (int i = 0; i < 2; ++i) game->NextRound(game->PlaceId());
  driver.Step(1);
  driver.Expect("练练手艺");
  driver.Tap("BtnAim");
  driver.Tap("UISkillUp/step/button");
  driver.Tap("UISkillUp/head/close");
  // One level is enough to follow the advice, so it must be gone and not merely covered by the
  // window.
  driver.Refuse("练练手艺");
}

TEST(Growth, ALevelIsThreePressesAway) {
  Driver driver;
  BeginLifeAtHome(driver);
  auto player = GameUtil::Player();
  auto skill = player->AtkSkill();
  // All of these are read before Practice is asked. What the step promises is measured from them
  // later: level + 1, power + step.power and money - step.money.
  const int level = skill->Level(), power = player->Power(), money = player->Money(), health = player->HpMax();
  const int64_t effort = player->GetMind();
  const Step step = Practice(*skill).Next();
  EXPECT_EQ(step.refusal, "");
  EXPECT_GT(step.power, 0);
  EXPECT_EQ(player->HpMax(), health) << "asking changes nothing";

  driver.Tap("\"手艺\"");
  // The skill starts out carried: the first tap puts it down and the second takes it up again.
  // Effort depends on power, so the number on the screen has to follow both times.
  for (bool carried : {false, true}) {
    driver.Tap("UIGame/skills/list/bg");
    EXPECT_EQ(skill->eq, carried);
    EXPECT_EQ(driver.Find("textEffort")->Get<Text>()->GetText(), std::to_string(player->GetMind()));
  }
  driver.Tap("UIGame/skills/list/use");
  driver.Tap("UISkillUp/step/button");
  EXPECT_EQ(skill->Level(), level + 1);
  EXPECT_EQ(player->Power(), power + step.power) << "it brings what it promised";
  EXPECT_EQ(player->Money(), money - step.money);
  EXPECT_LT(player->GetMind(), effort);  // though more power is more effort

  // It opens at the step that can be taken, whatever was looked at before.
  auto opensAt = [&](const char* page) {
    // The window must be open when this is called, since it is closed first. It is left open
    // again, ready for the next call.
    driver.Tap("UISkillUp/head/close");
    driver.Step(0.5);
    driver.Tap("UIGame/skills/list/use");
    return driver.Find(page) != nullptr;
  };
  // Another tab is chosen first, so a window that merely remembered its last page would fail here.
  driver.Tap("UISkillUp/tab/1");
  EXPECT_TRUE(opensAt("UISkillUp/content/level"));

  // Part of a level brings nothing yet, and the rest of it only costs the rest.
  Practice practice(*skill);
  EXPECT_EQ(practice.Next(0.4f).power, 0);
  ASSERT_TRUE(practice.Take(0.4f));
  EXPECT_EQ(skill->Level(), level + 1);
  // After 0.4 of a level, 0.6 remains. That must cost less than two parts of 0.4, which make 0.8;
  // charging the full level again would be 1.0 and fail.
  EXPECT_LT(practice.Next().effort, practice.Next(0.4f).effort * 2);
  ASSERT_TRUE(practice.Take());
  EXPECT_EQ(skill->Level(), level + 2);

  // A star holds so many levels, and whoever can't pay keeps what they have.
  skill->SetLevel(skill->LevelCap());
  // At the cap the step gives a reason and Take refuses. The window then has to open at the star,
  // the one step left.
  EXPECT_NE(Practice(*skill).Next().refusal, "");
  EXPECT_FALSE(Practice(*skill).Take());
  EXPECT_TRUE(opensAt("UISkillUp/content/star"));

  // Copies and luck raise it; what is given is gone either way, and enough bad luck ends.
  EXPECT_NE(StarRaise(*skill).Next({}).refusal, "") << "nothing was put in";
  // A different skill with a single copy lies in the bag, and Enough must leave it alone. Only the
  // three copies added next give it something to choose.
  player->AddThing("1012", 1);
  EXPECT_TRUE(StarRaise(*skill).Enough().Empty()) << "the only copy of something is not chosen for anybody";
  player->AddThing(skill->tid, 3);
  player->SetMoney(1000);
  player->SetMindValue(5000);
  const auto enough = StarRaise(*skill).Enough();
  ASSERT_EQ(enough.Size(), 1u);
  // What is chosen is listed under the skill's own id, since its copies are counted on the skill
  // itself. One of them is the skill in use, so fewer than all may go.
  const int copies = skill->count, given = enough.Get(Name(skill->id));
  EXPECT_LT(given, copies) << "the skill itself stays";
  // A long row of failures makes the next try succeed. Without it the star would depend on luck,
  // and so would the test.
  ThingSystem::active->SetThingFail(skill->tid, 100);
  ASSERT_TRUE(StarRaise(*skill).Take(enough));
  EXPECT_EQ(skill->Star(), 1);
  EXPECT_EQ(skill->count, copies - given);
  EXPECT_EQ(Practice(*skill).Next().refusal, "") << "the next flight is open";

  skill->SetLevel(1);
  player->SetMoney(0);
  EXPECT_FALSE(Practice(*skill).Take());
  EXPECT_EQ(skill->Level(), 1);
  Scenes::Clear();
}

// A master teaches one skill while the window of another lies below.
TEST(Growth, TheWindowPractisesTheSkillItWasShownForLast) {
  Driver driver;
  BeginLifeAtHome(driver);
  const Ref<Skill> first = GameUtil::Player()->AtkSkill().Get(), last = GameUtil::Player()->FpSkill().Get();
  // The window is shown twice without being closed in between. The press must then reach the
  // second skill and leave the first at its level.
  for (auto& skill : {first, last}) {
    GameUtil::ShowWindow("UISkillUp", skill->id);
    driver.Step(0.5);
  }
  const int before = first->Level(), level = last->Level();
  driver.Tap("UISkillUp/step/button");
  EXPECT_EQ(first->Level(), before);
  EXPECT_EQ(last->Level(), level + 1);
}

// Luck decides which try is the good one.
TEST(Growth, ATypedNameStandsForEveryTryAndADrawnOneForItsOwn) {
  Driver driver;
  BeginLifeAtHome(driver);
  Role& me = *GameUtil::Player();
  me.SetStar(7);
  me.SetPot(1000);
  me.AtkSkill()->SetStar(7);
  me.AddThing(me.AtkSkill()->tid, 9);
  App::UI()->Show("UISkillMake");
  driver.Tap("UISkillMake/BtnSelSkill");
  driver.Tap("UIThingSelect/listThings/viewport/content/0/bg");
  driver.Tap("UIThingSelect/btnOK");
  // Presses the button once and names the newest skill, counting on GetThings to list it last.
  auto make = [&] {
    driver.Tap("UISkillMake/step/button");
    return me.GetThings(ThingType::Skill).back()->DisplayName();
  };
  const std::string drawn = make();
  // With no name typed each try draws its own, so two in a row must differ.
  EXPECT_NE(make(), drawn);
  driver.Fill("UISkillMake/nameNew", "看鸭棍");
  for (int i = 0; i < 2; ++i) EXPECT_EQ(make(), "看鸭棍");
  // Deleting a skill must not clear the typed name; the next try still has to use it.
  driver.Tap("UISkillMake/btnDelete");
  driver.Tap("btnPositive");
  EXPECT_EQ(make(), "看鸭棍");
}

TEST(Growth, AtTheTopItCanStillTurnOutBetterButForWhatIsLocked) {
  Driver driver;
  BeginLifeAtHome(driver);
  auto player = GameUtil::Player();
  auto skill = player->AtkSkill();
  skill->SetStar(skill->MaxStar());
  skill->SetLevel(skill->MaxLevel());
  player->AddThing(Counter::Slap, 9);
  // One try with one lock costs 300, which leaves 100. That is then too little for a try with two
  // locks.
  player->SetMoney(400);
  const int slaps = player->CountOf(Counter::Slap);
  const float attack = skill->GetPot("atk"), hit = skill->GetPot("hit");

  driver.Run("tap \"手艺\"");
  driver.Tap("UIGame/skills/list/use");
  // The first line is the one for atk. Its value must come through unchanged while hit is rolled
  // anew.
  driver.Tap("improve/lines/list/0/lock");
  driver.Tap("improve/step/button");
  EXPECT_EQ(skill->GetPot("atk"), attack);
  EXPECT_NE(skill->GetPot("hit"), hit);
  EXPECT_EQ(player->Money(), 100);
  EXPECT_EQ(player->CountOf(Counter::Slap), slaps - 1);
  EXPECT_EQ(Improvement(*skill).Take({"atk", "hit"}), Improvement::Outcome::Refused) << "two locks cost too much";
  EXPECT_EQ(Improvement(*skill).Take(skill->GrownProps()), Improvement::Outcome::Refused) << "nothing would change";
  // Once enough lesser ones came in a row the next one is good.
  ThingSystem::active->SetThingFail("skill_pot", 100);
  EXPECT_EQ(Improvement(*skill).Take({}), Improvement::Outcome::Best);
  Scenes::Clear();
}

// Adds nothing to GrownLife; it gives the test below a suite name of its own.
struct InUse : GrownLife {};

// Both Banks strikes a second time, with a skill and a weapon of its own; another skill is carried along.
TEST_F(InUse, WhatStrikesTooOrIsCarriedAlongIsGivenUpByHandOnly) {
  Me().SetStar(10);
  Me().SetMoney(200000);
  for (const char* id : {"1503", "1013", "1016", "1018", "2012", "2013"}) Me().AddThing(id, 1);
  // Looks a thing up afresh by its tid each time, so the checks see it as it is after something
  // was taken in.
  auto own = [](const char* id) { return Ref<Thing>(Me().FindThingByTid(id)); };
  // Level 8 serves as a mark: a skill that has been taken in falls to 0 and one that was spared
  // stays at 8.
  for (const char* id : {"1013", "1016", "1018"}) As<Skill>(own(id))->SetLevel(8);
  auto both = As<SkillSpecial>(own("1503"));
  // Skill 1016 and weapon 2012 now belong to 1503, and 1013 is carried in slot 1. That leaves 1018
  // as the one skill of the three that is free.
  both->SetAnotherAtk(As<SkillAtk>(own("1016")).Get());
  both->SetAnotherWeapon(As<Equipment>(own("2012")).Get());
  Me().SetPoolSlot(SkillKind::Atk, 1, "1013");

  GameUtil::ShowWindow("UISkillUp", Me().AtkSkill()->id);
  driver.Step(0.5);
  driver.Tap("\"Take in\"");
  driver.Tap("\"All of them\"");
  driver.Tap("takeIn/strip/btnStar");
  EXPECT_EQ(As<Skill>(own("1018"))->Level(), 0);
  EXPECT_EQ(As<Skill>(own("1016"))->Level(), 8);
  EXPECT_EQ(As<Skill>(own("1013"))->Level(), 8);
  EXPECT_FALSE(driver.Find("\"All of them\"")) << "nothing is left but what is in use";
  driver.Tap("takeIn/listThings/0/bg");
  driver.Tap("takeIn/strip/btnStar");
  // The list may begin with either of the two. Whichever was tapped is at 0 and the other at 8, so
  // the sum is 8 both ways.
  EXPECT_EQ(As<Skill>(own("1016"))->Level() + As<Skill>(own("1013"))->Level(), 8) << "by hand it may go";

  const Forging forging(*Me().GetEquipment(Equipment::Weapon));
  // Both spare weapons are offered, for by hand either may go. Enough picks one by itself, and it
  // must not be the one 1503 strikes with.
  EXPECT_EQ(forging.Offers().size(), 2u);
  EXPECT_FALSE(forging.Enough().Has(Name(both->GetAnotherWeapon()->id)));
  EXPECT_EQ(forging.Enough().Size(), 1u);
}
