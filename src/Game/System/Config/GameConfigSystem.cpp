/*
 * Looks through the configuration tables for rows that would break the game later: ids that lead
 * nowhere, circles, conditions that can't be read, numbers out of range. RowCheck walks the tables
 * and reports at most one slip a row, without changing anything; its callers then act on the list.
 * LeaveOutBadRows removes such rows from the game's own tables, while Mend works on the tables
 * merged with mods, and repeats the check until a pass changes nothing. Prepare loads first and
 * checks afterwards.
 */
#include "Game/System/Config/GameConfigSystem.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Texts.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Item.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/System/Event/EventCondition.h"
#include "Game/System/Event/GameEvent.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"

MEMBERS(GameConfigSystem, ModConfigSystem)

namespace {
// Columns with ids, and the table where these stand.
const struct {
  // A table may stand here several times, once for each target. The columns are parted by spaces,
  // and Run cuts them up. As a row keeps just its first slip, the order here decides which one is
  // told.
  Name table;
  const char* columns;
  Name target;
} references[] = {
    {"achieve", "name desc", "lang"},
    {"drop", "sids", "drop_sub"},
    {"drop_sub", "things", "drop_thing"},
    {"drop_sub", "up_id", "drop_sub"},
    {"drop_thing", "tid", "thing"},
    {"event", "sid title again", "lang"},
    {"event_desc", "name desc", "lang"},
    {"event_desc", "trigger_event", "event"},
    {"event_desc", "task", "task"},
    {"fight", "name", "lang"},
    {"fight", "role role1", "role"},
    {"fight", "map", "map"},
    {"fight", "sweep_drop", "drop"},
    {"help", "name", "lang"},
    {"log_point", "desc", "lang"},
    {"map", "name", "lang"},
    {"map", "next loop", "map"},
    {"map", "drop_id", "drop"},
    {"map", "thing role", "map_obj"},
    {"map_obj", "name", "lang"},
    {"map_obj", "tid", "thing"},
    {"map_obj", "eid", "event"},
    {"map_obj", "drop_id", "drop"},
    {"pay", "name desc", "lang"},
    {"pay", "item", "thing"},
    {"place", "name desc", "lang"},
    {"place", "role mem", "role"},
    {"place", "skill equip item enter_thing", "thing"},
    {"place", "pos", "place_pos"},
    {"place", "level forbid", "fight"},
    {"place", "action", "place_action"},
    {"place", "task_time", "place_task_time"},
    {"place_action", "name desc", "lang"},
    {"place_level", "name", "lang"},
    {"place_shop", "tid", "thing"},
    {"place_task_time", "name desc", "lang"},
    {"role", "name desc talk wish", "lang"},
    {"role", "raised spouse kin", "role"},
    {"role", "thing talent drop like", "thing"},
    {"role", "drop_id", "drop"},
    {"role", "place", "place"},
    {"role_pass", "name", "lang"},
    {"skill_effect", "trigger_effect", "effect_type"},
    {"soul", "name", "lang"},
    {"soul", "prev", "soul"},
    {"talk", "lines", "lang"},
    {"task", "name desc", "lang"},
    {"task", "next_task", "task"},
    {"task", "place", "place"},
    {"thing", "name desc", "lang"},
    {"thing", "use_effect", "skill_effect"},
    {"title", "name", "lang"},
    {"window", "text", "lang"},
};

constexpr std::string_view kMap = "en_worldmap";  // has lists and cells beside its rows

// One mistake, by table, row and column; the column stays empty when the row as a whole is wrong.
// It reads like "thing.json [1005] param2: the recipe makes nothing."
struct Slip {
  std::string table, row, column, what;
  std::string ToText() const {
    return Format("{0}.json [{1}]{2}: {3}.", {table, row, column.empty() ? "" : " " + column, what});
  }
};

// Looks at one row after the other, and finds the first mistake of each.
class RowCheck {
 public:
  // Keeps a reference, so the tables have to outlive the check.
  explicit RowCheck(const OrderedMap<Ref<JsonObject>>& tables) : tables_(tables) {}

  // Collects slips and removes nothing, as it is still walking the rows. The list is moved out at
  // the end, so an object is good for one run.
  std::vector<Slip> Run() {
    for (auto [name, rows] : tables_.Each()) {
      table_ = name.View();
      ids_.clear();
      for (auto& reference : references)
        if (reference.table.text == table_)
          for (std::string& column : Split(reference.columns, " "))
            ids_.emplace_back(std::move(column), reference.target);
      for (auto [id, value] : rows->Each()) {
        row_ = id.View();
        cells_ = value.To<JsonObject>();
        // Set anew for each row; Wrong clears it at the first slip.
        sound_ = true;
        if (cells_)
          Look();
        else if (table_ != kMap)
          Wrong("", "no columns");
      }
    }
    return std::move(slips_);
  }

 private:
  void Look() {
    // These come before the checks for single tables, so an id without a row is told ahead of what
    // else is wrong. The later checks run all the same, and have to cope with ids that lead
    // nowhere.
    for (auto& [column, target] : ids_) Names(column.c_str(), target);
    if (table_ == "event") Event();
    if (table_ == "drop_sub") Circle("up_id", "it upgrades in a circle");
    if (table_ == "role") Circle("thing", "who belongs to their own people would never end");
    if (table_ == "fight") Fight();
    if (table_ == "thing") Thing();
    if (table_ == "title") Conditions("cond", Cell("cond"));
    // The id of such a row is itself the id of an event, and that event has to be there.
    if (table_ == "event_luck") Needs("id", "event", row_);
    if (table_ == "prop_entry_data") Needs("id", "thing", row_);
    if (table_ == "help") Lessons();
    if (table_ == "task") Aim();
    if (table_ == "window")
      for (const char* column : {"when", "needs"}) Conditions(column, Cell(column));
    if (table_ == "map") Floor();
    if (table_ == "place_shop" && !C::IsSet(Cell("tid"))) Wrong("tid", "no thing");
    if (table_ == "place_level" && C::Words(Cell("employ_star")).size() != C::Words(Cell("employ_w")).size())
      Wrong("employ_w", "not as many weights as stars");
    if (table_ == "map_obj") Figure();
    if (table_ == "place") Between("good", 0, 2);
    if (table_ == "five_elements") Between("id", FiveElementsType::Min, FiveElementsType::Max);
  }

  void Floor() {
    const int x = cells_->Int("x"), y = cells_->Int("y");
    constexpr int kRoom = 5, kRoomAndDoor = 8;  // with their walls
    // Asked only where no map is drawn. 5 x 8 cells will do; 7 x 7 fails because the longer side
    // is below 8, and 4 x 20 because the shorter one is below 5.
    if (Cell("map").empty() && (std::min(x, y) < kRoom || std::max(x, y) < kRoomAndDoor))
      Wrong("x", Format("no room fits into {0} x {1} cells", {x, y}));
  }

  // What stands on a floor has to be somebody or something.
  void Figure() {
    const std::string kind = Cell("obj");
    const bool named = C::IsSet(Cell("tid"));
    if (kind == "thing" && !named) Wrong("tid", "no thing");
    if (kind == "event" && !C::IsSet(Cell("eid"))) Wrong("eid", "no event");
    // A role may go without a tid if it is made at random, and then it needs a power of at least
    // 1.
    if (kind != "role" || named) return;
    if (cells_->Int("random") != 1)
      Wrong("tid", "nobody");
    else if (cells_->Int("power") < 1)
      Wrong("power", "neither a power nor somebody to be like");
  }

  // Who, what or where; only what the story itself ends can do without.
  void Aim() {
    constexpr int kNone = -1;
    if (Cell("param0").empty() && cells_->Int("com_type") != kNone) Wrong("param0", "no target");
  }

  void Lessons() {  // "name content" each
    // Counts item1, item2 and so on up to the first column that isn't there, so what stands behind
    // a gap isn't looked at.
    for (int i = 1;; ++i) {
      const std::string column = "item" + std::to_string(i);
      if (!cells_->Has(column)) return;
      for (const std::string& id : Split(Cell(column.c_str()), " ")) Needs(column.c_str(), "lang", id);
    }
  }

  std::string Cell(const char* column) { return cells_->Text(std::string_view(column)); }
  void Wrong(const std::string& column, const std::string& what) {
    // Keeps the first slip of a row and drops the rest, so the checks may run on after a mistake
    // without asking whether there was one.
    if (std::exchange(sound_, false)) slips_.push_back({table_, row_, column, what});
  }

  void Between(const char* column, int least, int most) {
    if (const int value = cells_->Int(std::string_view(column)); value < least || value > most)
      Wrong(column, Format("{0} is not between {1} and {2}", {value, least, most}));
  }

  void Names(const char* column, const Name& target) {
    const std::string cell = Cell(column);
    // Cells with texts are cut at ";" alone, because they may hold plain words with spaces and
    // commas, which IdsIn would tear apart.
    for (const std::string& id : target.text == "lang" ? Split(cell, ";") : GameConfigSystem::IdsIn(cell))
      Needs(column, target, id);
  }
  // "1001 1002,5;1003,2": what follows a comma is no id.
  void NamesBeforeComma(const char* column, const Name& target) {
    // Gives 1001, 1002 and 1003 for the example. An entry without a comma is read to its end.
    for (const std::string& entry : Split(Cell(column), ";"))
      for (const std::string& id : GameConfigSystem::IdsIn(entry.substr(0, entry.find(',')))) Needs(column, target, id);
  }
  // A number, perhaps behind a mod's name: "1005", "hero.1005". Else it is a variable of the story, or words; and a
  // text may be "No.5".
  static bool IsId(std::string_view id, bool isText) {
    auto isNumber = [](std::string_view text) {
      return !text.empty() && text.find_first_not_of("0123456789") == text.npos;
    };
    // The last point counts, so the name of a mod may have points itself. "1.5" is no id, because
    // a bare number can't be a mod. For a text the mod has to be enabled too, else "No.5" would be
    // looked up as row 5 of a mod "No".
    const size_t point = id.rfind('.');
    if (point == id.npos) return isNumber(id);
    const std::string_view mod = id.substr(0, point);
    if (!isNumber(id.substr(point + 1)) || mod.empty() || isNumber(mod)) return false;
    return !isText || (ModSystem::instance && std::ranges::count(ModSystem::instance->enabledMods(), mod, &Mod::name));
  }
  void Needs(const char* column, const Name& target, const std::string& id) {
    // "0", negative numbers and whatever isn't an id ask for no row, and so they pass.
    if (id == "0" || id.starts_with('-') || !IsId(id, target.text == "lang")) return;
    // With 90001 in a column of things, the row is looked for in "role" instead.
    const bool person = target.text == "thing" && ModUtil::IdNumber(id) > 90000;  // things may also be people
    const Name from = person ? Name("role") : target;
    // If the whole table is missing, nothing is reported; otherwise each row that points there
    // would be wrong.
    if (auto rows = tables_.Get(from); rows && !rows->Has(id)) Wrong(column, Format("no {0} {1}", {from.text, id}));
  }

  // What an expression says: one that can be read, about somebody or something that is there.
  void Expression(const char* column, const std::string& text) {
    if (!StringUtil::IsExpression(text)) return Wrong(column, Format("can't read \"{0}\"", {text}));
    // What follows the first point is cut off, and the letters before the number name the table:
    // "r1005.atk" asks for row 1005 of "role". Other letters ask for no row.
    std::string number, kind = StringUtil::SplitAtNumber(text.substr(0, text.find('.')), number);
    if (kind == "r") Needs(column, "role", number);
    if (kind == "t") Needs(column, "thing", number);
    if (kind == "s") Needs(column, "lang", number);
    if (kind == "gv") Needs(column, "global", number);
  }
  void Conditions(const char* column, const std::string& text) {
    for (auto& condition : EventConditions(text).items) {
      // Scripts aren't read here. A condition without an operator has just its key to check.
      if (condition->isScript) continue;
      Expression(column, condition->key);
      if (condition->op) Expression(column, condition->value);
    }
  }

  void Event() {
    using Kind = GameEvent::Kind;
    const std::string first = Cell("param0");
    // What param0 and param1 hold depends on the type, which is why they aren't among the
    // references above.
    switch (static_cast<Kind>(cells_->Int("type"))) {
      case Kind::Thing:
        NamesBeforeComma("param0", "thing");
        Names("param1", "role");
        break;
      case Kind::Property: Names("param1", "role"); break;
      case Kind::AppointFight: NamesBeforeComma("param0", "role"); break;
      case Kind::Choice:
        // Options are parted by ";", and in each the first word is a text and the others are
        // events: "3901 1005 1006;3902 1007" has the texts 3901 and 3902.
        for (const std::string& option : Split(first, ";")) {
          auto words = Split(option, " ");
          Needs("param0", "lang", words[0]);
          for (size_t i = 1; i < words.size(); ++i)
            for (const std::string& id : GameConfigSystem::IdsIn(words[i])) Needs("param0", "event", id);
        }
        break;
      case Kind::Relation:  // below 100 it is everybody of a place
        for (const char* column : {"param0", "param1"})
          for (const std::string& id : GameConfigSystem::IdsIn(Cell(column)))
            Needs(column, Name(std::string_view(ModUtil::IdNumber(id) < 100 ? "place" : "role")), id);
        break;
      case Kind::Combine:
        // Events stand before the first ";" alone; what follows isn't checked.
        for (const std::string& id : GameConfigSystem::IdsIn(first.substr(0, first.find(';'))))
          Needs("param0", "event", id);
        break;
      case Kind::Special: SpecialEvent(); break;
      default: break;
    }
    const std::string chance = Cell("chance");
    // Places may follow the chance behind a space: "50 3 4" asks for the places 3 and 4, and "50"
    // for none.
    if (size_t at = chance.find(' '); at != chance.npos)
      for (const std::string& id : GameConfigSystem::IdsIn(chance.substr(at))) Needs("chance", "place", id);
    Conditions("cond", Cell("cond"));
    // Assignments, parted by commas: in "a=5,b=r1005.atk" the 5 passes as a plain number, and the
    // other value is read as an expression. If there is a script in the cell, none of it is
    // checked.
    if (const std::string vars = Cell("var"); StringUtil::ScriptPart(vars).empty())
      for (const std::string& one : Split(vars, ",")) {
        const size_t at = one.find('=');
        const std::string value = at == one.npos ? "" : one.substr(at + 1);
        const std::string id = value.substr(0, value.find('-'));  // perhaps of a mod's own: "lamps.3901-2"
        if (!value.empty() && !IsId(id, false)) Expression("var", value);
      }
  }

  void SpecialEvent() {
    using Kind = GameEvent::SpecialKind;
    switch (static_cast<Kind>(cells_->Int("sub_type"))) {
      case Kind::Fight:
        Names("param0", "role");
        Names("param1", "event");
        break;
      case Kind::GetNearPowerRoles:
      case Kind::MakeRandomRole: NamesBeforeComma("param0", "role"); break;
      case Kind::AddTask:
        for (const std::string& id : GameConfigSystem::IdsIn(Cell("param1"))) {
          auto tasks = tables_.Get("task");
          // A leading "x" is taken off before the lookup, so "x1005" asks for task 1005. If a task
          // has just this id, as with "xmas.12" from a mod "xmas", the x belongs to the name and
          // stays.
          const bool ends = id.starts_with('x') && !(tasks && tasks->Has(id));
          Needs("param1", "task", ends ? id.substr(1) : id);
        }
        break;
      case Kind::FightLevel: Names("param1", "fight"); break;
      default: break;
    }
  }

  // What leads back to itself would never end. One of the circle goes, and so it is one no more.
  void Circle(const char* column, const std::string& what) {
    auto rows = tables_.Get(table_);
    // Follows the ids from this row on; `met` keeps it from going round for ever in a circle that
    // this row leads to but isn't part of.
    Ids open{row_}, met;
    while (!open.empty()) {
      auto row = rows->Object(open.back());
      open.pop_back();
      for (const std::string& id : GameConfigSystem::IdsIn(row->Text(std::string_view(column)))) {
        if (id == row_) return Wrong(column, what);
        // Ids are compared as text, and smaller ones aren't followed, so a circle is reported at
        // its smallest id alone. Of 10 -> 9 -> 10 it is row "10" that goes, as "10" sorts before
        // "9"; seen from "9" the search stops at once. An id without a row is passed over, since
        // Names has reported it.
        if (id < row_ || !rows->Object(id) || Contains(met, id)) continue;
        met.push_back(id);
        open.push_back(id);
      }
    }
  }

  void Fight() {
    auto roles = tables_.Get("role");
    for (const char* column : {"role", "role1"})
      for (const std::string& id : GameConfigSystem::IdsIn(Cell(column)))
        if (auto who = roles ? roles->Object(id) : nullptr; who && who->Int("place") != -4 && who->Int("age") < 18)
          Wrong(column, Format("{0} is a child", {id}));
    const int announced = cells_->Int("round_appoint");
    // The fight has to come at least one round after it is announced: announced in round 5, a
    // fight in round 5 is wrong and one in round 6 is right. An announcement of 0 isn't checked.
    if (cells_->Int("type") == FightKind::Die && announced > 0 && cells_->Int("round_fight") <= announced)
      Wrong("round_fight", "the fight comes before it is announced");
    if (C::IsSet(Cell("map")) && C::IsSet(Cell("role"))) Wrong("role", "a level is a floor or a fight, not both");
  }

  void Thing() {
    Between("level", 0, 6);
    const int kind = cells_->Int("param0");
    // The type comes from the id of the row and not from its columns. The leading "::" is needed
    // because this method hides the class of the same name.
    switch (::Thing::GetTypeOfId(row_)) {
      case ThingType::Equipment:
        // Hidden weapons have one more column with things, and then go through the same checks of
        // formulas and conditions as the kinds below.
        if (kind == Equipment::HideWeapon) Names("param5", "thing");
        [[fallthrough]];
      case ThingType::Skill:
      case ThingType::Talent:
      case ThingType::Building:
        for (const char* column : {"param1", "param2"})
          if (const std::string text = Cell(column); !CalcUtility::IsFormula(text))
            Wrong(column, Format("no formula: \"{0}\"", {text}));
        for (const std::string& step : Split(Cell("up_cond"), " "))  // "level@conditions"
          Conditions("up_cond", step.substr(step.find('@') + 1));
        break;
      case ThingType::Item:
        if (kind == ItemKind::Reward || kind == ItemKind::Progress || kind == ItemKind::Recipe)
          Names("param1", "thing");
        if (kind == ItemKind::Recipe) Names("param2", "thing");
        // Names finds nothing wrong with an empty cell, so a recipe without a product needs this
        // question of its own.
        if (kind == ItemKind::Recipe && !C::IsSet(Cell("param2"))) Wrong("param2", "the recipe makes nothing");
        break;
      case ThingType::RoleState:
        if (kind == RoleStateType::Fate) Names("param1", "thing"), Names("param2", "role");
        break;
      default: break;
    }
  }

  const OrderedMap<Ref<JsonObject>>& tables_;
  std::string table_, row_;
  std::vector<std::pair<std::string, Name>> ids_;  // columns of this table, and where their ids stand
  Ref<JsonObject> cells_;
  bool sound_ = true;
  std::vector<Slip> slips_;
};
}  // namespace

// Takes the ids out of a list parted by spaces, commas or semicolons, and drops what is attached
// to them: "+1005-3 1006=2" gives 1005 and 1006.
std::vector<std::string> GameConfigSystem::IdsIn(std::string cell) {
  for (char& c : cell)
    if (c == ' ' || c == ',') c = ';';
  std::vector<std::string> ids;
  for (std::string& entry : Split(cell, ";")) {
    if (entry.starts_with('+')) entry.erase(0, 1);
    // The search starts at the second character, so a leading minus stays: "-4" remains "-4", and
    // Needs can tell by it that no row is meant.
    if (std::string id = entry.substr(0, entry.find_first_of("-=", 1)); !id.empty()) ids.push_back(id);
  }
  return ids;
}

namespace {
// What grows and costs nothing would be raised for a copper a level. It stays as it is instead.
void WarnOfWhatHasNoPrice(const Ref<JsonObject>& things) {
  if (!things) return;
  for (auto [id, value] : things->Each()) {
    auto row = value.To<JsonObject>();
    const int type = row ? row->Int("type") : 0;
    if (type != ThingType::Skill && type != ThingType::Equipment) continue;
    // A formula for growth in param1 and none for the price in param2. This is just a warning, and
    // the row stays.
    if (!CalcUtility::Parse(row->Text("param1")).empty() && CalcUtility::Parse(row->Text("param2")).empty())
      Log::Warning("thing.json [{0}] param2: it grows and has no price, so nobody can raise it.", {id.View()});
  }
}

// A star that no row or list knows is never free: it can't be reached.
void WarnOfMissingStars(const OrderedMap<Ref<JsonObject>>& tables) {
  auto global = tables.Get("global"), ofPeople = tables.Get("role_star");
  if (!global || !ofPeople) return;
  // The value as text, or an empty one if the row is missing; the number and the lists below are
  // both read from it.
  auto constant = [&](Constant id) {
    auto row = global->Get(std::to_string(static_cast<int>(id))).To<JsonObject>();
    return row ? row->Text("value") : "";
  };
  const int top = Value(constant(Constant::StarMost)).ToInt();
  // There has to be a row for star 0 as well as for the highest one.
  for (int star = 0; star <= top; ++star)
    if (!ofPeople->Has(std::to_string(star)))
      Log::Warning("role_star.json [{0}]: there is no such row, so nobody gets there.", {star});
  for (Constant list : {Constant::StarChances, Constant::StarSureAfter})
    if (const auto stars = std::ssize(Split(constant(list), ";")); stars < top)
      Log::Warning(
          "global.json [{0}] value: it says nothing about the stars of skills after {1}, so nobody gets there.",
          {static_cast<int>(list), static_cast<int>(stars)});
}
}  // namespace

// Removes the bad rows once the check is through, and returns how many there were. It makes one
// pass, unlike Mend. The warnings come last, so they don't speak of rows that have just gone.
int GameConfigSystem::LeaveOutBadRows(const OrderedMap<Ref<JsonObject>>& tables) {
  const std::vector<Slip> slips = RowCheck(tables).Run();
  for (const Slip& slip : slips) {
    Log::Error("{0} The row is left out.", {slip.ToText()});
    tables.Get(slip.table)->Remove(slip.row);
  }
  WarnOfWhatHasNoPrice(tables.Get("thing"));
  WarnOfMissingStars(tables);
  return static_cast<int>(slips.size());
}

// --- With mods

namespace {
// Whoever is a child in the game's own row stays one, and a person: animals fight at any age.
void KeepChildren(const JsonObject& own, JsonObject& merged) {
  for (auto [id, value] : own.Each()) {
    auto before = value.To<JsonObject>(), row = merged.Object(id);
    // The same pointer in both tables means that no mod touched the row. Past this line it is a
    // row of its own, so writing to it leaves the game's table as it was.
    if (!row || row == before || ConfigRowUtil::IsAdult(before)) continue;
    // A mod may change the age of a child as long as the result is still below that of an adult;
    // otherwise the old age comes back.
    if (ConfigRowUtil::IsAdult(row)) row->Set("age", before->Get("age"));
    if (Role::KindOfRow(row) != Role::KindOfRow(before)) row->Set("place", before->Get("place"));
  }
}

// Who wrote it: of several, the last.
std::string ModOf(const Slip& slip) {
  std::string name;
  for (auto& mod : ModSystem::instance->enabledMods()) {
    const Mod::Assets* tables = mod->getAssets("Config");
    const Value* table = tables ? tables->Find(Name(slip.table)) : nullptr;
    auto rows = table ? table->To<JsonObject>() : nullptr;
    // No break here: a later mod in the list replaces the name of an earlier one. It stays empty
    // if none has the row.
    if (rows && rows->Has(Name(slip.row))) name = mod->name();
  }
  return name;
}
}  // namespace

void GameConfigSystem::Mend(Tables& merged) const {
  // The game's row for a slip, or null if a mod brought the row along. Mend decides by it whether
  // a row goes or just a cell.
  const auto own = [this](const Slip& slip) {
    auto table = jsonObjects().Get(slip.table);
    return table ? table->Object(slip.row) : nullptr;
  };
  // Comes before the check: a child that a mod had made an adult would otherwise pass the question
  // of age in Fight.
  if (auto people = jsonObjects().Get("role")) KeepChildren(*people, *merged.Get("role"));
  // A pass tells one slip a row, so a row with two bad cells takes two passes, and a third finds
  // nothing more. It comes to an end because a change either removes a row of a mod or puts back a
  // cell of the game, and there are only so many of both.
  for (bool changed = true; std::exchange(changed, false);)  // what is left out may leave others without it
    for (const Slip& slip : RowCheck(merged).Run()) {
      auto row = merged.Get(slip.table)->Object(slip.row), before = own(slip);
      if (!before) {
        Log::Warning("A row of the mod \"{0}\" is left out. {1}", {ModOf(slip), slip.ToText()});
        changed = merged.Get(slip.table)->Remove(slip.row);
      } else if (row != before && row->Text(slip.column) != before->Text(slip.column)) {
        // The row is the game's own, changed by a mod. Just the bad cell goes back to the old
        // text, and what else the mod changed in the row stays.
        Log::Warning("A cell of the mod \"{0}\" is left out. {1}", {ModOf(slip), slip.ToText()});
        row->Set(slip.column, before->Get(slip.column));
        changed = true;
      }  // else a mod took away what the game's row names, and that costs no other row
    }
}

Routine GameConfigSystem::Prepare() {
  // The tables have to be loaded before they can be checked, so this comes first.
  co_await ModConfigSystem::Prepare();
  if (DamagedTables().empty()) LeaveOutBadRows(jsonObjects());  // else every second row would miss what is gone
}
