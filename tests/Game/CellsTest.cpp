/*
 * Checks how a table cell is split: empty or zero cells give no entries, and the fields of an
 * entry tell missing from empty.
 */
#include <gtest/gtest.h>

#include "Game/Common/C.h"

TEST(Cells, SayNothingWhenEmptyOrZero) {
  for (const Value& cell : {Value(), Value(""), Value("0"), Value(0)}) {
    EXPECT_TRUE(C::Words(cell).empty());
    EXPECT_TRUE(C::Numbers(cell).empty());
    EXPECT_TRUE(C::Entries(cell, '-').empty());
  }
}

TEST(Cells, GiveTheirEntriesByField) {
  const auto entries = C::Entries("3001-2;;3002;e--x", '-');
  ASSERT_EQ(entries.size(), 3u);
  EXPECT_EQ(entries[0].Text(0), "3001");
  EXPECT_EQ(entries[0].Int(1, 1), 2);
  EXPECT_EQ(entries[1].Int(1, 1), 1);  // not there
  EXPECT_EQ(entries[2].Int(1, 1), 0);  // there, and empty
  EXPECT_FALSE(entries[2].Has(1));
  // Here the space parts the entries, so that the semicolon can part their fields.
  EXPECT_EQ(C::Entries("hp;-10;1 atk;5", ';', ' ')[0].Int(1), -10);
  EXPECT_EQ(C::Numbers<int>("3;4"), (std::vector{3, 4}));
}
