// The data tables: texts, people, things, places, events, numbers. They are files below "Config/", read once at the
// start and kept; a row is a JSON object by its id.
//
//   App::Config()->GetJson("role", 101001)->Int("age")
#pragma once
#include <set>

#include "Engine/Core/Json.h"
#include "Framework/Common/Crypto/BaseCrypt.h"
#include "Framework/System/Base/SystemBase.h"
#include "Framework/System/Config/StringMemCipher.h"

class ConfigSystem : public SystemBase {
 public:
  // Loads every table that "__index.json" names.
  Routine Prepare() override;
  void Setup();

  // A row, or a whole table with its rows in order. What is missing is an error line, one for each row; who can do
  // without it asks with FindJson.
  Ref<JsonObject> GetJson(const ::Name& table);
  Ref<JsonObject> GetJson(const ::Name& table, const ::Name& id);
  Ref<JsonObject> GetJson(const ::Name& table, int id) { return GetJson(table, std::to_string(id)); }
  Ref<JsonObject> FindJson(const ::Name& table, const ::Name& id) const;
  // All of these ask here, so an override puts other tables in their place. None when there is no such table; a damaged
  // one reads as empty.
  virtual Ref<JsonObject> FindTable(const ::Name& name) const { return tables_.Get(name); }

  // The system that everybody reads. Tests put tables of their own in its place, by name; none gives it back.
  static ConfigSystem& Current();
  static void UseTables(const Ref<JsonObject>& tables);

  // The whole table, loaded now if need be: cb(table), or cb(null) when there is none.
  void GetJson(const ::Name& table, GameCallback cb);
  // Loads a table (again), whether it is listed or not.
  Routine LoadJson(std::string name, GameCallback cb = nullptr);
  const OrderedMap<Ref<JsonObject>>& jsonObjects() const { return tables_; }
  // What could not be read, for the player.
  const std::vector<std::string>& DamagedTables() const { return damaged_; }

  // A table written as an array: the names of the columns, then the cells of each row.
  static Ref<JsonObject> parseJson(std::string_view text, std::string_view from = "");

  // The cipher of packed files. It keeps no secret.
  std::string Encrypt(std::string_view bytes) const { return encoded ? crypt_->Encrypt(bytes) : std::string(bytes); }
  std::string Decrypt(std::string_view bytes) const { return encoded ? crypt_->Decrypt(bytes) : std::string(bytes); }
  std::string DecryptFile(std::string bytes, const std::string& path = "") const;  // reads the file without bytes
  Ref<BaseCrypt> CreateCrypt() const;

  std::string EncryptStringMem(std::string_view text) const { return memCipher_.Encrypt(text); }
  std::string DecryptStringMem(std::string_view text) const { return memCipher_.Decrypt(text); }

  // Set in the template "App".
  std::string configPath = "Config/";
  bool encoded = false;  // the index and its tables are enciphered; tables named "en_…" always are
  std::string encodeAlg = "aes-256-cbc", encodePwd = "morvekint", enPwd = "morvekint";
  std::string numberSrc = "0123456789.-,", numberMap = "qzmxwkpfjvhtyb";

 private:
  Value LoadFile(const std::string& name) const;
  Ref<JsonObject> ReadTable(const std::string& name) const;
  void LoadTable(const std::string& name);
  bool IsDamaged(const ::Name& table) const;

  OrderedMap<Ref<JsonObject>> tables_;
  std::vector<std::string> damaged_;
  std::set<std::string> told_;  // rows may be asked for thousands of times a year
  Ref<BaseCrypt> crypt_, enCrypt_;
  StringMemCipher memCipher_{numberSrc, numberMap};
};
