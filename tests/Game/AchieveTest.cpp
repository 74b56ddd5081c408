// What is reached over all lives, and what people call one.
#include "Game/System/Achieve/AchieveSystem.h"

#include <gtest/gtest.h>

#include "Engine/Drive/Driver.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Achieve/Achieve.h"
#include "Game/System/Achieve/Title.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Thing/UIThingBook.h"
#include "tests/Game/BeginLife.h"

namespace {
// Looked up at each call, because a restarted life may bring another system. It is dereferenced
// unchecked, so a life must have begun.
AchieveSystem& All() { return *AchieveSystem::active; }
Achieve& One(const char* id) { return *All().GetAchieve(id); }
Ref<Role> Player() { return GameUtil::Player(); }

// Each test begins a life of its own in the first slot, since achievements are counted from what
// happens in one.
struct AchieveTest : testing::Test {
  Driver driver;
  void SetUp() override { BeginLife(driver); }
};
}  // namespace

TEST_F(AchieveTest, EachCountsOnceALifeAndPaysOnce) {
  Player()->SetAge(41);
  EXPECT_TRUE(One("5").IsOver());
  EXPECT_FALSE(One("6").IsOver());
  // Counted beforehand, as he may already own some; the bonus must add exactly five.
  const int cakes = Player()->CountOf("3304");
  One("5").GetBonus();
  EXPECT_TRUE(One("5").IsAllGot());
  EXPECT_EQ(Player()->CountOf("3304"), cakes + 5);

  // Three lives with five friends; a sixth friend in the first one counts no second time.
  auto book = RelationSystem::active->GetRelation(GameUtil::PlayerId, true);
  // The ids run from 100001 to 100006. The count rises to 1 with the fifth friend, and the sixth
  // leaves it there.
  for (int i = 1; i <= 6; ++i) book->GetFeel("10000" + std::to_string(i), true)->SetRelationFlags(RoleFeel::Friend);
  EXPECT_EQ(One("31").Count, 1);
  EXPECT_TRUE(One("27").IsOver());

  // Saved before the restart, because the count has to outlive the life that earned it.
  Common::Emit(Event::SaveCurrent);
  GameUtil::CurGame()->RestartGame();
  EXPECT_EQ(One("31").Count, 1);
  // The book held so far belongs to the former life, and friends written into it would not count
  // for the new one.
  book = RelationSystem::active->GetRelation(GameUtil::PlayerId, true);
  for (int i = 1; i <= 5; ++i) book->GetFeel("10000" + std::to_string(i), true)->SetRelationFlags(RoleFeel::Friend);
  EXPECT_EQ(One("31").Count, 2);
  All().Reset();
  // Both the counted lives and the collected bonus are forgotten.
  EXPECT_EQ(One("31").Count + One("5").Got, 0);
}

TEST_F(AchieveTest, AStoryCountsByWholeNumbers) {
  // The parameter is a list of numbers, any of which may end the story. Without its first digit
  // the number is still part of the text, as 4200 is of 34200, so a plain search would wrongly
  // find it.
  const std::string end = C::Words(One("13").Param1())[0];
  Common::Emit(Event::GameEvent, {end.substr(1), Value(), 0});
  EXPECT_FALSE(One("13").IsOver());
  Common::Emit(Event::GameEvent, {end, Value(), 0});
  EXPECT_TRUE(One("13").IsOver());
}

TEST_F(AchieveTest, CountsOfAModThatIsOffStay) {
  EncryptedPrefs::SetString("achieve", R"({"version":1,"5":{"count":1},"lamps.7":{"count":2}})");
  auto system = GameUtil::CurGame()->Owner()->GetBelow<AchieveSystem>();
  // Run again by hand to read the text stored just above. No achievement answers to "lamps.7", yet
  // the next save has to write its count back unchanged.
  system->_Init();
  Common::Emit(Event::SaveCurrent);
  EXPECT_NE(EncryptedPrefs::GetString("achieve").find(R"("lamps.7":{"count":2})"), std::string::npos);
}

TEST_F(AchieveTest, RanksAreClimbedAndKeptHonoursComeAndGo) {
  auto me = Player();
  EXPECT_EQ(me->TitlePowerId(), 1);
  // A rank goes by points: 599 is still the first, 16000 the sixth.
  EXPECT_EQ(All().GetTitlePowerId(599), 1);
  EXPECT_EQ(All().GetTitlePowerId(16000), 6);
  me->SetGood(130);
  All().RoleUpdateTitle(me.Get());
  EXPECT_TRUE(me->HasTitle(14));
  // Title 14 hangs on the present value. Once the good is gone the next update takes it away,
  // unlike a rank.
  me->SetGood(0);
  All().RoleUpdateTitle(me.Get());
  EXPECT_FALSE(me->HasTitle(14));
  EXPECT_EQ(All().GetTitle(3)->GetDisplayName(), "3·" + All().GetTitle(3)->Name());
  EXPECT_EQ(All().GetTitle(1)->GetCondText(), "");
}

TEST(AchieveWindows, CollectAndWear) {
  Driver driver;
  BeginLifeAtHome(driver);
  Player()->SetAge(41);
  Player()->SetGood(130);
  All().RoleUpdateTitle(Player().Get());
  driver.Step(3);
  // Growing older may bring up dialogs that would cover the windows. The limit of nine keeps one
  // that returns again and again from holding the test forever.
  for (int i = 0; i < 9 && driver.Find("btnNeutral"); ++i) driver.Tap("btnNeutral");
  GameUtil::ShowWindow("UIAchieve", "5");
  driver.Step(1);
  // Rows count from 0, so row 4 is the achievement "5".
  driver.Tap("UIAchieve/viewport/content/4/use");
  EXPECT_EQ(One("5").Got, 1);
  GameUtil::ShowWindow("UITitle", "1");
  driver.Step(1);
  driver.Tap("UITitle/viewport/content/1/use");
  EXPECT_EQ(Player()->Title(), 14);
  driver.Step(1);
}

// Whoever has met a tenth of all stories may have one question asked again, and another one later.
TEST_F(AchieveTest, AQuestionOfTheBookComesBack) {
  auto story = GameEventSystem::active.Get();
  auto row = C::FindRow("event_desc", "34200");
  // Nothing of the story has been met yet, so there is no question to repeat.
  EXPECT_FALSE(All().CanAskAgain(*row));
  story->SetVar("t04", 1);
  story->DoEvent(row->Text("trigger_event"), false);  // as each answer does first
  story->SetVar("t04", 12);                           // and the story went on to its end
  // The question has been answered, but too few stories are in the book to earn a repeat.
  EXPECT_FALSE(All().CanAskAgain(*row));
  const auto rows = AchieveSystem::BookRows();
  // Runs once more than the rounded-down tenth, so a tenth is surely reached: 57 rows give i from
  // 0 to 5, which is six stories.
  for (size_t i = 0; i <= rows.size() / 10; ++i)
    ThingSystem::active->CheckBook(ThingSystem::EventBookId(rows[i]->Text("id")));
  EXPECT_EQ(All().EventUseLimit(), 1);
  ASSERT_TRUE(All().CanAskAgain(*row));
  All().AskAgain(*row);
  // The single use is spent by asking, so the same row is refused at once.
  EXPECT_FALSE(All().CanAskAgain(*row));
  App::Data()->SetGuideStep(2);
  // The question returns with the next round and not within AskAgain itself. The variable then
  // stands at 1 again, where it was before the story went on to 12.
  story->TriggerEvents(GameEvent::Round);
  EXPECT_EQ(story->GetVar("t04"), 1);
  EXPECT_EQ(All().EventUse, 1);
}

TEST(AchieveWindows, TheBooksOpen) {
  Driver driver;
  BeginLifeAtHome(driver);
  ThingSystem::active->CheckBook(ThingSystem::EventBookId("34200"));
  UIThingBook::ShowThings(ThingType::Event);  // at the first chapter of which one has met something
  driver.Step(1);
  EXPECT_TRUE(driver.Shows(C::Text(63100)));
  // The share of 0.5 is what the book has to show as "50%".
  InheritSystem::active->SetTalent("8026", 2, 0.5f);
  UIThingBook::ShowThings(ThingType::Talent, 0);
  driver.Step(1);
  EXPECT_TRUE(driver.Shows("50%"));
}
