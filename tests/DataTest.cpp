// The tables of the game against each other. Whatever does not fit is one line: file, row, column, and what is wrong.
#include <gtest/gtest.h>
#include <rapidjson/document.h>

#include <cstring>
#include <filesystem>
#include <fstream>
#include <set>

#include "Engine/Core/Json.h"
#include "Engine/Core/Texts.h"
#include "Engine/Platform/Assets.h"
#include "Game/System/Config/GameConfigSystem.h"

namespace {
constexpr int kAdult = 18;

struct DataTest : testing::Test {
  static inline std::map<std::string, Ref<JsonObject>> tables;

  void SetUp() override {
    // The tables are read by the first SetUp and shared by the tests of the suite until
    // TearDownTestSuite drops them, so a test that changed a row would change it for those after
    // it. table, row and column below belong to the single test and are set while it looks around.
    if (tables.empty())
      for (const Value& name : *Json::Parse(*Assets::Read("Config/__index.json")).To<JsonArray>())
        if (name.View() != "en_worldmap") tables[name.ToStr()] = Read(name.ToStr());
  }
  static void TearDownTestSuite() { tables.clear(); }
  // A table that can't be read is reported here and comes back as an empty object, so the loops
  // over it go on without asking for null.
  static Ref<JsonObject> Read(const std::string& name) {
    auto text = Assets::Read("Config/" + name + ".json");
    auto table = text ? Json::ParseObject(*text, name) : nullptr;
    if (!table) ADD_FAILURE() << name << ".json: listed, but no table";
    return table ? table : Make<JsonObject>();
  }

  // What is being looked at, for the line that names it.
  std::string table, row, column;
  // ADD_FAILURE doesn't end the test, so one run can list the mistakes of many rows.
  void Wrong(const std::string& what) { ADD_FAILURE() << table << ".json [" << row << "] " << column << ": " << what; }

  // Sets table and row before it calls look, and clears column so that a complaint doesn't carry
  // the column of the row before. A name that is not in tables makes at() throw, which fails the
  // test.
  void Each(const std::string& name, const std::function<void(JsonObject&)>& look) {
    table = name;
    for (auto [id, value] : tables.at(name)->Each()) {
      row = id.Str();
      column.clear();
      if (auto cells = value.To<JsonObject>())
        look(*cells);
      else
        Wrong("no row");
    }
  }
  // Reads the cell and leaves its name in column as well. Use it rather than cells.Text() for the
  // cell that a following Wrong is about; a later Cell call moves the complaint to that other
  // column.
  std::string Cell(JsonObject& cells, const std::string& name) {
    column = name;
    return cells.Text(name);
  }

  Ref<JsonObject> Find(const std::string& target, const std::string& id) { return tables.at(target)->Object(id); }
  Ref<JsonObject> NeedsRole(const std::string& id) {
    auto role = Find("role", id);
    if (!role && Value(id).ToInt() > 0) Wrong("no role " + id);  // else it is none, or a variable of the story
    return role;
  }
  // NeedsRole has told of a missing role already, so null passes quietly here.
  void NeedsAdult(const std::string& id) {
    if (auto role = NeedsRole(id); role && role->Int("age") < kAdult) Wrong(id + " is a child");
  }
  void NeedsText(const std::string& id) {
    // Digits alone are the id of a row in lang; anything else is the text itself, and an empty
    // cell asks for nothing.
    if (id.empty() || !std::all_of(id.begin(), id.end(), isdigit)) return;  // written out
    auto text = Find("lang", id);
    if (!text || text->Text("10").empty() || text->Text("40").empty()) Wrong("no text " + id + " in both languages");
  }
};

// What stands behind each such word: the longest run of these letters.
std::vector<std::string> After(const std::string& text, const std::string& word, const char* letters = "0123456789") {
  // For the word r, "r12 or r7" gives 12 and 7: the r of "or" follows a letter and is passed over.
  // A word with none of the letters behind it gives an empty string. At the end of the text end is
  // npos, and substr takes what is left.
  std::vector<std::string> found;
  for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1)) {
    const size_t begin = at + word.size(), end = text.find_first_not_of(letters, begin);
    if (at == 0 || !isalnum(text[at - 1])) found.push_back(text.substr(begin, end - begin));
  }
  return found;
}

// The names in braces, without their formats.
std::set<std::string> Arguments(const std::string& text) {
  // "{r12:x} and {0}" gives r12 and 0. A set forgets order and repetition, so a translation may
  // turn its sentence around or use an argument twice.
  std::set<std::string> names;
  for (size_t at = text.find('{'); at != text.npos; at = text.find('{', at + 1))
    names.insert(text.substr(at + 1, text.find_first_of(":}", at) - at - 1));
  return names;
}
}  // namespace

TEST_F(DataTest, EveryRowIsWhereItSaysOnce) {
  const std::set<std::string> numbered{"five_elements", "skill_make", "place_pos_mgr",
                                       "title"};  // count from elsewhere
  for (auto& [name, rows] : tables) {
    Each(name, [&](JsonObject& cells) {
      if (!numbered.contains(name) && cells.Has("id") && Cell(cells, "id") != row) Wrong("is " + cells.Text("id"));
    });
    // rapidjson keeps both members when a key is repeated, so the file is parsed again here to
    // find a row that stands there twice. The loop does without Each: it sets row and column by
    // hand, while table still holds the name from the call above.
    rapidjson::Document document;
    std::string text = *Assets::Read("Config/" + name + ".json");
    document.Parse(text.c_str());
    std::set<std::string> seen;
    for (auto& member : document.GetObject())
      if (row = member.name.GetString(), column.clear(); !seen.insert(row).second) Wrong("there twice");
  }
  // The other direction: a table in the folder that the index doesn't list would otherwise stay
  // untested. SetUp leaves en_worldmap out itself, so that name has to be excused here.
  for (auto& path : Assets::List("Config", ".json")) {
    const std::string name = std::filesystem::path(path).stem();
    const std::set<std::string> others{"__index", "worldmap", "en_worldmap", "icons"};
    if (!others.contains(name) && !tables.contains(name)) ADD_FAILURE() << name << ".json: not listed in __index.json";
  }
}

TEST_F(DataTest, EveryRowCanWork) {
  OrderedMap<Ref<JsonObject>> all;
  for (auto& [name, rows] : tables) all[name] = rows;
  GameConfigSystem::LeaveOutBadRows(all);  // tells them: an error line that nobody expects fails the test
  // A question counts itself, or is asked again once a row of its own has set its story back.
  Each("event_desc", [&](JsonObject& cells) {
    const std::string counted = Cell(cells, "trigger_event");
    auto back = tables.at("event")->Object(counted);
    // Row 12 may name itself or nothing. It may also name event 30 if that one has limit 1 and a
    // cond that begins with "v.b12>=1".
    if (counted.empty() || counted == row) return;
    if (!back || back->Int("limit") != 1 || !back->Text("cond").starts_with("v.b" + row + ">=1"))
      Wrong("counts another event");
  });
  Each("thing", [&](JsonObject& cells) {
    // A row 6021 must have type 6. A single digit is compared, so types go from 0 to 9.
    if (cells.Int("type") != row[0] - '0') Wrong("its id does not begin with its type");
  });
}

TEST_F(DataTest, TextsExistInBothLanguages) {
  const std::map<std::string, std::string> named{{"thing", "name desc"},
                                                 {"role", "name desc talk"},
                                                 {"place", "name desc"},
                                                 {"place_action", "name desc"},
                                                 {"place_level", "name"},
                                                 {"title", "name"},
                                                 {"role_pass", "name"},
                                                 {"place_task_time", "name desc"},
                                                 {"fight", "name"},
                                                 {"map", "name"},
                                                 {"map_obj", "name"},
                                                 {"event_desc", "name desc"},
                                                 {"achieve", "name desc"},
                                                 {"task", "name desc"},
                                                 {"soul", "name"},
                                                 {"pay", "name desc"},
                                                 {"help", "name"},
                                                 {"log_point", "desc"},
                                                 {"event", "sid title again"}};
  for (auto& [name, columns] : named)
    for (const std::string& textColumn : Split(columns, " "))
      Each(name, [&, none = std::string("0")](JsonObject& cells) {
        // A cell may hold several ids, as in "3001;3002", and they are looked up one by one. 0
        // stands for no text.
        for (auto& id : Split(Cell(cells, textColumn), ";"))
          if (id != none && id != "10995") NeedsText(id);
      });
  Each("help", [&](JsonObject& cells) {
    // Counts item1, item2 and so on up to the first number that the row lacks, so items have to be
    // numbered without a gap.
    for (int i = 1; cells.Has("item" + std::to_string(i)); ++i)
      for (auto& id : Split(Cell(cells, "item" + std::to_string(i)), " ")) NeedsText(id);
  });
  Each("lang", [&](JsonObject& cells) {
    auto arguments = Arguments(cells.Text("40"));
    if (arguments != Arguments(cells.Text("10"))) Wrong("the languages take different arguments");
    // An argument such as r12 names role 12, which must exist. After finds the r at the very
    // start, so its list has a first entry even when no digit follows.
    for (auto& argument : arguments)
      if (argument[0] == 'r') NeedsRole(After(argument, "r")[0]);
  });
}

TEST_F(DataTest, NamedConstantsAreThere) {
  std::ifstream stream(Assets::Folder() + "/../src/Game/Common/Constants.h");
  int constants = 0;
  // Two shapes of line are read. An indented "kName = 1234," gives what stands between " = " and
  // the comma, which must be a row of global. A "constexpr char" line gives the four characters
  // after its first quote, which must be a thing. Constants written in another way are passed
  // over.
  for (std::string line; std::getline(stream, line);)
    if (auto at = line.find(" = "); at != line.npos && line.starts_with("  ")) {
      ++constants;
      EXPECT_TRUE(Find("global", line.substr(at + 3, line.find(',') - at - 3))) << line;
    } else if (auto quote = line.find('"'); line.starts_with("constexpr char")) {
      EXPECT_TRUE(Find("thing", line.substr(quote + 1, 4))) << line;
    }
  // If the header moved or its layout changed, the loop would match nothing and pass; the count
  // makes that fail.
  EXPECT_GT(constants, 100);
}

// The code names texts, things and people by number, in calls, constants, lists and both halves of a "?:". So every
// number of four to six digits must be an id, unless it is round or a flag.
TEST_F(DataTest, WhatTheCodeNamesIsThere) {
  const std::set<std::string> others{"2050", "16392", "8080", "9999", "44910", "7013"};
  const auto icons = Read("icons");
  // The number right after one of these must be a row of lang itself, while a number elsewhere in
  // the code may be a row of whichever table has it.
  const std::vector<std::string> calls{"Text(", "Format(",      "ShowTip(",    "Refuse(",
                                       "Ask(",  "ShowDialog1(", "ShowDialog2("};
  // 2431 needs a row, an icon or a place in others. 2500 passes as a round number, 4096 as a power
  // of two (4096 & 4095 is 0) and 1850 as too small. stoi can't overflow, as the caller sends four
  // to six digits.
  auto isId = [&](const std::string& number) {
    for (auto& [name, rows] : tables)
      if (rows->Has(number)) return true;
    const int n = std::stoi(number);
    return n < 2000 || n % 100 == 0 || (n & (n - 1)) == 0 || icons->Has(number) || others.contains(number);
  };
  for (auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder() + "/../src")) {
    const std::string path = file.path().string();
    if (!path.ends_with(".cpp") && !path.ends_with(".h")) continue;
    if (path.find("/Engine/") != path.npos) continue;
    std::ifstream stream(path);
    for (std::string line; std::getline(stream, line);) {
      // Cuts off a comment, so that numbers in prose aren't looked up. Without one, find gives
      // npos and min keeps the line whole.
      line.resize(std::min(line.size(), line.find("//")));
      line = Replace(line, ".Text(", ".Field(");  // the field of a cell is no text of the tables
      // SetText( doesn't count as Text(, because After wants no letter or digit before the word.
      for (auto& call : calls)
        for (auto& id : After(line, call, "0123456789 +"))  // "3677 + type" is a family
          if (!id.empty() && id.find('+') == id.npos && !Find("lang", id))
            ADD_FAILURE() << file.path().filename() << ": no text " << id;
      for (size_t at = 0, end; (at = line.find_first_of("0123456789", at)) != line.npos; at = end) {
        end = std::min(line.size(), line.find_first_not_of("0123456789", at));
        // Digits that touch a letter, an underscore, a point or a ' belong to a longer word or
        // number. This is why 12'500 passes: 12 has the mark behind it, 500 has it in front, and
        // neither is looked up.
        const bool partOfAnother = (at && (isalnum(line[at - 1]) || strchr("_.'", line[at - 1]))) ||
                                   (end < line.size() && (isalpha(line[end]) || strchr("_.'", line[end])));
        if (const std::string number = line.substr(at, end - at);
            !partOfAnother && number.size() > 3 && number.size() < 7 && !isId(number))
          ADD_FAILURE() << file.path().filename() << ": no table has a row " << number
                        << ". If it is an amount, write it as " << std::string(number).insert(number.size() - 3, "'");
      }
    }
  }
}

TEST_F(DataTest, PeopleAreWhoTheyMayBe) {
  std::map<std::string, std::string> faces;
  Each("role", [&](JsonObject& cells) {
    if (cells.Int("marry") && cells.Int("age") < kAdult) Wrong("a child that may marry");
    // Roles with a place above 0 must differ in their icon. emplace keeps the first owner of an
    // icon, so the complaint about a later role names the earlier row.
    if (cells.Int("place") > 0) {
      auto [other, first] = faces.emplace(Cell(cells, "icon"), row);
      if (!first) Wrong("the icon of " + other->second);
    }
    std::set<std::pair<int, std::string>> slots;
    // In "+1203;1300" the plus marks the first thing as worn, and substr(1) takes it off the id;
    // the second is not looked at. Two worn things clash when both type and param0 are the same.
    for (auto& entry : Split(Cell(cells, "thing"), ";")) {
      auto thing = entry.starts_with('+') ? Find("thing", GameConfigSystem::IdsIn(entry)[0].substr(1)) : nullptr;
      if (thing && !slots.emplace(thing->Int("type"), thing->Text("param0")).second) Wrong("two worn in one place");
    }
  });
  Each("place", [&](JsonObject& cells) {
    for (auto& id : GameConfigSystem::IdsIn(Cell(cells, "mem"))) NeedsAdult(id);
  });
  Each("fight", [&](JsonObject& cells) {
    for (auto& id : GameConfigSystem::IdsIn(Cell(cells, "role"))) NeedsAdult(id);
  });
  Each("event", [&](JsonObject& cells) {
    const int type = cells.Int("type");
    const std::string people = Cell(cells, "param0") + ";" + cells.Text("param1");
    // The bit 4 decides: a param3 of 6 is checked, 3 is not. Negative numbers are shut out first,
    // since -1 has that bit too. Ids up to 100 are passed over.
    if (type == 5 && cells.Int("param3") > 0 && (cells.Int("param3") & 4) && row != "5013")  // love
      for (auto& id : GameConfigSystem::IdsIn(people))
        if (Value(id).ToInt() > 100) NeedsAdult(id);
    if (type == 7 && cells.Int("sub_type") == 0)
      for (auto& id : GameConfigSystem::IdsIn(cells.Text("param0"))) NeedsAdult(id);
    // From "split0=12;15" After takes "12;15" whole, because the semicolon is among its letters.
    for (auto& list : After(Cell(cells, "var"), "split0=", "0123456789;"))
      for (auto& id : GameConfigSystem::IdsIn(list)) NeedsAdult(id);  // a line may speak of love
  });
  Each("thing", [&](JsonObject& cells) {
    if (cells.Int("type") == 6 && cells.Int("param0") == 6)  // a fate
      for (auto& id : GameConfigSystem::IdsIn(Cell(cells, "param2")))
        if (id != "0") NeedsAdult(id);
  });
}
