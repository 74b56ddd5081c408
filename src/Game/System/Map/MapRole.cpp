/*
 * Gives a figure on the floor its person: one named by the row, one drawn by chance, or the
 * player. Refresh settles the row and tid first and leaves the drawing to MapObject. The Role
 * itself is looked up only when FindRole is called, and is then held weakly. People made by chance
 * belong to the floor, so both forms of OnRemove take them out of the RoleSystem again.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/World/SpriteRenderer.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Map/Map.h"
#include "Game/System/Map/MapObject.h"
#include "Game/System/Map/MapSystem.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(MapRole, MapObject, badge)

namespace {
// Adds to what a row already lists.
void AddEntries(const Ref<JsonObject>& row, const Name& column, const std::string& more) {
  const std::string own = row->Text(column);
  row->Set(column, C::IsSet(own) ? own + ";" + more : more);
}
}  // namespace

// --- Who it is

void MapRole::Refresh() {
  // This must come before MapObject::Refresh, which looks for a row only while objectData is
  // empty, and takes tid from the template, where it may name just the model.
  if (restored && C::IsSet(tid)) objectData = RoleSystem::active->GetRoleData(tid);
  // Whoever was saved before they were anybody, or whose row is gone, is made anew.
  if (!objectData && d && d->Int("random") == 1) MakeRandom();
  MapObject::Refresh();
  if (badge) badge->SetActive(HoldsKey());
  if (!renderer) return;
  renderer->SetFrame(Color::Named(HudGroup() == PlayerGroup ? "ink" : Group() == 1 ? "seal" : "line"));
}

Ref<Sprite> MapRole::Picture() {
  if (tid == GameUtil::PlayerId) return GameUtil::Player()->IconSprite();
  return TextureSystem::WithName(MapObject::Picture(), ShownName());
}

void MapRole::MakeRandom() {
  const int power = d->Int("power");
  const float ratio = d->Float("ratio");
  const std::string like = d->Text("tid");
  Ref<Role> model;
  if (C::IsSet(like)) {
    // A unique model is asked for by GetRoleTid, others by GetRole. The model may stay null; then
    // only power can produce a row.
    auto row = Role::RoleConfig(like);
    model = row && row->Int("unique") == 1 ? RoleSystem::active->GetRoleTid(like) : RoleSystem::active->GetRole(like);
  }
  Ref<JsonObject> row;
  // The product is cut to a whole number before the loop multiplies it: power 5 and ratio 0.75
  // give 3.75, so 3, and a loop ratio of 2 makes 6, not 7. Below power 1 the ratio is applied to
  // the model instead.
  if (power >= 1)
    row = RoleSystem::active->RandomRoleConfig(
        TruncateLong(static_cast<double>(ratio) * power) * MapSystem::active->LoopPowerRatio(), "", model.Get());
  else if (model)
    row = RoleSystem::active->RandomRoleConfig(model.Get(), ratio);
  // tid and objectData are untouched here, so the figure falls back on its template row.
  if (!row) return;

  objectData = row;
  row->Set("place", "-4");  // at home nowhere, and safe from being forgotten
  tid = row->Text("id");
  if (const std::string things = d->Text("thing"); C::IsSet(things)) AddEntries(row, "thing", things);
  if (const std::string drops = d->Text("drop"); C::IsSet(drops)) {
    AddEntries(row, "drop", drops);
    // Copied after the merge, so it holds the added drops as well.
    row->Set("drop_old", row->Text("drop"));
  }
  if (const std::string drop = d->Text("drop_id"); drop != "0") row->Set("drop_id", drop);
  // TakeSeats expects a unique role and logs a warning for any other.
  if (!d->Text("seat").empty()) row->Set("unique", 1);
}

Found<Role> MapRole::FindRole() {
  if (role) return role.Get();
  // Once somebody was found, roleId leads back to that same person if the weak reference has run
  // out; tid serves only the first time.
  role = RoleSystem::active->GetRole(roleId.empty() ? tid : roleId);
  if (!role) return nullptr;
  roleId = role->id;
  if (d && !d->Text("seat").empty()) TakeSeats(*role);
  return role.Get();
}

// One person who fights as several.
void MapRole::TakeSeats(Role& who) {
  if (!who.IsUnique()) Log::Warning("role[{0}] must be unique!", {who.tid});
  const auto seats = Split(d->Text("seat"), ";");
  int taken = 0;
  for (size_t i = 0; i < seats.size(); ++i) {
    if (seats[i] != "1") continue;
    // With "1;0;1" the tid takes seats 0 and 2 and joins the team once: the first seat adds no
    // entry, each later one does.
    if (taken++ > 0) who.Team().push_back(tid);
    who.Seats().Set(static_cast<int>(i), tid);
  }
}

std::string MapRole::Uid() {
  auto who = FindRole();
  return who ? who->id : tid;
}

int MapRole::HudGroup() { return tid == GameUtil::PlayerId ? PlayerGroup : Group(); }

// Only the start of the template's list is looked at, so a key must stand first in "thing" to be
// noticed.
bool MapRole::HoldsKey() { return d && tid != GameUtil::PlayerId && d->Text("thing").starts_with(Map::KeyThingId); }

// --- Leaving

void MapRole::OnRemove() {
  MapObject::OnRemove();
  if (RoleSystem::IsRoleRandom(tid)) RoleSystem::active->RemoveRoleTid(tid);
}

void MapRole::OnRemove(const Ref<JsonObject>& saved) {
  const std::string id = saved->Text("tid");
  if (RoleSystem::IsRoleRandom(id)) RoleSystem::active->RemoveRoleTid(id);
}

void MapRole::__OnRemove() {
  MapObject::__OnRemove();
  // The pooled figure may stand for somebody else next time, and FindRole would otherwise return
  // the old person.
  role = nullptr;
  roleId.clear();
}
