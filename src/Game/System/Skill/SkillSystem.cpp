#include "Game/System/Skill/SkillSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(SkillSystem, GameSystem)

const std::vector<int>& SkillSystem::PoolMax() {
  NotBuilt();
  static std::vector<int> none;
  return none;
}

const std::vector<int>& SkillSystem::PoolTypeMax() {
  NotBuilt();
  static std::vector<int> none;
  return none;
}

const std::vector<int>& SkillSystem::PoolFullMax() {
  NotBuilt();
  static std::vector<int> none;
  return none;
}

const std::vector<float>& SkillSystem::PoolTypeRatio() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}

const std::vector<float>& SkillSystem::PoolFullRatio() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}

float SkillSystem::GetPoolRatio(int kind, int slot) {
  NotBuilt();
  return {};
}

int SkillSystem::GetSkillSubType(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

int SkillSystem::GetSkillSubType(Skill* skill) {
  NotBuilt();
  return {};
}

void SkillSystem::SetSkillSubType(const Ref<JsonObject>& row, int subType) { NotBuilt(); }

int SkillSystem::GetSkillSubIndex(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

int SkillSystem::ConvertSkillSubType(int kind, int index) {
  NotBuilt();
  return {};
}

std::vector<std::string> SkillSystem::GetSkillSubTypeNames(int kind) {
  NotBuilt();
  return {};
}

std::string SkillSystem::GetSkillSubTypeName(int kind, int index) {
  NotBuilt();
  return {};
}

int SkillSystem::GetSkillMaxProp(int kind, const std::string& key, int subIndex) {
  NotBuilt();
  return {};
}

void SkillSystem::_Init() {
  GameSystem::_Init();
  Name = "skill";
  active = this;
}

void SkillSystem::_Stop() {
  NotBuilt();
  GameSystem::_Stop();
}

std::string SkillSystem::Serialize(Ref<JsonObject> json) {
  NotBuilt();
  return GameSystem::Serialize(json);
}

void SkillSystem::Deserialize(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  GameSystem::Deserialize(text, json);
}
