// Something that somebody has asked for, or a step of the main story. A task watches the events that bring it on,
// counts, and pays its reward.
//
// Task.cpp holds its life and rewards, TaskTargets.cpp what it waits for.
#pragma once
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"

class Place;
class Role;
class Thing;
class ThingGetEntry;

class Task : public BaseObject {
 public:
  enum class TaskType { Main, Branch };
  enum class TriggerType { None, Auto };
  enum class TargetType { None = -1, Role, Thing, Place, Event };  // none: only the story ends it
  enum class RoleTaskAction { Battle, Talk, Give, InTeam, PlayWith, Attack, MakeLove, Relation, Property };
  enum class ThingTaskAction { Give, Own };
  enum class PlaceTaskAction { Goto };
  enum class BonusType { Thing, Event, Feel };
  using Entries = std::vector<Ref<ThingGetEntry>>;

  static inline const std::vector<std::string> RequirementKeys{
      "lv", "star", "quality", "power"};  // least "lv", "star", "quality" and "power" of a target

  TriggerType triggerType = TriggerType::None;
  std::string param0, param1;  // the chosen targets, and what is asked of them
  int target = -1;             // how often; -1 as the row has it
  std::string bonusItem;       // replaces the reward of the row
  std::string targetNames, targetText;
  bool arriving = false;  // it has come just now, and may be done already

  std::string TableName() override { return "task"; }
  void Init() override;
  // Made by a story event with its own targets, count, reward and words.
  void InitFromJson(const Ref<JsonObject>& json);
  void OnDispose() override;
  void Fields(Record& r) override;
  std::string DisplayName() override;
  Ref<Sprite> IconSprite() override;  // of what it is about
  void SetCustomName(const std::string& name) override { customName = name; }
  std::string GetDesc() override;
  void SetCustomDesc(const std::string& desc) { customDesc = desc; }

  // What the row says.
  TaskType TypeOf() { return static_cast<TaskType>(Column("type").ToInt()); }
  int SubType() { return Column("sub_type").ToInt(); }
  TargetType TargetTypeOf() { return static_cast<TargetType>(Column("com_type").ToInt()); }
  RoleTaskAction RoleActionOf() { return static_cast<RoleTaskAction>(Column("com_sub_type").ToInt()); }
  ThingTaskAction ThingActionOf() { return static_cast<ThingTaskAction>(Column("com_sub_type").ToInt()); }
  PlaceTaskAction PlaceActionOf() { return static_cast<PlaceTaskAction>(Column("com_sub_type").ToInt()); }
  BonusType BonusTypeOf() { return static_cast<BonusType>(Column("bonus_type").ToInt()); }
  bool IsThingGive() { return TargetTypeOf() == TargetType::Thing && ThingActionOf() == ThingTaskAction::Give; }
  bool IsBad() { return Column("bad").ToStr() == "1"; }
  bool IsClassTask() { return Column("class").ToInt() == 1; }
  bool CanRemove();  // not where something follows

  // Progress.
  int Count() { return count; }
  void SetCount(int n);
  void AddCount(int n);
  int TargetCount() { return target != -1 ? target : Column("target").ToInt(); }
  bool IsCountReached() { return count >= TargetCount(); }
  bool IsOver() { return over || (IsCountReached() && !IsThingGive()); }
  void SetOver(bool value);

  // The reward, which some tasks pay several times.
  void ClaimReward();
  int Got() { return got; }
  int ClaimLimit() { return Column("get_num").ToInt(); }
  bool AllGot() { return ClaimLimit() >= 1 && got >= ClaimLimit(); }
  std::string BonusItem() { return !bonusItem.empty() ? bonusItem : Column("bonus_item").ToStr(); }
  const Entries& BonusEntries();
  std::string BonusDesc();
  Found<Role> RewardRole();  // the player, or the place role for the tasks of a class
  void RunAddEvents();

  // Targets. Nobody under 18 is one for a fight, a team, an outing or love.
  const Ids& TargetIds() { return targetIds; }
  bool IsOutOfReach();  // the place that it leads to is gone
  bool HasTargets() { return !targetIds.empty() || TargetTypeOf() == TargetType::None; }
  const Ids& AcceptedThings() { return acceptedThings; }  // any when empty
  void Recount();
  void HandIn();   // gives the things that were asked for
  void Unwatch();  // it hears of nothing any more

 private:
  std::string Reward();
  void Pay();
  void PayThings(Role& to);
  void PayFeelings(Role& to);
  void PayEvents();
  void RunEvents(const Name& column);

  void ChooseTargets();
  static void PreferElsewhere(Ids& places);
  bool MayBeTarget(const std::string& id);
  void ChooseThings();
  void ReadRequirements();
  bool Meets(Thing& thing);
  bool IsTarget(const std::string& id) { return Contains(targetIds, id); }
  std::vector<Ref<Thing>> ThingsWanted(const std::string& entry, Role& holder);

  // What it waits for.
  void Watch();
  void WatchRoles();
  template <class Handler>
  void On(const char* event, Handler handler);
  void OnRoleBattle(const std::string& a, const std::string& b, int winner, Ref<Object> battle);
  void OnRoleTalk(Ref<Role> role, Ref<Role> speaker);
  void OnRoleGive(Ref<Role> giver, Ref<Role> receiver, const Entries& given);
  void OnPlayerTeam();
  void OnPlayerPlayWith(const std::string& id, const Entries& learned);
  void OnRoleAttack(Ref<Role> attacker, Ref<Role> target, Ref<Thing> used, Ref<Thing> left);
  void OnRoleMakeLove(Ref<Role> role, Ref<Role> partner, Ref<Role> child);
  void OnRoleRelation();
  void OnRoleGrown(Ref<Role> role);
  void OnRoleSetThing(Ref<Role> role, Ref<Thing> thing);
  void OnThingGrown(Ref<Thing> thing);
  void OnPlaceSet(Ref<Place> place);
  void OnGameEvent(const std::string& id);

  std::string customName, customDesc;
  bool over = false;
  int count = 0, got = 0;
  Ids targetIds, acceptedThings;
  OrderedMap<int> requirements;
  std::optional<Entries> bonusEntries;
  std::vector<std::pair<const char*, GameCallback>> watched;
};
