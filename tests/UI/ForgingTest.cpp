// Working on a sword: by the rule, and by taps.
#include <gtest/gtest.h>

#include "Engine/Scene/Scenes.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Forging.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
Material::Given One(const std::string& key) {
  Material::Given given;
  given[key] = 1;
  return given;
}
}  // namespace

TEST(Forging, BladesGoIntoABladeAndCanBeSold) {
  Driver driver;
  BeginLifeAtHome(driver);
  Role& me = *GameUtil::Player();
  auto sword = As<Equipment>(Ref<Thing>(me.GetEquipped(ThingType::Equipment, Equipment::Weapon).Get()));
  ASSERT_TRUE(sword);
  me.SetMoney(1000);
  Ref<Thing> finer = me.AddThing("2008", 1);
  EXPECT_EQ(StringUtil::EvalValue("r.forge"), "0") << "it wants to be worn";
  me.RemoveThing(finer.Get(), 1);
  me.AddThing("2011", 3);
  me.AddThing("2012", 1)->lk = true;
  auto broom = me.AddThing("2019", 1);
  const std::string broomKey = broom->id;
  EXPECT_GT(Value(StringUtil::EvalValue("r.forge")).ToInt(), 0) << "there is something to tell of";
  EXPECT_EQ(StringUtil::EvalValue("v1"), sword->id);

  // Nothing is chosen for the player, and neither what is worn nor what is locked may go.
  driver.Tap("\"行囊\"");
  driver.Tap("\"穿戴\"");
  driver.Tap("\"管理\"");
  EXPECT_THROW(driver.Tap("UIDialogEquip/step/button"), DriveFailure);
  EXPECT_EQ(Forging(*sword).Offers().size(), 2u);
  driver.Tap("btnSelect");
  const auto given = Forging(*sword).Enough();
  ASSERT_EQ(given.Size(), 1u) << "the least that will do";
  const Step step = Forging(*sword).Next(given);
  const int power = sword->CalcPower(), level = Forging(*sword).LevelWith(given);
  EXPECT_GT(level, 0);
  driver.Tap("UIDialogEquip/step/button");
  EXPECT_EQ(me.CountOf("2011"), 2);
  EXPECT_EQ(me.Money(), 1000 - step.money);
  EXPECT_EQ(sword->Level(), level);
  EXPECT_GE(sword->CalcPower(), power + step.power) << "what was promised, and a lucky stroke";

  // It goes no further than its owner's star, and whoever can't pay keeps everything.
  EXPECT_LE(Forging(*sword).LevelWith(One(broomKey)), me.MaxLv());
  me.SetMoney(0);
  EXPECT_FALSE(Forging(*sword).Take(One(broomKey)));
  EXPECT_EQ(me.CountOf("2019"), 1);

  // At the top each property is rolled anew, but for what is locked; bad luck ends.
  sword->SetLevel(sword->MaxLevel());
  const float kept = sword->GetPot("atk");
  me.SetMoney(100000);
  EXPECT_EQ(Forging(*sword).Improve(One(broomKey), {"atk"}), Improvement::Outcome::Refused) << "too little material";
  auto better = As<Equipment>(Ref<Thing>(me.AddThing("2016", 1).Get()));
  better->SetLevel(better->MaxLevel());
  ASSERT_GE(Forging(*sword).Points(*better, 1), Forging(*sword).Need());
  ThingSystem::active->SetThingFail("eq_pot", 100);
  EXPECT_EQ(Forging(*sword).Improve(One(better->id), {"atk"}), Improvement::Outcome::Best);
  EXPECT_EQ(sword->GetPot("atk"), kept);
  EXPECT_EQ(me.CountOf("2016"), 0);

  // What is chosen is sold with it, after a question; what has no price is for nobody to buy.
  EXPECT_FALSE(Forging::MaySell(*sword));
  EXPECT_FALSE(driver.Find("btnSell"));
  auto sabre = As<Equipment>(Ref<Thing>(me.FindThingByTid("2012").Get()));
  sabre->lk = false;
  GameUtil::ShowWindow("UIDialogEquip", sabre->id);
  driver.Step(0.2);
  driver.Tap("UIDialogEquip/listThings/0/bg");
  const int price = Forging(*sabre).Price(One(broomKey)), money = me.Money();
  driver.Tap("btnSell");
  driver.Expect("九头扫帚");
  driver.Key("Enter");
  EXPECT_EQ(me.Money(), money + price);
  EXPECT_EQ(me.CountOf("2019") + me.CountOf("2012"), 0);
  driver.Step(1);
  EXPECT_FALSE(driver.Find("UIDialogEquip"));
  Scenes::Clear();
}
