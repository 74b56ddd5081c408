#include "Game/System/Skill/SkillSystem.h"

#include "Framework/Common/NotBuilt.h"

Ref<JsonObject> SkillSystem::RandomSkill(Skill* source, int subTypeIndex, const std::string& name,
                                         const std::string& icon, int grade) {
  NotBuilt();
  return {};
}

void SkillSystem::RemoveSkill(const std::string& tid) { NotBuilt(); }

bool SkillSystem::FilterRand(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}
