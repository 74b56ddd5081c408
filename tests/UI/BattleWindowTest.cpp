// A fight that is watched: from the home page through the battle window to the page after it.
#include "Engine/Drive/Driver.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Home/UIPageHome.h"
#include "tests/Game/BeginLife.h"

namespace {
// Starts fights through BattleSystem and follows them by taps and steps of time. SetUp begins a
// life, hides the dialogs and windows that could catch a tap, and makes the player 30 years old.
// Fight starts a battle and waits until its window shows; the callback writes winner, which Fight
// itself does not set back. Watching tells whether a fight is still being watched. A page or a
// dialog may follow a fight, and tests that go on to another one tap it away first.
struct BattleWindowTest : testing::Test {
  void SetUp() override {
    BeginLife(driver);
    driver.Step(2);
    for (UIDialog* dialog : App::UI()->GetContainer()->Owner()->GetAllBelow<UIDialog>()) dialog->Hide();
    for (const char* name : {"UIDialogUserEdit", "UIGuide", "UIStory"})
      if (App::UI()->IsShowing(name)) App::UI()->Hide(name);
    driver.Step(1);
    player = GameUtil::Player();
    player->SetAge(30);
  }
  // Against somebody who is made to have so many times the player's power.
  void Fight(const std::string& opponent, float power = 0) {
    auto battle =
        Make<BattleInfo>(BattleInfo::Params(), std::vector<Ref<Role>>{player, RoleSystem::active->GetRole(opponent)});
    battle->enemyPower = power;
    BattleSystem::active->StartBattle({nullptr, [this](Args& args) { winner = args[0].ToInt(); }}, battle);
    for (int i = 0; i < 100 && !App::UI()->IsShowing("UIBattle"); ++i) driver.Step(0.1);
    // A failure here ends only this helper; the test that called it goes on.
    ASSERT_TRUE(App::UI()->IsShowing("UIBattle"));
  }
  void Picture(const std::string& name) {
    if (const char* folder = getenv("PICTURES")) driver.Shot(std::string(folder) + "/" + name + ".png");
  }
  bool Watching() { return BattleSystem::active->Watching(); }

  Driver driver;
  Ref<Role> player;
  int winner = BattleSystem::Undecided;
};
const std::string kWeak = "100026", kStrong = "100001";
}  // namespace

TEST_F(BattleWindowTest, RunsToItsEndByItself) {
  App::Data()->SetAutoBattle(true);
  App::Data()->SetBattleSpeed(2);
  Fight(kWeak, 1);
  for (int i = 0; i < 12; ++i) {
    driver.Step(0.37);
    Picture("battle" + std::to_string(i));
  }
  double seconds = 0;
  // Gives up after 300 seconds of game time although fewer than 60 are asked for below, so that a
  // slow fight still reports how long it took.
  for (; Watching() && seconds < 300; seconds += 1) driver.Step(1);
  EXPECT_FALSE(Watching());
  EXPECT_NE(winner, BattleSystem::Undecided);
  EXPECT_FALSE(App::UI()->IsShowing("UIBattle"));
  EXPECT_LT(seconds, 60);

  driver.Step(1);
  if (driver.Find("BtnGo")) driver.Tap("BtnGo");
  Fight(kWeak, 0.5f);  // the same window, after somebody has fallen in it
  driver.Step(20);
  EXPECT_FALSE(Watching());
}

TEST_F(BattleWindowTest, ThePlayerChoosesAndTheRestIsSkipped) {
  App::Data()->SetAutoBattle(false);
  Fight(kStrong);
  // The first entry of the skill list is there only while the player is being asked, so it serves
  // as the sign of that.
  auto entries = [&] { return driver.Find("listSkills/0"); };
  for (int i = 0; i < 200 && !entries(); ++i) driver.Step(0.1);
  ASSERT_TRUE(entries());
  driver.Expect(C::Text(3377));
  Picture("choice");
  driver.Tap("\"" + C::Text(3377) + "\"");
  EXPECT_FALSE(entries());
  driver.Tap("UIBattle/info/hp_value");  // what it is, while it is held down
  driver.Tap("BtnSkip");
  driver.Refuse(C::Format(4373, {RoleSystem::active->GetRole(kStrong)->DisplayName()}));  // nobody lifted a finger
  EXPECT_FALSE(Watching());
  EXPECT_NE(winner, BattleSystem::Undecided);
}

TEST_F(BattleWindowTest, NobodyIsAskedWhoHasJustLetItGoByItself) {
  auto asked = [&] { return driver.Find("listSkills/0"); };
  int until = 0;  // it asks, in frames
  for (int before = 0; before < 3; ++before) {
    App::Data()->SetAutoBattle(false);
    Fight(kWeak, 1);
    // The first round runs until the question appears and counts its frames. The next two stop one
    // and two frames sooner, so that BtnAuto is tapped just before the question would come: with
    // 120 frames counted, they stop after 119 and 118.
    for (int frame = 0; before ? frame < until - before : !asked(); ++frame) driver.Step(1 / 60.0), until += !before;
    driver.Tap("BtnAuto");
    EXPECT_FALSE(asked()) << before;
    driver.Tap("BtnSkip");
    driver.Step(1);
    for (const char* button : {"BtnGo", "btnNeutral"})
      if (driver.Find(button)) driver.Tap(button);
  }
}

TEST_F(BattleWindowTest, NothingIsSavedAndEscapeAsksWhileItStandsStill) {
  GameUtil::CurGame()->SaveCurrent();
  // The stamp of this save is what the later ones are compared with: it must stay the same while
  // the fight is watched and differ once it is over.
  const std::string before = GameSmall::getRecordInfo(0)->Text("saved");
  Fight(kStrong);
  driver.Step(2);
  // It reports success during a fight too, though the stamp shows that nothing was written.
  EXPECT_TRUE(GameUtil::CurGame()->SaveCurrent());
  EXPECT_EQ(GameSmall::getRecordInfo(0)->Text("saved"), before);
  driver.Key("Escape");
  driver.Expect(C::Text(24500));
  // Shows whether the fight stands still: sp must be the same after twenty seconds behind the
  // question.
  const int sp = player->Sp();
  driver.Step(20);
  EXPECT_EQ(player->Sp(), sp);
  driver.Tap("btnNegative");
  EXPECT_TRUE(Watching());
  App::UI()->Hide("UIBattle");  // whatever hides it early
  EXPECT_FALSE(Watching());
  EXPECT_NE(winner, BattleSystem::Undecided);
  driver.Step(1);
  EXPECT_NE(GameSmall::getRecordInfo(0)->Text("saved"), before);
}

TEST_F(BattleWindowTest, WhoLeavesInTheMiddleOfItFindsTheLifeAsItWas) {
  Fight(kStrong);
  driver.Step(1);
  App::ChangeScene("login");
  driver.Step(1);
  BeginLife(driver);
  // These are asked of the classes and not of the new life, so what an abandoned battle left set
  // would still be seen here.
  EXPECT_FALSE(BattleSystem::DuringBattle());
  EXPECT_FALSE(EventLog::Disabled());
  EXPECT_FALSE(Watching());
}

TEST_F(BattleWindowTest, OnlyTheFirstWinAndLostFightsHaveAPage) {
  // Fights, skips to the end and tells whether the end page came. It taps away that page and a
  // dialog, so that the next fight can begin from the home page.
  auto pageAfter = [&](float power) {
    Fight(kWeak, power);
    driver.Tap("BtnSkip");
    driver.Step(1);
    const bool page = App::UI()->IsShowing("UIBattleEnd");
    if (page) {
      Picture(power < 1 ? "won" : "lost");
      driver.Tap("BtnGo");
    }
    if (driver.Find("btnNeutral")) driver.Tap("btnNeutral");  // who is beaten often bears a grudge
    return page;
  };
  auto game = GameUtil::CurGame();
  for (int i = 0; i < 6; ++i) {
    player->SetHp(player->HpMax());
    player->SetSp(player->HpMax());
    const int wins = game->GetStat("win"), losses = game->GetStat("lose");
    // Odd rounds meet a tenth of the player's power and even ones three times as much, so wins and
    // losses take turns.
    const bool page = pageAfter(i % 2 ? 0.1f : 3);
    ASSERT_EQ(game->GetStat("win") + game->GetStat("lose"), wins + losses + 1);
    // With no win before, either outcome brings the page; later only a loss does.
    EXPECT_EQ(page, wins == 0 || game->GetStat("lose") > losses);
  }
}

TEST_F(BattleWindowTest, FromThreePeopleOnAllAreArrangedAndFoughtForAFee) {
  auto game = GameUtil::CurGame();
  player->SetMind(100000000);
  // Starts from a purse of 5000, so that what is missing after the two taps is the price.
  auto pay = [&](const char* button) {
    player->SetMoney(5000);
    driver.Tap(button);
    driver.Tap("btnPositive");
    driver.Step(1);
    return 5000 - player->Money();
  };
  EXPECT_FALSE(driver.Find("btnAppoint"));
  driver.Tap("listPlaceRoles/0/bg");
  driver.Tap("UIDialogAppoint/btnPositive");
  EXPECT_EQ(pay("btnAppoint"), player->ArrangingFee());
  EXPECT_GE(player->GetFightAppoints(FightAppoint::AnyRound).size(), 3u);
  EXPECT_FALSE(driver.Find("btnFight"));  // not before next year
  // The year is turned by hand, so the home page has to be told to look at the appointments again.
  game->round += 1;
  driver.Find("home")->Get<UIPageHome>()->UpdateAppointed();
  driver.Step(0.5);
  Picture("many");
  // Taken before both visits to btnFight, so the defeat of the first visit is among the three
  // fights that the last line asks for.
  const int fought = game->GetStat("win") + game->GetStat("lose");
  player->SetMoney(player->ArrangingFee());
  player->SetHealth(1);  // who is beaten fights nobody else
  driver.Tap("btnFight");
  driver.Tap("btnPositive");
  driver.Step(1);
  EXPECT_EQ(game->GetStat("lose"), 1);
  EXPECT_EQ(player->Money(), 0);  // the fee is paid before anything is lost
  App::UI()->Hide("UIBattleEnd");
  driver.Step(1);
  player->AddPowerPoints(100000, PropSource::Thing, 0);
  player->SetHealth(9000000);
  player->SetMoney(5000);
  driver.Tap("btnFight");
  driver.Expect(C::Format(24568, {player->ArrangingFee(), 100}));
  driver.Tap("btnPositive");
  driver.Step(1);
  EXPECT_GE(game->GetStat("win") + game->GetStat("lose"), fought + 3);
}
