/*
 * Reckons how a blow turns out and how much it does, from the values that both fighters hold.
 * RollOutcome draws from the weights, CalcDamage turns attack and breath into an amount, and
 * MakeDamage splits that into damage, rebound and drains. Health is left to the caller, but the
 * attacker's breath is spent here, and the role's one-time mustHit and damageRatio are used up.
 */
#include "Game/System/Battle/DamageCalc.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/System/Battle/Fighter.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"

namespace {
// The share of one of two; of nothing it is nothing.
float Share(int one, int other) {
  // Negative values count as 0, and the test for a > 0 also keeps 0 / 0 from happening.
  const auto a = static_cast<float>(std::max(one, 0)), b = static_cast<float>(std::max(other, 0));
  return a > 0 ? a / (a + b) : 0;
}
}  // namespace

std::array<float, 4> DamageCalc::OutcomeWeights(Fighter& attacker, Fighter& defender) {
  const auto &a = attacker.Now(), &d = defender.Now();
  // Each chance is cut to what the ones before it leave, so the four add up to 1. Hit 300 against
  // evasion 100 gives 0.25 squared, 0.0625; block 100 gives 0.25 * 0.3 = 0.075; crit 100 against
  // 300 gives 0.25; 0.6125 remains for a plain hit.
  const float evade = EvadeChance(a.hit, d.evd);
  const float block = std::min(Share(d.blk, a.hit) * 0.3f, 1 - evade);
  const float crit = std::min(d.critdef == 0 ? 0 : Share(a.crit, d.critdef), 1 - evade - block);
  return {evade, block, crit, 1 - evade - block - crit};
}

DamageOutcome DamageCalc::RollOutcome(Fighter& attacker, Fighter& defender) {
  const auto weights = OutcomeWeights(attacker, defender);
  float left = Common::Rand(1.0f, 0.0f);
  int outcome = 0;
  // Walks through the weights in the order of the enum: with 0.0625 and 0.075 in front, a draw of
  // 0.1 leaves 0.0375 and is a block. Stopping at Hit also catches any rounding remainder.
  while (outcome < DamageOutcome::Hit && left >= weights[static_cast<size_t>(outcome)])
    left -= weights[static_cast<size_t>(outcome++)];
  // Used up by the roll even if it wasn't needed. It turns only an evasion into a hit; a block
  // stays a block.
  if (std::exchange(attacker.role->mustHit, false)) {
    Common::Emit(Event::MustHit, {attacker.role});
    if (outcome == DamageOutcome::Evd) outcome = DamageOutcome::Hit;
  }
  return static_cast<DamageOutcome>(outcome);
}

Blow DamageCalc::CalcDamage(Fighter& attacker, Fighter& defender, DamageOutcome outcome, float scale) {
  Blow blow{outcome};
  Role& from = *attacker.role;
  const auto &a = attacker.Now(), &d = defender.Now();
  if (outcome == DamageOutcome::Crit) blow.critMul = a.critTimes;

  // FpAttackValue also fills in fpSpent, so it has to come before SpendFp.
  int64_t base = attacker.FpAttackValue(defender, blow.fpSpent) + a.atk;
  attacker.SpendFp(blow.fpSpent);
  // Between 80 and 100 percent of the base: 1000 gives 800 to 1000.
  auto dealt = TruncateLong((Common::Rand(0.2f, 0.0f) + 0.8) * static_cast<double>(base));
  if (scale != 1) dealt = TruncateLong(scale * static_cast<float>(dealt));

  // A forced blow works once; the exchange puts the ratio back to 1. It multiplies a critical blow
  // that was already rolled.
  if (from.damageRatio > 1) {
    blow.critMul *= std::exchange(from.damageRatio, 1.0f);
    blow.outcome = blow.critMul > 1 ? DamageOutcome::Crit : DamageOutcome::Hit;
    Common::Emit(Event::MustCrit, {attacker.role});
  }
  float factor = blow.critMul * (1 + a.damageAdd) * (1 - d.damageSub) * ElementFactor(a.element, d.element);
  factor *= PowerFactor(attacker, defender);

  // Defence holds back the more, the weaker the blow is.
  const auto force = static_cast<double>(std::max<int64_t>(dealt, 0));
  // A force of 300 against defence 100 keeps 300 / 400 of itself, 225, while a force of 100 keeps
  // only 50.
  const double resisted = force + std::max(d.def, 0);
  const int64_t reduced = resisted > 0 ? TruncateLong(force / resisted * force) : 0;
  const int64_t amount = TruncateLong(static_cast<float>(reduced) * factor);
  blow.data =
      MakeDamage(attacker, defender, GameUtil::CapToInt(std::max<int64_t>(amount, 0), false), DamageType::Physic);
  return blow;
}

DamageData DamageCalc::MakeDamage(Fighter& attacker, Fighter& defender, int amount, DamageType type) {
  const auto &a = attacker.Now(), &d = defender.Now();
  DamageData data;
  data.damage = std::min(amount, defender.HpMax());
  // Reads data.damage as it stands at the time, so the order matters. Of 200 damage with a rebound
  // rate of 0.25, 50 goes back, and the drains are then taken from the remaining 150.
  auto part = [&](float rate) { return rate > 0 ? GameUtil::MulClamp({static_cast<float>(data.damage), rate}) : 0; };
  data.rebound = part(d.damageBack > 0 ? d.damageBack / PowerFactor(attacker, defender) : 0);
  data.damage -= data.rebound;
  if (type != DamageType::Physic) return data;
  data.drain = part(a.drain);
  data.drainFp = part(a.drainFp);
  return data;
}

bool DamageCalc::RollByRatio(int hit, int evade) { return Common::Chance(EvadeChance(hit, evade), 1); }

bool DamageCalc::RollByRatio(Role* first, Role* second) {
  // Qualified because Hit on a Role also deals damage; this one is the accuracy value.
  return RollByRatio(first->BaseBattleObject::Hit(), second->Evd());
}

float DamageCalc::EvadeChance(int hit, int evade) {
  // Squaring makes small chances smaller still: equal values give 0.25, and so do two that are
  // both 0 or less. No hit against some evasion gives 1.
  const float missed = hit > 0 || evade > 0 ? 1 - Share(hit, evade) : 0.5f;
  return missed * missed;
}

float DamageCalc::SkillFpFactor(SkillAtk* skill, int element) {
  const auto positive = static_cast<float>(skill->PosValue), negative = static_cast<float>(skill->NegValue);
  if (positive + negative == 0) return skill->FpUseRate();
  const int distance = FiveElementsUtil::Distance(skill->Param6(), element);
  const float more = FiveElementsUtil::CounterRate() - 1;
  // Only the part that the element bears on is weighted. With 30 positive, 10 negative, a counter
  // rate of 1.5 and distance 2, it is 40 + 15 = 55, so the use rate is multiplied by 55 / 40 =
  // 1.375.
  const float weighed = positive + negative +
                        (distance == 2    ? positive * more
                         : distance == -2 ? negative * more
                                          : 0.0f);
  return skill->FpUseRate() * weighed / (positive + negative);
}

float DamageCalc::ElementFactor(int attacker, int defender) {
  const int distance = FiveElementsUtil::Distance(attacker, defender);
  return distance == -2 ? FiveElementsUtil::BoostRate() : distance == 2 ? FiveElementsUtil::CounterRate() : 1;
}

float DamageCalc::PowerFactor(Fighter& a, Fighter& b) {
  if (!a.role->IsPlayer) return 1;
  const double other = b.Power();
  // Power 3000 against 2000 gives 1.5. A weaker player is held at 1, and no lead counts for more
  // than 3.
  return other > 0 ? static_cast<float>(std::clamp(a.Power() / other, 1.0, 3.0)) : 1;
}
