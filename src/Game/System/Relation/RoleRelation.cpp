#include "Game/System/Relation/RoleRelation.h"

#include "Engine/Core/Log.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Relation/RoleFeel.h"

Found<RoleFeel> RoleRelation::GetFeel(const std::string& otherId, bool create) {
  if (auto* known = feels.Find(otherId)) return known->Get();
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
    if (std::string other = id.Str(); Role::KindOfId(other) != RoleKind::Class) ids.push_back(other);
  }
  return ids;
}

bool RoleRelation::HasAnyRelation() {
  for (auto [id, feel] : feels.Each())
    if (feel->relation) return true;
  return false;
}

std::string RoleRelation::Serialize(Ref<JsonObject> json) {
  auto target = json ? json : Make<JsonObject>();
  auto records = Make<JsonObject>();
  records->Reserve(feels.Size());
  for (auto [id, feel] : feels.Each())
    records->Set(id, Make<JsonObject>({{"rel", feel->relation}, {"feel", feel->FeelValue()}}));
  target->Set("feels", records);
  return json ? "" : Json::Write(target);
}

void RoleRelation::Deserialize(const std::string& text, Ref<JsonObject> json) {
  auto source = json ? json : Json::ParseObject(text);
  auto records = source ? source->Object("feels") : nullptr;
  if (!records) return Log::Warning("the record of what {0} feels is damaged and left out", {roleId});
  for (auto [id, value] : records->Each()) {
    feels.Remove(id);
    auto feel = GetFeel(id.Str(), true);
    feel->relation = value["rel"].ToInt();
    feel->SetFeelValue(value["feel"].ToInt());
  }
}
