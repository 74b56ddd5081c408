// What one life leaves to the next.
#include "Game/System/Inherit/InheritSystem.h"

#include <gtest/gtest.h>

#include <filesystem>

#include "Engine/Drive/Driver.h"
#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Inherit/SoulEntry.h"
#include "Game/System/Log/LogSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Expected.h"
#include "tests/Game/BeginLife.h"
#include "tests/TestFolder.h"

namespace {
// Game and Line look up the current object at every call. The tests pass from one life to the
// next, so a reference kept from before might belong to the life that has ended.
GameSmall& Game() { return *GameUtil::CurGame(); }
InheritSystem& Line() { return *InheritSystem::active; }
constexpr const char *kOther = "100001", *kTalent = "8026", *kSword = "2005";

// Sets only what `a` is to `b`. A family tie needs a second call the other way round, as in
// AddChild.
void Relate(const std::string& a, const std::string& b, int kinds) {
  RelationSystem::active->GetRelation(a, true)->GetFeel(b, true)->SetRelationFlags(kinds);
}

// A child of the player and somebody of the country.
Ref<Role> AddChild() {
  // RandomChild hands back a row of the table, and the role is looked up by its id. It has no
  // parents yet; the loop ties it to both, in both directions.
  Ref<Role> child = RoleSystem::active->GetRole(RoleSystem::active->RandomChild(Game().player.Get())->Text("id"));
  for (const std::string& parent : {GameUtil::PlayerId, std::string(kOther)}) {
    Relate(parent, child->tid, RoleFeel::RelativeAndParent);
    Relate(child->tid, parent, RoleFeel::RelativeAndChild);
  }
  return child;
}

// One that is marked, has a talent, and was given a sword, which may come along.
Ref<Role> AddHeir() {
  // What is needed for something to pass on: the mark as heir, the talent, the gift and the soul
  // entry 201. Without that entry the sword would stay behind.
  Ref<Role> child = AddChild();
  RelationSystem::active->SetChildInherit(GameUtil::PlayerId, child->tid, true);
  child->AddThing(kTalent, 1);
  Game().player->AddThing(kSword, 1);
  // A gift names the thing by the id of the player's own copy, not by its tid, so the sword has to
  // be added first.
  Game().player->GiveGifts({Make<ThingGetEntry>(Game().player->FindThingByTid(kSword)->id, 1)}, child.Get(), -1);
  Line().GetSoul("201")->SetOwned(true);
  return child;
}

void GoOn(Driver& driver) {
  // Closes pages as long as there is one. The limit keeps a page that won't go away from holding
  // up the test for ever.
  for (int i = 0; i < 20 && driver.Find("btnNeutral"); ++i) driver.Tap("btnNeutral");
}

// From the title to the second year of the next life, wherever the program was left.
void LiveOn(Driver& driver) {
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  // Goes on until a life is running and its first year is over. If the program was left in such a
  // life, the loop ends at once and changes nothing.
  for (int i = 0; i < 40 && (Game().Over() || Game().round < 1); ++i) {
    driver.Step(1);
    // One button a second: a tap may close or open windows, so what was found before it no longer
    // holds. The order decides, and the year passes only when no page is waiting.
    for (auto button : {"btnNeutral", "UIDialogUserEdit/ok", "btnReplay", "BtnYear"})
      if (driver.Find(button)) {
        driver.Tap(button);
        break;
      }
  }
}
}  // namespace

// Follows one heir through the windows, from the last page over the title and the list of records
// to the first pages of the next life. Only then are the rules checked: name, talent, sword,
// family and the variables of the story.
TEST(Inherit, AChildSetsOutWithWhatItWasGiven) {
  Driver driver;
  BeginLifeAtHome(driver);
  GoOn(driver);
  const Ref<Role> heir = AddHeir();
  const std::string parent = Game().PlayerName(), child = heir->DisplayName();
  ThingSystem::active->AddData(C::Table("thing", "1020")->Copy());
  // Its row exists only in this life's data and not in the tables, so the row has to travel with
  // the heir who carries the thing.
  heir->AddThing(ThingSystem::active->AddData(C::Table("thing", "1020")->Copy()), 1);  // made up in this life
  GameEventSystem::active->SetVar("road", 3);
  driver.Step(1);
  GoOn(driver);
  Game().GameOver("age");
  driver.Step(1);
  EXPECT_TRUE(driver.Shows(C::Format(28081, {child})));
  driver.Tap("btnHome");
  driver.Tap("start");
  EXPECT_TRUE(driver.Shows(child));
  EXPECT_TRUE(driver.Shows(C::Format(28003, {2})));
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(2);
  EXPECT_TRUE(driver.Shows(C::Format(28000, {child})));
  EXPECT_TRUE(driver.Shows(Thing::GetShowName(kSword)));
  GoOn(driver);
  driver.Step(2);
  driver.Tap("UIDialogUserEdit/ok");
  driver.Step(1);
  GoOn(driver);

  EXPECT_EQ(Game().PlayerName(), child);
  EXPECT_EQ(App::Data()->UserName(), child);
  EXPECT_TRUE(driver.Shows(C::Format(3581, {2})));
  EXPECT_TRUE(Game().player->FindThingByTid(kTalent));
  EXPECT_TRUE(Game().player->FindThingByTid(kSword));
  auto story = GameEventSystem::active.Get();
  EXPECT_EQ(story->GetVarString("kin"), parent);
  // Three numbers in one string: "heir" is 1, "pre" is 3, the road of the parent, and "road" is 1
  // for the child. The old road has moved over and isn't kept as the child's own.
  EXPECT_EQ(story->GetVarString("heir") + story->GetVarString("pre") + story->GetVarString("road"), "131");
  // Grown up, so that youth can't be the reason for the refusals below. What is left is that
  // kOther is now a parent.
  Game().player->SetAge(30);
  EXPECT_FALSE(RelationSystem::MayLove(GameUtil::PlayerId, kOther));
  EXPECT_FALSE(
      Game().player->AskRelationRefusal(RoleFeel::Lover, {}, RoleSystem::active->GetRole(kOther).Get()).empty());
}

// The last page says so while remembrances can still be had, also when the program was left there.
TEST(Inherit, WhatTakesARemembranceStaysBehind) {
  TestFolder data;
  // Both drivers work on the same folder. The first ends with the inner block, so the second finds
  // only what was stored.
  std::string child;
  {
    Driver driver({.data = data.path});
    BeginLifeAtHome(driver);
    GoOn(driver);
    Ref<Role> heir = AddHeir();
    child = heir->DisplayName();
    Game().player->SetMoney(5000);
    Game().player->GiveGifts({Make<ThingGetEntry>(Counter::Money, 5000)}, heir.Get(), -1);
    driver.Step(1);
    GoOn(driver);
    Game().GameOver("age");
    driver.Step(1);
  }
  Driver driver({.data = data.path});
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(2);
  EXPECT_TRUE(driver.Shows(C::Format(25231, {child, C::Format(22005, {5000})})));
  // Sword and money were both given, but AddHeir made the player own 201, which covers the sword.
  // Only the money stays behind.
  EXPECT_EQ(Line().StaysBehind().size(), 1u) << "there is a remembrance for a sword";
  Line().SetSoulValue(100);
  Line().Buy(Line().GetSoul("202"));
  driver.Expect(C::Text(25232));  // a coat that nobody has
  driver.Key("Enter");            // which begins at "Not now"
  EXPECT_FALSE(Line().GetSoul("202")->Owned());
  EXPECT_EQ(Line().BuyRefusal(*Line().GetSoul("210")), "");
  Line().GetSoul("210")->SetOwned(true);
  // With 210 owned 300 of the 5000 come along, and the page changes its number at once.
  EXPECT_TRUE(driver.Shows(C::Format(22005, {4700})));
}

TEST(Inherit, AnHeirHasTheFamilyOfBothParents) {
  Driver driver;
  BeginLife(driver);
  // Old enough for love, so only kinship can speak against it.
  Game().player->SetAge(30);
  struct Case {
    std::string forebear, other;
    bool related;
  };
  for (auto& c : {Case{"100028", "100005", true},  // the father's father
                  {"100028", "100117", true},      // his uncle
                  {"100005", "100028", true},      // a half-brother
                  {"100016", "100095", true},      // the mother's brother
                  {"100016", "100005", false}})
    for (Ids* ids : {&Line().family.parents, &Line().family.grandparents}) {
      *ids = {c.forebear};
      EXPECT_EQ(RelationSystem::LoveRefusal(GameUtil::PlayerId, c.other), c.related ? C::Text(23060) : "") << c.other;
      ids->clear();
    }
}

// The stories of a road are known then, so it isn't offered again.
TEST(Inherit, AStrangerTakesAnotherRoad) {
  Driver driver;
  BeginLifeAtHome(driver);
  GoOn(driver);
  // The road that must not come again. Among the choices at the end, the text 123110 has to be
  // there and 123120 has to be missing.
  GameEventSystem::active->SetVar("road", 2);
  const std::string before = Game().PlayerName(), home = Game().PlaceId();
  Game().GameOver("age");
  driver.Step(1);
  GoOn(driver);
  driver.Tap("btnReplay");
  driver.Step(2);
  EXPECT_NE(Game().PlaceId(), home);
  // Ten rounds at most until the choice appears. The ASSERT after the loop says so if it never
  // did.
  for (int i = 0; i < 10 && !driver.Find("UIEventChoice"); ++i) {
    for (auto button : {"btnNeutral", "UIDialogUserEdit/ok", "BtnYear"})
      if (driver.Find(button)) {
        driver.Tap(button);
        break;
      }
    driver.Step(1);
  }
  ASSERT_TRUE(driver.Find("UIEventChoice"));
  EXPECT_TRUE(driver.Shows(C::Text(123110)));
  EXPECT_FALSE(driver.Shows(C::Text(123120)));
  EXPECT_NE(EventLog::Text().find(before), std::string::npos) << "somebody tells them who went before";
}

TEST(Inherit, OldNewsOnlyFillsAYear) {
  Driver driver;
  BeginLifeAtHome(driver);
  GoOn(driver);
  // The news told in each life, oldest first. A life is added only after it was compared, so it
  // never meets itself.
  std::vector<Ids> lives;
  for (int life = 0; life < 3; ++life) {
    for (int year = 0; year < 12; ++year) {
      Game().NextRound(Game().PlaceId());
      // Every question gets its first answer, so that nothing open holds up the next year.
      EventLog::AnswerAll([](auto&) { return 0; });
    }
    const Ids told = GameEventSystem::active->NewsTold();
    EXPECT_GT(told.size(), 11u);
    for (size_t before = 1; before <= lives.size(); ++before) {
      const auto known = [&](auto& line) { return Contains(lives[lives.size() - before], line); };
      // `before` counts backwards: 1 is the life just before, of which two lines at most may
      // return. From older lives a third may, so 5 out of 15.
      EXPECT_LE(std::ranges::count_if(told, known), before == 1 ? 2 : std::ssize(told) / 3);
    }
    lives.push_back(told);
    AddHeir();
    Game().GameOver("age");
    driver.Step(1);
    GoOn(driver);
    driver.Tap("btnReplay");
    driver.Step(2);
  }
}

TEST(Inherit, EveryGenerationHearsOfItsParent) {
  Driver driver;
  BeginLife(driver);
  auto story = GameEventSystem::active;
  story->SetVar("heir", 1);
  // Whatever road the heir is on, at least ten events that begin with "v.heir" must be possible
  // under the variables set here.
  for (int road : {1, 2, 3}) {
    story->SetVar("road", road);
    const auto rows = C::Rows("event");
    EXPECT_GT(std::ranges::count_if(rows,
                                    [&](auto& row) {
                                      // The text is tested first, so events are created only for
                                      // rows that speak of an heir and not for the whole table.
                                      return row->Text("cond").starts_with("v.heir") &&
                                             story->CreateEvent(row->Text("id"))->CheckConditions();
                                    }),
              9);
  }
}

TEST(Inherit, WhatIsBoughtIsKeptTogetherWithItsPrice) {
  constexpr const char *kLunch = "301", *kEggs = "3303";
  TestFolder data;
  // The first pass buys, the second opens the same folder and looks. Nobody calls SaveCurrent in
  // between, so buying has to store both sides by itself: 5 less 1 leaves 4, and the ten eggs are
  // there.
  for (const bool bought : {false, true}) {
    Driver driver({.data = data.path});
    if (bought) {
      driver.Tap("start");
      driver.Tap("UIRecord/viewport/content/0/ok");
      driver.Step(2);
      EXPECT_EQ(Line().SoulValue(), 4);
      EXPECT_EQ(Game().player->CountOf(kEggs), 10);
    } else {
      BeginLife(driver);
      Line().SetSoulValue(5);
      Line().Buy(Line().GetSoul(kLunch));
      driver.Step(1);
    }
  }
}

// What is written down for the child says nothing of the life that has just ended.
TEST(Inherit, LoveOutlastsTheLastPage) {
  Driver driver;
  BeginLifeAtHome(driver);
  AddHeir();
  Game().player->SetAge(30);
  Relate(GameUtil::PlayerId, kOther, RoleFeel::Lover);
  const std::string before = "100003";  // whom the player has a child with
  // A second child by somebody else, so that a parent of the player's children counts as courted
  // even where no love is noted.
  Relate(before, AddChild()->tid, RoleFeel::RelativeAndParent);
  Line().family.parents = {"100016"};
  Line().family.grandparents = {"100005"};
  Game().GameOver("age");
  driver.Step(1);
  // The order goes back through the generations: the child's other parent, then the player's
  // parents, then the grandparents.
  EXPECT_EQ(Line().family.Forebears(), (Ids{kOther, "100016", "100005"})) << "the line forgets nobody";
  ASSERT_TRUE(Contains(Line().family.courted, kOther));
  ASSERT_TRUE(Contains(Line().family.courted, before));
  // kOther is now among the forebears, but those of the child. On the last page the player is
  // still the one who lived, and their love must not turn into kinship.
  EXPECT_TRUE(RelationSystem::MayLove(GameUtil::PlayerId, kOther));
}

TEST(Inherit, WhoeverLeavesInsteadOfSayingWhoTheyAreIsAskedAgain) {
  TestFolder data;
  {
    Driver driver({.data = data.path});
    BeginLifeAtHome(driver);
    GoOn(driver);
    Game().GameOver("age");
    driver.Step(1);
    driver.Tap("btnReplay");
    driver.Step(2);
    ASSERT_TRUE(driver.Find("UIDialogUserEdit"));
    // Saved while the question is still open, which is the state the next driver has to cope with.
    Game().SaveCurrent();
  }
  // The first return asks again, gets its answer and saves. The second must not ask any more.
  for (bool asked : {true, false}) {
    Driver driver({.data = data.path});
    driver.Tap("start");
    driver.Tap("UIRecord/viewport/content/0/ok");
    driver.Step(2);
    EXPECT_EQ(driver.Find("UIDialogUserEdit") != nullptr, asked);
    if (asked) driver.Tap("UIDialogUserEdit/ok");
    Game().SaveCurrent();
  }
}

// The disk holds one of these states whenever the program is killed.
TEST(Inherit, WhoeverIsInterruptedLosesNothingAndGetsNothingTwice) {
  TestFolder data;
  // Each folder is held by pointer, so it stays in place while the list grows and lasts until the
  // test ends.
  std::vector<std::unique_ptr<TestFolder>> states;
  std::string child;
  int mentions = 0;
  {
    Driver driver({.data = data.path});
    // Copies the data as it lies on the disk at this moment, without telling the program or saving
    // first.
    const auto leave = [&] {
      states.push_back(std::make_unique<TestFolder>());
      std::filesystem::copy(data.path, states.back()->path, std::filesystem::copy_options::recursive);
    };
    BeginLifeAtHome(driver);
    GoOn(driver);
    child = AddHeir()->DisplayName();
    Line().family.bonusMoney = 77;
    driver.Step(1);
    GoOn(driver);
    LogSystem::active->time = 4000;  // long enough to be talked of
    Game().GameOver("age");
    mentions = Line().SoulValue();
    // Three moments are kept: right after the end of the life, before another step has passed;
    // back at the title; and in the next life.
    leave();
    driver.Step(1);
    driver.Tap("btnHome");
    leave();
    LiveOn(driver);
    leave();
  }
  EXPECT_GT(mentions, 0);
  // Every state has to lead to the same result: one generation further, the same mentions, the 77
  // no longer waiting, and talent and sword there just once.
  for (auto& state : states) {
    Driver driver({.data = state->path});
    LiveOn(driver);
    EXPECT_EQ(Game().PlayerName(), child);
    EXPECT_EQ(Line().Week(), 1);
    EXPECT_EQ(Line().SoulValue(), mentions);
    EXPECT_EQ(Line().family.bonusMoney, 0);
    EXPECT_EQ(Game().player->CountOf(kTalent), 1);
    EXPECT_EQ(Game().player->GetThingsByTid(kSword).size(), 1u);
    EXPECT_TRUE(Line().GetSoul("201")->Owned());
  }
}

TEST(Inherit, AnHeirWhoCannotBeReadIsKeptAsideAndAStrangerSetsOut) {
  TestFolder data;
  // The record can be read, but the id 98000 belongs to nobody. The fourth week it speaks of must
  // not go on without an heir.
  const std::string heir = R"({"version":1,"week":4,"baby":{"id":"98000"}})";
  EncryptedPrefs::SetString("inherit0", "");
  Driver driver;
  EncryptedPrefs::SetString("inherit0", heir);
  // The message has to be announced to both: one call expects it for the test, the other lets the
  // driver pass it.
  Expected::Error("nobody is left of who was to carry on");
  driver.Allow("nobody is left of who was to carry on");
  BeginLife(driver);
  EXPECT_EQ(Line().Week(), 0);
  // Only the part about the child is put aside, letter for letter as it was, so nothing of it is
  // lost.
  EXPECT_EQ(EncryptedPrefs::GetString("inherit0_aside"), R"({"id":"98000"})");
  driver.Step(1);
  EXPECT_TRUE(driver.Shows(C::Text(28004)));
}

TEST(Inherit, WhatAModHasMadeWaitsUntilItIsBack) {
  Driver driver;
  BeginLifeAtHome(driver);
  GoOn(driver);
  const std::string child = AddHeir()->DisplayName();
  Game().GameOver("age");
  // The child was written down when the life ended and is read when the next one begins. Only in
  // between can its things be changed like this.
  auto things = Line().family.child->Object("role")->Object("things");
  things->Set("mod", Make<JsonObject>({{"tid", "78888001"}, {"count", 1}}));
  driver.Step(1);
  driver.Tap("btnReplay");
  driver.Step(1);
  EXPECT_EQ(Game().PlayerName(), child);
  // No table has the tid 78888001, so the thing can't be given to the player. The child sets out
  // all the same, and the backup keeps the entry.
  EXPECT_TRUE(Line().family.backup->Object("role")->Object("things")->Has("mod"));
}

TEST(Inherit, OnlyThePlayersOwnFamilyIsDeletedWithALife) {
  Driver driver;
  // Two slots with different weeks, 5 and 6. After slot 0 is deleted the first reads 0, and the 6
  // shows that its neighbour wasn't touched.
  for (int slot : {0, 1}) {
    Family family = Family::Of(slot);
    family.week = slot + 5;
    family.Store();
  }
  EXPECT_TRUE(GameSmall::DeleteLife(0));
  EXPECT_EQ(Family::Of(0).week, 0);
  EXPECT_EQ(Family::Of(1).week, 6);
}

TEST(Inherit, TalentsThatTheLineHasMetComeBackMoreEasily) {
  Driver driver;
  BeginLife(driver);
  Line().SetTalent("8026", 2, 0.5f);
  EXPECT_EQ(Line().GetTalentLevel("8026"), 2);
  EXPECT_FLOAT_EQ(Line().GetTalentProg("8026"), 0.5f);
  // `level` goes in as the level that was found and comes out as the one that is given, here
  // raised from 1 to the 2 that the line had reached.
  int level = 1;
  EXPECT_TRUE(Line().CanGetTalent("8026", level));
  EXPECT_EQ(level, 2);
  Line().SetTalent("8026", 2, 1);  // learned through: the next level comes with any
  level = 1;
  EXPECT_TRUE(Line().CanGetTalent("8026", level));
  EXPECT_EQ(level, 3);
  // Getting a talent at level 5 leaves the line at 4, one below. A failed try then adds a fifth to
  // the progress.
  Line().GotTalent("8027", 5);
  EXPECT_EQ(Line().GetTalentLevel("8027"), 4);
  Line().GotTalentFail("8027", 1);
  EXPECT_FLOAT_EQ(Line().GetTalentProg("8027"), 0.2f);
  // Nobody of the line has met this one, so there is nothing to bring back.
  EXPECT_FALSE(Line().CanGetTalent("8028", level));
}

TEST(Inherit, RemembrancesAreBoughtWithMentionsAndPutDownAgain) {
  TestFolder data;
  {
    Driver driver({.data = data.path});
    BeginLifeAtHome(driver);
    GoOn(driver);
    Line().SetSoulValue(10);
    const int attack = Game().player->GetInt("atk");
    GameUtil::OpenSoul();
    driver.Step(1);
    EXPECT_FALSE(driver.Find("UISoul/list/1/use"));  // the second of a row needs the first
    driver.Tap("UISoul/list/0/use");
    // The first entry costs 3, so 7 of the 10 are left.
    EXPECT_EQ(Line().SoulValue(), 7);
    EXPECT_TRUE(Line().GetSoul("101")->Owned());
    EXPECT_EQ(Game().player->GetInt("atk"), attack);  // the next life has it
    Game().SaveCurrent();
  }
  Driver driver({.data = data.path});
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(2);
  EXPECT_EQ(Line().SoulValue(), 7);
  // The total counts what was spent as well: 7 in hand and 3 paid.
  EXPECT_EQ(Line().SoulTotal(), 10);
  GameUtil::OpenSoul();
  driver.Step(1);
  driver.Tap("reset");
  driver.Tap("btnPositive");
  EXPECT_FALSE(Line().GetSoul("101")->Owned());
  // Putting it down takes the entry away, but the 3 aren't back in hand at this point.
  EXPECT_EQ(Line().SoulValue(), 7);
}

TEST(Inherit, AChildIsNamedAndMayCarryOn) {
  Driver driver;
  BeginLifeAtHome(driver);
  GoOn(driver);
  Ref<Role> first = AddChild(), second = AddChild();
  second->AddThing(kTalent, 1);
  // The first child is marked beforehand, because there can be one heir only: marking the second
  // in the window has to take the mark from the first.
  RelationSystem::active->SetChildInherit(GameUtil::PlayerId, first->tid, true);
  GameUtil::ShowWindow("UIDialogAppoint", second->tid);
  driver.Step(1);
  driver.Tap("BtnChild");
  driver.Step(1);
  driver.Tap("OnBtnInherit");
  EXPECT_FALSE(RelationSystem::active->IsChildInherit(GameUtil::PlayerId, first->tid));
  EXPECT_TRUE(RelationSystem::active->IsChildInherit(GameUtil::PlayerId, second->tid));
  driver.Tap("OnBtnSetName");
  driver.Step(0.5);
  driver.Type("Wren");
  driver.Tap("UIDialogInput/btnNeutral");
  EXPECT_EQ(second->DisplayName(), "Wren");
  driver.Step(1);
}

TEST(Records, TellOfTheBestLifeAndLeadOn) {
  Driver driver;
  BeginLifeAtHome(driver);
  GoOn(driver);
  Game().player->SetAge(31);
  Line().SetSoulValue(3);
  Game().GameOver("age");
  driver.Step(1);
  // Remembered before the next life begins, since PlayerName belongs to whoever is living. The
  // records have to show the old one.
  const std::string name = Game().PlayerName();
  driver.Tap("btnReplay");
  driver.Step(2);
  driver.Tap("UIDialogUserEdit/ok");
  GoOn(driver);
  driver.Tap("\"册子\"");
  driver.Step(1);
  EXPECT_TRUE(driver.Shows(name));
  driver.Tap("btnSet");
  driver.Step(1);
  driver.Tap("toggleBattle");
  EXPECT_FALSE(App::Data()->ShowBattle());
  // The field takes percent and the setting is a ratio: 150 is held at 100, which is stored as 1.
  driver.Fill("inputAutoCureHpRatio", "150");
  driver.Key("Enter");
  driver.Tap("UIDialogSet/ok");
  EXPECT_EQ(App::Data()->AutoCureHpRatio(), 1);
}
