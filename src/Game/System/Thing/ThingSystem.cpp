#include "Game/System/Thing/ThingSystem.h"

#include "Framework/Common/NotBuilt.h"
#include "Game/Common/C.h"
#include "Game/Entity/Thing.h"

MEMBERS(ThingSystem, GameSystem)

Ref<JsonObject> ThingSystem::GetData(const std::string& tid) {
  for (auto& row : randomData)
    if (row->Text("id") == tid) return row;
  return C::Table("thing", tid);
}

bool ThingSystem::HasData(const std::string& tid) {
  return std::any_of(randomData.begin(), randomData.end(), [&](auto& row) { return row->Text("id") == tid; });
}

std::string ThingSystem::AddData(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

void ThingSystem::RemoveData(const std::string& tid) { NotBuilt(); }

int ThingSystem::GetUseThing(const std::string& tid) {
  NotBuilt();
  return {};
}

void ThingSystem::SetUseThing(const std::string& tid, int n) { NotBuilt(); }

int ThingSystem::GetUseMax(const std::string& tid) { return Thing::UseMaxOf(tid) + extraUses.Get(tid); }

void ThingSystem::AddUseMax(const std::string& tid, int n) { NotBuilt(); }

bool ThingSystem::CanUseThing(const std::string& tid) {
  NotBuilt();
  return {};
}

int ThingSystem::GetThingFail(const std::string& tid, int def) {
  NotBuilt();
  return {};
}

void ThingSystem::SetThingFail(const std::string& tid, int n) { NotBuilt(); }

int ThingSystem::AddThingFail(const std::string& tid, int n) {
  NotBuilt();
  return {};
}

void ThingSystem::ClearThingFail(const std::string& tid) { NotBuilt(); }

bool ThingSystem::CanThingFail(const std::string& tid, int limit) {
  NotBuilt();
  return {};
}

bool ThingSystem::InBook(int id) {
  NotBuilt();
  return {};
}

void ThingSystem::AddBook(int id) { NotBuilt(); }

void ThingSystem::CheckBook(const std::string& tid) { NotBuilt(); }

bool ThingSystem::NeedEventBook(const std::string& eventId) {
  NotBuilt();
  return {};
}

std::string ThingSystem::EventBookId(const std::string& eventId) {
  NotBuilt();
  return {};
}

void ThingSystem::ClearEventBook() { NotBuilt(); }

void ThingSystem::_Init() {
  GameSystem::_Init();
  Name = "thing";
  active = this;
}

void ThingSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}

void ThingSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string ThingSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void ThingSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void ThingSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void ThingSystem::OnThingUse(Args& args) { NotBuilt(); }

void ThingSystem::OnRoleAddThing(Args& args) { NotBuilt(); }

void ThingSystem::OnGameEvent(Args& args) { NotBuilt(); }

void ThingSystem::OnSaveCurrent() { NotBuilt(); }
