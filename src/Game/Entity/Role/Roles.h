// A role that stands for several people at once: the strongest counts whole, the others a tenth. Who they are is
// settled when their strength is first asked for.
#pragma once
#include "Game/Entity/Role/Role.h"

class Roles : public Role {
 public:
  int GetInt(const Name& key) override;

 private:
  void FindMembers();
  std::vector<Weak<Role>> members;
  Weak<Role> leader;
};
