// Small tables for one test, in place of those of the game.
#pragma once
#include <gtest/gtest.h>

#include "Game/Common/C.h"

struct TablesTest : testing::Test {
  static void Tables(std::string_view json) { C::UseTables(Json::ParseObject(json)); }
  void TearDown() override { C::UseTables(nullptr); }
};
