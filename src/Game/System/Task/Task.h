// Something that somebody has asked for, or a step of the main story. A task watches the events that bring it on,
// counts, and pays its reward.
//
// Task.cpp holds its life and rewards, TaskTargets.cpp what it waits for.
#pragma once
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"

class Role;
class Thing;
class ThingGetEntry;

class Task : public BaseObject {
 public:
  enum class TaskType { Main, Branch };
  enum class TriggerType { None, Auto };
  enum class TargetType { Role, Thing, Place, Event };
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

  std::string TableName() override { return "task"; }
  void Init() override;
  void InitFromJson(
      const Ref<JsonObject>& json);  // made by a story event with its own targets, count, reward and words
  void OnDispose() override;
  std::string Save(Ref<JsonObject> json) override;
  void Load(const std::string& text, Ref<JsonObject> json) override;
  std::string DisplayName() override;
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
  bool CanRemove() { return Column("next_task").ToStr() == "0" && Column("can_remove").ToInt() == 1; }

  // Progress.
  int Count() { return count; }
  void SetCount(int n);
  void AddCount(int n);
  int TargetCount() { return target != -1 ? target : Column("target").ToInt(); }
  bool IsCountReached() { return count >= TargetCount(); }
  bool IsOver() { return !over.empty() || (IsCountReached() && !IsThingGive()); }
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

  // Targets.
  const Ids& TargetIds();
  void SetTargetIds(const Ids& ids);
  void Recount();
  void HandIn();  // gives the things that were asked for
  static std::string IdName(const std::string& id);
  static std::string ThingNames(const Ids& ids);
  static Ids ParseIdList(const std::string& text);

 private:
  void OnRoleBattle(Args& args);
  void OnRoleTalk(Args& args);
  void OnRoleGive(Args& args);
  void OnPlayerTeam(Args& args);
  void OnRoleSetPower(Args& args);
  void OnRoleSetThing(Args& args);
  void OnThingLv(Args& args);
  void OnThingStar(Args& args);
  void OnPlaceSet(Args& args);
  void OnGameEvent(Args& args);

  std::string customName, customDesc, over;
  int count = 0, got = 0;
  std::optional<Ids> targetIds;  // once they are read
  Ids acceptedThings;            // any when empty
  OrderedMap<int> requirements;
  std::optional<Entries> bonusEntries;
};
