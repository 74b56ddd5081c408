/*
 * Puts one row at a time into a small set of tables and has GameConfigSystem::LeaveOutBadRows go
 * through them. A row with a mistake must be counted, must be gone from its table afterwards, and
 * must have been reported with file, id, column and reason. A row without one must stay,
 * uncounted. The tables are built anew for each case, so no case sees what another left behind.
 */
#include "Game/System/Config/GameConfigSystem.h"

#include <gtest/gtest.h>

#include "tests/Expected.h"

// One table of people and things, and rows beside them with one mistake each.
TEST(GameConfigTest, LeavesOutWhatCannotWork) {
  // `told` is the message that must be reported, or null for a row that has to stay.
  const struct {
    const char *table, *row, *told;
  } cases[] = {
      {"role", R"({"place": 9})", "role.json [7] place: no place 9"},
      {"role", R"({"thing": "+1001;1009-2"})", "role.json [7] thing: no thing 1009"},
      {"role", R"({"thing": "hero.3999-1"})", "role.json [7] thing: no thing hero.3999"},
      {"band", R"({"place": -2, "thing": "90002-5"})", "role.json [90001] thing: who belongs to their own people"},
      {"event", R"({"cond": "r.age>=20,r.hp>="})", "event.json [7] cond: can't read \"\""},
      {"event", R"({"cond": "rr.age"})", "event.json [7] cond: can't read \"rr.age\""},
      {"event", R"({"cond": "r90009.age<20"})", "event.json [7] cond: no role 90009"},
      {"event", R"({"var": "v5=x5"})", "event.json [7] var: can't read \"x5\""},
      {"event", R"({"type": 4, "param0": "1 8 9-30"})", "event.json [7] param0: no event 9"},
      {"event", R"({"chance": "0 1-30 2-30"})", "event.json [7] chance: no place 2"},
      {"title", R"({"cond": "r.n16>=3;q>2"})", "title.json [7] cond: can't read \"q\""},
      {"help", R"({"item1": "1 1", "item2": "1 9"})", "help.json [7] item2: no lang 9"},
      {"thing", R"({"param1": "atk 1 x"})", "thing.json [1007] param1: no formula"},
      {"place_shop", R"({"type": 1})", "place_shop.json [7] tid: no thing"},
      {"place_level", R"({"employ_star": "0;2;4", "employ_w": "60;30"})", "place_level.json [7] employ_w: not as many"},
      {"recipe", R"({"param0": 4, "param1": "1001-2"})", "thing.json [3007] param2: the recipe makes nothing"},
      {"map", R"({"x": 20, "y": 20, "role": "8-2-3 9"})", "map.json [7] role: no map_obj 9"},
      {"map", R"({"x": 7, "y": 7})", "map.json [7] x: no room fits into 7 x 7 cells"},
      {"map_obj", R"({"obj": "thing"})", "map_obj.json [7] tid: no thing"},
      {"map_obj", R"({"obj": "event", "eid": "0"})", "map_obj.json [7] eid: no event"},
      {"map_obj", R"({"obj": "role", "random": 1})", "map_obj.json [7] power: neither"},
      {"fight", R"({"map": "8", "role": "90001"})", "fight.json [7] role: a level is a floor or a fight"},
      {"place", R"({"good": -1})", "place.json [7] good: -1 is not between 0 and 2"},
      {"thing", R"({"level": 7})", "thing.json [1007] level: 7 is not"},
      {"five_elements", R"({"id": 5})", "five_elements.json [7] id: 5 is not"},
      {"map", R"({"map": "fixed", "role": "8-2-3"})", nullptr},
      {"map_obj", R"({"obj": "role", "random": 1, "power": 5})", nullptr},
      {"role", R"({"thing": "1001;90001", "place": "0", "name": "No.5"})", nullptr},
      {"event", R"({"cond": "vr2.age>=d6;.y!=gv1", "var": "add5=3", "sid": "{r.name} came."})", nullptr},
      {"event", R"({"cond": "$no words, but a script"})", nullptr},
      {"thing", R"({"param1": "atk 1;def 0.5 2 1", "param2": "0"})", nullptr},
  };
  for (auto& c : cases) {
    SCOPED_TRACE(c.row);
    // "recipe" and "band" aren't tables. A recipe is a row of "thing" under the id 3007, and a
    // band is a row of "role" under 90001, because what is checked depends on the id as well.
    const std::string_view kind = c.table, table = kind == "recipe" ? "thing" : kind == "band" ? "role" : kind;
    const std::string id = kind == "thing" ? "1007" : kind == "recipe" ? "3007" : kind == "band" ? "90001" : "7";
    // These few rows are all that a case can refer to: place 1 exists and place 9 doesn't. Since
    // 90002 already has 90001 among its things, a band 90001 that holds 90002 closes a circle.
    auto all = Json::ParseObject(R"({
        "role": {"90001": {"age": 20}, "90002": {"thing": "90001-2"}}, "thing": {"1001": {}}, "place": {"1": {}}, "event": {"8": {}}, "title": {},
        "help": {}, "global": {"1": {}}, "lang": {"1": {}}, "map": {"8": {"map": "fixed"}}, "map_obj": {"8": {}},
        "fight": {}, "five_elements": {}, "place_shop": {}, "place_level": {}})");
    // For a band this replaces the 90001 that is already there; for the others it adds a row.
    all->Object(table)->Set(id, Json::ParseObject(c.row));
    OrderedMap<Ref<JsonObject>> tables;
    for (auto [name, rows] : all->Each()) tables[name] = rows.To<JsonObject>();
    // Announced before the call, since the error comes up while the rows are being checked.
    if (c.told) Expected::Error(c.told);
    // Exactly one, so the neighbours of a bad row have to stay. In the circle only 90001 goes, not
    // 90002 too.
    EXPECT_EQ(GameConfigSystem::LeaveOutBadRows(tables), c.told ? 1 : 0);
    EXPECT_EQ(tables.Get(table)->Has(id), !c.told);
    // The null test comes first, so Seen is never asked about a case that has no message.
    EXPECT_TRUE(!c.told || Expected::Seen(c.told));
  }
}
