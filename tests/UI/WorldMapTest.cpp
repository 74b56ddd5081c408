// The map of the country: its table and its grid.
#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Canvas.h"
#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Graphic.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/World/WorldSystem.h"
#include "UI/World/MapMgr.h"
#include "UI/World/UIWorldMap.h"
#include "UI/World/UIWorldMapPoint.h"
#include "tests/Expected.h"
#include "tests/Game/BeginLife.h"
#include "tests/Game/Tables.h"
#include "tests/TestFolder.h"

// Builds a world from a map table written in the test, so that grid and cells can be tried without
// the game's own map.
struct WorldMapTest : TablesTest {
  void Load(const std::string& map) {
    Tables("{\"en_worldmap\": " + map + "}");
    world = SceneObject::New("world")->Add<WorldSystem>();
    // Called by hand once the table is in place, since the world is built from it.
    world->_Init();
  }
  void TearDown() override {
    // The world goes before the tables it was built from.
    Scenes::Clear();
    TablesTest::TearDown();
  }
  Ref<WorldSystem> world;
};

TEST_F(WorldMapTest, RoadsAndPlacesStandOnTheirCells) {
  Load(R"({"x": 3, "y": 2, "path": [[0, 0], [1, 0], [0, 1]], "obj": {"a": [2, 1, "7"], "b": [0, 1, "hut"]}})");
  EXPECT_EQ(world->GetTile(0, 0), WorldSystem::Place);
  // A numbered place is 100 plus its number, here 100 + 7; one without a number is plain 100.
  EXPECT_EQ(world->GetTile(2, 1), 107);
  EXPECT_EQ(world->GetTile(0, 1), 100);  // a place without a number, on a road that stays one
  EXPECT_TRUE(world->GetTileData(0, 1));
  EXPECT_FALSE(world->GetTileData(2, 1));
  // Three cells lie outside the grid and (1, 1) is an empty one inside; all of them give None.
  for (auto [x, y] : {std::pair{3, 0}, {-1, 0}, {0, 2}, {1, 1}}) EXPECT_EQ(world->GetTile(x, y), WorldSystem::None);
  EXPECT_EQ(world->GetObjData("7")->pos, (MapCell{2, 1}));
  // Row times width plus column: 1 * 3 + 2 = 5.
  EXPECT_EQ(world->PosToIndex({2, 1}), 5);
  // Null and an empty object give different texts, "{}" and "".
  EXPECT_EQ(world->Serialize(nullptr), "{}");
  EXPECT_EQ(world->Serialize(Make<JsonObject>()), "");
}

TEST_F(WorldMapTest, ACellOutsideTheGridIsLeftOut) {
  Expected::Error("The world map has no cell");
  // Columns end at 2 and rows begin at 0, so the road at (3, 0) and the object at (0, -1) are
  // dropped while the road at (1, 1) stays.
  Load(R"({"x": 3, "y": 2, "path": [[1, 1], [3, 0]], "obj": {"a": [0, -1, "7"]}})");
  EXPECT_EQ(world->AllTileData().size(), 1u);
  EXPECT_FALSE(world->GetObjData("7"));
}

TEST_F(WorldMapTest, ObjectsAreNamedAfterTheirCell) {
  auto grid = SceneObject::New("grid")->Add<MapMgr>();
  auto layer = SceneObject::New("layer", grid->Owner());
  grid->mapSize = {11, 4};
  grid->cellSize = {10, 20};
  grid->prefabs = {SceneObject::NewTemplate("road")};
  grid->objs = {layer};
  // Whole-number half, then the middle of the cell: (0 - 5) * 10 + 5 = -45, and for column 10 (10
  // - 5) * 10 + 5 = 55. Upwards it is (2 - 2) * 20 + 10 = 10.
  EXPECT_EQ(grid->AddObj(0, 0, 0)->Position().x, -45);  // half of 11 is 5 here
  auto last = grid->AddObj(10, 2, 0);
  EXPECT_EQ(last->Position().x, 55);
  EXPECT_EQ(last->Position().y, 10);
  // Row times width plus column, 2 * 11 + 10 = 32, from which column 10 and row 2 can be had back.
  EXPECT_EQ(last->name, "32");
  EXPECT_EQ(grid->GetObjPos(last), (MapCell{10, 2}));
  EXPECT_EQ(grid->GetObj(10, 2, 0), last);
  EXPECT_FALSE(grid->GetObj(9, 2, 0));
}

// Wherever a finger lands on a name, it means that place, however wide the margins of the screen are.
TEST(WorldMapWindow, ANameLeadsToItsPlace) {
  for (const char* language : {"zh", "en"}) {
    Driver driver({.language = language});
    BeginLifeAtHome(driver);
    driver.Tap("BtnWorld");
    // Found once and used with both margins, so a change of margins must keep these objects alive.
    const auto points = driver.Find("UIWorldMap")->GetAllBelow<UIWorldMapPoint>();
    EXPECT_GE(points.size(), 28u);
    // Ends with 0, so the taps after the loop meet a map without margins.
    for (float margin : {100.0f, 0.0f}) {
      App::UI()->userPadding(Vec2{margin, margin});
      driver.Step(0.1);
      for (UIWorldMapPoint* point : points) {
        SceneObject* button = point->Owner()->Find("Obj");
        const Rect name = button->Find("plate")->WorldArea();
        // Fractions of the name plate: near its four corners and in the middle. On a plate of 100
        // by 20 the first is 5 across and 2 up from its lowest corner.
        for (Vec2 part : {Vec2{0.05f, 0.1f}, {0.95f, 0.1f}, {0.5f, 0.5f}, {0.05f, 0.9f}, {0.95f, 0.9f}}) {
          auto front = Canvas::FrontAt(name.Min() + name.Size() * part);
          ASSERT_TRUE(front);
          // What lies in front may be a child of the button, so the object that would handle the
          // click is compared, not the one that was hit.
          EXPECT_EQ(EventSystem::HandlerOf(front->Owner(), PointerKind::Click).Get(), button)
              << language << point->tid << " margins " << margin;
        }
      }
    }
    driver.Tap(language == std::string("zh") ? "\"瓜岛\"" : "\"Melon Island\"");
    driver.Expect(language == std::string("zh") ? "柳锁" : "Liu Suo");
    App::UI()->Hide("UIPlace");
    App::UI()->Hide("UIWorldMap");
    // The language changes while both windows are hidden; opened again, the map must show its
    // names in the new one.
    Common::SetLanguage(language == std::string("zh") ? Language::English : Language::ChineseSimplified);
    driver.Tap("BtnWorld");
    driver.Expect(language == std::string("zh") ? "Bitter Well" : "苦井");
    Scenes::Clear();
  }
}

// Neither its seal nor its name lies over what stands there already, and there is room for a family of founders.
TEST(WorldMapWindow, APlaceOfOnesOwnHasRoomWhereverTheGroundIsLit) {
  for (const char* language : {"zh", "en"}) {
    Driver driver({.language = language});
    BeginLifeAtHome(driver);
    driver.Tap("BtnWorld");
    auto map = App::UI()->GetWindow<UIWorldMap>(true);
    map->OnBtnFound();
    // Gathered before the first place is created, as founding and removing may change the tiles.
    std::vector<MapCell> lit;
    for (auto& tile : driver.Find("UIWorldMap/tiles")->Children())
      if (tile->Find("light")->ActiveSelf())
        lit.push_back(driver.Find("UIWorldMap/bg")->Get<MapMgr>()->GetObjPos(tile.Get()));
    // Without enough lit cells the loop below would prove little.
    EXPECT_GE(lit.size(), 8u) << language;
    const std::string name = language == std::string("zh") ? "灯下客栈" : "Traveller’s Rest";
    for (MapCell cell : lit) {
      // One place at a time: each is removed at the end of its turn, so it is tried against the
      // places that were there before.
      Ref<Place> place = PlaceSystem::active->CreatePlace(GameUtil::Player(), name, cell.x, cell.y).Get();
      // Looked up anew in each turn, since the new place has brought a point of its own.
      const auto points = driver.Find("UIWorldMap")->GetAllBelow<UIWorldMapPoint>();
      for (UIWorldMapPoint* mine : points)
        for (UIWorldMapPoint* other : points)
          if (mine->tid == place->tid && other != mine)
            for (const Rect& a : mine->Covers())
              for (const Rect& b : other->Covers())
                EXPECT_FALSE(a.Overlaps(b)) << language << " " << cell.x << "," << cell.y << " " << other->tid;
      const TextLayout& written = driver.Find("\"" + name + "\"")->Get<Text>()->Layout();
      // In English the name breaks after its first word, and the space stays on the first line.
      if (language == std::string("en")) EXPECT_EQ(written.Plain().substr(0, written.Lines()[0].end), "Traveller’s ");
      PlaceSystem::active->RemovePlace(place->tid, "");
    }
    Scenes::Clear();
  }
}

TEST(WorldMapWindow, TheRiverFlowsOnceAStoryHasLetItIn) {
  Driver driver;
  BeginLifeAtHome(driver);
  TestFolder folder;
  // Plays an event, takes a picture of the map and returns to the first tab, so that each call
  // starts from the same page.
  auto mapAfter = [&](const char* answer) {
    GameEventSystem::active->DoEvent(answer, false);
    driver.Tap("BtnWorld");
    const std::string file = folder / "map.png";
    driver.Shot(file);
    driver.Tap("UIGame/bar/tab/0");
    return FileUtility::ReadText(file);
  };
  // The order counts: the dry picture is taken before the event that lets the river in, and the
  // third event must bring that picture back.
  const std::string dry = mapAfter("33821"), flowing = mapAfter("33811");
  // Compared as a bool, so that a failure does not print the bytes of two pictures.
  EXPECT_TRUE(mapAfter("33831") == dry);
  EXPECT_FALSE(flowing == dry);
}

TEST(WorldMapWindow, TheKeysStayThereUntilTheyTurnToAPage) {
  Driver driver;
  BeginLifeAtHome(driver);
  driver.Tap("BtnWorld");
  // Moving the focus across the tabs must not turn the page; only Enter on a selected tab does
  // that below.
  for (int i = 0; i < 50; ++i) driver.Key("Tab");  // once around
  EXPECT_TRUE(App::UI()->IsShowing("UIWorldMap"));
  EventSystem::Select(driver.Find("UIGame/bar/tab/0"));
  driver.Key("Enter");
  EXPECT_FALSE(App::UI()->IsShowing("UIWorldMap"));
}
