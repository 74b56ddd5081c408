#include "Game/Entity/Role/Role.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/NotBuilt.h"
#include "Game/Common/C.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/System/Battle/DamageCalc.h"

std::string Role::AppointFight(const std::string& opponentId, int round, Role* opponent) {
  NotBuilt();
  return "…";
}

std::string Role::AppointFight(Role* opponent, int round) {
  NotBuilt();
  return "…";
}

Found<FightAppoint> Role::FindFightAppoint(const std::string& opponentId, int round) {
  NotBuilt();
  return {};
}

std::vector<Ref<FightAppoint>> Role::GetFightAppoints(int round) {
  NotBuilt();
  return {};
}

std::vector<Ref<FightAppoint>> Role::GetFightAppointsExcept(int round) {
  NotBuilt();
  return {};
}

void Role::RemoveFightAppoint(const std::string& opponentId, int round) { NotBuilt(); }

void Role::EmitAppoint(FightAppoint* appoint) { NotBuilt(); }

int Role::FightAppointment(FightAppoint* appoint, GameCallback callback, int type, int win, int lose, int title) {
  NotBuilt();
  return -1;
}

void Role::SetFought(bool value) { NotBuilt(); }

int Role::Fight(Role* opponent, GameCallback callback, int type, int win, int lose, int title) {
  NotBuilt();
  return -1;
}

int Role::Fight(const std::string& opponentId, GameCallback callback, int type, int win, int lose, int title) {
  NotBuilt();
  return -1;
}

void Role::EndBattle() { NotBuilt(); }

void Role::ClearBattleState() { NotBuilt(); }

void Role::Hit(Role* target, int damage) { NotBuilt(); }

void Role::Hit(Role* target, const DamageData& damage) { NotBuilt(); }

void Role::TakeDamage(int damage) { NotBuilt(); }

void Role::AttackWithThing(Role* target, Thing* thing) { NotBuilt(); }

Ref<RoleState> Role::ThrowHideWeapon(Role* enemy, Equipment* weapon, SkillSpecial* skill) {
  NotBuilt();
  return {};
}

Ref<RoleState> Role::AddStateToEnemy(Role* enemy, Skill* skill) {
  NotBuilt();
  return {};
}

int64_t Role::FpAttackValue(int& spent) {
  spent = 0;
  if (fp < 1) return 0;
  if (fpAdd > 0 && fp >= fpAdd) spent = fpAdd;
  float rate = FpAtkRate();
  if (rate == 0) rate = Value(C::Global(66)).ToFloat();
  int64_t force = TruncateLong(rate * static_cast<float>(fp)) + spent;
  auto skill = AtkSkill();
  float factor = skill ? DamageCalc::SkillFpFactor(skill, fpType) : Value(C::Global(64)).ToFloat();
  return TruncateLong(static_cast<float>(force) * factor);
}

std::string Role::SpecialSkillId() {
  NotBuilt();
  return {};
}

bool Role::CanAct() {
  NotBuilt();
  return !IsDown();
}

bool Role::CanTakeEffect(int kind, Role* from, int number, std::string& text) {
  NotBuilt();
  return {};
}

bool Role::IsPlayerControlled() {
  NotBuilt();
  return IsPlayer;
}

bool Role::IsAutoBattle() {
  NotBuilt();
  return {};
}
