// Short ways to the data tables and to the texts of the player's language.
#pragma once
#include "Engine/Core/Json.h"
#include "Engine/Core/Texts.h"
#include "Game/Common/Cells.h"
#include "Game/Common/Constants.h"

namespace C {
// A text by id, or by key; the player's own replacement comes first.
std::string Text(int id);
std::string Text(const std::string& key);
std::string Format(const std::string& format, const Args& args);
std::string Format(int id, const Args& args);
// What a cell of a table says: a text by its id, or the words that stand there.
std::string TextOrRaw(const std::string& cell);
std::string FormatCell(const std::string& cell, const Args& args);
std::string List(const std::vector<std::string>& names);     // as the player's language lists things
std::string Clauses(const std::vector<std::string>& parts);  // that don't make one list, such as how long and what

// Constants of table "global": as text or as a number, by the name of a property as a number; 0 when there is none.
std::string Global(Constant id);
int GlobalInt(Constant id);
float GlobalFloat(Constant id);
float Global(const Name& name);

// Whether a column says anything: tables write "0" for nothing.
inline bool IsSet(const std::string& text) { return !text.empty() && text != "0"; }

// A row, or the whole table without an id. None when there is no such thing: Table says so in the log, the others
// don't.
Ref<JsonObject> Table(const Name& table);
Ref<JsonObject> Table(const Name& table, const Name& id);
Ref<JsonObject> FindTable(const Name& table);
Ref<JsonObject> FindRow(const Name& table, const Name& id);
// All rows of a table in their order; none when there is no such table.
std::vector<Ref<JsonObject>> Rows(const Name& table);

// False when a forbidden word is in it.
bool IsValidName(const std::string& text);

// Other tables than those of the application, by name: for tests. None gives those back.
void UseTables(const Ref<JsonObject>& tables);

// What is worked out from a table once, and again only when another takes its place:
//   static auto& words = *new C::FromTable<std::vector<std::string>>("invalid", InvalidWords);
template <class T>
class FromTable {
 public:
  FromTable(const Name& table, T (*read)()) : table_(table), read_(read) {}
  const T& Get() {
    auto now = FindTable(table_);
    if (!now || from_ != now) {
      value_ = read_();
      from_ = now;
    }
    return value_;
  }

 private:
  const Name table_;
  T (*const read_)();
  Weak<JsonObject> from_;
  T value_;
};
}  // namespace C
