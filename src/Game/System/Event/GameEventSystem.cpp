#include "Game/System/Event/GameEventSystem.h"

#include "Framework/Common/Common.h"
#include "Framework/Common/NotBuilt.h"
#include "Game/Common/StringUtil.h"

MEMBERS(GameEventSystem, GameSystem)

std::string GameEventSystem::GetVarString(const std::string& name, const std::string& def) {
  const std::string* value = vars.Find(name);
  return value ? *value : def;
}

int64_t GameEventSystem::GetVar(const std::string& name, int64_t def) {
  const std::string* value = vars.Find(name);
  return value ? Value(*value).ToLong() : def;
}

void GameEventSystem::SetVar(const std::string& name, const std::string& value) {
  if (value == "0")
    vars.Remove(name);
  else
    vars[name] = value;
  Common::Emit("event_var", {name, value});
}

void GameEventSystem::EventSetVar(const std::string& name, const std::string& value) {
  StringUtil::SetValue(name, value);
}

void GameEventSystem::ClearEventActionStack() {
  for (char name = '0'; name <= '9'; ++name) vars[std::string(1, name)] = "";
}

bool GameEventSystem::DoEvent(const std::string& id, bool check) {
  NotBuilt();
  return {};
}

bool GameEventSystem::DoEvent(const Ref<JsonObject>& definition, bool check) {
  NotBuilt();
  return {};
}

Ref<GameEvent> GameEventSystem::CreateEvent(const std::string& id) {
  NotBuilt();
  return {};
}

Ref<GameEvent> GameEventSystem::CheckEvent(const std::string& id, bool check, const EventCallback& prepare) {
  NotBuilt();
  return {};
}

void GameEventSystem::ActionEvent(GameEvent* event) { NotBuilt(); }

Found<GameEvent> GameEventSystem::GetEvent(const std::string& id) {
  NotBuilt();
  return {};
}

void GameEventSystem::TriggerEvents(int trigger) { NotBuilt(); }

int GameEventSystem::GetEventTimes(const std::string& id) {
  NotBuilt();
  return {};
}

void GameEventSystem::SetEventTimes(const std::string& id, int n) { NotBuilt(); }

void GameEventSystem::SetChoiceEvent(const std::string& id) { NotBuilt(); }

void GameEventSystem::SetLuck(int value) { NotBuilt(); }

float GameEventSystem::GetLuckRatio(int luck) {
  NotBuilt();
  return 1;
}

Ref<JsonObject> GameEventSystem::GetEventLuckData(const std::string& eventId) {
  NotBuilt();
  return {};
}

float GameEventSystem::GetEventChanceRatio(const std::string& eventId) {
  NotBuilt();
  return {};
}

float GameEventSystem::EventChanceRatio() {
  NotBuilt();
  return {};
}

int GameEventSystem::EventTriggerMax() {
  NotBuilt();
  return {};
}

int GameEventSystem::ChallengeLuckValue() {
  NotBuilt();
  return {};
}

int GameEventSystem::BadLuckValue() {
  NotBuilt();
  return {};
}

void GameEventSystem::_Init() {
  GameSystem::_Init();
  Name = "event";
  active = this;
}

void GameEventSystem::_Start() {
  NotBuilt();
  GameSystem::_Start();
}

void GameEventSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void GameEventSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string GameEventSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void GameEventSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void GameEventSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void GameEventSystem::DrawRoundEvents() { NotBuilt(); }

void GameEventSystem::RunEvents(const std::vector<Ref<GameEvent>>& events) { NotBuilt(); }

int GameEventSystem::CalcWeight(GameEvent* event) {
  NotBuilt();
  return {};
}

bool GameEventSystem::CanRun(GameEvent* event) {
  NotBuilt();
  return {};
}

void GameEventSystem::UpdateLuckState() { NotBuilt(); }

void GameEventSystem::UpdateLuckRatios() { NotBuilt(); }

void GameEventSystem::OnRoleBattle(Args& args) { NotBuilt(); }

void GameEventSystem::OnRoleTalk(Args& args) { NotBuilt(); }

void GameEventSystem::OnRoleFpAdd(Args& args) { NotBuilt(); }

void GameEventSystem::OnRoleGive(Args& args) { NotBuilt(); }

void GameEventSystem::OnEventVar(Args& args) { NotBuilt(); }
