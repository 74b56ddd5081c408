#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

namespace {
template <class F>
Role::Things Select(const OrderedMap<Ref<Thing>>& things, F accepts) {
  Role::Things selected;
  for (auto [key, thing] : things.Each())
    if (accepts(*thing)) selected.push_back(thing);
  return selected;
}
}  // namespace

Found<Thing> Role::GetThing(const std::string& key) { return things.Get(key).Get(); }

Found<Thing> Role::FindThingByTid(const std::string& tid) {
  for (auto [key, thing] : things.Each())
    if (thing->tid == tid) return thing.Get();
  return nullptr;
}

Role::Things Role::GetThingsByTid(const std::string& tid) {
  return Select(things, [&](Thing& thing) { return thing.tid == tid; });
}

Role::Things Role::GetThings(int types) {
  return Select(things, [&](Thing& thing) { return !types || thing.type & types; });
}

Role::Things Role::GetThingsBySubType(int kindCode) {
  return Select(things, [&](Thing& thing) { return thing.KindCode() == kindCode; });
}

Role::Things Role::GetActiveThings(int type, int subKind) {
  return Select(things, [&](Thing& thing) {
    return thing.eq && (!type || thing.type & type) && (subKind == -1 || thing.Param0() == subKind);
  });
}

bool Role::HasThingOfKind(int type) {
  for (auto [key, thing] : things.Each())
    if (!type || thing->type == type) return true;
  return false;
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

void Role::AttachThing(Ref<Thing> thing) {
  if (things.Has(thing->id)) return;
  things[thing->id] = thing;
  thing->SetOwner(this);
}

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
