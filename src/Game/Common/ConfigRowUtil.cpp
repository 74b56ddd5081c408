/*
 * Reads names, icons, homes and other shared columns through Column, which turns a missing row
 * into an empty value. A name comes either from the text table or from the pair of languages that
 * SetName stores in the row, and GetNameIn decides which of them holds.
 */
#include "Game/Common/ConfigRowUtil.h"

#include "Framework/Common/Common.h"
#include "Framework/Common/LangTradition.h"
#include "Game/Common/C.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/Pictures.h"

namespace {
Value Column(const Ref<JsonObject>& row, const Name& name) { return row ? row->Get(name) : Value(); }
}  // namespace

namespace ConfigRowUtil {
std::string GetName(const Ref<JsonObject>& row, bool replace) {
  return Column(row, "names").IsNull() ? Localize(Column(row, "name").ToStr(), replace)
                                       : GetNameIn(Common::CurrentLanguage(), row);
}

std::string GetNameIn(int language, const Ref<JsonObject>& row) {
  std::string name = Column(row, "name").ToStr();
  auto both = Column(row, "names");
  // SetName writes the Chinese name to both "name" and "40". If they differ, "name" was changed
  // later and the pair is stale, so the name is looked up as a text id or returned as it stands.
  if (both["40"].View() != name || name.empty())
    return Common::HasTextId(name) ? Common::GetText(name, language, false) : name;
  if (language == Language::English) return both["10"].ToStr();
  return language == Language::ChineseTraditional ? LangTradition::ToTraditional(name) : name;
}

void SetName(const Ref<JsonObject>& row, const std::string& chinese, const std::string& english) {
  row->Set("name", chinese);
  row->Set("names", Make<JsonObject>({{"40", chinese}, {"10", english}}));
}

std::string GetDesc(const Ref<JsonObject>& row) { return Localize(Column(row, "desc").ToStr()); }

std::string Localize(const std::string& text, bool replace) {
  if (text.empty() || !Common::HasTextId(text)) return text;
  return Common::GetText(text, Common::CurrentLanguage(), replace);
}

std::string GetIcon(const Ref<JsonObject>& row) { return Column(row, "icon").ToStr(); }
Ref<Sprite> GetIconSprite(const Ref<JsonObject>& row) { return GameUtil::HeadIcon(GetIcon(row)); }

// Compares whole ids: "+2005-1-3.5" loses its plus and all from the first dash, so it matches
// "2005" but not "200".
bool Lists(const Ref<JsonObject>& row, const Name& column, const std::string& thingId) {
  const auto entries = Split(Column(row, column).ToStr(), ";");
  return std::ranges::any_of(entries, [&](std::string_view entry) {
    if (entry.starts_with('+')) entry.remove_prefix(1);
    return entry.substr(0, entry.find('-')) == thingId;
  });
}

std::string SexText(int sex) {
  constexpr int texts[]{2097, 2098, 3527};
  // The range check guards the array; any other number asks for text 0.
  return C::Text(sex >= 0 && sex < 3 ? texts[sex] : 0);
}

bool IsAdult(const Ref<JsonObject>& row) { return Column(row, "age").ToInt() >= 18; }
bool CanMarry(const Ref<JsonObject>& row) { return Column(row, "marry").ToInt() == 1 && IsAdult(row); }
int HomeNumber(const Ref<JsonObject>& row) { return ModUtil::IdNumber(Column(row, "place").ToStr()); }
bool LivesSomewhere(const Ref<JsonObject>& row) { return HomeNumber(row) > 0; }

// Not the opposite of LivesSomewhere: for a pet both are false.
bool IsPlaceless(const Ref<JsonObject>& row) {
  const int home = HomeNumber(row);
  return home < 1 && home != -4;  // -4 is a pet
}
}  // namespace ConfigRowUtil
