// The rules of a blow: whether it lands, and what it does. Nobody's health changes here; Fighter::Strike deals it.
#pragma once
#include <array>
#include <cstdint>

#include "Engine/Core/Object.h"

class Fighter;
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

struct Blow {
  DamageOutcome outcome = DamageOutcome::Hit;
  float critMul = 1;
  int fpSpent = 0;  // breath that went into it
  DamageData data;
  int lost = 0, lostBack = 0;  // stamina, of the target and by what came back

  bool Landed() const { return outcome == DamageOutcome::Crit || outcome == DamageOutcome::Hit; }
};

namespace DamageCalc {
// The chance of each outcome, by its number. Whoever is sure to evade leaves nothing to the others.
std::array<float, 4> OutcomeWeights(Fighter& attacker, Fighter& defender);
DamageOutcome RollOutcome(Fighter& attacker, Fighter& defender);
// A forced blow may change the outcome.
Blow CalcDamage(Fighter& attacker, Fighter& defender, DamageOutcome outcome, float scale = 1);
DamageData MakeDamage(Fighter& attacker, Fighter& defender, int amount, DamageType type);

// Whether the second side evades the first.
bool RollByRatio(int hit, int evade);
bool RollByRatio(Role* first, Role* second);
float EvadeChance(int hit, int evade);

// What a skill makes of breath against somebody of that element.
float SkillFpFactor(SkillAtk* skill, int element);
float ElementFactor(int attacker, int defender);
float PowerFactor(Fighter& a, Fighter& b);  // the player alone profits from being stronger
}  // namespace DamageCalc
