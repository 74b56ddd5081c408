#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

bool Role::InTeam(const std::string& id) {
  NotBuilt();
  return {};
}

Found<Pet> Role::TeamPet() {
  NotBuilt();
  return {};
}

Found<Role> Role::TeamLeader() {
  NotBuilt();
  return this;
}

void Role::MarkTeamLeader() { NotBuilt(); }

void Role::InviteTeamMember(const std::string& id) { NotBuilt(); }

bool Role::RemoveTeamMember(const std::string& id) {
  NotBuilt();
  return {};
}

SeatMap& Role::Seats() {
  NotBuilt();
  static SeatMap none;
  return none;
}

void Role::SetSeat(const std::string& id, int seat) { NotBuilt(); }

void Role::RemoveSeat(const std::string& id) { NotBuilt(); }

int Role::SeatOf(const std::string& id) {
  NotBuilt();
  return -1;
}

int64_t Role::TeamPower() {
  NotBuilt();
  return {};
}

int64_t Role::TeamMindBase() {
  NotBuilt();
  return {};
}

int64_t Role::TeamMind() {
  NotBuilt();
  return {};
}

void Role::SpendTeamMind(int64_t left) { NotBuilt(); }

void Role::SetTeamMindValue(int64_t value) { NotBuilt(); }

std::string Role::ClassId() {
  NotBuilt();
  return {};
}

void Role::SetClassId(const std::string& placeId) { NotBuilt(); }

Found<Place> Role::ClassPlace() {
  NotBuilt();
  return {};
}

std::string Role::ClassName() {
  NotBuilt();
  return {};
}

std::string Role::ClassPostText() {
  NotBuilt();
  return {};
}

bool Role::IsPlayerClassmateOf(const std::string& id) {
  NotBuilt();
  return {};
}

bool Role::IsClassLeader() {
  NotBuilt();
  return {};
}

int Role::CanManage(Role* other) {
  NotBuilt();
  return -1;
}

void Role::ApplyToClass(const std::string& placeId) { NotBuilt(); }

Found<PlaceMember> Role::JoinClass(Place* place, const std::string& placeId) {
  NotBuilt();
  return {};
}

void Role::LeaveClass(const std::string& placeId, int logTextId) { NotBuilt(); }
