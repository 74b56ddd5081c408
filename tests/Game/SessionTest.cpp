/*
 * Drives whole lives of GameSmall: starting, passing years, ending, saving, loading, and what
 * becomes of records that cannot be read. The systems of the test scene stand between two probes,
 * which write every step they are asked for into one shared text, where the game's events land
 * too, so a single comparison checks the whole order. A probe can also throw or end the life in a
 * chosen step. Calling Begin again tears down the scene and builds a fresh one, while the records
 * stay, which is how a test plays a restart of the program.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Dropdown.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"
#include "Game/Life/GameSystem.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Settings/UIErrorRec.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

namespace {
std::string told;  // what the systems were asked to do, in order
std::string Told() { return std::exchange(told, ""); }

// One at each end of the list.
struct Probe : GameSystem {
  std::string key;
  int kept = 0;
  std::string fails, ends;  // the step in which it does
  // The step is noted before anything goes wrong, so a failing one still shows up in the log.
  // Ending the life happens from within the step, while the game is still going through its
  // systems.
  void Tell(const std::string& step) {
    told += key + ":" + step + " ";
    if (fails == step) throw std::runtime_error(key + " fails");
    if (ends == step) g->GameOver("hp");
  }
  void _Init() override { Name = key, Tell("init"); }
  void _Start() override { GameSystem::_Start(), Tell("start"); }
  void _BeforeUpdateRound() override { Tell("before"); }
  void _UpdateRound() override { Tell("year"); }
  void _Over(const std::string& reason) override { Tell("over"); }
  void _Stop() override { GameSystem::_Stop(), kept = 0, Tell("stop"); }
  // Serves saving and loading alike, but only loading is told. By then kept has already been read.
  void Fields(Record& r) override {
    r("kept", kept);
    if (r.Reading()) Tell("load");
  }
};

struct FirstProbe : Probe {
  // The key has to be set this early because _Init makes it the system's name, and the record
  // keeps the system's data under that name.
  FirstProbe() { key = "a"; }
};
struct LastProbe : Probe {
  LastProbe() { key = "z"; }
};

struct SessionTest : testing::Test {
  void SetUp() override {
    App::Launch()->testOpenScene = true;
    while (!App::Started()) MainLoop::Step(0.02);
    // The tests play in slot 2, so a mix-up with the default slot 0 would show.
    GameSmall::recIndex = 2;
    Begin();
    for (const char* event : {"game_start", "game_stop", "game_reset", "game_over", "next_round"})
      Common::On(event, {heard.Get(), [event] { told += std::string(event) + " "; }});
  }
  // The scene of a life, as the title opens it.
  void Begin() {
    // The old scene is destroyed and gets a frame to go before the new one is built. Its stopping
    // may still be told, so tests that begin again empty the log afterwards.
    if (game) game->Owner()->Destroy();
    Frame();
    auto scene = Templates::Parse(R"({
      "GameSmall": {},
      "children": {
        "systems": {"FirstProbe": {}, "GameEventSystem": {}, "PlaceSystem": {}, "RoleSystem": {}, "LastProbe": {}}
      }
    })",
                                  "session")
                     ->Copy();
    game = scene->Get<GameSmall>();
    first = scene->GetBelow<FirstProbe>();
  }
  void TearDown() override {
    GameSmall::recIndex = 0;
    // Drops a message left by a failed load, so that the next test does not find it.
    GameSmall::TakeNotice();
    Scenes::Clear();
    Templates::Clear();
    // Comes last because clearing the scenes can stop systems, and the probes tell of that.
    Told();
  }
  static void Frame() { MainLoop::Step(0.02); }

  Ref<GameSmall> game;
  Ref<Probe> first;
  Ref<Object> heard = Make<Object>();
};
}  // namespace
MEMBERS(Probe, GameSystem)
MEMBERS(FirstProbe, Probe)
MEMBERS(LastProbe, Probe)

TEST_F(SessionTest, ALifeBeginsPassesAndEndsOnce) {
  game->SetStartParam("7", "quiet");
  game->StartGame();
  game->StartGame();
  // The second StartGame does nothing. Starting already runs a first year through the systems, yet
  // the round still counts as 0.
  EXPECT_EQ(Told(), "a:init z:init a:start z:start a:before z:before a:year z:year next_round game_start ");
  EXPECT_EQ(game->Id + game->Mode, "7quiet");
  EXPECT_EQ(game->round, 0);
  EXPECT_TRUE(game->player && game->player->IsPlayer);
  const int age = game->player->Age();

  game->NextRound("1");
  EXPECT_EQ(game->player->Age(), age + 1);
  EXPECT_EQ(game->PlaceId(), "1");
  Told();
  first->ends = "year";
  game->NextRound("1");
  game->GameOver("hp");
  EXPECT_TRUE(game->Over());
  // The life ends in the first probe's year, so the last one does not get that year, though both
  // hear of the end. The second GameOver adds nothing.
  EXPECT_EQ(Told(), "a:before z:before a:year a:over z:over game_over next_round ");
  // Stopping waits for the next frame, so the systems are not torn down while the round is still
  // running.
  Frame();
  EXPECT_EQ(Told(), "a:stop z:stop game_stop ");

  // Without this the first year of the new life would end it again.
  first->ends = "";
  game->RestartGame();
  // A restart keeps the systems: they are started again but not initialised.
  EXPECT_EQ(Told(), "game_reset a:start z:start a:before z:before a:year z:year next_round game_start ");
  EXPECT_EQ(game->round, 0);
  EXPECT_EQ(game->player->Age(), age);
}

TEST_F(SessionTest, AYearThatFailsStillCloses) {
  game->StartGame();
  Told();
  first->fails = "year";
  Expected::Error("a fails");
  game->NextRound("1");
  // The failure cuts the round short: the last probe gets no year, and next_round is not told. The
  // round is counted all the same.
  EXPECT_EQ(Told(), "a:before z:before a:year ");
  EXPECT_EQ(game->round, 1);
  first->fails = "over";
  game->GameOver("age");
  // A system failing at the end keeps the ones after it from hearing, but not the game from
  // telling that it is over.
  EXPECT_EQ(Told(), "a:over game_over ");
}

TEST_F(SessionTest, LoadingGivesBackWhatWasSaved) {
  game->StartGame();
  game->NextRound("1");
  first->kept = 5;
  game->SetStat("poison", 3);
  game->player->SetHp(game->player->Hp() - 7);
  game->SaveCurrent();
  auto info = GameSmall::getRecordInfo(2);
  EXPECT_EQ(info->Int("i"), 2);
  EXPECT_EQ(info->Int("time"), game->player->Age());
  const std::string saved = GameSmall::GetRecord(2);
  // Saving twice without a change has to give the same text, or the comparison after loading would
  // mean nothing.
  EXPECT_EQ(game->Save(2, false), saved);
  // Draws from a dice made from the rules' own, which stays where it is. The same number after
  // loading shows that chance goes on from where it was saved.
  const uint64_t next = Dice(Dice::Rules()).Next();

  Begin();
  Told();
  game->StartGame();
  EXPECT_TRUE(game->Loaded);
  // The new probe began with 0, so the 5 can only come from the record.
  EXPECT_EQ(first->kept, 5);
  EXPECT_EQ(Dice(Dice::Rules()).Next(), next);
  EXPECT_EQ(game->Save(2, false), saved);
}

// The program may end at any moment while the last page is read; what the end has given counts once.
TEST_F(SessionTest, ALifeStaysUntilItsLastPageWasRead) {
  game->StartGame();
  game->NextRound("1");
  game->GameOver("age");
  Frame();
  game->SaveCurrent();
  EXPECT_EQ(GameSmall::getRecordInfo(2)->Int("over"), 1);

  Begin();
  Told();
  game->StartGame();
  EXPECT_TRUE(App::UI()->IsShowing("UIResult"));
  EXPECT_TRUE(game->Over());
  Frame();
  // Loading comes before starting, and a life that is over gets no new year: the end is told
  // again, and the systems stop a frame later.
  EXPECT_EQ(Told(), "a:init z:init a:load z:load a:start z:start game_over game_start a:stop z:stop game_stop ");
  game->SaveCurrent();
  EXPECT_NE(GameSmall::GetRecord(2), "");
  // Only closing the life clears the slot, both the record and its summary; saving after the end
  // kept it.
  game->CloseLife();
  EXPECT_EQ(GameSmall::GetRecord(2), "");
  EXPECT_FALSE(GameSmall::getRecordInfo(2));
}

TEST_F(SessionTest, EachYearIsSaved) {
  game->StartGame();
  for (int year = 1; year <= 3; ++year) {
    game->NextRound("1");
    // No save is asked for here: passing the year has to bring it about by the next frame.
    Frame();
    EXPECT_EQ(GameSmall::getRecordInfo(2)->Int("round"), year);
  }
}

TEST_F(SessionTest, NobodyLeavesUnsavedWithoutKnowing) {
  TestFolder folder;
  Preferences::Open(folder / "disk");
  game->StartGame();
  // Everything is on disk before the folder goes, so the change made after that is what cannot be
  // written.
  Preferences::Flush();
  std::filesystem::remove_all(folder / "disk");
  game->SetStat("poison", 1);
  Expected::Error("a preference cannot be written");
  MainLoop::Leave();
  // The first attempt to leave is held back by a dialog, and only its positive button lets the
  // program end.
  EXPECT_FALSE(MainLoop::Quitting());
  ASSERT_TRUE(App::UI()->GetWindow<UIDialog>(true));
  App::UI()->GetWindow<UIDialog>(true)->OnBtnPositive();
  EXPECT_TRUE(MainLoop::Quitting());
  MainLoop::Run();  // ends at once, and lets the next test begin
}

TEST_F(SessionTest, ARecordThatCannotBeLoadedStaysWhereItIs) {
  game->StartGame();
  game->NextRound("1");
  auto record = Json::ParseObject(game->Save(2, false));
  struct Case {
    const char* member;
    Value value;
    const char* error;
  };
  App::Data()->SetUserVersion(1);
  // Raises the user's version and the record's to 1, so the case with version 0 really is older,
  // and the others do not fail for their version.
  record->Set("version", 1);
  int kept = 0;
  for (auto& c : {Case{"version", 0, "older version"},
                  {"randomState", "worn", "damaged"},
                  {"stats", {}, "damaged"},
                  {"system", Json::Parse(R"({"a": {"fail": 1}})"), "a fails"}}) {
    auto changed = record->Copy();
    changed->Set(std::string(c.member), c.value);
    const std::string text = Json::Write(changed);
    Begin();
    GameSmall::SetRecord(text, 2);
    Expected::Error(c.error);
    // Set for every case but reached only in the last: the other three are refused before the
    // probe gets to read.
    first->fails = "load";
    game->StartGame();
    // Saving right after a failed load must not write the empty life over the record, which is
    // still in its slot below.
    game->SaveCurrent();
    EXPECT_TRUE(game->Over());
    EXPECT_EQ(GameSmall::TakeNotice(), C::Text(22503)) << c.member;
    EXPECT_EQ(GameSmall::GetRecord(2), text) << c.member;
    EXPECT_EQ(game->ErrorRecNum(), ++kept) << c.member;
    // Each failure also puts a copy at the end of the error records, so the latest is at the start
    // index plus kept - 1.
    EXPECT_EQ(GameSmall::GetRecord(GameSmall::errorRecStartId + kept - 1), text) << c.member;
  }

  // The oldest make room.
  for (int i = 0; i < 12; ++i) game->SaveErrorRecord(std::to_string(i));
  EXPECT_EQ(game->ErrorRecNum(), GameSmall::errorRecMax);
  // Four copies from above and twelve from here make 16, and the list keeps the last ten, 2 to 11.
  // The oldest one left is therefore 2, and the time at index 9 is that of the newest.
  EXPECT_EQ(GameSmall::GetRecord(GameSmall::errorRecStartId), "2");
  EXPECT_NEAR(EncryptedPrefs::GetLong("error_ts9"), Common::UnixTime(), 1);
  game->ClearErrorRecord();
  EXPECT_EQ(game->ErrorRecNum(), 0);
}

TEST_F(SessionTest, ALifePutAsideComesBack) {
  game->StartGame();
  game->NextRound("1");
  game->SetPlayerName("Lu Yi");
  const std::string life = game->Save(2, true);
  GameSmall::SaveErrorRecord(life);
  EXPECT_TRUE(GameSmall::LivesPutAside().empty());  // it still stands in its slot
  GameSmall::SetRecord("", 2);
  GameSmall::clearRecordInfo(2);
  // Only when neither the record nor its summary is in the slot does the copy count as a life put
  // aside.
  ASSERT_EQ(GameSmall::LivesPutAside(), std::vector<int>{GameSmall::errorRecStartId});
  auto info = GameSmall::getRecordInfo(GameSmall::errorRecStartId);
  EXPECT_EQ(info->Text("name"), "Lu Yi");
  EXPECT_EQ(info->Int("time"), game->player->Age());

  EXPECT_TRUE(GameSmall::TakeBack(GameSmall::errorRecStartId));
  // It comes back into slot 0, which is free, and not into slot 2, where it was played; its copy
  // leaves the list.
  EXPECT_EQ(GameSmall::GetRecord(0), life);
  EXPECT_EQ(GameSmall::getRecordInfo(0)->Text("name"), "Lu Yi");
  EXPECT_EQ(GameSmall::ErrorRecNum(), 0);
  for (int slot = 0; slot < GameSmall::kSlots; ++slot) GameSmall::SetRecord("{}", slot);
  GameSmall::SaveErrorRecord(life);
  // With every slot taken there is no room. The life then has to stay in the list, or it would be
  // lost.
  EXPECT_FALSE(GameSmall::TakeBack(GameSmall::errorRecStartId));
  EXPECT_EQ(GameSmall::ErrorRecNum(), 1);
}

TEST_F(SessionTest, TheStoryReadsAndChangesTheSession) {
  game->StartGame();
  game->SetPlace("1");
  auto events = GameEventSystem::active;
  EXPECT_EQ(game->GetVar("y") + game->GetVar("place") + game->GetVar("ads_ready2") + game->GetVar("none"), "010");
  game->SetVar("make_map3", "3");
  // The variables 2 and 3 make one spot on the map, 4 and 5 the other, and the two must not fall
  // together.
  EXPECT_FALSE(events->GetVar(2) == events->GetVar(4) && events->GetVar(3) == events->GetVar(5));
  EXPECT_LT(events->GetVar(5), 5);
  EXPECT_EQ(game->GetVar("check_map"), "1");
  game->SetVar("donate7", "30");  // the first gift in the early years: 7 x 20 / 5
  EXPECT_EQ(events->GetVar(30), 28);
  game->SetVar("donate100", "30");
  // The second gift is no longer multiplied: 100 stays 100, where the first rate would have made
  // it 400.
  EXPECT_EQ(events->GetVar(30), 100);
  EXPECT_EQ(events->GetVar(31), 1);
  EXPECT_EQ(events->GetVar(32), game->player->Life() - 10);
  // Clears from the number in the name up to the value, 2 to 32, both ends included.
  game->SetVar("clear_var2", "32");
  EXPECT_EQ(events->GetVar(4) + events->GetVar(30) + events->GetVar(32), 0);
}

TEST_F(SessionTest, TornRecordsAreListedByTheirTime) {
  const int64_t before = Common::UnixTime();
  for (const char* text : {"one", "two", "three"}) GameSmall::SaveErrorRecord(text);
  const int64_t after = Common::UnixTime();
  App::UI()->Show("UIErrorRec");
  auto window = App::UI()->GetWindow<UIErrorRec>();
  auto list = window->Owner()->GetBelow<Dropdown>();
  ASSERT_EQ(list->Options().size(), 3u);
  // The records are written somewhere between the two times, so the caption is held between them,
  // compared as text.
  EXPECT_GE(list->Caption(), DateTime::Local(before).ToText());
  EXPECT_LE(list->Caption(), DateTime::Local(after).ToText());
  window->CmdDelete();
  EXPECT_TRUE(list->Options().empty());
}

TEST_F(SessionTest, EntitiesComeFromTheSceneAndAreUsedAgain) {
  auto frame = Templates::Parse(R"({
    "GameSmall": {},
    "children": {"prefab": {"children": {"wolf": {}}}, "obj": {"children": {"pos": {"children": {"gate": {}, "well": {}}}}}}
  })",
                                "frame")
                   ->Copy()
                   ->Get<GameSmall>();
  Ref<SceneObject> wolf = frame->CreateEntity("wolf");
  frame->AddEntity(wolf.Get());
  frame->AddEntity(wolf.Get());
  EXPECT_EQ(frame->GetEntity("wolf"), wolf.Get());
  // Clearing only puts the entity to sleep. The next CreateEntity of that name wakes the same
  // object instead of copying another.
  frame->ClearEntities();
  EXPECT_FALSE(frame->GetEntity("wolf") || wolf->Active());
  EXPECT_EQ(frame->CreateEntity("wolf"), wolf);
  EXPECT_TRUE(wolf->Active());
  // A position can be asked for by name or by its index from 0, so the second one, well, is 1. An
  // unknown name gives null.
  EXPECT_EQ(frame->GetPosition("well"), frame->GetPosition(1));
  EXPECT_FALSE(frame->GetPosition("roof"));
}

TEST_F(SessionTest, StandingStillAndKeepingScore) {
  struct Heard : Object {
    std::string all;
    void Set(int64_t n) { all += "set" + std::to_string(n) + " "; }
    void Add(int n) { all += "add" + std::to_string(n) + " "; }
  };
  auto score = Make<Heard>();
  Common::On("game_score_set", {score.Get(), &Heard::Set});
  Common::On("game_score_add", {score.Get(), &Heard::Add});
  game->SetCurScore(10);
  game->AddCurScore(5);
  // An add tells the difference first and then the new total, 10 + 5 = 15.
  EXPECT_EQ(score->all, "set10 add5 set15 ");
  game->PauseGame(true);
  EXPECT_EQ(Clock::Scale(), 0);
  // The clock is shared, so a paused game has to let it run again when it goes; otherwise the next
  // scene would stand still.
  game->Owner()->Destroy();
  Frame();
  EXPECT_EQ(Clock::Scale(), 1);
  EXPECT_FALSE(GameBase::GameStarted());
}
