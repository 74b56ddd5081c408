/*
 * Reads facts about the machine from Linux files, the environment and the C library, opens pages
 * in the browser, and restarts the program. The facts are read anew at each call. OpenAddress and
 * OpenShippedPage check what they are given, each by its own rule, before ShowInBrowser hands it
 * on.
 */
#include "Engine/Platform/Device.h"

#include <SDL.h>
#include <linux/close_range.h>
#include <malloc.h>
#include <unistd.h>

#include <fstream>
#include <iterator>

#include "Engine/Core/Log.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"

namespace {
std::string FirstLine(const std::string& file) {
  std::string line;
  std::getline(std::ifstream(file), line);
  return line;
}
}  // namespace

std::string Device::AppVersion() { return APP_VERSION; }

std::string Device::Model() {
  const std::string folder = "/sys/devices/virtual/dmi/id/";
  std::string maker = FirstLine(folder + "sys_vendor"), product = FirstLine(folder + "product_name");
  if (product.empty()) return "PC";
  // A maker "Acme" with the product "Acme Book" gives "Acme Book", and with "Book" the same.
  return maker.empty() || product.starts_with(maker) ? product : maker + " " + product;
}

std::string Device::Name() {
  char name[256] = "";
  gethostname(name, sizeof name - 1);
  return name;
}

std::string Device::OperatingSystem() {
  std::ifstream file("/etc/os-release");
  const std::string key = "PRETTY_NAME=";
  for (std::string line; std::getline(file, line);) {
    if (!line.starts_with(key)) continue;
    line.erase(0, key.size());
    std::erase(line, '"');
    return line;
  }
  return "Linux";
}

Device::Language Device::SystemLanguage() {
  std::string language;
  // The first of them that is set and not empty decides.
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"})
    if (const char* set = getenv(variable); set && *set && language.empty()) language = set;
  auto means = [&](std::string_view part) { return language.find(part) != language.npos; };
  if (language.starts_with("en")) return Language::English;
  if (!language.starts_with("zh")) return Language::Other;
  // So "zh_TW.UTF-8" gives ChineseTraditional, "zh_CN.UTF-8" gives ChineseSimplified, and a plain
  // "zh" falls through to Chinese.
  if (means("_TW") || means("_HK") || means("_MO") || means("Hant")) return Language::ChineseTraditional;
  if (means("_CN") || means("_SG") || means("Hans")) return Language::ChineseSimplified;
  return Language::Chinese;
}

int64_t Device::AllocatedBytes() {
  struct mallinfo2 info = mallinfo2();
  // Large blocks that malloc maps on their own are not in the first number.
  return static_cast<int64_t>(info.uordblks + info.hblkhd);
}

namespace {
bool ShowInBrowser(const std::string& url) {
  const char* screen = SDL_GetCurrentVideoDriver();
  if (!screen || std::string_view(screen) == "dummy" || std::string_view(screen) == "offscreen") {
    Log::Info("The browser would show {0}", {url});
    return true;
  }
  if (SDL_OpenURL(url.c_str()) == 0) return true;
  Log::Warning("The browser cannot show {0}: {1}", {url, SDL_GetError()});
  return false;
}
}  // namespace

bool Device::OpenAddress(const std::string& url) {
  bool web = url.starts_with("http://") || url.starts_with("https://");
  // Taken as unsigned, since bytes above 0x7f could otherwise be negative and count as control
  // characters.
  if (web && std::none_of(url.begin(), url.end(), [](unsigned char c) { return c <= ' ' || c == 0x7f; }))
    return ShowInBrowser(url);
  Log::Warning("Not a web address: {0}", {url});
  return false;
}

bool Device::OpenShippedPage(const std::string& page) {
  const std::string file = page.ends_with(".html") ? Assets::Find(page) : "";
  if (!file.empty()) return ShowInBrowser("file://" + file);
  Log::Warning("No such page: {0}", {page});
  return false;
}

void Device::Restart() {
  // The new program takes the place of this one when main has returned.
  static const int once = std::atexit([] {
    std::ifstream file("/proc/self/cmdline", std::ios::binary);
    std::string line(std::istreambuf_iterator<char>(file), {});
    std::vector<char*> arguments;
    // In "a\0-b\0" the arguments start at 0 and 2; the next start, 5, is the size and ends the
    // loop. The pointers lead into line, which must not change after this.
    for (size_t at = 0; at < line.size(); at = line.find('\0', at) + 1) arguments.push_back(&line[at]);
    arguments.push_back(nullptr);
    // They close only when execv succeeds; input, output and errors, 0 to 2, pass on to the new
    // program.
    close_range(3, ~0u, CLOSE_RANGE_CLOEXEC);
    execv("/proc/self/exe", arguments.data());
  });
  (void)once;
  MainLoop::Quit();
}
