// Formulas and the five elements, with the tables that ship: what people grow into follows from them.
#include "Engine/Core/Numbers.h"
#include "Engine/Platform/Assets.h"
#include "Game/Common/CalcBase.h"
#include "Game/Common/StringUtil.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/FiveElements/FiveElementsConfig.h"
#include "Game/System/FiveElements/FiveElementsSystem.h"
#include "tests/Expected.h"
#include "tests/Game/Tables.h"

namespace {
// Checks the growth formulas by themselves, then through the shipped tables that feed them. With
// sets up a single formula by hand for the plain tests. ShippedTables instead puts the real JSON
// in use and starts CalcUtility, on which the ratios, the elements and the parsed formula texts
// rest. The last tests go through whole tables, so a bad formula or name in the data is reported
// with its row.
template <class T>
T With(std::vector<float> params, float maxLevel = 0) {
  T calc;
  calc.MaxLevel = maxLevel;
  calc.Init(std::move(params));
  return calc;
}

struct ShippedTables : TablesTest {
  void SetUp() override {
    auto all = Make<JsonObject>();
    for (const char* name :
         {"level_ratio", "star_ratio", "quality_ratio", "five_elements", "global", "thing", "lang", "event"})
      all->Set(std::string(name), Json::Parse(*Assets::Read("Config/" + std::string(name) + ".json"), name));
    // The tables have to be in use before CalcUtility::Init.
    C::UseTables(all);
    CalcUtility::Init();
  }
  static Ref<JsonObject> Row(const char* table, const char* id) {
    return C::FindRow(std::string(table), std::string(id));
  }
};
}  // namespace

TEST(Calc, LinesCurvesAndSteps) {
  // 2 * 5 = 10, and with an offset of 3 it is 13.
  EXPECT_EQ(With<Calc1>({2}).Calc(5), 10);
  EXPECT_EQ(With<Calc1>({2, 3}).Calc(5), 13);
  EXPECT_EQ(With<Calc1>({2, 3, 4}).Calc(5), 10);

  // With 1 and 0 this is a plain square. A MaxLevel of 10 caps the 12 to give 100, while 0 means
  // no cap and gives 144.
  EXPECT_EQ(With<Calc2>({1, 0}, 10).Calc(5), 25);
  EXPECT_EQ(With<Calc2>({1, 0}, 10).Calc(12), 100);
  EXPECT_EQ(With<Calc2>({1, 0}).Calc(12), 144);
  EXPECT_EQ(With<Calc2>({2, 4, 40}).Calc(4), 36);
  // Announced before the call that reports it; the formula then yields 0 instead of failing.
  Expected::Error("a or x1 cant be zero.");
  EXPECT_EQ(With<Calc2>({0, 4, 40}).Calc(4), 0);

  auto steps = With<Calc3>({100, 0});
  // 100 / 512 is 0.1953125 and doubles by level 6. These fractions are exact in binary, so they
  // compare without a tolerance.
  for (auto [x, value] : {std::pair{0.0f, 0.0f}, {4, 0.1953125f}, {5, 0.1953125f * 1.125f}, {6, 0.390625f}, {40, 100}})
    EXPECT_EQ(steps.Calc(x), value) << x;
  EXPECT_EQ(With<Calc3>({100, 60}).Calc(0), 0);
  EXPECT_EQ(Calc3().Calc(3), 0);
}

TEST(Calc, ExperienceDoublesWithEachStar) {
  // The last star stands for 51200 and each star below for half of it: star 2 gives 51200 / 256 =
  // 200, and 41600 at star 9 lies between 25600 and 51200.
  for (auto [level, star, value] : {std::tuple{0, 0, 62.5f}, {6, 2, 200}, {39, 9, 41600}})
    EXPECT_EQ(Calc3::StepValue(level + 2, star, 51200, 10, 40), value) << level;
  EXPECT_EQ(Calc3::StepValue(8, 7, 100, 0, 40), 0.390625f);
  EXPECT_EQ(Calc3::StepValue(8, 2, 100, -1, 40), 0);
  EXPECT_EQ(Calc3::StepValue(1, 10, 100, 10, 4), 100);
}

TEST_F(ShippedTables, RatiosEndWithTheirTables) {
  // Below the first row both ratios are 0, while a star past the end, such as 99, takes the last
  // row, 10.
  EXPECT_EQ(CalcUtility::LevelRatio(0, true) + CalcUtility::StarRatio(-1, false), 0);
  EXPECT_EQ(CalcUtility::LevelRatio(1, false), Row("level_ratio", "1")->Float("in"));
  EXPECT_EQ(CalcUtility::LevelRatio(12, true), Row("level_ratio", "12")->Float("out"));
  EXPECT_EQ(CalcUtility::StarRatio(99, true), Row("star_ratio", "10")->Float("out"));
  EXPECT_EQ(CalcUtility::QualityRatio(0), 0.02f);
  EXPECT_EQ(CalcUtility::QualityRatio(9), 1.25f);
}

TEST_F(ShippedTables, WhatAnElementGives) {
  auto system = Make<FiveElementsSystem>();
  // Called by hand, since here no scene starts the system.
  system->_Init();
  struct Case {
    int element, level, star, atk, crit, fpmax;
  };
  for (auto& c : {Case{0, 0, 0, 0, 0, 0},
                  {0, 1, 1, 39, 29, 43},
                  {1, 12, 3, 250, 185, 412},
                  {2, 25, 6, 2709, 3807, 2975},
                  {3, 39, 9, 41289, 25456, 37877},
                  {4, 40, 10, 52200, 38600, 57400}}) {
    auto element = system->GetConfig(c.element);
    auto value = [&](const Name& key) { return element->Value(key, static_cast<float>(c.level), c.star); };
    EXPECT_EQ(value("atk"), c.atk) << c.element;
    EXPECT_EQ(value("crit"), c.crit) << c.element;
    EXPECT_EQ(value("fpmax"), c.fpmax) << c.element;
    // The limit has no figures of its own in the cases: it must equal fpmax.
    EXPECT_EQ(value("fplimit"), c.fpmax) << c.element;
    EXPECT_EQ(value("hp"), 0);
    EXPECT_FALSE(element->MainProp().empty());
  }
  // The elements run from 0 to 4, so 5 finds nothing.
  EXPECT_FALSE(system->GetConfig(5));
}

TEST(FiveElements, TheShorterWayRound) {
  // The elements form a ring of five and the sign tells the direction: from 0 to 4 it is one step
  // back, not four forward.
  for (auto [a, b, steps] : {std::tuple{0, 4, -1}, {4, 0, 1}, {0, 3, -2}, {3, 0, 2}, {1, 3, 2}, {2, 2, 0}})
    EXPECT_EQ(FiveElementsUtil::Distance(a, b), steps) << a << b;
  EXPECT_EQ(FiveElementsUtil::TalentId(4), "8105");
}

TEST_F(ShippedTables, FormulasAreReadFromTheTables) {
  auto calcs = CalcUtility::Parse("atk 1.5 2 1;def 3;;hp 10 0 3;evd");
  // The empty entry between the two semicolons is skipped, which leaves four.
  ASSERT_EQ(calcs.size(), 4u);
  // The line formula again: 1.5 * 4 + 2 = 8.
  EXPECT_EQ(CalcUtility::Calc(calcs[0].Get(), 4, 1, 1, 1), 8);
  EXPECT_EQ(CalcUtility::Calc(calcs[1].Get(), 4, 1, 1, 1), 0);  // its weights are still to be set
  EXPECT_EQ(CalcUtility::Calc(calcs[2].Get(), 4, 1, 1, 1), 0);
  EXPECT_EQ(calcs[3]->Name, "evd");
  EXPECT_EQ(calcs[3]->Params, std::vector<float>(2));
  EXPECT_TRUE(CalcUtility::Parse("0").empty());

  Expected::Error("thing 1001");
  // Only one of the two entries survives; the label passed in is what the report is found by.
  EXPECT_EQ(CalcUtility::Parse("atk x;def 1 0 7", "thing 1001").size(), 1u);
  EXPECT_TRUE(Expected::Seen("thing 1001"));

  // All that ship are sound.
  for (auto [id, row] : C::Table("thing")->Each())
    if (id.View() < "3")
      for (const Name& column : {Name("param1"), Name("param2")})
        CalcUtility::Parse(row[column].ToStr(), "thing " + id.Str());
}

TEST_F(ShippedTables, WhatTextsAndEventsReferToHasANameThatIsKnown) {
  Ref<GameEventSystem> story = Make<GameEventSystem>();
  // Set before any text is filled in, as the StringUtil calls aren't handed a system.
  GameEventSystem::active = story;
  for (auto [id, row] : C::Table("lang")->Each())
    for (const Name& language : {Name("10"), Name("40")})
      StringUtil::FillTemplate(row[language].ToStr(), "text " + id.Str());
  for (auto [id, row] : C::Table("event")->Each())
    for (const std::string& change : Split(row["var"].ToStr(), ",")) {
      // Script entries aren't assignments and would fail the check for exactly two sides.
      if (change.empty() || change.starts_with(StringUtil::scriptMark)) continue;
      auto sides = Split(change, "=");
      ASSERT_EQ(sides.size(), 2u) << id.View();
      StringUtil::SetValue(sides[0], StringUtil::EvalValue(sides[1], "event " + id.Str()), "event " + id.Str());
    }
}
