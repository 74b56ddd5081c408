#include "Game/System/Thing/ThingSystem.h"

#include "Framework/Common/NotBuilt.h"

std::vector<Ref<PropEntry>>* ThingSystem::GetPropEntry(const std::string& tid) {
  NotBuilt();
  return nullptr;
}

std::vector<Ref<PropEntry>> ThingSystem::MakePropEntry(const Ids& ids, int n, const std::vector<int>& weights) {
  NotBuilt();
  return {};
}

std::vector<Ref<PropEntry>> ThingSystem::MakePropEntry(int type, int n) {
  NotBuilt();
  return {};
}

std::vector<Ref<PropEntry>> ThingSystem::MakePropEntry(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

Ref<PropEntryPool> ThingSystem::GetPropEntryPool(const std::string& name) {
  NotBuilt();
  return {};
}

Ref<PropEntryPool> ThingSystem::GetThingPropEntryPool(const std::string& tid) {
  NotBuilt();
  return {};
}
