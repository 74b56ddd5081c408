/*
 * Checks the text helpers on small tables: filling references in braces, evaluating value strings,
 * changing story variables by named operations, and splitting and formatting short texts. Each
 * fixture test gets its own tables and its own GameEventSystem, so variables don't carry over.
 * SetValue writes into that system and the other helpers read from it, so the order of calls
 * within a test matters. The final test needs neither and runs without the fixture.
 */
#include "Game/Common/StringUtil.h"

#include "Game/System/Event/GameEventSystem.h"
#include "tests/Expected.h"
#include "tests/Game/Tables.h"

using namespace StringUtil;

namespace {
struct StringUtilTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "lang": {"1": {"10": "{ab} {v.who} has {0}"}, "2": {"10": "{1}"}, "77": {"10": "no change"}},
      "thing": {"3001": {"id": 3001, "name": "Old Nail", "atk": 7}},
      "global": {"182": {"value": 1.03}}
    })");
    GameEventSystem::active = story = Make<GameEventSystem>();
  }
  Ref<GameEventSystem> story;
};
}  // namespace

TEST_F(StringUtilTest, ReferencesBecomeTheirValues) {
  SetValue("v3", "{d6}");
  SetValue("v.k", "a");
  SetValue("v2", "3001");
  // An unset {v9} gives 0, unknown braces stay as written, and {vt2.name} goes through variable 2
  // to row 3001. The {d6} held by variable 3 comes out untouched: filled-in text is not filled
  // again.
  for (auto [text, filled] : std::initializer_list<std::pair<const char*, const char*>>{
           {"plain", "plain"},
           {"{} {a} {0} {Ab} {.y} {v", "{} {a} {0} {Ab} {.y} {v"},
           {"{v9}{v.k}{v2.x}", "0a3001"},
           {"{v3}{v3} {d1}", "{d6}{d6} 0"},
           {"{{v.k}}", "{a}"},
           {"{t3001.name} {vt2.name} {vt2.atk} {t3001}", "Old Nail Old Nail 7 Old Nail"},
           {"{s77}, {gv182}", "no change, 1.03"},
           {"{r.name}", ""}})
    EXPECT_EQ(FillTemplate(text), filled) << text;
  EXPECT_EQ(EvalValue("42"), "42");
}

TEST_F(StringUtilTest, ChanceIsWeightedByVariables) {
  SetValue("v2", "5");
  // Variable 2 is the only one set, so the draw has one possible outcome and twenty tries must
  // agree.
  for (int i = 0; i < 20; ++i) EXPECT_EQ(EvalValue("wt3"), "1");
  EXPECT_EQ(EvalValue("wt1"), "0");
}

TEST_F(StringUtilTest, MistakesAreToldOnce) {
  Expected::Error("nothing is called \"ab\": text 1");
  Expected::Error("text 2: ");
  SetValue("v.who", "Wu {0}");
  // {ab} turns to nothing, and the {0} inside the variable's value stays; only the template's own
  // {0} takes the argument.
  for (int i = 0; i < 3; ++i) EXPECT_EQ(FormatText("1", {"five"}), " Wu {0} has five");
  EXPECT_TRUE(Expected::Seen("nothing is called \"ab\": text 1"));
  EXPECT_EQ(FormatText("2", {"five"}), "{1}");
  EXPECT_TRUE(Expected::Seen("text 2: "));
}

TEST_F(StringUtilTest, Operations) {
  struct Case {
    const char *name, *value, *variable, *result;
  };
  // One after another on the same variables.
  for (auto& c : {Case{"v3", "10", "3", "10"},
                  {"add5", "3", "3", "15"},
                  {"sub-2", "3", "3", "17"},
                  {"mul3", "3", "3", "51"},
                  {"div-4", "3", "3", "-12"},
                  {"neg", "3", "3", "12"},
                  {"div0", "3", "3", "0"},
                  {"mul3", "k", "k", "0"},
                  {"split0", "a;b;c", "2", "b"},
                  {"switch4", "1", "4", "b"},
                  {"if4", "7", "4", "a"},
                  {"split1", "x,,y", "3", "y"},
                  {"if5", "0", "5", ""},
                  {"v6", "9223372036854775807", "6", "9223372036854775807"},
                  {"add1", "6", "6", "-9223372036854775808"}}) {
    // The number in an arithmetic name is the operand and the value names the variable: sub-2
    // takes 15 to 17, and 51 by -4 drops its fraction to -12. split fills variables from 1 on, so
    // x,,y leaves 2 empty for if5, which takes it on zero.
    SetValue(c.name, c.value);
    EXPECT_EQ(story->GetVarString(c.variable), c.result) << c.name;
  }
  Expected::Error("nothing is called \"pow2\"");
  SetValue("pow2", "6");
  SetValue("5", "6");  // a text has no variables
}

TEST(StringUtil, SmallTexts) {
  for (auto [text, part, rest] : {std::tuple{"add5", "add", "5"},
                                  {"add-2", "add", "-2"},
                                  {"neg", "neg", ""},
                                  {"77", "", "77"},
                                  {"a-b", "a", "-b"}}) {
    std::string number;
    EXPECT_EQ(SplitAtNumber(text, number), part);
    EXPECT_EQ(number, rest);
  }
  for (auto [ratio, decimals, plus, text] : {std::tuple{0.125f, 1, false, "12.5%"},
                                             {0.125f, 1, true, "+12.5%"},
                                             {-0.05f, 0, true, "-5%"},
                                             {0.0f, 0, true, "+0%"}})
    EXPECT_EQ(PercentText(ratio, decimals, plus), text);
  EXPECT_EQ(SignedText(0) + SignedText(-7), "+0-7");

  StringArray parts;
  parts.Add("3001", "5", "*");
  parts.Add("3002", "", "*");
  // An empty amount takes its joiner with it.
  EXPECT_EQ(parts.Join(","), "3001*5,3002");
}
