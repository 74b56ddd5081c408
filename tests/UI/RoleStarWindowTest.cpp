// One's own star by taps: the button comes when the level is full, and goes when the star is there.
#include <gtest/gtest.h>

#include "Engine/Scene/Scenes.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Life/CurrentLife.h"
#include "tests/Game/BeginLife.h"

TEST(RoleStarWindow, ALampIsLit) {
  Driver driver;
  BeginLifeAtHome(driver);
  auto player = GameUtil::Player();
  driver.Step(1);
  EXPECT_FALSE(driver.Find("UIGame/btnStar"));
  GameUtil::ShowWindow("UIRoleStar");
  driver.Step(0.5);
  // Tapping a condition opens a window that explains it, so two Escapes follow: one for that, one
  // for the star window.
  driver.Tap("UIRoleStar/conditions/level");
  driver.Expect("阅历");  // is what makes levels
  driver.Key("Escape");
  driver.Key("Escape");

  // Level, pot and power are all met here, which leaves the skill as the one condition that still
  // holds the step back.
  player->SetLv(player->MaxLv());
  player->SetPot(1);
  player->SetProp("atk", player->StarPower() * 10);
  driver.Step(1);
  driver.Tap("\"自己\"");
  driver.Tap("UIGame/btnStar");
  EXPECT_THROW(driver.Tap("UIRoleStar/step/button"), DriveFailure) << "no skill has a star yet";
  driver.Tap("UIRoleStar/conditions/skill");
  driver.Key("Escape");

  // The star window is still open, and the short step lets it notice the change before the button
  // is tapped.
  player->ThingsOf<Skill>()[0]->SetStar(player->MaxSkillStar());
  driver.Step(0.1);
  driver.Tap("UIRoleStar/step/button");
  EXPECT_EQ(player->Star(), 1);
  // The single point of pot given above is the price of the star.
  EXPECT_EQ(player->Pot(), 0);
  driver.Expect("一星");
  driver.Key("Escape");
  driver.Step(1);
  EXPECT_FALSE(driver.Find("UIGame/btnStar"));
  Scenes::Clear();
}
