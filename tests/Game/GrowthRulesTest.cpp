// What becomes of effort, of copies and of what was practised before: by the rules alone.
#include <gtest/gtest.h>

#include "Engine/Drive/Driver.h"
#include "Engine/Scene/Scenes.h"
#include "Game/Common/C.h"
#include "Game/Entity/PropEntry.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Growth/Breath.h"
#include "Game/Growth/Lesson.h"
#include "Game/Growth/LineMix.h"
#include "Game/Growth/NewSkill.h"
#include "Game/Growth/Passage.h"
#include "Game/Growth/TakingIn.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
// Each test begins a life of its own with money and inklings to spend, and clears the scenes
// afterwards. The rules are called directly, without any window.
class GrowthRules : public testing::Test {
 protected:
  void SetUp() override {
    BeginLife(driver);
    player = GameUtil::Player().Get();
    player->SetMoney(100000);
    player->AddThing(Counter::Inkling, 50);
  }
  void TearDown() override { Scenes::Clear(); }

  // `tid` has to be the id of a skill: for any other thing the cast gives null, and the next line
  // would already use it.
  Ref<Skill> Learn(const std::string& tid, int copies, int level, int star) {
    Ref<Skill> skill = dynamic_cast<Skill*>(player->AddThing(tid, copies).Get());
    skill->SetStar(star);
    skill->SetLevel(level);
    return skill;
  }

  Driver driver;
  Ref<Role> player;
};
}  // namespace

// `All` does in one step what Gather and Settle do one by one. A Step is only a proposal, with its
// refusal, its cost and its gains; the player changes when Take is given it.
TEST_F(GrowthRules, WarmAndCoolSettleInThePartsThatATechniqueAsksFor) {
  for (auto* technique : {"1001", "1201", "1202"}) {
    Ref<SkillFp> skill = dynamic_cast<SkillFp*>(Learn(technique, 1, 20, 6).Get());
    player->Wear(skill.Get());
    player->SetMindValue(20000);
    Breath breath(*player, *skill);
    const int room = player->FpMax();
    const int64_t effort = player->GetMind();
    const Step all = breath.All(5000);
    ASSERT_EQ(all.refusal, "") << technique;
    // 5000 is offered, but the step costs only what can settle.
    EXPECT_LT(all.effort, 2000) << "no more than will settle";
    ASSERT_TRUE(breath.Take(all));
    // The proposal named the new FpMax beforehand, and Take has to arrive at just that.
    EXPECT_EQ(player->FpMax(), all.gains[0].after);
    EXPECT_GT(player->FpMax(), room);
    EXPECT_LT(player->GetMind(), effort);
    // The same by hand: what is gathered to the brim on both sides settles, one side alone doesn't.
    ASSERT_TRUE(breath.Take(breath.Gather(Breath::Warm, 5000)));
    // 5000 is again more than fits, so the warm side stops at its most. With nothing on the cool
    // side Settle refuses.
    EXPECT_EQ(player->Fpp(), breath.Most(Breath::Warm));
    EXPECT_NE(breath.Settle().refusal, "");
    ASSERT_TRUE(breath.Take(breath.Gather(Breath::Cool, 5000)));
    EXPECT_TRUE(breath.Take(breath.Settle()));
    EXPECT_EQ(player->Fpp() + player->Fpn(), 0);
  }
}

TEST_F(GrowthRules, AMasterTakesATenthOfWhatTheyHaveForALesson) {
  Role& master = *RoleSystem::active->GetRole("100006");
  Thing& skill = *master.FindThingByTid("1098");
  // The skill is removed first, so that each call starts as somebody who doesn't know it.
  // `understood` is compared with the number of copies, which is 1 after a lesson and 0 after a
  // refusal.
  auto pays = [&](int had, int left) {
    player->SetMoney(had);
    player->RemoveThing(skill.tid, player->CountOf(skill.tid));
    const bool understood = Lesson(skill).Take();
    EXPECT_EQ(player->Money(), left);
    EXPECT_EQ(player->CountOf(skill.tid), understood);
  };
  // A tenth of 900 is 90: 89 is refused and stays untouched, 90 leaves nothing and 91 leaves 1.
  // The fee is still 90 for the second lesson.
  master.SetMoney(900);
  pays(1000, 1000);  // to strangers they show nothing
  RelationSystem::active->GetRelation(player->tid, true)->GetFeel(master.tid, true)->SetRelationFlags(RoleFeel::Master);
  pays(89, 89);
  pays(90, 0);
  pays(91, 1);
  // A master of 17 teaches nobody, whatever is offered, so the 91 stay.
  master.SetAge(17);
  pays(91, 91);
}

TEST_F(GrowthRules, APassageIsWalkedToItsEndAndAgainForABonus) {
  player->Wear(Learn("1204", 1, 40, 10).Get());
  // Seven stars are needed only while the two passages are fetched. They are taken away again to
  // see the later one refuse.
  player->SetStar(7);
  auto easy = player->GetPass("1"), later = player->GetPass("7");
  player->SetStar(0);
  EXPECT_NE(Passage(*later).Next(100).refusal, "") << "it takes stars";
  player->SetMindValue(1000000);
  const int64_t before = player->GetMind();
  ASSERT_TRUE(Passage(*easy).Take(1000000));
  EXPECT_EQ(easy->Level(), easy->MaxLevel());
  // A million is offered and less than 10000 may be gone: Take spends what the way to the end
  // costs, not what it is given.
  EXPECT_GT(player->GetMind(), before - 10000) << "what is more than it takes is not spent";
  EXPECT_FALSE(Passage(*easy).Take(1000));

  player->SetStar(7);
  player->SetMindValue(100000000);
  player->SetMoney(2000000000);
  ASSERT_TRUE(Passage(*later).Take(100000000));
  const int bonus = later->UpCrit(), worth = later->GetInt("def");
  EXPECT_GT(bonus, 0);
  // Starting again sets the level to 0 but keeps the bonus, so the second walk to the same end has
  // to give more "def" than the first.
  Passage(*later).Again();
  EXPECT_EQ(later->Level(), 0);
  EXPECT_EQ(later->UpCrit(), bonus);
  player->SetMindValue(100000000);
  ASSERT_TRUE(Passage(*later).Take(100000000));
  EXPECT_GT(later->GetInt("def"), worth);
}

TEST_F(GrowthRules, WhatIsTakenToPiecesGoesIntoLevelsAndBackIntoCopies) {
  player->SetStar(2);
  auto old = Learn("1005", 1, 8, 2), better = Learn("1012", 1, 0, 0), worn = Ref<Skill>(player->AtkSkill().Get());
  // The player has three skills of this kind in hand: `old` was practised, `better` is the one
  // that takes in, and `worn` is in use. Only `old` can be offered.
  const auto offers = TakingIn(*better).Offers();
  ASSERT_EQ(offers.size(), 1u) << "neither what is worn nor what was never practised";
  EXPECT_EQ(TakingIn(*better).Refusal({}) != "", true);
  // `Of` only works out the yield and changes nothing. Take below is held to its numbers.
  const auto yield = TakingIn(*better).Of(offers);
  EXPECT_GT(yield.levels, 0);
  const int money = player->Money(), copies = old->count;
  const int64_t effort = player->GetMind();
  ASSERT_TRUE(TakingIn(*better).Take(offers));
  EXPECT_EQ(better->Level(), yield.levels) << "it brings what it promised";
  EXPECT_EQ(player->Money(), money + yield.money);
  EXPECT_GE(player->GetMind(), effort + yield.effort);
  // Neither number can be negative, so a sum of 0 means that level and star are both gone. What
  // they were worth comes back as copies.
  EXPECT_EQ(old->Level() + old->Star(), 0);
  EXPECT_GT(old->count, copies);
  EXPECT_TRUE(TakingIn(*better).Offers().empty());
}

TEST_F(GrowthRules, TakingInSkipsNoLevelWhoseConditionsArentMet) {
  player->SetStar(6);
  auto old = Learn("1201", 1, 20, 6), better = Learn("1012", 1, 0, 0);
  TakingIn taking(*better);
  ASSERT_GT(taking.Of({old}).levels, 3);
  // The condition stands at level 3 and asks for more than anybody has. The yield would reach
  // further, but the levels stop there.
  better->ConfigRow()->Set("up_cond", "3@r.iq>=2000000000");
  ASSERT_TRUE(taking.Take({old})) << "the rest is paid back";
  EXPECT_EQ(better->Level(), 3);
  old->SetLevel(20);
  // At level 3 with the next one barred nothing could be gained, so the call is refused and `old`
  // keeps its 20 levels instead of losing them for nothing.
  EXPECT_FALSE(taking.Take({old}));
  EXPECT_EQ(old->Level(), 20);
}

TEST_F(GrowthRules, ASkillOfOnesOwnIsMadeWorkedTogetherAndForgotten) {
  auto source = Learn("1018", 6, 28, 7);
  NewSkill making(*player);
  EXPECT_EQ(making.Sources().size(), 1u);
  // A hundred failed tries are put on the account beforehand, which lifts the quality one above
  // that of the source.
  ThingSystem::active->SetThingFail("skill_make", 100);
  const int inklings = player->Pot();
  player->SetStar(6);
  EXPECT_FALSE(making.Make(source.Get(), {})) << "that comes with the seventh star";
  player->SetStar(7);
  auto made = making.Make(source.Get(), {.name = "看鸭棍"});
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Quality(), source->Quality() + 1) << "after so many tries it is better";
  EXPECT_EQ(made->DisplayName(), "看鸭棍");
  // Making takes one of the six copies, and the mixing of lines further down takes another, which
  // leaves 4.
  EXPECT_EQ(source->count, 5);
  EXPECT_LT(player->Pot(), inklings);
  EXPECT_FALSE(made->GetEffects().empty());
  EXPECT_EQ(SkillSystem::GetSkillSubType(made.Get()), SkillSystem::GetSkillSubType(source.Get()));
  made->SetLevel(4);
  EXPECT_GT(made->CalcBasePower(), 0);

  // Lines come over as copies, and never into a locked one.
  auto& lines = *ThingSystem::active->GetPropEntry(made->tid);
  ASSERT_GE(lines.size(), 2u);
  const std::string kept = lines[0]->prop;
  EXPECT_NE(LineMix(*source).Next(made.Get(), {}).refusal, "") << "what nobody made up stays as it is";
  // The 0 in the list locks the first line. It has to be the same afterwards, whichever of the
  // others changed.
  ASSERT_TRUE(LineMix(*made).Take(source.Get(), {0}));
  EXPECT_EQ(lines[0]->prop, kept);
  EXPECT_EQ(source->count, 4);
  // Pointers are compared here, not contents. If both skills shared an entry, a change to one
  // would change the other.
  for (auto& line : lines)
    for (auto& other : *ThingSystem::active->GetPropEntry(source->tid)) EXPECT_NE(line, other);

  // Gone for everybody once it is forgotten.
  const std::string id = made->tid;
  // Removing it takes the copies from the player as well as the data of the skill, so no thing is
  // left that points to a missing row.
  SkillSystem::active->RemoveSkill(id);
  EXPECT_EQ(player->CountOf(id), 0);
  EXPECT_FALSE(ThingSystem::active->HasData(id));
}

TEST_F(GrowthRules, SkillsCarriedAlongCountForAShare) {
  auto other = Learn("1018", 1, 28, 7);
  const int power = player->Power();
  // Slot 1 carries a skill along beside the one that is worn. It adds something to the power, but
  // less than half its own base power, and taking it out brings back the old number exactly.
  player->SetPoolSlot(SkillKind::Atk, 1, other->tid);
  const int more = player->Power() - power;
  EXPECT_GT(more, 0);
  EXPECT_LT(more, other->CalcBasePower() / 2);
  const auto worth =
      SkillSystem::active->WeighPool(*player, SkillKind::Atk, [](Skill& skill) { return skill.CalcBasePower(); });
  // Two kinds are counted: the skill that is worn and the one carried along.
  EXPECT_EQ(worth.kinds, 2);
  player->SetPoolSlot(SkillKind::Atk, 1, "");
  EXPECT_EQ(player->Power(), power);
}
