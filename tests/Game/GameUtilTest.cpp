/*
 * Tests the small helpers that the rest of the game counts, names and sorts with. The sums and
 * lists need no preparation; what depends on words, colours or things runs on a handful of table
 * rows that the fixture sets up. The last test starts the app, because loading a table needs the
 * main loop. Language and scenes are shared by the whole program, so the tests that touch them put
 * them back or clear them.
 */
#include "Game/Common/GameNumbers.h"
#include "Game/Common/Names.h"
#include "Game/Common/PackedTables.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingCounts.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Drop/DropSystem.h"

#include <filesystem>

#include "Engine/Core/Numbers.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingGetEntry.h"
#include "tests/Expected.h"
#include "tests/Game/Tables.h"
#include "tests/TestFolder.h"

using namespace GameUtil;

namespace {
// These rows are all the tables hold, and the expected texts and orders below follow from them.
struct GameUtilTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "lang": {"3336": {"10": "somebody"}, "3504": {"40": "万"}, "3505": {"40": "亿"}, "3926": {"10": "wood"},
               "7": {"10": "{0} coppers in {1} years"}},
      "invalid": {"1": {"value": "Emperor"}},
      "global": {"241": {"value": "0;0.25;x"}, "267": {"value": 3}, "10": {"name": "atk", "value": 1}},
      "thing": {"5002": {"type": 5}, "1001": {"param0": 0, "atk": 10, "power": 5}, "1002": {"param0": 0, "atk": 20},
                "1003": {"param0": 0, "atk": 10, "power": 9}, "1004": {"param0": 1}, "2001": {"param0": 0}}
    })");
  }
};
}  // namespace

TEST(GameUtil, NumbersStayWithinTheirBounds) {
  EXPECT_EQ(CapToInt(kMaxInt, false), 2047483647);
  EXPECT_EQ(CapToInt(kMaxInt - 1, true), kMaxInt - 1);
  // Both values lie exactly between two thousandths, and the even one is taken: 62.5 becomes 62
  // and 187.5 becomes 188.
  EXPECT_EQ(Round3(0.0625f), 0.062f);
  EXPECT_EQ(Round3(0.1875f), 0.188f);
  // The last two rows show that an amount of zero or less changes nothing: 5 and -3 give 5 both
  // for the sum and for the difference.
  for (auto [a, b, sum, difference] : {std::tuple{MaxValue - 1, 5, MaxValue, MaxValue - 6},
                                       {MinValue + 1, 5, MinValue + 6, MinValue},
                                       {5, 0, 5, 5},
                                       {5, -3, 5, 5}}) {
    EXPECT_EQ(AddClamp(a, b), sum);
    EXPECT_EQ(SubClamp(a, b), difference);
  }
  EXPECT_EQ(MulClamp({2, 1.5f}), 3);
  EXPECT_EQ(MulClamp({-3e9f}), MinValue);
  EXPECT_EQ(MulClamp({3e9f}), kMaxInt);
}

TEST_F(GameUtilTest, LargeNumbersAreShortened) {
  struct Case {
    int64_t value;
    int decimals;
    bool plus;
    const char *english, *chinese;
  };
  int before = Common::CurrentLanguage();
  // English counts in thousands, Chinese in ten thousands, and up to 9999 nothing is shortened.
  // 999960 would round to 1000.0K and so moves up to 1.0M, whereas 99999999 stays at 10000.0万,
  // because there the unit is chosen before rounding.
  for (auto& c : {Case{0, 0, true, "+0", "+0"},
                  {-9999, 1, false, "-9999", "-9999"},
                  {234567, 1, false, "234.6K", "23.5万"},
                  {45678, 0, true, "+46K", "+5万"},
                  {99999999, 1, false, "100.0M", "10000.0万"},
                  {999960, 1, false, "1.0M", "100.0万"},
                  {-100000000, 1, false, "-100.0M", "-1.0亿"}}) {
    Common::SetLanguage(Language::English);
    EXPECT_EQ(BigNumText(c.value, c.decimals, c.plus), c.english);
    Common::SetLanguage(Language::ChineseSimplified);
    EXPECT_EQ(BigNumText(c.value, c.decimals, c.plus), c.chinese);
  }
  // The language belongs to the whole program, so later tests would otherwise run in Chinese.
  Common::SetLanguage(before);
}

TEST_F(GameUtilTest, NamesAndColours) {
  // The word after a number follows that number: 1 makes "coppers" into "copper", 21 leaves
  // "years". A range such as 1~11 counts as many.
  EXPECT_EQ(C::Format(7, {1, 21}), "1 copper in 21 years");
  EXPECT_EQ(C::Format(7, {"1~11", 1}), "1~11 coppers in 1 year");
  // Words put in count too: "1 more" at the end of the first makes the copper single. "The"
  // becomes small in the middle of a sentence.
  EXPECT_EQ(C::Format(7, {"The Weir sends 1 more", "from The Weir"}),
            "The Weir sends 1 more copper in from the Weir years");
  // Tags are looked through when deciding whether a sentence begins. After "at" the article
  // becomes small, after the full stop it stays large.
  EXPECT_EQ(StringUtil::FormatText("at <link id=\"1\"><b>The Weir</b></link>. {0}", {"<b>The Weir</b>"}),
            "at <link id=\"1\"><b>the Weir</b></link>. <b>The Weir</b>");
  // Refused are the empty name, a bare number, a name that contains a word of the "invalid" table,
  // and the signs ; $ and <. A number after a word is fine.
  for (auto* name : {"", "4096", "The Emperor", "a;b", "$x", "<b>"}) EXPECT_EQ(CleanName(name), "somebody") << name;
  EXPECT_EQ(CleanName("Wu 2"), "Wu 2");
  EXPECT_EQ(QualityName(2, true), "<color=lime>wood</color>");
  EXPECT_EQ(ColorText(3, ""), "048DFFFF");
  EXPECT_EQ(ColorText(5, "x"), "<color=#F9BB18FF>x</color>");
  // The "x" in row 241 can't be read as a number and counts as 0, so the list keeps its length.
  EXPECT_EQ(EquipQualityFactors(), (std::vector<float>{0, 0.25f, 0}));
}

TEST(GameUtil, ListsOfCounts) {
  // a is named twice and adds up to 5, and b without a number counts as 1. Zero, an unreadable
  // count and a negative one are dropped, and so is the empty piece after the last semicolon.
  auto counts = ParseCounts("a-2;a-3;b;c-0;d-x;e--1;", '-');
  EXPECT_EQ(JoinCounts(counts, '*'), "a*5;b*1");
  EXPECT_EQ(counts.Get("a"), 5);
  EXPECT_EQ(JoinCounts({Make<ThingGetEntry>("3001", 0), Make<ThingGetEntry>("3002", 2)}, '-'), "3002-2");
  EXPECT_EQ(JoinCounts(ParseCounts("", '-'), '-'), "");
}

TEST_F(GameUtilTest, ThingsInOrder) {
  // Counters, then skills by kind, power and rank, then equipment.
  std::vector<Ref<Thing>> things;
  for (auto* id : {"2001", "1004", "1001", "1003", "1002", "5002"}) things.push_back(ThingFactory::Create(id));
  std::sort(things.begin(), things.end(), [](auto& a, auto& b) { return CompareThings(a.Get(), b.Get()) < 0; });
  std::string order;
  for (auto& thing : things) order += thing->tid + " ";
  // 5002 is the counter. Among the skills with param0 0, 1002 leads with atk 20; 1003 and 1001
  // both have 10, so power 9 goes before 5. Then comes 1004 with param0 1, and the equipment is
  // last.
  EXPECT_EQ(order, "5002 1002 1003 1001 1004 2001 ");
}

TEST_F(GameUtilTest, PlayGivesTwoOrThree) {
  // The factor is drawn by chance, so one call would say little. The test doesn't ask that both
  // values turn up.
  for (int i = 0; i < 20; ++i) {
    float factor = PlayGainFactor();
    EXPECT_TRUE(factor == 2 || factor == 3) << factor;
  }
  EXPECT_EQ(PlayerSummary()->Size(), 0u);  // before a life begins
}

TEST(GameUtil, PackedTables) {
  App* app = App::Launch();
  app->testOpenScene = app->testVersion = true;
  while (!App::Started()) MainLoop::Step(0.02);
  TestFolder folder;
  std::filesystem::create_directory(folder.path + "/Config");
  // From here on the test folder is the only place where tables are looked for.
  Assets::SetFolders({folder.path});
  int x = 0;
  // x is set to -1 before each call, which tells a callback that never came from a table without
  // an x, for which it is 0. The answer has to be there after one step of the main loop.
  auto read = [&](const std::string& name) {
    x = -1;
    LoadTable(name, {nullptr, [&](Args& args) { x = args[0]["x"].ToInt(); }});
    MainLoop::Step(0.02);
    return x;
  };
  EncodeTable("river", R"({"x": 7})");
  EXPECT_EQ(read("river"), 7);
  // The file must not hold the table as plain text, though loading it gave back the 7.
  EXPECT_NE(*Assets::Read("Config/en_river.json"), R"({"x": 7})");

  Expected::Error("no name of a table: ../river");
  // The callback still comes for a refused name, with nothing in it, so whoever waits for a table
  // isn't left waiting.
  EXPECT_EQ(read("../river"), 0);
  Scenes::Clear();
}
