#include "Game/System/Event/GameEvent.h"

#include "Framework/Common/NotBuilt.h"

void GameEvent::Init() {
  NotBuilt();
  BaseObject::Init();
}

std::string GameEvent::Param1Text() {
  NotBuilt();
  return {};
}

std::string GameEvent::Param0Key(const std::string& id) {
  NotBuilt();
  return {};
}

Ref<JsonObject> GameEvent::LuckRow() {
  NotBuilt();
  return {};
}

int GameEvent::LuckType() {
  NotBuilt();
  return EventLuck::None;
}

int GameEvent::LuckValue() {
  NotBuilt();
  return {};
}

bool GameEvent::Check() {
  NotBuilt();
  return {};
}

bool GameEvent::CheckConditions() {
  NotBuilt();
  return {};
}

float GameEvent::PlaceChance(const std::string& placeId) {
  NotBuilt();
  return -1;
}

float GameEvent::ChanceAt(const std::string& placeId) {
  NotBuilt();
  return {};
}

void GameEvent::Run() { NotBuilt(); }

void GameEvent::ParseChance() { NotBuilt(); }

void GameEvent::ApplyVars() { NotBuilt(); }

void GameEvent::LogLine(const Args& args) { NotBuilt(); }

void GameEvent::Emit() { NotBuilt(); }

void GameEvent::RunChoice() { NotBuilt(); }

std::vector<std::string> GameEvent::OptionEvents() {
  NotBuilt();
  return {};
}

void GameEvent::OnChoice() { NotBuilt(); }
