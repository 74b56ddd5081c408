/*
 * Works out in Open where lasting data and the cache go; until then both are empty, so Open must
 * come before Data and Cache.
 */
#include "Engine/Platform/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>

namespace {
std::string data, cache;

std::string Home() {
  if (const char* home = getenv("HOME"); home && *home) return home;
  const passwd* user = getpwuid(getuid());
  return user ? user->pw_dir : ".";
}

// A relative path in these variables counts as none.
std::string UsualPlace(const char* variable, const char* belowHome) {
  const char* set = getenv(variable);
  // With HOME "/home/a" and no variable set, data goes below "/home/a/.local/share"; a variable of
  // "/srv" puts it below "/srv".
  return (set && *set == '/' ? set : Home() + belowHome) + "/two-waters";
}
}  // namespace

void Folders::Open(const std::string& folder) {
  data = folder.empty() ? UsualPlace("XDG_DATA_HOME", "/.local/share") : folder;
  cache = folder.empty() ? UsualPlace("XDG_CACHE_HOME", "/.cache") : folder + "/cache";
}

const std::string& Folders::Data() { return data; }
const std::string& Folders::Cache() { return cache; }
