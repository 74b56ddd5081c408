#include "Game/System/Battle/DamageCalc.h"

#include "Framework/Common/Common.h"
#include "Framework/Common/NotBuilt.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"

namespace {
struct Pair {
  Weak<Role> attacker, defender;
};
Pair& Now() {
  static auto& pair = *new Pair;
  return pair;
}
}  // namespace

void DamageCalc::SetRoles(Role* attacker, Role* defender) { Now() = {attacker, defender}; }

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

bool DamageCalc::RollByRatio(int hit, int evade) { return Common::Chance(EvadeChance(hit, evade), 1); }

bool DamageCalc::RollByRatio(Role* first, Role* second) {
  return RollByRatio(first->BaseBattleObject::Hit(), second->Evd());
}

float DamageCalc::EvadeChance(int hit, int evade) {
  const float both = static_cast<float>(hit) + static_cast<float>(evade);
  const float missed = both > 0 ? 1 - static_cast<float>(hit) / both : 0.5f;
  return missed * missed;
}

float DamageCalc::SkillFpFactor(SkillAtk* skill, int) {
  const auto positive = static_cast<float>(skill->PosValue), negative = static_cast<float>(skill->NegValue);
  if (positive + negative == 0) return skill->FpUseRate();
  float weighed = positive + negative;
  if (auto* defender = Now().defender.Get()) {
    const int distance = FiveElementsUtil::Distance(skill->Param6(), defender->Element());
    const float more = FiveElementsUtil::CounterRate() - 1;
    if (distance == 2) weighed += positive * more;
    if (distance == -2) weighed += negative * more;
  }
  return skill->FpUseRate() * weighed / (positive + negative);
}

float DamageCalc::ElementFactor() {
  NotBuilt();
  return {};
}

float DamageCalc::PowerFactor(Role* a, Role* b) {
  NotBuilt();
  return {};
}
