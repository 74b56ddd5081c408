// Something that has hold of a role: a poison, the strength that a bond gives, a stun in battle, a fate.
#pragma once
#include "Game/Entity/Thing.h"

struct RoleStateTypes {
  enum Type : int { Poison = 0, Relation = 1, Prop = 2, DontAddThing = 3, None = 4, Battle = 5, Fate = 6 };
};
using RoleStateType = RoleStateTypes::Type;

class RoleState : public Thing {
 public:
  enum class BattleEffect {
    Prop = 200,
    Stun = 300,
    Silent = 301,
    DontAddThing = 600,
    SkillEffect = 601,
    Immune = 602,
    NextMust = 603,
  };

  int round = 0;       // years that it has lasted
  Ref<Object> source;  // the skill effect type that laid it on, in a battle

  void Init() override;
  void OnDispose() override;
  std::string Save(Ref<JsonObject> json) override;
  void Load(const std::string& text, Ref<JsonObject> json) override;
  std::string Icon() override;
  void OnOwnerSet() override;
  void SetEquipped(bool value) override;
  Ref<Thing> UnequipSameKind() override;
  bool IsEquipKind() override { return StateType() == RoleStateType::Relation || StateType() == RoleStateType::Fate; }
  int KindCode() override;

  RoleStateType StateType() { return static_cast<RoleStateType>(Param0()); }
  bool IsPoison() { return StateType() == RoleStateType::Poison; }
  bool IsBattle() { return StateType() == RoleStateType::Battle; }
  BattleEffect EffectKind() { return static_cast<BattleEffect>(Column("param1").ToInt()); }
  bool Param5Flag() { return Column("param5").ToInt() == 1; }  // harmful
  int Level() { return Quality(); }
  static bool IsPoisonId(const std::string& id);

  // Over the years.
  void UpdateRound() override;
  int Duration() { return Column("param4").ToInt(); }  // in rounds; below 1 without end
  std::vector<std::string> RoundEffects();
  void UpdateOn();  // whether a bond or a fate is in force now
  void End();       // undoes what it changed and leaves its role

  // In a battle, in battle time.
  bool AllowsAction() { return !IsBattle() || EffectKind() != BattleEffect::Stun; }
  float BattleDuration();
  float TickInterval();
  float Elapsed() { return Value(param1).ToFloat(); }
  void SetElapsed(float time);
  bool AddBattleTime(float time);  // true when it has ended

  // What a bond of the kind with that role gives its holder (the player when none is given).
  static int RelationBonus(const std::string& roleId, int kind, bool randomise, Role* holder = nullptr);
  std::string RelationProp();

  Ids CureItems();
  bool IsForbiddenThing(const std::string& id);

  std::string Desc() override;
  std::string GetDesc() override;
  std::string BattleDesc();
  std::string RoundStateDesc();
  std::string EffectsDesc();
  std::string PropEffectDesc();
  std::string FateDesc();
  std::string FateShortDesc();
  static std::string FormatPropEntry(const std::string& entry);

 private:
  void ApplyEffects(const std::vector<std::string>& effects, bool record, int textId, int titleId);
  int64_t ApplyEffect(const std::string& entry);
  void ApplyRoundEffects(int textId, int titleId);
  void Undo();
  void StartRelation();
  void StartFate();
  void ApplyBattleEffect();
  void RemoveBattleEffect();
  void Tick();
  void PurgeForbiddenThings();
  static bool IsRecordedProp(std::string_view key);
  std::string DescribeFate(size_t most);
  void OnRoleAddThing(Args& args);
  void OnBattleAddThing(Args& args);
  void OnMustCrit(Args& args);
  void OnMustHit(Args& args);

  std::string record;  // changes to undo
  Ids listedThings, listedRoles;
};
