/*
 * Finds the program's texts by id and keeps the current language, which is English until something
 * sets it. A replacement for the id is taken first, then the row of the "lang" table, whose
 * columns are named by language number. Traditional Chinese is converted from the simplified
 * column instead of being read from its own. Every change of language goes through Use, so that
 * the lookup and the hook for sprites stay in step.
 */
#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Platform/Device.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/Common/GoodEnglish.h"
#include "Framework/Common/LangTradition.h"
#include "Framework/System/Config/ConfigSystem.h"

namespace {
constexpr const char* kMissing = "错误字串";
int current = Language::English;

Ref<JsonObject> Row(std::string_view id, bool needed) {
  return needed ? ConfigSystem::Current().GetJson("lang", id) : ConfigSystem::Current().FindJson("lang", id);
}

// A row without a column for this language gives its English text. A backslash followed by n, two
// characters in the table, becomes one line break.
std::string Read(JsonObject& row, int language) {
  const std::string column = NumberText(language);
  std::string text = row.Has(column) ? row.Text(column) : row.Text(NumberText(Language::English));
  if (text.find('\\') != text.npos) text = Replace(text, "\\n", "\n");
  // Touches the very last character only: "a.b." becomes "a.b。". Traditional texts get it too,
  // since they are read as simplified ones first.
  if (language == Language::ChineseSimplified && text.ends_with('.')) text.replace(text.size() - 1, 1, "。");
  return text;
}

void Use(int language) {
  current = language;
  SealSprite::write = language == Language::ChineseTraditional ? &LangTradition::ToTraditional : nullptr;
}
}  // namespace

LangReplace& Common::Replaces() {
  static auto& replaces = *new LangReplace;
  return replaces;
}

std::string Common::GetText(int id) { return GetText(NumberText(id)); }
std::string Common::GetText(std::string_view id) { return GetText(id, current, true); }
std::string Common::GetTextSimplified(std::string_view id) { return GetText(id, Language::ChineseSimplified, true); }

std::string Common::GetText(std::string_view id, int language, bool replace) {
  // Replacements are looked up by id alone, so one wins whatever language was asked for, even if
  // the table has no such row.
  if (auto* own = replace ? Replaces().GetReplace(id) : nullptr) return *own;
  auto row = Row(id, true);
  if (!row) return kMissing;
  return language == Language::ChineseTraditional ? LangTradition::Convert(id, Read(*row, Language::ChineseSimplified))
                                                  : Read(*row, language);
}

// Asks the table only: an id that has nothing but a replacement gives false.
bool Common::HasTextId(std::string_view id) { return !id.empty() && Row(id, false); }

std::string Common::FormatText(int id, const Args& args) { return FormatText(NumberText(id), args); }
std::string Common::FormatText(std::string_view id, const Args& args) {
  const std::string text = GetText(id);
  try {
    return GoodEnglish(::Format(text, args));
  } catch (const FormatError& error) {
    // The text that failed may have been a replacement, so the table's own text takes its place.
    // If both are equal, the table itself is at fault, and only then is an error written.
    const std::string own = GetText(id, current, false);
    if (own == text) Log::Error("text {0}: {1}", {std::string(id), error.what()});
    return GoodEnglish(FormatLine(own, args));
  }
}

int Common::CurrentLanguage() { return current; }

void Common::SetLanguage(int language) {
  if (current == language) return;
  // Must come before the event, so that listeners who fetch their texts again get the new
  // language.
  Use(language);
  EncryptedPrefs::SetInt("lang", language);
  Emit("common.change.lang", {language});
}

// Sends no event and stores nothing, so a language taken from the device is worked out anew at
// each start. A stored choice wins without a look at the supported list; a device language outside
// that list gives way to its first entry.
void Common::InitLanguage() {
  const App* app = App::Instance();
  if (!app || app->supportedLanguages.empty()) return;
  const auto& supported = app->supportedLanguages;
  int device = static_cast<int>(Device::SystemLanguage());
  if (device == Language::Chinese) device = Language::ChineseSimplified;
  const bool known = std::find(supported.begin(), supported.end(), device) != supported.end();
  const int chosen = EncryptedPrefs::GetInt("lang", -1);
  Use(chosen != -1 ? chosen : known ? device : supported[0]);
}
