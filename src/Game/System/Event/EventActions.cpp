#include "Game/System/Event/GameEvent.h"

#include "Framework/Common/NotBuilt.h"

void GameEvent::GiveThings() { NotBuilt(); }

void GameEvent::GiveThing(Role* role, const std::string& entry) { NotBuilt(); }

void GameEvent::ChangeProps() { NotBuilt(); }

void GameEvent::AppointFights() { NotBuilt(); }

void GameEvent::ChangeRelations() { NotBuilt(); }

void GameEvent::RunCombined() { NotBuilt(); }

void GameEvent::RunSpec(const std::string& spec) { NotBuilt(); }

void GameEvent::RunSpecial() { NotBuilt(); }

void GameEvent::OnFightEnd(int winGroup) { NotBuilt(); }

void GameEvent::RunFollowUp(const std::string& spec) { NotBuilt(); }

Ids GameEvent::NearPowerRoles(int count) {
  NotBuilt();
  return {};
}

void GameEvent::OnAdsClosed() { NotBuilt(); }
