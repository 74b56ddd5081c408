/*
 * Keeps what a role holds, and adds, counts and takes it away. What stacks is one object under its
 * tid as key, while what HoldsSeparately names has an object and an id for each piece. Adding by
 * tid asks AllowedCount first, then stores the things and sends an event. Taking lowers the count
 * through Take, which drops an object from the map at zero unless it is a counter, and
 * RemoveIfEmpty then takes it off. Effort is turned into mind instead of being held. States come
 * in through AddState, where MakeRoom ends those that give way.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Battle/SkillEffect.h"
#include "Game/System/Relation/RoleFeel.h"

namespace {
// The result holds references of its own, so callers may remove things from the map while they
// walk through it.
template <class F>
Role::Things Select(const OrderedMap<Ref<Thing>>& things, F accepts) {
  Role::Things selected;
  for (auto& [key, thing] : things.Each())
    if (accepts(*thing)) selected.push_back(thing);
  return selected;
}

// Nobody holds effort, and a crowd has that of each: this is what one of them gets or gives.
int64_t EffortOfEach(const Role& crowd, int64_t effort) {
  const int people = std::max(1, crowd.count);
  // Rounds up: 10 for a crowd of 4 is (10 + 3) / 4 = 3 each. A count of 0 is taken as one person.
  return (effort + people - 1) / people;
}
}  // namespace

Found<Thing> Role::GetThing(const std::string& key) { return things.Get(key).Get(); }

Found<Thing> Role::FindThingByTid(const std::string& tid) {
  for (auto& [key, thing] : things.Each())
    if (thing->tid == tid) return thing.Get();
  return nullptr;
}

Role::Things Role::GetThingsByTid(const std::string& tid) {
  return Select(things, [&](Thing& thing) { return thing.tid == tid; });
}

// The types are bits that may be joined, and 0 takes everything.
Role::Things Role::GetThings(int types) {
  return Select(things, [&](Thing& thing) { return !types || thing.type & types; });
}

// 1000 are the attacks with any weapon, 1010 those with a sword.
Role::Things Role::GetThingsBySubType(int kindCode) {
  // A code that ends in 00 stands for its whole hundred: 1000 also takes 1010, as both give 10
  // when divided by 100. Other codes take just themselves.
  const int exact = kindCode % 100 ? 1 : 100;
  return Select(things, [&](Thing& thing) { return thing.KindCode() / exact == kindCode / exact; });
}

Role::Things Role::GetActiveThings(int type, int subKind) {
  return Select(things, [&](Thing& thing) {
    return thing.eq && (!type || thing.type & type) && (subKind == -1 || thing.Param0() == subKind);
  });
}

bool Role::HasThingOfKind(int type) {
  for (auto& [key, thing] : things.Each())
    if (!type || thing->type == type) return true;
  return false;
}

// A stack under its tid answers alone; pieces with ids of their own are summed up. The sum has 64
// bits and is cut to an int at the end.
int Role::CountOf(const std::string& tid) {
  if (tid == Counter::Effort) return ClampToInt(count * Mind());
  if (Ref<Thing> stack = things.Get(tid)) return stack->count;
  int64_t sum = 0;
  for (auto& thing : GetThingsByTid(tid)) sum += thing->count;
  return ClampToInt(sum);
}

// More than a question: it sends the event to the listeners, just as adding does.
bool Role::CanAddThing(const std::string& tid, int count) { return AllowedCount(tid, count) > 0; }

// Whoever refuses a part of it answers with what is left.
int Role::AllowedCount(const std::string& tid, int count) {
  static const std::string love = RelationText::BufferThingId(RoleFeel::Lover);
  if (count < 1 || (tid == love && !IsAdult())) return 0;
  // Listeners answer during this call by setting addCountOverride or addCancelled. Both are reset
  // as they are read, the first even when the second refuses, or an old answer would rule the next
  // request. Asked for 5, an override of 3 gives 3, and one of 9 still gives 5.
  Common::Emit(Event::RoleAddThing, {this, tid, count});
  int left = std::exchange(addCountOverride, -1);
  if (std::exchange(addCancelled, false)) return 0;
  return left == -1 ? count : std::min(left, count);
}

bool Role::HoldsSeparately(const std::string& tid) {
  return (!IsClass() || GetTypeOfId(tid) == ThingType::Building) && IsUniqueOf(tid);
}

Found<Thing> Role::AddThing(const std::string& tid, int count) {
  constexpr int maxObjects = 10000;  // at a time: what does not stack takes memory
  count = AllowedCount(tid, count);
  if (count < 1) return nullptr;
  bool separate = HoldsSeparately(tid);
  Ref<Thing> thing;
  int left = separate ? std::min(count, maxObjects) : count;
  do {  // what is used up on receipt leaves no stack to add to
    thing = AddOneThing(tid);
    if (!thing) return nullptr;
  } while (--left > 0 && (separate || things.Get(thing->id) != thing));
  // For a stack one round is enough: of 500 the first is added above and the other 499 here.
  // Separate pieces have brought left down to 0 by now.
  if (left > 0) thing->SetCount(GameUtil::AddClamp(thing->count, left));
  if (tid == Counter::Effort) AddMind(EffortOfEach(*this, std::exchange(thing->count, 0)));
  Common::Emit(Event::RoleSetThing, {this, thing, count});
  SetChanged(true);
  CheckExp(thing.Get());
  return thing.Get();
}

bool Role::AddThing(Ref<Thing> thing, int count, bool check) {
  if (check && !CanAddThing(thing->tid, count)) return false;
  // Does nothing when the id is already taken. The lookup after it then finds another object,
  // which gets the count, and the given one isn't kept.
  AttachThing(thing);
  Ref<Thing> held = things.Get(thing->id);
  if (held && held != thing) {
    held->SetCount(GameUtil::AddClamp(held->count, count));  // there was a stack of it
    thing = held;
  } else {
    thing->SetCount(count);
  }
  thing->SetNeedSave(true);
  Common::Emit(Event::RoleSetThing, {this, thing});
  SetChanged(true);
  return true;
}

Found<Thing> Role::AddOneThing(const std::string& tid) {
  bool separate = HoldsSeparately(tid);
  Ref<Thing> thing = separate ? nullptr : things.Get(tid);
  if (thing) {
    thing->SetCount(GameUtil::AddClamp(thing->count, 1));
  } else {
    thing = ThingFactory::Create(tid);
    if (!thing) return nullptr;
    // Has to come before AttachThing, which uses the id as key; under the tid the next one finds
    // this stack.
    if (!separate) thing->id = tid;
    thing->SetNeedSave(true);
    AttachThing(thing);
  }
  // Using it may remove it at once, which is what the loop in AddThing looks out for.
  if (IsPlayer && autoUse && thing->IsAutoUse()) thing->Use(this);
  return thing.Get();
}

void Role::AttachThing(Ref<Thing> thing) {
  if (things.Has(thing->id)) return;
  things[thing->id] = thing;
  thing->SetOwner(this);
}

void Role::AddThingsByText(const std::string& text, Gifts* results, int times) {
  for (auto& entry : C::Entries(text, '-'))
    if (Ref<Thing> thing = AddThingFromParts(entry, times); thing && results)
      results->push_back(Make<ThingGetEntry>(thing->tid, ClampToInt(int64_t{entry.Int(1, 1)} * times)));
}

// Id, count, level with its progress, star; "+" before the id puts it on.
Found<Thing> Role::AddThingFromParts(const C::Entry& entry, int times) {
  std::string id = entry.Text(0);
  const bool worn = id.starts_with('+');
  if (worn) id.erase(0, 1);
  if (!C::IsSet(id)) return nullptr;
  Ref<Thing> thing = AddThing(id, ClampToInt(int64_t{entry.Int(1, 1)} * times));
  if (!thing) return nullptr;
  if (auto item = As<ThingItem>(thing)) item->SetGrown(entry.Float(2), entry.Int(3));
  if (worn) thing->SetEquipped(true);
  return thing.Get();
}

// Goes from object to object until the count is met or none is left, so three separate pieces take
// three rounds. At least 1 is taken from each, or an object with count 0 would hold the loop
// forever. A counter pays everything in one round and may end below zero.
void Role::RemoveThing(const std::string& id, int count) {
  if (id == Counter::Effort) return SpendMind(EffortOfEach(*this, count));
  std::string tid = id;  // perhaps that of a thing that ends here
  while (count > 0) {
    Ref<Thing> thing = FindThingByTid(tid);
    if (!thing) return;
    int taken = IsKindFive(tid) ? count : std::min(count, std::max(1, thing->count));
    Take(thing.Get(), taken);
    count -= taken;
    Common::Emit(Event::RoleSetThing, {this, thing});
    SetChanged(true);
    RemoveIfEmpty(thing.Get());
  }
}

void Role::RemoveThing(Thing* thing, int count) {
  if (thing->IsUnique())
    RemoveThingByKey(thing->id, count);
  else
    RemoveThing(thing->tid, count);
}

// Takes from this one object alone, even if others have the same tid. A counter isn't left in debt
// here.
void Role::RemoveThingByKey(const std::string& key, int count) {
  Ref<Thing> thing = things.Get(key);
  if (!thing) return;
  Take(thing.Get(), count);
  if (thing->count < 0) thing->SetCount(0);
  RemoveIfEmpty(thing.Get());
  Common::Emit(Event::RoleSetThing, {this, thing});
  SetChanged(true);
}

// Counters such as money stay when nothing is left, and may even show a debt.
void Role::Take(Thing* thing, int count) {
  int left = GameUtil::SubClamp(thing->count, count);
  thing->SetCount(left);
  thing->SetNeedSave(true);
  if (left > 0 || IsKindFive(thing->tid)) return;
  // With the count at 0, DecrementThing lowers it no further and goes on to remove the object from
  // the map.
  thing->SetCount(0);
  DecrementThing(thing);
}

void Role::DecrementThing(Thing* gone) {
  // The map may hold the last reference, and the object is still needed after it is removed there.
  Ref<Object> keep(gone);
  bool counter = IsKindFive(gone->tid);
  gone->SetCount(counter ? gone->count - 1 : std::max(0, gone->count - 1));
  // Another object may have the id by now; it must not be removed in place of this one.
  if (counter || gone->count > 0 || things.Get(gone->id) != gone) return;
  things.Remove(gone->id);
  if (gone->type != ThingType::Role) gone->OnDispose();  // a role goes on without its owner
  if (gone->Power()) SetPowerDirty(true);
}

void Role::RemoveIfEmpty(Thing* thing) {
  if (thing->count > 0) return;
  Ref<Object> keep(thing);
  // Read before the thing is taken off, as eq tells nothing afterwards.
  const bool worn = thing->eq && thing->type & (ThingType::Equipment | ThingType::Skill);
  thing->SetEquipped(false);
  Common::Emit(Event::RoleRemoveThing, {this, thing});
  if (worn && !IsClass()) MakeDoWithout(*thing);  // what a place has lies in its stores until its yard takes it up
}

Found<Thing> Role::GetEquipped(int type, int subKind) {
  for (auto& [key, thing] : things.Each())
    if (thing->eq && thing->type == type && (subKind == -1 || thing->Param0() == subKind)) return thing.Get();
  return nullptr;
}

Found<Equipment> Role::GetEquipment(int equipmentKind) {
  return dynamic_cast<Equipment*>(GetEquipped(ThingType::Equipment, equipmentKind).Get());
}

std::vector<Ref<BattleState>> Role::GetActiveStates() { return ThingsOf<BattleState>(); }

// Group 2 may have three states at a time and group 3 one; 0 means that the group has no limit of
// its own.
int Role::StateLimit(int group) {
  constexpr std::array limits{0, 0, 3, 1};
  return group >= 0 && group < static_cast<int>(limits.size()) ? limits[group] : 0;
}

Ref<RoleState> Role::AddState(Ref<RoleState> state, GameCallback callback) {
  if (!state || IsDown()) return nullptr;
  if (auto battle = As<BattleState>(state); battle && !MakeRoom(*battle)) return nullptr;
  if (!CanAddThing(state->tid, 1)) return nullptr;
  // The callback gets the state before the role holds it. AddThing is then told not to check, as
  // that would send the event a second time.
  callback({state});
  AddThing(state, 1, false);
  return state;
}

// Ends the states of a battle that give way to a new one. False when a stronger one of its kind is in force.
bool Role::MakeRoom(BattleState& state) {
  // Level decides first among states of the same effect. Against a held level 3, a new 2 is
  // refused, and a new 5 ends them all and needs no further room. At equal level just those with
  // the same tid are replaced, and the limits below apply.
  auto active = GetActiveStates(), same = active;
  std::erase_if(same, [&](auto& other) { return other->EffectKind() != state.EffectKind(); });
  int known = same.empty() ? 0 : same[0]->Level();
  if (!same.empty() && known > state.Level()) return false;
  if (!same.empty() && known < state.Level()) {
    for (auto& weaker : same) weaker->End();
    return true;
  }
  auto replaced = [&](auto& other) { return other->tid == state.tid && other->EffectKind() == state.EffectKind(); };
  for (auto& other : same)
    if (replaced(other)) other->End();
  // Those that have ended must leave both lists, or they would count against the limits and might
  // be ended twice.
  std::erase_if(same, replaced);
  std::erase_if(active, replaced);

  int limit = StateLimit(SkillEffectType::KindDigit(static_cast<int>(state.EffectKind())));
  // At most one state ends here: the first of the same effect when the group is full, otherwise
  // the first of all when more than three remain.
  if (limit > 0 && static_cast<int>(same.size()) >= limit)
    same[0]->End();
  else if (active.size() > 3)
    active[0]->End();
  return true;
}

Ref<RoleState> Role::AddStateById(const std::string& tid, GameCallback callback) {
  return AddState(As<RoleState>(ThingFactory::Create(tid)), callback);
}
