// What somebody hears who works for little, or lets money lie; and where it leads, by taps.
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Common.h"
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Growth/BetterGear.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Place/PlaceSystem.h"
#include "tests/Game/GrownLife.h"

namespace {
struct WorkAndMoneyTest : GrownLife {
  void TearDown() override { Scenes::Clear(); }
  // As at the New Year, when its time has come.
  bool Told(const char* row) {
    // The step lets what the event opened come up before the taps that follow, while the answer is
    // still that of DoEvent.
    const bool told = GameEventSystem::active->DoEvent(row, true);
    driver.Step(1);
    return told;
  }
  // Writes the event variable directly, so that a test need not play the years.
  static void Since(const char* what, int years) { GameEventSystem::active->SetVar(what, years); }
  // Bound when the fixture is constructed, before SetUp runs, so the system must exist by then and
  // must not be replaced during a test.
  PlaceSystem& places = *PlaceSystem::active;
};
}  // namespace

TEST_F(WorkAndMoneyTest, BetterPaidWorkIsOneTapAwayAndChosen) {
  Me().SetStar(5);
  Me().AddPowerPoints(5000, PropSource::Event, 0);
  places.ChooseWork(GameUtil::CurGame()->PlaceId(), "0");
  EXPECT_FALSE(Told("47700")) << "nobody is told in their first year";
  Since("same", 3);
  // Kept from before the event: the taps below change both place and work, and are compared with
  // this.
  const auto best = places.BestPaid();
  EXPECT_TRUE(places.GetAction(best.work)->Allowed(best.place));
  EXPECT_TRUE(places.GetAction(best.work)->FameCost().empty());
  ASSERT_TRUE(Told("47700"));
  driver.Tap("\"" + Place::GetPlaceName(best.place) + "\"");
  driver.Expect("Go there: " + places.GetAction(best.work)->DisplayName());
  // This one tap both moves the player and chooses the work.
  driver.Tap("UIPlace/btnPositive");
  EXPECT_EQ(GameUtil::CurGame()->PlaceId(), best.place);
  EXPECT_EQ(places.GetAction()->tid, best.work);
  EXPECT_EQ(Me().GetVar("pays"), "100");

  // Whoever works goes on working where they have never been, for money or for effort.
  EXPECT_EQ(places.WorkAt("17")->tid, "17");
  places.ChooseWork(best.place, "0");
  EXPECT_EQ(places.WorkAt("17")->tid, "0");
  Since("same", 3);
  Since("hint", 0);
  // The variable "same" is back at 3, as when the row was told above, so it is another condition
  // that silences it here.
  EXPECT_FALSE(Told("47700")) << "nobody comes from here to tell";
  Since("work", 0);
  EXPECT_TRUE(Told("47705"));
}

// A year's fights take from all work alike, also from what somebody hears of.
TEST_F(WorkAndMoneyTest, FightsKeepBackWhatWorkWouldPay) {
  // Measured before the fights are appointed, so that nothing else differs between the two calls.
  const double all = places.BestPaid().coppers;
  Me().AppointFight("100047", FightAppoint::AnyRound);
  Me().AppointFight("100072", FightAppoint::AnyRound);
  EXPECT_LT(places.BestPaid().coppers, all / 2);
}

TEST_F(WorkAndMoneyTest, MoneyThatLiesHearsOfThePieceThatDoesMost) {
  Me().SetMoney(1700);
  // The money alone is not enough; the same sum is spoken of once "saving" stands at 3.
  EXPECT_FALSE(Told("47720")) << "whoever spends knows what for";
  Since("saving", 3);
  const auto better = BetterGear::For(Me());
  ASSERT_TRUE(better.piece);
  ASSERT_TRUE(Told("47720"));
  driver.Expect("“" + better.piece->DisplayName());
  driver.Tap("\"sighed\"");
  const int before = Me().Power();
  // The link has led to the shop with the piece in its first row, and the tap on use both buys it
  // and puts it on.
  driver.Tap("UIShop/list/0/use");
  auto bought = Me().FindThingByTid(better.piece->tid);
  ASSERT_TRUE(bought);
  EXPECT_TRUE(bought->eq);
  // The gain is in percent. With a power of 1000 and a gain of 8, 1080 is expected, give or take
  // 1000 / 50 = 20.
  EXPECT_NEAR(Me().Power(), before * (100 + better.gain) / 100, before / 50);
  EXPECT_LT(BetterGear::For(Me()).gain, better.gain);
}

TEST_F(WorkAndMoneyTest, AHigherChairIsOneTapAway) {
  auto place = places.GetPlace("2");
  auto member = place->AddMember(Me().tid, MemberType::Worker);
  Me().SetClassId("2");
  ReadOn();
  // Membership alone brings no offer; contribution, star, fame and power are raised next, and then
  // the same row is told.
  EXPECT_FALSE(Told("47710"));
  member->SetContri(1000);
  Me().SetStar(4);
  Me().SetFame(50);
  Me().AddPowerPoints(5000, PropSource::Event, 0);
  ASSERT_TRUE(Told("47710"));
  driver.Tap("\"yours\"");
  driver.Tap("UIPlaceRole/BtnModify");
  // The tap on BtnModify has changed the position of the member that was added above.
  EXPECT_EQ(member->PosCode(), 200);
  ReadOn();
}

TEST_F(WorkAndMoneyTest, MoneyOpensTheDoorOfThePlaceWhereOneIs) {
  auto place = places.GetPlace("9");
  GameUtil::CurGame()->NextRound("9");
  ReadOn();
  Since("saving", 2);
  const int price = place->EnterMoney();
  // One coin short of twice the price. If it is 300, then 599 is refused and 600 is enough, which
  // leaves 300 after paying.
  Me().SetMoney(price * 2 - 1);
  EXPECT_FALSE(Told("47723")) << "nobody is asked for half of what they have";
  Me().SetMoney(price * 2);
  ASSERT_TRUE(Told("47723"));
  driver.Tap("\"Sitting down\"");
  driver.Tap("UIPlace/BtnEnter");
  driver.Step(0.5);
  driver.Tap("\"Yes\"");
  EXPECT_EQ(Me().ClassId(), "9");
  EXPECT_EQ(Me().Money(), price);

  // Whoever closes the list of duties finds it again where the home page misses one.
  while (!App::UI()->IsShowing("UIPlaceRole")) ReadOn();
  // Closed without taking a duty, so BtnWhere has to bring the list back; once a task is set, the
  // same button opens the world map.
  App::UI()->Hide("UIPlaceRole");
  ReadOn();
  driver.Tap("UIGame/BtnWhere");
  driver.Tap("UIPlaceRole/task/btnOK");
  EXPECT_NE(place->GetMember(Me().tid)->task, "");
  driver.Tap("UIGame/BtnWhere");
  EXPECT_TRUE(App::UI()->IsShowing("UIWorldMap"));

  App::UI()->Hide("UIGame");  // as in the wood
  // Sent by hand while the home page is hidden, to see that the list comes up without it.
  Common::Emit(Event::PlayerClass, {"9", true});
  driver.Step(0.5);
  EXPECT_TRUE(App::UI()->IsShowing("UIPlaceRole"));
}

TEST_F(WorkAndMoneyTest, WhoeverCouldFoundAPlaceIsShownWhere) {
  // Asked of the system instead of written down, so the test follows a change of the costs.
  const auto cost = PlaceSystem::WhatFoundingTakes();
  Me().SetStar(cost.star);
  Me().SetFame(cost.fame);
  Since("saving", 3);
  // Star and fame are already enough, so the one missing coin is what keeps the row silent.
  Me().SetMoney(cost.money - 1);
  EXPECT_FALSE(Told("47724"));
  Me().SetMoney(cost.money);
  ASSERT_TRUE(Told("47724"));
  driver.Tap("\"a piece of ground\"");
  driver.Tap("UIWorldMap/btnFound");
}
