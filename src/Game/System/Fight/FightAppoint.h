// A fight that a role has agreed to: in a certain year, or whenever it comes to it.
#pragma once
#include "Game/Common/Record.h"
#include "Game/Entity/BaseObject.h"

class Role;

class FightAppoint : public BaseObject {
 public:
  static constexpr int AnyRound = Record::kMost;  // the round of an open appointment

  FightAppoint() = default;
  FightAppoint(const std::string& id, int round, Role* opponent, int appointRound);
  void Fields(Record& r) override;

  int round = 0;
  int appointRound = -1;  // when it was made
  bool fighted = false;
  std::string role;  // the opponent, as the registry finds it

  Found<Role> Opponent();
  void SetRole(Role* opponent);

  // An open appointment holds back mind equal to the opponent's power.
  int Power();
  static int NeedPower(Role* opponent, int round);
  bool IsDue();  // open, and from an earlier year

  // Why it won't be had any more: a text that names the opponent, or 0.
  int WhyOff();
  static constexpr int NothingCameOfIt = 24579;

 private:
  Weak<Role> opponent_;
};
