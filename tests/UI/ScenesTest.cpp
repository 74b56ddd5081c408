/*
 * Starts small scenes in a driver, works them by taps, keys and commands, and looks for the result
 * in the log, on the screen, in a written file or in what reached a local server. Each test builds
 * its own driver, and the scenes of the table get a new one apiece, so nothing carries over
 * between them. Errors that a test causes on purpose are announced beforehand, both to the
 * expectations and to the driver. Where threads or sockets take part, stepping the game goes
 * together with short real sleeps.
 */
#include <gtest/gtest.h>

#include "Engine/Core/Members.h"
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Debug/ErrorReports.h"
#include "Framework/Debug/UIDebug.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "tests/Expected.h"
#include "tests/GameServer.h"
#include "tests/TestFolder.h"
#include "tests/TestServer.h"

// Each begins, does what it is for, and logs it.
TEST(TestScenes, EachRuns) {
  // A row is the scene to start, the commands to run in it in order, and a text its log must hold
  // afterwards.
  const struct {
    const char* name;
    std::vector<std::string> lines;
    std::string told;
  } scenes[] = {
      {"TestUISystem", {}, "this is warning!"},
      {"Framework.TestUISystem", {"key Space"}, ""},
      {"TestUIDialog",
       {"tap \"OK\"", "expect \"test ShowDialog2\"", "tap \"Cancel\"", "expect \"test ShowDialog1\""},
       ""},
      {"TestUITip", {"tap btn", "expect \"this is tip!\""}, ""},
      {"UITestFramework", {}, ""},
      {"UITestCtrl", {"tap b"}, "this is b"},
      {"TestListCtrl",
       {"expect boat", "tap content/1/btnUpdate", "expect 999", "tap content/0/btnRemove", "refuse river"},
       "OnSelect[btnRemove]"},
      {"TestTabCtrl", {"expect \"first page\"", "tap \"two\"", "expect \"second page\""}, "tab sel:1"},
      {"TestSlideCtrl", {}, ""},
      {"TestJoystick", {"tap switch", "tap switch", "tap switch"}, ""},
      {"TestSoundSystem", {"key 2", "key 1", "key 2"}, ""},
      {"TestConfigSystem", {}, "lang[114]: 10=Mods"},
      {"TestMap", {}, "create dungeon: True"},
      {"test", {}, "tile:灯"},
      {"TestApp", {}, "decl:TestJson"},
      {"TestEvent", {}, "tttt2,r221"},
  };
  Expected::Error("this is error!");
  for (auto& scene : scenes) {
    SCOPED_TRACE(scene.name);
    Driver driver({.language = "en", .scene = scene.name, .allowed = {"this is error!"}});
    for (auto& line : scene.lines) driver.Run(line);
    // Gives the last command time to take effect and be logged before the log is searched.
    driver.Step(0.3);
    EXPECT_NE(driver.Log().find(scene.told), std::string::npos);
  }
}

// What nobody changed is written as it was read.
TEST(TestScenes, TheWorldMapIsEditedInItsPlainFile) {
  TestFolder folder;
  const std::string map = folder.path + "/worldmap.json", before = *Assets::Read("Config/worldmap.json");
  Driver driver({.scene = "WorldMapEditor"});
  // The member is set on every component of the object, whichever of them uses it. From then on
  // the editor reads and writes the copy in the test's folder, not the map among the assets.
  for (auto& editor : driver.Find("WorldMapEditor")->Components()) SetMember(editor.Get(), "file", map);
  FileUtility::WriteText(map, before);
  driver.Tap("MakeJson");
  EXPECT_EQ(FileUtility::ReadText(map), before);
  // A tap on a cell adds its place, and the search includes the closing bracket, so the new place
  // must be the last entry.
  driver.Tap("0,0");
  driver.Tap("MakeJson");
  EXPECT_NE(FileUtility::ReadText(map).find("  [0, 0]\n]"), std::string::npos);
}

// Two ask servers whose places are fixed. Files and answers take real time.
TEST(TestScenes, ThoseThatAskAServer) {
  // Steps the game and sleeps in turn until the condition holds, for at most 500 rounds, which is
  // 25 seconds of game time. It gives up silently, so the checks after it have to report what
  // never came.
  const auto wait = [](Driver& driver, const std::function<bool()>& come) {
    for (int i = 0; i < 500 && !come(); ++i) {
      driver.Step(0.05);
      std::this_thread::sleep_for(std::chrono::milliseconds(5));
    }
  };
  {
    // Answers with the first four letters of the request, so the log shows which method was used:
    // "GET " for one and "POST" for the other.
    TestServer web([](const std::string& request) { return TestServer::Reply("200 OK", request.substr(0, 4)); }, 8080);
    Driver driver({.scene = "TestAssetSystem"});
    std::string log;
    // The log is gathered over all the rounds, since the lines checked below come at different
    // times.
    wait(driver, [&] { return (log += driver.Log()).find("AssetLoader.LoadAsync:") != log.npos; });
    for (auto line : {"get:GET", "post:POST", "test:The lamps are lit.", "LoadWWW.Load:The lamps are lit.",
                      "AssetLoader.LoadAsync:The lamps are lit."})
      EXPECT_NE(log.find(line), std::string::npos) << line;
  }
  GameServer server(9191);
  Driver driver({.scene = "TestNetSystem"});
  wait(driver, [&] { return !server.Asked("101").empty(); });
  EXPECT_FALSE(server.Asked("101").empty());
}

TEST(DebugWindow, ShowsTheLogAndSendsCommands) {
  Driver driver({.language = "en"});
  Args words;
  Common::On(UIDebug::EVENT_CMD, {nullptr, [&](Args& args) { words = args; }});
  UIDebug::Flag1("left");
  driver.Expect("left");
  driver.Step(0.5);
  driver.Tap("toggle");
  // The line holds what looks like markup. It must be shown letter for letter, not turned into
  // bold or red.
  Log::Info("a <b>bold</b> <color=red>line");
  driver.Step(0.1);
  ASSERT_TRUE(driver.Find("textLog"));
  EXPECT_NE(driver.Find("textLog")->Get<Text>()->Layout().Plain().find("a <b>bold</b> <color=red>line"),
            std::string::npos);
  driver.Tap("inputCmd");
  // Two spaces leave an empty word between them, so the command arrives as three words, and the
  // last two joined give 3001.
  driver.Type("give  3001");
  driver.Tap("send");
  ASSERT_EQ(words.size(), 3u);
  EXPECT_EQ(words[1].ToStr() + words[2].ToStr(), "3001");
  UIDebug::ShowDebug(false);
  driver.Step(0.5);
  driver.Refuse("left");
}

// Also of those that come together.
TEST(ErrorReports, EachGoesOnce) {
  // Counted in the server's handler while the test runs on, hence atomic. It is declared before
  // the server so that it outlives the handler.
  std::atomic<int> told = 0;
  TestServer web([&](const std::string&) {
    ++told;
    return TestServer::Reply("200 OK", "");
  });
  Expected::Error("an oar");
  Driver driver({.allowed = {"an oar"}});
  SDKSystem::agree(true);
  ErrorReports::SendTo(web.url + "/");
  // Three errors but two different texts: the second "an oar broke" must not be sent, so the count
  // ends at 2.
  for (auto line : {"an oar broke", "an oar is lost", "an oar broke"}) Log::Error(line);
  // Runs all 100 rounds with no early end, so that a report too many would have time to arrive and
  // be counted.
  for (int i = 0; i < 100; ++i) {
    driver.Step(0.01);
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  }
  ErrorReports::SendTo("");
  EXPECT_EQ(told, 2);
}
