// The tables of the game against each other. Whatever does not fit is one line: file, row, column, and what is wrong.
#include <gtest/gtest.h>
#include <rapidjson/document.h>

#include <filesystem>
#include <fstream>
#include <set>

#include "Engine/Core/Json.h"
#include "Engine/Core/Texts.h"
#include "Engine/Platform/Assets.h"

namespace {
constexpr int kAdult = 18;

struct DataTest : testing::Test {
  static inline std::map<std::string, Ref<JsonObject>> tables;

  void SetUp() override {
    if (tables.empty())
      for (const Value& name : *Json::Parse(*Assets::Read("Config/__index.json")).To<JsonArray>())
        if (name.View() != "en_worldmap") tables[name.ToStr()] = Read(name.ToStr());
  }
  static void TearDownTestSuite() { tables.clear(); }
  static Ref<JsonObject> Read(const std::string& name) {
    auto text = Assets::Read("Config/" + name + ".json");
    auto table = text ? Json::ParseObject(*text, name) : nullptr;
    if (!table) ADD_FAILURE() << name << ".json: listed, but no table";
    return table ? table : Make<JsonObject>();
  }

  // What is being looked at, for the line that names it.
  std::string table, row, column;
  void Wrong(const std::string& what) { ADD_FAILURE() << table << ".json [" << row << "] " << column << ": " << what; }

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
  std::string Cell(JsonObject& cells, const std::string& name) {
    column = name;
    return cells.Text(name);
  }

  Ref<JsonObject> Find(const std::string& target, const std::string& id) { return tables.at(target)->Object(id); }
  // "thing" also stands for people, whose ids are above 90000.
  void Needs(std::string target, std::string id) {
    if (id.starts_with('+')) id.erase(0, 1);
    if (id.empty() || id == "0" || id[0] == '-' || isalpha(id[0]) || id[0] == '$')
      return;  // none, or a variable of the story
    if (target == "thing" && Value(id).ToInt() > 90000) target = "role";
    if (!Find(target, id)) Wrong("no " + target + " " + id);
  }
  void NeedsAdult(const std::string& id) {
    Needs("role", id);
    if (auto role = Find("role", id); role && role->Int("age") < kAdult) Wrong(id + " is a child");
  }
  void NeedsText(const std::string& id) {
    if (id.empty() || !std::all_of(id.begin(), id.end(), isdigit)) return;  // written out
    auto text = Find("lang", id);
    if (!text || text->Text("10").empty() || text->Text("40").empty()) Wrong("no text " + id + " in both languages");
  }
};

// The ids of "3001-2;+1005=1 7": what stands before a count or weight.
std::vector<std::string> Ids(const std::string& list) {
  std::vector<std::string> ids;
  std::string rest = list;
  for (char& c : rest)
    if (c == ' ' || c == ',') c = ';';
  for (const std::string& entry : Split(rest, ";")) {
    std::string id = entry.substr(0, entry.find_first_of("-=", 1));
    if (!id.empty()) ids.push_back(id);
  }
  return ids;
}

// What stands behind each such word: the longest run of these letters.
std::vector<std::string> After(const std::string& text, const std::string& word, const char* letters = "0123456789") {
  std::vector<std::string> found;
  for (size_t at = text.find(word); at != text.npos; at = text.find(word, at + 1)) {
    const size_t begin = at + word.size(), end = text.find_first_not_of(letters, begin);
    if (at == 0 || !isalnum(text[at - 1])) found.push_back(text.substr(begin, end - begin));
  }
  return found;
}

// The names in braces, without their formats.
std::set<std::string> Arguments(const std::string& text) {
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
    rapidjson::Document document;
    std::string text = *Assets::Read("Config/" + name + ".json");
    document.Parse(text.c_str());
    std::set<std::string> seen;
    for (auto& member : document.GetObject())
      if (row = member.name.GetString(), column.clear(); !seen.insert(row).second) Wrong("there twice");
  }
  for (auto& path : Assets::List("Config", ".json")) {
    const std::string name = std::filesystem::path(path).stem();
    const std::set<std::string> others{"__index", "worldmap", "en_worldmap", "icons"};
    if (!others.contains(name) && !tables.contains(name)) ADD_FAILURE() << name << ".json: not listed in __index.json";
  }
}

TEST_F(DataTest, WhatRowsNameIsThere) {
  struct {
    const char *table, *columns, *target;
  } references[] = {{"role", "thing talent drop like", "thing"},
                    {"role", "drop_id", "drop"},
                    {"role", "place", "place"},
                    {"place", "role mem", "role"},
                    {"place", "skill equip item enter_thing", "thing"},
                    {"place", "pos", "place_pos"},
                    {"place", "level forbid", "fight"},
                    {"place", "action", "place_action"},
                    {"place", "task_time", "place_task_time"},
                    {"place_shop", "tid", "thing"},
                    {"shop", "thing", "thing"},
                    {"drop", "sids", "drop_sub"},
                    {"drop_sub", "things", "drop_thing"},
                    {"drop_sub", "up_id", "drop_sub"},
                    {"drop_thing", "tid", "thing"},
                    {"fight", "role role1", "role"},
                    {"fight", "map", "map"},
                    {"fight", "sweep_drop", "drop"},
                    {"map", "next loop", "map"},
                    {"map", "drop_id", "drop"},
                    {"map", "thing role", "map_obj"},
                    {"map_obj", "tid", "thing"},
                    {"map_obj", "eid", "event"},
                    {"map_obj", "drop_id", "drop"},
                    {"pay", "item", "thing"},
                    {"skill_effect", "trigger_effect", "effect_type"},
                    {"thing", "use_effect", "skill_effect"},
                    {"event_desc", "trigger_event", "event"}};
  for (auto& reference : references)
    for (const std::string& name : Split(reference.columns, " "))
      Each(reference.table, [&](JsonObject& cells) {
        for (auto& id : Ids(Cell(cells, name))) Needs(reference.target, id);
      });
  Each("event_luck", [&](JsonObject&) { Needs("event", row); });
  Each("prop_entry_data", [&](JsonObject&) { Needs("thing", row); });
  Each("event_desc", [&](JsonObject& cells) {
    if (auto counted = Cell(cells, "trigger_event"); !counted.empty() && counted != row) Wrong("counts another event");
  });
  Each("thing", [&](JsonObject& cells) {
    const int type = cells.Int("type"), kind = cells.Int("param0");
    auto needs = [&](const char* name, const char* target) {
      for (auto& id : Ids(Cell(cells, name))) Needs(target, id);
    };
    if (type != row[0] - '0') Wrong("its id does not begin with its type");
    if (type == 2 && kind == 1) needs("param5", "thing");
    if (type == 3 && (kind == 1 || kind == 2 || kind == 4)) needs("param1", "thing");
    if (type == 3 && kind == 4) needs("param2", "thing");
    if (type == 6 && kind == 6) needs("param1", "thing"), needs("param2", "role");
  });
}

TEST_F(DataTest, TextsExistInBothLanguages) {
  const std::map<std::string, std::string> named{{"thing", "name desc"},   {"role", "name desc talk"},
                                                 {"place", "name desc"},   {"place_action", "name desc"},
                                                 {"place_level", "name"},  {"title", "name"},
                                                 {"role_pass", "name"},    {"place_task_time", "name desc"},
                                                 {"fight", "name"},        {"map", "name"},
                                                 {"map_obj", "name"},      {"event_desc", "name desc"},
                                                 {"achieve", "name desc"}, {"task", "name desc"},
                                                 {"soul", "name"},         {"pay", "name desc"},
                                                 {"help", "name"},         {"log_point", "desc"},
                                                 {"event", "sid"}};
  for (auto& [name, columns] : named)
    for (const std::string& textColumn : Split(columns, " "))
      Each(name, [&, none = std::string("0")](JsonObject& cells) {
        for (auto& id : Split(Cell(cells, textColumn), ";"))
          if (id != none && id != "10995") NeedsText(id);
      });
  Each("help", [&](JsonObject& cells) {
    for (int i = 1; cells.Has("item" + std::to_string(i)); ++i)
      for (auto& id : Split(Cell(cells, "item" + std::to_string(i)), " ")) NeedsText(id);
  });
  Each("lang", [&](JsonObject& cells) {
    auto arguments = Arguments(cells.Text("40"));
    if (arguments != Arguments(cells.Text("10"))) Wrong("the languages take different arguments");
    for (auto& argument : arguments)
      if (argument[0] == 'r') Needs("role", After(argument, "r")[0]);
  });
}

// The code names texts and constants by number.
TEST_F(DataTest, WhatTheCodeNamesIsThere) {
  const std::map<std::string, std::string> calls{{"Text(", "lang"},        {"Format(", "lang"},
                                                 {"ShowTip(", "lang"},     {"ShowDialog1(", "lang"},
                                                 {"ShowDialog2(", "lang"}, {"C::Global(", "global"}};
  for (auto& file : std::filesystem::recursive_directory_iterator(Assets::Folder() + "/../src")) {
    if (file.path().extension() != ".cpp" || file.path().string().find("/Engine/") != std::string::npos) continue;
    std::ifstream stream(file.path());
    const std::string code(std::istreambuf_iterator<char>(stream), {});
    for (auto& [call, target] : calls)
      for (auto& id : After(code, call, "0123456789 +"))  // "3677 + type" is a family
        if (!id.empty() && id.find('+') == id.npos && !Find(target, id))
          ADD_FAILURE() << file.path().filename() << ": no " << target << " " << id;
  }
}

TEST_F(DataTest, EventsLeadSomewhere) {
  Each("event", [&](JsonObject& cells) {
    const int type = cells.Int("type"), kind = cells.Int("sub_type");
    const std::string first = Cell(cells, "param0"), second = cells.Text("param1");
    auto all = [&](const std::string& ids, const char* target) {
      for (auto& id : Ids(ids)) Needs(target, id);
    };
    switch (type) {
      case 1:
        for (auto& entry : Split(first, ";")) all(entry.substr(0, entry.find(',')), "thing");
        all(second, "role");
        break;
      case 2: all(second, "role"); break;
      case 4:  // each choice: its text, then what follows
        for (auto& choice : Split(first, ";")) {
          NeedsText(choice.substr(0, choice.find(' ')));
          if (size_t at = choice.find(' '); at != choice.npos) all(choice.substr(at), "event");
        }
        break;
      case 5: {  // feelings between people and places; a 4 among the kinds is love
        const bool love = cells.Int("param3") > 0 && (cells.Int("param3") & 4) && row != "5013";
        for (auto& id : Ids(first + ";" + second)) {
          if (Value(id).ToInt() < 100)
            Needs("place", id);
          else if (love)
            NeedsAdult(id);
          else
            Needs("role", id);
        }
        break;
      }
      case 6: all(first.substr(0, first.find(';')), "event"); break;
      case 7:
        if (kind == 0) {
          all(second, "event");
          for (auto& id : Ids(first))
            if (isdigit(id[0])) NeedsAdult(id);
        }
        if (kind == 4)
          for (auto& id : Ids(second)) Needs("task", id.starts_with('x') ? id.substr(1) : id);
        break;
    }
    const std::string chance = Cell(cells, "chance");
    if (size_t at = chance.find(' '); at != chance.npos) all(chance.substr(at), "place");
    const std::string drawn = Cell(cells, "var"), condition = Cell(cells, "cond");
    for (auto& list : After(drawn, "split0=", "0123456789;"))
      for (auto& id : Ids(list)) NeedsAdult(id);  // a line may speak of love
    for (auto& id : After(drawn + " " + condition, "r"))
      if (id.size() >= 5) Needs("role", id);
    for (auto& id : After(condition, "t"))
      if (id.size() == 4) Needs("thing", id);
  });
}

TEST_F(DataTest, PeopleAreWhoTheyMayBe) {
  std::map<std::string, std::string> faces;
  Each("role", [&](JsonObject& cells) {
    if (cells.Int("marry") && cells.Int("age") < kAdult) Wrong("a child that may marry");
    if (cells.Int("place") > 0) {
      auto [other, first] = faces.emplace(Cell(cells, "icon"), row);
      if (!first) Wrong("the icon of " + other->second);
    }
    std::set<std::pair<int, std::string>> slots;
    for (auto& entry : Split(Cell(cells, "thing"), ";")) {
      auto thing = entry.starts_with('+') ? Find("thing", Ids(entry)[0].substr(1)) : nullptr;
      if (thing && !slots.emplace(thing->Int("type"), thing->Text("param0")).second) Wrong("two worn in one place");
    }
  });
  Each("place", [&](JsonObject& cells) {
    for (auto& id : Ids(Cell(cells, "mem"))) NeedsAdult(id);
  });
  Each("fight", [&](JsonObject& cells) {
    for (auto& id : Ids(Cell(cells, "role"))) NeedsAdult(id);
  });
  Each("thing", [&](JsonObject& cells) {
    if (cells.Int("type") == 6 && cells.Int("param0") == 6)  // a fate
      for (auto& id : Ids(Cell(cells, "param2")))
        if (id != "0") NeedsAdult(id);
  });
}
