// The wood of ten floors and other dungeons: which floor the player is on, and the one left for later.
#pragma once
#include "GameFramework/Small/GameSystem.h"

class Map;

class MapSystem : public GameSystem {
 public:
  static inline Weak<MapSystem> active;
  static constexpr int pracMax = 10;  // practice floors of one loop

  // Shows a floor and returns it; `onOver` runs once when it is finished.
  Found<Map> ShowMap(const std::string& id, bool force, GameCallback onOver = nullptr);
  void ShowMap(Map* map);
  void CloseMap(Map* map);
  void OverMap(Map* map);
  void OnFightResult(int winner, Role* role);
  Found<Map> CurrentMap() { return currentMap.Get(); }
  std::string CurrentMapId();
  bool MapShowing();

  // A floor that was left, as it is saved.
  Ref<JsonObject> BackMap() { return backMap; }
  void BackupMap(Map* map);
  void ClearBackupMap();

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
  std::string Serialize(Ref<JsonObject> json) override;
  void Deserialize(const std::string& text, Ref<JsonObject> json) override;

 protected:
  Ref<Map> currentMap;
  Ref<JsonObject> backMap;
  int loopPower = 0, practise = 0;
  GameCallback onOver;
};
