#include "Game/System/Task/TaskSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(TaskSystem, GameSystem)

Found<Task> TaskSystem::AddTask(const std::string& id, bool log, const Ref<JsonObject>& json) {
  NotBuilt();
  return {};
}

Ref<Task> TaskSystem::CreateTask(const std::string& id, const Ref<JsonObject>& json) {
  NotBuilt();
  return {};
}

void TaskSystem::RemoveTask(const std::string& id, bool log) { NotBuilt(); }

void TaskSystem::RemoveTask(Task* task) { NotBuilt(); }

Found<Task> TaskSystem::GetTask(const std::string& id) {
  NotBuilt();
  return {};
}

std::vector<Ref<Task>> TaskSystem::GetTasks(int type, int subType) {
  NotBuilt();
  return {};
}

void TaskSystem::OnTaskOver(Task* task) { NotBuilt(); }

void TaskSystem::OnTaskGot(Task* task) { NotBuilt(); }

void TaskSystem::_Init() {
  GameSystem::_Init();
  Name = "task";
  active = this;
}

void TaskSystem::_Start() {
  NotBuilt();
  GameSystem::_Start();
}

void TaskSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string TaskSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void TaskSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}
