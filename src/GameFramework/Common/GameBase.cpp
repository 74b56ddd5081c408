/*
 * Gives the base class of a game its method bodies, nearly all of which only call NotBuilt. Those
 * with a result then return an empty one: a score of 0 or no object. OnAwake and OnDestroyed also
 * pass the call on to BaseScript, and OnAwake sets the active game, which GameSystem::OnAwake
 * reads to find its own.
 */
#include "GameFramework/Common/GameBase.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(GameBase, BaseScript, prefabs, positions, objs, pauseWhenAppPaused, bgmId, startParam, prefabDirEntity,
        StartGame, StopGame, RestartGame)

GameBase::GameBase() { NotBuilt(); }

void GameBase::StartGame() { NotBuilt(); }

void GameBase::StopGame() { NotBuilt(); }

void GameBase::RestartGame() { NotBuilt(); }

void GameBase::ResetGame() { NotBuilt(); }

void GameBase::InitGame() { NotBuilt(); }

void GameBase::RemoveGame() { NotBuilt(); }

void GameBase::PauseGame(bool paused) { NotBuilt(); }

void GameBase::GameOver(const std::string& reason) { NotBuilt(); }

void GameBase::SetCurScore(int64_t score) { NotBuilt(); }

void GameBase::AddCurScore(int amount) { NotBuilt(); }

// The mode has no influence here: once NotBuilt returns, the score is 0.
int64_t GameBase::GetScore(const std::string& mode) {
  NotBuilt();
  return {};
}

void GameBase::SetScore(int64_t score, const std::string& mode) { NotBuilt(); }

// The result is an empty Ref, so whoever uses it has to check it first.
Ref<SceneObject> GameBase::CreateEntity(const std::string& name) {
  NotBuilt();
  return {};
}

void GameBase::AddEntity(SceneObject* entity) { NotBuilt(); }

void GameBase::RemoveEntity(SceneObject* entity) { NotBuilt(); }

void GameBase::DestroyEntity(SceneObject* entity) { NotBuilt(); }

Found<SceneObject> GameBase::GetEntity(const std::string& name) {
  NotBuilt();
  return {};
}

void GameBase::ClearEntities() { NotBuilt(); }

Found<SceneObject> GameBase::GetPosition(const std::string& name) {
  NotBuilt();
  return {};
}

Found<SceneObject> GameBase::GetPosition(int index) {
  NotBuilt();
  return {};
}

void GameBase::PlayBgm() { NotBuilt(); }

void GameBase::OnGameStart() { NotBuilt(); }

void GameBase::OnGameReset() { NotBuilt(); }

void GameBase::OnGameOver(const std::string& reason) { NotBuilt(); }

void GameBase::OnGamePause() { NotBuilt(); }

void GameBase::OnGameResume() { NotBuilt(); }

void GameBase::SetupEntities() { NotBuilt(); }

Ref<SceneObject> GameBase::CreateLevel(const std::string& name) {
  NotBuilt();
  return {};
}

void GameBase::OnAwake() {
  // The base wakes first, and only then can others find this game through active.
  BaseScript::OnAwake();
  active = this;
  NotBuilt();
}

void GameBase::OnDestroyed() {
  NotBuilt();
  // Taking down runs the other way round from waking: the base comes last.
  BaseScript::OnDestroyed();
}
