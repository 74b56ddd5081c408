// One floor of the wood: its cells, what stands on them, and the player's way through.
//
// Map.cpp holds the floor itself, MapBuild.cpp how it is made and kept, MapMoves.cpp steps, encounters and the exit.
#pragma once
#include "Engine/Core/Callback.h"
#include "Engine/Core/Geometry.h"
#include "Framework/Common/Utility/FindPathBfs.h"
#include "Game/System/Map/Dungeon.h"

class MapObject;
class Record;
class Role;
class SceneObject;
class Tilemap;
class TilemapMgr;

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
  std::string param;      // the fight level that led here
  GameCallback onUnmade;  // when there turns out to be no floor
  bool visible = false;
  bool Closed = false;
  Ref<MapObject> player;
  std::unique_ptr<IFindPath> pathFinder;
  std::string seen;  // what the fog has set free, as it says it

  // The map system calls these in this order.
  void OnAwake();
  void Generate(const std::string& id, GameCallback done);  // which gets 0, or 1 when it failed
  void Show();
  void Hide();
  void Close();
  void Release();          // goes on living in its record
  void Fields(Record& r);  // throws when it is no floor any more
  // False while its table is still on the way.
  bool Ready() { return dungeon->width > 0; }

  // Cells. With objects, a cell reads as the number of what stands on it.
  int GetTile(int x, int y, bool withObjects = false);
  void SetTile(int x, int y, int tile, bool draw);
  CellType GetCellType(int x, int y);
  bool FindTile(int value, MapCell& at, bool withObjects = false);
  int GetNeighbours(MapCell at, std::vector<MapCell>& result) override;
  MapCell GetSize() override { return {dungeon->width, dungeon->height}; }
  MapCell WorldToCell(Vec3 position);
  Vec3 CellToWorld(int x, int y);

  // The way of the player's figure to a cell; up to whoever stands there. It passes over stairs only to end there or
  // when there is no other.
  bool FindWay(MapCell to, std::vector<MapCell>& way);

  // What stands there.
  Found<MapObject> GetObject(const std::string& id);
  Found<MapObject> ObjectAt(int x, int y);
  Found<MapObject> FindObjectByUid(const std::string& uid);
  void RemoveObject(const std::string& id);
  int EnemyCount();
  void Moved(MapObject& object, MapCell from);  // keeps who stands where

  // Steps and encounters. `after` runs once the move is done.
  bool TryStep(MapObject* mover, MapCell to, GameCallback& after);
  int StepSp();
  int StepMind();
  void Pay(int64_t mind, int sp);  // what steps cost, as far as there is so much stamina
  void MeetRole(MapObject* object);
  void Fight(MapObject* object);  // or, without the effort for it, the offer of a new year
  void OnFightResult(int winner, Role* role);
  bool CanSkipRole(Role* role);
  static int64_t SkipPrice(Role& role);  // in effort
  void SkipRole(Role* role);             // sneaks past

  // The way out.
  int KeyNeed();
  bool CheckExit(ExitRule rule);
  bool TryExit(const std::string& reason, bool tip);
  void Finish();
  // Back to the stairs by which the player came, before the end, and what that takes. Whoever is short of effort is let
  // out all the same.
  struct WayBack {
    MapCell stairs;
    int mind = 0, sp = 0;
  };
  WayBack PlanWayBack();
  void GoBack(const WayBack& way);

 protected:
  bool PlaceObjects(Dungeon& dungeon);
  struct Placed {
    bool ok = true;
    int failed = 0, wanted = 0;
  };
  Placed PlaceList(Dungeon& dungeon, const std::string& list, const std::vector<Dungeon::Feature>& features);
  void BuildFromDungeon();
  void BuildFromRecord();
  void DrawTiles();
  void PrepareTilemap();
  Found<MapObject> CreateObject(int row);
  void AddObject(MapObject& object);
  void ClearObjects();
  void DestroyFigures();
  Weak<MapObject>* Standing(MapCell cell);  // none outside
  void EnterStairs(MapObject* mover);
  int KeysHeld();
  void TellFinish(const std::string& name, bool looped);
  int StepPrice(const Name& column);
  static int64_t FightPrice(MapObject& object);  // in effort, of which something must be left over
  Found<Tilemap> Ground();

  Ref<Dungeon> dungeon;
  Weak<TilemapMgr> tilemapMgr;
  OrderedMap<Ref<MapObject>> objects;
  std::vector<Weak<MapObject>> standing;  // by cell, but for the player's figure
  int nextObjectId = 100;
  std::string playerId;    // which of them is the player's figure
  Ref<JsonObject> unmade;  // as a record has them, until the floor is shown
  bool overStairs = true;  // while a way is sought
  MapCell wayEnd;
};
