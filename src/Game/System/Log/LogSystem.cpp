#include "Game/System/Log/LogSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(LogSystem, GameSystem)

void LogSystem::AddPoint(const std::string& id, const std::string& value, const std::string& key) { NotBuilt(); }

bool LogSystem::HasPointRow(const std::string& id) {
  NotBuilt();
  return {};
}

void LogSystem::Log(RoundEventType type, const std::string& id, const std::string& amount, const std::string& extra) {
  NotBuilt();
}

void LogSystem::Log(RoundEventType type, int64_t id, int64_t amount, int64_t extra) { NotBuilt(); }

std::string LogSystem::CheckRoleParam(::Role* role) {
  NotBuilt();
  return {};
}

std::string LogSystem::CheckThingParam(Thing* thing) {
  NotBuilt();
  return {};
}

std::string LogSystem::ParseRoleParam(const std::string& text) {
  NotBuilt();
  return {};
}

std::string LogSystem::ParseThingParam(const std::string& text) {
  NotBuilt();
  return {};
}

void LogSystem::_Init() {
  GameSystem::_Init();
  Name = "log";
  active = this;
}

void LogSystem::_Update() {
  NotBuilt();
  GameSystem::_Update();
}

void LogSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void LogSystem::_Over(const std::string& reason) {
  NotBuilt();
  GameSystem::_Over(reason);
}

void LogSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string LogSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void LogSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void LogSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void LogSystem::Subscribe() { NotBuilt(); }

std::vector<Ref<LogPoint>>& LogSystem::CurrentRoundPoints() {
  NotBuilt();
  static std::vector<Ref<LogPoint>> none;
  return none;
}

void LogSystem::TrimRound() { NotBuilt(); }
