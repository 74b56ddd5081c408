#include "Game/System/Battle/DamageCalc.h"

#include "Framework/Common/NotBuilt.h"

void DamageCalc::SetRoles(Role* attacker, Role* defender) { NotBuilt(); }

int DamageCalc::RollOutcome() {
  NotBuilt();
  return {};
}

const DamageData& DamageCalc::CalcDamage(int& outcome, float& critMul, int& fpSpent, float scale) {
  NotBuilt();
  static DamageData none;
  return none;
}

const DamageData& DamageCalc::MakeDamage(int amount, DamageType type) {
  NotBuilt();
  static DamageData none;
  return none;
}

bool DamageCalc::RollByRatio(int hit, int evade) {
  NotBuilt();
  return {};
}

bool DamageCalc::RollByRatio(Role* first, Role* second) {
  NotBuilt();
  return {};
}

float DamageCalc::EvadeChance(int hit, int evade) {
  NotBuilt();
  return {};
}

float DamageCalc::SkillFpFactor(SkillAtk* skill, int ignored) {
  NotBuilt();
  return {};
}

float DamageCalc::ElementFactor() {
  NotBuilt();
  return {};
}

float DamageCalc::PowerFactor(Role* a, Role* b) {
  NotBuilt();
  return {};
}
