#include "Game/System/Achieve/AchieveSystem.h"

#include "Framework/Common/NotBuilt.h"

Found<Title> AchieveSystem::GetTitle(const std::string& id) {
  NotBuilt();
  return {};
}

const std::vector<Ref<Title>>& AchieveSystem::GetTitles(int type) {
  NotBuilt();
  static std::vector<Ref<Title>> none;
  return none;
}

int AchieveSystem::GetTitlePowerId(int power) {
  NotBuilt();
  return {};
}

Found<Title> AchieveSystem::GetTitlePower(int power) {
  NotBuilt();
  return {};
}

void AchieveSystem::RoleUpdateTitle(Role* role) { NotBuilt(); }

void AchieveSystem::OnRoleSetTitle(Args& args) { NotBuilt(); }
