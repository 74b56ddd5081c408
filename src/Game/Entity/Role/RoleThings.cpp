#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

Found<Thing> Role::GetThing(const std::string& key) {
  NotBuilt();
  return {};
}

Found<Thing> Role::FindThingByTid(const std::string& tid) {
  NotBuilt();
  return {};
}

Role::Things Role::GetThingsByTid(const std::string& tid) {
  NotBuilt();
  return {};
}

Role::Things Role::GetThings(int types) {
  NotBuilt();
  return {};
}

Role::Things Role::GetThingsBySubType(int kindCode) {
  NotBuilt();
  return {};
}

Role::Things Role::GetActiveThings(int type, int subKind) {
  NotBuilt();
  return {};
}

bool Role::HasThingOfKind(int type) {
  NotBuilt();
  return {};
}

int Role::CountOf(const std::string& tid) {
  NotBuilt();
  return {};
}

bool Role::CanAddThing(const std::string& tid, int count) {
  NotBuilt();
  return {};
}

Found<Thing> Role::AddThing(const std::string& tid, int count) {
  NotBuilt();
  return {};
}

bool Role::AddThing(Ref<Thing> thing, int count, bool check) {
  NotBuilt();
  return {};
}

Found<Thing> Role::AddOneThing(const std::string& tid) {
  NotBuilt();
  return {};
}

void Role::AttachThing(Ref<Thing> thing) { NotBuilt(); }

void Role::AddThingsByText(const std::string& text, Gifts* results, int times) { NotBuilt(); }

Found<Thing> Role::AddThingFromParts(const std::vector<std::string>& parts, int times) {
  NotBuilt();
  return {};
}

void Role::RemoveThing(const std::string& tid, int count) { NotBuilt(); }

void Role::RemoveThing(Thing* thing, int count) { NotBuilt(); }

void Role::RemoveThingByKey(const std::string& key, int count) { NotBuilt(); }

void Role::RemoveOneByTid(const std::string& tid) { NotBuilt(); }

void Role::DecrementThing(Thing* thing) { NotBuilt(); }

void Role::RemoveIfEmpty(Thing* thing) { NotBuilt(); }

Found<Thing> Role::GetEquipped(int type, int subKind) {
  NotBuilt();
  return {};
}

Found<Equipment> Role::GetEquipment(int equipmentKind) {
  NotBuilt();
  return {};
}

std::vector<Ref<RoleState>> Role::GetActiveStates() {
  NotBuilt();
  return {};
}

int Role::StateLimit(int group) {
  NotBuilt();
  return {};
}

void Role::AddState(Ref<RoleState> state, GameCallback callback) { NotBuilt(); }

void Role::AddStateById(const std::string& tid, GameCallback callback) { NotBuilt(); }

bool Role::HoldsSeparately(Thing* thing) {
  NotBuilt();
  return {};
}
