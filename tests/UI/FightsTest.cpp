// "Fights" and the company's formation, by taps.
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
struct FightsTest : testing::Test {
  FightsTest() : driver({.language = "en"}) {
    BeginLife(driver);
    App::UI()->Hide("UIStory");
    driver.Step(0.5);
    Me().SetAge(20);
    Me().SetMind(50000);
  }
  static Role& Me() { return *GameUtil::Player(); }
  static Role& Who(const std::string& id) { return *RoleSystem::active->GetRole(id); }
  void SeeFight() {
    for (int i = 0; i < 20 && !App::UI()->IsShowing("UIBattle"); ++i) driver.Step(0.1);
    driver.Tap("BtnSkip");
    driver.Step(1);
    if (driver.Find("BtnGo")) driver.Tap("BtnGo");
  }

  Driver driver;
};
}  // namespace

TEST_F(FightsTest, DatedFightsStandInTheirOrderAndCanBeHadSooner) {
  const std::string early = "100026", late = "100005";
  Me().AppointFight(late, 12, nullptr);
  Me().AppointFight(early, 5, nullptr);
  Me().AppointFight("100012", FightAppoint::AnyRound, nullptr);  // no date: it stands at home
  driver.Step(0.5);
  driver.Tap("goFights/title");
  driver.Expect(Who(early).DisplayName());
  driver.Tap("death/content/0/btn");
  driver.Tap("UIDialogAppoint/btnPositive");
  SeeFight();
  EXPECT_TRUE(Me().FindFightAppoint(early, 5)->fighted);
  EXPECT_FALSE(Me().FindFightAppoint(late, 12)->fighted);
}

TEST_F(FightsTest, TheFamousAreBeatenOnce) {
  const std::string first = FightSystem::active->GetRoleIds(FightKind::Single)->front();
  App::UI()->Show("UIFight", "3");
  driver.Step(0.5);
  for (bool strong : {false, true}) {
    if (strong) Me().AddPowerPoints(9000000, PropSource::Thing, 0);
    Me().SetHealth(strong ? 9000000 : 10);
    driver.Tap("single/content/0/btn");
    driver.Tap("UIDialogAppoint/btnPositive");
    SeeFight();
    EXPECT_EQ(FightSystem::active->HasFighted(first), strong);
    EXPECT_EQ(driver.Find("single/content/0/btn") == nullptr, strong);
  }
}

// The board as in a battle: the back row at the left, the front row nearer to the enemy.
TEST_F(FightsTest, TheCompanyStandsWhereItWasPut) {
  const std::string& me = GameUtil::PlayerId;
  const std::string first = "100026", second = "100005";
  for (auto& id : {first, second}) {
    Me().Team().push_back(id);
    Me().SetSeat(id, -1);
  }
  auto seats = [&] { return std::vector<int>{Me().SeatOf(me), Me().SeatOf(first), Me().SeatOf(second)}; };
  ASSERT_EQ(seats(), (std::vector<int>{0, 1, 2}));
  const float across = 232, down = 104;
  auto card = [](const std::string& who) { return "\"" + Who(who).DisplayName() + "\""; };
  auto open = [&] {
    App::UI()->Show("UIFormation");
    driver.Step(0.5);
  };
  open();
  driver.Drag(card(me), {-across, 0});  // behind, where nobody is
  driver.Drag(card(first), {0, 400});   // nowhere: it flies back
  driver.Tap("UIFormation/close");
  EXPECT_EQ(seats(), (std::vector<int>{0, 1, 2}));  // not confirmed

  open();
  driver.Drag(card(me), {-across, 0});
  EXPECT_EQ(seats(), (std::vector<int>{0, 1, 2}));
  driver.Tap("BtnOK");
  EXPECT_EQ(seats(), (std::vector<int>{3, 1, 2}));
  open();
  driver.Drag(card(first), {0, -down});  // two change places
  driver.Tap("BtnOK");
  EXPECT_EQ(seats(), (std::vector<int>{3, 2, 1}));
}
