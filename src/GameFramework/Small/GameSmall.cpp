/*
 * Holds further methods of GameSmall, whose own part is a call of NotBuilt. Those with a result
 * then return an empty text, 0 or no system. The hooks for init, start, stop, reset, over, update
 * and destruction afterwards hand the call to the same hook of GameBase, while the other methods
 * end there.
 */
#include "GameFramework/Small/GameSmall.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(GameSmall, GameBase, errorBonusMoney, maxReviveTimes, defaultIcon, SaveCurrent, PlayMusic)

void GameSmall::NewGame() { NotBuilt(); }

void GameSmall::RealOver() { NotBuilt(); }

void GameSmall::Revive() { NotBuilt(); }

void GameSmall::SaveAndQuit() { NotBuilt(); }

void GameSmall::PlayMusic() { NotBuilt(); }

// MakeRecordInfo writes this text into the description of a saved slot.
std::string GameSmall::PlayerName() {
  NotBuilt();
  return {};
}

void GameSmall::SetPlayerName(const std::string& name) { NotBuilt(); }

std::string GameSmall::PlayerIcon() {
  NotBuilt();
  return {};
}

void GameSmall::SetPlayerIcon(const std::string& icon) { NotBuilt(); }

int GameSmall::PlayerSex() {
  NotBuilt();
  return {};
}

void GameSmall::SetPlayerSex(int sex) { NotBuilt(); }

Found<GameSystem> GameSmall::GetSystem(const std::string& name) {
  NotBuilt();
  return {};
}

void GameSmall::AddStat(const std::string& name, int amount) { NotBuilt(); }

std::string GameSmall::GetVar(const std::string& name) {
  NotBuilt();
  return "";
}

void GameSmall::SetVar(const std::string& name, const std::string& value) { NotBuilt(); }

// The own part runs before that of GameBase, and the other hooks below keep this order.
void GameSmall::OnGameInit() {
  NotBuilt();
  GameBase::OnGameInit();
}

void GameSmall::OnGameStart() {
  NotBuilt();
  GameBase::OnGameStart();
}

void GameSmall::OnGameStop() {
  NotBuilt();
  GameBase::OnGameStop();
}

void GameSmall::OnGameReset() {
  NotBuilt();
  GameBase::OnGameReset();
}

// Not only the end of play leads here: LoadState calls it with the stored result when the loaded
// life was already over.
void GameSmall::OnGameOver(const std::string& reason) {
  NotBuilt();
  GameBase::OnGameOver(reason);
}

void GameSmall::OnStartHook() {
  NotBuilt();
  GameBase::OnStartHook();
}

void GameSmall::OnUpdateHook() {
  NotBuilt();
  GameBase::OnUpdateHook();
}

void GameSmall::OnDestroyed() {
  // The own part goes first, while GameBase is still whole.
  NotBuilt();
  GameBase::OnDestroyed();
}

void GameSmall::InitSystems() { NotBuilt(); }

void GameSmall::StartSystems() { NotBuilt(); }

void GameSmall::UpdateSystems() { NotBuilt(); }

void GameSmall::StopSystems() { NotBuilt(); }

void GameSmall::OverSystems(const std::string& reason) { NotBuilt(); }

void GameSmall::LoadOrNewGame() { NotBuilt(); }

int GameSmall::CalcInitMoney() {
  NotBuilt();
  return {};
}

void GameSmall::OnPauseChanged(bool paused) { NotBuilt(); }

void GameSmall::OnRoleSetThing(Args& args) { NotBuilt(); }

void GameSmall::OnRoleRemove(Args& args) { NotBuilt(); }

void GameSmall::OnTextLink(Args& args) { NotBuilt(); }
