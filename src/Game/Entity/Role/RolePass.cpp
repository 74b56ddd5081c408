#include "Game/Entity/Role/RolePass.h"

#include "Framework/Common/NotBuilt.h"

void RolePass::Init() {
  NotBuilt();
  BaseBattleObject::Init();
}

std::string RolePass::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseBattleObject::Save(json);
}

void RolePass::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseBattleObject::Load(text, json);
}

void RolePass::SetLevel(int value) { NotBuilt(); }

void RolePass::SetProgress(float value) { NotBuilt(); }

void RolePass::SetBonusPercent(int value) { NotBuilt(); }

float RolePass::PassRate() {
  NotBuilt();
  return {};
}

int RolePass::AirPerLevel() {
  NotBuilt();
  return {};
}

float RolePass::AirRate() {
  NotBuilt();
  return {};
}

int RolePass::GetPropValue(const Name& key, int def) {
  NotBuilt();
  return BaseBattleObject::GetPropValue(key, def);
}

int RolePass::PassPropValue(const Name& key, float level) {
  NotBuilt();
  return {};
}

std::vector<Ref<Calc1>> RolePass::Calculators() {
  NotBuilt();
  return {};
}
