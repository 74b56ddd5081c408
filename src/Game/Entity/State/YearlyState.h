// A state that does something every year: a poison, a sprain, a bond.
//
// Columns: "param1", "param2", "param3" the effects of every year · "param6" the effects of its beginning.
#pragma once
#include "Game/Entity/State/RoleState.h"

class YearlyState : public RoleState {
 public:
  std::vector<std::string> RoundEffects();
  std::string Desc() override;
  std::string EffectsDesc();

 protected:
  Value StartEffects() { return Column("param6"); }
  static constexpr int Works = 3012;  // what it does
  void ApplyRoundEffects(int textId) { ApplyEffects(RoundEffects(), false, textId); }
};

// Changes its role from the first day to the last, and nothing stays of it.
class PropState : public YearlyState {
 public:
  void OnDispose() override;

 protected:
  void LiveYear(bool first) override;
};
