#include "Game/System/Battle/SkillEffect.h"

#include "Framework/Common/NotBuilt.h"

std::string SkillEffect::GetDesc() {
  NotBuilt();
  return BaseObject::GetDesc();
}

std::vector<Ref<SkillEffect>> SkillEffect::ParseList(const std::string& text, Thing* owner) {
  NotBuilt();
  return {};
}

const std::vector<Ref<SkillEffectType>>& SkillEffect::EffectTypes() {
  NotBuilt();
  static std::vector<Ref<SkillEffectType>> none;
  return none;
}

std::string SkillEffect::TargetText(Range range, Side side, int index) {
  NotBuilt();
  return {};
}

int SkillEffect::TriggerChance() {
  NotBuilt();
  return {};
}

bool SkillEffect::RollChance() {
  NotBuilt();
  return {};
}

void SkillEffect::Subscribe() { NotBuilt(); }

void SkillEffect::Unsubscribe() { NotBuilt(); }

void SkillEffect::Fire(Role* role, bool on) { NotBuilt(); }

std::string SkillEffectType::GetDesc() {
  NotBuilt();
  return BaseObject::GetDesc();
}

std::vector<Ref<SkillEffectType>> SkillEffectType::ParseList(const std::string& text, SkillEffect* effect) {
  NotBuilt();
  return {};
}

bool SkillEffectType::HasParam(int index) {
  NotBuilt();
  return {};
}

std::string SkillEffectType::ParamName(int index) {
  NotBuilt();
  return {};
}

int SkillEffectType::GetParam(int index) {
  NotBuilt();
  return {};
}

Ref<RoleState> SkillEffectType::MakeState() {
  NotBuilt();
  return {};
}

Ref<JsonObject> SkillEffectType::StateConfig() {
  NotBuilt();
  return {};
}

int SkillEffectType::KindDigit(int number) {
  NotBuilt();
  return {};
}
