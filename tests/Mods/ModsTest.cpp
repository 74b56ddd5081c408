// Mods as a player meets them: files in a folder, switched on and off in "My mods", and played.
#include <gtest/gtest.h>
#include <sys/resource.h>

#include <csignal>

#include "AssetFolders.h"
#include "Engine/Platform/Preferences.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Common/File/ZipUtility.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/Script/ScriptSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "Game/System/Log/LogSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "tests/Expected.h"
#include "tests/Game/BeginLife.h"
#include "tests/TestFolder.h"

namespace {
// No file can grow beyond a few bytes.
struct FullDisk {
  // The limit holds for the whole process, so the game and the test's own writes are bound alike:
  // any file stops at 1000 bytes.
  FullDisk() {
    // By default the first write over the limit ends the process with this signal. Ignored, the
    // write fails with an error that the game can handle. The signal stays ignored after the
    // destructor.
    signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &before);
    // The hard limit keeps its old value. Were it lowered too, an ordinary process could not raise
    // the soft one again in the destructor.
    const rlimit small{1000, before.rlim_max};
    setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FullDisk() { setrlimit(RLIMIT_FSIZE, &before); }
  rlimit before;
};

// `data` belongs to the fixture and so outlasts the drivers a test makes. A second Driver on
// `data.path` plays the next start of the game, with whatever the first one left there.
struct Mods : testing::Test {
  TestFolder data;
  std::string Package(const std::string& name) const { return data / ("mods/" + name + ".mod"); }
  // Packs the folder `source` as one package, with a password if one is given. The tests call it
  // while no Driver runs, so that the next start is the one to find the package.
  void Put(const std::string& source, const std::string& name, const std::string& password = "") const {
    FileUtility::EnsureDir(data / "mods");
    ZipUtility::ZipDirNow(source, Package(name), password);
  }
  void OpenMods(Driver& driver) const {
    driver.Tap("btnMod");
    driver.Tap("\"My mods\"");
  }
  // A new life with mods is asked about first.
  static void BeginWithMods(Driver& driver) {
    // Needs a mod that is switched on, because the tap on "btnPositive" answers the question that
    // mods bring up. A life without mods begins with BeginLife instead.
    driver.Tap("start");
    driver.Tap("UIRecord/viewport/content/0/ok");
    driver.Tap("btnPositive");
    driver.Step(1);
    GameUtil::CurGame()->StartGame();
  }
};

// Follows one package through four starts: switched on by hand, still on, run from a copy of the
// folder, and gone. Each Driver but the last has a block of its own, so that one game has ended
// before the next begins.
TEST_F(Mods, APersonFromAFile) {
  Put(ASSETS "/Mods/lamps", "lamps");
  // Ids of a mod are its name, a dot and a number of its own. They are therefore texts and can't
  // collide with the game's plain numbers.
  const std::string wick = "lamps.109901";
  {
    Driver driver({.data = data.path, .language = "en"});
    driver.Step(1);
    OpenMods(driver);
    driver.Expect("灯伯 Old Wick");
    driver.Expect("lamps 1.0");
    driver.Tap("UIModMgr/viewport/content/0/bg");
    driver.Expect("Installed");
    driver.Tap("UIModMgr/viewport/content/0/sel");
    driver.Step(1);
    driver.Expect("Running");
    driver.Key("Escape");
    BeginWithMods(driver);
    EXPECT_EQ(RoleSystem::active->GetRole(wick)->DisplayName(), "Old Wick");
    EXPECT_EQ(App::Script()->Eval("require('lamps').lives").ToInt(), 1);
    // It hears what is typed in the window for development, until it is switched off.
    App::Script()->Eval(
        "var heard; ModSystem.instance.get('lamps').handle('debug_cmd', words => { heard = words.join() })");
    // The two words reach the handler as one list, and join() puts a comma between them: "light"
    // and "3" become "light,3".
    Common::Emit("debug_cmd", {"light", "3"});
    EXPECT_EQ(App::Script()->Eval("heard").ToStr(), "light,3");
  }
  {  // it is still on the next time
    Driver driver({.data = data.path, .language = "en"});
    EXPECT_TRUE(ModSystem::instance->ok());
    BeginWithMods(driver);
    EXPECT_TRUE(RoleSystem::active->HasRoleData(wick));
  }
  {  // also when everything has moved elsewhere
    TestFolder moved;
    // The copy is made while no game runs. The first folder stays as it was, for the last start
    // below.
    FileUtility::CopyDir(data.path, moved.path);
    Driver driver({.data = moved.path, .language = "en"});
    EXPECT_TRUE(ModSystem::instance->mods.at(0)->loaded);
  }
  // The mod was not switched off before its file went. The next start must cope with a choice that
  // points at nothing: the list is empty and a life begins without the mod's person.
  FileUtility::DeleteFile(Package("lamps"));
  Driver driver({.data = data.path, .language = "en"});
  OpenMods(driver);
  driver.Expect("No mods yet");
  driver.Key("Escape");
  BeginLife(driver);
  EXPECT_FALSE(RoleSystem::active->HasRoleData(wick));
}

// Lays "oil" over "lamps", which it needs, and checks three things: which of them wins in the
// tables, what their order changes, and that all of it is undone when "oil" goes off.
TEST_F(Mods, OneOverTheOther) {
  Put(ASSETS "/Mods/lamps", "lamps");
  // This package is locked, so the start stops to ask for the password and names the file. "lamps"
  // has none and isn't asked about.
  Put(SOURCE "/tests/Mods/oil", "oil", "wick");
  Driver driver({.data = data.path, .language = "en"});
  driver.Step(1);
  driver.Expect("oil.mod");
  driver.Tap("inputField");
  driver.Type("wick");
  driver.Key("Enter");
  driver.Step(1);
  OpenMods(driver);
  // Row 0 is "lamps" and row 1 is "oil". The path names the row and not the mod, so after the move
  // below it leads to "lamps".
  const std::string oil = "UIModMgr/viewport/content/1/";
  driver.Expect("No More Rice Cakes");
  driver.Tap(oil + "sel");  // takes along what it needs
  driver.Step(1);
  EXPECT_EQ(ModSystem::instance->enabledMods().size(), 2u);

  // Gives "none" for a row that isn't there and "" for a row whose column is empty. The checks
  // below need the difference: event 31100 is taken out, while thing 3001 stays and merely has no
  // name.
  const auto cell = [](const char* table, const char* row, const char* column) {
    auto found = C::FindRow(std::string_view(table), std::string_view(row));
    return found ? found->Text(std::string_view(column)) : "none";
  };
  // Both mods have a say in this text. "oil" is further down the list and so lies on top: its
  // "Older Wick" hides the "Old Wick" of "lamps".
  EXPECT_EQ(C::Text("lamps.1"), "Older Wick");
  EXPECT_EQ(C::Text("oil.1"), "油");  // better than none
  EXPECT_EQ(cell("event", "31100", "id"), "none");
  EXPECT_EQ(cell("thing", "3001", "name"), "");
  EXPECT_EQ(C::FindTable("help")->Size(), 0u);
  EXPECT_EQ(cell("role", "100007", "money"), "6");
  EXPECT_EQ(cell("role", "100007", "age"), "10");  // a child stays one
  // Slips cost the mod and not the game.
  EXPECT_EQ(cell("event", "31111", "cond"), App::Config()->jsonObjects().Get("event")->Object("31111")->Text("cond"));
  EXPECT_EQ(cell("event", "oil.50002", "id"), "none");

  // Moved up, it lies below.
  driver.Tap(oil + "bg");
  // Now the list is "oil", "lamps", and "lamps" has the last word. The text changes at once,
  // without a new start, and the marked row is 0 instead of 1.
  driver.Tap("btnUp");
  EXPECT_EQ(C::Text("lamps.1"), "Old Wick");
  EXPECT_TRUE(driver.Find("UIModMgr/viewport/content/0/goSel"));
  EXPECT_EQ(driver.Find("UIModMgr/viewport/content/1/goSel"), nullptr);

  driver.Key("Escape");
  BeginWithMods(driver);
  // The message is announced before the events that cause it. Otherwise an error in the log would
  // count against the test.
  driver.Allow("one event after the other");
  Expected::Error("one event after the other");
  EXPECT_TRUE(GameEventSystem::active->DoEvent("oil.50001", false));
  EXPECT_TRUE(GameEventSystem::active->DoEvent("oil.50003", false));
  // Variable 1 holds a person's id, and the template looks up the name behind it. The test doesn't
  // set it here, so it comes from the events just played.
  EXPECT_EQ(StringUtil::FillTemplate("{vr1.name}"), "Old Wick");
  EXPECT_EQ(GameUtil::Player()->CountOf("lamps.3901"), 2);
  driver.Step(1);

  // What was paid for is one's own.
  Ref<SoulEntry> soul = InheritSystem::active->GetSoul("oil.901");
  // Just the price of this soul: 3 - 3 leaves 0, which shows that it was paid for once.
  InheritSystem::active->SetSoulValue(3);
  InheritSystem::active->Buy(soul);
  EXPECT_EQ(InheritSystem::active->SoulValue(), 0);
  EXPECT_TRUE(soul->Owned());

  // "lamps" was taken along for "oil" and goes off with it, so no mod is left. The event row and
  // the help table that "oil" had removed must then be back.
  ModSystem::instance->enable(ModSystem::instance->get("oil", true), false);
  EXPECT_TRUE(ModSystem::instance->enabledMods().empty());
  EXPECT_NE(cell("event", "31100", "id"), "none");
  EXPECT_GT(C::FindTable("help")->Size(), 0u);
}

// What one mod needs goes off with it, unless another one needs it as well.
TEST_F(Mods, ShareWhatTheyNeed) {
  // Name and needs, with "|" between several. "a" needs "c" directly and also through "b", and "d"
  // shares "c" with them.
  const std::pair<const char*, const char*> kMods[] = {{"a", "c|b"}, {"b", "c"}, {"c", ""}, {"d", "c"}};
  for (auto& [name, needs] : kMods) {
    TestFolder source;
    const std::string about = FileUtility::ReadText(SOURCE "/tests/Mods/oil/index.json");
    // The index of "oil" serves as a pattern: its name and its one need are replaced, the rest
    // stays. For "c" the need becomes an empty text, which must count as no need.
    FileUtility::WriteText(source / "index.json",
                           Replace(Replace(about, "\"oil\"", "\"" + std::string(name) + "\""), "lamps:1.0", needs));
    Put(source.path, name);
  }
  Driver driver({.data = data.path, .language = "en"});
  driver.Step(1);
  // Switches one mod and returns the names of all that are on, in their order, so that one text
  // shows both who is on and who comes first.
  auto press = [](const char* name, bool on) {
    ModSystem::instance->enable(ModSystem::instance->get(name, false), on);
    std::string enabled;
    for (auto& mod : ModSystem::instance->enabledMods()) enabled += mod->name();
    return enabled;
  };
  EXPECT_EQ(press("a", true), "abc");
  EXPECT_EQ(press("d", true), "abcd");
  // "b" was on for the sake of "a" and leaves with it. "c" stays, because "d" needs it still.
  EXPECT_EQ(press("a", false), "cd");
  EXPECT_EQ(press("a", true), "abcd");
  EXPECT_EQ(press("d", false), "abc");
  // Pressed off itself, "c" goes although others need it, and they stay on. NeededBy then names
  // "a", the first of the two that miss it.
  EXPECT_EQ(press("c", false), "ab");
  EXPECT_EQ(ModSystem::instance->NeededBy(*ModSystem::instance->get("c", false))->name(), "a");  // told in the list
  EXPECT_EQ(press("a", false), "");
}

// Whoever lives in a mod's own town is somebody like all others, and a child there is a child. A row that is none
// costs only itself.
TEST_F(Mods, PeopleOfTheirOwnTown) {
  TestFolder source;
  FileUtility::CopyDir(ASSETS "/Mods/lamps", source / "m");
  // Replaces the whole table of the mod. It mixes new people, changes to the game's own people
  // that name few columns, and values that are no rows at all, to see that the bad ones don't take
  // the good ones along.
  FileUtility::WriteText(source / "m/Config/role.json", R"({
    "lamps.109901": {"name": "lamps.1", "age": 61, "life": 90, "place": "lamps.31", "power": 220},
    "lamps.109902": {"name": "Kettle", "age": 11, "life": 80, "place": "lamps.31", "power": 20},
    "100007": {"place": "lamps.31"}, "100022": {"place": 0}, "100042": {"place": -4, "age": 30},
    "100001": 5, "lamps.109903": 5, "lamps.109904": {"name": "lamps.99", "age": 30}})");
  Put(source / "m", "lamps");
  Driver driver({.data = data.path, .language = "en"});
  driver.Step(1);
  ModSystem::instance->enable(ModSystem::instance->mods[0], true);
  driver.Step(1);
  BeginWithMods(driver);
  Role& wick = *RoleSystem::active->GetRole("lamps.109901");
  EXPECT_TRUE(wick.IsAdult() && wick.MayFight());
  EXPECT_EQ(RoleSystem::HomeName(wick.ConfigRow()), "Lantern Ferry");
  // "100042" is given the age 30 in the table above and must still count as a child: a mod can't
  // make a child of the game grow up by its row.
  for (auto* child : {"lamps.109902", "100007", "100022", "100042"}) {
    EXPECT_EQ(Role::KindOfId(child), RoleKind::Role) << child;
    EXPECT_FALSE(RoleSystem::active->GetRole(child)->MayFight()) << child;
  }
  GameEventSystem::active->SetVar(1, wick.tid);
  EXPECT_EQ(StringUtil::FillTemplate("{vr1.name} is {vr1.age}."), "Old Wick is 61.");

  // The first is a number where an object belongs. The second is an object, but with the name
  // "lamps.99". Neither may reach the table.
  EXPECT_FALSE(C::FindTable("role")->Has("lamps.109903"));
  EXPECT_FALSE(C::FindTable("role")->Has("lamps.109904"));
  // A whole round is played with these people, since a bad row might do harm only when the game
  // goes through everybody.
  GameUtil::CurGame()->NextRound("1");
  EXPECT_EQ(GameUtil::CurGame()->round, 1);
}

// People, towns and things wait for their mod to come back.
TEST_F(Mods, ALifeWithoutItsMod) {
  const std::string wick = "lamps.109901", town = "lamps.31", oil = "lamps.3901";
  // One start of the game on the same data: it opens the life in the first slot, lets `act` play
  // in it and saves. Three calls make the story: with the mod, without it, and with it again.
  const auto play = [&](const std::function<void(Driver&, GameSmall&)>& act) {
    Driver driver({.data = data.path, .language = "en"});
    driver.Step(1);
    // In the second start there is no mod, and the look at the size keeps mods[0] from being read.
    // In the third the package has come back and has to be switched on again.
    if (ModSystem::instance->mods.size() == 1 && !ModSystem::instance->ok()) {
      ModSystem::instance->enable(ModSystem::instance->mods[0], true);
      driver.Step(1);
    }
    driver.Tap("start");
    driver.Tap("UIRecord/viewport/content/0/ok");
    // The question doesn't come in all three starts, so it is answered only if it is there.
    if (driver.Find("btnPositive")) driver.Tap("btnPositive");
    driver.Step(1);
    act(driver, *GameUtil::CurGame());
    // Saved while the Driver still lives. The next start knows nothing but what this wrote.
    GameUtil::CurGame()->SaveCurrent();
  };
  Put(ASSETS "/Mods/lamps", "lamps");
  // Kept outside the lambdas, because the third start compares with what the first one counted.
  int held = 0;
  play([&](Driver& driver, GameSmall& life) {
    GameUtil::ShowWindow("UIGame");
    driver.Step(1);
    driver.Expect("Old Wick is out of oil");
    driver.Tap("\"Carry it up\"");
    driver.Step(1);
    driver.Expect("The quay is bright tonight");
    held = life.player->CountOf(oil);
    EXPECT_EQ(held, 3);
    EXPECT_EQ(GameEventSystem::active->GetVarString("lamps.oil"), "carried");
    Role& person = *RoleSystem::active->GetRole(wick);
    person.SetMoney(1234);
    // The amounts differ from one holder to the next, 7 here and 2 for "100020", so that a mix-up
    // on the way back would show.
    person.AddThing(oil, 7);
    RoleSystem::active->GetRole("100020")->AddThing(oil, 2);
    life.player->JoinClass(PlaceSystem::active->GetPlace(town), town)->SetContri(55);
    RoleSystem::active->GetRole("100020")->JoinClass(PlaceSystem::active->GetPlace(town), town);
    RelationSystem::active->GetRelation(wick, true)->GetFeel(GameUtil::PlayerId, true)->SetFeel(50);
    RelationSystem::active->GetRelation(GameUtil::PlayerId, true)->GetFeel(wick, true)->SetFeel(40);
    // The player is left standing in the town that is about to vanish, so the second start has to
    // find another place.
    life.SetPlace(town);
    life.place->SetFame(77);
  });
  FileUtility::DeleteFile(Package("lamps"));
  play([&](Driver& driver, GameSmall& life) {
    EXPECT_EQ(life.player->CountOf(oil), 0);
    EXPECT_NE(life.PlaceId(), town);
    EXPECT_EQ(life.player->ClassId(), "");
    EXPECT_FALSE(PlaceSystem::active->GetPlace(town));
    for (auto* window : {"UIPlace", "UIPlaceLevel", "UIPlaceMgr"}) {  // to which the chronicle still leads
      GameUtil::ShowWindow(window, town);
      driver.Step(0.5);
      EXPECT_FALSE(App::UI()->IsShowing(window));
    }
    // This person joins another place while the mod is away. When the town returns, it must not
    // claim them back, although the first life made them a member there.
    RoleSystem::active->GetRole("100020")->JoinClass(PlaceSystem::active->GetPlace("5"), "5");
    // Two rounds and a save go by without the mod. What belongs to it must outlast being played
    // over and written again, not just being loaded.
    for (int year = 0; year < 2; ++year) {
      life.NextRound("1");
      driver.Step(1);
    }
    EXPECT_EQ(life.round, 2);
  });
  Put(ASSETS "/Mods/lamps", "lamps");
  play([&](Driver&, GameSmall& life) {
    EXPECT_EQ(life.round, 2);
    EXPECT_EQ(life.player->CountOf(oil), held);
    Role& person = *RoleSystem::active->GetRole(wick);
    EXPECT_EQ(person.Money(), 1234);
    EXPECT_EQ(person.CountOf(oil), 7);
    EXPECT_EQ(RoleSystem::active->GetRole("100020")->CountOf(oil), 2);
    EXPECT_EQ(RelationSystem::active->GetRelation(wick)->GetFeel(GameUtil::PlayerId, false)->Feel(), 50);
    EXPECT_EQ(RelationSystem::active->GetRelation(GameUtil::PlayerId)->GetFeel(wick, false)->Feel(), 40);
    auto place = PlaceSystem::active->GetPlace(town);
    EXPECT_EQ(place->Fame(), 77);
    EXPECT_EQ(life.player->ClassId(), town);
    // Ends the test here if the player is no member, because the next line uses the member without
    // a look.
    ASSERT_TRUE(place->HasMember(GameUtil::PlayerId));
    EXPECT_EQ(place->GetMember(GameUtil::PlayerId)->Contri(), 55);
    EXPECT_TRUE(place->HasMember(wick));
    EXPECT_FALSE(place->HasMember("100020"));  // who found another one
  });
}

// A life with a mod on ends at the age of 90, which would otherwise be worth keeping. Neither the
// best age nor the score may take note of it.
TEST_F(Mods, CountForNoBestValue) {
  Put(ASSETS "/Mods/lamps", "lamps");
  Driver driver({.data = data.path, .language = "en"});
  driver.Step(1);
  ModSystem::instance->enable(ModSystem::instance->mods[0], true);
  driver.Step(1);
  BeginWithMods(driver);
  GameUtil::Player()->SetAge(90);
  GameBase::active->GameOver("age");
  driver.Step(1);
  driver.Expect(C::Text(114));
  EXPECT_EQ(App::Data()->GetUserStat(BestStats::Age), "");
  EXPECT_EQ(GameBase::GetScore(GameBase::active->Mode), 0);
}

// Whoever goes on with a life at once must find the people of all the others.
TEST_F(Mods, TheTitleWaitsForThoseBesideADamagedOne) {
  constexpr int kPictures = 300;  // take a while to read
  TestFolder source;
  for (const std::string name : {"damaged", "sound"}) {
    const std::string folder = source / name, pictures = folder + "/Texture/Icon/role/";
    FileUtility::CopyDir(ASSETS "/Mods/lamps", folder);
    FileUtility::DeleteDir(folder + "/Script", true);
    const std::string index = folder + "/index.json";
    FileUtility::WriteText(index, Replace(FileUtility::ReadText(index), "\"lamps\"", "\"" + name + "\""));
    // Cut off in the middle of a name, so this table can't be parsed. The rest of the package is
    // the same as in the sound one.
    if (name == "damaged") FileUtility::WriteText(folder + "/Config/role.json", "{\"lam");
    // The sound mod alone gets the copies, 0.png to 299.png. It is thus still being read when the
    // damaged one has already failed, which is the moment the test is about.
    for (int i = 0; name == "sound" && i < kPictures; ++i)
      FileUtility::CopyFile(pictures + "wick.png", pictures + std::to_string(i) + ".png", true);
    Put(folder, name);
  }
  const Driver::Options options{.data = data.path, .allowed = {"damaged"}};
  Expected::Error("damaged");
  {
    Driver driver(options);
    driver.Step(1);
    // Goes through a copy of the list, so that switching a mod on may change the list itself
    // without upsetting the loop.
    for (auto& mod : std::vector(ModSystem::instance->mods)) ModSystem::instance->enable(mod, true);
    driver.Step(1);
    // Writes the choice out, so that the second start finds both mods switched on.
    Preferences::Flush();
  }
  bool there = false;
  // The usual launch is set aside for one that leaves the main loop as soon as a first window is
  // up. It holds references to locals of this test, so the old one is put back below.
  const auto launch = std::exchange(Driver::launch, [&](const Driver::Options&) {
    App::Launch();
    MainLoop::draw = [] {
      if (App::Started() && App::UI()->GetTopWindow()) MainLoop::Quit();
    };
    MainLoop::Run();
    // Looked at right after the loop ends and not later, when the mod might have been loaded after
    // all. mods[1] is "sound", the second by name.
    there = ModSystem::instance->mods[1]->loaded;
  });
  { Driver driver(options); }
  Driver::launch = launch;
  EXPECT_TRUE(there);
}

// A package that can't be used costs itself, and a later start mends what was left half done.
TEST_F(Mods, DamagedOrHalfUnpacked) {
  TestFolder source;
  FileUtility::CopyDir(ASSETS "/Mods/lamps", source / "m");
  const std::string picture = "Texture/Icon/role/wick.png";
  // The package itself can be unpacked. It fails later, when this text is read as a picture.
  FileUtility::WriteText(source / ("m/" + picture), "no picture");
  Put(source / "m", "lamps");
  std::string folder;
  {
    Expected::Error("lamps.mod would not load");
    Driver driver({.data = data.path, .language = "en", .allowed = {"lamps.mod would not load"}});
    driver.Step(1);
    Mod& mod = *ModSystem::instance->mods[0];
    // Copied out of the mod, because the folder is needed after this Driver and its mods are gone.
    folder = mod.installPath();
    ModSystem::instance->enable(&mod, true);
    driver.Step(1);
    OpenMods(driver);
    driver.Tap("UIModMgr/viewport/content/0/bg");
    driver.Expect("Wouldn’t load");
    // Its Config is sound, but one bad picture withholds the whole mod, so that no half of it gets
    // into the game.
    EXPECT_FALSE(mod.getAssets("Config")) << "nor a part of it";
    driver.Key("Escape");
    BeginWithMods(driver);
    EXPECT_NE(driver.Log().find(picture), std::string::npos);
  }
  FileUtility::DeleteFile(Package("lamps"));
  { Driver driver({.data = data.path}); }      // forgets it
  // Stands for an unpacking that was interrupted: the folder is there with a table cut short. The
  // next start must not take it for an installed mod, but unpack the package anew.
  FileUtility::EnsureDir(folder + "/Config");  // and somebody pulled the plug while it came back
  FileUtility::WriteText(folder + "/Config/role.json", "{\"lam");
  Put(ASSETS "/Mods/lamps", "lamps");
  Driver driver({.data = data.path});
  driver.Step(1);
  ModSystem::instance->enable(ModSystem::instance->mods[0], true);
  driver.Settle();
  EXPECT_TRUE(ModSystem::instance->mods[0]->loaded);
}

// Each is unpacked once, and they begin in the player's order, whichever is read first.
TEST_F(Mods, SeveralAtOnce) {
  for (const std::string name : {"ash", "birch", "cedar"}) {
    TestFolder source;
    FileUtility::EnsureDir(source / ("Script/" + name));
    // "restart" asks for a new start before the mod takes effect. That is why leaving the list
    // brings up the question below.
    FileUtility::WriteText(source / "index.json",
                           Json::Write(Make<JsonObject>({{"name", name}, {"app", Common::AppId()}, {"restart", 1}})));
    FileUtility::WriteText(source / ("Script/" + name + "/index.js"),
                           "exports.Mod = class { initMod(mod) { log(mod.name, 'grows'); } }");
    Put(source.path, name);
  }
  int prepared = 0;
  // Hooked in before the Driver exists, as the mods are prepared during the start and a later
  // listener could miss some. Three packages must give a count of 3, so none is unpacked twice.
  Common::Once("app_init", {nullptr, [&] {
                              ModSystem::instance->OnEvent(ModSystem::ePrepared, {nullptr, [&] { ++prepared; }});
                            }});
  {
    Driver driver({.data = data.path, .language = "en"});
    driver.Step(1);
    EXPECT_EQ(prepared, 3);
    OpenMods(driver);
    for (const char* row : {"0", "1", "2"}) driver.Tap("UIModMgr/viewport/content/" + std::string(row) + "/sel");
    driver.Tap("UIModMgr/viewport/content/0/bg");
    // Moves the first row down by one: ash, birch, cedar becomes birch, ash, cedar. An order by
    // name would therefore fail the checks on the log.
    driver.Tap("btnDown");
    driver.Key("Escape");
    driver.Expect("needs the game to start again");
    // Declines the new start; the second Driver below does it instead and has a log of its own to
    // read.
    driver.Tap("btnNegative");
  }
  Driver driver({.data = data.path, .language = "en"});
  const std::string log = driver.Log();
  EXPECT_LT(log.find("birch grows"), log.find("ash grows"));
  EXPECT_LT(log.find("ash grows"), log.find("cedar grows"));
}

TEST_F(Mods, ADiskThatIsFull) {
  Put(ASSETS "/Mods/lamps", "lamps");
  {
    // Made before the Driver and so destroyed after it: the game also shuts down on the full disk,
    // and the limit is lifted for the second start.
    FullDisk full;
    Driver driver({.data = data.path, .language = "en"});
    OpenMods(driver);
    driver.Tap("UIModMgr/viewport/content/0/bg");
    driver.Expect("Not installed");
    EXPECT_NE(driver.Log().find("lamps.mod is not installed"), std::string::npos);
    // A failed unpacking has to clean up after itself. Files cut short and left here could be
    // mistaken for an installed mod.
    EXPECT_TRUE(FileUtility::GetFiles(ModSystem::instance->cachePath(), true).empty());
  }
  // With room again, the same package is installed by a plain start, so the failure was not
  // remembered.
  Driver driver({.data = data.path, .language = "en"});
  OpenMods(driver);
  driver.Expect("lamps 1.0");
}
}  // namespace
