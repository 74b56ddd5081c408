// Whole lives, as a player lives them: by taps alone, from the title on.
#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Drive/Driver.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "GameFramework/Small/GameSmall.h"
#include "tests/TestFolder.h"

namespace {
GameSmall& Game() { return *GameUtil::CurGame(); }
void BeginALife(Driver& driver) {
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
}
void SpendAYear(Driver& driver) { driver.Tap("BtnYear"); }
}  // namespace

TEST(Life, FromTheTitleToTheLastYearAndOn) {
  Driver driver;
  BeginALife(driver);
  const int age = Game().player->Age(), life = Game().player->Life();
  for (int year = age; year < life; ++year) {
    ASSERT_FALSE(Game().Over()) << "at " << year;
    ASSERT_EQ(Game().player->Age(), year);
    SpendAYear(driver);
  }
  EXPECT_TRUE(Game().Over());
  EXPECT_EQ(GameSmall::GetRecord(0), "");
  SpendAYear(driver);
  EXPECT_FALSE(Game().Over());
  EXPECT_EQ(Game().player->Age(), age);
}

// The program ends without a warning after it has saved: the next start finds everybody and everything as it was.
TEST(Life, GoesOnWhereItWasLeft) {
  TestFolder data, later;
  std::string saved;
  {
    Driver driver({.data = data.path});
    BeginALife(driver);
    for (int i = 0; i < 10; ++i) SpendAYear(driver);
    Game().SaveCurrent();
    saved = GameSmall::GetRecord(0);
    std::filesystem::copy(data.path, later.path, std::filesystem::copy_options::recursive);
  }
  Driver driver({.data = later.path, .seed = 5});
  BeginALife(driver);
  EXPECT_TRUE(Game().Loaded);
  EXPECT_EQ(Game().Save(0, false), saved);
}
