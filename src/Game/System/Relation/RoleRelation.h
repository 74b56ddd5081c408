// The book of one role: what it feels toward everybody it knows.
#pragma once
#include "Engine/Core/Numbers.h"
#include "Game/Entity/BaseObject.h"

class RoleFeel;

class RoleRelation : public Object {
 public:
  std::string roleId;
  OrderedMap<Ref<RoleFeel>> feels;  // by the other's id

  Found<RoleFeel> GetFeel(const std::string& otherId, bool create);
  // Those with any of the kinds and a feeling within the bounds.
  Ids GetRoleIds(int relation, int feelMin = kMinInt, int feelMax = kMaxInt);

  void Fields(Record& r);
};
