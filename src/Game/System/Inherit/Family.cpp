/*
 * Stores what one slot's lives leave to each other as JSON in the encrypted preferences, and turns
 * roles into records and back. Of picks the key and loads, and Store writes to that same key. Keep
 * and KeepTalents make the record of a role from which BringBack later builds a new one.
 */
#include "Game/System/Inherit/Family.h"

#include "Framework/App/App.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"

namespace {
std::string KeyOf(int slot) { return "inherit" + std::to_string(slot); }

// The text under the key, or none when it makes no sense.
Ref<JsonObject> Read(const std::string& key) {
  const std::string text = EncryptedPrefs::GetString(key);
  return text.empty() ? nullptr : Json::ParseObject(text, key);
}
// An empty entry counts as sound, since a slot without a family yet is no damage. Only text that
// can't be decrypted or parsed fails.
bool IsSound(const std::string& key) {
  return !EncryptedPrefs::IsUnreadable(key) && (EncryptedPrefs::GetString(key).empty() || Read(key));
}
}  // namespace

void Family::Fields(Record& r) {
  r("week", week);
  r("bonusMoney", bonusMoney, 0);
  r("baby", child, nullptr);
  r("backup", backup, nullptr);
  r("parent", last, "");
  r("home", home, "");
  r("road", road, 0);
  r("news", news, {});
  r("talk", talk, {});
  r("finished", finished, 0);
  r("forebears", parents, {});
  r("grandparents", grandparents, {});
  r("courted", courted, {});
}

// All lines grow older before the told ones are set, so a line at 2 becomes 3, but goes back to 1
// if it was told again.
void Family::RememberNews(const Ids& told) {
  for (auto [line, lives] : news.Each()) news[line] = lives + 1;
  for (auto& line : told) news[line] = 1;
}

Family Family::Of(int slot) {
  Family family;
  // Each unsound key is stepped over by adding a plus, as in inherit0, then inherit0+, so the
  // unreadable text is never overwritten by Store.
  std::string key = KeyOf(slot);
  while (!IsSound(key)) key += "+";
  family.key_ = key;
  auto stored = Read(key);
  // Lost only while the fallback key is still empty; once Store has written there, the next Of
  // finds a record and no longer reports it.
  family.lost_ = !stored && key != KeyOf(slot);
  if (stored && App::Data()->CheckAchieveVersion(stored->Int("version"))) Record::Load(family, "", stored);
  return family;
}

void Family::Store() {
  auto json = Make<JsonObject>({{"version", App::Data()->UserAchieveVersion()}});
  Record::Save(*this, json);
  EncryptedPrefs::SetString(key_, Json::Write(json));
  lost_ = false;
}

void Family::Forget(int slot) { EncryptedPrefs::SetString(Of(slot).key_, ""); }

void Family::PutAside(const Ref<JsonObject>& role) {
  EncryptedPrefs::SetString(key_ + "_aside", Json::Write(role));
  lost_ = true;
}

// The flag is on only while saving and then gets its former value back, as the role may still be
// in use.
Ref<JsonObject> Family::Keep(Role& role) {
  const bool kept = std::exchange(role.keepThingData, true);
  auto record = Make<JsonObject>();
  role.Save(record);
  role.keepThingData = kept;
  return Make<JsonObject>({{"id", role.tid}, {"row", role.ConfigRow()}, {"role", record}});
}

Ref<JsonObject> Family::KeepTalents(Role& role) {
  auto kept = Keep(role);
  auto things = kept->Object("role")->Object("things");
  for (auto [key, thing] : things->Each())
    if (Thing::GetTypeOfId(thing["tid"].ToStr()) != ThingType::Talent) things->Remove(key);
  return kept;
}

Ref<Role> Family::BringBack(const Ref<JsonObject>& kept) {
  auto row = kept->Object("row"), record = kept->Object("role");
  // Callers have to catch this; InheritSystem does so with Guarded.
  if (!row || !record) throw std::runtime_error("nobody is left of who was to carry on");
  auto role = Make<Role>();
  role->tid = role->id = kept->Text("id");
  role->keepThingData = true;
  role->SetConfigRow(row);
  role->BaseObject::Init();  // the record says all, so nothing is taken from the row
  role->Load("", record);
  return role;
}

// Parents come first, then all before them. At the next handover this whole list becomes the
// grandparents, so the line grows with each generation.
Ids Family::Forebears() const {
  Ids ids = parents;
  ids.insert(ids.end(), grandparents.begin(), grandparents.end());
  return ids;
}

std::string Family::ChildName() const {
  auto record = child ? child->Object("role") : nullptr;
  if (!record) return "";
  const std::string own = record->Text("name");
  // A name of its own wins; otherwise the kept row supplies it, so no live role is needed.
  return own.empty() ? ConfigRowUtil::GetName(child->Object("row")) : own;
}

std::string Family::ChildIcon() const {
  auto record = child ? child->Object("role") : nullptr;
  if (!record) return "";
  const std::string own = record->Text("icon");
  return own.empty() ? ConfigRowUtil::GetIcon(child->Object("row")) : own;
}
