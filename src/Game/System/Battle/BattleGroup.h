// One side of a battle: its roles and where they stand. Seats 0 to 2 are the front row, 3 to 5 the back row; higher
// ones wait to step in.
#pragma once
#include "Game/Entity/BaseObject.h"
#include "Game/Entity/Role/SeatMap.h"
#include "Game/System/Battle/Fighter.h"

class Role;

class BattleGroup : public Object {
 public:
  using Roles = std::vector<Ref<Role>>;

  BattleGroup(Roles roles, int index) : roles(std::move(roles)), index(index) {}

  Roles roles;
  int index;          // its number in the battle
  bool over = false;  // the fight was broken off
  bool ownsRoles = false;
  int round = 0;          // pairs of groups that it has fought in
  int TimesTargeted = 0;  // in this cycle of turns

  // Who fights for it, made when it is first asked for and then kept: what they have read stays read.
  std::vector<Fighter>& Fighters();

  // Seats. Without any, the roles sit in their order; a role alone sits in the middle of the front row.
  void BuildSeats();
  bool HasSeats() { return hasSeats; }
  SeatMap& Seats() { return seats; }
  void SetSeats(const SeatMap* map);                  // a copy, or none
  void SetSeat(const std::string& roleId, int seat);  // -1 clears it
  int GetSeat(const std::string& roleId) { return hasSeats ? seats.SeatOf(roleId) : -1; }
  void SeatUniqueRole(Role* role);
  // The fighters by seat, every one on a seat of his own, also those whom the map forgets or knows twice: they take
  // what is free on the board. Behind it come those who wait.
  std::vector<Fighter*> Seated();

  bool IsOver();
  std::string DisplayName();  // a place that goes to war, or who leads and whether others come along
  int64_t Power();
  int64_t AverageAsp();
  void Release();

 private:
  SeatMap seats;
  bool hasSeats = false;
  std::vector<Fighter> fighters;
};
