/*
 * Turns a life into JSON text and back, and keeps it in numbered slots of the encrypted
 * preferences, each with a small info record for display. Saving collects the systems, counters
 * and dice into one object; loading checks that object first, then hands the systems their parts,
 * then restores the rest. Text that fails to load is put aside in further slots from
 * errorRecStartId on, which are kept without gaps. OpenSlot claims a slot and sets recIndex, which
 * saving and LeaveSlot then use.
 */
#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Engine/Platform/Preferences.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Life/GameSystem.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Inherit/Family.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"

namespace {
// Slot 3 is kept under "rec3" and its info under "rec_info3"; records put aside use the same keys
// with higher numbers.
std::string RecordKey(int slot) { return "rec" + std::to_string(slot); }
std::string InfoKey(int slot) { return "rec_info" + std::to_string(slot); }
std::string ErrorTimeKey(int i) { return "error_ts" + std::to_string(i); }

// Everybody stores what is theirs; then all of it goes to the disk.
bool Write(bool (*save)(), bool complete) {
  // Listeners must have stored their values before save runs, or these would miss this write.
  Common::Emit(Event::SaveCurrent);
  // save stands first so that it runs even when complete is false: the other data still gets
  // stored, and the player is told that something failed.
  const bool saved = save() && complete;
  if (!saved) UITip::ShowTip(20442);
  return saved;
}

// What a record tells of its player. It leaves out what is as in the tables.
Ref<JsonObject> InfoOf(const std::string& text) {
  // The path is system, role, roles, player id. A missing step yields null, which part passes on,
  // so one test at the end is enough.
  auto record = Json::ParseObject(text, "record");
  auto part = [](const Ref<JsonObject>& of, const Name& name) { return of ? of->Object(name) : nullptr; };
  auto player = part(part(part(part(record, "system"), "role"), "roles"), GameUtil::PlayerId);
  auto row = C::FindRow("role", GameUtil::PlayerId);
  if (!player || !row) return Make<JsonObject>({{"name", C::Text(22508)}});
  const std::string name = player->Text("name");
  auto info = Make<JsonObject>({{"name", name.empty() ? ConfigRowUtil::GetName(row) : name},
                                {"icon", player->Text("icon")},
                                {"time", (player->Has("age") ? player : row)->Int("age")},
                                {"round", record->Int("round")}});
  if (auto money = part(part(player, "things"), Counter::Money)) info->Set("m", money->Int("count"));
  if (record->Has("overResult")) info->Set("over", 1);
  return info;
}
}  // namespace

// --- Saving

std::string GameSmall::Save(int slot, bool write) {
  auto data = App::Data();
  auto record = Make<JsonObject>({{"device", Common::DeviceUid()},
                                  {"version", data->version},
                                  {"save_version", data->SaveVersion},
                                  {"placeId", placeId},
                                  {"round", round}});
  auto parts = Make<JsonObject>();
  // i is tested and then lowered, so the systems are written from the last to the first, and an
  // empty list is no special case.
  for (size_t i = systems.size(); i--;) {
    auto part = Make<JsonObject>();
    systems[i]->Serialize(part);
    parts->Set(systems[i]->Name, part);
  }
  record->Set("system", parts);
  auto counters = Make<JsonObject>();
  for (auto [name, count] : stats.Each()) counters->Set(name, count);
  record->Set("stats", counters);
  // The id counter and the state of the dice go along, so that a loaded life continues its ids and
  // throws where this one stopped.
  record->Set("thingUid", ThingFactory::TempIdCounter());
  record->Set("randomState", Dice::Rules().State());
  record->Set("seed", seed);
  if (!overResult.empty()) record->Set("overResult", overResult);
  // LoadState tells an ended life by the presence of this key, so it is written even when Result
  // is empty.
  if (ended) record->Set("story", Result);
  if (reviveCount > 0) record->Set("reviveCount", reviveCount);

  if (WithMods()) record->Set("mod", 1);
  // The counterpart of TakeOut in Load; it has to happen before the record becomes text.
  rowless.PutBack(record);
  std::string text = Json::Write(record);
  if (write) {
    SetRecord(text, slot);
    setRecordInfo(text, slot);
  }
  return text;
}

// Neither before it has begun, when there is nothing to lose, nor after its last page was written.
bool GameSmall::MaySave() { return Started || (!overResult.empty() && !ended); }

bool GameSmall::SaveCurrent() { return SaveLife(&EncryptedPrefs::Save); }
void GameSmall::SaveSoon() { SaveLife(&EncryptedPrefs::SaveSoon); }

// There is nothing whole to save then: what its end leads to would be lost. Where a life has ended none will come any
// more.
bool GameSmall::HasBattleAhead() const { return Started && BattleSystem::active && BattleSystem::active->Watching(); }

bool GameSmall::SaveLife(bool (*save)()) {
  // Nothing is written here, yet it counts as success, so the caller sees no failure and no tip is
  // shown.
  if (!keepsLives || HasBattleAhead()) return true;
  // When the life may not be saved, complete is true and only the other data is stored. Otherwise
  // the record is made first, as an argument, before Write sends SaveCurrent.
  return Write(save, !MaySave() || Guarded([&] { Save(recIndex, true); }, "saving a life"));
}

bool GameSmall::EmitSaveCurrent() { return Write(&EncryptedPrefs::Save, true); }

void GameSmall::CloseLife() {
  ClearRecord(recIndex);
  EmitSaveCurrent();
}

Ref<JsonObject> GameSmall::MakeRecordInfo() {
  auto info = Make<JsonObject>({{"i", recIndex},
                                {"m", player->Money()},
                                {"name", PlayerName()},
                                {"icon", PlayerIcon()},
                                {"time", player->Age()},
                                {"round", round},
                                {"saved", Common::UnixTime()}});
  if (place) info->Set("place", place->DisplayName());
  if (place && !place->HasOwnName()) info->Set("placeId", placeId);  // it is called so in each language
  if (!overResult.empty()) info->Set("over", 1);
  if (WithMods()) info->Set("mod", 1);
  return info;
}

// hadMods comes from the loaded record, so a life once saved with mods keeps the mark after they
// are turned off.
bool GameSmall::WithMods() const { return hadMods || ModSystem::modHasEnabled(); }

// --- The slots

std::string GameSmall::GetRecord(int slot) { return EncryptedPrefs::GetString(RecordKey(slot)); }
void GameSmall::SetRecord(const std::string& text, int slot) { EncryptedPrefs::SetString(RecordKey(slot), text); }
void GameSmall::ClearRecord(int slot) {
  if (slot >= errorRecStartId) return RemoveErrorRecord(slot - errorRecStartId);
  // Copies of this life that were put aside go too. They are compared before the slot is emptied,
  // and from the end, because removing one moves the later ones down.
  for (int i = ErrorRecNum(); i--;)
    if (GetRecord(errorRecStartId + i) == GetRecord(slot)) RemoveErrorRecord(i);
  SetRecord("", slot);
  clearRecordInfo(slot);
}

bool GameSmall::DeleteLife(int slot) {
  ClearRecord(slot);
  if (slot < kSlots) Family::Forget(slot);
  return EncryptedPrefs::Save();
}

// A record that has no info of its own, or has lost it, is looked into.
Ref<JsonObject> GameSmall::getRecordInfo(int slot) {
  const std::string text = EncryptedPrefs::GetString(InfoKey(slot));
  // An empty text means no info, which is also what clearRecordInfo leaves behind. Only null from
  // this method means that the slot holds nothing, and FreeSlot relies on that.
  if (auto info = text.empty() ? nullptr : Json::ParseObject(text, InfoKey(slot))) return info;
  // Asked before the record is read, so a slot whose content can't be read still shows up and is
  // not taken for a free one.
  if (EncryptedPrefs::IsUnreadable(RecordKey(slot))) return Make<JsonObject>({{"name", C::Text(22508)}});
  const std::string record = GetRecord(slot);
  if (record.empty()) return nullptr;
  auto info = InfoOf(record);
  if (slot >= errorRecStartId) info->Set("saved", ErrorRecTime(slot - errorRecStartId));
  return info;
}
// The text is not used: the info is made from the life in memory, so this fits only a slot that
// has just received that life.
void GameSmall::setRecordInfo(const std::string&, int slot) { StoreRecordInfo(MakeRecordInfo(), slot); }
void GameSmall::StoreRecordInfo(const Ref<JsonObject>& info, int slot) {
  EncryptedPrefs::SetString(InfoKey(slot), Json::Write(info));
}
void GameSmall::clearRecordInfo(int slot) { EncryptedPrefs::SetString(InfoKey(slot), ""); }

// --- Loading

std::string GameSmall::WhyNoLife() {
  if (Preferences::IsShut()) return C::Text(22500);
  const std::string tables = Join(", ", App::Config()->DamagedTables());
  if (tables.empty()) return "";
  // The texts may be among what is missing, so this one stands here, in both languages.
  return "有些数据读不出来，谁的日子都先放着，免得丢了什么。重新装一次就好。\n\nSome data can’t be read, so every life "
         "waits, lest it lose something. Installing the game again mends it.\n\n" +
         tables;
}

std::string GameSmall::OpenSlot(int slot) {
  if (std::string why = WhyNoLife(); !why.empty()) return why;
  // From here on the slot is claimed, and each failure has to release it again. recIndex changes
  // only on success, so LeaveSlot releases the right one.
  if (!EncryptedPrefs::Claim(RecordKey(slot))) return C::Text(22501);
  if (EncryptedPrefs::IsUnreadable(RecordKey(slot))) {
    EncryptedPrefs::Release(RecordKey(slot));
    return C::Text(22502);
  }
  recIndex = slot;
  return "";
}

void GameSmall::LeaveSlot() { EncryptedPrefs::Release(RecordKey(recIndex)); }

GameSmall::RecordFault GameSmall::CheckRecord(const Ref<JsonObject>& record) {
  // The state is tried on a temporary Dice, so the check leaves the dice of the rules untouched. A
  // null record ends the test at once.
  if (!record || !record->Object("system") || !record->Object("stats") || !Dice().Restore(record->Text("randomState")))
    return RecordFault::Damaged;
  return App::Data()->CheckVersion(record->Int("version")) ? RecordFault::None : RecordFault::TooOld;
}

bool GameSmall::Load(int slot) {
  const std::string text = GetRecord(slot);
  // An empty slot starts a new life and returns false; true means that one was loaded.
  if (text.empty()) {
    NewGame();
    return false;
  }
  try {
    auto record = Json::ParseObject(text, "record");
    const RecordFault fault = CheckRecord(record);
    if (fault == RecordFault::TooOld) throw std::runtime_error("the record is of an older version");
    if (fault == RecordFault::Damaged) throw std::runtime_error("the record is damaged");
    rowless.TakeOut(record);
    round = std::clamp(record->Int("round"), 0, Record::kMost);
    seed = static_cast<uint64_t>(record->Long("seed"));
    // A system without a part in the record is passed over and keeps the state it has.
    for (auto& system : systems)
      if (auto part = record->Object("system"); part->Has(system->Name))
        system->Deserialize("", part->Object(system->Name));
    // This asks PlaceSystem for the current place, so it follows the loop that reads the systems.
    LoadState(record);
    return true;
  } catch (...) {
    // Whatever failed, from parsing to LoadState, the text is kept aside and the exception goes on
    // to the caller. Some systems may already have been filled by then.
    SaveErrorRecord(text);
    throw;
  }
}

void GameSmall::LoadState(const Ref<JsonObject>& record) {
  App::Data()->LastVersion = record->Long("save_version");
  placeId = record->Text("placeId");
  auto& places = *PlaceSystem::active;
  // With no places at all, at(0) throws, and Load then puts the record aside.
  if (!places.GetPlaceData(placeId)) placeId = places.PlaceIds().at(0);  // it was in the town of a mod that is off
  place = places.GetPlace(placeId);
  for (auto [name, count] : record->Object("stats")->Each()) SetStat(name.Str(), count.ToInt());
  // The counter may be negative, so it is limited on both sides, unlike the round.
  ThingFactory::SetTempIdCounter(std::clamp(record->Int("thingUid"), -Record::kMost, Record::kMost));
  Dice::Rules().Restore(record->Text("randomState"));
  reviveCount = record->Int("reviveCount");
  overResult = record->Text("overResult");
  hadMods = record->Int("mod") == 1;
  ended = record->Has("story");
  Result = record->Text("story");
}

// --- Records that could not be loaded

int GameSmall::ErrorRecNum() {
  // Counting stops at the first empty slot, so a gap would hide every record behind it.
  int n = 0;
  while (!GetRecord(errorRecStartId + n).empty()) ++n;
  return n;
}

int64_t GameSmall::ErrorRecTime(int i) { return EncryptedPrefs::GetLong(ErrorTimeKey(i)); }

void GameSmall::SaveErrorRecord(const std::string& text) {
  int n = ErrorRecNum();
  // Loading the same broken record again and again keeps just one copy of it.
  for (int i = 0; i < n; ++i)
    if (GetRecord(errorRecStartId + i) == text) return;
  if (text.empty()) return;
  // Removing number 0 moves the others down by one, so the new record goes into the last place and
  // the order stays from oldest to newest.
  if (n == errorRecMax) RemoveErrorRecord(0), --n;  // the oldest makes room
  SetRecord(text, errorRecStartId + n);
  EncryptedPrefs::SetLong(ErrorTimeKey(n), Common::UnixTime());
}

void GameSmall::RemoveErrorRecord(int i) {
  // i has to name an existing record, since the last place is emptied whatever i is. With three
  // records and i = 0, 1 moves to 0, 2 moves to 1, and place 2 is cleared along with its time.
  const int last = ErrorRecNum() - 1;
  for (; i < last; ++i) {
    SetRecord(GetRecord(errorRecStartId + i + 1), errorRecStartId + i);
    EncryptedPrefs::SetLong(ErrorTimeKey(i), ErrorRecTime(i + 1));
  }
  SetRecord("", errorRecStartId + last);
  EncryptedPrefs::SetString(ErrorTimeKey(last), "");
}

// Those that still stand in their slot need no second place.
std::vector<int> GameSmall::LivesPutAside() {
  std::vector<int> slots;
  for (int i = 0; i < ErrorRecNum(); ++i) {
    const std::string text = GetRecord(errorRecStartId + i);
    bool inSlot = false;
    // Slots are compared by their whole text, so a life that has been saved anew since then counts
    // as a different one.
    for (int slot = 0; slot < kSlots; ++slot) inSlot |= GetRecord(slot) == text;
    if (!inSlot) slots.push_back(errorRecStartId + i);
  }
  return slots;
}

int GameSmall::FreeSlot() {
  // A slot without a record is still taken while its family has a child waiting there.
  for (int slot = 0; slot < kSlots; ++slot)
    if (!getRecordInfo(slot) && !Family::Of(slot).child) return slot;
  return -1;
}

bool GameSmall::TakeBack(int aside) {
  const int slot = FreeSlot();
  if (slot < 0) return false;
  // The record is copied before it is removed. Its info is cleared so that getRecordInfo looks
  // into the record itself. Removal moves later records down, so numbers from an earlier
  // LivesPutAside no longer fit.
  SetRecord(GetRecord(aside), slot);
  clearRecordInfo(slot);
  RemoveErrorRecord(aside - errorRecStartId);
  return EncryptedPrefs::Save();
}

// Taking the last one each time means that nothing has to be moved.
void GameSmall::ClearErrorRecord() {
  while (ErrorRecNum() > 0) RemoveErrorRecord(ErrorRecNum() - 1);
}

// --- The player, for others to see

std::string GameSmall::GetPlayerRec(PlayerRecKind kind) {
  auto record = Make<JsonObject>();
  player->Save(record);
  // What was made in this life is nothing, or something else, in another.
  if (auto things = record->Object("things"))
    for (auto [key, thing] : things->Each())
      if (Thing::IsGeneratedIdOf(thing["tid"].ToStr())) things->Remove(key);

  // A single player goes without team and seats, and only their own power counts.
  if (kind == PlayerRecKind::Single) {
    record->Set("_power", player->Power());
    for (Name key : {Name("team"), Name("seat")}) record->Remove(key);
  } else {
    // Of the team only who is the same in every life comes along.
    int64_t power = player->Power();
    auto seats = record->Object("seat");
    auto stays = [&](const std::string& id) {
      if (!RoleSystem::IsRoleRandom(id)) return true;
      if (seats)
        for (auto [seat, role] : seats->Each())
          if (role.ToStr() == id) seats->Remove(seat);
      return false;
    };
    if (auto team = record->Array("team")) {
      std::erase_if(team->items, [&](const Value& id) { return !stays(id.ToStr()); });
      // Only those who stayed are added: a player of 100 with a lasting companion of 40 and a
      // random one of 30 gives 140.
      for (const Value& id : team->items)
        if (auto role = RoleSystem::active->GetRole(id.ToStr())) power += role->Power();
    }
    record->Set("_power", power);
  }
  for (const std::string& key : playerRecDropKeys) record->Remove(key);
  return Json::Write(record);
}
