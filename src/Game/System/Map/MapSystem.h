// The wood of ten floors and other dungeons: which floor the player is on, and the one left for later.
#pragma once
#include "Game/Life/GameSystem.h"

class Map;
class Place;

class MapSystem : public GameSystem {
 public:
  static inline Weak<MapSystem> active;
  static constexpr int pracMax = 10;  // practice floors of one loop

  // The way in from a place beside the wood: which fight level it is, or "" where there is none for the player. Nobody
  // under 18 goes in.
  static std::string WayIn(Place* place);

  // Shows a floor and returns it; `onOver` runs once when it is finished. None, and the player is told, when it could
  // not be made.
  Found<Map> ShowMap(const std::string& id, bool force, GameCallback onOver = nullptr);
  void CloseMap(Map* map);
  void OverMap(Map* map);
  void OnFightResult(int winner, Role* role);
  Found<Map> CurrentMap() { return currentMap.Get(); }
  std::string CurrentMapId();
  // Which path of the wood a floor is, counted over all rounds; 0 for any other.
  int PathNumber(const std::string& floor);
  std::string FloorName(const std::string& floor);  // from the second round on by that number
  bool MapShowing();

  // A floor that was left, as it is saved.
  Ref<JsonObject> BackMap() { return backMap; }
  void BackupMap(Map* map);
  void ClearBackupMap();
  static void LetGo(const Ref<JsonObject>& figures);  // of the people on a saved floor

  // Loops make all of it harder.
  int Loop = 0;
  int LoopPower() { return std::max(1, loopPower); }
  void SetLoopPower(int value) { loopPower = value; }
  int LoopPowerRatio() { return LoopPower(); }
  int MapPractise() { return practise; }  // the deepest practice floor, counted over loops

  void _Init() override;
  void _Start() override;
  void _Over(const std::string& reason) override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  Ref<Map> NewMap();
  Ref<Map> Restore(const Ref<JsonObject>& saved);  // none, with a line in the log, when it can be one no more
  void LetLostGo();
  void RecordPractise(const std::string& id);
  void Fill(const Ref<Map>& map, const std::string& id, int attempts);

  Ref<Map> currentMap;
  Ref<JsonObject> backMap;
  std::vector<Ref<JsonObject>> lost;  // floors that could not be read, until their people can leave
  int loopPower = 0, practise = 0;
  GameCallback onOver;
};
