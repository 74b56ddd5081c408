// A technique that a role has learned.
#pragma once
#include <optional>

#include "Game/Entity/ThingItem.h"

class RoleState;
class SkillEffect;

struct SkillKinds {
  enum Kind : int { Atk = 0, Fp = 1, Fly = 2, Iq = 3, Special = 4 };
};
using SkillKind = SkillKinds::Kind;

// What a battle asks of a skill that is used on somebody.
class ISkillUse {
 public:
  virtual ~ISkillUse() = default;
  virtual bool CanUse() = 0;
  virtual Ref<Object> UseOn(Role* target) = 0;  // what it leaves there: a state, or nothing
  virtual bool CheckHit(Role* target) = 0;
};

class Skill : public ThingItem, public ISkillUse {
 public:
  float Cooldown = 0;  // seconds until it can be used again in this battle

  void Init() override;
  std::string Desc() override;
  std::string EffectsDesc();

  SkillKind SkillType() { return static_cast<SkillKind>(Param0()); }
  static std::string GetKindName(int kind);
  bool IsEquipKind() override { return true; }
  bool CanLock() override { return true; }
  Ref<Thing> UnequipSameKind() override;
  int ActiveEntryCount() override;
  bool IsTopSkill();
  int SubDef() { return GetPropValue("pt_sub_def"); }
  int64_t CachedPower();  // for the order of lists, which forget it before they sort
  void ForgetPower() { powerDirty = true; }
  static const std::vector<float>& PotentialGrades();

  // Levels and stars. The Base forms leave out what talents save: their owner's cost factor.
  int MaxLevel() override;
  int LevelMindCost() override;
  int LevelMoneyCost() override;
  int StarNeed() override;
  virtual float CostFactor();
  int BaseLevelCostI() { return ThingItem::LevelMindCost(); }
  int BaseLevelCostM() { return ThingItem::LevelMoneyCost(); }
  int BaseStarCost() { return ThingItem::StarNeed(); }
  int PropBase(const Name& key) override;
  // The highest magnitude of a property, by the table of a kind.
  static int PropCap(int table, const Name& key);

  // In battles.
  bool CanUse() override;
  void Use(Role* user) override;  // pays for one use
  Ref<Object> UseOn(Role* target) override { return nullptr; }
  bool CheckHit(Role* target) override { return true; }
  float UseFpRatio();
  float UseCd();
  const std::vector<Ref<SkillEffect>>& GetEffects();
  Found<SkillEffect> GetUseTarget();
  int IndexOfEffect(SkillEffect* effect);
  void ArmEffects();   // they listen for what triggers them
  void ResetBattle();  // and stop
  virtual void ApplyToState(Role* owner, RoleState* state);

 protected:
  bool powerDirty = true;
  int64_t power = 0;
  std::optional<std::vector<Ref<SkillEffect>>> effects;  // once they are read
  Ref<SkillEffect> useTarget;
};
