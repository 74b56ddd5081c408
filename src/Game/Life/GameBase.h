// The frame of one playing session: whether a game runs, is paused or over, its score and its music. The session of
// this game, GameSmall, fills its hooks.
#pragma once
#include "Framework/App/BaseScript.h"
#include "Framework/Common/EntityFactory.h"

class GameBase : public BaseScript {
 public:
  // The frame of the scene.
  static inline Weak<GameBase> active;

  static constexpr const char* eGameSystemInit = "eGameSystemInit";
  static constexpr const char* eGameSystemStart = "eGameSystemStart";
  static constexpr const char* eGameSystemUpdate = "eGameSystemUpdate";
  static constexpr const char* eGameSystemPause = "eGameSystemPause";
  static constexpr const char* eGameSystemResume = "eGameSystemResume";
  static constexpr const char* eGameSystemStop = "eGameSystemStop";
  static constexpr const char* eGameSystemOver = "eGameSystemOver";

  // Set in the scene.
  std::vector<Ref<SceneObject>> prefabs;     // entity templates; else the children of "prefab"
  std::vector<Weak<SceneObject>> positions;  // else the children of "pos" in `objs`
  Weak<SceneObject> objs;                    // holds the entities; else the child "obj"
  bool pauseWhenAppPaused = true;
  std::string bgmId;
  std::string startParam;  // id;mode
  std::string prefabDirEntity = "res://Prefab/Game/";

  // A game starts, stops, begins again, and ends with a reason.
  void StartGame();
  void StopGame();
  virtual void RestartGame();
  void ResetGame();
  void InitGame();
  void RemoveGame();
  void PauseGame(bool paused);
  void GameOver(const std::string& reason);
  bool Started = false;
  bool Over() { return !Started; }
  bool Paused() { return paused; }
  static bool GameStarted() { return active && active->Started; }
  void SetStartParam(const std::string& id, const std::string& mode) { startParam = id + ";" + mode; }
  std::string Id, Mode;
  std::string Result;  // of the last end

  int64_t Score() { return score; }
  void SetCurScore(int64_t score);
  void AddCurScore(int amount);
  static int64_t GetScore(const std::string& mode);  // the best that was ever stored
  static void SetScore(int64_t score, const std::string& mode);

  // Entities, made from their templates and used again.
  Ref<SceneObject> CreateEntity(const std::string& name);
  template <class T>
  Found<T> CreateEntity(const std::string& name = "") {
    return CreateEntity(name.empty() ? ClassName(typeid(T)) : name)->template Get<T>();
  }
  void AddEntity(SceneObject* entity);
  void RemoveEntity(SceneObject* entity);
  void DestroyEntity(SceneObject* entity);
  Found<SceneObject> GetEntity(const std::string& name);
  void ClearEntities();
  Found<SceneObject> GetPosition(const std::string& name);
  Found<SceneObject> GetPosition(int index);

  void PlayBgm();

 protected:
  virtual void OnGameInit() {}
  virtual void OnGameStart();
  virtual void OnGameStop() {}
  virtual void OnGameReset();
  virtual void OnGameOver(const std::string& reason);
  virtual void OnGamePause();
  virtual void OnGameResume();
  virtual void OnGameRemove() {}
  virtual void SetupEntities();
  virtual Ref<SceneObject> CreateLevel(const std::string& name);
  // The program loses the focus or gets it back, and ends.
  virtual void OnAppPause(bool paused);
  virtual void OnAppQuit() {}
  void OnAwake() override;
  void OnDestroyed() override;

  bool inited = false, paused = false;
  bool running = false;  // until it is stopped: a moment longer than Started when the game is over
  int64_t score = 0;
  EntityFactory entityFactory;
  std::vector<Ref<SceneObject>> entities;

 private:
  Routine StopLater();
};
