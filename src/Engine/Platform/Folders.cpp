#include "Engine/Platform/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <filesystem>

namespace {
std::string assets, made, data, cache;

std::string Home() {
  if (const char* home = getenv("HOME"); home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : ".";
}

// A relative path in these variables counts as none.
std::string UsualPlace(const char* variable, const char* belowHome) {
  const char* set = getenv(variable);
  return (set && *set == '/' ? set : Home() + belowHome) + "/two-waters";
}
}  // namespace

void Folders::Open(std::string assetFolder, std::string madeFolder, std::string dataFolder) {
  assets = std::move(assetFolder);
  made = std::move(madeFolder);
  data = dataFolder.empty() ? UsualPlace("XDG_DATA_HOME", "/.local/share") : dataFolder;
  cache = dataFolder.empty() ? UsualPlace("XDG_CACHE_HOME", "/.cache") : dataFolder + "/cache";
}

const std::string& Folders::Assets() { return assets; }
const std::string& Folders::Data() { return data; }
const std::string& Folders::Cache() { return cache; }

std::string Folders::Found(std::string path) {
  if (!path.starts_with(assets + "/") || std::filesystem::exists(path)) return path;
  std::string other = made + path.substr(assets.size());
  return std::filesystem::exists(other) ? other : path;
}
