/*
 * Checks how the system language is read from the locale variables and which addresses may be
 * opened. The language test changes the environment of the whole process, so a guard object saves
 * the variables first and restores them when the test ends.
 */
#include "Engine/Platform/Device.h"

#include <gtest/gtest.h>

#include <map>

namespace {
// Puts the environment back at its end.
struct Locale {
  Locale() {
    for (const char* name : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
      const char* value = getenv(name);
      // Copied before unsetenv, which may invalidate the pointer; null becomes empty, as a
      // std::string can't be built from it.
      before[name] = value ? value : "";
      unsetenv(name);
    }
  }
  ~Locale() {
    for (auto& [name, value] : before) setenv(name.c_str(), value.c_str(), 1);
  }
  std::map<std::string, std::string> before;
};
}  // namespace

TEST(Device, SpeaksTheLanguageOfTheSystem) {
  struct {
    // LC_ALL beats LC_MESSAGES, which beats LANG, and an empty one is passed over: "C" in the
    // first gives 0 although the others say zh_CN.
    const char *all, *messages, *lang;
    int language;
  } cases[] = {
      {"", "", "", 0},          {"", "", "zh_CN.UTF-8", 40},      {"", "", "zh_TW", 41},      {"", "", "zh", 6},
      {"", "", "en_GB", 10},    {"", "zh_HK.UTF-8", "en_US", 41}, {"C", "zh_CN", "zh_CN", 0}, {"", "", "fr_FR", 0},
      {"zh_SG", "en", "en", 40}};
  Locale locale;
  for (auto& one : cases) {
    setenv("LC_ALL", one.all, 1);
    setenv("LC_MESSAGES", one.messages, 1);
    setenv("LANG", one.lang, 1);
    EXPECT_EQ(static_cast<int>(Device::SystemLanguage()), one.language)
        << one.all << "|" << one.messages << "|" << one.lang;
  }
}

TEST(Device, OpensNothingButWebAddresses) {
  // The & and $( mean something to a shell but are no reason to refuse an address.
  EXPECT_TRUE(Device::OpenAddress("https://example.org/?a=1&b=$(x)"));
  for (const char* url :
       {"", "file:///etc/passwd", "javascript:1", "example.org", "--help", "https://example.org/ -x", "http://a\nb"})
    EXPECT_FALSE(Device::OpenAddress(url)) << url;
}
