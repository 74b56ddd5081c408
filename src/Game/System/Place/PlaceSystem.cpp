#include "Game/System/Place/PlaceSystem.h"

#include "Framework/Common/NotBuilt.h"
#include "Game/Common/C.h"
#include "Game/Common/ModUtil.h"

MEMBERS(PlaceSystem, GameSystem)

Found<Place> PlaceSystem::GetPlace(const std::string& id) {
  NotBuilt();
  return {};
}

Found<Place> PlaceSystem::GetPlaceCreated(const std::string& id) {
  NotBuilt();
  return {};
}

Found<Place> PlaceSystem::GetPlace(::Role* placeRole) {
  NotBuilt();
  return {};
}

Found<Place> PlaceSystem::GetPlaceByRid(const std::string& roleId) {
  NotBuilt();
  return {};
}

Ids& PlaceSystem::PlaceIds() {
  NotBuilt();
  static Ids none;
  return none;
}

const Ids& PlaceSystem::PlaceIdsInit() {
  NotBuilt();
  static Ids none;
  return none;
}

bool PlaceSystem::IdsUnchanged() {
  NotBuilt();
  return {};
}

Ref<JsonObject> PlaceSystem::GetPlaceData(const std::string& id) {
  if (!IsPlaceNew(id)) return C::Table("place", id);
  for (auto& row : newData)
    if (row->Text("id") == id) return row;
  return nullptr;
}

Rows& PlaceSystem::AllData() {
  NotBuilt();
  static Rows none;
  return none;
}

Rows PlaceSystem::ClassData() {
  NotBuilt();
  return {};
}

std::vector<Ids> PlaceSystem::ClassLevels() {
  NotBuilt();
  return {};
}

bool PlaceSystem::IsPlaceNew(const std::string& id) { return ModUtil::IdNumber(id) > 100; }

int PlaceSystem::GetPlaceGoodType(const std::string& id) {
  NotBuilt();
  return {};
}

Ids PlaceSystem::GetGoodPlaces(int goodType) {
  NotBuilt();
  return {};
}

Rows PlaceSystem::FindThing(const std::string& thingId) {
  NotBuilt();
  return {};
}

Found<PlaceAction> PlaceSystem::GetAction(const std::string& id) {
  NotBuilt();
  return {};
}

Found<PlaceAction> PlaceSystem::GetAction() {
  NotBuilt();
  return {};
}

Ids PlaceSystem::GetPlaceActions() {
  NotBuilt();
  return {};
}

void PlaceSystem::_Init() {
  GameSystem::_Init();
  Name = "place";
  active = this;
}

void PlaceSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string PlaceSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void PlaceSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}

void PlaceSystem::OnAwake() {
  NotBuilt();
  GameSystem::OnAwake();
}

void PlaceSystem::OnRoleRemove(Args& args) { NotBuilt(); }

void PlaceSystem::OnRoleSetThing(Args& args) { NotBuilt(); }
