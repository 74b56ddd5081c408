// The map of the country: its table and its grid.
#include "Engine/Scene/Scenes.h"
#include "Game/System/World/WorldSystem.h"
#include "UI/World/MapMgr.h"
#include "tests/Expected.h"
#include "tests/Game/Tables.h"

struct WorldMapTest : TablesTest {
  void Load(const std::string& map) {
    Tables("{\"en_worldmap\": " + map + "}");
    world = SceneObject::New("world")->Add<WorldSystem>();
    world->_Init();
  }
  void TearDown() override {
    Scenes::Clear();
    TablesTest::TearDown();
  }
  Ref<WorldSystem> world;
};

TEST_F(WorldMapTest, RoadsAndPlacesStandOnTheirCells) {
  Load(R"({"x": 3, "y": 2, "path": [[0, 0], [1, 0], [0, 1]], "obj": {"a": [2, 1, "7"], "b": [0, 1, "hut"]}})");
  EXPECT_EQ(world->GetTile(0, 0), WorldSystem::Place);
  EXPECT_EQ(world->GetTile(2, 1), 107);
  EXPECT_EQ(world->GetTile(0, 1), 100);  // a place without a number, on a road that stays one
  EXPECT_TRUE(world->GetTileData(0, 1));
  EXPECT_FALSE(world->GetTileData(2, 1));
  for (auto [x, y] : {std::pair{3, 0}, {-1, 0}, {0, 2}, {1, 1}}) EXPECT_EQ(world->GetTile(x, y), WorldSystem::None);
  EXPECT_EQ(world->GetObjData("7")->pos, (MapCell{2, 1}));
  EXPECT_EQ(world->PosToIndex({2, 1}), 5);
  EXPECT_EQ(world->Serialize(nullptr), "{}");
  EXPECT_EQ(world->Serialize(Make<JsonObject>()), "");
}

TEST_F(WorldMapTest, ACellOutsideTheGridIsLeftOut) {
  Expected::Error("The world map has no cell");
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
  EXPECT_EQ(grid->AddObj(0, 0, 0)->Position().x, -45);  // half of 11 is 5 here
  auto last = grid->AddObj(10, 2, 0);
  EXPECT_EQ(last->Position().x, 55);
  EXPECT_EQ(last->Position().y, 10);
  EXPECT_EQ(last->name, "32");
  EXPECT_EQ(grid->GetObjPos(last), (MapCell{10, 2}));
  EXPECT_EQ(grid->GetObj(10, 2, 0), last);
  EXPECT_FALSE(grid->GetObj(9, 2, 0));
}
