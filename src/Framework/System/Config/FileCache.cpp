/*
 * Reads "__data.txt" in CacheDir and deciphers it through the config system, whose Setup must have
 * run before if files are enciphered.
 */
#include "Framework/System/Config/FileCache.h"

#include "Framework/App/App.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Config/ConfigSystem.h"

Routine FileCache::Load() {
  std::string path = FileUtility::CombinePath(CacheDir, "__data.txt");
  std::string bytes = FileUtility::FileExists(path) ? FileUtility::ReadBytes(path) : "";
  if (!bytes.empty()) Deserialize(App::Config()->DecryptFile(bytes));
  co_return;
}
