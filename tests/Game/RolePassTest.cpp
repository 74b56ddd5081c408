/*
 * Checks how a role's pass turns progress into levels, levels into values, and its state into a
 * record and back. Three small rows are all the pass data there is, so most expected numbers can
 * be worked out from them. Level changes arrive through the pass_lv event and gather in levels,
 * while role hands out the same pass again for the same id and sums up over its passes.
 */
#include "Game/Entity/Role/RolePass.h"

#include "Framework/Common/Common.h"
#include "Game/Entity/Role/Role.h"
#include "tests/Game/Tables.h"

namespace {
struct RolePassTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "global": {"273": {"value": 0.01}},
      "role_pass": {
        "1": {"id": 1, "max_level": 5, "fp_type": 1, "can_reset": 1, "air_pass": 1003, "air_make": 40, "fplimit": 200,
              "prop": "def", "prop_value": 1000},
        "2": {"id": 2, "max_level": 5, "fp_type": -1, "air_make": 100},
        "3": {"id": 3, "max_level": 0, "fplimit": 7, "prop": "hit", "prop_value": 7}
      }
    })");
    Common::On("pass_lv", {heard.Get(), [this](Args& args) { levels += args[1].ToStr() + " "; }});
  }
  Ref<Object> heard = Make<Object>();
  std::string levels;
  Ref<Role> role = Make<Role>();
};
}  // namespace

TEST_F(RolePassTest, ProgressRaisesTheLevelUpToTheTop) {
  struct Case {
    int from;
    float progress;
    int level;
    float left;
    const char* heard;
  };
  // Whole parts of the progress become levels, each told once. 3 + 2.5 would be 5.5, but 5 is the
  // top and the rest is dropped. 1e20 does not fit an int and must still end at 5.
  for (auto& c : {Case{3, 2.5f, 5, 0, "4 5 "},
                  {4, 0.75f, 4, 0.75f, ""},
                  {4, 1.75f, 5, 0, "5 "},
                  {0, 1e20f, 5, 0, "1 2 3 4 5 "},
                  {5, 0.5f, 5, 0, ""}}) {
    auto pass = BaseObject::Create<RolePass>("1");
    pass->SetLevel(c.from);
    levels.clear();
    pass->SetProgress(c.progress);
    EXPECT_EQ(pass->Level(), c.level) << c.from;
    EXPECT_EQ(pass->Progress(), c.left) << c.from;
    EXPECT_EQ(levels, c.heard) << c.from;
  }
}

TEST_F(RolePassTest, WhatItGives) {
  auto pass = role->GetPass("1");
  EXPECT_EQ(role->GetPass("1"), pass);
  pass->SetLevel(2);
  pass->SetProgress(0.5f);
  // 1000 * (2 + 0.5) / 5 = 500, so progress counts as part of a level.
  EXPECT_EQ(pass->GetInt("def"), 500);
  EXPECT_EQ(pass->GetInt("lv"), 2);
  pass->SetLevel(9);
  pass->SetBonusPercent(50);
  // The full 200 at level 5 of 5, raised by 50 percent.
  EXPECT_EQ(pass->PassPropValue("fplimit", 5), 300);
  EXPECT_TRUE(pass->CanPass());
  pass->SetBonusPercent(130);
  EXPECT_EQ(pass->UpCrit(), 100);
  EXPECT_FALSE(pass->CanPass());
  EXPECT_EQ(pass->AirPerLevel(), 200);

  role->GetPass("2")->SetLevel(1);
  EXPECT_FLOAT_EQ(role->PassBonus(1), 0.04f);
  EXPECT_FLOAT_EQ(role->PassBonus(-1), 0.02f);
  EXPECT_EQ(role->FullPassCount(), 1);

  auto none = role->GetPass("3");  // a row without levels
  none->SetProgress(3);
  // A max_level of 0 must not end up as a divisor; progress is ignored and the values stay 0.
  EXPECT_EQ(none->GetInt("hit") + none->GetInt("fplimit") + none->AirPerLevel(), 0);
  EXPECT_EQ(none->AirRate(), 0);
}

TEST_F(RolePassTest, ComesBackFromItsRecord) {
  auto pass = role->GetPass("1");
  pass->SetLevel(3);
  pass->SetProgress(0.25f);
  pass->SetBonusPercent(7);
  std::string text = pass->Save(nullptr);
  EXPECT_EQ(text, R"({"tid":"1","level":3,"prog":0.25,"uc":7})");
  auto again = BaseObject::Create<RolePass>("1");
  again->Load(text, nullptr);
  EXPECT_EQ(again->Save(nullptr), text);
}
