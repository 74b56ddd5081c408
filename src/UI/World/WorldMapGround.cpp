/*
 * Draws the lake, rivers, mountains and roads of the country from the table "en_worldmap". Show
 * turns cells into points through the MapMgr, whose map size must be set by then, and gathers them
 * in lake_ and strokes_; Draw only paints what was gathered. Strokes are painted in the order in
 * which Add received them, so roads lie over mountains and mountains over rivers.
 */
#include "UI/World/WorldMapGround.h"

#include <cmath>
#include <numbers>

#include "Game/Common/C.h"
#include "Game/System/Event/EventCondition.h"
#include "UI/World/MapMgr.h"

MEMBERS(WorldMapGround, Graphic, water, dry, stones, ridge, road, riverWidth)

namespace {
// A soft line through all points.
std::vector<Vec2> Smooth(const std::vector<Vec2>& points) {
  constexpr int kSteps = 10;
  if (points.size() < 3) return points;
  std::vector<Vec2> line;
  for (size_t i = 0; i + 1 < points.size(); ++i) {
    // A Catmull-Rom spline: each span from b to c also looks at the neighbours a and d, and at the
    // ends the outermost point stands in for the missing one. Four points give 3 spans of 10 steps
    // and the last point, 31 in all.
    const Vec2 a = points[i ? i - 1 : 0], b = points[i], c = points[i + 1],
               d = points[std::min(i + 2, points.size() - 1)];
    for (int step = 0; step < kSteps; ++step) {
      const float t = static_cast<float>(step) / kSteps, t2 = t * t, t3 = t2 * t;
      // At t = 0 only b * 2 * 0.5 is left, so the line passes through each given point.
      line.push_back((b * 2 + (c - a) * t + (a * 2 - b * 5 + c * 4 - d) * t2 + (b * 3 - a - c * 3 + d) * t3) * 0.5f);
    }
  }
  line.push_back(points.back());
  return line;
}

// What leads beyond the map leads far beyond it: some screens show more.
void RunOn(std::vector<Vec2>& points, const Rect& map) {
  if (points.size() < 2) return;
  // Copies, because push_back and insert may move the elements.
  const Vec2 first = points[0], last = points.back();
  // Goes on 2000 units in the direction of the last step: from (0, 0) to (3, 4) the length is 5
  // and the factor 400, which adds (1200, 1600). The two points must differ, or the length is
  // zero.
  auto beyond = [](Vec2 end, Vec2 before) { return end + (end - before) * (2000 / (end - before).Length()); };
  if (!map.Contains(last)) points.push_back(beyond(last, points[points.size() - 2]));
  if (!map.Contains(first)) points.insert(points.begin(), beyond(first, points[1]));
}

// The edge of a lake between two corners.
std::vector<Vec2> Shore(Vec2 low, Vec2 high) {
  constexpr int kCorners = 72;
  const Vec2 middle = (low + high) * 0.5f, reach = (high - low) * 0.5f;
  // The power pushes the ellipse out towards its corners: 0.5 becomes about 0.57, while 0 and 1
  // stay. It is taken of the absolute value, since a negative base would give NaN, and the sign is
  // put back afterwards.
  auto side = [](float share) { return std::copysign(std::pow(std::abs(share), 0.8f), share); };
  std::vector<Vec2> shore;
  for (int i = 0; i < kCorners; ++i) {
    const float turn = 2 * std::numbers::pi_v<float> * static_cast<float>(i) / kCorners;
    shore.push_back(middle + reach * Vec2{side(std::cos(turn)), side(std::sin(turn))});
  }
  return shore;
}
}  // namespace

void WorldMapGround::Show(const MapMgr& grid) {
  // Emptied first, so a repeated call does not pile up strokes.
  strokes_.clear();
  lake_.clear();
  auto table = C::Table("en_worldmap");
  if (!table) return;
  auto place = [&](const Value& x, const Value& y) {
    const Vec3 at = grid.TileToPos(x.ToFloat(), y.ToFloat());
    return Vec2{at.x, at.y};
  };
  // Entries that are not lists of at least two values are skipped.
  auto line = [&](const Value& cells) {
    std::vector<Vec2> points;
    if (auto list = cells.To<JsonArray>())
      for (const Value& cell : list->items)
        if (auto xy = cell.To<JsonArray>(); xy && xy->Size() > 1) points.push_back(place(xy->At(0), xy->At(1)));
    return points;
  };

  const Vec2 size{grid.cellSize.x * static_cast<float>(grid.mapSize.x),
                  grid.cellSize.y * static_cast<float>(grid.mapSize.y)};
  const Rect map{-size.x / 2, -size.y / 2, size.x, size.y};
  if (auto box = table->Array("lake"); box && box->Size() > 3) {
    const Vec2 halfCell = grid.cellSize * 0.5f;
    // The corners are named by cells, and half a cell more takes the lake to their outer edges:
    // columns 2 to 4 at 40 make 120, not 80.
    lake_ = Shore(place(box->At(0), box->At(1)) - halfCell, place(box->At(2), box->At(3)) + halfCell);
  }
  std::vector<std::string> driedUp;
  if (auto names = table->Array("dry"))
    for (const Value& name : names->items) driedUp.push_back(name.ToStr());
  // The conditions are checked at each call, so a river starts to flow on the map once its story
  // holds.
  if (auto stories = table->Object("flows"))  // those into which one has let the water
    for (auto [name, story] : stories->Each())
      if (EventConditions(story.ToStr()).Check()) std::erase(driedUp, name.View());
  // Two passes, dry beds first, so that flowing water is painted over them where they meet.
  if (auto rivers = table->Object("rivers"))
    for (const bool flowing : {false, true})
      for (auto [name, cells] : rivers->Each()) {
        // The first pass skips rivers not in driedUp, the second those that are in it, so each is
        // drawn in one pass only.
        if (flowing == (std::find(driedUp.begin(), driedUp.end(), name.View()) != driedUp.end())) continue;
        auto points = Smooth(line(cells));
        // Smoothed before it runs on, so the part beyond the map is straight and follows the end
        // of the curve.
        RunOn(points, map);
        Add(points, riverWidth, flowing ? water : dry);
        if (!flowing) Add(points, 2, stones, 3);
      }
  if (auto mountains = table->Array("mountains")) {
    int number = 0;
    for (Vec2 foot : line(mountains)) AddMountain(foot, number++);
  }
  if (auto roads = table->Array("roads"))
    for (const Value& cells : roads->items) {
      auto points = Smooth(line(cells));
      RunOn(points, map);
      Add(points, 2.5f, road, 5);
    }
  SceneObject::Redraw();
}

void WorldMapGround::Add(std::vector<Vec2> points, float width, Color color, float dash) {
  // A line of fewer than two points, as from an empty or unreadable list, is dropped here.
  if (points.size() > 1) strokes_.push_back({std::move(points), width, color, dash});
}

// One ridge before another, no two alike.
void WorldMapGround::AddMountain(Vec2 foot, int number) {
  // Heights go 1, 1.12, 1.24 and odd numbers are mirrored, so number 5 is 1.24 tall and faces the
  // other way. The shapes repeat after six.
  const float tall = 1 + 0.12f * static_cast<float>(number % 3), left = number % 2 ? -1.f : 1.f;
  auto range = [&](Vec2 at, float size) {
    std::vector<Vec2> points;
    for (Vec2 p : {Vec2{-36, 0}, {-10, 44}, {4, 24}, {14, 34}, {36, 0}})
      points.push_back(at + Vec2{p.x * left, p.y * tall} * size);
    Add(points, 2.5f, ridge);
  };
  // The smaller range is added first, so the larger one is painted over it.
  range(foot + Vec2{26 * left, -12}, 0.56f);
  range(foot + Vec2{0, -16}, 0.72f);
}

void WorldMapGround::Draw(Painter& painter, const Rect& area) {
  // The lake lies under all strokes; flowing rivers have the same colour and run into it without
  // an edge.
  if (!lake_.empty()) painter.Polygon(lake_, water);
  for (const Stroke& stroke : strokes_) painter.Line(stroke.points, stroke.width, stroke.color, stroke.dash);
}
