// The cells of a floor: rooms and corridors grown at random from a first room in the middle, walled in and joined by
// doors. Its owner then puts stairs and whatever else there is into it.
#pragma once
#include "Engine/Core/Json.h"
#include "Engine/World/MapCell.h"

class Record;

class Dungeon : public Object {
 public:
  enum Tile : int { Unused, Floor, Corridor, Wall, ClosedDoor, OpenDoor, UpStairs, DownStairs, Object = 100 };
  enum class Feature { Room, Door, Corridor };  // kinds of places for things
  using Accepts = bool (*)(int tile);
  struct Area {
    int x = 0, y = 0, width = 0, height = 0;
  };

  int width = 0, height = 0;
  std::vector<int> tiles;   // cell (x, y) at x + y * width; from Object on: a code of the owner
  std::vector<Area> rooms;  // without their walls
  std::vector<Area> exits;  // strips of wall through which something new may grow
  std::vector<MapCell> doorCells, corridorCells;
  std::function<bool(Dungeon&)> onGenerated;  // puts things in; false: all in vain

  // `done` gets true when it has failed.
  void Generate(const std::function<void(bool)>& done, int width, int height, int maxFeatures);
  int GetTile(int x, int y) const { return Inside(x, y) ? tiles[At(x, y)] : Unused; }
  void SetTile(int x, int y, int tile) {
    if (Inside(x, y)) tiles[At(x, y)] = tile;
  }
  // On a cell of the first kind that has one; usually on bare floor, and by doors, in rooms, then in corridors.
  bool PlaceObject(int tile, Accepts accepts = nullptr, const std::vector<Feature>& features = {});

  void Fields(Record& r);  // throws when the sizes do not fit
  void Print() const;

 private:
  enum class Way { North, South, West, East };
  bool Inside(int x, int y) const { return x >= 0 && y >= 0 && x < width && y < height; }
  size_t At(int x, int y) const { return static_cast<size_t>(x + y * width); }
  bool BuildLayout(int maxFeatures);
  bool CreateFeature();
  bool CreateFeatureAt(int x, int y, Way way);
  bool MakeRoom(int x, int y, Way way);
  bool MakeCorridor(int x, int y, Way way);
  bool PlaceRect(const Area& area, Tile tile);
  void CollectCells();
  bool PlaceInRoom(int tile, Accepts accepts);
  bool PlaceInRect(int x0, int x1, int y0, int y1, int tile, Accepts accepts);
  bool PlaceInCells(std::vector<MapCell>& cells, int tile, Accepts accepts);
};
