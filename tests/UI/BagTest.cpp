// The bag, as the player turns its tabs.
#include <gtest/gtest.h>

#include "Engine/UI/Toggle.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "tests/Game/BeginLife.h"

namespace {
// Opens the bag in a new life and checks it by tapping tabs and looking for words on the screen.
// SetUp gives each test its own life; Tab and Sub tap an upper tab or a sub type by name and let a
// moment pass, so that the list can follow before anyone looks.
struct Bag : testing::Test {
  void SetUp() override {
    BeginLife(driver);
    driver.Step(1);
    GameUtil::ShowWindow("UIBag");
    driver.Step(0.5);
  }
  void Tab(const std::string& name) {
    driver.Tap("UIBag/tab/" + name);
    driver.Step(0.1);
  }
  void Sub(const std::string& name) {
    driver.Tap("UIBag/listSubType/" + name);
    driver.Step(0.1);
  }
  Driver driver;
};
}  // namespace

TEST_F(Bag, ShowsEachThingOnItsTab) {
  driver.Expect("灶灰");
  driver.Refuse("年糕剑");
  Tab("1");
  driver.Expect("年糕剑");
  driver.Refuse("家里的棉袄");
  Sub("1");
  driver.Expect("家里的棉袄");
}

TEST_F(Bag, KeepsTheSecondTabWhereItCan) {
  Tab("3");
  Sub("2");
  driver.Expect("路多给穿的");
  Tab("1");
  // Sub type 2 stays chosen from tab 3 to tab 1, but tab 4 falls back to 0.
  EXPECT_TRUE(driver.Find("UIBag/listSubType/2")->Get<Toggle>()->IsOn());
  Tab("4");
  EXPECT_TRUE(driver.Find("UIBag/listSubType/0")->Get<Toggle>()->IsOn());
}

TEST_F(Bag, FollowsWhatComesAndGoes) {
  auto me = GameUtil::Player();
  const auto ash = me->GetThings(ThingType::Item).front();
  // Copied first, because the whole pile is removed below and its name is still looked for
  // afterwards.
  const std::string id = ash->tid, name = ash->DisplayName();
  driver.Expect(name);
  me->RemoveThing(id, ash->count);
  driver.Step(0.1);
  driver.Refuse(name);
  me->AddThing(id, 5);
  driver.Step(0.1);
  driver.Expect("× 5");

  Tab("3");
  me->AddThing("6604", 1);
  driver.Step(0.1);
  driver.Refuse("眼下没有");
  me->RemoveThing("6604", 1);
  driver.Step(0.1);
  driver.Expect("眼下没有");
}
