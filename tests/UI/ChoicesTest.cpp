// Pages that explain the game, and the choice of a level.
#include <gtest/gtest.h>

#include "Engine/UI/Button.h"
#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "tests/Game/BeginLife.h"

// Tries a guide page that pauses the game until it is read, a question that must not cover the log
// of the year, and the pages on which levels are chosen. Each test has a driver of its own and
// acts through the windows, then looks at their state or the game's.
TEST(Choices, WhoeverHasReadAPageGoesOn) {
  Driver driver;
  BeginLifeAtHome(driver);
  for (int i = 0; i < 20 && driver.Find("btnNeutral"); ++i) driver.Tap("btnNeutral");
  App::UI()->Show("UIGuidePages", "1");
  driver.Step(1);
  EXPECT_TRUE(GameUtil::CurGame()->Paused());
  EXPECT_FALSE(driver.Find("btnSkip"));
  driver.Tap("UIGuidePages/viewport/content/1/read");
  EXPECT_EQ(EncryptedPrefs::GetInt("guide_page", -1), 1);
  driver.Step(1);
  driver.Tap("btnSkip");
  driver.Step(1);
  EXPECT_FALSE(GameUtil::CurGame()->Paused());
}

TEST(Choices, OneReadsTheYearBeforeOneAnswers) {
  Driver driver;
  BeginLifeAtHome(driver);
  auto bottom = [&] { return driver.Find("UIGame/log/list")->WorldArea().y; };
  // The lower edge of the log: it must rise above the question and come back here once that is
  // answered.
  const float before = bottom();
  for (int i = 0; i < 40; ++i) EventLog::Log("又过了" + std::to_string(i) + "天", "");
  EventLog::Choice("去不去？", "", {"去", "不去"}, {});
  driver.Step(0.5);
  EXPECT_GE(bottom(), driver.Find("UIEventChoice/bg")->WorldArea().Top());
  driver.Wheel("UIGame/log/list", 50);
  driver.Tap("\"不去\"");
  EXPECT_EQ(bottom(), before);
}

TEST(Choices, LevelsOpenOneByOne) {
  Driver driver;
  // Levels stand ten to a page, so button 1 on the second page is the twelfth, the last that a
  // score of 11 opens.
  GameBase::SetScore(11, "0");
  App::UI()->Show("UILevel");
  driver.Step(1);
  auto isOpen = [&](const char* button) { return driver.Find(button)->Get<Button>()->Interactable(); };
  EXPECT_TRUE(isOpen("levelBtns/9"));
  driver.Tap("UILevel/next");
  EXPECT_TRUE(isOpen("levelBtns/1"));  // the twelfth
  EXPECT_FALSE(isOpen("levelBtns/2"));
  driver.Tap("UILevel/next");
  EXPECT_FALSE(driver.Find("levelBtns/5"));  // there are 25
}
