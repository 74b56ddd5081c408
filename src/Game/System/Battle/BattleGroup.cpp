#include "Game/System/Battle/BattleGroup.h"

#include "Framework/Common/NotBuilt.h"

void BattleGroup::BuildSeats() { NotBuilt(); }

void BattleGroup::SetSeats(const SeatMap* map) { NotBuilt(); }

void BattleGroup::SetSeat(const std::string& roleId, int seat) { NotBuilt(); }

int BattleGroup::GetSeat(const std::string& roleId) {
  NotBuilt();
  return -1;
}

void BattleGroup::SeatUniqueRole(Role* role) { NotBuilt(); }

Found<Role> BattleGroup::FirstReserve(int& seat) {
  NotBuilt();
  return {};
}

bool BattleGroup::IsOver() {
  NotBuilt();
  return true;
}

std::string BattleGroup::DisplayName() {
  NotBuilt();
  return {};
}

int64_t BattleGroup::Power() {
  NotBuilt();
  return {};
}

int64_t BattleGroup::AverageAsp() {
  NotBuilt();
  return {};
}

void BattleGroup::Release() { NotBuilt(); }
