// One floor of a dungeon: its grid, what stands on it, and the player's way through.
//
// Map.cpp holds the floor itself, MapMoves.cpp steps, encounters and the exit.
#pragma once
#include "Engine/Core/Callback.h"
#include "Engine/Core/Geometry.h"
#include "Game/Common/MapCell.h"
#include "Game/Entity/BaseObject.h"

class Dungeon;
class MapObject;
class Role;
class TilemapMgr;

// A grid to find a way in.
class IMapStep {
 public:
  virtual ~IMapStep() = default;
  virtual int GetNeighbours(MapCell at, std::vector<MapCell>& result) = 0;  // where one can step, in a fixed order
  virtual MapCell GetSize() = 0;
};

class IFindPath {
 public:
  virtual ~IFindPath() = default;
  // The cells of a shortest way, without the first; false when there is none.
  virtual bool FindPath(MapCell from, MapCell to, std::vector<MapCell>& path) = 0;
  IMapStep* MapStep = nullptr;
};

class Map : public Object, public IMapStep {
 public:
  enum class CellType { None, Block, Role, Prev, Next, Thing, Event };
  enum class ExitRule { None, Key, Kill, KeyOrKill, KeyAndKill };
  static constexpr const char* KeyThingId = "3413";
  static constexpr int PlayerTemplate = 1;

  Map();
  ~Map() override;

  std::string id;  // its row in table "map"
  Ref<JsonObject> config;
  std::string param;  // the fight level that led here
  bool visible = false;
  bool Closed = false;
  Ref<MapObject> player;
  std::unique_ptr<IFindPath> pathFinder;

  // The map system calls these in this order.
  void OnAwake();
  void Generate(const std::string& id, GameCallback done);  // which gets 0, or 1 when it failed
  void Show();
  void Hide();
  void Close();
  void Release();
  std::string Serialize(Ref<JsonObject> json);
  void Deserialize(const std::string& text, Ref<JsonObject> json);

  // Cells. With objects, a cell reads as the number of what stands on it.
  int GetTile(int x, int y, bool withObjects = false);
  void SetTile(int x, int y, int tile, bool draw);
  CellType GetCellType(int x, int y);
  bool FindTile(int value, MapCell& at, bool withObjects = false);
  int GetNeighbours(MapCell at, std::vector<MapCell>& result) override;
  MapCell GetSize() override;
  MapCell WorldToCell(Vec3 position);
  Vec3 CellToWorld(int x, int y);

  // What stands there.
  Found<MapObject> GetObject(const std::string& id);
  Found<MapObject> FindObjectByUid(const std::string& uid);
  void RemoveObject(const std::string& id);
  int EnemyCount();

  // Steps and encounters. `after` runs once the move is done.
  bool TryStep(MapObject* mover, MapCell to, GameCallback& after);
  int StepSp();
  int StepMind();
  void MeetRole(MapObject* object);
  void Fight(MapObject* object);
  void OnFightResult(int winner, Role* role);
  bool CanSkipRole(Role* role);
  void SkipRole(Role* role);  // sneaks past

  // The way out.
  int KeyNeed();
  bool CheckExit(ExitRule rule);
  bool TryExit(const std::string& reason, bool tip);
  void Finish();

 protected:
  Ref<Dungeon> dungeon;
  Weak<TilemapMgr> tilemapMgr;
  OrderedMap<Ref<MapObject>> objects;
  int nextObjectId = 100;
  Ref<JsonObject> record;  // read, but not built yet
};
