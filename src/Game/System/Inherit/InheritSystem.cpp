#include "Game/System/Inherit/InheritSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(InheritSystem, GameSystem)

void InheritSystem::SetWeek(int value) { NotBuilt(); }

void InheritSystem::_Init() {
  GameSystem::_Init();
  Name = "inherit";
  active = this;
}

void InheritSystem::_Over(const std::string& reason) {
  NotBuilt();
  GameSystem::_Over(reason);
}

void InheritSystem::_Stop() {
  NotBuilt();
  importedCounts.Clear();
  GameSystem::_Stop();
}

std::string InheritSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  json->Set("import", ToValue(importedCounts));
  return GameSystem::Serialize(json);
}

void InheritSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  importedCounts = FromValue<OrderedMap<int>>(json->Get("import"));
  GameSystem::Deserialize(text, json);
}

void InheritSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}
