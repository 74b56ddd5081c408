// Lived by Tab, arrows and Enter alone.
#include "Engine/UI/EventSystem.h"
#include "Game/Account/DataSystem.h"
#include "tests/Game/GrownLife.h"

namespace {
struct Keys : GrownLife {
  Keys() { ReadOn(); }
  static std::string At() { return EventSystem::Selected() ? EventSystem::Selected()->name : "nothing"; }
  void GoTo(const std::string& name) {
    for (int i = 0; i < 60 && At() != name; ++i) driver.Key("shift+Tab");
    ASSERT_EQ(At(), name);
  }
};
}  // namespace

// Poisoned, with little health, in the rhythm of one Enter a year.
TEST_F(Keys, OneEnterTooManyEndsNoLife) {
  Me().AddThing("6605", 1);
  Me().SetHp(5);
  App::Data()->SetAutoCureHpRatio(0);
  GoTo("BtnYear");
  driver.Key("Enter");
  ASSERT_TRUE(driver.Shows("Start the year all the same?"));
  driver.Key("Enter");
  driver.Step(1);
  EXPECT_FALSE(GameUtil::CurGame()->Over());
}
