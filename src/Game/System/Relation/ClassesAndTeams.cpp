#include "Game/System/Relation/RelationSystem.h"

#include "Framework/Common/NotBuilt.h"

void RelationSystem::EnterClass(const std::string& placeId) { NotBuilt(); }

void RelationSystem::LeaveClass(const std::string& placeId) { NotBuilt(); }

bool RelationSystem::InviteToClass(const std::string& placeId, const std::string& roleId, bool pay, int& cost) {
  NotBuilt();
  return {};
}

void RelationSystem::RemoveFromClass(const std::string& placeId, const std::string& roleId, bool force) { NotBuilt(); }

void RelationSystem::PromoteClass(const std::string& roleId) { promoteClassMark.push_back(roleId); }

void RelationSystem::AddTeamMember(const std::string& ownerId, const std::string& roleId) { NotBuilt(); }

bool RelationSystem::RemoveTeamMember(const std::string& ownerId, const std::string& roleId) {
  NotBuilt();
  return {};
}

void RelationSystem::UpdateTeamLoyalty() { NotBuilt(); }
