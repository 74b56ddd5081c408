// The rules of a blow: whether it lands, and what it does.
#pragma once

class Role;
class SkillAtk;
enum class DamageType;

struct DamageOutcomes {
  enum Outcome : int { None = -1, Evd = 0, Blk = 1, Crit = 2, Hit = 3 };
};
using DamageOutcome = DamageOutcomes::Outcome;

struct DamageData {
  int damage = 0;
  int rebound = 0;  // comes back to the attacker
  int drain = 0;    // health that the attacker regains
  int drainFp = 0;
};

namespace DamageCalc {
// First who strikes whom; all else is about these two.
void SetRoles(Role* attacker, Role* defender);
int RollOutcome();
// A forced blow may change the outcome. The record holds until the next calculation.
const DamageData& CalcDamage(int& outcome, float& critMul, int& fpSpent, float scale = 1);
const DamageData& MakeDamage(int amount, DamageType type);

// Whether the second side evades the first.
bool RollByRatio(int hit, int evade);
bool RollByRatio(Role* first, Role* second);
float EvadeChance(int hit, int evade);

float SkillFpFactor(SkillAtk* skill, int ignored = 0);
float ElementFactor();
float PowerFactor(Role* a, Role* b);
}  // namespace DamageCalc
