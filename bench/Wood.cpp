// The wood: how long a new floor takes, a frame while one walks with the whole view moving, and the way under the mouse
// on the largest ground that a mod may make, beside a bare search over the same cells.
#include <benchmark/benchmark.h>

#include "Engine/Core/Dice.h"
#include "Engine/UI/Interface.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapObject.h"
#include "Game/System/Map/MapSystem.h"
#include "bench/Life.h"

namespace {
struct Walker : Life {
  Walker() : Life(4) {
    game.player->SetAge(20);
    game.SetStat("named", 1);  // else a question opens over the wood
  }
  Map& Enter(const std::string& floor) {
    Map& map = *MapSystem::active->ShowMap(floor, true);
    MainLoop::Step(1.0 / 60);
    return map;
  }
};

// Its people are made as well, and its first picture drawn.
void NewFloor(benchmark::State& state) {
  Walker walker;
  for (auto _ : state) {
    walker.Enter(std::to_string(state.range(0)));
    Interface::Picture();
  }
}

void Frame(benchmark::State& state) {
  Walker walker;
  if (state.range(0)) {
    BorrowedDice dice(5);  // the same floor whatever the years before have drawn
    walker.Enter("5");
  }
  walker.driver.Step(2);
  for (auto _ : state) {
    if (state.range(0)) {  // there and back
      Map& map = *MapSystem::active->CurrentMap();
      if (!map.player->Moving()) {
        const MapCell at = map.player->pos;
        map.player->MoveTo(at.x + (at.x % 2 ? 1 : -1), at.y, nullptr);
      }
    }
    MainLoop::Step(1.0 / 60);
    Interface::Picture();
  }
}

constexpr int kSide = 200;

// A ground that is open but for every seventh cell, with somebody or something on one in fifty.
struct Ground : IMapStep {
  std::vector<int> tiles;
  Ground() : tiles(kSide * kSide, Dungeon::Floor) {
    for (int i = 0; i < kSide * kSide; ++i) {
      const int x = i % kSide, y = i / kSide;
      if (x == 0 || y == 0 || x == kSide - 1 || y == kSide - 1 || i % 7 == 3)
        tiles[static_cast<size_t>(i)] = Dungeon::Wall;
    }
  }
  MapCell GetSize() override { return {kSide, kSide}; }
  int GetNeighbours(MapCell at, std::vector<MapCell>& result) override {
    result.clear();
    for (MapCell step : {MapCell{0, -1}, {1, 0}, {0, 1}, {-1, 0}}) {
      const MapCell next{at.x + step.x, at.y + step.y};
      if (tiles[static_cast<size_t>(next.x + next.y * kSide)] != Dungeon::Wall) result.push_back(next);
    }
    return static_cast<int>(result.size());
  }
};

void Way(benchmark::State& state) {
  Walker walker;
  Ground ground;
  constexpr MapCell kFrom{1, 1}, kTo{kSide - 3, kSide - 2};
  auto objects = Make<JsonObject>();
  auto stand = [&](int row, const std::string& tid, MapCell at) {
    objects->Set(
        std::to_string(100 + objects->Size()),
        Make<JsonObject>(
            {{"templateType", row}, {"tid", tid}, {"pos", Make<JsonObject>({{"x", at.x}, {"y", at.y}})}, {"face", 1}}));
  };
  stand(Map::PlayerTemplate, GameUtil::PlayerId, kFrom);
  for (int i = kSide * 3; i < kSide * kSide; i += 50)
    if (ground.tiles[static_cast<size_t>(i)] == Dungeon::Floor) stand(51, "3303", {i % kSide, i / kSide});
  auto cells = Make<JsonObject>({{"width", kSide}, {"height", kSide}, {"tiles", ToValue(ground.tiles)}});
  MapSystem::active->Deserialize(
      "",
      Make<JsonObject>(
          {{"back",
            Make<JsonObject>(
                {{"id", "1"}, {"dungeon", cells}, {"objectId", 9999}, {"playerId", "100"}, {"objects", objects}})}}));
  Map& map = *MapSystem::active->ShowMap("1", false);
  FindPathBfs bare;
  bare.MapStep = &ground;
  std::vector<MapCell> way;
  for (auto _ : state)
    benchmark::DoNotOptimize(state.range(0) ? map.FindWay(kTo, way) : bare.FindPath(kFrom, kTo, way));
  state.counters["steps"] = static_cast<double>(way.size());
}
}  // namespace

BENCHMARK(NewFloor)->Name("new floor")->Arg(1)->Arg(10)->Unit(benchmark::kMillisecond);
BENCHMARK(Frame)->Name("frame")->ArgName("walking")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);
BENCHMARK(Way)->Name("way over 200 x 200 cells")->ArgName("in the wood")->Arg(1)->Arg(0)->Unit(benchmark::kMillisecond);
