// The story of the tables in a life of the program: what its events name must be there.
#include <gtest/gtest.h>

#include <regex>
#include <set>

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/StringUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Event/OnePage.h"
#include "Game/System/Log/LogPoint.h"
#include "Game/System/Log/LogSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Task/Task.h"
#include "Game/System/Task/TaskSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/BeginLife.h"
#include "tests/Game/GrownLife.h"

namespace {
// A number that no property should come to by itself, so finding it again means that it was merely
// stored and read back.
constexpr int kMark = 777777;

// Begins a new life for each test and keeps its player and its story at hand.
struct StoryTest : testing::Test {
  void SetUp() override {
    BeginLife(driver);
    player = GameUtil::CurGame()->player;
    story = GameEventSystem::active;
  }

  Driver driver;
  Ref<Role> player;
  Ref<GameEventSystem> story;
};
}  // namespace

// Unknown people, things, texts and variables are told as errors.
TEST_F(StoryTest, EveryEventCanHappenInBothLanguages) {
  // So long a life, and health filled up after each event, keep the player alive through the whole
  // table. Otherwise the life would end halfway and the later events would go untried.
  player->SetLife(1000000);
  for (int language : {Language::ChineseSimplified, Language::English}) {
    Common::SetLanguage(language);
    for (auto [id, row] : C::Table("event")->Each()) {
      auto event = story->CreateEvent(id.Str());
      // The result doesn't matter, as the event happens anyway. The call is there so that the
      // conditions are read too and tell of unknown names.
      event->CheckConditions();
      story->ActionEvent(event.Get());
      // Clears both the question that is shown and the one that is remembered, or the next event
      // would meet one still open.
      story->SetChoiceEvent(story->currentChoiceEvent = "");
      player->SetHealth(100000);
      ASSERT_FALSE(GameUtil::CurGame()->Over()) << id.Str();
    }
  }
}

// A role takes any name for a number that somebody has stored, so one that nobody knows would only read 0.
TEST_F(StoryTest, VariablesOfRolesMeanSomething) {
  // The first group is the name, the second is there only for a single equals sign. So "r1.luck=3"
  // sets luck, while "r.luck==3" and "r.luck>3" read it.
  const std::regex reference("\\bv?r[0-9]*[.]([a-z_]+[0-9]*)(=[^=])?");
  std::set<std::string> read, written;
  for (const std::string table : {"event", "lang", "task", "title", "thing", "role_pass", "achieve"})
    for (auto [id, value] : C::Table(table)->Each())
      for (auto [column, cell] : value.To<JsonObject>()->Each()) {
        // Notes are left out: what they mention is not looked up.
        const std::string text = column.Str() == "note" ? "" : cell.ToStr();
        // A name counts as written only where the var column sets it. The same form in another
        // column counts as read.
        for (std::sregex_iterator at(text.begin(), text.end(), reference), end; at != end; ++at)
          (column.Str() == "var" && (*at)[2].matched ? written : read).insert((*at)[1]);
      }
  // Were the pattern to find nothing, the loop below would pass without checking anything.
  EXPECT_GT(read.size(), 10u);
  for (const std::string& name : read) {
    // A known name is worked out from something else and won't give the mark back. An unknown one
    // returns just what was stored. The fight keys are exempt from this.
    player->SetProp(name, kMark);
    if (!BaseBattleObject::Has(BaseBattleObject::FightKeys, name))
      EXPECT_NE(player->GetVar(name), std::to_string(kMark)) << name;
    // Put back to 0, so that a mark left behind can't reach the names that are tried next.
    player->SetProp(name, 0);
  }
  EXPECT_GT(written.size(), 1u);
  for (const std::string& name : written) {
    player->SetProp(name, kMark);
    // The other way round: a known name has its own way of being set and leaves the stored number
    // alone, whereas an unknown one would be stored over the mark.
    player->SetVar(name, "");
    EXPECT_EQ(player->GetProp(name), kMark) << name;
  }
}

// Nobody holds it, and yet an event can give some of it or take it away.
TEST_F(StoryTest, EffortIsGivenAndTakenLikeMoney) {
  player->SetMind(100);
  // Each step goes on from the one before: 100-20=80, 80+5=85, then taking 200 stops at 0 and
  // leaves no debt, so the last 10 make 10.
  for (auto [amount, left] : {std::pair{-20, 80}, {5, 85}, {-200, 0}, {10, 10}}) {
    story->DoEvent(Make<JsonObject>(JsonObject::Literal{
                       {"id", "1"}, {"type", 1}, {"param0", "5005," + std::to_string(amount)}, {"param1", "0"}}),
                   false);
    EXPECT_EQ(player->Mind(), left) << amount;
  }
  // Effort goes into the player's mind, so no counter with an amount may stay among the things.
  for (auto& counter : player->GetThingsByTid(Counter::Effort)) EXPECT_EQ(counter->count, 0);
  player->count = 5;  // a crowd shares it
  // Shared by 5, the 20 give 4 for each: 10+4=14. Taking 20 away follows the same rule and ends at
  // 10.
  player->AddThing(Counter::Effort, 20);
  EXPECT_EQ(player->Mind(), 14);
  player->RemoveThing(Counter::Effort, 20);
  EXPECT_EQ(player->Mind(), 10);
}

// Who leaves the game at a question finds it again, and it counts once.
TEST_F(StoryTest, AQuestionAskedAgainCountsOnce) {
  story->DoEvent("31100", false);
  ASSERT_EQ(story->ChoiceEvent(), "31100");
  const int luck = story->Luck(), times = story->GetEventTimes("31100");
  // With a luck of 0 the comparison further down couldn't show that the event had counted twice.
  EXPECT_NE(luck, 0);
  // Only the question on show is dropped and the remembered one stays, as after leaving the game.
  // Starting must bring it back from there without carrying out its effects again.
  story->currentChoiceEvent = "";
  story->_Start();
  EXPECT_EQ(story->currentChoiceEvent, "31100");
  EXPECT_EQ(story->Luck(), luck);
  EXPECT_EQ(story->GetEventTimes("31100"), times);
}

// What a family left behind comes before what is nearly certain.
TEST_F(StoryTest, LuckMakesNothingCertain) {
  auto beat = story->CreateEvent("56600");
  // Luck this low raises the chance above the one in the table, but it must stop short of 100.
  story->SetLuck(-1000);
  EXPECT_GT(beat->ChanceAt(""), beat->Chance);
  EXPECT_LT(beat->ChanceAt(""), 100);
}

// After three lost fights the question about the next one waits no longer than that of another story.
TEST_F(StoryTest, WhatIsAskedAgainIsNotPutOff) {
  // Both questions must be able to come in the same year. One has been asked three times already
  // and the other never.
  constexpr const char *kFight = "33300", *kOther = "42200";
  App::Data()->SetGuideStep(1);
  GameUtil::CurGame()->round = 20;
  std::set<std::string> asked;
  // Chance decides between them, so the year is played 20 times and each must have come at least
  // once.
  for (int i = 0; i < 20; ++i) {
    // Set anew each time, because the question of the last go may have changed them.
    for (auto [variable, value] : {std::pair{"q", 0}, {"asked", 20}, {"t03", 2}, {"t12", 1}})
      story->SetVar(variable, value);
    story->SetEventTimes(kFight, 3);
    story->SetEventTimes(kOther, 0);
    story->TriggerEvents(GameEvent::Round);
    // Whichever count has risen was asked. An empty entry means that neither came, which is
    // allowed in a single go.
    asked.insert(story->GetEventTimes(kFight) > 3 ? kFight : story->GetEventTimes(kOther) ? kOther : "");
    story->SetChoiceEvent(story->currentChoiceEvent = "");
  }
  EXPECT_TRUE(asked.contains(kFight));
  EXPECT_TRUE(asked.contains(kOther));
}

// Though another story was asked about only last year. Once they have found it, it waits its turn again.
TEST_F(StoryTest, WhoeverIsSentSomewhereFindsTheStoryThere) {
  constexpr const char* kAsksFor = "4001";
  App::Data()->SetGuideStep(1);
  GameUtil::CurGame()->round = 20;
  player->AddThing(kAsksFor, 1);
  // The event that sends the player off, the place they go to, the question that must wait there,
  // and the value of t03 at that time.
  struct Step {
    const char *sends, *where, *goesOn;
    int at;
  };
  for (const Step& step : {Step{"33213", "11", "33301", 2}, {"50313", "4", "33400", 3}}) {
    for (auto [variable, value] : {std::pair{"q", 22}, {"asked", 20}, {"road", 1}, {"t03", step.at}})
      story->SetVar(variable, value);
    GameUtil::CurGame()->SetPlace(step.where);
    // The old question is cleared first, so what comes back can only be from this beginning of a
    // year.
    const auto asked = [&] {
      story->SetChoiceEvent(story->currentChoiceEvent = "");
      story->TriggerEvents(GameEvent::Round);
      return story->ChoiceEvent();
    };
    // Three askings for each step: nothing before the player is sent, the story's question
    // afterwards, and nothing again once main is back at 0.
    EXPECT_EQ(asked(), "");
    story->DoEvent(step.sends, false);
    EXPECT_EQ(asked(), step.goesOn);
    story->SetVar("main", 0);  // as it was before: no answer has led on
    EXPECT_EQ(asked(), "");
  }
}

// Whoever goes at once where an answer has led a story finds it there.
TEST_F(StoryTest, AnAnswerLeadsToTheNextQuestion) {
  App::Data()->SetGuideStep(1);
  story->SetVar("road", 2);
  story->SetEventTimes("33700", 1);  // the soup at the Weir, which is asked about once and first
  // A question and the number of the answer given, counted from 0, then where the player goes and
  // what must be asked there.
  struct Step {
    const char* question;
    int answer, at;  // how far the main story is
    const char *where, *goesOn;
  };
  // Read the third row like this: with t03 at 1, answer 1 to 33200 is followed by going to place
  // 11, where 33301 must be asked.
  for (const Step& step : {Step{"33100", 0, 0, "21", "33200"},
                           {"33100", 1, 0, "21", "33200"},
                           {"33200", 1, 1, "11", "33301"},
                           {"33301", 0, 2, "4", "33400"},
                           {"33400", 1, 3, "1", "33500"},
                           {"33500", 1, 4, "3", "33801"},
                           {"33600", 2, 5, "3", "33801"},
                           {"35200", 1, 0, "12", "35300"},
                           {"39200", 2, 0, "24", "39300"},
                           {"40300", 2, 0, "28", "40400"},
                           {"53600", 2, 0, "27", "53700"}}) {
    GameUtil::CurGame()->round = 20;
    // The rows share one life, so the state that an earlier answer left is overwritten before the
    // next is given.
    for (auto [variable, value] : {std::pair{"q", 23}, {"asked", 20}, {"t03", step.at}, {"t03y", 0}})
      story->SetVar(variable, value);
    // Answers are parted by semicolons, and within one answer the parts are parted by spaces, the
    // first being its words and the rest the events that follow. In "a b;c d e" answer 1 has the
    // words c and the events d and e.
    const Ids answers = Split(C::FindRow("event", std::string(step.question))->Text("param0"), ";");
    Ids follows = Split(answers[static_cast<size_t>(step.answer)], " ");
    follows.erase(follows.begin());  // its words
    for (auto& event : follows) {
      // An event may follow from more than one row, and having happened before must not hold it
      // back here.
      story->SetEventTimes(event, 0);
      story->DoEvent(event, false);
    }
    // The next question is looked for a year after the answer, at the place it led to.
    GameUtil::CurGame()->round = 21;
    GameUtil::CurGame()->SetPlace(step.where);
    story->TriggerEvents(GameEvent::Round);
    EXPECT_EQ(story->ChoiceEvent(), step.goesOn) << step.question;
    story->SetChoiceEvent(story->currentChoiceEvent = "");
  }
}

// Whoever lost the fight for the stub may try again next year, without another task. Whoever lets the story lie is sent
// nowhere, until it goes on.
TEST_F(StoryTest, TheStorySoFarSendsNobodyInVain) {
  App::Data()->SetGuideStep(1);
  GameUtil::CurGame()->round = 20;
  // The story is put where the question about the stub has led, and the event below is the fight
  // being lost.
  for (auto [variable, value] : {std::pair{"q", 23}, {"asked", 20}, {"t03", 2}, {"main", 50302}})
    story->SetVar(variable, value);
  story->DoEvent("33362", false);
  // One year on, at the same place, the same question must come again.
  GameUtil::CurGame()->round = 21;
  GameUtil::CurGame()->SetPlace("11");
  story->TriggerEvents(GameEvent::Round);
  EXPECT_EQ(story->ChoiceEvent(), "33301");

  // Having asked again, the story must also keep its standing task, and that one promises no pay.
  Ref<Task> soFar = TaskSystem::active->GetTask(GameEventSystem::mainTaskId).Get();
  ASSERT_TRUE(soFar);
  EXPECT_TRUE(soFar->BonusEntries().empty()) << "the story only goes on: nothing is paid for it";
  story->SetVar("task4212", 1);  // they had been sent to Bitter Well
  story->DoEvent("33231", false);
  // This answer lets the story lie, and the task must go with it at once.
  EXPECT_FALSE(TaskSystem::active->GetTask(GameEventSystem::mainTaskId));
  // Sets main by hand to a value that would call for the task. The next year must not bring it
  // back while the story lies.
  for (auto [variable, value] : {std::pair{"t03", 1}, {"main", 50301}}) story->SetVar(variable, value);
  story->TriggerEvents(GameEvent::Round);
  EXPECT_FALSE(TaskSystem::active->GetTask(GameEventSystem::mainTaskId)) << "a life of before, which kept it";
  // Later the story goes on, and the same beginning of a year must bring both the errand and the
  // standing task.
  GameUtil::CurGame()->round = 28;
  for (auto [variable, value] : {std::pair{"q", 30}, {"t03", 1}}) story->SetVar(variable, value);
  story->TriggerEvents(GameEvent::Round);
  EXPECT_TRUE(TaskSystem::active->GetTask("4212"));
  EXPECT_TRUE(TaskSystem::active->GetTask(GameEventSystem::mainTaskId));

  // Removed without being done. The errand must not return by itself next time, until the event
  // below sets the question back.
  TaskSystem::active->RemoveTask("4212", false);
  story->TriggerEvents(GameEvent::Round);
  EXPECT_FALSE(TaskSystem::active->GetTask("4212")) << "once is enough";
  story->DoEvent("50104", false);  // the question may be asked again
  story->TriggerEvents(GameEvent::Round);
  EXPECT_TRUE(TaskSystem::active->GetTask("4212"));
}

// The book of stories sets the story back, and at New Year what it has come to since follows.
TEST_F(StoryTest, TheStorySoFarFollowsWhatIsAskedAgain) {
  App::Data()->SetGuideStep(1);
  // Each event of the book with the value that main must have afterwards. The first goes back to
  // the very beginning and so leaves 0.
  for (auto [asked, soFar] : {std::pair{"50103", 0}, {"50105", 50302}, {"50106", 50302}, {"50108", 50305}}) {
    GameUtil::CurGame()->round = 20;
    story->DoEvent(asked, false);
    story->SetEventTimes(asked, 0);
    // Set after the event on purpose: main still says 50306 when the year begins, so a right value
    // can only come from the year's own correction.
    for (auto [variable, value] : {std::pair{"q", 30}, {"road", 2}, {"t03", 6}, {"main", 50306}})
      story->SetVar(variable, value);
    story->TriggerEvents(GameEvent::Round);
    EXPECT_EQ(story->GetVar("main"), soFar) << asked;
  }
}

// An errand leads to a question. When the story is set back so far that the question can't come,
// the errand must go, and it must return when the story has got there again.
TEST_F(StoryTest, ErrandsEndWhereTheStoryIsSetBack) {
  App::Data()->SetGuideStep(1);
  GameUtil::CurGame()->round = 20;
  for (auto [variable, value] : {std::pair{"q", 30}, {"road", 2}, {"t03", 6}}) story->SetVar(variable, value);
  const Ids errands{"4215", "4216"};
  for (const char* sends : {"50315", "50316"}) story->DoEvent(sends, false);
  const std::string early = "4217";  // to a question that doesn't ask for it, and whose story may still get there
  // The task carries the question it leads to in param0. This one must outlast the setting back,
  // unlike the two errands above.
  TaskSystem::active->AddTask(early, false, Make<JsonObject>({{"param0", "34300"}}));
  // Called directly instead of through the events of a year, so that no random event can move the
  // story in between.
  story->_UpdateRound();
  for (auto& errand : errands) EXPECT_TRUE(TaskSystem::active->GetTask(errand)) << errand;
  story->DoEvent("50103", false);  // the first question may be asked again, which never comes where they lead
  story->_UpdateRound();
  for (auto& errand : errands) EXPECT_FALSE(TaskSystem::active->GetTask(errand)) << errand;
  EXPECT_TRUE(TaskSystem::active->GetTask(early));
  // Nobody sends the player again. Reaching the same point is enough for the errands to come back.
  story->SetVar("t03", 6);
  story->_UpdateRound();
  for (auto& errand : errands) EXPECT_TRUE(TaskSystem::active->GetTask(errand)) << errand << " comes again";
}

// There are few uses of the book, for all lives.
TEST_F(StoryTest, WhatCanComeNoMoreIsNotAskedAgain) {
  constexpr const char *kRoads = "58100", *kSoup = "33700", *kOfHeirs = "56600";
  // Every row gets its book entry and one telling beforehand. What is left to decide the answers
  // below is the state of the story and the player.
  for (auto& row : AchieveSystem::BookRows()) {
    ThingSystem::active->CheckBook(ThingSystem::EventBookId(row->Text("id")));
    story->SetEventTimes(row->Text("trigger_event"), 1);
  }
  const auto mayAsk = [](const char* id) {
    return AchieveSystem::active->CanAskAgain(*C::FindRow("event_desc", std::string(id)));
  };
  story->SetVar("road", 2);
  EXPECT_FALSE(mayAsk(kRoads)) << "they have taken one";
  EXPECT_TRUE(mayAsk(kSoup)) << "the story was set back, and will get there again";
  story->SetVar("t03", 10);
  EXPECT_FALSE(mayAsk(kSoup)) << "the story is over";
  // The year itself is the condition here: 7 still allows the question and 8 doesn't.
  for (int year : {7, 8}) {
    GameUtil::CurGame()->round = year;
    EXPECT_EQ(mayAsk(kOfHeirs), year == 7) << "it comes until the eighth year";
  }
  // The flag says whether having the thing opens the question or shuts it. For 31100 it must be
  // there, for 53100 it must not.
  for (auto [question, thing, needed] : {std::tuple{"31100", "2006", true},
                                         {"37300", "4004", true},
                                         {"53100", "8291", false},
                                         {"54100", "8292", false},
                                         {"57100", "8291", true},
                                         {"57600", "8292", true}}) {
    player->AddThing(thing, 1);
    EXPECT_EQ(mayAsk(question), needed) << question;
    // Takes away as many as there are and not just the one added, so that the second check really
    // sees a player without it.
    player->RemoveThing(thing, player->CountOf(thing));
    EXPECT_NE(mayAsk(question), needed) << question;
  }
  constexpr const char *kCat = "54200", *kChild = "100007";
  // Variable 1900 names the child whom the question is about, and only the age changes between the
  // two tries.
  story->SetVar(1900, kChild);
  for (int age : {10, 17}) {
    RoleSystem::active->GetRole(kChild)->SetAge(age);
    EXPECT_EQ(mayAsk(kCat), age == 10) << "it is told to a child";
  }
}

// A life may be begun in one language and gone on with in another.
TEST_F(StoryTest, TheStorySoFarSpeaksTheLanguageOfToday) {
  // The task's words must be made anew at the start and not kept from when it was given. Both
  // languages take their turn, so words left over from the other would be noticed.
  for (int language : {Language::English, Language::ChineseSimplified}) {
    story->SetVar("main", 50302);
    Common::SetLanguage(language);
    story->_Start();
    EXPECT_EQ(TaskSystem::active->GetTask(GameEventSystem::mainTaskId)->GetDesc(), C::Text(28122));
  }
}

// What was asked elsewhere, and only once, takes no place of what is still to come there.
TEST_F(StoryTest, WhatWasAskedOnceSendsNobodyAnywhere) {
  constexpr const char *kSoup = "33700", *kSendsForSoup = "50315", *kSends = "50316", *kGoesOn = "33801";
  App::Data()->SetGuideStep(1);
  GameUtil::CurGame()->round = 20;
  // The soup counts as asked already, which is what must keep its errand from being sent.
  story->SetEventTimes(kSoup, 1);
  for (auto [variable, value] : {std::pair{"q", 22}, {"asked", 20}, {"road", 1}, {"t03", 6}})
    story->SetVar(variable, value);
  EXPECT_FALSE(story->CreateEvent(kSendsForSoup)->CheckConditions());
  // Both are carried out whether or not their conditions hold, as in a life that had been sent
  // before.
  for (const char* sends : {kSendsForSoup, kSends}) story->DoEvent(sends, false);
  GameUtil::CurGame()->SetPlace("3");
  story->TriggerEvents(GameEvent::Round);
  // At that place the later question must be asked, not held up by the errand for one that can't
  // come again.
  EXPECT_EQ(story->ChoiceEvent(), kGoesOn);
}

// Whatever the chances of the tables are.
TEST_F(StoryTest, NoNewsIsToldTwiceAndNobodyWaitsLongForAQuestion) {
  // Hears of every event while the years go by, and notes which lines of news were told and when a
  // question last came.
  struct Ear : Object {
    std::set<std::string> told;
    int asked = 0;
    void Hear(Args& args) {
      auto event = args.at(3).To<GameEvent>();
      if (event->IsLine() && event->trigger == GameEvent::Round)
        EXPECT_TRUE(told.insert(event->tid).second) << event->tid;
      if (event->Type() == GameEvent::Kind::Choice) asked = GameUtil::CurGame()->round;
    }
  };
  auto ear = Make<Ear>();
  Common::On("game_event", {ear.Get(), &Ear::Hear});
  App::Data()->SetGuideStep(1);  // the player has read how the game is played
  story->SetVar("road", 1);
  player->SetLife(1000);
  // The counter and the year of the game are moved on together, from 1 to 24.
  for (int year = GameUtil::CurGame()->round = 1; year < 25; GameUtil::CurGame()->round = ++year) {
    story->TriggerEvents(GameEvent::Round);
    story->SetChoiceEvent(story->currentChoiceEvent = "");
    // Since the note starts at 0, the first question must come by year 5, and later ones leave at
    // most 5 years between them.
    EXPECT_LE(year - ear->asked, 5);
  }
  // More than one piece of news for each of the 24 years, or silence would pass the check for
  // repeats.
  EXPECT_GT(ear->told.size(), 24u);
}

// Years later, what came of an answer is a riddle without the question, also where a step lay between them.
TEST_F(StoryTest, TheBookOfALifeTellsWhatWasAsked) {
  // The end is all that the log point is made from. The question and the answer before it must be
  // found from there, also in the second row, where another step lies between.
  for (auto [end, question, answer, outcome] :
       {std::tuple{"31111", 61550, 61560, 61561}, {"56663", 120100, 120110, 120113}})
    EXPECT_EQ(BaseObject::Create<LogPoint>(end)->LineText(false),
              C::Text(question) + "\n" + C::Format(2461, {C::Text(answer)}) + "\n" + C::Text(outcome));
}

TEST_F(StoryTest, TheBookOfALifeKeepsNamesAndTheWordsOfTheDay) {
  const std::string child = "100001";
  // Searches the whole story so far, so a text told in one year still counts in the next.
  const auto tells = [](const std::string& words) {
    return LogSystem::active->Story().find(words) != std::string::npos;
  };
  // Plays a question and its end straight through. The open question is cleared in between, as an
  // answer would do.
  const auto answer = [&](const std::string& question, const std::string& end) {
    story->DoEvent(question, false);
    story->SetChoiceEvent(story->currentChoiceEvent = "");
    story->DoEvent(end, false);
  };
  story->SetVar(1, child);
  answer("54200", "54221");
  // The telling is over, so clearing the variable must not take the child's name from the book,
  // nor leave a placeholder in its braces.
  story->SetVar(1900, 0);
  EXPECT_TRUE(tells(Role::GetRoleName(child)));
  EXPECT_FALSE(tells("{"));
  // The same question and answer in two years, told in other words the second time: 62600 in year
  // 1 and 110110 in year 2.
  for (int year : {1, 2}) {
    GameUtil::CurGame()->round = year;
    answer("33200", "33211");
    EXPECT_TRUE(tells(C::Text(year == 1 ? 62600 : 110110)));
  }
  answer("58102", "58111");  // which is asked in other words before, and leads to the same
  EXPECT_TRUE(tells(C::Text(21160)));
}

// The naming comes after the entry. The book must therefore look up the name when it is read and
// not keep the one of that day.
TEST_F(StoryTest, TheBookOfALifeCallsAChildByTheNameItWasGivenLater) {
  Ref<Role> child = RoleSystem::active->GetRole(RoleSystem::active->RandomChild(player.Get())->Text("id"));
  Common::Emit(Event::RoleMakeLove, {player, RoleSystem::active->GetRole("100001"), child});
  child->SetCustomName("Wren");
  EXPECT_NE(LogSystem::active->Story().find("Wren"), std::string::npos);
}

TEST_F(StoryTest, AnAnimalStaysAsLongAsItsStoryGoesOn) {
  const std::string goat = "99106";
  App::Data()->SetGuideStep(1);
  StringUtil::SetValue("r.pet", goat);
  // The animal's story is running, and its feeling starts from 0. One beginning of a year must
  // lift it all the way to the highest.
  story->SetVar("t22", 1);
  Ref<RoleFeel> feel = RelationSystem::Feeling(goat, GameUtil::PlayerId);
  feel->SetFeelValue(0);
  GameUtil::CurGame()->round = 1;
  story->TriggerEvents(GameEvent::Round);
  EXPECT_EQ(feel->Feel(), Role::FeelMax());
}

namespace {
// Compares the chronicle before and after something has happened. The text is expected to grow at
// its end, so cutting off the old length leaves just what was added.
struct ChronicleTest : GrownLife {
  // What the story's event adds to the chronicle.
  std::string Tells(const std::string& event) {
    const size_t before = EventLog::Text().size();
    GameEventSystem::active->DoEvent(event, false);
    // The pages that have opened are read to their end first, so that the text is complete when it
    // is taken.
    ReadOn();
    return EventLog::Text().substr(before);
  }
  std::string Uses(const std::string& thing) {
    const size_t before = EventLog::Text().size();
    Me().AddThing(thing, 1)->Use(nullptr);
    ReadOn();
    return EventLog::Text().substr(before);
  }
};
}  // namespace

TEST_F(ChronicleTest, AGainIsToldAsItCame) {
  constexpr const char *kTalkedOf = "10910", *kMerit = "10805";
  // The same event works in both directions: whoever has a bad name loses 1 and whoever has a good
  // one gains 1.
  Me().SetGood(-13);
  EXPECT_THAT(Tells(kTalkedOf), testing::HasSubstr("Fame -1"));
  Me().SetGood(13);
  EXPECT_THAT(Tells(kTalkedOf), testing::HasSubstr("Fame +1"));
  EXPECT_EQ(Tells(kMerit), "") << "of no place";
  constexpr const char *kLiked = "33323", *kWhom = "100055";  // by 200
  // The event gives 200, but only 50 fit below the cap. The chronicle must tell the 50 that came,
  // and the second time, when nothing fits, it must say nothing.
  RelationSystem::Feeling(kWhom, GameUtil::PlayerId)->SetFeel(Role::FeelCap() - 50);
  EXPECT_THAT(Tells(kLiked), testing::HasSubstr("feeling +50"));
  EXPECT_EQ(Tells(kLiked), "");
  // With 20 missing, the first piece can heal no more than that, and the second finds nothing to
  // heal and must say so.
  Me().SetHp(Me().HpMax() - 20);
  EXPECT_THAT(Uses("3002"), testing::HasSubstr("Health +20"));  // which has more in it
  EXPECT_THAT(Uses("3002"), testing::HasSubstr("no different"));
  // Hardly any effort is left for the two kinds of work, so a gain can come to nothing. Such a
  // gain must not appear as "+0".
  Me().SetMind(1);
  for (const char* work : {"3", "4"}) BaseObject::Create<PlaceAction>(work)->Run();  // for effort, and for money
  ReadOn();
  EXPECT_THAT(EventLog::Text(), testing::Not(testing::HasSubstr("+0")));
}

TEST_F(ChronicleTest, WhatComesBackIsToldOnce) {
  auto pass = Me().GetPass("1");
  for (int year : {1, 2}) {
    GameUtil::CurGame()->round = year;
    // Down to 0 and up to the top again in both years, so the same opening happens twice. The
    // titles likewise come in each year.
    pass->SetLevel(0);
    pass->SetLevel(pass->MaxLevel());
    for (const char* title : {"3", "2"}) Common::Emit(Event::RoleSetTitle, {GameUtil::Player(), 0, title});
  }
  const std::string story = LogSystem::active->Story();
  for (const std::string once : {"Opened ", "Can Lift the Rice"}) {
    EXPECT_NE(story.find(once), story.npos) << story;
    // The first and the last place being the same means that the words stand there exactly once.
    EXPECT_EQ(story.find(once), story.rfind(once)) << story;
  }
}

TEST_F(ChronicleTest, WhatTwoOthersBecomeIsToldOnce) {
  const std::string ann = "100001", bo = "100026";
  GameUtil::CurGame()->round = 3;
  RelationSystem::Feeling(GameUtil::PlayerId, ann)->SetRelationFlags(RoleFeel::Friend);
  const size_t before = EventLog::Text().size();
  // Each of the two gets the friendship towards the other, which makes two changes on one page.
  // They are one piece of news and must give one line.
  OnOnePage("a year", [&] {
    for (auto& [one, other] : {std::pair(ann, bo), {bo, ann}})
      RelationSystem::Feeling(one, other)->AddRelationFlag(RoleFeel::Friend, 1, 0);
  });
  ReadOn();
  const std::string told = EventLog::Text().substr(before);
  ASSERT_NE(told.find("friends now"), told.npos) << told;
  EXPECT_EQ(told.find("friends now"), told.rfind("friends now")) << told;
}

// Its mod may be off when the page is read again.
TEST_F(ChronicleTest, WhoeverIsGoneKeepsTheirName) {
  const std::string kept = LogSystem::CheckRoleParam(RoleSystem::active->GetRole("100001").Get());
  EXPECT_EQ(LogSystem::ParseRoleParam(kept), Role::GetRoleName("100001"));
  // An id that belongs to nobody is put into the kept text. The right name can then only come from
  // the text itself.
  EXPECT_EQ(LogSystem::ParseRoleParam(Replace(kept, "100001", "my.mod.7")), Role::GetRoleName("100001"));
}

TEST_F(ChronicleTest, AnEndOfAllTiesIsToldAsOne) {
  constexpr const char* kFriend = "100001";
  // Liking on both sides first, so that there is a tie which can end.
  RelationSystem::AddFeel(GameUtil::PlayerId, kFriend, 600);
  RelationSystem::AddFeel(kFriend, GameUtil::PlayerId, 600);
  ReadOn();
  const auto end = Make<JsonObject>({{"id", "1"},
                                     {"type", 5},
                                     {"param0", GameUtil::PlayerId},
                                     {"param1", kFriend},
                                     {"param2", 0},
                                     {"param3", -1000}});
  // The same event twice: the first ends the tie and says so. At the second there is nothing left
  // to end, and it must add no line at all.
  for (const bool told : {true, false}) {
    const size_t before = EventLog::Text().size();
    GameEventSystem::active->DoEvent(end, false);
    ReadOn();
    const std::string line = EventLog::Text().substr(before);
    EXPECT_EQ(line.find("no longer") != line.npos, told) << line;
    EXPECT_EQ(line.empty(), !told) << line;
  }
}

// It is no gain of the player's.
TEST_F(ChronicleTest, WhatAMemberWinsIsSaidToGoToThePlace) {
  constexpr const char *kStrong = "100001", *kRich = "100017";
  Me().JoinClass(PlaceSystem::active->GetPlace("1").Get(), "1");
  const size_t before = EventLog::Text().size();
  // The fight is between two others and the player only shares a place with the winner. So the
  // line must name who brought the prize, without the words for something the player takes home.
  RoleSystem::active->GetRole(kStrong)->Fight(kRich, nullptr, BattleType::Default, 2006, 2008, 2007);
  ReadOn();
  const std::string told = EventLog::Text().substr(before);
  EXPECT_THAT(told, testing::HasSubstr("Wen Jiu brought the Joining"));
  EXPECT_THAT(told, testing::Not(testing::HasSubstr("Taken home")));
}

TEST_F(ChronicleTest, ChildrenAreFriendsButBorrowNoMoney) {
  constexpr const char *kChild = "100007", *kGrownUp = "100001";
  GameUtil::CurGame()->SetPlace("1");
  const auto befriend = [](const std::string& who) {
    RelationSystem::AddFeel(GameUtil::PlayerId, who, 600);
    RelationSystem::AddFeel(who, GameUtil::PlayerId, 600);
  };
  befriend(kChild);
  // The two numbers are joined as text, not added. "10" is one friend in n16 and none in near16,
  // and "21" after the grown-up is two and one, so the child counts in the first alone.
  EXPECT_EQ(Me().GetVar("n16") + Me().GetVar("near16"), "10");
  befriend(kGrownUp);
  EXPECT_EQ(Me().GetVar("n16") + Me().GetVar("near16"), "21");
}

TEST_F(ChronicleTest, ThePostStandsApartFromItsPlace) {
  Ref<Place> place = PlaceSystem::active->GetPlace("4");
  Me().JoinClass(place.Get(), "4");
  // The name of the post must stand whole in the story, apart from the name of the place that
  // comes with it.
  place->SetMemberPos(place->GetMember(GameUtil::PlayerId).Get(), 200);
  EXPECT_THAT(LogSystem::active->Story(), testing::HasSubstr("Riverbed Hand"));
}

// There are fewer stories of it than years.
TEST_F(ChronicleTest, EachDayOutIsTold) {
  Ref<Role> friendly = RoleSystem::active->GetRole("100001");
  // Money must not run out, or a day without an outing would look like one that wasn't told.
  Me().AddMoney(1000000);
  App::UI()->Show("UIHelp");  // over the chronicle, so that pages open
  // Twelve days are more than there are stories, so the days on which a story would repeat are
  // covered too.
  for (int day = 0; day < 12; ++day) {
    const std::string before = EventLog::Text();
    Me().PlayWith(friendly.Get());
    // Time has to pass before the page is open and lies on top of the help window.
    driver.Step(0.5);
    EXPECT_NE(EventLog::Text(), before) << day;
    EXPECT_TRUE(As<UIDialog>(Ref<UIWindow>(App::UI()->GetTopWindow()))) << day;
    // The page is read and gone before the next day, which must open one of its own.
    ReadOn();
  }
}
