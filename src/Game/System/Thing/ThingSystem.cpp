/*
 * Keeps what a life knows about things: rows made during play, uses, failures and property
 * entries, all carried by Fields and cleared by _Stop. The book of things and events seen is
 * different: it has its own stored text, is read in _Init, written on SaveCurrent and outlives
 * _Stop. Event handlers registered in OnAwake drive the counts and the book.
 */
#include "Game/System/Thing/ThingSystem.h"

#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/Record.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Role/Seeking.h"

MEMBERS(ThingSystem, GameSystem)

namespace {
// Ids of made rows may be numbers.
bool HasId(const JsonObject& row, const std::string& tid) {
  Value id = row.Get("id");
  return id.IsText() ? id.View() == tid : id.ToStr() == tid;
}
}  // namespace

Ref<JsonObject> ThingSystem::GetData(const std::string& tid) {
  // Made rows are searched first, so one of them hides a table row with the same id.
  for (auto& row : randomData)
    if (HasId(*row, tid)) return row;
  return C::Table("thing", tid);
}

bool ThingSystem::HasData(const std::string& tid) {
  return std::any_of(randomData.begin(), randomData.end(), [&](auto& row) { return HasId(*row, tid); });
}

bool ThingSystem::Knows(const std::string& tid) { return C::FindRow("thing", tid) || HasData(tid); }

std::string ThingSystem::AddData(const Ref<JsonObject>& row) {
  std::string id = row->Text("id"), name = row->Text("name");
  // Only a row with both the same id and the same name counts as known. Any other gets a new id,
  // written into the caller's row, which is then stored itself; callers must go on with the
  // returned id.
  for (auto& known : randomData)
    if (HasId(*known, id) && known->Text("name") == name) return id;
  id = std::to_string(NewRandomId());
  row->Set("id", id);
  randomData.push_back(row);
  return id;
}

void ThingSystem::RemoveData(const std::string& tid) {
  // The entries go with the row, so a pointer from GetPropEntry should not be kept across this
  // call.
  entries.Remove(tid);
  std::erase_if(randomData, [&](auto& row) { return HasId(*row, tid); });
}

int ThingSystem::GetUseThing(const std::string& tid) { return uses.Get(tid); }
void ThingSystem::SetUseThing(const std::string& tid, int n) { uses[tid] = n; }
int ThingSystem::GetUseMax(const std::string& tid) { return Thing::UseMaxOf(tid) + extraUses.Get(tid); }
void ThingSystem::AddUseMax(const std::string& tid, int n) { extraUses[tid] += n; }

bool ThingSystem::CanUseThing(const std::string& tid) {
  int max = GetUseMax(tid);
  // A limit below 1 means no limit. With 2 from the table and 1 extra, the thing can be used while
  // its count is 0, 1 or 2.
  return max < 1 || GetUseThing(tid) < max;
}

int ThingSystem::GetThingFail(const std::string& tid, int def) {
  // Tells a thing without a record, which gives the default, from one whose count is 0.
  const int* count = fails.Find(tid);
  return count ? *count : def;
}

void ThingSystem::SetThingFail(const std::string& tid, int n) { fails[tid] = n; }
int ThingSystem::AddThingFail(const std::string& tid, int n) { return fails[tid] += n; }
void ThingSystem::ClearThingFail(const std::string& tid) { fails.Remove(tid); }
// The last try within the limit cannot fail: with a limit of 3, one recorded failure still allows
// another, two do not.
bool ThingSystem::CanThingFail(const std::string& tid, int limit) { return fails.Get(tid) < limit - 1; }

bool ThingSystem::InBook(const std::string& id) { return book.contains(id); }

int ThingSystem::ThingsInBook() {
  return static_cast<int>(std::ranges::count_if(book, [](auto& id) { return !IsEventBookId(id); }));
}

void ThingSystem::CheckBook(const std::string& id) {
  // Only a new id marks the book as changed, which spares OnSaveCurrent needless writing.
  if (book.insert(id).second) bookChanged = true;
}

bool ThingSystem::NeedEventBook(const std::string& eventId) {
  auto row = C::FindRow("event_desc", eventId);
  return row && row->Text("type") == "1";
}

std::string ThingSystem::EventBookId(const std::string& eventId) {
  // Keeps the prefix up to the last dot. Without a dot, rfind gives npos, adding 1 wraps to 0, and
  // the prefix is empty.
  const std::string mod = eventId.substr(0, eventId.rfind('.') + 1);
  return mod + std::to_string(eventBookBase + ModUtil::IdNumber(eventId));
}

// Events share the book with things and are told apart by number alone, so ids of things must not
// exceed the base.
bool ThingSystem::IsEventBookId(const std::string& id) { return ModUtil::IdNumber(id) > eventBookBase; }

void ThingSystem::ClearEventBook() {
  if (std::erase_if(book, IsEventBookId)) bookChanged = true;
}

void ThingSystem::LoadBook() {
  std::string text = EncryptedPrefs::GetString("book");
  auto stored = text.empty() ? nullptr : Json::Parse(text, "book").To<JsonArray>();
  // With nothing stored, or something other than an array, the book stays as it is.
  if (!stored) return;
  for (const Value& id : *stored) book.insert(id.ToStr());
}

void ThingSystem::OnSaveCurrent() {
  if (!bookChanged) return;
  auto ids = Make<JsonArray>();
  for (auto& id : book) ids->Add(id);
  EncryptedPrefs::SetString("book", Json::Write(ids));
  bookChanged = false;
}

void ThingSystem::OnAwake() {
  GameSystem::OnAwake();
  handle(Event::ThingUse, {this, &ThingSystem::OnThingUse});
  handle(Event::RoleAddThing, {this, &ThingSystem::OnRoleAddThing});
  handle(Event::GameEvent, {this, &ThingSystem::OnGameEvent});
  handle(Event::SaveCurrent, {this, &ThingSystem::OnSaveCurrent});
  handle(Event::GamePlayerInit, {this, &ThingSystem::InitPlayerFates});
  handle(Event::Equip, {this, &ThingSystem::OnEquip});
  handle(Event::PlayerTeam, {this, &ThingSystem::OnPlayerTeam});
  handle(Event::AnotherSkillAtk, {this, &ThingSystem::OnAnotherSkillAtk});
}

void ThingSystem::OnThingUse(Ref<Thing> thing) {
  // Only the player's uses of things with a limit are counted.
  if (thing && thing->owner && thing->owner->IsPlayer && GetUseMax(thing->tid) > 0) ++uses[thing->tid];
}

void ThingSystem::OnRoleAddThing(Ref<Role> role, const std::string& id) {
  if (role && role->IsPlayer) CheckBook(id);
}

void ThingSystem::OnGameEvent(const std::string& id) {
  if (NeedEventBook(id)) CheckBook(EventBookId(id));
}

void ThingSystem::_Init() {
  GameSystem::_Init();
  Name = "thing";
  active = this;
  LoadThingTable();
  LoadBook();
}

void ThingSystem::_UpdateRound() {
  GameSystem::_UpdateRound();
  uses.Remove(GameUtil::SeekThingId);  // counts by the year
}

void ThingSystem::_Stop() {
  GameSystem::_Stop();
  uses.Clear();
  fails.Clear();
  extraUses.Clear();
  entries.Clear();
  randomData.clear();
  randomId = 0;
}

void ThingSystem::Fields(Record& r) {
  r("uses", uses, {});
  r("fails", fails, {});
  r("usem", extraUses, {});
  r("random", randomData, {});
  r("randomId", randomId, 0);
  OrderedMap<Entries> lists;
  // Null lists only remember that a thing has no entries. They are left out of the record and
  // found again when asked for.
  for (auto [tid, list] : entries.Each())
    if (list) lists.At(tid) = *list;
  r("pe", lists, {});
  if (r.Reading())
    for (auto [tid, list] : lists.Each()) entries.At(tid) = std::make_shared<Entries>(list);
}
