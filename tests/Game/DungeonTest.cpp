// The layout of a floor, and the way through a grid.
#include "Game/System/Map/Dungeon.h"

#include <gtest/gtest.h>

#include "Engine/Core/Dice.h"
#include "Framework/Common/Utility/FindPathBfs.h"
#include "Game/Common/Record.h"

namespace {
bool IsOpen(int tile) { return tile == Dungeon::Floor || tile == Dungeon::Corridor || tile == Dungeon::ClosedDoor; }

// A grid drawn with letters, "#" for what cannot be entered; the first row is y = 0.
struct Drawn : IMapStep {
  std::vector<std::string> rows;
  explicit Drawn(std::vector<std::string> r) : rows(std::move(r)) {}
  MapCell GetSize() override { return {static_cast<int>(rows[0].size()), static_cast<int>(rows.size())}; }
  // The order of the steps, up, right, down, left, decides which of several equally short ways is
  // found. The ways expected in FindPathTest depend on it.
  int GetNeighbours(MapCell at, std::vector<MapCell>& result) override {
    result.clear();
    for (MapCell step : {MapCell{0, -1}, {1, 0}, {0, 1}, {-1, 0}}) {
      const MapCell c{at.x + step.x, at.y + step.y}, size = GetSize();
      // Must come before the casts below, which would turn -1 into a huge index.
      if (c.x < 0 || c.y < 0 || c.x >= size.x || c.y >= size.y) continue;
      if (rows[static_cast<size_t>(c.y)][static_cast<size_t>(c.x)] != '#') result.push_back(c);
    }
    return static_cast<int>(result.size());
  }
};
}  // namespace

TEST(DungeonTest, EveryLayoutIsWalledInAndHangsTogether) {
  for (uint64_t seed = 1; seed <= 40; ++seed) {
    SCOPED_TRACE(seed);
    Dice::Rules().Seed(seed);
    auto dungeon = Make<Dungeon>();
    // Starts as true, so that a Generate that never calls back is noticed as well.
    bool failed = true;
    dungeon->Generate([&](bool f) { failed = f; }, 24, 18, 9);
    ASSERT_FALSE(failed);
    std::vector<MapCell> open;
    for (int y = 0; y < dungeon->height; ++y)
      for (int x = 0; x < dungeon->width; ++x) {
        if (!IsOpen(dungeon->GetTile(x, y))) continue;
        open.push_back({x, y});
        // Open cells keep off the outermost row and column, so the four neighbours looked at below
        // lie inside the grid. None of them may be Unused: an open cell borders on another or on
        // something that closes it in.
        EXPECT_TRUE(x > 0 && y > 0 && x < dungeon->width - 1 && y < dungeon->height - 1);
        for (auto [dx, dy] : {std::pair{0, -1}, {1, 0}, {0, 1}, {-1, 0}})
          EXPECT_NE(dungeon->GetTile(x + dx, y + dy), Dungeon::Unused);
      }
    // From one cell every other can be reached.
    std::vector<std::string> rows(18, std::string(24, '#'));
    for (MapCell c : open) rows[static_cast<size_t>(c.y)][static_cast<size_t>(c.x)] = '.';
    Drawn grid(rows);
    FindPathBfs finder;
    finder.MapStep = &grid;
    std::vector<MapCell> way;
    // Starts at 1 because a way from a cell to itself counts as none.
    for (size_t i = 1; i < open.size(); ++i) EXPECT_TRUE(finder.FindPath(open[0], open[i], way));
    for (auto& room : dungeon->rooms)
      EXPECT_TRUE(room.width >= 3 && room.width <= 5 && room.height >= 3 && room.height <= 5);
  }
}

TEST(DungeonTest, PlacesThingsAndComesBackFromARecord) {
  Dice::Rules().Seed(3);
  auto dungeon = Make<Dungeon>();
  dungeon->Generate(nullptr, 24, 18, 9);
  ASSERT_TRUE(dungeon->PlaceObject(Dungeon::UpStairs, nullptr, {Dungeon::Feature::Room}));
  // The condition does the work: it places objects until no spot is left, and by then the list of
  // rooms must be used up.
  while (dungeon->PlaceObject(Dungeon::Object + 7)) {
  }
  EXPECT_TRUE(dungeon->rooms.empty());
  auto saved = Make<JsonObject>();
  Record::Save(*dungeon, saved);
  auto back = Make<Dungeon>();
  Record::Load(*back, "", saved);
  EXPECT_EQ(back->tiles, dungeon->tiles);
  EXPECT_EQ(back->GetTile(-1, 0), Dungeon::Unused);

  // The record holds the tiles of 24 by 18, which is 432. 23 by 18 gives 414; -24 by -18 gives 432
  // again, so the signs need a check of their own; 100000 by 100000 doesn't fit into 32 bits.
  for (auto [width, height] : {std::pair{23, 18}, {-24, -18}, {0, 0}, {100000, 100000}}) {
    saved->Set("width", width);
    saved->Set("height", height);
    EXPECT_THROW(Record::Load(*back, "", saved), std::runtime_error);
  }
  bool failed = false;
  back->Generate([&](bool f) { failed = f; }, 5, 5, 9);
  EXPECT_TRUE(failed);
}

TEST(FindPathTest, TakesTheFirstOfTheShortestWays) {
  // A way leaves out the cell it starts from and ends with the goal. It is empty if the goal is
  // walled off, blocked, outside the grid or the start itself.
  const struct {
    std::vector<std::string> grid;
    MapCell from, to;
    std::vector<MapCell> way;
  } cases[] = {
      {{"...", "...", "..."}, {0, 0}, {1, 1}, {{1, 0}, {1, 1}}},
      {{"...", "...", "..."}, {2, 2}, {1, 1}, {{2, 1}, {1, 1}}},
      {{".#.", ".#.", "..."}, {0, 0}, {2, 0}, {{0, 1}, {0, 2}, {1, 2}, {2, 2}, {2, 1}, {2, 0}}},
      {{"#.."}, {0, 0}, {2, 0}, {{1, 0}, {2, 0}}},  // it may begin where nobody could go
      {{".#."}, {0, 0}, {2, 0}, {}},
      {{"..#"}, {0, 0}, {2, 0}, {}},
      {{"..."}, {0, 0}, {9, 0}, {}},
      {{"..."}, {1, 0}, {1, 0}, {}},
  };
  FindPathBfs finder;
  // Begins with a cell in it, to show that a failed search empties the list. No grid has been set
  // yet, which must count as no way.
  std::vector<MapCell> way{{9, 9}};
  EXPECT_FALSE(finder.FindPath({0, 0}, {1, 0}, way));  // nowhere
  EXPECT_TRUE(way.empty());
  for (auto& c : cases) {
    Drawn grid(c.grid);
    finder.MapStep = &grid;
    EXPECT_EQ(finder.FindPath(c.from, c.to, way), !c.way.empty());
    EXPECT_EQ(way, c.way);
  }
}
