#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"
#include "Game/Entity/Role/RolePass.h"

Role::Things Role::GetSkills(int skillKind) {
  NotBuilt();
  return {};
}

Found<Skill> Role::GetSkill(int skillKind) {
  NotBuilt();
  return {};
}

Found<SkillAtk> Role::AtkSkill() {
  NotBuilt();
  return {};
}

Found<SkillFp> Role::FpSkill() {
  NotBuilt();
  return {};
}

void Role::SetPoolSlot(int kind, int slot, const std::string& tid) { NotBuilt(); }

int Role::PoolSlotOf(Skill* skill) {
  NotBuilt();
  return -1;
}

std::vector<Ref<Skill>> Role::GetSkillPool(int kind) {
  NotBuilt();
  return {};
}

Ids Role::GetSkillPoolKeys(int kind) {
  NotBuilt();
  return {};
}

int Role::PoolPropValue(const Name& key, int kind) {
  NotBuilt();
  return {};
}

int Role::SkillPoolsPropValue(const Name& key) {
  NotBuilt();
  return {};
}

bool Role::FullSkillsReached(int kind) {
  NotBuilt();
  return {};
}

void Role::SetActionForbid(bool on, int kind) { NotBuilt(); }

int Role::SkillForbidKeys(const std::string& tid, int& weaponFlag) {
  NotBuilt();
  return {};
}

bool Role::IsKindForbidden(int bits) {
  NotBuilt();
  return {};
}

bool Role::IsSkillForbidden(const std::string& tid) {
  NotBuilt();
  return {};
}

bool Role::CanUseSkills() {
  NotBuilt();
  return {};
}

void Role::RetainKeyForbids(const Ids& keys) { NotBuilt(); }

void Role::ReleaseActionForbids(const Ids& keys) { NotBuilt(); }

void Role::RetainForbids(const Ids& keys) { NotBuilt(); }

void Role::ReleaseThingForbids(const Ids& keys) { NotBuilt(); }

bool Role::CheckWeaponFlag(int flag) {
  NotBuilt();
  return {};
}

Found<Talent> Role::GetTalent(int kind) {
  NotBuilt();
  return {};
}

float Role::GetTalentValue(int kind, bool inverted) {
  NotBuilt();
  return inverted ? 1 : 0;
}

Found<Talent> Role::AddTalent(Talent* talent, int level) {
  NotBuilt();
  return {};
}

float Role::FiveElementsTalentValue() {
  NotBuilt();
  return {};
}

Found<RolePass> Role::FindPass(const std::string& id) { return passes.Get(id).Get(); }

Found<RolePass> Role::GetPass(const std::string& id) {
  if (auto pass = FindPass(id)) return pass;
  auto pass = BaseObject::Create<RolePass>(id);
  pass->owner = this;
  passes[id] = pass;
  return pass.Get();
}

float Role::PassBonus(int sign) {
  float sum = 0;
  for (auto [id, pass] : passes.Each())
    if (pass->FpType() == sign) sum += pass->AirRate();
  return sum;
}

int Role::FullPassCount() {
  int full = 0;
  for (auto [id, pass] : passes.Each()) full += pass->Level() >= pass->MaxLevel();
  return full;
}
