// A technique with one rule of its own: a second attack, a riposte, a strike at a pressure point, a hidden weapon.
#pragma once
#include "Game/Entity/Skill/Skill.h"

class Equipment;
class SkillAtk;

struct SpecialKinds {
  enum Kind : int { None = 0, AnotherSkillAtk = 1, AtkBack = 2, ClickPoint = 3, HideWeapon = 4 };
};
using SpecialKind = SpecialKinds::Kind;

class SkillSpecial : public Skill {
 public:
  static constexpr const char* PointStateId = "6501";  // what a strike at a pressure point leaves

  void Init() override;
  void OnDispose() override;
  int GetInt(const Name& key) override;
  int KindCode() override;
  int CalcProp(const Name& key, float level = -1) override;

  int Param4() { return Column("param4").ToInt(); }  // SpecialKind
  bool IsAttackKind();
  float UseRatio();  // how often it comes by itself
  void SetUseRatio(float ratio);

  // The second attack and its weapon.
  Found<SkillAtk> GetAnotherAtk();
  void SetAnotherAtk(SkillAtk* skill);
  Found<Equipment> GetAnotherWeapon();
  void SetAnotherWeapon(Equipment* weapon);
  float AnotherRatio();

  bool CanUse() override;
  Ref<Object> UseOn(Role* target) override;
  bool CheckHit(Role* target) override;
  int HideWeaponHit();
  int PointHitValue();
  bool CheckHideWeaponHit(Role* target);
  bool CheckPointHit(Role* target);

 private:
  bool Evaded(int hit, Role* target);
  void OnThingRemoved(Ref<Role> from, Ref<Thing> thing);
  void OnEquip(Ref<Thing> thing);
};
