// Yourself, and the traits of oneself and others, by taps.
#include <gtest/gtest.h>

#include "Engine/Scene/Scenes.h"
#include "Engine/UI/EventSystem.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "tests/Game/BeginLife.h"

TEST(Self, TraitsExplainThemselvesAndThePageComesWithTheFirstFight) {
  Driver driver;
  BeginLifeAtHome(driver);
  Role& me = *GameUtil::Player();
  driver.Step(1);
  EXPECT_FALSE(driver.Shows("自己")) << "at 16 the bar has no such page";

  driver.Tap("UIGame/self/head/icon");
  driver.Expect("外加一个你");
  driver.Refuse("打起来");  // what only a fight asks for comes with the first one
  const Rect power = driver.Find("UIProperty/person/rows")->Children()[0]->WorldArea();
  EventSystem::Press(power.Center());
  driver.Step(0.1);
  driver.Expect("打起来值多少");
  EventSystem::Release(power.Center());
  driver.Step(0.1);
  driver.Refuse("打起来值多少");
  driver.Key("Escape");

  GameEventSystem::active->SetVar("fought", "1");
  me.SetAge(20);
  me.SetLv(me.MaxLv() - 1);
  driver.Step(0.5);
  driver.Tap("\"自己\"");
  driver.Expect("要到一星");
  EXPECT_FALSE(driver.Find("UIGame/btnStar")) << "before the level is full";

  // Who has named a day is counted as well.
  driver.Expect("没人等着你");
  ASSERT_EQ(me.AppointFight("100002", GameUtil::CurGame()->round + 3), "");
  driver.Step(0.1);
  driver.Expect("约好1场");

  // Breath for each blow: no more than there is a way to let out, and never below nothing.
  driver.Tap("UIGame/btnAction");
  ASSERT_GT(me.FpOut(), 0);
  auto type = [&](const char* text) {
    driver.Fill("inputFpAdd", text);
    driver.Key("Enter");
    return me.FpAdd();
  };
  EXPECT_EQ(type("3"), 3);
  EXPECT_EQ(type("999999"), me.FpOut());
  EXPECT_EQ(type("0"), 0);
  driver.Tap("btnMax");
  EXPECT_EQ(me.FpAdd(), me.FpOut());
  me.SetSp(me.Hp() / 2);
  me.SetFp(me.FpMax());
  driver.Tap("btnRelax");
  EXPECT_GT(me.Sp(), me.Hp() / 2);
  EXPECT_LT(me.Fp(), me.FpMax());
  Scenes::Clear();
}
