/*
 * Keeps who travels with a role, where they sit, and what the team adds to its mind for a year.
 * Joining and leaving change the list, the seat and the member's leaderId together, and then
 * TeamChanged switches the bonds, marks the power dirty and sends the events. Seats map a number
 * to an id and begin with the role itself on seat 0. The team's mind follows its members while
 * roundTeamMind is -1; once some is spent, the rest is stored there until it is set to -1 again.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/State/Bond.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
std::string PowerChange(int64_t by) { return by == 0 ? "" : C::Format(20545, {GameUtil::BigNumText(by, 1, true)}); }
}  // namespace

bool Role::InTeam(const std::string& id) { return Contains(team, id); }

Found<Pet> Role::TeamPet() {
  if (!IsPlayer || !RoleSystem::active) return nullptr;
  for (auto& id : team)
    if (KindOfId(id) == RoleKind::Pet)
      if (auto* pet = dynamic_cast<Pet*>(RoleSystem::active->GetRole(id).Get())) return pet;
  return nullptr;
}

// The pet isn't counted, and the 2 leaves room for it and for the role itself. Were TeamMax 5,
// three people would make the team complete, with or without a pet.
bool Role::IsTeamComplete() { return std::ssize(team) - !!TeamPet() >= TeamMax - 2; }

Found<Role> Role::TeamLeader() {
  auto leader = leaderId.empty() || !RoleSystem::active ? nullptr : RoleSystem::active->GetRole(leaderId);
  return leader ? leader.Get() : this;
}

void Role::MarkTeamLeader() {
  for (auto& id : team)
    if (auto member = RoleSystem::active->GetRoleCreated(id)) member->leaderId = this->id;
}

void Role::InviteTeamMember(const std::string& id) {
  Ref<Role> role = RoleSystem::active->GetRole(id);
  if (!role) return;
  auto no = [&](int text) { EventLog::Refuse(C::Format(text, {role->DisplayName()})); };
  if (InTeam(id)) return no(3162);
  const bool pet = role->IsPet();
  if (pet && TeamPet()) return no(4555);
  if (!pet && IsTeamComplete()) return no(4556);
  if (std::ssize(team) >= TeamMax - 1) return no(4182);
  if (RoleSystem::IsRoleRandom(id)) return no(4487);
  if (!pet && !role->IsAdult()) return no(3161);

  auto relations = RelationSystem::active;
  const int feel = relations->GetFeel(id, tid, true);
  // A FeelRate of 0.5 gives 0.45, and three stars of difference bring that to 0.45 * 0.7 = 0.315.
  // Those in a close relation are spared the second step.
  float chance = FeelRate(static_cast<float>(feel)) * 0.9f;
  if (!RelationText::HasCloseRelation(relations->GetSpecialRelation(tid, id)))
    chance *= 1 - static_cast<float>(std::abs(role->Star() - Star())) / 10;
  const bool comesAnyway = pet && relations->GetSpecialRelation(tid, id) & RoleFeel::Friend;
  if (!comesAnyway && (feel < 1 || !Common::Chance(chance, 1))) return no(3161);

  // Read before anything changes, since TeamChanged marks the power dirty and the message tells
  // the difference.
  const int64_t before = Power();
  team.push_back(id);
  SetSeat(id, -1);
  role->leaderId = this->id;
  TeamChanged(id, true);
  EventLog::Good(C::Format(3160, {role->DisplayName(), PowerChange(Power() - before)}), "");
}

bool Role::RemoveTeamMember(const std::string& member) {
  const std::string id = member;  // perhaps that in the list
  if (!InTeam(id)) return false;
  const int64_t before = Power();
  std::erase(team, id);
  RemoveSeat(id);
  if (auto role = RoleSystem::active->GetRoleCreated(id)) role->leaderId.clear();
  TeamChanged(id, false);
  EventLog::Bad(C::Format(3163, {GetRoleName(id), PowerChange(Power() - before)}), "");
  return true;
}

// Bonds give strength only to those who travel together.
void Role::TeamChanged(const std::string& id, bool joined) {
  for (auto& bond : ThingsOf<Bond>())
    if (bond->IsWith(id)) bond->SetEquipped(joined);
  SetPowerDirty(true);
  SetChanged(true);
  Common::Emit(Event::PlayerTeam, {id, joined});
  Common::Emit(Event::RoleSetAppointTeam, {nullptr, this});
}

// Seats.

SeatMap& Role::Seats() {
  if (seats.Empty()) seats.Set(0, id);
  return seats;
}

// Seat -1 looks for the first that is free or already this one's: with 0 and 1 taken by others it
// finds 2. The old seat is given up before the new one is set, so that nobody sits twice.
void Role::SetSeat(const std::string& id, int seat) {
  SeatMap& map = Seats();
  for (int i = 0; seat == -1 && i < TeamMax; ++i)
    if (auto* sitting = map.Find(i); !sitting || *sitting == id) seat = i;
  RemoveSeat(id);
  map.Set(seat, id);
  SetChanged(true);
}

void Role::RemoveSeat(const std::string& id) {
  // The key is copied, as the reference points into the entry that goes, and the return leaves the
  // loop before it could step on from there.
  for (auto& [seat, role] : seats)
    if (role == id) return seats.Remove(int{seat});
}

// Answers for the role itself without filling the map, as Seats would.
int Role::SeatOf(const std::string& id) { return seats.Empty() && id == this->id ? 0 : seats.SeatOf(id); }

// What the team adds to a year.

int64_t Role::TeamPower() {
  int64_t sum = 0;
  for (auto& id : team)
    if (auto member = RoleSystem::active->GetRole(id)) sum += member->Power();
  return sum;
}

int64_t Role::TeamMindBase() {
  int64_t sum = 0;
  for (auto& id : team) {
    auto member = RoleSystem::active->GetRole(id);
    // A member who can't be found gets the feeling 0, which also keeps the next line from asking
    // its power.
    const int feel = member && RelationSystem::active ? RelationSystem::active->GetFeel(id, tid) : 0;
    if (feel) sum += TruncateLong(FeelRate(static_cast<float>(feel)) * static_cast<double>(member->Power()));
  }
  return sum;
}

// What the others add this year. Until some of it is spent it follows who they are, so that looking settles nothing.
int64_t Role::TeamShare() {
  if (roundTeamMind != -1) return roundTeamMind;
  // A roll of 20 makes 120 percent: a base of 1000 gives 1200.
  return TeamMindBase() * (100 + RollOfYear("company", 101, -50)) / 100;
}

int64_t Role::TeamMind() { return std::max<int64_t>(0, TeamShare() + Mind()); }

// Its own mind pays first.
void Role::SpendTeamMind(int64_t left) {
  // The argument is what shall remain, not what is spent. With 100 of its own, a share of 300 and
  // 250 to remain, 150 are taken: 100 from its own mind and 50 from the share, which is stored as
  // 250. When more shall remain than there is, the surplus goes to its own mind.
  int64_t taken = TeamMind() - left;
  if (const int64_t own = taken < 0 ? taken : std::min(taken, Mind())) {
    MoveMind(-own);
    taken -= own;
  }
  if (taken <= 0) return;
  const int64_t rest = TeamShare() - taken;
  SetTeamMindValue(rest == -1 ? -2 : rest);  // -1 would be a new year's
}

void Role::SetTeamMindValue(int64_t value) {
  if (value == roundTeamMind) return;
  roundTeamMind = value;
  needSave = true;
  Common::Emit(Event::RoleSetAppointTeam, {nullptr, this});
}
