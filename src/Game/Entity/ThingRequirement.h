// What a fate asks for before it is in force: things worn and roles at hand.
#pragma once
#include "Game/Entity/BaseObject.h"

class Role;

class ThingRequirement : public Object {
 public:
  explicit ThingRequirement(const std::string& tid);

  std::string tid;
  Ids things, roles;
  int element = 0;

  bool IsMet(Role* role) const;
  bool HasRoles() const { return !roles.empty(); }
  bool SharesRole(const Ids& ids) const;
};
