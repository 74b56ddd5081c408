/*
 * Looks up texts and table values for the rest of the game, through Common for texts and
 * ConfigSystem for tables. A cell may hold either a text's id or the words themselves, and IsText
 * decides which for TextOrRaw and FormatCell. Named globals and forbidden words are worked out
 * once and kept in FromTable, which reads them again when the table is replaced.
 */
#include "Game/Common/C.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/GoodEnglish.h"
#include "Framework/System/Config/ConfigSystem.h"

namespace {
// The values of "global" by the names of their rows.
OrderedMap<float> NamedGlobals() {
  // Without the table this stays empty, and each name then gives 0. Of two rows with one name the
  // later wins.
  OrderedMap<float> values;
  if (auto all = ConfigSystem::Current().FindTable("global"))
    for (auto [id, row] : all->Each()) values[row["name"].ToStr()] = row["value"].ToFloat();
  return values;
}

std::vector<std::string> InvalidWords() {
  std::vector<std::string> words;
  if (auto all = ConfigSystem::Current().FindTable("invalid"))
    for (auto [id, row] : all->Each()) words.push_back(row["value"].ToStr());
  return words;
}

// A whole number counts as an id even when no text has it, so a cell can't show a bare number such
// as "12" as its own words.
bool IsText(const std::string& cell) { return Common::HasTextId(cell) || ParseWhole(cell); }

std::string JoinedBy(const std::string& comma, const std::vector<std::string>& parts) {
  // A language without a text for this comma gets a plain ",".
  return Join(Common::HasTextId(comma) ? Common::GetText(comma) : ",", parts);
}
}  // namespace

namespace C {
std::string Text(int id) { return Common::GetText(id); }
std::string Text(const std::string& key) { return Common::GetText(key); }

// The leading :: is needed: the plain name would find the Format of this namespace, which is this
// very function.
std::string Format(const std::string& format, const Args& args) { return ::Format(format, args); }
std::string Format(int id, const Args& args) { return Common::FormatText(id, args); }

std::string TextOrRaw(const std::string& cell) { return IsText(cell) ? Text(cell) : cell; }
std::string FormatCell(const std::string& cell, const Args& args) {
  return IsText(cell) ? Common::FormatText(cell, args) : GoodEnglish(FormatLine(cell, args));
}

// Chinese has one comma between words and another between what has punctuation of its own.
std::string List(const std::vector<std::string>& names) {
  // One name with punctuation inside is enough: "甲" and "乙：3" are joined as clauses, "甲" and "乙"
  // as a plain list.
  const bool clauses = std::any_of(names.begin(), names.end(), [](auto& name) {
    return name.find("，") != name.npos || name.find("：") != name.npos || name.find("、") != name.npos;
  });
  return clauses ? Clauses(names) : JoinedBy("2089", names);
}
std::string Clauses(const std::vector<std::string>& parts) { return JoinedBy("20572", parts); }

std::string Global(Constant id) {
  auto row = ConfigSystem::Current().GetJson("global", static_cast<int>(id));
  return row ? row->Text("value") : "";
}
int GlobalInt(Constant id) { return Value(Global(id)).ToInt(); }
float GlobalFloat(Constant id) { return Value(Global(id)).ToFloat(); }

float Global(const Name& name) {
  // Made with new and never deleted, so it can still be used while other statics are destroyed at
  // exit.
  static auto& values = *new FromTable<OrderedMap<float>>("global", NamedGlobals);
  const float* value = values.Get().Find(name);
  return value ? *value : 0;
}

Ref<JsonObject> Table(const Name& table) { return ConfigSystem::Current().GetJson(table); }
Ref<JsonObject> Table(const Name& table, const Name& id) { return ConfigSystem::Current().GetJson(table, id); }
Ref<JsonObject> FindTable(const Name& table) { return ConfigSystem::Current().FindTable(table); }
Ref<JsonObject> FindRow(const Name& table, const Name& id) { return ConfigSystem::Current().FindJson(table, id); }

std::vector<Ref<JsonObject>> Rows(const Name& table) {
  std::vector<Ref<JsonObject>> rows;
  auto all = ConfigSystem::Current().FindTable(table);
  if (!all) return rows;
  rows.reserve(all->Size());
  for (auto [id, row] : all->Each())
    if (auto object = row.To<JsonObject>()) rows.push_back(object);
  return rows;
}

bool IsValidName(const std::string& text) {
  static auto& words = *new FromTable<std::vector<std::string>>("invalid", InvalidWords);
  // A word counts wherever it stands, also inside a longer one: "bad" refuses "badger". An empty
  // word in the table would refuse every name, since it is found in any text.
  return std::none_of(words.Get().begin(), words.Get().end(),
                      [&](const std::string& word) { return text.find(word) != std::string::npos; });
}

// What FromTable has kept needs no clearing here: its next Get sees another table object and reads
// anew.
void UseTables(const Ref<JsonObject>& tables) { ConfigSystem::UseTables(tables); }
}  // namespace C
