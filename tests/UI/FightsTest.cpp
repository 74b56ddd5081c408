// "Fights" and the company's formation, by taps.
#include "Engine/Graphics/Screen.h"
#include "Engine/UI/Controls.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Game/GrownLife.h"

namespace {
// GrownLife brings the player as Me(), the driver and ReadOn(). What is added here finds a person
// by id and sits through a fight that has already been started.
struct FightsTest : GrownLife {
  // GetRole's answer is dereferenced unchecked, so the id must belong to somebody in the running
  // game.
  static Role& Who(const std::string& id) { return *RoleSystem::active->GetRole(id); }
  // To its end, with all that is told of it.
  void SeeFight() {
    // Waits at most 20 steps of 0.1, two seconds in all, and stops as soon as the battle is there.
    for (int i = 0; i < 20 && !App::UI()->IsShowing("UIBattle"); ++i) driver.Step(0.1);
    driver.Tap("BtnSkip");
    driver.Step(2);
    // Hiding belongs inside the loop: a UIBattleEnd that opens during one pass is gone before the
    // next ReadOn.
    while (EventLog::Busy()) {
      App::UI()->Hide("UIBattleEnd");
      ReadOn();
    }
  }
};
}  // namespace

TEST_F(FightsTest, DatedFightsStandInTheirOrderAndCanBeHadSooner) {
  const std::string early = "100026", late = "100005";
  // Round 12 is booked before round 5 on purpose. Tapping entry 0 below must still reach the fight
  // of round 5, so the list can't simply keep the order of booking.
  Me().AppointFight(late, 12, nullptr);
  Me().AppointFight(early, 5, nullptr);
  Me().AppointFight("100012", FightAppoint::AnyRound, nullptr);  // no date: it stands at home
  driver.Step(0.5);
  driver.Tap("goFights/title");
  driver.Expect(Who(early).DisplayName());
  driver.Tap("death/content/0/btn");
  driver.Expect(C::Text(24530));  // that it may be the end
  driver.Tap("UIDialogAppoint/btnPositive");
  SeeFight();
  // A fight that was had sooner is still found under the round it was booked for, now marked as
  // fought. The one for round 12 must be untouched.
  EXPECT_TRUE(Me().FindFightAppoint(early, 5)->fighted);
  EXPECT_FALSE(Me().FindFightAppoint(late, 12)->fighted);
}

TEST_F(FightsTest, WhoeverWaitsElsewhereHasGoodYearsAndBadOnesToo) {
  Role& other = Who("100012");
  Me().AddPowerPoints(9000, PropSource::Thing, 0);  // whom he still waits for
  Me().AppointFight(&other, FightAppoint::AnyRound);
  // The set keeps equal values once. Four years with the same percentage would leave one entry, so
  // more than one means that it changed at least once.
  std::set<int> forms;
  for (int year = 0; year < 4; ++year) {
    GameUtil::CurGame()->NextRound("7");
    forms.insert(other.AtkPercent());
  }
  EXPECT_GT(forms.size(), 1u);
}

TEST_F(FightsTest, WhoeverIsTiredIsToldAndMayMendBeforeIt) {
  Me().SetMoney(1000000);
  // So little is left that the share in text 24559 comes out as 0. Mending has to turn that 0 into
  // 100, and the button goes with it.
  Me().SetSp(1);
  driver.Step(0.1);
  driver.Expect("Stamina");  // not "Health 100%" beside the button that mends
  App::UI()->Show("UIFight", "3");
  driver.Step(0.5);
  driver.Tap("single/content/0/btn");
  driver.Expect(C::Format(24559, {GameUtil::BigNumText(Me().Power()), 0}));
  driver.Tap("BtnMend");
  driver.Tap("btnPositive");
  driver.Expect(C::Format(24559, {GameUtil::BigNumText(Me().Power()), 100}));
  EXPECT_FALSE(driver.Find("UIDialogAppoint/BtnMend"));
}

TEST_F(FightsTest, WhoeverDiesInOneHasLostIt) {
  // With health 1 the fight is as good as lost, and BattleType::Die lets the loss end the life.
  Me().SetHealth(1);
  Me().Fight("100012", nullptr, BattleType::Die, 2006, 2008, 2007);
  driver.Step(1);
  while (EventLog::Busy()) ReadOn();
  EXPECT_TRUE(GameUtil::CurGame()->Over());
  // The fight that ended the life must not be missing from its summary: text 3573 has to stand
  // there with the numbers 0 and 1.
  EXPECT_NE(GameUtil::CurGame()->Result.find(C::Format(3573, {0, 1, "", ""})), std::string::npos)
      << GameUtil::CurGame()->Result;
}

TEST_F(FightsTest, TheFamousAreBeatenOnceAndSoAreBands) {
  // Both ids are copied before the first fight. The loop counts on them being the entries that
  // content/0 shows on their pages.
  const std::string first = FightSystem::active->GetRoleIds(FightKind::Single)->front(),
                    band = FightSystem::active->GetRoleIds(FightKind::Group)->front();
  // The weak try has to come first, because the power added for the second pass is never taken
  // away again. The same person is thus first lost to and then beaten, and the band is met with
  // that strength.
  for (auto& [page, who, strong] :
       {std::tuple("single", first, false), {"single", first, true}, {"group", band, true}}) {
    // page is a plain char pointer, so one side is made a string to compare the text and not the
    // addresses.
    App::UI()->Show("UIFight", page == std::string("single") ? "3" : "4");
    driver.Step(0.5);
    const std::string button = std::string(page) + "/content/0/btn";
    if (strong) Me().AddPowerPoints(9000000, PropSource::Thing, 0);
    Me().SetHealth(strong ? 9000000 : 10);
    driver.Tap(button);
    driver.Tap("UIDialogAppoint/btnPositive");
    SeeFight();
    EXPECT_EQ(FightSystem::active->HasFighted(who), strong) << who;
    // One line covers both results: after a loss the button must still be there to try again,
    // after a win it must be gone.
    EXPECT_EQ(driver.Find(button) == nullptr, strong) << who;
  }
}

// Nothing is saved while one watches.
TEST(Fights, WhoeverLeavesOneIsBackBeforeIt) {
  constexpr int kCoppers = 777;
  // begin brings a fresh life to the point where a battle opens by itself; name tells in a failure
  // which way it was.
  struct Way {
    const char* name;
    std::function<void(Driver&)> begin;
  };
  for (auto& way : {Way{"a level", [](Driver&) { FightSystem::active->UseLevel("20101"); }},
                    {"a war",
                     [](Driver&) {
                       // The war is begun from ClassPlace(), so the player must belong to a place
                       // before it is asked for.
                       GameUtil::Player()->SetClassId("1");
                       GameUtil::Player()->ClassPlace()->FightPlace("2", false);
                     }},
                    {"a post",
                     [](Driver& driver) {
                       Role& me = *GameUtil::Player();
                       me.JoinClass(PlaceSystem::active->GetPlace("1").Get(), "1");
                       driver.Step(1);
                       driver.Key("Escape");  // what is told of it
                       driver.Step(0.5);
                       me.AddPowerPoints(9000000, PropSource::Thing, 0);
                       me.SetStar(12);
                       me.SetFame(1000);
                       // GetMember can only give the player's own entry once JoinClass has made
                       // one.
                       me.ClassPlace()->GetMember(me.tid)->SetContri(5000);
                       App::UI()->Show("UIPlaceRole", GameUtil::PlayerId + ";0");
                       driver.Step(1);
                       driver.Find("UIPlaceRole/dropPos")->Get<Dropdown>()->SetValue(3);
                       driver.Step(0.5);
                       // A name in quotes is looked for by the text on the screen, one without by
                       // the object's name or path.
                       driver.Tap("\"" + C::Text(25863) + "\"");
                       driver.Tap("btnPositive");
                     }},
                    {"an answer", [](Driver& driver) {
                       GameEventSystem::active->DoEvent("36300", false);
                       driver.Step(1);
                       driver.Tap("\"" + C::Text(64170) + "\"");
                     }}}) {
    SCOPED_TRACE(way.name);
    // Driver and life are made anew for each way, so nothing that one leaves behind can reach the
    // next.
    Driver driver({.language = "en"});
    BeginLife(driver);
    App::UI()->Hide("UIStory");
    GameUtil::Player()->SetAge(20);
    GameUtil::Player()->SetMind(50000);
    GameUtil::Player()->SetMoney(kCoppers);
    way.begin(driver);
    for (int i = 0; i < 30 && !App::UI()->IsShowing("UIBattle"); ++i) driver.Step(0.1);
    EXPECT_TRUE(App::UI()->IsShowing("UIBattle"));
    // The 777 was set after the life had begun. Finding it in the record shows that a save was
    // made after that, so whoever leaves comes back with it.
    EXPECT_EQ(GameSmall::getRecordInfo(GameSmall::recIndex)->Int("m"), kCoppers);
    // The quote after the bracket matters: it matches a list with something in it, while an empty
    // list passes. Were the mark saved already, whoever left the fight would have lost this year's
    // chance.
    const std::string asked = "\"promoteClassMark\":[\"";  // once a year
    EXPECT_EQ(GameSmall::GetRecord(GameSmall::recIndex).find(asked), std::string::npos);
  }
}

// The board as in a battle: the back row at the left, the front row nearer to the enemy.
TEST_F(FightsTest, TheCompanyStandsWhereItWasPut) {
  const std::string& me = GameUtil::PlayerId;
  const std::string first = "100026", second = "100005";
  for (auto& id : {first, second}) {
    Me().Team().push_back(id);
    // With -1 nobody has a chosen seat and SeatOf deals them out: 0 to the player, then 1 and 2 in
    // the order of the team.
    Me().SetSeat(id, -1);
  }
  auto seats = [&] { return std::vector<int>{Me().SeatOf(me), Me().SeatOf(first), Me().SeatOf(second)}; };
  ASSERT_EQ(seats(), (std::vector<int>{0, 1, 2}));
  // The distance from one seat to the next. A drag by -across leads from seat 0 to seat 3 behind
  // it, one by -down from seat 1 to seat 2.
  const float across = 232, down = 104;
  auto card = [](const std::string& who) { return "\"" + Who(who).DisplayName() + "\""; };
  auto open = [&] {
    App::UI()->Show("UIFormation");
    driver.Step(0.5);
  };
  auto toThem = [&] {
    return driver.Find("UIFormation/them")->WorldArea().x - driver.Find("UIFormation/seats/0")->WorldArea().x;
  };
  open();
  const float before = toThem();
  driver.Drag(card(me), {-across, 0});  // behind, where nobody is
  driver.Drag(card(first), {0, 400});   // nowhere: it flies back
  driver.Tap("UIFormation/close");
  EXPECT_EQ(seats(), (std::vector<int>{0, 1, 2}));  // not confirmed

  Screen::Resize(1720, 720);  // the board moves, and they with it
  open();
  // Both ends of the distance must shift alike, so it stays the same on a screen of another shape.
  EXPECT_EQ(toThem(), before);
  driver.Drag(card(me), {-across, 0});
  // The drag only moves the card; the seats themselves change with BtnOK.
  EXPECT_EQ(seats(), (std::vector<int>{0, 1, 2}));
  driver.Tap("BtnOK");
  EXPECT_EQ(seats(), (std::vector<int>{3, 1, 2}));
  open();
  driver.Drag(card(first), {0, -down});  // two change places
  driver.Tap("BtnOK");
  EXPECT_EQ(seats(), (std::vector<int>{3, 2, 1}));
  open();
  // This swap turns {3, 2, 1} back into {3, 1, 2}. The drag to nowhere after it must neither move
  // the player from seat 3 nor undo the swap.
  driver.Tap(card(first));  // or one after the other, as by keys
  driver.Tap(card(second));
  driver.Drag(card(me), {0, 400});
  driver.Tap("BtnOK");
  EXPECT_EQ(seats(), (std::vector<int>{3, 1, 2}));
}
