#include "Game/System/Place/PlaceSystem.h"

#include "Framework/Common/NotBuilt.h"

void PlaceSystem::TryCreatePlace(::Role* role, int x, int y) { NotBuilt(); }

Found<Place> PlaceSystem::CreatePlace(::Role* role, const std::string& name, int x, int y, GameCallback fill) {
  NotBuilt();
  return {};
}

Ref<JsonObject> PlaceSystem::NewPlace(const std::string& templateId, Place* templatePlace) {
  NotBuilt();
  return {};
}

void PlaceSystem::RemovePlace(const std::string& id, const std::string& destroyerId) { NotBuilt(); }

bool PlaceSystem::PlaceDie(const std::string& id) {
  NotBuilt();
  return {};
}

bool PlaceSystem::PlaceNeedSave(Place* place) {
  NotBuilt();
  return {};
}
