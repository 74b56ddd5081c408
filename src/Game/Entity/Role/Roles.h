// A role that stands for several people at once: their sum, with the strongest at the head.
#pragma once
#include "Game/Entity/Role/Role.h"

class Roles : public Role {
 public:
  int GetInt(const Name& key) override;

 private:
  std::vector<Weak<Role>> members;
  Weak<Role> leader;
};
