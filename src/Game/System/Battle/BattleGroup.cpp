/*
 * Holds one side of a fight: its roles, the fighters made from them, and who sits where. Seats are
 * kept by role id; Seated turns them into a row of fighters and finds a place for those without a
 * valid seat. The sums of power and the end of the fight are worked out from the roles on each
 * call.
 */
#include "Game/System/Battle/BattleGroup.h"

#include <map>

#include "Game/Common/C.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Battle/BattleSystem.h"

std::vector<Fighter>& BattleGroup::Fighters() {
  // The fighters are made again only when their number differs from that of the roles. Doing so
  // ends the pointers that Seated gave out before.
  if (fighters.size() == roles.size()) return fighters;
  fighters.clear();
  fighters.reserve(roles.size());
  for (auto& role : roles) fighters.emplace_back(role, index);
  return fighters;
}

// --- Seats

void BattleGroup::BuildSeats() {
  // Without a given map people sit in their order: three roles get seats 0, 1 and 2. A map with a
  // single entry is then replaced, and the first role sits on seat 1.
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
  // The old seat is given up first, so that nobody sits twice; a negative seat just takes the role
  // off the map.
  if (const int before = seats.SeatOf(id); before >= 0) seats.Remove(before);
  if (seat >= 0) seats.Set(seat, id);
}

// A team's map knows people by their row; who is held one by one has a key of his own.
void BattleGroup::SeatUniqueRole(Role* role) {
  if (!role->IsUnique() || GetSeat(role->id) >= 0) return;
  if (const int seat = GetSeat(role->tid); seat >= 0) SetSeat(role->id, seat);
}

// The first kBoard entries are the board, with null for an empty seat. Whoever has no seat, or one
// already taken, fills the free ones from the front: of three with seats 0, 0 and none, the second
// comes to 1 and the third to 2. If the board is full, they are added behind it. Those with a seat
// beyond the board come last, in order of their seats.
std::vector<Fighter*> BattleGroup::Seated() {
  constexpr int kBoard = BattleSystem::maxGroupRoleCount;
  std::vector<Fighter*> seated(kBoard), seatless;
  std::map<int, Fighter*> waiting;  // beside the board
  for (Fighter& fighter : Fighters()) {
    const int seat = GetSeat(fighter.role->id);
    if (seat >= kBoard && !waiting.contains(seat))
      waiting[seat] = &fighter;
    else if (seat >= 0 && seat < kBoard && !seated[static_cast<size_t>(seat)])
      seated[static_cast<size_t>(seat)] = &fighter;
    else
      seatless.push_back(&fighter);
  }
  auto free = seated.begin();
  for (Fighter* fighter : seatless) {
    free = std::find(free, seated.end(), nullptr);
    // Inserting may move the whole vector, so the iterator is taken anew from insert.
    if (free == seated.end()) free = seated.insert(seated.end(), nullptr);
    *free = fighter;
  }
  for (auto& [seat, fighter] : waiting) seated.push_back(fighter);
  return seated;
}

// --- What it is worth

bool BattleGroup::IsOver() {
  // A group without roles counts as over.
  return over || std::all_of(roles.begin(), roles.end(), [](auto& role) { return role->IsDown(); });
}

std::string BattleGroup::DisplayName() {
  if (roles.empty()) return "";
  Role& first = *roles[0];
  if (auto place = first.IsClass() ? first.ClassPlace() : nullptr) return place->DisplayName();
  return first.DisplayName() + (roles.size() > 1 ? C::Text(3502) : "");
}

int64_t BattleGroup::Power() {
  int64_t sum = 0;
  for (auto& role : roles) sum += role->Power();
  return sum;
}

int64_t BattleGroup::AverageAsp() {
  int64_t sum = 0;
  for (auto& role : roles) sum += role->Asp();
  // The division drops the fraction: 10 and 15 give 12. An empty group must not get as far as
  // dividing.
  return roles.empty() ? 0 : sum / static_cast<int64_t>(roles.size());
}

void BattleGroup::Release() {
  // Roles that the group does not own are left alone, and a second call does nothing, so none is
  // disposed of twice.
  if (!std::exchange(ownsRoles, false)) return;
  for (auto& role : roles) role->OnDispose();
  roles.clear();
}
