#include "Game/Entity/Skill/SkillFp.h"

#include "Framework/Common/NotBuilt.h"

void SkillFp::Init() {
  NotBuilt();
  Skill::Init();
}

std::string SkillFp::GetDesc() {
  NotBuilt();
  return Skill::GetDesc();
}

int SkillFp::PropBase(const Name& key) {
  NotBuilt();
  return Skill::PropBase(key);
}

std::string SkillFp::GetFpTypeName(int type) {
  NotBuilt();
  return {};
}

std::string SkillFp::GetSchoolName(int school) {
  NotBuilt();
  return {};
}

Color SkillFp::PolarityColor(int sign) {
  NotBuilt();
  return {};
}

float SkillFp::Balance() {
  NotBuilt();
  return {};
}

float SkillFp::AirRate() {
  NotBuilt();
  return {};
}

float SkillFp::PosRate() {
  NotBuilt();
  return {};
}

float SkillFp::NegRate() {
  NotBuilt();
  return {};
}
