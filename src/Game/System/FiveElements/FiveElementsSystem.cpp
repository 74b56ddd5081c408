#include "Game/System/FiveElements/FiveElementsSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(FiveElementsSystem, GameSystem)

Found<FiveElementsConfig> FiveElementsSystem::GetConfig(int element) {
  NotBuilt();
  return {};
}

Ref<Talent> FiveElementsSystem::CreateTalent(int element) {
  NotBuilt();
  return {};
}

Ref<Talent> FiveElementsSystem::RandomTalent() {
  NotBuilt();
  return {};
}

void FiveElementsSystem::_Init() {
  GameSystem::_Init();
  Name = "5e";
  active = this;
}
