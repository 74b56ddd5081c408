/*
 * Reads the demands of a row once, in the constructor, and tests a role against them. An empty
 * list demands nothing, so an id without a row is met by any role.
 */
#include "Game/Entity/ThingRequirement.h"

#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillSpecial.h"

namespace {
// Worn, or carried by the skill of a second attack.
bool IsInUse(Role* role, const std::string& tid) {
  // A stack is found under its thing id; pieces that don't stack have keys of their own, hence the
  // second search.
  if (auto stack = role->GetThing(tid); stack && stack->eq) return true;
  for (auto& thing : role->GetThingsByTid(tid))
    if (thing->eq) return true;
  auto* special = dynamic_cast<SkillSpecial*>(role->GetSkill(SkillKind::Special).Get());
  auto second = special && special->Param4() == SpecialKind::AnotherSkillAtk ? special->GetAnotherAtk() : nullptr;
  return second && second->tid == tid;
}
}  // namespace

ThingRequirement::ThingRequirement(const std::string& id) : tid(id) {
  auto row = Thing::GetConfigData(id);
  if (!row) return;
  things = C::Words(row->Get("param1"));
  roles = C::Words(row->Get("param2"));
  element = row->Int("param6");
}

// `element` is not weighed here.
bool ThingRequirement::IsMet(Role* role) const {
  return std::all_of(things.begin(), things.end(), [&](auto& id) { return IsInUse(role, id); }) &&
         std::all_of(roles.begin(), roles.end(), [&](auto& id) { return Contains(role->Team(), id); });
}

bool ThingRequirement::SharesRole(const Ids& ids) const {
  return std::any_of(ids.begin(), ids.end(), [&](auto& id) { return Contains(roles, id); });
}
