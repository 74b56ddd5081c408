/*
 * Grows a floor of rooms and corridors from a first room near the middle, then puts objects on it.
 * Generate resets all state and runs BuildLayout, which adds features through the strips of wall
 * kept in exits until enough are placed or none fits. PlaceRect alone decides whether an area is
 * free and draws it with its walls. CollectCells then lists corridor and door cells, and
 * PlaceObject uses up these lists and the rooms, so placing must come after generating.
 */
#include "Game/System/Map/Dungeon.h"

#include "Engine/Core/Log.h"
#include "Framework/Common/Common.h"
#include "Game/Common/Record.h"

namespace {
constexpr int kLargest = 1000;  // cells a side, of what comes from outside

int Draw(int from, int to) { return Common::Rand(to - from, from); }  // without the last
// Gives 3, 4 or 5.
int DrawSide() { return Draw(3, 6); }
bool IsFloor(int tile) { return tile == Dungeon::Floor; }
}  // namespace

void Dungeon::Generate(const std::function<void(bool)>& done, int w, int h, int maxFeatures) {
  width = w;
  height = h;
  tiles.assign(static_cast<size_t>(std::max(0, w)) * static_cast<size_t>(std::max(0, h)), Unused);
  rooms.clear();
  exits.clear();
  doorCells.clear();
  corridorCells.clear();
  const bool made = BuildLayout(maxFeatures);
  // The callback gets true when the layout failed, the reverse of what BuildLayout returns.
  if (done) done(!made);
}

bool Dungeon::BuildLayout(int maxFeatures) {
  // For the first room the way only says to which side of the middle it lies and which of its
  // sides gets no exits.
  const auto way = static_cast<Way>(Draw(0, 4));
  if (!MakeRoom(width / 2, height / 2, way)) {
    Log::Info("Unable to place the first room.");
    return false;
  }
  // The first room counts as one feature. Running out of space ends the growth early but is no
  // failure; onGenerated can still turn the layout down.
  for (int placed = 1; placed < maxFeatures; ++placed)
    if (!CreateFeature()) {
      Log::Info("Unable to place more features (placed {0})", {placed});
      break;
    }
  CollectCells();
  return !onGenerated || onGenerated(*this);
}

// --- Growing

bool Dungeon::CreateFeature() {
  constexpr int kTries = 1000;
  for (int tries = 0; tries < kTries && !exits.empty(); ++tries) {
    const int i = Draw(0, static_cast<int>(exits.size()));
    const Area strip = exits[static_cast<size_t>(i)];
    const int x = Draw(strip.x, strip.x + strip.width), y = Draw(strip.y, strip.y + strip.height);
    for (Way way : {Way::North, Way::South, Way::West, Way::East})
      if (CreateFeatureAt(x, y, way)) {
        // The new feature appended its own exits at the end, so index i still points to the used
        // strip. The iterator is taken afresh because that growth may have moved the vector.
        exits.erase(exits.begin() + i);
        return true;
      }
  }
  return false;
}

// A room or a corridor beyond the wall at (x, y), which becomes the door to it.
bool Dungeon::CreateFeatureAt(int x, int y, Way way) {
  // The cell behind the wall, seen in the direction of growth, must be open, or the new part would
  // not be connected. North is towards smaller y.
  const int from = way == Way::North   ? GetTile(x, y + 1)
                   : way == Way::South ? GetTile(x, y - 1)
                   : way == Way::West  ? GetTile(x + 1, y)
                                       : GetTile(x - 1, y);
  if (from != Floor && from != Corridor) return false;
  const bool room = Draw(0, 100) < 50;
  if (!(room ? MakeRoom(x, y, way) : MakeCorridor(x, y, way))) return false;
  // Comes after the placing, because PlaceRect draws a wall over (x, y) and would close the door
  // again. Only a corridor that goes on from a corridor is joined without a door.
  SetTile(x, y, room || from == Floor ? ClosedDoor : Corridor);
  return true;
}

bool Dungeon::MakeRoom(int x, int y, Way way) {
  const int w = DrawSide(), h = DrawSide();
  Area room{x - w / 2, y - h / 2, w, h};
  // Shifts the room so that (x, y) falls into its wall. Going North from y = 10 with h = 4 it
  // covers y 6 to 9, and its wall lies on 10.
  if (way == Way::North) room.y = y - h;
  if (way == Way::South) room.y = y + 1;
  if (way == Way::West) room.x = x - w;
  if (way == Way::East) room.x = x + 1;
  if (!PlaceRect(room, Floor)) return false;
  rooms.push_back(room);
  // Each side gets a strip of wall for later growth, except the one towards the door it was
  // entered by.
  if (way != Way::South) exits.push_back({room.x, room.y - 1, w, 1});
  if (way != Way::North) exits.push_back({room.x, room.y + h, w, 1});
  if (way != Way::East) exits.push_back({room.x - 1, room.y, 1, h});
  if (way != Way::West) exits.push_back({room.x + w, room.y, 1, h});
  return true;
}

bool Dungeon::MakeCorridor(int x, int y, Way way) {
  // Along means that the corridor leads straight away from the door; otherwise it runs across it.
  const bool upright = Draw(0, 2) == 1, along = upright == (way == Way::North || way == Way::South);
  const int length = DrawSide();
  Area area{x, y, upright ? 1 : length, upright ? length : 1};
  if (way == Way::North) area.y = y - area.height;
  if (way == Way::South) area.y = y + 1;
  if (way == Way::West) area.x = x - area.width;
  if (way == Way::East) area.x = x + 1;
  // One that runs across the door begins or ends there.
  if (!along && Draw(0, 2) == 0) (upright ? area.y : area.x) -= length - 1;
  if (!PlaceRect(area, Corridor)) return false;
  // Only the long sides get exits. The length is at least 3, so a side of 1 is the narrow one and
  // tells which way the corridor runs.
  if (way != Way::South && area.width != 1) exits.push_back({area.x, area.y - 1, area.width, 1});
  if (way != Way::North && area.width != 1) exits.push_back({area.x, area.y + area.height, area.width, 1});
  if (way != Way::East && area.height != 1) exits.push_back({area.x - 1, area.y, 1, area.height});
  if (way != Way::West && area.height != 1) exits.push_back({area.x + area.width, area.y, 1, area.height});
  return true;
}

// With walls around it, which neighbours share.
bool Dungeon::PlaceRect(const Area& r, Tile tile) {
  const int right = r.x + r.width, top = r.y + r.height;
  if (r.x < 1 || r.y < 1 || right > width - 1 || top > height - 1) return false;
  for (int y = r.y; y < top; ++y)
    for (int x = r.x; x < right; ++x)
      if (GetTile(x, y) != Unused) return false;
  for (int y = r.y - 1; y <= top; ++y)
    for (int x = r.x - 1; x <= right; ++x) SetTile(x, y, x < r.x || y < r.y || x == right || y == top ? Wall : tile);
  return true;
}

void Dungeon::CollectCells() {
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      if (GetTile(x, y) == Corridor) corridorCells.push_back({x, y});
      if (GetTile(x, y) == ClosedDoor) doorCells.push_back({x, y});
    }
}

// --- What is put into it

bool Dungeon::PlaceObject(int tile, Accepts accepts, const std::vector<Feature>& features) {
  static const std::vector<Feature> usual{Feature::Door, Feature::Room, Feature::Corridor};
  if (!accepts) accepts = IsFloor;
  for (Feature feature : features.empty() ? usual : features) {
    const bool placed = feature == Feature::Room       ? PlaceInRoom(tile, accepts)
                        : feature == Feature::Door     ? PlaceInCells(doorCells, tile, accepts)
                        : feature == Feature::Corridor ? PlaceInCells(corridorCells, tile, accepts)
                                                       : false;
    if (placed) return true;
  }
  return false;
}

// Away from the walls. A room without such a cell is not tried again.
bool Dungeon::PlaceInRoom(int tile, Accepts accepts) {
  while (!rooms.empty()) {
    const int i = Draw(0, static_cast<int>(rooms.size()));
    const Area r = rooms[static_cast<size_t>(i)];
    // Leaves out the outermost ring of floor; a side of 3 leaves one cell and a side of 5 three,
    // so the range is never empty.
    if (PlaceInRect(r.x + 1, r.x + r.width - 1, r.y + 1, r.y + r.height - 1, tile, accepts)) return true;
    rooms.erase(rooms.begin() + i);
  }
  return false;
}

bool Dungeon::PlaceInRect(int x0, int x1, int y0, int y1, int tile, Accepts accepts) {
  // Starts at a random cell and goes once round all of them, so an acceptable cell is found if
  // there is one. With w = 3, two rows and start 4 the order is 4, 5, 0, 1, 2, 3, where 4 is
  // column 1 of row 1.
  const int w = x1 - x0, count = w * (y1 - y0), x = Draw(x0, x1), y = Draw(y0, y1), start = x - x0 + (y - y0) * w;
  for (int i = 0; i < count; ++i) {
    const int at = (start + i) % count, cx = x0 + at % w, cy = y0 + at / w;
    if (!accepts(GetTile(cx, cy))) continue;
    SetTile(cx, cy, tile);
    return true;
  }
  return false;
}

bool Dungeon::PlaceInCells(std::vector<MapCell>& cells, int tile, Accepts accepts) {
  while (!cells.empty()) {
    const int i = cells.size() == 1 ? 0 : Draw(0, static_cast<int>(cells.size()));
    const MapCell cell = cells[static_cast<size_t>(i)];
    // A drawn cell leaves the list whether it is accepted or not, so later calls do not see it
    // again, even with another test.
    cells.erase(cells.begin() + i);
    if (!accepts(GetTile(cell.x, cell.y))) continue;
    SetTile(cell.x, cell.y, tile);
    return true;
  }
  return false;
}

// --- The record

void Dungeon::Fields(Record& r) {
  r("width", width);
  r("height", height);
  r("tiles", tiles);
  // The limits are tested before the product, which therefore stays within a million and cannot
  // overflow.
  const bool fits = width > 0 && height > 0 && width <= kLargest && height <= kLargest &&
                    tiles.size() == static_cast<size_t>(width * height);
  if (fits || !r.Reading()) return;
  // Both sides are set to 0 before the throw, so the sizes read do not outlive the error.
  const std::string size = std::to_string(std::exchange(width, 0)) + " x " + std::to_string(std::exchange(height, 0));
  throw std::runtime_error("a floor of " + size + " cells has others");
}

void Dungeon::Print() const {
  constexpr std::string_view characters = " .=#-+<>";
  std::string text;
  // Prints the greatest y first. A tile beyond the known characters shows as "@".
  for (int y = height; y--; text += '\n')
    for (int x = 0; x < width; ++x) {
      const auto tile = static_cast<size_t>(GetTile(x, y));
      text += tile < characters.size() ? characters[tile] : '@';
    }
  Log::Info(text);
}
