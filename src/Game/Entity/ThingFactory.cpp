#include "Game/Entity/ThingFactory.h"

#include "Framework/Common/NotBuilt.h"

Ref<Thing> ThingFactory::Create(const std::string& tid, Ref<JsonObject> row) {
  NotBuilt();
  return {};
}

void ThingFactory::SetNextParams(const Args& args) { NotBuilt(); }

void ThingFactory::ClearNextParams() { NotBuilt(); }

std::string ThingFactory::NewTempId() {
  NotBuilt();
  return {};
}

int ThingFactory::TempIdCounter() {
  NotBuilt();
  return {};
}

void ThingFactory::SetTempIdCounter(int n) { NotBuilt(); }

std::string ThingFactory::WeaponKindName(int kind) {
  NotBuilt();
  return {};
}
