#include "Game/System/Task/Task.h"

#include "Framework/Common/NotBuilt.h"

void Task::Init() {
  NotBuilt();
  BaseObject::Init();
}

void Task::InitFromJson(const Ref<JsonObject>& json) { NotBuilt(); }

void Task::OnDispose() {
  NotBuilt();
  BaseObject::OnDispose();
}

std::string Task::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseObject::Save(json);
}

void Task::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseObject::Load(text, json);
}

std::string Task::DisplayName() {
  NotBuilt();
  return BaseObject::DisplayName();
}

std::string Task::GetDesc() {
  NotBuilt();
  return BaseObject::GetDesc();
}

void Task::SetCount(int n) { NotBuilt(); }

void Task::AddCount(int n) { NotBuilt(); }

void Task::SetOver(bool value) { NotBuilt(); }

void Task::ClaimReward() { NotBuilt(); }

const Task::Entries& Task::BonusEntries() {
  NotBuilt();
  static Task::Entries none;
  return none;
}

std::string Task::BonusDesc() {
  NotBuilt();
  return {};
}

Found<Role> Task::RewardRole() {
  NotBuilt();
  return {};
}

void Task::RunAddEvents() { NotBuilt(); }
