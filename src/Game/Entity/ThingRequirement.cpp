#include "Game/Entity/ThingRequirement.h"

#include "Framework/Common/NotBuilt.h"

void ThingRequirement::Load(const std::string& tid) { NotBuilt(); }

bool ThingRequirement::Check(Role* role, const Ids& things, const Ids& roles) {
  NotBuilt();
  return {};
}

bool ThingRequirement::SharesRole(const Ids& ids) {
  NotBuilt();
  return {};
}
