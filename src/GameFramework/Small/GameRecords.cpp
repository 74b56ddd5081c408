#include "GameFramework/Small/GameSmall.h"

#include "Framework/Common/NotBuilt.h"

std::string GameSmall::Save(int slot, bool write) {
  NotBuilt();
  return {};
}

void GameSmall::SaveCurrent() { NotBuilt(); }

void GameSmall::EmitSaveCurrent() { NotBuilt(); }

bool GameSmall::Load(int slot) {
  NotBuilt();
  return {};
}

std::string GameSmall::GetRecord(int slot) {
  NotBuilt();
  return {};
}

void GameSmall::SetRecord(const std::string& text, int slot) { NotBuilt(); }

void GameSmall::ClearRecord(int slot) { NotBuilt(); }

Ref<JsonObject> GameSmall::getRecordInfo(int slot) {
  NotBuilt();
  return {};
}

void GameSmall::setRecordInfo(const std::string& text, int slot) { NotBuilt(); }

void GameSmall::clearRecordInfo(int slot) { NotBuilt(); }

Ref<JsonObject> GameSmall::MakeRecordInfo() {
  NotBuilt();
  return {};
}

std::string GameSmall::GetPlayerRec(PlayerRecKind kind) {
  NotBuilt();
  return {};
}

int GameSmall::ErrorRecNum() {
  NotBuilt();
  return {};
}

void GameSmall::SaveErrorRecord(const std::string& text) { NotBuilt(); }

void GameSmall::KeepErrorRecord() { NotBuilt(); }

void GameSmall::ClearErrorRecord() { NotBuilt(); }

void GameSmall::LoadSystems(const Ref<JsonObject>& json) { NotBuilt(); }
