// Keeps the player from getting certain things, until it has kept off enough.
//
// Columns: "param1" types of things, as bits · "param2" things by id · "param3" how many it keeps off, 0 without end.
#pragma once
#include "Game/Entity/State/RoleState.h"

class Ban : public RoleState {
 public:
  void OnDispose() override;
  void OnOwnerSet() override;
  std::string Desc() override;

 private:
  Ids Things();
  int Types() { return Column("param1").ToInt(); }
  int Limit() { return Column("param3").ToInt(); }
  void OnRoleAddThing(Ref<Role> role, const std::string& thing, int count);
};
