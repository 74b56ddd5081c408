/*
 * Decides what a task waits for, listens for it and turns what it hears into a count. Watch
 * chooses the targets and then signs up for the events that matter to that sort of task. Some
 * handlers add to the count as things happen. Others have it worked out afresh from the present
 * state, mainly through Recount, so the same fact isn't counted twice. A task that asks for things
 * to be given is not over by its count: HandIn has to take them and close it.
 */
#include <numeric>

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/ModUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Entity/ThingItem.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"

namespace {
// Roles are asked first, by property, since they are things too. Level and star belong to a
// ThingItem; another thing has 0 there and so fails a requirement, which is at least 1.
int ValueOf(Thing& thing, const Name& key) {
  if (dynamic_cast<Role*>(&thing)) return thing.GetPropValue(key);
  auto* grown = dynamic_cast<ThingItem*>(&thing);
  if (key.text == "lv") return grown ? grown->Level() : 0;
  if (key.text == "star") return grown ? grown->Star() : 0;
  return key.text == "quality" ? thing.Quality() : thing.Power();
}

std::string TidOf(ThingGetEntry& given) { return given.data.IsText() ? given.data.ToStr() : given.id; }
}  // namespace

// --- Who or what

// Chosen once: the record keeps it.
void Task::ChooseTargets() {
  // A choice that is already there, from the record or a story event, is kept. Drawing again would
  // change the task under the player's hands.
  if (param0.empty()) {
    const std::string list = Column("param0").ToStr();
    // One ";" anywhere makes it the separator, and the entries are then alternatives.
    const char* between = list.find(';') == list.npos ? "," : ";";
    Ids ids = Split(list, between);
    std::erase_if(ids, [this](auto& id) { return !MayBeTarget(Split(id, "-")[0]); });
    if (TargetTypeOf() == TargetType::Place && *between == ';') PreferElsewhere(ids);  // one of them
    // A single entry is joined without a ";", so nothing would show that its weight is one. Of
    // "12-30;15-70", with 15 ruled out, "12-30" is left and becomes "12".
    if (ids.size() == 1 && *between == ';') ids[0] = Split(ids[0], "-")[0];  // all that is left, whatever its weight
    if (!ids.empty()) param0 = Join(";", Common::ParsePick(Join(between, ids), true));
  }
  targetIds = param0.empty() ? Ids() : Split(param0, ";");
  // Asked again because a kept choice may no longer fit, say when a place has gone since. If
  // nobody is left, HasTargets fails and CreateTask gives the task up.
  std::erase_if(targetIds, [this](auto& id) { return !MayBeTarget(id); });
  if (TargetTypeOf() == TargetType::Event) return;  // it has no name to show
  std::vector<std::string> names;
  for (auto& id : targetIds) {
    // Ids with a number below 1 stay targets, but are left out of the names.
    if (ModUtil::IdNumber(id) < 1) continue;
    names.push_back(TargetTypeOf() == TargetType::Place  ? Place::GetPlaceName(id)
                    : TargetTypeOf() == TargetType::Role ? Role::GetRoleName(id)
                                                         : Thing::GetShowName(id));
  }
  targetNames = C::List(names);
}

// Nobody is sent to their own place, or where they are, as long as there is another.
void Task::PreferElsewhere(Ids& places) {
  auto player = GameUtil::Player();
  Ids others = places;
  std::erase_if(others, [&](auto& entry) {
    const std::string id = Split(entry, "-")[0];
    return id == GameUtil::CurGame()->PlaceId() || (player && id == player->ClassId());
  });
  // If the places ruled out are all there are, the list stays as it was, since an empty one would
  // leave the task without a target.
  if (!others.empty()) places = others;
}

// A lost place in the row is enough by itself, even for a finished task. The targets of a place
// task matter only until it is over, and one that still stands keeps the task in reach. With no
// targets at all, all_of is true and the task counts as out of reach.
bool Task::IsOutOfReach() {
  const auto gone = [](const std::string& place) { return PlaceSystem::active->PlaceDie(place); };
  return gone(Column("place").ToStr()) ||
         (TargetTypeOf() == TargetType::Place && !IsOver() && std::ranges::all_of(targetIds, gone));
}

bool Task::MayBeTarget(const std::string& id) {
  if (TargetTypeOf() == TargetType::Place) return !PlaceSystem::active->PlaceDie(id);
  // "0" is no single person but stands for anybody, or for the player in a Property task, so there
  // is nobody to look up here.
  if (TargetTypeOf() != TargetType::Role || id == "0") return true;
  switch (RoleActionOf()) {
    case RoleTaskAction::Battle:
    case RoleTaskAction::Attack: {
      auto role = RoleSystem::active->GetRole(id);
      return role && role->MayFight();
    }
    case RoleTaskAction::InTeam:
    case RoleTaskAction::PlayWith:
    case RoleTaskAction::MakeLove: return Role::IsAdultId(id);
    // Age is asked when the bit for Lover is set in param1; other relations are open to everybody.
    case RoleTaskAction::Relation: return !(Column("param1").ToInt() & RoleFeel::Lover) || Role::IsAdultId(id);
    default: return true;
  }
}

void Task::ChooseThings() {
  // As with the targets, a choice made before is kept, and the row is drawn from only when there
  // is none. If the row has none either, the list stays empty and any thing will do.
  if (param1.empty())
    if (const std::string list = Column("param1").ToStr(); C::IsSet(list))
      param1 = Join(";", Common::ParsePick(list, true));
  acceptedThings = param1.empty() ? Ids() : Split(param1, ";");
  std::vector<std::string> names;
  for (auto& id : acceptedThings) names.push_back(Thing::GetShowName(id));
  targetText = C::List(names);
}

void Task::ReadRequirements() {
  requirements.Clear();
  // Values stand in the order of RequirementKeys, and 0 or less asks for nothing: "10;0;3" means
  // level 10 and quality 3, with star and power left free.
  const auto least = C::Fields(Column("param1"), ';');
  std::vector<std::string> told;
  for (size_t i = 0; i < RequirementKeys.size(); ++i) {
    if (least.Int(i) <= 0) continue;
    requirements[RequirementKeys[i]] = least.Int(i);
    told.push_back(BaseBattleObject::GetPropName(RequirementKeys[i]) + " " + std::to_string(least.Int(i)));
  }
  targetText = C::List(told);
}

bool Task::Meets(Thing& thing) {
  // They must hold together; without requirements anything passes.
  for (auto [key, least] : requirements.Each())
    if (ValueOf(thing, key) < least) return false;
  return true;
}

// --- Listening

template <class Handler>
void Task::On(const char* event, Handler handler) {
  // The callback is stored because Off needs it again later. The event name is kept as a bare
  // pointer, so it has to be a constant that outlives the task.
  watched.emplace_back(event, GameCallback(this, handler));
  Common::On(event, watched.back().second);
}

void Task::Unwatch() {
  // The list is emptied in the same step, so a second call finds nothing to take off.
  for (auto& [event, handler] : std::exchange(watched, {})) Common::Off(event, handler);
}

void Task::Watch() {
  // Watching anew without this would leave two handlers for an event, and it would count double.
  Unwatch();
  if (TargetTypeOf() == TargetType::None) return;
  ChooseTargets();
  switch (TargetTypeOf()) {
    case TargetType::Role: return WatchRoles();
    case TargetType::Thing:
      ReadRequirements();
      // Without a reward item, param1 holds what the targets are worth: prices of 30 and 50 with a
      // count of 3 give (30 + 50) * 3 = 240. The sum is 64 bits wide and is cut to the range of
      // int at the end. ReadRequirements isn't disturbed, as it reads the column and not this
      // field.
      if (BonusItem().empty()) {
        int64_t price = 0;
        for (auto& id : targetIds)
          if (auto row = Thing::GetConfigData(id)) price += Thing::GetPrice(row);
        param1 = std::to_string(ClampToInt(price * TargetCount()));
      }
      On(Event::RoleSetThing, &Task::OnRoleSetThing);
      if (IsThingGive()) return;
      // Owning can also come true without a new thing, when one that is held gains a level or a
      // star.
      On(Event::ThingLv, &Task::OnThingGrown);
      return On(Event::ThingStar, &Task::OnThingGrown);
    case TargetType::Place: return On(Event::PlaceSet, &Task::OnPlaceSet);
    case TargetType::Event: return On(Event::GameEvent, &Task::OnGameEvent);
    case TargetType::None: return;
  }
}

void Task::WatchRoles() {
  switch (RoleActionOf()) {
    case RoleTaskAction::Battle:
      targetText = C::Text(3650 + Column("param1").ToInt());
      return On(Event::RoleBattle, &Task::OnRoleBattle);
    case RoleTaskAction::Talk: return On(Event::RoleTalk, &Task::OnRoleTalk);
    case RoleTaskAction::Give: ChooseThings(); return On(Event::RoleGive, &Task::OnRoleGive);
    case RoleTaskAction::InTeam: return On(Event::PlayerTeam, &Task::OnPlayerTeam);
    case RoleTaskAction::PlayWith: ChooseThings(); return On(Event::PlayerPlayWith, &Task::OnPlayerPlayWith);
    case RoleTaskAction::Attack: return On(Event::RoleAttack, &Task::OnRoleAttack);
    case RoleTaskAction::MakeLove:
      if (Column("param1").ToInt() > 1) targetText = Role::GetRoleName(Column("param1").ToStr());
      return On(Event::RoleMakeLove, &Task::OnRoleMakeLove);
    case RoleTaskAction::Relation: return On(Event::RoleFeelRelation, &Task::OnRoleRelation);
    case RoleTaskAction::Property:
      ReadRequirements();
      for (auto* event : {Event::RoleSetLv, Event::RoleSetStar, Event::RoleSetPower}) On(event, &Task::OnRoleGrown);
      return;
  }
}

void Task::OnRoleBattle(const std::string& a, const std::string& b, int winner, Ref<Object> battle) {
  auto hero = RewardRole();
  auto info = As<BattleInfo>(battle);
  const int side = hero && info ? info->GroupOf(hero->tid) : -1, wanted = Column("param1").ToInt();
  if (side == -1 || !(IsTarget(a) || IsTarget(b))) return;
  // A wanted -1 takes either outcome, 0 a win of the hero's side, and another number a fight that
  // this side didn't win. With the hero in group 1 and winner 1, a wanted 0 counts and a wanted 1
  // does not.
  if (wanted == -1 || (wanted == 0) == (side == winner)) AddCount(1);
}

void Task::OnRoleTalk(Ref<Role> role, Ref<Role> speaker) {
  auto hero = RewardRole();
  if (role && hero && speaker == hero && IsTarget(role->tid)) AddCount(1);
}

void Task::OnRoleGive(Ref<Role> giver, Ref<Role> receiver, const Entries& given) {
  auto hero = RewardRole();
  if (!hero || giver != hero || !receiver || !IsTarget(receiver->tid)) return;
  for (auto& gift : given) {
    if (!gift || gift->Count() < 1) continue;
    // Where anything will do, an entry counts once, whatever its amount. Where certain things are
    // asked for, the pieces count: 5 of an accepted thing add 5.
    if (acceptedThings.empty())
      AddCount(1);
    else if (Contains(acceptedThings, TidOf(*gift)))
      AddCount(gift->Count());
  }
}

void Task::OnPlayerTeam() {
  auto player = GameUtil::Player();
  // Set and not added, so somebody who leaves the team and joins again still counts once.
  SetCount(static_cast<int>(
      std::count_if(targetIds.begin(), targetIds.end(), [&](auto& id) { return player && player->InTeam(id); })));
}

void Task::OnPlayerPlayWith(const std::string& id, const Entries& learned) {
  const bool asked = acceptedThings.empty() || std::any_of(learned.begin(), learned.end(), [&](auto& thing) {
                       return thing && thing->Count() > 0 && Contains(acceptedThings, TidOf(*thing));
                     });
  if (asked && IsTarget(id)) AddCount(1);
}

// With a certain thing, or so that a certain state is left behind.
void Task::OnRoleAttack(Ref<Role> attacker, Ref<Role> target, Ref<Thing> used, Ref<Thing> left) {
  const std::string by = Column("param1").ToStr();
  const bool asked = !C::IsSet(by) || (used && used->tid == by) || (left && left->tid == by);
  if (attacker && attacker->IsPlayer && target && IsTarget(target->tid) && asked) AddCount(1);
}

void Task::OnRoleMakeLove(Ref<Role> role, Ref<Role> partner, Ref<Role> child) {
  const std::string wanted = Column("param1").ToStr();
  if (!role || !role->IsPlayer || !partner || !IsTarget(partner->tid)) return;
  // Unset, no child is needed; "1" asks for a child, whoever it is, and another value for the
  // child with that id.
  if (!C::IsSet(wanted) || (child && (wanted == "1" || child->tid == wanted))) AddCount(1);
}

void Task::OnRoleRelation() { Recount(); }
void Task::OnRoleGrown(Ref<Role> role) {
  // Recount reads "0" as the player in these tasks, so the player's own growth has to get through
  // here as well.
  if (role && (IsTarget(role->tid) || (role->IsPlayer && IsTarget("0")))) Recount();
}
void Task::OnRoleSetThing(Ref<Role> role, Ref<Thing>) {
  if (role && role == RewardRole()) Recount();
}
void Task::OnThingGrown(Ref<Thing> thing) {
  if (thing && thing->owner == RewardRole()) Recount();
}
void Task::OnPlaceSet(Ref<Place> place) {
  if (place && IsTarget(place->tid)) AddCount(1);
}
// The story also comes to whoever didn't go where the task leads, but that's no errand done.
void Task::OnGameEvent(const std::string& id) {
  // This has to come first, or an unrelated event elsewhere would take the task away.
  if (!IsTarget(id)) return;
  const std::string where = Column("place").ToStr();
  // Removed without a reward or a line in the log. It must return here, as the task has been
  // disposed of and has nothing left to count.
  if (C::IsSet(where) && where != GameUtil::CurGame()->PlaceId()) return TaskSystem::active->RemoveTask(this);
  AddCount(1);
}

// --- What can be counted at any time

namespace {
// Those in the wanted relation; with a number below 0 those who are not. "0" stands for anybody.
int CountRelations(Role& hero, const Ids& ids, int wanted) {
  // Kinds are bits, and one in common is enough: 6 is met by a relation of 2 or of 4, and -6 by
  // somebody who has neither.
  const int kinds = std::abs(wanted);
  if (Contains(ids, "0")) return static_cast<int>(RelationSystem::Related(hero.tid, kinds).size());
  return static_cast<int>(std::count_if(ids.begin(), ids.end(), [&](auto& id) {
    return ((RelationSystem::active->GetSpecialRelation(hero.tid, id) & kinds) != 0) == (wanted >= 0);
  }));
}
}  // namespace

void Task::Recount() {
  auto hero = RewardRole();
  // Without targets the loop below would leave the largest int as the count, and the task would be
  // done at once.
  if (!hero || targetIds.empty()) return;
  if (TargetTypeOf() == TargetType::Thing) {
    int least = kMaxInt;
    for (auto& entry : targetIds) {
      int64_t held = 0;
      for (auto& thing : ThingsWanted(entry, *hero)) held += thing->count;
      // The scarcest entry decides, since the count is asked of each: 5 of one thing and 2 of
      // another make 2.
      least = std::min(least, ClampToInt(held));
    }
    return SetCount(least);
  }
  // Fights, talks and the like leave nothing behind to count, so their number stays as the events
  // made it. That lets AddTask call this for whatever task has come.
  if (TargetTypeOf() != TargetType::Role) return;
  if (RoleActionOf() == RoleTaskAction::Relation)
    return SetCount(CountRelations(*hero, targetIds, Column("param1").ToInt()));
  if (RoleActionOf() != RoleTaskAction::Property) return;
  SetCount(static_cast<int>(std::count_if(targetIds.begin(), targetIds.end(), [this](auto& id) {
    auto role = RoleSystem::active->GetRole(id == "0" ? GameUtil::PlayerId : id);
    return role && Meets(*role);
  })));
}

// Of an entry: an id, "?" and an id for all of its type, or "#" and the number of a kind.
std::vector<Ref<Thing>> Task::ThingsWanted(const std::string& entry, Role& holder) {
  auto things = entry[0] == '?'   ? holder.GetThings(Thing::GetTypeOfId(entry.substr(1)))
                : entry[0] == '#' ? holder.GetThingsBySubType(Value(entry.substr(1)).ToInt())
                                  : holder.GetThingsByTid(entry);
  // Recount and HandIn both come through here, so what is taken meets the same requirements as
  // what was counted.
  std::erase_if(things, [this](auto& thing) { return !Meets(*thing); });
  return things;
}

void Task::HandIn() {
  auto hero = RewardRole();
  if (!hero || !IsCountReached()) return;
  for (auto& entry : targetIds) {
    // Each entry owes the full count by itself. With 3 asked for and stacks of 2 and 5, it takes
    // 2, then 1, and stops at the next stack because nothing is left to take.
    int left = TargetCount();
    for (auto& thing : ThingsWanted(entry, *hero)) {
      const int taken = std::min(left, thing->count);
      if (taken < 1) break;
      hero->RemoveThing(thing.Get(), taken);
      left -= taken;
    }
  }
  // Needed because IsOver ignores a reached count for tasks that give things.
  SetOver(true);
}
