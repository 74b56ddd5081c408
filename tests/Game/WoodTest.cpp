// The wood, walked by taps.
#include <gtest/gtest.h>

#include <filesystem>
#include <fstream>

#include "AssetFolders.h"
#include "Engine/Platform/Assets.h"
#include "Engine/UI/Text.h"
#include "Engine/World/CameraFollow.h"
#include "Framework/App/App.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/Utility/ScreenFollowWorld.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapObject.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Map/HudMgr.h"
#include "tests/Expected.h"
#include "tests/Game/GrownLife.h"
#include "tests/TestFolder.h"

namespace {
// Rows of the table map_obj, which a figure names as its templateType.
constexpr int kLost = 11, kKeyHolder = 31, kCoppers = 54;

struct Figure {
  int row;
  MapCell at;
};

// A floor as it is saved; the first row of the drawing is y = 0, and the player stands on ">".
Ref<JsonObject> Drawn(const std::vector<std::string>& rows, const std::vector<Figure>& figures) {
  auto cells = Make<JsonArray>();
  auto objects = Make<JsonObject>();
  // The player is added while the drawing is read and so gets 100, the playerId below. Figures
  // follow from 101 in the order given. A drawing needs exactly one ">", or these numbers shift.
  int number = 100;
  auto add = [&](int row, MapCell at) {
    objects->Set(std::to_string(number++),
                 Make<JsonObject>({{"templateType", row},
                                   {"tid", row == Map::PlayerTemplate ? GameUtil::PlayerId : ""},
                                   {"pos", Make<JsonObject>({{"x", at.x}, {"y", at.y}})},
                                   {"face", 1}}));
  };
  // A tile's number is its place in this text: "." is 1, "#" is 3, "<" is 6 and ">" is 7. Any
  // other character isn't found and ends up as -1.
  constexpr std::string_view tiles = " .=#-+<>";
  for (size_t y = 0; y < rows.size(); ++y)
    for (size_t x = 0; x < rows[y].size(); ++x) {
      cells->Add(static_cast<int>(tiles.find(rows[y][x])));
      if (rows[y][x] == '>') add(Map::PlayerTemplate, {static_cast<int>(x), static_cast<int>(y)});
    }
  for (const Figure& figure : figures) add(figure.row, figure.at);
  // The width is that of the first row, so all rows must be equally long, or the cells no longer
  // match width times height.
  auto dungeon = Make<JsonObject>({{"width", rows[0].size()}, {"height", rows.size()}, {"tiles", cells}});
  // objectId is the next free number, one past the last figure.
  return Make<JsonObject>({{"id", "1"},
                           {"visible", 0},
                           {"dungeon", dungeon},
                           {"objectId", number},
                           {"playerId", "100"},
                           {"objects", objects}});
}

// 10 × 4 cells with a closed rim. The player starts at (1, 1), a tree stands at (4, 2) and the way
// on is at (8, 2).
const std::vector<std::string> kClearing{"##########", "#>.......#", "#...#...<#", "##########"};

// Hides the story window so that the taps that follow reach what lies beneath.
void Begin(Driver& driver) {
  BeginLife(driver);
  App::UI()->Hide("UIStory");
  driver.Step(0.5);
}

struct WoodTest : GrownLife {
  WoodTest() : GrownLife(5000) { driver.Step(1); }
  static MapSystem& Wood() { return *MapSystem::active; }
  // Needs a current map, since the pointer is followed unchecked. Tests that expect none ask
  // Wood().CurrentMap() instead.
  static Map& Floor() { return *Wood().CurrentMap(); }
  static bool Shows(const char* window) { return App::UI()->IsShowing(window); }
  // Hands the drawing over as a floor left earlier, under "back", and lets ShowMap fetch it by its
  // id. The id has to be "1", as Drawn writes it, or another floor would be shown.
  void Enter(const Ref<JsonObject>& floor) {
    Wood().Deserialize("", Make<JsonObject>({{"back", floor}}));
    Wood().ShowMap("1", false);
    driver.Step(0.5);
  }
  void Close(const char* window) {
    // A failed ASSERT leaves this function only, and the test itself goes on.
    ASSERT_TRUE(Shows(window));
    App::UI()->Hide(window);
    driver.Step(0.5);
  }
};
}  // namespace

TEST_F(WoodTest, AWalkPaysForItsStepsAndMeetsWhatLiesInItsWay) {
  Enter(Drawn(kClearing, {{kCoppers, {4, 1}}, {kKeyHolder, {7, 1}}}));
  const int64_t mind = Me().TeamMind();
  const int money = Me().Money(), sp = Me().Sp();
  // The tap asks for (6, 1), but something lies on the way at (4, 1). From (1, 1) that makes three
  // steps, each for one mind and one sp.
  driver.Tap("6,1");
  driver.Step(2);
  EXPECT_EQ(Floor().player->pos, (MapCell{4, 1}));  // the coppers end the walk
  EXPECT_GT(Me().Money(), money);
  EXPECT_EQ(Me().TeamMind(), mind - 3);
  EXPECT_EQ(Me().Sp(), sp - 3);
  EXPECT_EQ(Floor().GetCellType(4, 1), Map::CellType::Role);  // the player alone
  ReadOn();

  // Up to somebody, whose window opens; two presses at once are two steps, one after the other.
  const std::string name = Floor().ObjectAt(7, 1)->ShownName();
  driver.Tap(name);
  driver.Step(2);
  // The figure's own cell is taken, so the walk ends beside it.
  EXPECT_EQ(Floor().player->pos, (MapCell{6, 1}));
  EXPECT_TRUE(driver.Find("UIDialogAppoint/BtnTalk"));
  for (auto* forLonger : {"BtnTies", "BtnTeam"}) EXPECT_FALSE(driver.Find(forLonger)) << forLonger;
  Close("UIDialogAppoint");
  // Both taps come before any time passes. If the second replaced the first, the player would end
  // at (5, 1).
  driver.Tap("steps/left");
  driver.Tap("steps/left");
  driver.Step(1);
  EXPECT_EQ(Floor().player->pos, (MapCell{4, 1}));
  driver.Tap("4,2");  // a tree
  driver.Step(1);
  EXPECT_EQ(Floor().player->pos, (MapCell{4, 1}));

  // Whoever can't pay stays, and nothing is taken.
  Me().SetMind(0);
  driver.Tap("steps/left");
  driver.Step(1);
  EXPECT_EQ(Floor().player->pos, (MapCell{4, 1}));
  EXPECT_EQ(Me().TeamMind(), 0);

  // The rest of the year is spent at home, where medicine is bought.
  Me().SetMoney(3000);
  // Health has to be below full first, or the check after the button would prove nothing.
  Me().SetHp(Me().HpMax() * 3 / 10);
  driver.Tap("btnPositive");
  driver.Step(1);
  EXPECT_EQ(Me().Hp(), Me().HpMax());
}

TEST_F(WoodTest, NobodyWalksOffAFloorWithoutARim) {
  Enter(Drawn({".. <", ".>..", "...."}, {}));
  // The first step leads from (1, 1) to the edge at (0, 1). The other two would leave the floor
  // and must do nothing.
  for (int i = 0; i < 3; ++i) {
    driver.Tap("steps/left");
    driver.Step(0.5);
  }
  EXPECT_EQ(Floor().player->pos, (MapCell{0, 1}));
  std::vector<MapCell> way;
  // From (0, 1) the straight way has 4 steps but crosses ">" at (1, 1). The way found goes down,
  // along the bottom row and up again, 6 cells with the goal counted and the start left out.
  EXPECT_TRUE(Floor().FindWay({3, 0}, way));
  EXPECT_EQ(way.size(), 6u);                   // around the stairs
  EXPECT_FALSE(Floor().FindWay({2, 0}, way));  // where nothing is
}

TEST_F(WoodTest, AFightSaysWhatItTakesAndLeadsBackToThePath) {
  Enter(Drawn(kClearing, {{kLost, {2, 1}}}));
  const std::string name = Floor().ObjectAt(2, 1)->ShownName();
  Ref<Role> strong = RoleSystem::active->GetRole(Floor().ObjectAt(2, 1)->Uid());
  // Makes the opponent strong enough for a price far beyond that of a usual fight.
  strong->AddPowerPoints(9000000, PropSource::Thing, 0);
  const int64_t price = strong->Power();
  const std::string named = GameUtil::BigNumText(price);
  // Each try sets the effort anew, so a second one doesn't depend on what the first left behind.
  auto fight = [&](int64_t effort) {
    Me().SetMind(effort);
    driver.Tap(name);
    driver.Expect(C::Format(24006, {named}));
    driver.Tap("UIDialogAppoint/btnPositive");
  };
  // Having exactly the price is not enough. The game asks first, and saying no costs nothing.
  fight(price);
  driver.Expect(C::Format(29041, {named, named}));
  driver.Tap("btnNegative");
  EXPECT_EQ(Me().TeamMind(), price);

  // One more than the price goes through without the question, and that one is left.
  fight(price + 1);
  // Waits up to 2 seconds in small steps, since the battle doesn't open at once.
  for (int i = 0; i < 20 && !Shows("UIBattle"); ++i) driver.Step(0.1);
  EXPECT_EQ(Me().TeamMind(), 1);
  driver.Tap("BtnSkip");
  driver.Step(1);
  ASSERT_TRUE(Shows("UIBattleEnd"));
  EXPECT_TRUE(driver.Find("UIBattleEnd/BtnMend"));
  EXPECT_FALSE(driver.Find("UIBattleEnd/BtnSkills"));  // they are at home
}

TEST_F(WoodTest, TheWayOnTakesAKeyAndLeadsToTheNextFloor) {
  Enter(Drawn(kClearing, {{kKeyHolder, {3, 1}}, {kLost, {5, 2}}}));
  EXPECT_EQ(Floor().EnemyCount(), 2);
  Ref<Role> holder = RoleSystem::active->GetRole(Floor().ObjectAt(3, 1)->Uid());
  // Read now, because the figure is gone with its floor when the id is needed at the end.
  const std::string lost = Floor().ObjectAt(5, 2)->tid;
  EXPECT_GE(holder->ConfigRow()->Int("age"), 18);

  Wood().OnFightResult(1, holder.Get());  // lost: they stay
  EXPECT_EQ(Floor().EnemyCount(), 2);
  // 0 is a victory: the figure leaves the floor and the data of its role is dropped with it.
  Wood().OnFightResult(0, holder.Get());
  driver.Step(0.1);
  EXPECT_EQ(Floor().EnemyCount(), 1);
  EXPECT_FALSE(RoleSystem::active->HasRoleData(holder->tid));

  driver.Tap("Way on");
  driver.Step(3);
  // The walk ends on the way on at (8, 2), but without a key the floor stays the same.
  EXPECT_EQ(Floor().player->pos, (MapCell{8, 2}));
  EXPECT_EQ(Floor().id, "1");
  Me().AddThing(Map::KeyThingId, 2);
  // The exit is tried on arriving, so the player has to step off and on again once there are keys.
  driver.Tap("steps/left");
  driver.Step(1);
  driver.Tap("steps/right");
  driver.Step(2);
  EXPECT_EQ(Floor().id, "2");
  EXPECT_TRUE(Shows("UIMap"));
  // Both keys are gone, though one would have opened the way.
  EXPECT_EQ(Me().CountOf(Map::KeyThingId), 0);
  EXPECT_EQ(Wood().MapPractise(), 2);
  EXPECT_FALSE(RoleSystem::active->HasRoleData(lost));  // nobody ever met them, and they are gone all the same
}

TEST_F(WoodTest, AFloorThatIsLeftWaits) {
  Enter(Drawn(kClearing, {{kLost, {7, 1}}}));
  const std::string who = Floor().ObjectAt(7, 1)->tid;
  driver.Tap("3,1");
  driver.Step(1);
  const int64_t mind = Me().TeamMind();
  driver.Tap("CmdExit");
  driver.Tap("btnPositive");
  driver.Step(0.5);
  EXPECT_TRUE(Shows("UIGame"));
  EXPECT_FALSE(Shows("UIMap"));
  EXPECT_FALSE(Wood().MapShowing());
  // Leaving costs 2 here, as many as the steps back from (3, 1) to (1, 1), and that is where the
  // player stands on return.
  EXPECT_EQ(Me().TeamMind(), mind - 2);
  // The people of a floor that waits must keep their data, or it couldn't show the same ones
  // again.
  ASSERT_TRUE(RoleSystem::active->HasRoleData(who));

  Wood().ShowMap("1", false);
  driver.Step(0.5);
  EXPECT_EQ(Floor().ObjectAt(7, 1)->tid, who);
  EXPECT_EQ(Floor().player->pos, (MapCell{1, 1}));

  // A life that stops without ending leaves no window of the wood behind.
  GameUtil::CurGame()->RestartGame();
  driver.Step(1);
  EXPECT_FALSE(Shows("UIMap"));
  EXPECT_FALSE(Wood().CurrentMap());
}

// What opens each kind of floor: nothing held and somebody there, a key, nobody left, both.
TEST_F(WoodTest, EachFloorHasItsOwnWayOut) {
  using Rule = Map::ExitRule;
  Enter(Drawn(kClearing, {{kLost, {7, 1}}}));
  // One digit for each rule, in the order of the list: None, Key, Kill, KeyOrKill, KeyAndKill.
  auto open = [] {
    std::string rules;
    for (Rule rule : {Rule::None, Rule::Key, Rule::Kill, Rule::KeyOrKill, Rule::KeyAndKill})
      rules += Floor().CheckExit(rule) ? '1' : '0';
    return rules;
  };
  EXPECT_EQ(open(), "00000");
  Me().AddThing(Map::KeyThingId, 1);
  // With a key and an enemy left, Key and KeyOrKill open. Once nobody is left all but None do, and
  // without the key only Kill and KeyOrKill remain.
  EXPECT_EQ(open(), "01010");
  Floor().RemoveObject(Floor().ObjectAt(7, 1)->id);
  EXPECT_EQ(open(), "01111");
  Me().RemoveThing(Map::KeyThingId, 1);
  EXPECT_EQ(open(), "00110");
}

TEST_F(WoodTest, EverySpotHasItsStory) {
  for (int floor = 1; floor <= MapSystem::pracMax; ++floor) {
    SCOPED_TRACE(floor);
    // Row 61 is tried in the first pass, 62 in the second and so on, always on floor "1".
    Enter(Drawn(kClearing, {{60 + floor, {3, 1}}}));
    driver.Tap("3,1");
    driver.Step(1.5);
    ASSERT_TRUE(Shows("UIEventChoice"));
    // Odd rows are declined and even ones accepted; either way the spot must be used up.
    driver.Tap(floor % 2 ? "UIEventChoice/btnNegative" : "UIEventChoice/btnPositive");
    driver.Step(1);
    ReadOn();
    // 101 is the number Drawn gives to the first figure.
    EXPECT_FALSE(Floor().GetObject("101"));
    // Closes the floor so that the next Enter starts from its own drawing.
    Wood().CloseMap(&Floor());
    driver.Step(0.2);
  }
}

TEST_F(WoodTest, PeopleAreAsStrongAsTheirFloor) {
  std::vector<Figure> people;
  // Seven people on four floors give 28 rolls. Drawn leaves their tid empty, so each role is made
  // on entering.
  for (int x = 2; x < 9; ++x) people.push_back({kLost, {x, 1}});
  for (int times = 0; times < 4; ++times) {
    Enter(Drawn(kClearing, people));
    for (auto& one : people) {
      Role& who = *RoleSystem::active->GetRole(Floor().ObjectAt(one.at.x, one.at.y)->Uid());
      // Power may scatter by 25 around 300, but no base property may fall below zero to make up
      // the sum.
      EXPECT_NEAR(who.Power(), 300, 25);
      for (const Name& key : BaseBattleObject::BaseKeys) EXPECT_GE(who.GetInt(key), 0);
    }
    Wood().CloseMap(&Floor());
    driver.Step(0.2);
  }
}

// Names, numbers and bars hang over the figures. What floats away is gone after a moment.
TEST_F(WoodTest, NumbersAndBarsFollowTheFigures) {
  Enter(Drawn(kClearing, {{kLost, {3, 1}}, {kLost, {4, 1}}}));
  auto hud = dynamic_cast<HudMgr*>(IMapHud::active.Get());
  auto figure = Floor().ObjectAt(3, 1);
  // Refs to objects of the scene turn empty once the object is destroyed, which the check further
  // down relies on.
  Ref<SceneObject> number = hud->AddNum(*figure, 250, 1)->Owner();
  auto bar = hud->AddBloodBar(*figure);
  bar->SetValue(0.25f);
  EXPECT_EQ(bar->Value(), 0.25f);
  EXPECT_NEAR(bar->Owner()->WorldPosition().x, number->WorldPosition().x, 0.1f);
  EXPECT_TRUE(driver.Shows("250"));
  Ref<SceneObject> name = hud->AddName(*figure->Owner(), {}, "One name", 0),
                   another = hud->AddName(*figure->Owner(), {}, "another", 0);
  // Long enough for the number to float away, while the names stay.
  driver.Step(1.5);
  auto neighbour = Floor().ObjectAt(4, 1);
  Ref<SceneObject> beside = hud->AddName(*neighbour->Owner(), {}, "somebody with a longer name", 0);
  // Returns the offset itself and not a copy, so assigning to it moves everything that hangs over
  // the figure.
  auto offset = [&](MapObject& of) -> Vec3& {
    return hud->GetTargetHud(*of.Owner(), {}, 1)->Get<ScreenFollowWorld>()->offset;
  };
  for (float south = 0; south < 40; south += 0.037f) {  // also far off the screen
    offset(*figure) = {0, -south};
    // The neighbour moves slightly faster, so the two heights drift apart, by 0.12 at the end, and
    // the names meet at ever new distances.
    offset(*neighbour) = {0, -south * 1.003f};
    // No time passes, but the labels are placed again for the new offsets.
    driver.Step(0);
    for (auto& other : {another, beside})
      EXPECT_LT(name->WorldArea().Intersect(other->WorldArea()).height, 0.1f) << south;
  }
  EXPECT_FALSE(number);
  Floor().RemoveObject(figure->id);
  driver.Step(0.1);
  EXPECT_EQ(hud->GetHudLayer(7), hud->GetHudLayer(2));  // the next one in order
}

// Stands outside the fixture because it needs two drivers, one after the other, on the same data
// folder. The second finds only what the first has stored.
TEST(Wood, WhoeverStopsInAFightStandsOnTheSameFloorBeforeIt) {
  constexpr int kEffort = 5000;
  TestFolder data;
  std::vector<std::string> people;
  Ref<MapObject> somebody;
  // Lists every figure with cell and name, row by row, so two floors can be compared as a whole.
  // On the way it keeps the last one of group 1 as somebody to fight.
  auto look = [&] {
    std::vector<std::string> seen;
    Map& floor = *MapSystem::active->CurrentMap();
    for (int y = 0; y < floor.GetSize().y; ++y)
      for (int x = 0; x < floor.GetSize().x; ++x)
        if (auto figure = floor.ObjectAt(x, y)) {
          seen.push_back(std::to_string(x) + "," + std::to_string(y) + " " + figure->ShownName());
          if (figure->Group() == 1) somebody = figure;
        }
    return seen;
  };
  {
    Driver driver({.data = data.path});
    Begin(driver);
    // At 17 ShowMap refuses to open the wood.
    GameUtil::Player()->SetAge(18);
    MapSystem::active->ShowMap("3", false);
    driver.Step(0.5);
    people = look();
    // The record must be written after this and before the fight takes its price, since the second
    // driver expects the full effort again.
    GameUtil::Player()->SetMind(kEffort);
    MapSystem::active->CurrentMap()->Fight(somebody.Get());
    EXPECT_LT(GameUtil::Player()->TeamMind(), kEffort);
    driver.Step(1);
    ASSERT_TRUE(App::UI()->IsShowing("UIBattle"));
    // Lets go of the figure before the block ends and takes the driver with it.
    somebody = nullptr;
  }
  Driver driver({.data = data.path});
  driver.Tap("start");
  driver.Tap("UIRecord/viewport/content/0/ok");
  driver.Step(1);
  EXPECT_TRUE(App::UI()->IsShowing("UIMap"));
  EXPECT_FALSE(App::UI()->IsShowing("UIGame"));
  EXPECT_EQ(look(), people);
  // Two empty lists would be equal too, so there have to be some figures.
  EXPECT_GT(people.size(), 5u);
  EXPECT_EQ(GameUtil::Player()->TeamMind(), kEffort);
  EXPECT_EQ(CameraFollow::active->target, MapSystem::active->CurrentMap()->player->Owner());
}

TEST_F(WoodTest, AFloorOfARecordIsTheSameAgain) {
  // Number 102 is missing while objectId is 104, so numbers must be kept as stored and not counted
  // anew. "seen" has 40 digits, one for each of the 10 × 4 cells.
  const std::string stored =
      R"({"map":{"id":"1","visible":1,"dungeon":{"width":10,"height":4,"tiles":[3,3,3,3,3,3,3,3,3,3,3,7,1,1,1,1,1,1,1,3,)"
      R"(3,1,1,1,3,1,1,1,6,3,3,3,3,3,3,3,3,3,3,3]},"objectId":104,"playerId":"100","objects":{)"
      R"("100":{"templateType":1,"tid":"99998","pos":{"x":1,"y":2},"face":-1},)"
      R"("101":{"templateType":54,"tid":"5001","pos":{"x":5,"y":1},"face":1},)"
      R"("103":{"templateType":61,"tid":"","pos":{"x":2,"y":1},"face":1}},)"
      R"("param":"20001","seen":"1111111000111111100011111110001111111000"},"loop":1,"prac":12,"lp":3})";
  Wood().Deserialize(stored, nullptr);
  EXPECT_EQ(Wood().Serialize(nullptr), stored);  // before anything has been made of it
  Wood().ShowMap("1", false);
  driver.Step(0.5);
  EXPECT_EQ(Floor().player->pos, (MapCell{1, 2}));
  EXPECT_EQ(Floor().player->Face(), -1);
  EXPECT_EQ(Floor().GetCellType(5, 1), Map::CellType::Thing);
  EXPECT_EQ(Floor().GetCellType(8, 2), Map::CellType::Next);
  // Showing the floor has created its objects, and still not one character of the record may
  // differ.
  EXPECT_EQ(Wood().Serialize(nullptr), stored);
}

TEST_F(WoodTest, WhatIsNoFloorAnyMoreIsGivenUp) {
  // Takes a sound floor, spoils one thing in it and loads it as the current map, which must then
  // be none.
  auto change = [&](auto spoil) {
    auto floor = Drawn(kClearing, {{kLost, {7, 1}}});
    spoil(*floor);
    Wood().Deserialize("", Make<JsonObject>({{"map", floor}}));
    EXPECT_FALSE(Wood().CurrentMap());
    driver.Step(0.1);
  };
  for (const char* reason : {"there is no floor 99", "nobody stands on it", "a floor of 9 x 4 cells has others"}) {
    Expected::Error(reason);
    driver.Allow(reason);
  }
  change([](JsonObject& floor) { floor.Set("id", "99"); });
  change([](JsonObject& floor) { floor.Set("playerId", "999"); });
  // Nine columns by four rows make 36 cells, but 40 are stored.
  change([](JsonObject& floor) { floor.Object("dungeon")->Set("width", 9); });
}

TEST_F(WoodTest, NobodyPaysForAWoodWithoutAPathNorGoesInTooEarly) {
  const int64_t mind = Me().TeamMind();
  // One year too young: neither the direct way nor the one through the level may open a floor.
  Me().SetAge(17);
  EXPECT_FALSE(Wood().ShowMap("1", false));
  FightSystem::active->UseLevel("20001");
  EXPECT_FALSE(Wood().CurrentMap());

  Me().SetAge(20);
  // The row is shared with the game, so changes here take effect at once and have to be undone
  // below.
  auto row = C::Table("map", "1");
  const int width = row->Int("x");
  row->Set("x", 6);  // no first room
  row->Set("y", 6);
  Expected::Error("No floor 1 could be made.");
  driver.Allow("No floor 1 could be made.");
  FightSystem::active->UseLevel("20001");
  row->Set("x", width);
  row->Set("y", 14);
  EXPECT_FALSE(Wood().CurrentMap());
  EXPECT_EQ(Me().TeamMind(), mind);

  FightSystem::active->UseLevel("20001");
  driver.Step(0.5);
  EXPECT_EQ(Floor().id, "1");
  // Measured from before all the tries, so the price was taken exactly once, by the one that
  // worked.
  EXPECT_EQ(Me().TeamMind(), mind - C::Table("fight", "20001")->Int("mind"));
}

// --- What our ten floors show only late, or not at all

TEST_F(WoodTest, AfterTheTenthFloorItBeginsAnewAndIsHarder) {
  C::Table("map", "10")->Remove("next");  // a column that is left out says no more than "0"
  auto tenth = Drawn(kClearing, {});
  // Has to match the id given to ShowMap, as Drawn writes "1".
  tenth->Set("id", "10");
  Wood().Deserialize("", Make<JsonObject>({{"back", tenth}}));
  Wood().ShowMap("10", false);
  driver.Step(0.5);
  Me().AddThing(Map::KeyThingId, 1);
  driver.Tap("Way on");
  driver.Step(3);
  ReadOn();
  ReadOn();
  const auto first = C::Table("map", "1");
  EXPECT_EQ(Floor().id, "1");
  EXPECT_EQ(Wood().Loop, 1);
  // Ten floors lie behind the player, so the first floor of the second round is path 11.
  driver.Expect(C::Format(4483, {11}));
  const int harder = C::Table("map", "10")->Int("loop_power");
  EXPECT_GT(harder, 1);
  EXPECT_EQ(Floor().StepMind(), harder * first->Int("step_mind"));
  const int usual = C::Table("map_obj", std::to_string(kLost))->Int("power");
  int met = 0;
  for (int y = 0; y < Floor().GetSize().y; ++y)
    for (int x = 0; x < Floor().GetSize().x; ++x)
      if (auto who = Floor().ObjectAt(x, y); who && who->templateType == kLost) {
        ++met;
        // Strength varies from one to the next, so half of the raised value is the bound. As
        // harder is at least 2, that is never below the usual power.
        EXPECT_GT(RoleSystem::active->GetRole(who->Uid())->Power(), harder * usual / 2);
      }
  // Without anybody on the floor the loop above would have checked nothing.
  EXPECT_GT(met, 0);

  // It is the eleventh path also for whoever comes back to it.
  App::UI()->Hide("UIMap");
  driver.Step(0.5);
  FightSystem::active->UseLevel("20001");
  driver.Step(0.3);
  driver.Expect(C::Format(4482, {11}));
  driver.Tap("btnPositive");
  driver.Step(0.5);
  EXPECT_EQ(Floor().id, "1");
}

TEST_F(WoodTest, AFloorOfItsOwnIsLeftForMoney) {
  TestFolder folder;
  std::filesystem::create_directories(folder / "Config");
  auto glade = Drawn(kClearing, {{kLost, {7, 1}}});
  glade->Set("id", "2");
  const auto config = App::Config();
  // The name is the language, an underscore and the value of the column "map". The text is
  // encrypted with the keys of the config, as the game decrypts what it reads.
  std::ofstream(folder / "Config/en_glade.json")
      << CryptoUtility::CreateCrypt(config->encodeAlg, config->enPwd)->Encrypt(Json::Write(glade));
  // The folder of the test joins the usual ones, so all other assets are still found.
  Assets::SetFolders({folder.path, ASSETS, MADE_ASSETS});
  constexpr int kPrice = 30;
  auto floor = C::Table("map", "2"), level = C::Table("fight", "20001");
  floor->Set("exit_money", kPrice);
  // With this set the floor doesn't wait after leaving, and no current map remains.
  floor->Set("exit_close", 1);
  level->Set("map", "2");

  // Nothing is taken while there is no such floor.
  const int64_t effort = Me().TeamMind();
  floor->Set("map", "nowhere");
  for (const char* line : {"en_nowhere", "No floor 2 could be made."}) {
    Expected::Error(line);
    driver.Allow(line);
  }
  FightSystem::active->UseLevel("20001");
  driver.Step(2);
  EXPECT_EQ(Me().TeamMind(), effort);
  EXPECT_EQ(FightSystem::active->GetLevelTimes("20001"), 3);

  floor->Set("map", "glade");
  FightSystem::active->UseLevel("20001");
  driver.Step(0.5);
  ASSERT_TRUE(Shows("UIMap"));
  // The floor remembers the level it was entered through.
  EXPECT_EQ(Floor().param, "20001");
  EXPECT_EQ(Floor().player->pos, (MapCell{1, 1}));
  EXPECT_EQ(Floor().EnemyCount(), 1);
  Me().SetMoney(10);  // being short of it keeps nobody in
  driver.Tap("CmdExit");
  driver.Tap("btnPositive");
  driver.Step(0.5);
  EXPECT_FALSE(Shows("UIMap"));
  EXPECT_FALSE(Wood().CurrentMap());
  // The full price is taken and leaves a debt of 20.
  EXPECT_EQ(Me().Money(), 10 - kPrice);
  // The folders are global, and the one of the test goes away with it.
  Assets::SetFolders({ASSETS, MADE_ASSETS});
}

TEST_F(WoodTest, SomebodyWhoFightsAsSeveral) {
  auto row = C::Table("map_obj", std::to_string(kLost));
  // One number for each seat: 0, 2 and 3 are taken and 1 stays free, which makes three fighters
  // out of one figure. Set before Enter so that it holds when the fight begins.
  row->Set("seat", "1;0;1;1");
  Enter(Drawn(kClearing, {{kLost, {3, 1}}}));
  driver.Tap(Floor().ObjectAt(3, 1)->ShownName());
  driver.Step(1);
  driver.Tap("UIDialogAppoint/btnPositive");
  for (int i = 0; i < 20 && !Shows("UIBattle"); ++i) driver.Step(0.1);
  ASSERT_TRUE(Shows("UIBattle"));
  const auto& groups = BattleSystem::active->CurGroups();
  ASSERT_EQ(groups.size(), 2u);
  EXPECT_EQ(groups[1]->roles.size(), 3u);
  const auto seated = groups[1]->Seated();
  for (size_t seat : {0u, 2u, 3u}) EXPECT_TRUE(seated[seat]) << seat;
  // The table row outlives this fight, so the seats are cleared again.
  row->Set("seat", "");
}
