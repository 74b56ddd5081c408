/*
 * Turns a life into text and back, and looks after the slots that hold such texts. Save gathers
 * the state of all systems, the counters and the dice into one JSON record; Load checks a record,
 * fills the systems and then the rest of the life. A text that fails on the way goes to a row of
 * error slots. All of it lies in EncryptedPrefs under keys made from the slot number, and
 * GetPlayerRec makes a separate record of the player alone.
 */
#include "Engine/Core/Dice.h"
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "GameFramework/Account/DataSystem.h"
#include "GameFramework/Small/GameSmall.h"
#include "GameFramework/Small/GameSystem.h"

namespace {
// Slot 2 has its record under "rec2" and its short description under "rec_info2".
std::string RecordKey(int slot) { return "rec" + std::to_string(slot); }
std::string InfoKey(int slot) { return "rec_info" + std::to_string(slot); }
std::string ErrorTimeKey(int i) { return "error_ts" + std::to_string(i); }
constexpr const char* kFetched = "rec_loading";
}  // namespace

// --- Saving

std::string GameSmall::Save(int slot, bool write) {
  // With write false nothing is stored and the caller only gets the text.
  auto data = App::Data();
  auto record = Make<JsonObject>({{"device", Common::DeviceUid()},
                                  {"version", data->UserVersion()},
                                  {"save_version", data->SaveVersion},
                                  {"placeId", placeId},
                                  {"round", round}});
  auto parts = Make<JsonObject>();
  // Counts down with the test before the step: the body sees size - 1 to 0, and an unsigned index
  // never runs below zero there.
  for (size_t i = systems.size(); i--;) {
    auto part = Make<JsonObject>();
    systems[i]->Serialize(part);
    parts->Set(systems[i]->Name, part);
  }
  record->Set("system", parts);
  auto counters = Make<JsonObject>();
  for (auto [name, count] : stats.Each()) counters->Set(name, count);
  record->Set("stats", counters);
  record->Set("thingUid", ThingFactory::TempIdCounter());
  // The state of the rule dice goes along, so a loaded life rolls on where this one stopped.
  record->Set("randomState", Dice::Rules().State());
  record->Set("seed", seed);
  // Written only for a life that is over, because LoadState takes the mere presence of the key as
  // the end.
  if (!overResult.empty()) record->Set("overResult", overResult);
  if (reviveCount > 0) record->Set("reviveCount", reviveCount);

  std::string text = Json::Write(record);
  if (write) {
    SetRecord(text, slot);
    setRecordInfo(text, slot);
  }
  return text;
}

// A life that is over leaves its slot free. One that has not begun yet has nothing to save, and nothing to lose.
void GameSmall::SaveCurrent() {
  if (!overResult.empty())
    ClearRecord(recIndex);
  else if (Started)
    Save(recIndex, true);
  EmitSaveCurrent();
}

void GameSmall::EmitSaveCurrent() {
  // The event goes out before the write, so whatever its listeners put into EncryptedPrefs reaches
  // the disk with it.
  Common::Emit("save_current");
  if (!EncryptedPrefs::Save()) UITip::ShowTip(20442);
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
  if (ModSystem::modHasEnabled()) info->Set("mod", 1);
  return info;
}

// --- The slots

std::string GameSmall::GetRecord(int slot) { return EncryptedPrefs::GetString(RecordKey(slot)); }
void GameSmall::SetRecord(const std::string& text, int slot) { EncryptedPrefs::SetString(RecordKey(slot), text); }
void GameSmall::ClearRecord(int slot) {
  SetRecord("", slot);
  clearRecordInfo(slot);
}

Ref<JsonObject> GameSmall::getRecordInfo(int slot) {
  const std::string text = EncryptedPrefs::GetString(InfoKey(slot));
  return text.empty() ? nullptr : Json::ParseObject(text, InfoKey(slot));
}
// The description comes from the living player and not from the text, so a player must exist when
// this is called.
void GameSmall::setRecordInfo(const std::string&, int slot) {
  EncryptedPrefs::SetString(InfoKey(slot), Json::Write(MakeRecordInfo()));
}
void GameSmall::clearRecordInfo(int slot) { EncryptedPrefs::SetString(InfoKey(slot), ""); }

std::string GameSmall::FetchedRecord() { return EncryptedPrefs::GetString(kFetched); }
void GameSmall::SetFetchedRecord(const std::string& text) { EncryptedPrefs::SetString(kFetched, text); }

// --- Loading

GameSmall::RecordFault GameSmall::CheckRecord(const Ref<JsonObject>& record) {
  // A null record has to be caught before its fields are read. The dice state is tried on a
  // temporary Dice, which leaves the rule dice as they are.
  if (!record) return RecordFault::Damaged;
  if (record->Text("device") != Common::DeviceUid()) return RecordFault::OtherDevice;
  if (!App::Data()->CheckVersion(record->Int("version"))) return RecordFault::TooOld;
  const bool whole = record->Object("system") && record->Object("stats") && Dice().Restore(record->Text("randomState"));
  return whole ? RecordFault::None : RecordFault::Damaged;
}

bool GameSmall::Load(int slot) {
  // A fetched record goes before the slot and serves once: it is emptied before parsing, so a bad
  // one does not come back at the next load.
  std::string text = FetchedRecord();
  if (text.empty())
    text = GetRecord(slot);
  else
    SetFetchedRecord("");
  if (text.empty()) {
    NewGame();
    return false;
  }
  try {
    auto record = Json::ParseObject(text, "record");
    const RecordFault fault = CheckRecord(record);
    // Thrown into the catch below, which keeps the text and throws on, so the caller must expect
    // an exception. A record that is too old or from another device is kept as well, but a new
    // life begins instead.
    if (fault == RecordFault::Damaged) throw std::runtime_error("the record is damaged");
    if (fault == RecordFault::TooOld) UITip::ShowTip(3494);
    if (fault == RecordFault::None) {
      // Round and seed are set before the systems, which can then read them while they load.
      round = record->Int("round");
      seed = static_cast<uint64_t>(record->Long("seed"));
      if (LoadSystems(record->Object("system"))) {
        LoadState(record);
        return true;
      }
    }
  } catch (...) {
    SaveErrorRecord(text);
    throw;
  }
  SaveErrorRecord(text);
  BeginAnew();
  return false;
}

bool GameSmall::LoadSystems(const Ref<JsonObject>& parts) {
  try {
    // A system without a part in the record is passed over, so a record made before that system
    // existed still loads.
    for (auto& system : systems)
      if (parts->Has(system->Name)) system->Deserialize("", parts->Object(system->Name));
    return true;
  } catch (...) {
    Log::Failure("load game sys error");
    return false;
  }
}

// Runs after LoadSystems, since the place is looked up in a PlaceSystem that must be filled by
// then.
void GameSmall::LoadState(const Ref<JsonObject>& record) {
  App::Data()->LastVersion = record->Long("save_version");
  placeId = record->Text("placeId");
  place = PlaceSystem::active->GetPlace(placeId);
  for (auto [name, count] : record->Object("stats")->Each()) SetStat(name.Str(), count.ToInt());
  ThingFactory::SetTempIdCounter(record->Int("thingUid"));
  // Restored after the systems, so a roll made while they load does not shift the sequence.
  Dice::Rules().Restore(record->Text("randomState"));
  reviveCount = record->Int("reviveCount");
  if (record->Has("overResult")) OnGameOver(record->Text("overResult"));
}

// --- Records that could not be loaded

int GameSmall::ErrorRecNum() {
  // Counts up to the first empty slot, so the error slots must be filled without gaps.
  int n = 0;
  while (!GetRecord(errorRecStartId + n).empty()) ++n;
  return n;
}

int64_t GameSmall::ErrorRecTime(int i) { return EncryptedPrefs::GetLong(ErrorTimeKey(i)); }

void GameSmall::SaveErrorRecord(const std::string& text) {
  if (text.empty()) return;
  int n = ErrorRecNum();
  if (n == errorRecMax) {  // the oldest makes room
    // With room for three, 1 moves to 0 and 2 to 1, each with its time, and the new text goes into
    // 2.
    for (int i = 0; i + 1 < n; ++i) {
      SetRecord(GetRecord(errorRecStartId + i + 1), errorRecStartId + i);
      EncryptedPrefs::SetLong(ErrorTimeKey(i), ErrorRecTime(i + 1));
    }
    --n;
  }
  SetRecord(text, errorRecStartId + n);
  EncryptedPrefs::SetLong(ErrorTimeKey(n), Common::UnixTime());
}

// A copy: the slot of the life itself keeps its record.
void GameSmall::KeepErrorRecord() { SaveErrorRecord(GetRecord(recIndex)); }

void GameSmall::ClearErrorRecord() {
  // The number is taken once, before the first slot is emptied, since ErrorRecNum would stop at a
  // gap.
  for (int n = ErrorRecNum(); n--;) {
    SetRecord("", errorRecStartId + n);
    EncryptedPrefs::SetString(ErrorTimeKey(n), "");
  }
}

// --- The player, for others to see

std::string GameSmall::GetPlayerRec(PlayerRecKind kind) {
  // The player is saved into a fresh record, and what follows changes only that.
  auto record = Make<JsonObject>();
  player->Save(record);
  if (auto things = record->Array("things"))
    std::erase_if(things->items, [](const Value& thing) { return Thing::IsGeneratedIdOf(thing["tid"].ToStr()); });

  if (kind == PlayerRecKind::Single) {
    record->Set("_power", player->Power());
    for (Name key : {Name("team"), Name("seat")}) record->Remove(key);
  } else {
    // Of the team only who is the same in every life comes along.
    int64_t power = player->Power();
    auto seats = record->Object("seat");
    // Also frees the seat of a role that does not stay, so that no seat names somebody missing
    // from the team.
    auto stays = [&](const std::string& id) {
      if (!RoleSystem::IsRoleRandom(id)) return true;
      if (seats)
        for (auto [seat, role] : seats->Each())
          if (role.ToStr() == id) seats->Remove(seat);
      return false;
    };
    if (auto team = record->Array("team")) {
      // Those who leave are erased before the sum: a player of 500 with one remaining companion of
      // 200 gives a _power of 700.
      std::erase_if(team->items, [&](const Value& id) { return !stays(id.ToStr()); });
      for (const Value& id : team->items)
        if (auto role = RoleSystem::active->GetRole(id.ToStr())) power += role->Power();
    }
    record->Set("_power", power);
  }
  // Comes last, so it holds for both kinds of record.
  for (const std::string& key : playerRecDropKeys) record->Remove(key);
  return Json::Write(record);
}
