/*
 * Sets aside the parts of a record that name rows the tables don't have, and puts them back into a
 * later record. TakeOut searches along the paths of kPlaces, removes what HasRow doesn't know and
 * notes path, key and value in taken_. PutBack follows those paths and adds each entry again
 * unless its key or id is there already. Where the later record lacks a part on the way, it is
 * fetched from original_, the text from before anything was removed.
 */
#include "Game/Life/Rowless.h"

#include "Engine/Core/Texts.h"
#include "Game/Common/C.h"
#include "Game/Entity/Thing.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// Where a record names rows, and of which table. Each "*" stands for all that is there.
constexpr struct {
  // The order counts. Parents stand before their parts, so a role without a row goes as a whole
  // and the later rules no longer meet its things; PutBack then restores in the same order.
  const char *path, *table;
} kPlaces[] = {
    {"system/role/roles/*", "role"},
    {"system/role/roles/*/things/*", "thing"},
    {"system/role/roles/*/things/*/things/*", "thing"},
    {"system/role/roles/*/team/*", "role"},
    {"system/role/roles/*/seat/*", "role"},
    {"system/role/roles/*/appoints/*", "role"},
    {"system/relation/relations/*", "role"},
    {"system/relation/relations/*/feels/*", "role"},
    {"system/relation/talk/*", "role"},
    {"system/relation/feel/*", "role"},
    {"system/relation/mgr/*", "role"},
    {"system/place/places/*", "place"},
    {"system/place/places/*/roles/*", "role"},
    {"system/place/places/*/mem/*", "role"},
    {"system/place/places/*/skill/*", "thing"},
    {"system/place/ids/*", "place"},
    {"system/task/tasks/*", "task"},
    {"system/role/roles/*/classId", "place"},  // put back after the places
};

// Search empties this field where it removes others, and JoinAgain decides what comes back into
// it.
constexpr Name kBelongsTo = "classId";

// By its own word, or else by where it stands.
std::string IdOf(const Value& value, const std::string& key) {
  // For an object, role goes before tid: one with role 12 under the key 3 gives 12, and one with
  // neither gives 3. List items come with an empty key; if they name nothing, HasRow lets them
  // stay.
  if (value.IsText()) return value.ToStr();
  for (const char* own : {"role", "tid"})
    if (const std::string id = value[std::string_view(own)].ToStr(); !id.empty()) return id;
  return key;
}

Ref<JsonObject> Below(Ref<JsonObject> root, const std::vector<std::string>& path, size_t levels) {
  for (size_t i = 0; i < levels && root; ++i) root = root->Object(path[i]);
  return root;
}

bool Holds(const Ref<JsonObject>& part, const char* list, const std::string& id) {
  auto ids = part ? part->Array(std::string_view(list)) : nullptr;
  return ids && std::ranges::any_of(ids->items, [&](auto& one) { return one.ToStr() == id; });
}

// Whoever is still on their own belongs to the place that waited. Who found another one is no member there any more.
void JoinAgain(const Ref<JsonObject>& record, JsonObject& role, const std::string& who, const std::string& place) {
  if (!role.Has(kBelongsTo)) return;  // what the next life has of somebody
  if (const std::string now = role.Text(kBelongsTo); now.empty() || now == place) return role.Set(kBelongsTo, place);
  auto places = record->Get("system")["place"]["places"].To<JsonObject>();
  auto town = places ? places->Object(place) : nullptr;
  auto members = town ? town->Array("mem") : nullptr;
  if (!members) return;
  auto others = members->items;
  // Works on copies, of the list here and of the town below, because the town in the record may be
  // the very object that taken_ still holds.
  std::erase_if(others, [&](auto& one) { return IdOf(one, "") == who; });
  // What waits stays whole, for whoever is on their own again by the next save.
  places->Set(place, town = town->Copy());
  town->Set("mem", Make<JsonArray>(others));
}
}  // namespace

bool Rowless::HasRow(const std::string& table, const std::string& id) const {
  if (id.empty() || id == "0" || id[0] == '-') return true;  // no id of a row
  const bool person = table == "role" || (table == "thing" && Thing::TableOfId(id) == "role");
  if (person) return RoleSystem::IsRoleRandom(id) || C::FindRow("role", id);
  if (table == "thing") return Thing::IsGeneratedIdOf(id) || C::FindRow("thing", id);
  // Places founded in this life have no row in the table, so founded_ must be filled before the
  // search begins.
  return C::FindRow(table, id) || std::ranges::find(founded_, id) != founded_.end();
}

void Rowless::TakeOut(const Ref<JsonObject>& record) {
  taken_.clear();
  founded_.clear();
  // Must be written before the search, which changes the record itself.
  original_ = Json::Write(record);
  for (const char* rows : {"new", "ruins"})
    if (auto list = record->Get("system")["place"][std::string_view(rows)].To<JsonArray>())
      for (const Value& row : *list) founded_.push_back(row["id"].ToStr());
  for (auto& place : kPlaces) {
    std::vector<std::string> path;
    Search(record, Split(place.path, "/"), 0, path, place.table);
  }
  // The text serves only to put things back; with nothing taken it needn't be kept.
  if (taken_.empty()) original_.clear();
}

// path holds the keys above the entry, without its own. For thing 55 of role 12 it is system,
// role, roles, 12, things, and the key is 55.
void Rowless::Search(const Value& node, const std::vector<std::string>& rule, size_t at, std::vector<std::string>& path,
                     const std::string& table) {
  const bool last = at + 1 == rule.size();
  if (auto list = node.To<JsonArray>(); list && last) {
    std::erase_if(list->items, [&](const Value& item) {
      if (HasRow(table, IdOf(item, ""))) return false;
      taken_.push_back({path, "", item});
      return true;
    });
    return;
  }
  auto members = node.To<JsonObject>();
  if (!members) return;
  for (auto [key, value] : members->Each()) {
    if (rule[at] != "*" && key.View() != rule[at]) continue;
    if (last) {
      const bool tie = value["type"].ToInt() == ThingType::RoleState;  // with somebody, whom it names
      // A tie goes even when its own row exists, if the person in param1 has none.
      if (HasRow(table, IdOf(value, key.Str())) && !(tie && !HasRow("role", value["param1"].ToStr()))) continue;
      taken_.push_back({path, key.Str(), value});
      // The field stays, only empty: JoinAgain leaves a role without it alone.
      if (key.View() == kBelongsTo.text)
        members->Set(key, "");
      else
        members->Remove(key);
      continue;
    }
    path.push_back(key.Str());
    Search(value, rule, at + 1, path, table);
    path.pop_back();
  }
}

void Rowless::PutBack(const Ref<JsonObject>& record) const {
  Ref<JsonObject> original;
  for (const Taken& one : taken_) {
    Value holder = record;
    for (size_t i = 0; i < one.path.size(); ++i) {
      const std::string& step = one.path[i];
      Value next = holder[step];
      if (next.IsNull()) {
        // What has not changed is not saved; it is now, for what it held. Unless it is no more.
        auto system = record->Object("system");
        // Step 3 is the id of a role or place, as 12 in system/role/roles/12/things. If the record
        // lists it as gone, its parts aren't brought back.
        if (i == 3 && (Holds(system->Object("role"), "gone", step) || Holds(system->Object("place"), "rm", step)))
          break;
        // Parsed at most once in a call, and only when a part is missing.
        if (!original) original = Json::ParseObject(original_);
        auto before = Below(original, one.path, i);
        // The entry is passed over for this record, but it stays in taken_ for the next one.
        if (!before || before->Get(step).IsNull()) break;
        holder.To<JsonObject>()->Set(step, next = before->Get(step));
      }
      holder = next;
      if (i + 1 < one.path.size()) continue;
      if (auto list = holder.To<JsonArray>()) {
        const std::string id = IdOf(one.value, "");
        // A part fetched from original_ still holds this entry, and the life may have gained the
        // same id since; neither may double it.
        if (std::ranges::none_of(list->items, [&](auto& item) { return IdOf(item, "") == id; })) list->Add(one.value);
      } else if (auto members = holder.To<JsonObject>()) {
        if (one.key == kBelongsTo.text)
          JoinAgain(record, *members, step, one.value.ToStr());
        else if (!members->Has(one.key))
          members->Set(one.key, one.value);
      }
    }
  }
}
