/*
 * Starts the loading of tables by name and packs a table's JSON into an enciphered file, both
 * under names that begin with "en_". IsTableName guards both ways, since the names become parts of
 * paths.
 */
#include "Game/Common/PackedTables.h"

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Config/ConfigSystem.h"

namespace {
// Mods can name tables, and no name may lead out of their folder.
bool IsTableName(std::string_view name) {
  return !name.empty() && std::all_of(name.begin(), name.end(), [](unsigned char c) {
    // The range is tested first because isalnum may accept higher bytes in some locales; points
    // and slashes fail, so ".." can't pass.
    return c < 128 && (std::isalnum(c) || c == '_' || c == '-');
  });
}
}  // namespace

namespace GameUtil {
void LoadTable(const std::string& name, GameCallback callback) {
  if (IsTableName(name)) {
    App::Instance()->StartRoutine(App::Config()->LoadJson("en_" + name, std::move(callback)));
    return;
  }
  Log::Error("no name of a table: {0}", {name});
  // A refused name is answered too, before LoadTable returns and with an empty value.
  callback({Value()});
}

void EncodeTable(const std::string& name, const std::string& json) {
  auto config = App::Config();
  std::string file = name.starts_with("en_") ? name : "en_" + name;
  // The ending goes before the check, which would refuse its point: "role.json" becomes "en_role".
  if (file.ends_with(".json")) file.resize(file.size() - 5);
  if (!App::Instance()->testVersion || !IsTableName(file)) return;
  std::string path = FileUtility::StreamDir() + config->configPath + file + ".json";

  auto crypt = CryptoUtility::CreateCrypt(config->encodeAlg, config->enPwd);
  std::string bytes = crypt->Encrypt(json);
  if (crypt->Decrypt(bytes) != json) return Log::Error("encode check failed:{0}", {path});
  // The good file stays until the new one is whole.
  FileUtility::WriteBytes(path + ".new", bytes);
  FileUtility::MoveFile(path + ".new", path);
  Log::Info("encode ok:{0}", {path});
}
}  // namespace GameUtil
