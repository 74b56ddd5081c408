#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

void Role::Fields(Record& r) {
  Thing::Fields(r);
  if (!r.Reading()) r.Json().Remove("type");  // its id says it
  auto ofRow = [&](const Name& key, int& field) { r(key, field, Column(key).ToInt()); };
  ofRow("age", age);
  ofRow("life", life);
  ofRow("good", good);
  ofRow("level", level);
  ofRow("star", star);
  r("initPower", initPower, -1);
  r("fp_pos", fpPos, 0);
  r("fp_neg", fpNeg, 0);
  r("title", title, 0);
  r("titlep", titlePowerId, 0);
  // Worked out when a role is made: comparing it would mean to make every saved role a second time.
  r("hpmax", hpMax);
  r("sp", sp);
  r("hp", hp);
  r("fp", fp);
  r("fp_type", fpType);
  r("fp_add", fpAdd);
  r("sex", sexOverride, RoleSex::None);
  r("titles", titles, {});
  r("appoints", appoints, {});
  r("team", team, {});
  r("prop_d", propDeviation, {});
  r("seat", seats, {});
  PassFields(r);
  r("pl", skillPools, {});
  ThingFields(r);
  r("fighted", fought, false);
  r("roundAppointValue", roundAppointValue, -1);
  r("roundTeamMind", roundTeamMind, -1);
  r("classId", classId);
  r("pr", propRatio, 1);
  r("act", action, "");
}

void Role::PassFields(Record& r) {
  if (!r.Reading()) return r("pass", passes, {});
  passes.Clear();
  if (auto saved = r.Json().Object("pass"))
    for (auto [id, pass] : saved->Each()) GetPass(id.Str())->Load("", pass.To<JsonObject>());
}

void Role::ThingFields(Record& r) {
  if (r.Reading()) {
    if (auto saved = r.Json().Object("things")) LoadThings(*saved);
    return;
  }
  auto stored = r.Json().Object("prop");
  if (!stored) r.Json().Set("prop", stored = Make<JsonObject>());
  stored->Set("fpmax", GetProp("fpmax"));
  r.Json().Set("things", SaveThings());
}

void Role::Load(const std::string& text, Ref<JsonObject> json) {
  BorrowedDice dice(BirthSeed());  // things are made before they are read
  auto source = Source(text, json);
  Thing::Load("", source);
  FillGaps(*source);
  constexpr int64_t most = int64_t{1} << 53;  // sums with it must stay in bounds
  roundAppointValue = std::clamp(roundAppointValue, -most, most);
  hpMax = std::max(hpMax, 0);
  hp = std::clamp(hp, 0, hpMax);
  needSave = true;
  SetChanged(false);
  SetPowerDirty(true);
}

// Older records leave out what was as on the day the role was made.
void Role::FillGaps(const JsonObject& record) {
  if (!props.Has("fpmax"))
    if (auto fresh = RoleFrame()) props["fpmax"] = fresh->GetProp("fpmax");
  if (!record.Has("hpmax")) hpMax = CalcHpMax();
  auto fill = [&](const Name& key, int Role::*field) {
    if (auto fresh = record.Has(key) ? nullptr : RoleFrame()) this->*field = (*fresh).*field;
  };
  fill("sp", &Role::sp);
  fill("hp", &Role::hp);
  fill("fp", &Role::fp);
  fill("fp_type", &Role::fpType);
  fill("fp_add", &Role::fpAdd);
}

Ref<JsonObject> Role::SaveThings() {
  auto entries = Make<JsonObject>();
  for (auto [key, thing] : things.Each()) {
    auto entry = Make<JsonObject>();
    if (auto* role = dynamic_cast<Role*>(thing.Get())) {
      role->SaveAsThing(entry);
    } else {
      thing->Save(entry);
      if (keepThingData && thing->IsGeneratedId()) entry->Set("conf", thing->ConfigRow());
    }
    entries->Set(key, entry);
  }
  return entries;
}

void Role::LoadThings(const JsonObject& entries) {
  // What it was made with gives way to what the record names: nobody belongs to two elements, or wears two swords.
  if (auto element = GetTalent(TalentKind::FiveElements)) things.Remove(element->id);
  for (auto [key, thing] : things.Each())
    if (thing->IsEquipKind()) thing->eq = false;
  OrderedMap<std::string> newIds;
  for (auto [member, value] : entries.Each()) {
    auto entry = value.To<JsonObject>();
    if (!entry) continue;
    std::string key = member.Str(), tid = entry->Text("tid");
    // A thing that was made in another life brings its row along, which may get another id here.
    auto row = keepThingData && ThingSystem::active ? entry->Object("conf") : nullptr;
    std::string known = row ? ThingSystem::active->AddData(row) : tid;
    Ref<Role> role = Thing::GetTypeOfId(known) == ThingType::Role ? HeldRole(key, tid) : nullptr;
    Ref<Thing> thing = role ? Ref<Thing>(role) : ThingFactory::Create(known, row);
    if (!thing) continue;
    if (role)
      role->LoadAsThing(entry);
    else
      thing->Load("", entry);
    if (known != tid) {
      newIds[tid] = thing->tid = known;
      if (thing->id == tid) thing->id = key = known;
    }
    things[key] = thing;
    thing->SetOwner(this);
  }
  for (auto& [kind, pool] : skillPools)
    for (auto& [slot, skill] : pool)
      if (auto* known = newIds.Find(skill)) skill = *known;
}

// The one that the registry knows, unless it belongs to somebody else, as when an opponent brings the same kind of pet.
Ref<Role> Role::HeldRole(const std::string& key, const std::string& tid) {
  Ref<Role> role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(key) : nullptr;
  if (!role) role = As<Role>(ThingFactory::Create(tid));
  return role && role->owner && role->owner != this ? role->Clone() : role;
}

void Role::SaveAsThing(const Ref<JsonObject>& json) {
  Record to = Record::To(json);
  Thing::Fields(to);
}

void Role::LoadAsThing(const Ref<JsonObject>& json) {
  Record from = Record::From(json);
  Thing::Fields(from);
}

Ref<Role> Role::Clone() {
  auto clone = Make<Role>();
  clone->tid = clone->id = tid;
  clone->SetConfigRow(ConfigRow());
  clone->BaseObject::Init();  // the record says all, so nothing is taken from the row
  auto record = Make<JsonObject>();
  Save(record);
  clone->Load("", record);
  clone->id = tid;
  return clone;
}

Found<Role> Role::RoleFrame() {
  if (!frame && RoleSystem::active) frame = RoleSystem::active->GetRoleFrame(tid);
  return frame.Get();
}

void Role::SetRoleFrame(Role* role) { frame = role; }

bool Role::NeedSave() {
  if (Thing::NeedSave()) return true;
  for (auto [key, thing] : things.Each())
    if (thing->type != ThingType::Role && thing->NeedSave()) return needSave = true;
  return false;
}
