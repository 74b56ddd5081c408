// Lives that are lived by rule, as those who turn the tables see them.
#include <gtest/gtest.h>

#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Lives/RuledLife.h"

// Two lives under the same rule have to agree, so this holds only while a life depends on nothing
// but its arguments.
TEST(Lives, AnOrdinaryLifeGrowsAndIsTheSameAgain) {
  constexpr int kYears = 5, kGrown = 420;
  const auto live = [] {
    Driver driver;
    const auto lived = LiveByRule(driver, kPlayers[1], 5, kYears);
    // Takes away the scene of this life, so that the next one doesn't begin among its objects.
    Scenes::Clear();
    return lived;
  };
  const auto once = live(), again = live();
  ASSERT_EQ(once.size(), size_t{kYears});
  EXPECT_GT(once.back().power, kGrown);
  EXPECT_GT(once.back().fights, 0);
  ASSERT_EQ(again.size(), once.size());
  for (size_t i = 0; i < once.size(); ++i) EXPECT_EQ(again[i].power, once[i].power) << once[i].age;
}

TEST(Lives, AnHeirIsAhead) {
  const auto powerAt17 = [](bool asHeir) {
    Driver driver;
    // With a single year lived, back() is that year.
    const int power = LiveByRule(driver, kPlayers[1], 5, 1, asHeir).back().power;
    Scenes::Clear();
    return power;
  };
  EXPECT_GT(powerAt17(true), powerAt17(false));
}
