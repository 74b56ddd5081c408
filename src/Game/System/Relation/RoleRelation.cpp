/*
 * Finds, creates and lists the feelings in one role's book, and ties them to it again after
 * loading.
 */
#include "Game/System/Relation/RoleRelation.h"

#include "Engine/Core/Log.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Relation/RoleFeel.h"

Found<RoleFeel> RoleRelation::GetFeel(const std::string& otherId, bool create) {
  if (auto* known = feels.Find(otherId)) return known->Get();
  // Without create, an unknown person gives null and the book stays as it is.
  if (!create) return nullptr;
  auto feel = Make<RoleFeel>();
  feel->parent = this;
  feel->role = otherId;
  feels[otherId] = feel;
  return feel.Get();
}

Ids RoleRelation::GetRoleIds(int relation, int feelMin, int feelMax) {
  Ids ids;
  for (auto [id, feel] : feels.Each()) {
    if (!(feel->relation & relation) || feel->Feel() < feelMin || feel->Feel() > feelMax) continue;
    // Ids of the kind Class are left out, even when the flags and the feeling fit.
    if (std::string other = id.Str(); Role::KindOfId(other) != RoleKind::Class) ids.push_back(other);
  }
  return ids;
}

void RoleRelation::Fields(Record& r) {
  r("feels", feels);
  // The records don't store their owner and other, so both are set again here; Mirror needs them.
  if (r.Reading())
    for (auto [other, feel] : feels.Each()) feel->parent = this, feel->role = other.Str();
}
