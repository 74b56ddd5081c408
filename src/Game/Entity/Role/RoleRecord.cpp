#include "Engine/Core/Dice.h"
#include "Engine/Core/Numbers.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Thing/ThingSystem.h"

// A number that is written when it isn't what the row gives, or what every role begins with.
struct Role::RecordNumber {
  Name key;
  int Role::*field;
  Name column = "";
  int usual = 0;

  bool InRow() const { return !column.text.empty(); }
};

const std::vector<Role::RecordNumber>& Role::RecordNumbers() {
  static const auto& numbers = *new std::vector<RecordNumber>{
      {"age", &Role::age, "age"},       {"life", &Role::life, "life"}, {"good", &Role::good, "good"},
      {"level", &Role::level, "level"}, {"star", &Role::star, "star"}, {"initPower", &Role::initPower, "", -1},
      {"fp_pos", &Role::fpPos},         {"fp_neg", &Role::fpNeg},      {"title", &Role::title},
      {"titlep", &Role::titlePowerId},
  };
  return numbers;
}

// What is worked out when a role is made. It is always written, since comparing it, or doing without it, would mean to
// make every saved role a second time.
const std::vector<Role::RecordNumber>& Role::RecordState() {
  static const auto& numbers = *new std::vector<RecordNumber>{
      {"hpmax", &Role::hpMax}, {"sp", &Role::sp},          {"hp", &Role::hp},
      {"fp", &Role::fp},       {"fp_type", &Role::fpType}, {"fp_add", &Role::fpAdd},
  };
  return numbers;
}

std::string Role::Save(Ref<JsonObject> json) {
  auto target = Target(json);
  Thing::Save(target);
  target->Remove("type");  // its id says it
  for (auto& number : RecordNumbers())
    if (int value = this->*number.field; value != (number.InRow() ? Column(number.column).ToInt() : number.usual))
      target->Set(number.key, value);
  for (auto& number : RecordState()) target->Set(number.key, this->*number.field);
  if (sexOverride != RoleSex::None) target->Set("sex", sexOverride);

  // Lists and maps, each only when there is something in it.
  auto list = [&](const Name& key, const auto& values, auto write) {
    auto array = Make<JsonArray>();
    for (auto& value : values) array->Add(write(value));
    if (array->Size()) target->Set(key, array);
  };
  auto same = [](const auto& value) { return Value(value); };
  auto record = [](const auto& object) {
    auto its = Make<JsonObject>();
    object->Save(its);
    return its;
  };
  list("titles", titles, same);
  list("appoints", appoints, record);
  list("team", team, same);

  auto map = Make<JsonObject>();
  auto finish = [&](const Name& key) {
    if (map->Size()) target->Set(key, std::exchange(map, Make<JsonObject>()));
  };
  for (auto [key, value] : propDeviation.Each())
    if (value) map->Set(key, value);
  finish("prop_d");
  for (auto& [seat, role] : seats) map->Set(std::to_string(seat), role);
  finish("seat");
  for (auto [key, pass] : passes.Each()) map->Set(key, record(pass));
  finish("pass");
  for (auto& [kind, slots] : skillPools) {
    auto pool = Make<JsonObject>();
    for (auto& [slot, key] : slots) pool->Set(std::to_string(slot), key);
    map->Set(std::to_string(kind), pool);
  }
  finish("pl");

  auto stored = target->Object("prop");
  if (!stored) target->Set("prop", stored = Make<JsonObject>());
  stored->Set("fpmax", GetProp("fpmax"));
  target->Set("things", SaveThings());

  if (fought) target->Set("fighted", 1);
  if (roundAppointValue != -1) target->Set("roundAppointValue", roundAppointValue);
  if (roundTeamMind != -1) target->Set("roundTeamMind", roundTeamMind);
  if (classId) target->Set("classId", *classId);
  if (propRatio != 1) target->Set("pr", propRatio);
  if (!action.empty()) target->Set("act", action);
  return Saved(json, target);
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

void Role::Load(const std::string& text, Ref<JsonObject> json) {
  BorrowedDice dice(BirthSeed());  // things are made before they are read
  auto source = Source(text, json);
  Thing::Load("", source);
  for (auto& number : RecordNumbers())
    if (source->Has(number.key))
      this->*number.field = source->Int(number.key);
    else if (number.InRow())
      this->*number.field = Column(number.column).ToInt();
  sexOverride = source->Has("sex") ? static_cast<RoleSex>(source->Int("sex")) : RoleSex::None;

  auto each = [&](const Name& key, auto read) {  // of a list; without one all stays as it is
    if (auto array = source->Array(key))
      for (auto& value : *array) read(value);
  };
  auto members = [&](const Name& key, auto read) {
    if (auto object = source->Object(key))
      for (auto [name, value] : object->Each()) read(name.Str(), value);
  };
  if (source->Has("titles")) titles.clear();
  each("titles", [&](const Value& value) { titles.push_back(value.ToInt()); });
  members("prop_d", [&](const std::string& key, const Value& value) { propDeviation[key] = value.ToInt(); });
  OrderedMap<std::string> newIds;
  if (auto entries = source->Object("things")) LoadThings(*entries, newIds);
  if (source->Has("pl")) skillPools.clear();
  members("pl", [&](const std::string& kind, const Value& slots) {
    if (auto pool = slots.To<JsonObject>())
      for (auto [slot, value] : pool->Each()) {
        std::string key = value.ToStr();
        skillPools[Value(kind).ToInt()][Value(slot).ToInt()] = newIds.Has(key) ? newIds.Get(key) : key;
      }
  });
  each("appoints", [&](const Value& value) {
    auto appoint = Make<FightAppoint>();
    appoint->Load("", value.To<JsonObject>());
    appoints.push_back(appoint);
  });
  if (source->Has("team")) team.clear();
  each("team", [&](const Value& value) { team.push_back(value.ToStr()); });
  if (source->Has("seat")) seats.Clear();
  members("seat", [&](const std::string& seat, const Value& role) { seats.Set(Value(seat).ToInt(), role.ToStr()); });
  if (source->Has("pass")) passes.Clear();
  members("pass", [&](const std::string& key, const Value& value) { GetPass(key)->Load("", value.To<JsonObject>()); });

  if (source->Has("fighted")) fought = source->Int("fighted") == 1;
  if (source->Has("roundAppointValue")) {
    constexpr int64_t most = int64_t{1} << 53;  // sums with it must stay in bounds
    roundAppointValue = std::clamp(source->Long("roundAppointValue"), -most, most);
  }
  if (source->Has("roundTeamMind")) roundTeamMind = source->Long("roundTeamMind");
  if (source->Has("classId")) classId = source->Text("classId");
  if (source->Has("pr")) propRatio = source->Float("pr");
  if (source->Has("act")) action = source->Text("act");
  LoadState(*source);
  needSave = true;
  SetChanged(false);
  SetPowerDirty(true);
}

void Role::LoadThings(const JsonObject& entries, OrderedMap<std::string>& newIds) {
  // What it was made with gives way to what the record names: nobody belongs to two elements, or wears two swords.
  if (auto element = GetTalent(TalentKind::FiveElements)) things.Remove(element->id);
  for (auto [key, thing] : things.Each())
    if (thing->IsEquipKind()) thing->eq = false;
  for (auto [member, value] : entries.Each()) {
    auto entry = value.To<JsonObject>();
    if (!entry) continue;
    std::string key = member.Str(), tid = entry->Text("tid");
    // A thing that was made in another life brings its row along, which may get another id here.
    auto row = keepThingData && ThingSystem::active ? entry->Object("conf") : nullptr;
    std::string known = row ? ThingSystem::active->AddData(row) : tid;
    Ref<Role> role = Thing::GetTypeOfId(tid) == ThingType::Role ? HeldRole(key, tid) : nullptr;
    Ref<Thing> thing = role ? Ref<Thing>(role) : ThingFactory::Create(known, row);
    if (!thing) continue;
    if (role)
      role->LoadAsThing("", entry);
    else
      thing->Load("", entry);
    if (known != tid) {
      newIds[tid] = thing->tid = known;
      if (thing->id == tid) thing->id = key = known;
    }
    things[key] = thing;
    thing->SetOwner(this);
  }
}

// The one that the registry knows, unless it belongs to somebody else, as when an opponent brings the same kind of pet.
Ref<Role> Role::HeldRole(const std::string& key, const std::string& tid) {
  Ref<Role> role = RoleSystem::active ? RoleSystem::active->GetRoleCreated(key) : nullptr;
  if (!role) role = As<Role>(ThingFactory::Create(tid));
  return role && role->owner && role->owner != this ? role->Clone() : role;
}

void Role::LoadState(const JsonObject& source) {
  // Older records leave out what was as on the day the role was made.
  auto fresh = [this] { return RoleFrame().Get(); };
  if (!props.Has("fpmax"))
    if (auto* made = fresh()) props["fpmax"] = made->GetProp("fpmax");
  for (auto& number : RecordState()) {
    if (source.Has(number.key))
      this->*number.field = source.Int(number.key);
    else if (number.field == &Role::hpMax)
      hpMax = CalcHpMax();
    else if (auto* made = fresh())
      this->*number.field = made->*number.field;
  }
  hpMax = std::max(hpMax, 0);
  hp = std::clamp(hp, 0, hpMax);
}

std::string Role::SaveAsThing(Ref<JsonObject> json) { return Thing::Save(json); }
void Role::LoadAsThing(const std::string& text, Ref<JsonObject> json) { Thing::Load(text, json); }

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
