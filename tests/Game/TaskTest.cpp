// Things to do: what brings them on, what they pay, and the window that lists them.
#include "Game/System/Task/Task.h"

#include <gtest/gtest.h>

#include "Engine/Drive/Driver.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Task/TaskSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
TaskSystem& Tasks() { return *TaskSystem::active; }
Ref<Role> Player() { return GameUtil::Player(); }

// Each test begins a life of its own. Tests that put rows into the config tables take them out
// again at their end, and tasks made by hand work on a copy of a row, so the shared one keeps its
// values.
struct TaskTest : testing::Test {
  Driver driver;
  void SetUp() override { BeginLife(driver); }
  // Goes through the task system, so the task is registered there. The changes replace columns of
  // the row for this one task. The result is empty if the task can't be had, for instance when its
  // place is gone.
  static Ref<Task> Add(const std::string& id, Ref<JsonObject> changes = nullptr) {
    return Tasks().AddTask(id, false, changes);
  }
};
}  // namespace

TEST_F(TaskTest, OneLeadsToTheNextAndPaysOnce) {
  ASSERT_EQ(Tasks().Aim()->tid, "4001");
  auto town = PlaceSystem::active->GetPlace("1");
  const int money = Player()->Money();
  Common::Emit(Event::PlaceSet, {town});
  // Held by reference, so it can still be asked after its claim has taken it out of the system.
  // Being over is not enough to leave: it waits in the list until the reward is claimed, and the
  // claim brings in 4002.
  Ref<Task> first = Tasks().GetTask("4001");
  EXPECT_TRUE(first->IsOver());
  first->ClaimReward();
  EXPECT_EQ(Player()->Money(), money + 60);
  EXPECT_FALSE(Tasks().GetTask("4001"));
  EXPECT_EQ(Tasks().Aim()->tid, "4002");
  Common::Emit(Event::PlaceSet, {town});
  EXPECT_EQ(first->Count(), 1);  // it hears nothing any more

  // The next one is a friend. Another one is no news.
  int told = 0;
  // Two people become friends below, but the task needs one, so its end must be announced a single
  // time.
  Common::On(Event::TaskOver, {Player().Get(), [&] { ++told; }});
  for (auto id : {"100001", "100003"})
    RelationSystem::active->GetRelation(GameUtil::PlayerId, true)
        ->GetFeel(id, true)
        ->SetRelationFlags(RoleFeel::Friend);
  EXPECT_TRUE(Tasks().GetTask("4002")->IsOver());
  EXPECT_EQ(told, 1);
  Tasks().GetTask("4002")->ClaimReward();

  // Then an attack of level 8, with whatever weapon.
  EXPECT_FALSE(Tasks().GetTask("4003")->IsOver());
  Player()->AtkSkill()->SetLevel(8);
  EXPECT_TRUE(Tasks().GetTask("4003")->IsOver());
}

// Put by a thousand coppers, and get a hundred.
TEST_F(TaskTest, WhatCountsItsOwnPayPaysOnce) {
  C::FindTable("task")->Set("4990", Json::ParseObject(R"({"id": "4990", "com_type": 1, "com_sub_type": 1,
      "param0": "5001", "target": 1000, "bonus_item": "5001-100", "next_task": "0"})"));
  Player()->SetMoney(900);
  // 900 and 150 make 1050, past the target of 1000, so the task ends and pays its 100 without a
  // claim. That pay is again money of the kind it counts; a total of 1150 shows that it didn't set
  // off a second payment.
  Add("4990");
  Player()->AddMoney(150);
  C::FindTable("task")->Remove("4990");
  EXPECT_EQ(Player()->Money(), 1150);
  EXPECT_FALSE(Tasks().GetTask("4990"));
}

TEST_F(TaskTest, WithoutARewardOnlyWhatIsHandedInIsPaid) {
  auto row = C::FindRow("task", "4110")->Copy();
  row->Set("bonus_item", "");
  // Makes a task straight from the row, outside the task system. Init starts it listening to
  // events, so Unwatch has to end that before the task is dropped. The row is read anew at each
  // call, which lets the test change it in between.
  const auto reward = [&] {
    auto task = Make<Task>();
    task->SetConfigRow(row);
    task->Init();
    task->Unwatch();
    return task->BonusEntries();
  };
  // With no bonus in the row, the pay is worked out from the goods: 40 pieces of 3303 at their
  // price, as the count of a single entry.
  EXPECT_EQ(reward().at(0)->Count(), 40 * Thing::GetPrice(Thing::GetConfigData("3303")));
  // Stove ash for a friend.
  for (auto [column, value] : {std::pair{"com_type", 0}, {"com_sub_type", 2}, {"param0", 100001}, {"param1", 3001}})
    row->Set(std::string_view(column), value);
  // Aimed at a person, the same row without a bonus gives no entry at all, not an entry with a
  // count of 0.
  EXPECT_TRUE(reward().empty());
}

TEST_F(TaskTest, APersonOfAModIsCalledByName) {
  const auto roles = C::FindTable("role");
  const std::string id = "village.109901";
  roles->Set(id, C::FindRow("role", "100001")->Copy());
  auto row = As<JsonObject>(C::FindRow("task", "4110")->Copy());
  for (auto [column, value] : {std::pair{"com_type", 0}, {"com_sub_type", 1}})
    row->Set(std::string_view(column), value);
  row->Set("param0", id);
  // The description is cut down to its argument 1, so it equals the person's name and nothing
  // else. The mod's row is a copy of 100001 and carries the same name, though its id is not a
  // number.
  row->Set("desc", "{1}");
  Ref<Task> task = Make<Task>();
  task->SetConfigRow(row);
  task->Init();
  EXPECT_EQ(task->GetDesc(), Role::GetRoleName("100001"));
  roles->Remove(id);
}

// "x4110" ends a task, and "v1" names one; the ids of a mod may begin like them.
TEST_F(TaskTest, AModsTasksComeAndGoWhateverItIsCalled) {
  const auto tasks = C::FindTable("task");
  // The order is in param1: a bare task id adds that task, and an x in front of the id ends it.
  const auto run = [](const std::string& param1) {
    GameEventSystem::active->DoEvent(
        Make<JsonObject>({{"id", "1"}, {"type", 7}, {"sub_type", 4}, {"param0", ""}, {"param1", param1}}), false);
  };
  for (const std::string id : {"xylophones.7", "village.7"}) {
    tasks->Set(id, C::FindRow("task", "4110")->Copy());
    run(id);
    ASSERT_TRUE(Tasks().GetTask(id)) << id;
    run("x" + id);
    EXPECT_FALSE(Tasks().GetTask(id)) << id;
    tasks->Remove(id);
  }
}

TEST_F(TaskTest, LifeGoesOnWhereAStepWasLeftUndone) {
  constexpr int kYears = 6, kKnowsTheGame = 2;
  App::Data()->SetGuideStep(kKnowsTheGame);
  // Six rounds at place 3 leave 4001 and 4002 undone, and still the later steps are handed out, so
  // that three of them are open at once and the aim is the newest.
  for (int i = 0; i < kYears; ++i) GameUtil::CurGame()->NextRound("3");
  EXPECT_EQ(Tasks().Aim()->tid, "4003");
  ASSERT_TRUE(Tasks().GetTask("4002"));
  Common::Emit(Event::PlaceSet, {PlaceSystem::active->GetPlace("1")});
  ASSERT_EQ(Tasks().Aim()->tid, "4001") << "a reward waits";
  // 4001 leads to 4002. With 4002 taken away by hand, the claim would bring it back if the system
  // didn't remember that it was given out before.
  Tasks().RemoveTask("4002", false);
  Tasks().Aim()->ClaimReward();
  EXPECT_FALSE(Tasks().GetTask("4002")) << "it has had its turn";
}

TEST_F(TaskTest, AnErrandMayLeadBackToItself) {
  const std::string id = "4990";
  auto row = C::FindRow("task", "4110")->Copy();
  row->Set("next_task", id);
  C::FindTable("task")->Set(id, row);
  Ref<Task> errand = Add(id);
  errand->SetOver(true);
  errand->ClaimReward();
  // The claim has put a new task under the same id. It must begin unfinished, not take over the
  // state of the one just paid.
  ASSERT_TRUE(Tasks().GetTask(id));
  EXPECT_FALSE(Tasks().GetTask(id)->IsOver());

  // To own a copper is done as soon as it is asked for.
  for (auto [column, value] : {std::pair{"com_sub_type", 1}, {"param0", 5001}, {"target", 1}, {"get_num", 0}})
    row->Set(std::string_view(column), value);
  Player()->SetMoney(0);
  Add(id);
  // The copper stays in the purse, so a follower with the same row would be over the moment it was
  // added, and so would the next. The chain has to break here instead of adding itself forever.
  Player()->AddMoney(1);
  EXPECT_FALSE(Tasks().GetTask(id)) << "it would never end";
  C::FindTable("task")->Remove(id);
}

// The story comes to whoever doesn't go, too.
TEST_F(TaskTest, AnErrandIsDoneOnlyWhereItLeadsAndEndsWithItsPlace) {
  const std::string errand = "4228", question = "39300", there = "24";
  auto story = GameEventSystem::active;
  int done = 0;
  Common::On(Event::TaskOver, {Player().Get(), [&] { ++done; }});
  // The same event comes twice. Away from the place it removes the errand without a TaskOver, so
  // done stays 0; after a round spent there it counts as done, and done becomes 1.
  for (const bool goes : {false, true}) {
    if (goes) GameUtil::CurGame()->NextRound(there);
    ASSERT_TRUE(Add(errand));
    // Clears the choice in progress, so that both passes meet the question in the same state.
    story->SetChoiceEvent(story->currentChoiceEvent = "");
    story->DoEvent(question, false);
    EXPECT_FALSE(Tasks().GetTask(errand));
    EXPECT_EQ(done, goes);
  }
  ASSERT_TRUE(Add(errand));
  // Losing the place takes the running errand with it and also keeps a new one from being added.
  PlaceSystem::active->RemovePlace(there, "1");
  EXPECT_FALSE(Tasks().GetTask(errand));
  EXPECT_FALSE(Add(errand));
}

TEST_F(TaskTest, WhatIsHandedInIsGoneAndPaid) {
  Ref<Task> eggs = Add("4110", Make<JsonObject>({{"target", 5}}));
  Player()->AddThing("3303", 7);
  const int held = Player()->CountOf("3303");
  // Having enough is not the end of it: seven are held and five wanted, but the task is over only
  // once HandIn has taken exactly those five.
  EXPECT_TRUE(eggs->IsCountReached());
  EXPECT_FALSE(eggs->IsOver());
  eggs->HandIn();
  EXPECT_EQ(Player()->CountOf("3303"), held - 5);
  EXPECT_TRUE(eggs->IsOver());
  const int before = Player()->CountOf("5002");
  eggs->ClaimReward();
  EXPECT_GT(Player()->CountOf("5002") + Player()->Lv() * 1000, before);
  EXPECT_FALSE(Tasks().GetTask("4110"));

  // A sword that has grown.
  Ref<Task> sword = Add("4110", Make<JsonObject>({{"bonus_item", "2005-1-3-1"}}));
  sword->SetOver(true);
  sword->ClaimReward();
  const auto swords = Player()->GetThingsByTid("2005");
  ASSERT_FALSE(swords.empty());
  EXPECT_EQ(swords.back()->GetPropValue("lv"), 3);
  EXPECT_EQ(swords.back()->GetPropValue("star"), 1);
}

TEST_F(TaskTest, ItsRecordKeepsTargetAndCount) {
  Ref<Task> news = Add("4116");
  // The place the task has settled on. The record must bring back this very one, or the player
  // would be sent somewhere else after loading.
  const std::string target = news->param0;
  EXPECT_EQ(news->TargetIds(), Ids{target});
  EXPECT_NE(news->GetDesc().find(Place::GetPlaceName(target)), std::string::npos);
  auto record = Make<JsonObject>();
  Tasks().Serialize(record);
  // Drops the running tasks first, so what is found afterwards can have come from the record
  // alone, and 4116 isn't there twice.
  Tasks()._Stop();
  Tasks().Deserialize("", record);
  EXPECT_EQ(Tasks().GetTask("4116")->param0, target);
  EXPECT_EQ(Tasks().GetTasks(1).size(), 1u);
}

TEST_F(TaskTest, AnAttackCountsByWhatItWasDoneWithAndByWhatItLeaves) {
  const std::string foe = "100001", used = "2001", left = "6101";
  Ref<Task> task = Make<Task>();
  auto row = As<JsonObject>(C::FindRow("task", "4110")->Copy());
  for (auto [column, value] : {std::pair{"com_type", 0}, {"com_sub_type", 5}, {"target", 9}})
    row->Set(std::string_view(column), value);
  row->Set("param0", foe);
  row->Set("param1", left);
  task->SetConfigRow(row);
  task->Init();
  // The fourth argument is what the blow leaves behind, and param1 is held against it. Both
  // strikes use 2001, so the difference in the count comes from 6102 and 6101. The target of 9
  // keeps the task from ending in between.
  const auto strike = [&](const std::string& leaves) {
    Common::Emit(Event::RoleAttack, {Player(), RoleSystem::active->GetRole(foe), ThingFactory::Create(used),
                                     ThingFactory::Create(leaves)});
  };
  strike("6102");
  EXPECT_EQ(task->Count(), 0);
  strike(left);
  EXPECT_EQ(task->Count(), 1);
}

TEST_F(TaskTest, NobodyIsSentHome) {
  const std::string home = "8", here = "24";
  Player()->JoinClass(PlaceSystem::active->GetPlace(home).Get(), home);
  GameUtil::CurGame()->SetPlace(here);
  // The place is drawn by chance, so one try could miss home and the present place by luck.
  for (int i = 0; i < 20; ++i) {
    const std::string target = Add("4115")->param0;
    EXPECT_TRUE(target != home && target != here) << target;
  }
  auto row = C::FindRow("task", "4115")->Copy();
  // Two places to choose from, and the player stands in 24, so 16 is the one left.
  row->Set("param0", here + "-3;16-2");
  auto task = Make<Task>();
  task->SetConfigRow(row);
  task->Init();
  EXPECT_EQ(task->TargetIds(), Ids{"16"});
  task->Unwatch();
}

// Children can be talked to and given things; they are no aim for anything else.
TEST_F(TaskTest, NobodyUnder18IsAskedForAFightCompanyOrLove) {
  std::string child;
  // An age of 0 is passed over. If several rows fit, the last one is taken.
  for (auto& row : RoleSystem::active->AllHumanData())
    if (row->Int("age") < 18 && row->Int("age") > 0) child = row->Text("id");
  ASSERT_FALSE(child.empty());
  auto row = C::FindRow("task", "4002");
  for (int action = 0; action <= 8; ++action) {
    auto changed = row->Copy();
    changed->Set("com_sub_type", action);
    changed->Set("param0", child);
    changed->Set("param1", "0");
    auto task = Make<Task>();
    task->SetConfigRow(changed);
    task->Init();
    using Action = Task::RoleTaskAction;
    const auto kind = static_cast<Action>(action);
    const bool harmless =
        kind == Action::Talk || kind == Action::Give || kind == Action::Relation || kind == Action::Property;
    // For the other actions a child named outright in param0 must be dropped, which leaves the
    // task without a target.
    EXPECT_EQ(!task->TargetIds().empty(), harmless) << action;
    task->Unwatch();
  }
}

TEST(TaskWindow, CollectsWhatIsDone) {
  Driver driver;
  BeginLifeAtHome(driver);
  // Ends 4001, so the window opens with a reward to collect.
  Common::Emit(Event::PlaceSet, {PlaceSystem::active->GetPlace("1")});
  GameUtil::ShowWindow("UITask");
  driver.Step(1);
  EXPECT_TRUE(driver.Shows(C::Text(84202)));
  driver.Tap("UITask/list/0/use");
  driver.Step(3);  // until the banner has gone
  // Looks through this window's tree for the text that was shown before the tap.
  EXPECT_EQ(driver.Tree("UITask").find(C::Text(84202)), std::string::npos);
  EXPECT_TRUE(driver.Shows(C::Text(84204)));
}
