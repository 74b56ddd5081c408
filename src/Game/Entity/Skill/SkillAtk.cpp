#include "Game/Entity/Skill/SkillAtk.h"

#include "Framework/Common/NotBuilt.h"

int WeaponTypeUtil::ToIndex(int flag) {
  NotBuilt();
  return {};
}

int WeaponTypeUtil::ToFlag(int index) {
  NotBuilt();
  return {};
}

void SkillAtk::Init() {
  NotBuilt();
  Skill::Init();
}

std::string SkillAtk::GetDesc() {
  NotBuilt();
  return Skill::GetDesc();
}

int SkillAtk::GetInt(const Name& key) {
  NotBuilt();
  return Skill::GetInt(key);
}

int SkillAtk::KindCode() {
  NotBuilt();
  return Skill::KindCode();
}

int SkillAtk::StarNeed() {
  NotBuilt();
  return Skill::StarNeed();
}

int SkillAtk::LevelMindCost() {
  NotBuilt();
  return Skill::LevelMindCost();
}

int SkillAtk::LevelMoneyCost() {
  NotBuilt();
  return Skill::LevelMoneyCost();
}

int SkillAtk::PropBase(const Name& key) {
  NotBuilt();
  return Skill::PropBase(key);
}

int SkillAtk::WeaponIndexOf(int flag) {
  NotBuilt();
  return {};
}

float SkillAtk::FpUseRate() {
  NotBuilt();
  return {};
}

float SkillAtk::CostFactor() {
  NotBuilt();
  return {};
}
