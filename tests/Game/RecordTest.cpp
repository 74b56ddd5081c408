/*
 * Checks that one list of fields serves both for writing an object and for reading it back. A
 * small house holds each kind of value the record has to carry, goes to text and returns. Further
 * texts leave members out or hold the wrong kind, to show what then becomes of the object.
 */
#include "Game/Common/Record.h"

#include <gtest/gtest.h>

namespace {
enum class Colour { Red = 1, Blue = 2 };

struct Window : Object {
  int width = 7;
  void Fields(Record& r) { r("w", width); }
};

struct House : Object {
  std::string name = "hut";
  Colour colour = Colour::Red;
  bool sold = false;
  int64_t price = 0;
  float worn = 0;
  std::vector<Ref<Window>> windows;
  OrderedMap<int> rooms;
  std::map<int, std::string> guests;
  std::set<int> floors;
  std::optional<std::string> owner;

  // The third argument is the usual value: it isn't written, and it is what a missing member gets.
  void Fields(Record& r) {
    r("name", name);
    r("colour", colour);
    r("sold", sold, false);
    r("price", price, 0);
    r("worn", worn, 0);
    r("windows", windows, {});
    r("rooms", rooms, {});
    r("guests", guests, {});
    r("floors", floors, {});
    r("owner", owner);
  }
};
}  // namespace

TEST(Record, OneListSavesAndLoads) {
  House house;
  EXPECT_EQ(Record::Save(house, nullptr), R"({"name":"hut","colour":1})");
  house.colour = Colour::Blue;
  house.sold = true;
  // Needs more than 32 bits.
  house.price = int64_t{1} << 40;
  house.worn = 0.1f;
  house.windows = {Make<Window>(), Make<Window>()};
  house.windows[1]->width = 9;
  house.rooms["attic"] = 2;
  house.guests[-3] = "Ann";
  house.floors = {2, 1};
  // Empty but present, which must not be taken for no owner.
  house.owner = "";
  const std::string saved = Record::Save(house, nullptr);
  EXPECT_EQ(saved, R"({"name":"hut","colour":2,"sold":1,"price":1099511627776,"worn":0.1,"windows":[{"w":7},{"w":9}],)"
                   R"("rooms":{"attic":2},"guests":{"-3":"Ann"},"floors":[1,2],"owner":""})");
  House loaded;
  Record::Load(loaded, saved, nullptr);
  EXPECT_EQ(Record::Save(loaded, nullptr), saved);
}

TEST(Record, WhatIsMissingIsUsualOrStaysAsItBegan) {
  House house;
  house.sold = true;
  house.rooms["attic"] = 2;
  Record::Load(house, R"({"colour":2})", nullptr);
  EXPECT_EQ(house.name, "hut");
  // Sold has a usual value and goes back to it, while the name has none and is left alone.
  EXPECT_FALSE(house.sold);
  EXPECT_TRUE(house.rooms.Empty());
}

TEST(Record, DamagedMembersAreLeftOut) {
  House house;
  Record::Load(house, R"({"floors":[2147483647,-2147483648]})", nullptr);
  // Whole numbers are held within kMost on both sides.
  EXPECT_EQ(house.floors, (std::set<int>{-Record::kMost, Record::kMost}));
  Record::Load(house, R"({"windows":[{"w":9},5,null],"rooms":7})", nullptr);
  ASSERT_EQ(house.windows.size(), 1u);
  EXPECT_EQ(house.windows[0]->width, 9);
  EXPECT_TRUE(house.rooms.Empty());
  Record damaged = Record::From(Json::ParseObject(R"({"windows":{}})"));
  // Needs is the strict way: the wrong kind throws here instead of being left out.
  EXPECT_THROW(damaged.Needs("windows", house.windows), std::runtime_error);
}
