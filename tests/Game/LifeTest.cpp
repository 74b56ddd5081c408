// Whole lives, as a player lives them: by taps alone, from the title on.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "AssetFolders.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Meetings.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/World/WorldSystem.h"
#include "UI/Relation/UIDialogAppoint.h"
#include "tests/Expected.h"
#include "tests/Game/BeginLife.h"
#include "tests/TestFolder.h"

namespace {
// Looks the game up at each call, so that it follows whichever life is current. There must be one,
// as the pointer is dereferenced unchecked.
GameSmall& Game() { return *GameUtil::CurGame(); }
// The frontmost window that waits for an answer, if there is one; the story, the name, a page of the chronicle.
void AnswerAll(Driver& driver) {
  // Each pass gives the next window a moment to open and presses at most one button. Sixty passes
  // are the limit, so a window that keeps coming back fails the test instead of hanging it.
  for (int i = 0; i < 60; ++i) {
    driver.Step(0.05);
    auto top = App::UI()->GetTopWindow();
    if (!top || top->Name == "UIGame" || top->Name == "UIResult") return;
    if (top->Name.starts_with("UITip")) driver.Step(0.5);  // it passes
    // The order decides the answer: the first active button found is tapped, so btnNeutral wins
    // over btnPositive where a window has both, and the first entry of a list is the last resort.
    for (const char* button : {"btnSkip", "BtnSkip", "BtnGo", "ok", "btnOk", "btnNeutral", "btnPositive", "list/0"}) {
      SceneObject* found = top->Owner();
      for (const std::string& name : Split(button, "/")) {
        if (!found) break;
        // The name 0 means the first child, whatever it is called, so list/0 finds the list and
        // then takes its first entry.
        found =
            name == "0" ? (found->Children().empty() ? nullptr : found->Children()[0].Get()) : found->Find(name).Get();
      }
      // A window can hold a button that is hidden at the moment; the next name is tried then.
      if (!found || !found->Active()) continue;
      driver.Tap(found->Path());
      break;
    }
  }
  // This leaves the helper but not the test that called it, so later checks may fail as well.
  FAIL() << "one question follows another";
}
// Expects the title on the screen and takes the first slot. If the data folder already holds a
// life there, that life goes on, which the tests with two drivers rely on. The answers are given
// twice, because more windows may open in the seconds after the first round of them.
void BeginALife(Driver& driver) {
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(30);  // the story tells itself
  AnswerAll(driver);
  driver.Step(2);
  AnswerAll(driver);
}
// Returns once the home page or the result is in front, or nothing is, so calls can follow one
// another directly.
void SpendAYear(Driver& driver) {
  driver.Tap("BtnYear");
  AnswerAll(driver);
}
}  // namespace

TEST(Life, FromTheTitleToTheLastYearAndOn) {
  Driver driver;
  BeginALife(driver);
  const int age = Game().player->Age();
  int years = 0;
  // The limit of 200 ends the loop even if nobody ever dies, and the check below it then fails.
  for (; !Game().Over() && years < 200; ++years) {
    ASSERT_EQ(Game().player->Age(), age + years);
    SpendAYear(driver);
  }
  EXPECT_GT(years, 30);
  EXPECT_LT(years, 200);
  ASSERT_TRUE(GameSmall::getRecordInfo(0));
  // The mark must outlast the end of the life and go with the replay, which starts again in the
  // same slot at the same age.
  EXPECT_TRUE(GameSmall::getRecordInfo(0)->Has("over"));  // its last page is still to be read
  driver.Tap("btnReplay");
  AnswerAll(driver);
  EXPECT_FALSE(GameSmall::getRecordInfo(0)->Has("over"));
  EXPECT_FALSE(Game().Over());
  EXPECT_EQ(Game().player->Age(), age);
}

TEST(Life, WhatStandsOpenClosesWithTheYearAndWithTheLife) {
  Driver driver;
  BeginALife(driver);
  GameUtil::ShowWindow("UIGame", "1");
  GameUtil::OpenShop();
  // The year is spent by a direct call, since the shop stands open over the home page and must be
  // closed by the year itself.
  GameUtil::SpendYear(Game().PlaceId());
  EXPECT_EQ(Game().round, 1);
  EXPECT_FALSE(App::UI()->IsShowing("UIShop"));
  EXPECT_TRUE(driver.Find("BtnYear")) << "home tells of it";
  AnswerAll(driver);
  // The shop is opened once more, this time to see that the end of the life closes it too.
  GameUtil::OpenShop();
  Game().GameOver("age");
  driver.Step(1);
  EXPECT_FALSE(App::UI()->IsShowing("UIShop"));
  driver.Tap("btnReplay");
  driver.Step(2);
  AnswerAll(driver);
  // The third case: a replay chosen from the pause menu while the map is open must close the map.
  driver.Tap("BtnWorld");
  driver.Tap("BtnPause");
  driver.Tap("BtnReplay");
  driver.Tap("btnPositive");
  EXPECT_FALSE(App::UI()->IsShowing("UIWorldMap"));
}

TEST(Life, TheChronicleLeadsToWhatItNames) {
  Driver driver;
  BeginLifeAtHome(driver);
  Role& me = *GameUtil::Player();
  // Enough experience for the chronicle to offer the line tapped below. A name in quotes is looked
  // for as text on the screen, not as the path of an object.
  me.SetExpLevelUp(100000);
  driver.Step(1);
  AnswerAll(driver);
  driver.Tap("\"突破\"");
  EXPECT_TRUE(App::UI()->IsShowing("UIRoleStar"));
  // Brings the chronicle back within reach for the next tap.
  App::UI()->Hide("UIRoleStar");
  while (Ref<Thing> weapon = me.GetEquipment(Equipment::Weapon).Get()) me.RemoveThing(weapon.Get(), 1);
  // Without a weapon the chronicle names the pedlar, and the tap on him must lead to where a sword
  // is on offer.
  driver.Step(1);
  driver.Tap("\"货郎\"");
  driver.Expect(Thing::GetShowName("2007"));  // a sword
}

TEST(Life, EverySlotHoldsSomebodyElse) {
  Driver driver;
  std::string names[2];
  for (int slot = 0; slot < 2; ++slot) {
    driver.Tap("start");
    driver.Tap("UIRecord/viewport/content/" + std::to_string(slot) + "/ok");
    driver.Step(30);
    driver.Tap("btnSkip");
    // The tap must bring up the question for the name instead of spending the year, so the round
    // is still 0 further down.
    driver.Tap("BtnYear");  // before anybody has asked
    ASSERT_TRUE(driver.Find("UIDialogUserEdit")) << slot;
    auto name = driver.Find("UIDialogUserEdit/name")->Get<InputField>();
    name->SetText(slot ? "Bo" : "Wu");
    // Time enough for a second question to come up, which would overwrite the text just set.
    driver.Step(2);
    EXPECT_EQ(name->GetText(), slot ? "Bo" : "Wu") << "it is asked once";
    EXPECT_EQ(Game().round, 0);
    AnswerAll(driver);
    names[slot] = Game().PlayerName();
    driver.Tap("BtnPause");
    driver.Tap("BtnHome");
  }
  EXPECT_NE(names[0], names[1]);
  // Back in the first slot, the life there must show its own name and not ask for it again.
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(2);
  EXPECT_FALSE(driver.Find("UIDialogUserEdit"));
  EXPECT_TRUE(driver.Shows(names[0]));
  EXPECT_EQ(Game().PlayerName(), names[0]);
}

// The program ends without a warning after it has saved: the next start finds everybody and everything as it was.
TEST(Life, GoesOnWhereItWasLeft) {
  TestFolder data, later;
  std::string saved;
  {
    // The block ends the first driver before the second one starts.
    Driver driver({.data = data.path});
    BeginALife(driver);
    for (int i = 0; i < 10; ++i) SpendAYear(driver);
    Game().SaveCurrent();
    saved = GameSmall::GetRecord(0);
    // Copied right after the save, so nothing written while the first driver shuts down can reach
    // the second.
    std::filesystem::copy(data.path, later.path, std::filesystem::copy_options::recursive);
  }
  // Another seed, so that the two records cannot agree merely because the same numbers were drawn.
  Driver driver({.data = later.path, .seed = 5});
  BeginALife(driver);
  EXPECT_TRUE(Game().Loaded);
  auto before = Json::ParseObject(saved), after = Json::ParseObject(Game().Save(0, false));
  // The list holds copies of the references, so the removals reach the very records compared
  // below.
  for (auto& record : {before, after}) {
    record->Object("system")->Object("log")->Remove("time");  // the player has been reading
    record->Remove("thingUid");                               // friends elsewhere are made again, with what they carry
  }
  // Compared as text, so the order of the entries has to survive the loading as well.
  EXPECT_EQ(Json::Write(after), Json::Write(before));
}

// One piece of news comes a year, and the others wait.
TEST(Life, WhatWaitsToBeToldWaitsForWhoeverLeaves) {
  TestFolder data;
  // Both passes share one folder. The first plays two years and leaves without saving by hand; the
  // second opens the same life and must find the news still waiting and unseen.
  for (const bool again : {false, true}) {
    Driver driver({.data = data.path});
    BeginALife(driver);
    if (!again)
      for (int i = 0; i < 2; ++i) SpendAYear(driver);
    EXPECT_TRUE(Meetings::HasCome("UIShop"));
    EXPECT_FALSE(Meetings::Seen("UIShop")) << again;
  }
}

TEST(Life, GoesWhereThePlayerChoosesOnTheMap) {
  Driver driver;
  BeginALife(driver);
  driver.Tap("BtnWorld");
  EXPECT_TRUE(App::UI()->IsShowing("UIPlace"));  // where the player is
  const MapCell cell = WorldSystem::active->GetObjData("5")->pos;
  // The points on the map are named by the index of their cell, so the cell of place 5 is turned
  // into its index first.
  driver.Tap("UIWorldMap/points/" + std::to_string(WorldSystem::active->PosToIndex(cell)) + "/Obj");
  driver.Expect("背石院");
  driver.Tap("UIPlace/btnPositive");
  AnswerAll(driver);
  EXPECT_EQ(Game().PlaceId(), "5");
  EXPECT_FALSE(App::UI()->IsShowing("UIWorldMap"));

  // The bar stays in reach: the home page ends the look at the map.
  driver.Tap("BtnWorld");
  driver.Tap("\"本年\"");
  EXPECT_FALSE(App::UI()->IsShowing("UIWorldMap"));
}

TEST(Life, GivesAMemberAPostAndAnErrand) {
  Driver driver;
  BeginALife(driver);
  auto place = PlaceSystem::active->GetPlace("1");
  ASSERT_TRUE(Game().player->JoinClass(place, "1"));
  Game().SetPlace("1");
  driver.Step(1);  // whoever joins is asked what they will do there
  driver.Tap("dropTask");
  driver.Tap("\"搭把手\"");
  driver.Tap("UIPlaceRole/task/btnOK");
  auto me = place->GetMember(GameUtil::PlayerId);
  EXPECT_EQ(me->task, "1");
  const int before = me->Pay();
  // The promotion alone must raise the pay to what the new post is worth.
  place->Promote(me, 200, false);
  EXPECT_GT(me->Pay(), before);  // without being asked for
  EXPECT_EQ(me->Pay(), me->PosWorth());
  EXPECT_FALSE(driver.Shows("还没领差事"));  // nor on the home page behind it
}

TEST(Life, WhoeverLeadsReadsOfBothPursesInOneLine) {
  Driver driver;
  BeginALife(driver);
  auto place = PlaceSystem::active->GetPlace("1");
  auto head = place->AddMember(GameUtil::PlayerId, MemberType::Worker);
  place->SetMemberPos(head, 300);
  head->SetPay(2400);
  // The first closing sets the mark from which the next one counts, so the 60 added afterwards
  // appear as +60.
  place->CloseYear();  // the accounts begin
  place->AddMoney(60);
  head->payed = true;
  place->CloseYear();
  driver.Step(0.5);
  // One line has to carry both figures: the gain of the place and the leader's own pay of 2400.
  EXPECT_NE(EventLog::Text().find(C::Format(27004, {"+60", 2400})), std::string::npos);
}

TEST(Life, WinsPeopleByTalkAndPresents) {
  Driver driver;
  BeginALife(driver);
  // Taps the first person in the list, which opens the dialog and sets its role, and returns the
  // feeling between that person and the player. It leaves the dialog open for the next tap.
  auto meet = [&] {
    driver.Tap("listPlaceRoles/0/bg");
    return RelationSystem::active->GetFeel(UIDialogAppoint::role->tid, GameUtil::PlayerId);
  };
  const int before = meet();
  driver.Tap("BtnTalk");
  AnswerAll(driver);
  const int known = meet();
  EXPECT_GT(known, before);
  driver.Tap("BtnGive");
  driver.Tap("UIRoleGive/listThings/0/bg");
  // The question of how many comes up just for a stack, and which present stands first is not
  // fixed here.
  if (App::UI()->IsShowing("UIDialogGive")) {  // there are several
    driver.Tap("UIDialogGive/BtnMax");
    driver.Tap("UIDialogGive/btnPositive");
  }
  driver.Tap("UIRoleGive/BtnGive");
  AnswerAll(driver);
  EXPECT_GT(meet(), known);
}

TEST(Life, WarnsOfAYearThatMedicineCantHelp) {
  Driver driver;
  BeginALife(driver);
  Role& me = *GameUtil::Player();
  me.AddThing("6605", 1);  // gnaws
  me.SetHp(5);
  EXPECT_EQ(me.PoisonWarning(), "");
  // Poison and health stay as they were; this setting alone turns the empty answer into a warning.
  App::Data()->SetAutoCureHpRatio(0);
  EXPECT_EQ(me.PoisonWarning(), C::Text(4495));
}

TEST(Life, FightsWhatWasArrangedTheYearBefore) {
  Driver driver;
  BeginALife(driver);
  Role& player = *Game().player;
  // Counts the appointments of all rounds, so one made for next year is included.
  auto open = [&] { return player.GetFightAppoints(FightAppoint::AnyRound).size(); };
  driver.Tap("listPlaceRoles/0/bg");
  EXPECT_FALSE(driver.Shows(C::Text(2004)));  // not before eighteen
  driver.Tap("UIDialogAppoint/btnPositive");

  // Age and mind are raised by hand, so that the same tap which offered no fight before now
  // arranges one.
  player.SetAge(18);
  player.SetMind(10000000);
  driver.Tap("listPlaceRoles/0/bg");
  driver.Tap("UIDialogAppoint/btnPositive");
  ASSERT_EQ(open(), 1u);
  // Whoever is appointed leaves the ordinary list, so its heading counts one person fewer.
  driver.Expect(C::Format(21054, {"", Game().place->GetRoles().size() - 1}));
  driver.Expect(C::Text(24002));
  driver.Expect(C::Text(24596));  // it keeps back all effort, so work brings nothing
  SpendAYear(driver);
  driver.Expect(C::Text(24001));
  driver.Tap("listAppointedRoles/0/bg");
  driver.Tap("UIDialogAppoint/btnPositive");
  AnswerAll(driver);
  EXPECT_EQ(open(), 0u);
  // Either outcome will do, but the fight must be counted exactly once.
  EXPECT_EQ(Game().GetStat("win") + Game().GetStat("lose"), 1);
}

TEST(Life, AQuestionWaitsForItsAnswer) {
  Driver driver;
  BeginALife(driver);
  int answer = -1;
  EventLog::Choice("?", "", {"a", "b", "c"}, {nullptr, [&] { answer = EventLog::CurrentChoice(); }});
  driver.Step(0.5);
  // Hiding the window is no answer: the question has to survive this and the two presses of
  // Escape, the first of which asks about stopping and the second of which takes that back.
  driver.Tap("UIEventChoice/hideImage");
  driver.Key("Escape");
  driver.Expect("今天就到这儿？");  // whoever stops for today finds it again
  driver.Key("Escape");
  driver.Step(0.5);
  driver.Tap("\"b\"");
  // Choices count from 0, so b is 1; the -1 set at the start would mean that nobody answered.
  EXPECT_EQ(answer, 1);
}

// What comes after a question is not lost on who leaves there, and a new life knows nothing of the one before.
TEST(Life, TheChronicleBelongsToItsLife) {
  TestFolder data;
  {
    Driver driver({.data = data.path});
    BeginALife(driver);
    EventLog::Choice("?", "", {"a", "b"}, {nullptr, [] {}});
    // Told after an open question, this line must wait behind it and be saved while it waits.
    EventLog::Good("the wages came", "");
    driver.Step(0.5);
    EXPECT_EQ(EventLog::Text().find("the wages came"), std::string::npos);
    Game().SaveCurrent();
  }
  Driver driver({.data = data.path});
  // Answering what is open at the start also answers the saved question, and so the waiting line
  // gets told.
  BeginALife(driver);
  EXPECT_NE(EventLog::Text().find("the wages came"), std::string::npos);
  driver.Tap("BtnPause");
  driver.Tap("BtnHome");
  driver.Tap("start");
  // A new life in the second slot of the same folder; its chronicle must not contain the line from
  // the first.
  driver.Tap("UIRecord/viewport/content/1/ok");
  driver.Step(30);
  AnswerAll(driver);
  EXPECT_EQ(EventLog::Text().find("the wages came"), std::string::npos);
}

// Who is visited says it again, and the life keeps it once, without the figures.
TEST(Life, ReadsNothingTwice) {
  Driver driver;
  BeginALife(driver);
  Ref<Role> host = Game().place->GetRoles()[0];
  UIDialogAppoint::ShowInteract(host.Get());
  auto visit = [&](const std::string& line) {
    EventLog::Begin();
    // The first visit tells the line as news, the second finds it already told and repeats it as
    // an aside. The reader sees it both times, while the chronicle gains it once.
    EventLog::Told(line) ? EventLog::Aside(line, "host") : EventLog::News(line, "host");
    EventLog::Aside("feeling +50");
    EventLog::Figures("fame +1");
    EventLog::End();
    driver.Step(0.5);
    const std::string page =
        App::UI()->GetTopWindow()->Owner()->Find("textContent")->GetAllBelow<Text>().at(0)->GetText();
    // A missing line gives npos, the largest value, and fails here too.
    EXPECT_LT(page.find(line), page.find("fame +1")) << page;
    EXPECT_TRUE(driver.Shows("feeling +50"));
    driver.Tap("btnNeutral");
  };
  visit("Sit in the middle.");
  visit("Sit in the middle.");
  EventLog::TellOnce(EventLog::LogType::Good, "Sit in the middle.", "");
  driver.Step(0.5);
  const std::string life = EventLog::Text();
  EXPECT_EQ(life.find("Sit in the middle."), life.rfind("Sit in the middle."));
  // Needed beside the check above, which would also hold if the line were missing altogether, as
  // both searches would return npos.
  EXPECT_NE(life.find("Sit in the middle."), std::string::npos);
  EXPECT_EQ(life.find("feeling +50"), std::string::npos);
}

TEST(Life, APageOfNothingIsNotTurned) {
  Driver driver;
  BeginALife(driver);
  for (bool between : {false, true}) {
    App::UI()->Show("UIHelp");  // over the chronicle, so that pages open
    EventLog::Begin();
    EventLog::Good("the first", "");
    EventLog::Page();
    EventLog::Begin();
    // With nothing in the middle, the last line already stands on the page that is shown. With a
    // line there, it must wait for a later page.
    if (between) EventLog::Good("the second", "");
    EventLog::End();
    EventLog::Page();
    EventLog::Good("the last", "");
    EventLog::End();
    driver.Step(0.5);
    const std::string shown =
        App::UI()->GetTopWindow()->Owner()->Find("textContent")->GetAllBelow<Text>().at(0)->GetText();
    EXPECT_EQ(shown.find("the last") == shown.npos, between) << shown;
    App::UI()->Hide("UIHelp");
    // Turns whatever pages are left, so that the second pass starts from the home page.
    AnswerAll(driver);
  }
}

// Who opened a life now would lose whatever the table names.
TEST(Life, WaitsWhileATableIsDamaged) {
  Driver driver({.language = "en"});
  TestFolder assets;
  std::filesystem::create_directory(assets / "Config");
  std::ofstream(assets / "Config/lang.json") << "{\n\"1\": {\"10\": \"One}";
  // The damaged table stands in the first folder, ahead of the real assets.
  Assets::SetFolders({assets.path, ASSETS, MADE_ASSETS});
  Expected::Error("Config/lang.json, line 2");  // and no line for what this leads to
  driver.Allow("Config/lang.json");
  // The driver was up before the folders changed, so the tables are prepared once more to meet the
  // damaged one.
  App::Instance()->StartRoutine(App::Config()->Prepare());
  driver.Step(0.1);
  driver.Tap("start");
  EXPECT_TRUE(driver.Shows("Some data can’t be read"));
  EXPECT_FALSE(App::UI()->IsShowing("UIRecord"));
}

TEST(Life, GoesOnInACountryFullOfHoles) {
  Expected::Error("");
  Driver driver;
  driver.Allow("");
  int n = 0;
  for (const char* table : {"event", "role", "thing", "place", "place_pos", "place_action", "fight"}) {
    auto rows = App::Config()->GetJson(std::string(table));
    // The count runs on across the tables, so a third of all rows goes, wherever they stand. The
    // player's row is spared, since no life could begin without it.
    for (auto [id, row] : rows->Each())
      if (++n % 3 == 0 && id.View() != GameUtil::PlayerId) rows->Remove(id);
  }
  BeginALife(driver);
  const int age = Game().player->Age();
  for (int year = 0; year < 10; ++year) SpendAYear(driver);
  // Ten years must really pass; merely surviving the taps is not enough.
  EXPECT_EQ(Game().player->Age(), age + 10);
}

TEST(Life, AFailureLetsTheChronicleGoOn) {
  Driver driver;
  BeginALife(driver);
  Expected::Error("a visit");
  driver.Allow("a visit");
  // The handler throws in the middle of the talk below, and the line logged afterwards must still
  // reach the chronicle.
  Common::Once("role_talk", {nullptr, [] { throw std::runtime_error("a visit ends badly"); }});
  RelationSystem::active->Talk(Game().place->GetRoles()[0]->tid, false);
  EventLog::Log("the sun is out", "");
  AnswerAll(driver);
  EXPECT_NE(EventLog::Text().find("the sun is out"), std::string::npos);
}

TEST(Life, AMasterTeachesForMoney) {
  Driver driver;
  BeginALife(driver);
  Role& me = *Game().player;
  // Takes the fourth person of the place, so at least four must live there.
  Ref<Role> master = Game().place->GetRoles()[3];
  auto bond = RelationSystem::active->GetRelation(GameUtil::PlayerId, true)->GetFeel(master->tid, true);
  bond->SetRelationFlags(RoleFeel::Master);
  master->SetMoney(500);
  me.SetMoney(60);
  UIDialogAppoint::ShowInteract(master);
  driver.Tap("\"学艺50文\"");
  AnswerAll(driver);
  // The lesson costs 50 as its button says, and 60 - 50 leaves 10.
  EXPECT_EQ(me.Money(), 10);
}
