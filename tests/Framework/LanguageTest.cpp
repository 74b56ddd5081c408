/*
 * Checks how a text reaches the player: a replacement of the player's own comes first, then the
 * lang table, and Traditional Chinese is converted from the Simplified column. The fixture sets
 * the language and a small table before each test and takes the table and the replacements away
 * afterwards, since all tests share them. The last test launches the App and follows the choice of
 * language from device and stored setting to the event that announces a change.
 */
#include <gtest/gtest.h>
#include <stdlib.h>

#include "Engine/Core/Json.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/Common/LangTradition.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Game/Common/C.h"
#include "tests/Expected.h"

namespace {
struct LanguageTest : testing::Test {
  void SetUp() override {
    Common::SetLanguage(Language::English);
    // Keyed by text id, then by language: English reads 10 and Simplified Chinese 40. Traditional
    // has no column of its own.
    ConfigSystem::UseTables(Json::ParseObject(R"({"lang": {
      "1": {"10": "One.", "40": "一."}, "2": {"10": "a\\nb", "40": "爱"}, "3": {"10": "Hall of {0}", "40": "{0}堂"},
      "4": {"10": "{0}’s {pot}"}
    }})"));
  }
  void TearDown() override {
    ConfigSystem::UseTables(nullptr);
    for (const char* id : {"1", "3"}) Common::Replaces().SetReplace(id, "", false);
  }
};
}  // namespace

TEST_F(LanguageTest, FindsTexts) {
  EXPECT_EQ(Common::GetText(1), "One.");
  // The table ends this text with a Western full stop, and the Chinese text comes back with a
  // Chinese one.
  EXPECT_EQ(Common::GetTextSimplified("1"), "一。");
  EXPECT_EQ(Common::GetText("2"), "a\nb");
  EXPECT_EQ(Common::FormatText(3, {"Rain"}), "Hall of Rain");
  Expected::Error("json data not found: lang[9]");
  EXPECT_EQ(Common::GetText(9), "错误字串");
  EXPECT_TRUE(Common::HasTextId("1"));
  EXPECT_FALSE(Common::HasTextId("9"));
  EXPECT_FALSE(Common::HasTextId(""));
}

TEST_F(LanguageTest, PutsThePlayersTextsFirst) {
  // A replacement is shown exactly as typed: its \n stays two characters, and 爱 is not converted
  // for Traditional.
  Common::Replaces().SetReplace("1", "爱\\n.", false);
  EXPECT_EQ(Common::GetText("1"), "爱\\n.");
  EXPECT_EQ(Common::GetText("1", Language::English, false), "One.");
  EXPECT_EQ(Common::GetText("1", Language::ChineseTraditional, true), "爱\\n.");
  EXPECT_EQ(Common::GetText("1", Language::ChineseTraditional, false), "一。");
  Common::Replaces().SetReplace("1", "", false);
  EXPECT_EQ(Common::GetText("1", Language::ChineseTraditional, true), "一。");  // nothing of it was kept
}

TEST_F(LanguageTest, WordsThatDontFitTheirValuesGiveWayToTheTables) {
  // An unknown name, an index without a value, and a brace missing on either side.
  for (auto* mistyped : {"{name}", "{1}", "{0", "0}"}) {
    Common::Replaces().SetReplace("3", mistyped, false);
    Common::SetLanguage(Language::English);
    EXPECT_EQ(C::Format(3, {"Rain"}), "Hall of Rain") << mistyped;
    EXPECT_EQ(C::FormatCell("3", {"Rain"}), "Hall of Rain") << mistyped;
    Common::SetLanguage(Language::ChineseTraditional);
    EXPECT_EQ(C::Format(3, {"雨"}), "雨堂") << mistyped;
  }
  // Nor does a mistake in a table cost more than its text.
  Common::SetLanguage(Language::English);
  Expected::Error("text 4: ");
  EXPECT_EQ(C::Format(4, {"Rain"}), "Rain’s {pot}");
  EXPECT_EQ(C::FormatCell("{0}’s {pot}", {"Rain"}), "Rain’s {pot}");
}

TEST_F(LanguageTest, WritesTraditionalCharacters) {
  EXPECT_EQ(LangTradition::ToTraditional("为爱 ok"), "為愛 ok");
  EXPECT_EQ(LangTradition::ToTraditional("三百里，只有一只碗，里面的面干净"), "三百里，只有一隻碗，裡面的面乾淨");
  // Results are kept under their key, so "x1" still answers 愛 when asked about 为. An empty result
  // is not kept, which lets "x2" be converted later.
  EXPECT_EQ(LangTradition::Convert("x1", "爱"), "愛");
  EXPECT_EQ(LangTradition::Convert("x1", "为"), "愛");
  EXPECT_EQ(LangTradition::Convert("x2", ""), "");
  EXPECT_EQ(LangTradition::Convert("x2", "为"), "為");
}

TEST_F(LanguageTest, ChoosesTheLanguage) {
  struct Case {
    // With -1 stored the device decides; a stored 41 wins over a French device.
    const char* device;
    int stored, chosen;
  };
  App* app = App::Launch();
  const std::string before = getenv("LC_ALL") ? getenv("LC_ALL") : "";
  for (auto& c : {Case{"zh", -1, 40}, Case{"zh_CN.UTF-8", -1, 40}, Case{"fr_FR", -1, 10}, Case{"fr_FR", 41, 41}}) {
    setenv("LC_ALL", c.device, 1);
    EncryptedPrefs::SetInt("lang", c.stored);
    Common::InitLanguage();
    EXPECT_EQ(Common::CurrentLanguage(), c.chosen) << c.device;
  }
  setenv("LC_ALL", before.c_str(), 1);
  int told = 0;
  Common::On("common.change.lang", {app, [&](Args& args) { told = args[0].ToInt(); }});
  // The last case above has already chosen 41, so this changes nothing and nobody is told.
  Common::SetLanguage(41);
  EXPECT_EQ(told, 0);
  Common::SetLanguage(40);
  EXPECT_EQ(told, 40);
  EXPECT_EQ(EncryptedPrefs::GetInt("lang"), 40);
  Scenes::Clear();
}
