/*
 * Holds the values a role fights with and deals its blows. Read copies them from the role, scaled
 * if need be, so that a blow doesn't ask for each again; whatever alters them has to call Changed.
 * Strike rolls, reckons and then hits through the role, while stamina, health and breath stay in
 * the role itself and are read from there.
 */
#include "Game/System/Battle/Fighter.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/System/Battle/BattleSystem.h"

const FightValues& Fighter::Read() {
  Role& r = *role;
  FightValues& v = values.emplace();
  v.power = r.Power();
  v.fp = r.Fp();
  v.atk = r.Atk();
  v.def = r.Def();
  v.hit = r.BaseBattleObject::Hit();
  v.evd = r.Evd();
  v.blk = r.Blk();
  v.crit = r.Crit();
  v.critdef = r.Critdef();
  v.critTimes = r.IqFactor2() + r.CritTimes() + 1;
  v.damageAdd = r.DamageAddRate();
  v.damageSub = r.DmgSubRate();
  v.damageBack = r.DmgBackRate();
  v.drain = r.DrainRate();
  v.drainFp = r.DrainMRate();
  v.fpRate = r.FpAtkRate();
  if (v.fpRate == 0) v.fpRate = C::GlobalFloat(Constant::PlainBreathRate);
  v.element = r.Element();
  v.interval = r.ActionInterval();
  // Forgets which element fpFactor was reckoned for, so that the next blow works it out again.
  against = -1;
  if (scale != 1) {
    // Breath is left out because SetScale has already stored it scaled in the role. Rates aren't
    // scaled either.
    for (int* value : {&v.power, &v.atk, &v.def, &v.hit, &v.evd, &v.blk, &v.crit, &v.critdef}) *value = Scaled(*value);
    v.interval = BaseBattleObject::IntervalOfSpeed(Scaled(r.Asp()));
  }
  return v;
}

// Multiplied as a double and held at 2e9, so that the result fits an int.
int Fighter::Scaled(int value) const { return Truncate(std::min(2e9, value * static_cast<double>(scale))); }

void Fighter::SetScale(float factor) {
  scale = factor;
  Changed();
  // Scaling down doesn't bring anyone down: 5 at a scale of 0.1 would become 0 and is kept at 1.
  auto standing = [this](int value) { return value > 0 ? std::max(1, Scaled(value)) : value; };
  role->StoreFight(standing(role->Sp()), standing(role->Hp()), Scaled(role->Fp()));
}

int Fighter::HpMax() { return Scaled(role->HpMax()); }

void Fighter::NoticeChanges() {
  if (values && (values->power != role->Power() || values->fp != role->Fp())) Changed();
}

double Fighter::Power() {
  const FightValues& v = Now();
  // Adjusts the stored power for breath spent since it was read, without a new reading: 1000 read
  // at 200 breath, now 150, with 2 power for each, gives 900.
  const int spent = v.fp - role->Fp();
  return spent ? std::max(1.0, v.power - spent * static_cast<double>(C::Global("fp"))) : v.power;
}

Blow Fighter::Strike(Fighter& target, bool roll) {
  const DamageOutcome outcome = roll ? DamageCalc::RollOutcome(*this, target) : DamageOutcome::Hit;
  Blow blow{outcome};
  // An evaded or blocked blow ends before CalcDamage and so costs no breath.
  if (!blow.Landed()) return blow;
  blow = DamageCalc::CalcDamage(*this, target, outcome);
  // The loss is measured on the role, as it may differ from the damage that was dealt.
  const int before = target.role->Sp();
  role->Hit(target.role.Get(), blow.data.damage);
  blow.lost = before - target.role->Sp();
  Regain(blow.data.drain);
  if (blow.data.drainFp > 0) role->SetFp(Common::SaturatingAdd(role->Fp(), blow.data.drainFp));
  if (blow.data.rebound <= 0) return blow;
  const int own = role->Sp();
  target.role->Hit(role.Get(), blow.data.rebound);
  blow.lostBack = own - role->Sp();
  return blow;
}

int64_t Fighter::FpAttackValue(Fighter& target, int& spent) {
  spent = 0;
  const int fp = role->Fp();
  if (fp < 1) return 0;
  // The extra breath goes in whole or not at all.
  if (role->FpAdd() > 0 && fp >= role->FpAdd()) spent = role->FpAdd();
  const float rate = Now().fpRate;
  // The factor is kept from blow to blow and worked out again only for a target of another
  // element.
  if (const int element = target.Now().element; element != against) {
    against = element;
    auto skill = role->AtkSkill();
    fpFactor = skill ? DamageCalc::SkillFpFactor(skill, element) : C::GlobalFloat(Constant::PlainBlowBreath);
  }
  // With 100 breath, a rate of 0.25 and 10 extra, the force is 35; a factor of 2 makes it 70.
  const int64_t force = TruncateLong(rate * static_cast<float>(fp)) + spent;
  return TruncateLong(static_cast<float>(force) * fpFactor);
}

// In a battle nobody is told of each breath; its end tells.
void Fighter::SpendFp(int n) {
  if (n < 1) return;
  if (BattleSystem::DuringBattle())
    role->StoreFight(role->Sp(), role->Hp(), std::max(role->Fp() - n, 0));
  else
    role->SetFp(role->Fp() - n);
}

void Fighter::Regain(int64_t amount) {
  if (amount <= 0) return;
  // Health rises too, up to the maximum, and then limits stamina: 40 stamina and 90 health of 100,
  // plus 30, become 70 and 100.
  const auto hp = static_cast<int>(std::min<int64_t>(role->Hp() + amount, HpMax()));
  role->StoreFight(static_cast<int>(std::min<int64_t>(role->Sp() + amount, hp)), hp, role->Fp());
}

void Fighter::CatchBreath() {
  const int sp = role->Sp(), hp = role->Hp(), fp = role->Fp();
  if (static_cast<float>(sp) >= static_cast<float>(hp) * 0.5f) return;
  const float factor = C::GlobalFloat(Constant::HealthPerBreath);
  // Unlike Regain this leaves health alone. With health 100, stamina 30 and a factor of 2, 35
  // breath would be needed; if there is only 20, all of it goes and stamina rises to 70.
  const int spent = factor > 0 ? std::min(Truncate(static_cast<float>(hp - sp) / factor), fp) : 0;
  const int gained = Truncate(factor * static_cast<float>(spent));
  if (gained >= 1) role->StoreFight(std::min(sp + gained, hp), hp, fp - spent);
}
