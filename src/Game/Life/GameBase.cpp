/*
 * Runs one session through its stages and calls a virtual hook at each, so that a derived game
 * fills in the content. StartGame initialises the first time and resets later on, GameOver leads
 * to a stop at the end of the frame, and StopGame clears Started and running together. Pausing is
 * separate and works through the clock's scale and the sound. Entities come from a factory that is
 * given its templates on awakening.
 */
#include "Game/Life/GameBase.h"

#include "Engine/Core/Clock.h"
#include "Engine/Core/Texts.h"
#include "Engine/Scene/MainLoop.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Base/BaseDataSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/Events.h"

MEMBERS(GameBase, BaseScript, prefabs, positions, objs, pauseWhenAppPaused, bgmId, startParam, prefabDirEntity,
        StartGame, StopGame, RestartGame)

void GameBase::OnAwake() {
  BaseScript::OnAwake();
  active = this;
  // Both callbacks are static and may be called after this object is gone, so they test active
  // instead of capturing this.
  MainLoop::onFocus = [](bool gained) {
    if (active) active->OnAppPause(!gained);
    if (auto sdk = App::SDK()) sdk->OnAppPause(!gained);
  };
  MainLoop::onQuit = [] {
    if (active) active->OnAppQuit();
  };
  // This finds objs when the scene left it unset, so it has to come before the search for "pos"
  // below.
  SetupEntities();
  if (!positions.empty() || !objs) return;
  if (SceneObject* pos = objs->Child("pos"))
    for (SceneObject* place : ClassExtention::GetChildren(pos)) positions.push_back(place);
}

void GameBase::OnDestroyed() {
  BaseScript::OnDestroyed();
  PauseGame(false);  // the next scene must not stand still
  RemoveGame();
}

// --- Start and end

void GameBase::InitGame() {
  // The flag is set before the hook runs, so a second call from inside the hook does nothing.
  if (std::exchange(inited, true)) return;
  OnGameInit();
}

void GameBase::RemoveGame() {
  if (std::exchange(inited, false)) OnGameRemove();
}

void GameBase::ResetGame() {
  OnGameReset();
  Common::Emit(Event::GameReset);
}

void GameBase::StartGame() {
  if (Started) return;
  StopGame();  // one that is over and was to stop at the end of this frame
  if (inited)
    ResetGame();
  else
    InitGame();
  // "3;1" gives Id "3" and Mode "1"; "3" alone gives Mode "0".
  const auto param = Split(startParam, ";");
  Id = param.empty() ? "" : param[0];
  Mode = param.size() > 1 ? param[1] : "0";
  Started = running = true;
  OnGameStart();
  if (!running) return;  // there was nothing to begin with
  PlayBgm();
  Common::Emit(Event::GameStart);
}

void GameBase::StopGame() {
  if (!running) return;
  // A stop still waiting for the end of the frame would otherwise end the game that is started
  // right after this one.
  StopRoutine("StopLater");
  // The hook still sees Started and running as true; listeners to GameStop see them as false.
  OnGameStop();
  if (auto sound = App::Sound()) sound->StopMusic();
  Started = running = false;
  Common::Emit(Event::GameStop);
}

void GameBase::RestartGame() {
  StopGame();
  StartGame();
}

void GameBase::GameOver(const std::string& reason) {
  if (!Started) return;
  Result = reason;
  OnGameOver(reason);
}

void GameBase::OnGameOver(const std::string& reason) {
  App::UI()->Show("UIResult", Result);
  Common::Emit(Event::GameOver, {reason});
  StartRoutine(StopLater(), "StopLater");
}

Routine GameBase::StopLater() {
  // Until the frame ends the game still counts as running, so whoever hears of GameOver finds it
  // in place.
  co_await EndOfFrame();
  StopGame();
}

void GameBase::OnGameStart() {
  log("game start: mode {0}, id {1}", {Mode, Id});
  CreateLevel(Id);
}

void GameBase::OnGameReset() {
  ClearEntities();
  SetCurScore(0);
}

// --- Standing still

void GameBase::PauseGame(bool pause) {
  if (pause == paused) return;
  if (pause)
    OnGamePause();
  else
    OnGameResume();
  // Set after the hook, so during the hook and its event Paused() still gives the old state.
  paused = pause;
}

void GameBase::OnGamePause() {
  Clock::SetScale(0);
  if (auto sound = App::Sound()) sound->Pause();
  Common::Emit(eGameSystemPause);
}

void GameBase::OnGameResume() {
  Clock::SetScale(1);
  if (auto sound = App::Sound()) sound->Resume();
  Common::Emit(eGameSystemResume);
}

void GameBase::OnAppPause(bool paused) {
  // This only sends the event and does not pause anything itself; getting the focus back sends
  // nothing.
  if (paused && pauseWhenAppPaused && Started) Common::Emit(Event::GamePause);
}

// --- Score and music

void GameBase::SetCurScore(int64_t value) {
  score = value;
  Common::Emit(Event::GameScoreSet, {score});
}

void GameBase::AddCurScore(int amount) {
  // With a score of 10 and an amount of 5, listeners first hear of 5 while the score is still 10,
  // then of 15.
  Common::Emit(Event::GameScoreAdd, {amount});
  SetCurScore(score + amount);
}

int64_t GameBase::GetScore(const std::string& mode) { return BaseDataSystem::GetScore(mode); }
void GameBase::SetScore(int64_t score, const std::string& mode) { BaseDataSystem::SetScore(score, mode); }

void GameBase::PlayBgm() {
  if (bgmId.empty()) return;
  if (auto sound = App::Sound()) sound->PlayMusic(bgmId, "bgm");
}

// --- Entities

void GameBase::SetupEntities() {
  entityFactory.pathPrefix = prefabDirEntity;
  if (prefabs.empty())
    if (SceneObject* prefab = Owner()->Child("prefab"))
      for (SceneObject* child : ClassExtention::GetChildren(prefab)) prefabs.push_back(child);
  for (auto& prefab : prefabs) entityFactory.SetTemplate(prefab->name, prefab);
  if (!objs) objs = Owner()->Child("obj");
  if (objs) objs->SetActive(false);
}

Ref<SceneObject> GameBase::CreateLevel(const std::string& name) { return CreateEntity(name); }
Ref<SceneObject> GameBase::CreateEntity(const std::string& name) { return entityFactory.Get(name); }

void GameBase::AddEntity(SceneObject* entity) {
  if (std::find(entities.begin(), entities.end(), entity) == entities.end()) entities.push_back(entity);
}

void GameBase::RemoveEntity(SceneObject* entity) {
  if (std::erase(entities, entity) && entity) entity->Destroy();
}

void GameBase::DestroyEntity(SceneObject* entity) { entityFactory.Recycle(entity); }

Found<SceneObject> GameBase::GetEntity(const std::string& name) {
  for (auto& entity : entities)
    if (entity && entity->name == name) return entity.Get();
  return nullptr;
}

void GameBase::ClearEntities() {
  // The list is emptied before anything is recycled, so a change to it on the way can't disturb
  // the loop.
  for (auto& entity : std::exchange(entities, {}))
    if (entity) entityFactory.Recycle(entity);
}

Found<SceneObject> GameBase::GetPosition(const std::string& name) {
  for (auto& position : positions)
    if (position && position->name == name) return position.Get();
  return nullptr;
}

// Unlike the search by name, an index out of range throws; a negative one becomes a huge size_t
// and throws too.
Found<SceneObject> GameBase::GetPosition(int index) { return positions.at(static_cast<size_t>(index)).Get(); }
