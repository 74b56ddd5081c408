/*
 * Reads the index and then each table it names, deciphering where needed, and keeps the tables by
 * name. One that fails is noted as damaged and replaced by an empty one, so lookups go on. Setup
 * has to come before the first file is read, since it makes the ciphers and names the system that
 * Current() gives.
 */
#include "Framework/System/Config/ConfigSystem.h"

#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/File/FileUtility.h"

MEMBERS(ConfigSystem, SystemBase, configPath, encoded, encodeAlg, encodePwd, enPwd, numberSrc, numberMap)

namespace {
// Given tables go before the application's own system, and `none` answers while there is neither.
// The own system is held weakly, so this does not keep it alive.
struct Systems {
  Weak<ConfigSystem> own;
  Ref<ConfigSystem> given, none = Make<ConfigSystem>();  // before anything is loaded, nothing is missing
};
Systems& Known() {
  // Never deleted, so it can still be asked while other static objects are destroyed at the end of
  // the program.
  static auto& systems = *new Systems;
  return systems;
}
}  // namespace

ConfigSystem& ConfigSystem::Current() {
  Systems& s = Known();
  return s.given ? *s.given : s.own ? *s.own : *s.none;
}

void ConfigSystem::UseTables(const Ref<JsonObject>& tables) {
  // Each call makes a new system, so nothing of tables given earlier stays behind.
  Known().given = tables ? Make<ConfigSystem>() : nullptr;
  if (tables)
    for (auto [name, table] : tables->Each()) Known().given->tables_[name] = table.To<JsonObject>();
}

Routine ConfigSystem::Prepare() {
  Setup();
  auto index = LoadFile("__index").To<JsonArray>();
  // An index that cannot be read, or is no array, ends the preparation without the base, so the
  // system does not become prepared.
  if (!index) {
    damaged_.push_back("__index");
    co_return;
  }
  for (const Value& name : *index) LoadTable(name.ToStr());
  co_await SystemBase::Prepare();
}

void ConfigSystem::Setup() {
  Known().own = this;
  crypt_ = CreateCrypt();
  enCrypt_ = CryptoUtility::CreateCrypt(encodeAlg, enPwd);
  // Built again because the two fields may have been set since the object was made.
  memCipher_ = {numberSrc, numberMap};
  // Asks Current() for each cell instead of holding this system, so it follows when UseTables
  // changes the tables.
  JsonObject::reveal = [](std::string_view cell) { return Current().DecryptStringMem(cell); };
}

Value ConfigSystem::LoadFile(const std::string& name) const {
  std::string path = configPath + name + ".json";
  try {
    auto bytes = Assets::Read(path);
    if (!bytes) throw std::runtime_error("there is no such file");
    // The prefix goes before `encoded`: such a table is deciphered with enCrypt_ whether or not
    // the others are enciphered.
    if (name.starts_with("en_"))
      bytes = enCrypt_->Decrypt(*bytes);
    else if (encoded)
      bytes = crypt_->Decrypt(*bytes);
    return Json::Parse(*bytes, path);
  } catch (const std::exception& error) {
    // Whatever is thrown above ends as one line in the log and a null value, so callers need only
    // test for null.
    Log::Error("{0}: {1}", {path, error.what()});
    return {};
  }
}

Ref<JsonObject> ConfigSystem::ReadTable(const std::string& name) const {
  const Value value = LoadFile(name);
  auto table = value.To<JsonObject>();
  if (!table && !value.IsNull())
    Log::Error("{0}{1}.json: not an object with a member for each row", {configPath, name});
  return table;
}

void ConfigSystem::LoadTable(const std::string& name) {
  auto table = ReadTable(name);
  if (!table) damaged_.push_back(name);
  // The empty object lets FindTable succeed, so a damaged table is not also reported as missing at
  // each lookup.
  tables_[name] = table ? table : Make<JsonObject>();
}

bool ConfigSystem::IsDamaged(const ::Name& table) const {
  return std::find(damaged_.begin(), damaged_.end(), table.text) != damaged_.end();
}

Ref<JsonObject> ConfigSystem::GetJson(const ::Name& table) {
  auto rows = FindTable(table);
  if (!rows && this != Known().none.Get()) Log::Error("json table not found: {0}", {table.text});
  return rows;
}

Ref<JsonObject> ConfigSystem::GetJson(const ::Name& table, const ::Name& id) {
  auto rows = GetJson(table);
  auto row = rows ? rows->Object(id) : nullptr;
  // A damaged table would lack every row, so its rows are not reported. For the others insert
  // tells whether the line is new, and only then is it logged.
  if (rows && !row && !IsDamaged(table))
    if (std::string line = Format("json data not found: {0}[{1}]", {table.text, id.text}); told_.insert(line).second)
      Log::Error("{0}", {line});
  return row;
}

Ref<JsonObject> ConfigSystem::FindJson(const ::Name& table, const ::Name& id) const {
  auto rows = FindTable(table);
  return rows ? rows->Object(id) : nullptr;
}

// The callback runs within this call when the table is there, and in a later frame when it has to
// be loaded, so callers must be ready for both. A damaged table counts as there and comes empty.
void ConfigSystem::GetJson(const ::Name& table, GameCallback cb) {
  if (auto rows = FindTable(table))
    cb({rows});
  else
    StartRoutine(LoadJson(std::string(table.text), std::move(cb)));
}

Routine ConfigSystem::LoadJson(std::string name, GameCallback cb) {
  co_await NextFrame();
  auto table = ReadTable(name);
  // When reading fails, a table loaded earlier stays in place, though the callback still gets
  // null.
  if (table) {
    tables_[name] = table;
    std::erase(damaged_, name);
  }
  cb({table});
}

Ref<JsonObject> ConfigSystem::parseJson(std::string_view text, std::string_view from) {
  Value parsed = Json::Parse(text, from);
  auto lines = parsed.To<JsonArray>();
  // Text that is no array is taken as a finished table, or gives null when it is no object either.
  if (!lines) return parsed.To<JsonObject>();
  auto table = Make<JsonObject>();
  auto columns = lines->At(0).To<JsonArray>();
  for (size_t i = 1; i < lines->Size(); ++i) {
    auto cells = lines->At(i).To<JsonArray>();
    if (!columns || !cells) {
      Log::Error("{0}, row {1}: not a list of cells", {from, i});
      return nullptr;
    }
    auto row = Make<JsonObject>();
    // Short rows are filled with empty texts, and cells beyond the columns are dropped. Columns
    // ["id","age"] with the row [7] give {"id":7,"age":""} under the key "7".
    for (size_t c = 0; c < columns->Size(); ++c)
      row->Set(columns->At(c).ToStr(), c < cells->Size() ? cells->At(c) : Value(""));
    table->Set((row->Has("id") ? row->Get("id") : cells->At(0)).ToStr(), row);
  }
  return table;
}

std::string ConfigSystem::DecryptFile(std::string bytes, const std::string& path) const {
  return Decrypt(bytes.empty() ? FileUtility::ReadBytes(path) : bytes);
}

Ref<BaseCrypt> ConfigSystem::CreateCrypt() const { return CryptoUtility::CreateCrypt(encodeAlg, encodePwd); }
