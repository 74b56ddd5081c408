// Fights that wait in "Wanderings" for whoever comes: had once or several times, and swept once one was won.
#include "Game/Common/C.h"
#include "Game/Common/Record.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Game/GrownLife.h"

namespace {
const std::string kPebble = "20101", kWood = "20001";  // somebody weak at breakfast; the floors of the wood

// Each test works on the row of the fight table itself, not on a copy: once "times" is set to 9,
// MostLevelFights answers 9. Whoever changes "times" or "star" here therefore sets it back
// afterwards.
struct FightLevelTest : GrownLife {
  FightLevelTest() : row(C::Table("fight", kPebble)) {}
  static FightSystem& Fights() { return *FightSystem::active; }
  // Enough power and health to win against kPebble. Tests that need a defeat first call this only
  // after it.
  static void MakeStrong() {
    Me().AddPowerPoints(50000, PropSource::Thing, 0);
    Me().SetHealth(100000);
  }
  // Half a second passes after each tap so that the next window is there before something in it is
  // tapped. In the list that opens, content/0 is kWood and content/1 is kPebble.
  void OpenWanderings() {
    driver.Tap("BtnWorld");
    driver.Step(0.5);
    driver.Tap("BtnLevels");
    driver.Step(0.5);
  }

  Ref<JsonObject> row;
};
}  // namespace

// The first visit is a real fight at the full price, the second a sweep at "sweep_mind" without a
// battle, and the third finds no times left. After that the state goes through saving, loading and
// the change of years.
TEST_F(FightLevelTest, WhatWasWonOnceIsSwept) {
  MakeStrong();
  const int need = Fights().GetLevelNeedMind(kPebble), sweep = row->Int("sweep_mind");
  EXPECT_EQ(need, RoleSystem::active->GetRole(row->Text("role"))->Power());
  const int64_t effort = Me().TeamMind();
  OpenWanderings();
  driver.Tap("UIMapLevel/content/1/btn");
  driver.Tap("UIDialogGive/btnPositive");  // one of the two that one may have
  driver.Step(1);
  ASSERT_TRUE(App::UI()->IsShowing("UIBattle"));
  driver.Tap("BtnSkip");
  driver.Step(1);
  if (driver.Find("BtnGo")) driver.Tap("BtnGo");  // the page of the first win
  // Only a bound can be checked here: the price is paid in full and the win returns a part, so
  // more than half of it must be gone.
  EXPECT_LT(Me().TeamMind(), effort - need / 2);  // a win brings some of it back
  EXPECT_EQ(Fights().GetLevelTimes(kPebble), 1);
  ASSERT_TRUE(Fights().IsLevelWin(kPebble));

  // Worked out before the tap, since a sweep takes exactly "sweep_mind" and gives no effort back.
  const int64_t left = Me().TeamMind() - sweep;
  driver.Expect(C::Format(24007, {GameUtil::BigNumText(sweep)}));
  driver.Tap("UIMapLevel/content/1/btn");
  EXPECT_FALSE(App::UI()->IsShowing("UIBattle"));
  EXPECT_EQ(Me().TeamMind(), left);
  EXPECT_EQ(Fights().GetLevelTimes(kPebble), 0);
  driver.Expect(C::Format(4372, {2}));
  // With no times left the call does nothing, so the effort stays at what the sweep left.
  Fights().UseLevel(kPebble);
  EXPECT_EQ(Me().TeamMind(), left);

  // Saved, loaded, and there again in time.
  auto saved = Make<JsonObject>();
  Fights().Serialize(saved);
  // Stopping forgets what was used, which brings the count back to 2. Without this step the
  // loading below would prove nothing, as the win would still be known from before.
  Fights()._Stop();
  EXPECT_EQ(Fights().GetLevelTimes(kPebble), 2);
  Fights().Deserialize("", saved);
  EXPECT_TRUE(Fights().IsLevelWin(kPebble));
  // Loaded with no times left, the level still has none in year 3 and gets both back in year 4.
  // The year is set by hand, so _UpdateRound has to be called for the system to notice.
  for (auto [year, left] : {std::pair(3, 0), std::pair(4, 2)}) {  // every second year
    GameUtil::CurGame()->round = year;
    Fights()._UpdateRound();
    EXPECT_EQ(Fights().GetLevelTimes(kPebble), left) << year;
  }
}

// The player is left with a single point of effort, and a strong companion has to carry the price.
// Both the count of possible fights and the way through the windows must reckon with the whole
// team.
TEST_F(FightLevelTest, TheCompanyPaysForWhoeverHasNoEffortLeft) {
  const std::string strong = "100111";
  RelationSystem::Feeling(strong, GameUtil::PlayerId)->SetFeel(Role::FeelCap());
  RelationSystem::active->AddTeamMember(GameUtil::PlayerId, strong);
  Me().SetMind(1);
  ASSERT_GE(Fights().MostLevelFights(kPebble), 2);
  OpenWanderings();
  driver.Tap("UIMapLevel/content/1/btn");
  driver.Tap("UIDialogGive/btnPositive");
  driver.Step(1);
  EXPECT_TRUE(App::UI()->IsShowing("UIBattle"));
}

// Four fights are asked for and the first is lost, so one price is paid and one of nine times is
// used, which leaves 8. Three more are then won in a row, which leaves 5.
TEST_F(FightLevelTest, SeveralInARowEndWithTheFirstThatIsLost) {
  row->Set("times", 9);
  const int64_t need = Fights().GetLevelNeedMind(kPebble), effort = Me().TeamMind();
  EXPECT_EQ(Fights().MostLevelFights(kPebble), 9);
  Fights().UseLevel(kPebble, 4);  // a beginner against nine years of pebbles
  EXPECT_NEAR(Me().TeamMind(), effort - need, 3);
  EXPECT_EQ(Fights().GetLevelTimes(kPebble), 8);
  EXPECT_FALSE(Fights().IsLevelWin(kPebble));

  MakeStrong();
  const int64_t more = Me().TeamMind();
  Fights().UseLevel(kPebble, 3);
  driver.Step(0.5);
  // This tip still belongs to the lost row: one fought, none won. The one for three fought and
  // three won follows a second later.
  driver.Expect(C::Format(24023, {1, 0}));  // tips pass one after the other
  driver.Step(1);
  driver.Expect(C::Format(24023, {3, 3}));
  EXPECT_EQ(Fights().GetLevelTimes(kPebble), 5);
  // Three full prices less what the wins bring back still come to more than two, so none of the
  // three was had at the price of a sweep.
  EXPECT_LT(Me().TeamMind(), more - 2 * need);
  EXPECT_TRUE(Fights().IsLevelWin(kPebble));
  row->Set("times", 2);
}

// Its fights are there again every second year.
TEST_F(FightLevelTest, MembersAreSentWhereThereIsAFightNextYear) {
  Ref<Place> place = PlaceSystem::active->CreatePlace(&Me(), "Lamp Inn", 12, 9).Get();
  for (auto* id : {"100009", "100001"}) place->AddMember(id, MemberType::Worker)->BeginWork();
  Fights().SetLevelTimes(kPebble, 0);
  // Orders are for the coming year. From year 2 that is year 3, which has no new fights, so nobody
  // is sent; from year 3 it is year 4, when two are there again.
  GameUtil::CurGame()->round = 2;
  EXPECT_EQ(place->SendToFight(kPebble), 0);
  GameUtil::CurGame()->round = 3;
  // Asked twice, the place answers 2 both times, and the orders still add up to 2 and not to 4.
  for (int i = 0; i < 2; ++i) EXPECT_EQ(place->SendToFight(kPebble), 2);
  EXPECT_EQ(place->OrderedFights().Get(kPebble), 2) << "more are sent than can fight";
}

TEST_F(FightLevelTest, WhatStandsInTheWay) {
  const int need = Fights().GetLevelNeedMind(kPebble);
  // The first answer is whether the level is open, the second whether its price can be paid. They
  // are independent, and the cases below turn each of them off while the other holds.
  auto allowed = [&] { return std::pair(Fights().WhyLevelClosed(kPebble).empty(), Fights().CanPayLevel(kPebble)); };
  using Answer = std::pair<bool, bool>;
  // Going by the answers, the argument is what the team has left and not what is taken away: with
  // `need` left the fight can be paid, with one less it can't.
  Me().SpendTeamMind(need);
  EXPECT_EQ(allowed(), Answer(true, true));
  Me().SpendTeamMind(need - 1);
  EXPECT_EQ(allowed(), Answer(true, false));
  Fights().AddLevelWin(kPebble);  // a sweep leaves something over
  // Once the level is won the price is that of a sweep, but having exactly "sweep_mind" isn't
  // enough. One point more is.
  Me().SpendTeamMind(row->Int("sweep_mind"));
  EXPECT_EQ(allowed(), Answer(true, false));
  Me().SpendTeamMind(row->Int("sweep_mind") + 1);
  EXPECT_EQ(allowed(), Answer(true, true));
  row->Set("star", 1);
  EXPECT_EQ(allowed(), Answer(false, true));
  row->Set("star", 0);
  Me().SetAge(17);
  EXPECT_EQ(allowed(), Answer(false, true));
  // A closed level allows no fights at all, even though the effort for one is there.
  EXPECT_EQ(Fights().MostLevelFights(kPebble), 0);
}

// Three times a year, and from the second time on the path waits as it was left. Every other one can be begun anew.
TEST_F(FightLevelTest, TheWoodIsEnteredThreeTimesAYear) {
  const int64_t effort = Me().TeamMind();
  const int price = C::Table("fight", kWood)->Int("mind");
  // The ASSERT inside ends only this lambda and not the test, so a missing map is reported and the
  // test runs on.
  auto leave = [&] {
    ASSERT_TRUE(App::UI()->IsShowing("UIMap"));
    App::UI()->Hide("UIMap");
    driver.Step(0.5);
  };
  OpenWanderings();
  driver.Tap("UIMapLevel/content/0/btn");
  driver.Step(0.5);
  Ref<Map> first = MapSystem::active->CurrentMap();
  ASSERT_TRUE(first);
  EXPECT_EQ(first->param, kWood);
  // The floor is written out as text, and only its "dungeon" part, so that two visits can be
  // compared by a plain string comparison.
  auto layout = [] {
    auto floor = Make<JsonObject>();
    Record::Save(*MapSystem::active->CurrentMap(), floor);
    return Json::Write(floor->Object("dungeon"));
  };
  const std::string before = layout();
  leave();
  EXPECT_EQ(Me().TeamMind(), effort - price);

  // "btnPositive" goes on with the floor as it was left, "btnNegative" lays out a new one. The
  // order matters: after a new floor the first one could no longer be found again.
  for (auto [answer, same] : {std::pair("btnPositive", true), std::pair("btnNegative", false)}) {
    OpenWanderings();
    driver.Tap("UIMapLevel/content/0/btn");
    driver.Tap(answer);
    driver.Step(0.5);
    EXPECT_EQ(MapSystem::active->CurrentMapId(), "1");
    EXPECT_EQ(layout() == before, same) << answer;
    leave();
  }
  // Every entry costs the price, also the one that goes on with the old floor. The fourth attempt
  // below finds no times left and opens no map.
  EXPECT_EQ(Me().TeamMind(), effort - 3 * price);
  Fights().UseLevel(kWood);
  EXPECT_FALSE(App::UI()->IsShowing("UIMap"));
  GameUtil::CurGame()->round += 1;
  Fights()._UpdateRound();
  EXPECT_EQ(Fights().GetLevelTimes(kWood), 3);
}

TEST_F(FightLevelTest, WhoeverIsOnAFloorGoesOnAndSweepsNothing) {
  OpenWanderings();
  driver.Tap("UIMapLevel/content/0/btn");
  driver.Step(0.5);
  ASSERT_TRUE(Fights().IsOnLevelMap(kWood));
  Fights().AddLevelWin(kWood);
  // The win is added while the player still stands on the floor. A sweep would take another of the
  // three times; only the one for entering is gone, so 2 remain.
  Fights().UseLevel(kWood);
  EXPECT_EQ(Fights().GetLevelTimes(kWood), 2);
}
