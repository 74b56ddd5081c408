#include "Game/System/Inherit/InheritSystem.h"

#include "Framework/Common/NotBuilt.h"

float InheritSystem::SetTalent(const std::string& id, int level, float progress) {
  NotBuilt();
  return {};
}

float InheritSystem::GetTalentValue(const std::string& id) {
  NotBuilt();
  return {};
}

int InheritSystem::GetTalentLevel(const std::string& id) {
  NotBuilt();
  return {};
}

float InheritSystem::GetTalentProg(const std::string& id) {
  NotBuilt();
  return {};
}

void InheritSystem::GotTalent(const std::string& id, int level) { NotBuilt(); }

void InheritSystem::GotTalentFail(const std::string& id, int level) { NotBuilt(); }

bool InheritSystem::CanGetTalent(const std::string& id, int& level) {
  NotBuilt();
  return {};
}

int InheritSystem::CanAddThingNum(const std::string& id, int count) {
  NotBuilt();
  return {};
}

std::string InheritSystem::CheckAddThings(const std::vector<Ref<ThingGetEntry>>& things) {
  NotBuilt();
  return "…";
}

std::string InheritSystem::ImportThings(const std::vector<Ref<ThingGetEntry>>& things) {
  NotBuilt();
  return {};
}
