#include "Game/System/Battle/BattleGroup.h"

#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleSystem.h"

std::vector<Fighter>& BattleGroup::Fighters() {
  if (fighters.size() == roles.size()) return fighters;
  fighters.clear();
  fighters.reserve(roles.size());
  for (auto& role : roles) fighters.emplace_back(role, index);
  return fighters;
}

// --- Seats

void BattleGroup::BuildSeats() {
  if (!hasSeats)
    for (size_t i = 0; i < roles.size(); ++i) seats.Set(static_cast<int>(i), roles[i]->id);
  hasSeats = true;
  if (seats.Size() != 1 || roles.empty()) return;
  seats.Clear();
  seats.Set(1, roles[0]->id);
}

void BattleGroup::SetSeats(const SeatMap* map) {
  hasSeats = map;
  seats = map ? *map : SeatMap();
}

void BattleGroup::SetSeat(const std::string& roleId, int seat) {
  if (!hasSeats) BuildSeats();
  const std::string id = roleId;  // perhaps that in the map
  if (const int before = seats.SeatOf(id); before >= 0) seats.Remove(before);
  if (seat >= 0) seats.Set(seat, id);
}

// A team's map knows people by their row; who is held one by one has a key of his own.
void BattleGroup::SeatUniqueRole(Role* role) {
  if (!role->IsUnique() || GetSeat(role->id) >= 0) return;
  if (const int seat = GetSeat(role->tid); seat >= 0) SetSeat(role->id, seat);
}

std::vector<Fighter*> BattleGroup::Seated() {
  std::vector<Fighter*> seated(BattleSystem::maxGroupRoleCount);
  std::vector<Fighter*> others;
  for (Fighter& fighter : Fighters()) {
    const int seat = GetSeat(fighter.role->id);
    if (seat >= 0 && seat < BattleSystem::maxGroupRoleCount && !seated[static_cast<size_t>(seat)])
      seated[static_cast<size_t>(seat)] = &fighter;
    else
      others.push_back(&fighter);
  }
  auto free = seated.begin();
  for (Fighter* fighter : others) {
    free = std::find(free, seated.end(), nullptr);
    if (free == seated.end()) free = seated.insert(seated.end(), nullptr);
    *free = fighter;
  }
  return seated;
}

// --- What it is worth

bool BattleGroup::IsOver() {
  return over || std::all_of(roles.begin(), roles.end(), [](auto& role) { return role->IsDown(); });
}

std::string BattleGroup::DisplayName() { return roles.empty() ? "" : roles[0]->DisplayName(); }

int64_t BattleGroup::Power() {
  int64_t sum = 0;
  for (auto& role : roles) sum += role->Power();
  return sum;
}

int64_t BattleGroup::AverageAsp() {
  int64_t sum = 0;
  for (auto& role : roles) sum += role->Asp();
  return roles.empty() ? 0 : sum / static_cast<int64_t>(roles.size());
}

void BattleGroup::Release() {
  if (!std::exchange(ownsRoles, false)) return;
  for (auto& role : roles) role->OnDispose();
  roles.clear();
}
