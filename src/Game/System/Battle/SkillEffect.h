// What a skill does in a battle beyond its blow: whom it reaches, when, how likely, and by which effect types.
#pragma once
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Common/Events.h"
#include "Game/Entity/BaseObject.h"

class Role;
class RoleState;
class SkillEffectType;
class Thing;

class SkillEffect : public BaseObject {
 public:
  enum class Side { Enemy, Self };
  enum class Range { None = -1, Attack = 0, Horizontal = 1, Vertical = 2, All = 3, Back = 4, Event = 5 };
  enum class Trigger { Attack, Now, Hp, Hit };

  Weak<Thing> owner;
  int triggerCount = 0;  // since it began to listen
  int healthAside = 0;   // that its bearer gets back when it stops: what it took and gave counts in the fight alone

  std::string TableName() override { return "skill_effect"; }
  std::string GetDesc() override;
  static std::vector<Ref<SkillEffect>> ParseList(const std::string& text, Thing* owner);  // "0" gives none
  const std::vector<Ref<SkillEffectType>>& EffectTypes();

  // Targets.
  Range TargetType() { return static_cast<Range>(Column("target_type").ToInt()); }
  Side TargetGroup() { return static_cast<Side>(Column("target_group").ToInt()); }
  int TargetNum() { return Column("target_num").ToInt(); }  // below 1 all
  bool TargetRandom() { return Column("target_random").ToStr() == "1"; }
  static std::string TargetText(Range range, Side side, int index);

  // When it fires. Effects with an event of their own listen between Subscribe and Unsubscribe.
  Trigger TriggerType() { return static_cast<Trigger>(Column("trigger_type").ToInt()); }
  int BaseChance() { return Column("trigger_chance").ToInt(); }
  int TriggerChance();
  bool RollChance();
  void Subscribe();
  void Unsubscribe();
  void Fire(Role* role, bool on);
  static constexpr const char* eTrigger = Event::SkillEffectTrigger;  // the effect, and whom it happened to

 private:
  bool MayFire() { return Column("trigger_times").ToInt() == 0 || triggerCount < Column("trigger_times").ToInt(); }
  bool IsHeldBy(const Role* role);
  void OnRoleHit(Ref<Role> by, Ref<Role> target);
  void OnSetSp(Args& args);
  std::optional<std::vector<Ref<SkillEffectType>>> effectTypes;  // once they are read
};

// One effect: damage, healing, a state, the end of a state.
class SkillEffectType : public BaseObject {
 public:
  enum class EffectKind {
    Attack = 0,
    AtkDamage = 1,
    Damage = 2,
    Heal = 100,
    AddBuffer = 600,
    RemoveThing = 601,
    Special = 900
  };
  enum class SpecialKind { AddFp };

  Weak<SkillEffect> skillEffect;
  static inline Weak<Thing> paramSource;  // whose parameter is being asked for

  std::string TableName() override { return "effect_type"; }
  std::string GetDesc() override;
  static std::vector<Ref<SkillEffectType>> ParseList(const std::string& text, SkillEffect* effect);

  EffectKind Kind() { return static_cast<EffectKind>(Column("type").ToInt()); }
  int SubType() { return Column("sub_type").ToInt(); }
  int BigType() { return Column("big_type").ToInt(); }
  std::string Param0() { return Column("param0").ToStr(); }
  std::string Param1() { return Column("param1").ToStr(); }

  // Its numbers, with what the skill and its owner add.
  bool HasParam(int index);
  std::string ParamName(int index);
  int GetParam(int index);
  int Value() { return GetParam(0); }
  int Value1() { return GetParam(1); }
  float Rate() { return GetParam(0) / 100.0f; }

  // The state that AddBuffer lays on.
  Ref<RoleState> MakeState();
  Ref<JsonObject> StateConfig();
  static int KindDigit(int number);
};
