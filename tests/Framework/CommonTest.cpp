/*
 * Checks the static helpers of Common, which cover dice, texts, versions, log trimming and time,
 * and then ReferenceCount. Random helpers are tested in two ways: forced answers must leave the
 * state of Dice::Rules untouched, and open ones are drawn many times and held to wide bounds. The
 * generator and the simulated clock are shared by the whole process, so the time test switches
 * simulation off again before it uses the stopwatch.
 */
#include <gmock/gmock.h>

#include "Engine/Core/Clock.h"
#include "Engine/Core/Dice.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/ReferenceCount.h"

using testing::ElementsAre;
using testing::UnorderedElementsAre;

namespace {
// Compares the generator's state as text before and after the action, so a draw shows up even when
// its result is thrown away.
bool Rolled(const std::function<void()>& act) {
  const std::string before = Dice::Rules().State();
  act();
  return Dice::Rules().State() != before;
}
}  // namespace

TEST(Common, RollsOnlyWhereTheAnswerIsOpen) {
  EXPECT_FALSE(Rolled([] {
    // Zero out of zero counts as a success, while zero out of ten fails; both are settled without
    // a roll.
    EXPECT_TRUE(Common::Chance(0, 0));
    EXPECT_FALSE(Common::Chance(0, 10));
    EXPECT_TRUE(Common::Chance(1.5, 1));
    EXPECT_FALSE(Common::Chance(0.f, 1.f));
    EXPECT_EQ(Common::WeightedIndex({{7}}), 0);
    EXPECT_EQ(Common::Rand(0, 5), 5);
    // Shuffling does give random orders, as DrawsIndices shows, but it must not take its numbers
    // from the rules generator.
    Common::Shuffle(std::vector{1, 2, 3});
  }));
  EXPECT_EQ(Common::WeightedIndex({{0, 0, 5}}), 2);
  std::vector<int> heavy{2000000000, 2000000000};  // more than an int holds together
  EXPECT_LT(Common::WeightedIndex(heavy), 2);
  EXPECT_EQ(Common::DrawIndices(2, 2, &heavy).size(), 2u);
  // Index 0 holds 1 of the stated total of 10 and index 1 the other 9, so about 180 of 200 draws
  // add one. An even split would give about 100 and fail.
  int last = 0;
  for (int i = 0; i < 200; ++i) last += Common::WeightedIndex({{1, 1}}, 10);
  EXPECT_GT(last, 140);  // the last index takes what the total has in excess
  // The first argument is the span and the second the start: Rand(3, -1) gives -1, 0 or 1, and
  // Rand(0.5, 2) lies between 2 and 2.5.
  for (int i = 0; i < 50; ++i) {
    EXPECT_THAT(Common::Rand(3, -1), testing::AllOf(testing::Ge(-1), testing::Le(1)));
    EXPECT_THAT(Common::Rand(0.5, 2), testing::AllOf(testing::Ge(2.f), testing::Le(2.5f)));
  }
}

TEST(Common, DrawsIndices) {
  EXPECT_THAT(Common::RandomIndices(3), UnorderedElementsAre(0, 1, 2));
  // Asking two indices for five draws deals them in rounds: each pair holds both indices, and the
  // fifth draw opens a third round.
  auto five = Common::RandomIndices(2, 5);
  ASSERT_EQ(five.size(), 5u);
  EXPECT_NE(five[0], five[1]);
  EXPECT_NE(five[2], five[3]);
  // DrawIndices does not start over: five wanted from three gives three.
  EXPECT_THAT(Common::DrawIndices(3, 5), UnorderedElementsAre(0, 1, 2));
  std::vector weights{0, 5, 0};
  EXPECT_THAT(Common::DrawIndices(3, 1, &weights), ElementsAre(1));
  // A drawn index has its weight set to zero in the caller's own vector, so pass a copy if the
  // weights are needed again.
  EXPECT_THAT(weights, ElementsAre(0, 0, 0));
  // places[v] collects the positions at which value v landed. With 300 shuffles each position is
  // expected about 100 times, so 60 leaves room for chance.
  std::vector<int> places[3];
  for (int i = 0; i < 300; ++i) {
    auto mixed = Common::Shuffle(std::vector{0, 1, 2});
    for (int at = 0; at < 3; ++at) places[mixed[at]].push_back(at);
  }
  for (auto& of : places)
    for (int at = 0; at < 3; ++at) EXPECT_GT(std::count(of.begin(), of.end(), at), 60);
}

TEST(Common, PicksFromTexts) {
  EXPECT_THAT(Common::ParsePick("a,b,,c"), ElementsAre("a", "b", "", "c"));
  std::map<std::string, int> weighted, whole;
  // With the flag, "x-3" means x with weight 3 against 1 for y, so x is expected in 300 of 400
  // picks. Without it "x-3" is plain text, and both options are equally likely.
  for (int i = 0; i < 400; ++i) ++weighted[Common::ParsePick("x-3;y", true)[0]], ++whole[Common::ParsePick("x-3;y")[0]];
  EXPECT_NEAR(weighted["x"], 300, 50);
  EXPECT_NEAR(whole["x-3"], 200, 60);
}

TEST(Common, ComparesVersions) {
  // A missing part counts as 0, and so does a part that is no number. Parts are compared as
  // numbers, which puts 10 after 9.
  EXPECT_EQ(Common::CompareVersion("1.2", "1.2.0"), 0);
  EXPECT_GT(Common::CompareVersion("1.10", "1.9"), 0);
  EXPECT_EQ(Common::CompareVersion("1.a", "1.0"), 0);
}

TEST(Common, HandlesTexts) {
  EXPECT_EQ(Common::JoinNonEmpty(", ", {"a", "", "b"}), "a, b");
  EXPECT_EQ(Common::JoinNonEmpty("/", Args{1, nullptr, "x"}), "1/x");
  // An empty text passes as digits, so a caller that needs a number has to check for emptiness
  // itself.
  EXPECT_TRUE(Common::IsDigits(""));
  EXPECT_FALSE(Common::IsDigits("-1"));
  EXPECT_EQ(Common::PadLeft(7, 3), "007");
  EXPECT_EQ(Common::PadLeft("long", 3, ' '), "long");
  EXPECT_EQ(Common::HexJoin("\x01\xff", true, ":") + Common::HexJoin("\x01\xff", false, ":"), "01:ff1:255");
  // 0.5 becomes 128, hence 80, and the fourth component leaves no trace in the text.
  EXPECT_EQ(Common::ColorToHex({1, 0.5, 0, 0}), "FF8000");
  EXPECT_EQ(Common::SaturatingSub(INT_MIN, 1), INT_MIN);
  // The unit changes only above 1024, so 1024 stays in b and 1025 becomes 1.0k. Nothing follows g,
  // so larger sizes just grow in number.
  for (auto [bytes, text] :
       {std::pair<int64_t, const char*>{1024, "1024.0b"}, {1025, "1.0k"}, {1048576, "1024.0k"}, {5LL << 40, "5120.0g"}})
    EXPECT_EQ(Common::FormatSize(bytes, "f1"), text);
}

TEST(Common, MeasuresAndWrapsTexts) {
  EXPECT_EQ(Common::TextWidth("两ab"), 4);
  // A wide character takes two columns. 水 would end at column 4 and is left out whole rather than
  // split.
  EXPECT_EQ(Common::SubstringByWidth("两水ab", 0, 3), "两");
  EXPECT_EQ(Common::SubstringByWidth("两水ab", 3, 3), "水a");
  // Tags are not counted, but "<3" is no tag and adds two; with the space and the two wide
  // characters, counted once each, that makes 5.
  EXPECT_EQ(Common::VisibleLength("<b>两</b>水 <3"), 5);
  struct Case {
    const char *text, *wrapped, *wide;
  };
  // WrapText counts characters and WrapTextWide columns, so 两水两 fits the first, while the second
  // has room for one wide character per line. The wide form also drops the blank line and lets a
  // closing full stop hang past the limit.
  for (auto& c : {Case{"abcdef", "abc\ndef", "abc\ndef"},
                  Case{"<color=red>abc</color>d", "<color=red>abc</color>\nd", "<color=red>abc</color>\nd"},
                  Case{"abc\n\nd", "abc\n\nd", "abc\nd"}, Case{"两水两水", "两水两\n水", "两\n水\n两\n水"},
                  Case{"abc.", "abc\n.", "abc."}}) {
    EXPECT_EQ(Common::WrapText(c.text, 3), c.wrapped);
    EXPECT_EQ(Common::WrapTextWide(c.text, 3), c.wide);
  }
}

TEST(Common, KeepsTheLogShort) {
  // Only neighbouring lines are merged, so the last "a" stays apart from the first. Blank lines
  // vanish, and a limit of 0 means no trimming.
  EXPECT_EQ(Common::MergeRepeatLines("a\n\nb\nb\nb\na", 0), "a\n<b><color=magenta>3 × </color></b>b\na\n");
  EXPECT_EQ(Common::MergeRepeatLines("<b><color=magenta>3*</color></b>b\nb\nb", 0),
            "<b><color=magenta>5 × </color></b>b\n");  // as older lives have it
  const std::string head = "<color=magenta>...</color>\n";
  EXPECT_EQ(Common::TrimLogHead("short", 10), "short");
  EXPECT_EQ(Common::TrimLogHead("one\ntwo\nthree\nfour\n", 14), head + "four\n");
  // A colour that began before the cut takes the rest of its text along.
  EXPECT_EQ(Common::TrimLogHead("<color=red>one\ntwo\nthree</color>\nfour\nfive\n", 22), head + "four\nfive\n");
  // However often it is cut and grows, it stays short.
  std::string log = "<color=red>birth</color>\n";
  // Each result is fed into the next call, so a marker from an earlier cut must not pile up. The
  // bound of 240 leaves room for the 27-character marker on top of the limit of 200.
  for (int i = 0; i < 500; ++i) log = Common::MergeRepeatLines(log + "year " + std::to_string(i) + "\n", 200);
  EXPECT_LE(log.size(), 240u);
  EXPECT_TRUE(log.ends_with("year 499\n"));
}

TEST(Common, TellsTheTime) {
  // Halves go to the even neighbour: .5 after 1000000000 rounds down, and .5 after 1000000001
  // rounds up.
  Clock::Simulate(true, 1000000000.5);
  EXPECT_EQ(Common::UnixTime(), 1000000000);
  Clock::Simulate(true, 1000000001.5);
  EXPECT_EQ(Common::UnixTime(), 1000000002);
  Clock::Simulate(false);
  EXPECT_EQ(Common::FromUnixTime("1000000000").ToText(), "2001-09-09 01:46:40");
  // The day of the year counts from 1: 243 days up to the end of August plus 9.
  EXPECT_EQ(Common::FromUnixTime(1000000000).dayOfYear, 252);
  EXPECT_EQ(Common::FromUnixTime(1000000000).Seconds(), 1000000000);
  EXPECT_ANY_THROW(Common::FromUnixTime("1e9"));
  Common::StartWatch("t");
  // A plain stop leaves the watch in place, so it can be read again; passing true removes it,
  // after which the elapsed time is 0.
  EXPECT_GT(Common::StopWatch("t"), 0);
  EXPECT_GT(Common::StopWatch("t", true), 0);
  EXPECT_EQ(Common::WatchElapsed("t"), 0);
}

TEST(ReferenceCount, AbsorbsOneReleaseTooMany) {
  ReferenceCount c;
  EXPECT_FALSE(ReferenceCount::IsHeld(ReferenceCount::Release(c)));
  // The surplus release above must leave the count at 0. Had it dropped to -1, two retains would
  // make 1, and the next release would already let go.
  ReferenceCount::Retain(ReferenceCount::Retain(c));
  EXPECT_TRUE(ReferenceCount::IsHeld(ReferenceCount::Release(c)));
  EXPECT_FALSE(ReferenceCount::IsHeld(ReferenceCount::Release(c)));
}
