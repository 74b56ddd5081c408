#include "Game/Entity/Skill/SkillSpecial.h"

#include "Framework/Common/NotBuilt.h"

void SkillSpecial::Init() {
  NotBuilt();
  Skill::Init();
}

void SkillSpecial::OnDispose() {
  NotBuilt();
  Skill::OnDispose();
}

int SkillSpecial::GetInt(const Name& key) {
  NotBuilt();
  return Skill::GetInt(key);
}

int SkillSpecial::KindCode() {
  NotBuilt();
  return Skill::KindCode();
}

int SkillSpecial::CalcProp(const Name& key, float level) {
  NotBuilt();
  return Skill::CalcProp(key, level);
}

bool SkillSpecial::IsAttackKind() {
  NotBuilt();
  return {};
}

float SkillSpecial::UseRatio() {
  NotBuilt();
  return {};
}

void SkillSpecial::SetUseRatio(float ratio) { NotBuilt(); }

Found<SkillAtk> SkillSpecial::GetAnotherAtk() {
  NotBuilt();
  return {};
}

void SkillSpecial::SetAnotherAtk(SkillAtk* skill) { NotBuilt(); }

Found<Equipment> SkillSpecial::GetAnotherWeapon() {
  NotBuilt();
  return {};
}

void SkillSpecial::SetAnotherWeapon(Equipment* weapon) { NotBuilt(); }

float SkillSpecial::AnotherRatio() {
  NotBuilt();
  return {};
}

bool SkillSpecial::CanUse() {
  NotBuilt();
  return Skill::CanUse();
}

Ref<Object> SkillSpecial::UseOn(Role* target) {
  NotBuilt();
  return Skill::UseOn(target);
}

bool SkillSpecial::CheckHit(Role* target) {
  NotBuilt();
  return Skill::CheckHit(target);
}

int SkillSpecial::HideWeaponHit() {
  NotBuilt();
  return {};
}

int SkillSpecial::PointHitValue() {
  NotBuilt();
  return {};
}

bool SkillSpecial::CheckHideWeaponHit(Role* target) {
  NotBuilt();
  return {};
}

bool SkillSpecial::CheckPointHit(Role* target) {
  NotBuilt();
  return {};
}

void SkillSpecial::OnThingRemoved(Args& args) { NotBuilt(); }

void SkillSpecial::OnEquip(Args& args) { NotBuilt(); }
