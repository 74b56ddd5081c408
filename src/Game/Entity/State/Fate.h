// Strengthens the player while all that it asks for is there: things in use, people in the team.
//
// Columns: "param1" the things · "param2" the people · "param3" what it gives, in percent: "def_p;2.5 atk_p;3".
#pragma once
#include "Game/Entity/State/RoleState.h"
#include "Game/Entity/ThingRequirement.h"

class Fate : public RoleState {
 public:
  void Init() override;
  std::string Icon() override;
  std::string Desc() override { return Describe(SIZE_MAX); }
  std::string GetDesc() override { return Describe(2); }
  bool IsEquipKind() override { return true; }

  void UpdateOn();  // whether it is in force now
  const ThingRequirement& Asks() const { return *asks; }

 protected:
  void LiveYear(bool first) override;

 private:
  std::string Describe(size_t most);  // so many names of each sort
  Ref<ThingRequirement> asks;
};
