// Fights that are watched, without a picture: time, turns, the player's choice, effects, and who steps in.
#include "Game/System/Battle/Bout.h"

#include "Game/Entity/Role/RoleGroup.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Relation/RelationSystem.h"
#include "tests/Game/Country.h"

namespace {
const std::string Ann = "100001", Bo = "100002", Cai = "100003";
using Kind = Bout::Moment::Kind;

// Builds sides and bouts directly, without StartBattle. So the fixture itself has to say that a
// battle is on, and to take it back.
struct BoutTest : CountryTest {
  void SetUp() override {
    RealTables({"skill_effect", "effect_type"});
    Begin();
    relations = Start<RelationSystem>();
    battles = Start<BattleSystem>();
    player = roles->GetRole(GameUtil::PlayerId);
    game->player = player;
    player->SetAge(30);
    BattleSystem::SetDuringBattle(true);
  }
  // The flag is static and would otherwise reach into the next test.
  void TearDown() override {
    BattleSystem::SetDuringBattle(false);
    CountryTest::TearDown();
  }
  // A bout reads its places from the group, so the seats are built here before one is made.
  Ref<BattleGroup> Side(const Ids& ids, int index) {
    BattleGroup::Roles members;
    for (auto& id : ids) members.push_back(roles->GetRole(id));
    auto group = Make<BattleGroup>(members, index);
    group->BuildSeats();
    return group;
  }
  static size_t Count(const std::vector<Bout::Moment>& moments, Kind kind) {
    return static_cast<size_t>(std::count_if(moments.begin(), moments.end(), [&](auto& m) { return m.kind == kind; }));
  }
  Ref<RelationSystem> relations;
  Ref<BattleSystem> battles;
  Ref<Role> player;
};
}  // namespace

TEST_F(BoutTest, RunsToItsEndWithoutAPicture) {
  auto a = Side({Ann}, 0), b = Side({Bo}, 1);
  auto record = Make<BattleRecord>();
  // The sides come in the wrong order on purpose: a bout sorts them by the index of the group, so
  // Group(0) is still a.
  Bout bout(b, a, record, true);
  EXPECT_EQ(&bout.Group(0), a.Get());
  EXPECT_EQ(bout.At(0, 1).role(), roles->GetRole(Ann).Get());
  bout.PlayOut();
  EXPECT_TRUE(a->IsOver() || b->IsOver());
  // Taking the moments empties the list, so each call gives only what has happened since the last
  // one.
  const auto moments = bout.TakeMoments();
  EXPECT_EQ(Count(moments, Kind::Enter), 2u);
  EXPECT_EQ(Count(moments, Kind::End), 1u);
  EXPECT_EQ(moments.back().kind, Kind::End);
  EXPECT_NE(record->frames[0]->result, BattleRecordFrame::Result::None);
}

TEST_F(BoutTest, ThePlayerIsAskedWhileHeHasASkill) {
  auto a = Side({player->id}, 0), b = Side({Ann}, 1);
  Bout bout(a, b);
  // At most 200 steps of 0.1, or 20 seconds of the fight, so a player who is never asked fails the
  // test and does not hang it.
  for (int i = 0; i < 200 && !bout.Chooser() && !bout.Over(); ++i) bout.Pass(0.1f);
  ASSERT_TRUE(bout.Chooser());
  bout.Pass(10);  // time stands still
  EXPECT_EQ(bout.Chooser()->role(), player.Get());
  const auto choices = bout.Choices();
  using Choice = Bout::Choice::Kind;
  EXPECT_EQ(choices.front().kind, Choice::Skill);
  EXPECT_EQ(choices.back().kind, Choice::Attack);
  // Exactly one of the choices is the one that would be taken for him.
  EXPECT_EQ(std::count_if(choices.begin(), choices.end(), [](auto& c) { return c.auto_; }), 1);
  bout.TakeMoments();
  // The last choice is the plain attack. It is carried out within the call, so its turn and the
  // flight to the enemy's first seat are there without any time passing.
  bout.Choose(choices.size() - 1);
  EXPECT_FALSE(bout.Chooser());
  auto moments = bout.TakeMoments();
  ASSERT_GE(moments.size(), 3u);
  EXPECT_EQ(moments[0].kind, Kind::Turn);
  EXPECT_EQ(moments[1].kind, Kind::Flight);
  EXPECT_EQ(moments[1].to, &bout.At(1, 1));
  bout.PlayOut();
}

TEST_F(BoutTest, ATrickComesAsOftenAsItsOwnerWantsAndABlowWithIt) {
  const std::string kPoint = "1504";
  Role& ann = *roles->GetRole(Ann);
  auto* trick = dynamic_cast<SkillSpecial*>(ann.AddThing(kPoint, 1).Get());  // learned after her attack
  ASSERT_TRUE(trick);
  trick->SetEquipped(true);
  // Fights anew until she has acted and returns all that she did in that one step. Her FP is
  // filled and the cooldown cleared, so that only the ratio decides whether the trick comes.
  auto firstTurn = [&](float often) {  // what she does in it
    trick->SetUseRatio(often);
    ann.SetFp(ann.FpMax());
    auto a = Side({Ann}, 0);
    auto b = Make<BattleGroup>(BattleGroup::Roles{RoleGroup::Create("99201", 1)}, 1);
    b->BuildSeats();
    Bout bout(a, b, nullptr, true);
    trick->Cooldown = 0;
    std::vector<Thing*> done;
    while (done.empty()) {
      bout.Pass(0.1f);
      for (auto& moment : bout.TakeMoments())
        if (moment.kind == Kind::Turn && moment.from->side == 0) done.push_back(moment.thing.Get());
    }
    return done;
  };
  // A ratio of 0 must never bring the trick and a ratio of 1 must do so each time. Several rounds
  // keep luck from passing for either.
  for (int i = 0; i < 5; ++i) {
    const auto plain = firstTurn(0);
    ASSERT_EQ(plain.size(), 1u);
    EXPECT_NE(plain[0], trick);
    // The trick comes first and the plain blow follows in the same turn, not in its place.
    EXPECT_EQ(firstTurn(1), (std::vector<Thing*>{trick, plain[0]}));
  }
}

TEST_F(BoutTest, WhatKeepsSomebodyOnHisFeetLeavesNoDeeperWound) {
  const std::string kOneMoreBowl = "6509";
  Role& ann = *roles->GetRole(Ann);
  auto effect = SkillEffect::ParseList(kOneMoreBowl, ann.AddThing("1504", 1).Get()).front();
  // With a whole of 400 the blow is 300. While the effect holds, Sp stays at 400 and Hp reads 100.
  // Once it ends Hp reads 300, as a third of the blow, 100, is all that lasts.
  const int whole = ann.HpMax(), blow = whole * 3 / 4;
  ann.SetHealth(whole);
  effect->Subscribe();
  player->Hit(&ann, blow);
  EXPECT_EQ(ann.Sp(), whole);
  EXPECT_EQ(ann.Hp(), whole - blow);
  effect->Unsubscribe();
  EXPECT_EQ(ann.Hp(), whole - blow / 3);
}

TEST_F(BoutTest, WhatAStateWorksIsSeenAndFelt) {
  Role& ann = *roles->GetRole(Ann);
  Bout bout(Side({Ann}, 0), Side({Bo}, 1), nullptr, true);
  auto lay = [&](const std::string& id, const char* kind, const char* times, const char* effect) {
    // A copy, since the row of the table is shared and the changed parameters would otherwise
    // reach all states of that id.
    auto row = Thing::GetConfigData(id)->Copy();
    row->Set("param1", kind);
    row->Set("param2", times);
    row->Set("param3", effect);
    ASSERT_TRUE(ann.AddState(As<RoleState>(ThingFactory::Create(id, row)), nullptr));
    // Drops what the arrival of the state itself shows, so that later counts hold only what it
    // works.
    bout.TakeMoments();
  };
  lay("6511", "200", "9;1", "hp;-50 atk;-10;1");  // every second
  const int atk = bout.At(0, 1).fighter->Now().atk;
  bout.Pass(0.05f);
  EXPECT_LT(ann.Atk(), atk);
  // The fighter in the bout must follow the role at once, or its next blows would still use the
  // old attack.
  EXPECT_EQ(bout.At(0, 1).fighter->Now().atk, ann.Atk());
  Ids words;
  for (auto& moment : bout.TakeMoments())
    if (moment.kind == Kind::Word) words.push_back(moment.text);
  // Only the loss of health is shown as a word; the lowered attack is felt but not written.
  EXPECT_EQ(words, Ids{"-50"});

  lay("6512", "603", "9;0", "250");  // for the next blow
  // This state waits for an event and not for time, so the event is sent by hand. It has to show
  // exactly once.
  Common::Emit(Event::MustCrit, {&ann});
  EXPECT_EQ(Count(bout.TakeMoments(), Kind::State), 1u);
}

TEST_F(BoutTest, TheSeventhStepsIn) {
  BattleGroup::Roles crowd;
  // One more than has a seat on the board, so crowd[6] waits at first.
  for (int i = 0; i < 7; ++i) crowd.push_back(RoleGroup::Create("99201", 1));
  auto many = Make<BattleGroup>(crowd, 1);
  many->BuildSeats();
  auto one = Side({Ann}, 0);
  Bout bout(one, many, nullptr, true);
  bout.TakeMoments();
  Role* nearest = bout.At(1, 1).role();
  // Up to 1000 steps of 0.1 for the one in front to fall. His seat is then taken by the seventh
  // and not by a neighbour.
  for (int i = 0; i < 1000 && bout.At(1, 1).role() == nearest; ++i) bout.Pass(0.1f);
  EXPECT_EQ(bout.At(1, 1).role(), crowd[6].Get());
}

TEST_F(BoutTest, WhoeverSitsBesideTheBoardWaits) {
  auto side = Side({Ann, Bo}, 0);
  // Moved after the seats were built: 6 lies beside the board, so Bo belongs to the side but
  // stands in none of its places.
  side->SetSeat(Bo, 6);
  {
    // In a block of its own, so that this bout is gone before the next one uses the same side.
    Bout bout(side, Side({Cai}, 1));
    EXPECT_EQ(bout.At(0, 0).role(), roles->GetRole(Ann).Get());
    for (int seat = 1; seat < Bout::kSeats; ++seat) EXPECT_FALSE(bout.At(0, seat).role()) << seat;
  }
  roles->GetRole(Ann)->SetSp(0);  // already beaten
  Bout bout(side, Side({Cai}, 1));
  // Someone already down at the start is passed over, and the one who waited begins in his stead.
  EXPECT_EQ(bout.At(0, 0).role(), roles->GetRole(Bo).Get());
}

TEST_F(BoutTest, AnEffectEndsTheStatesThatItNamesOrAll) {
  const std::string kArm = "6511", kBalance = "6512";
  Role& bo = *roles->GetRole(Bo);
  Bout bout(Side({Ann}, 0), Side({Bo}, 1), nullptr, true);
  // Gives Bo both states afresh, applies one effect to him and returns the ids he still has. The
  // effect takes ids to end from param0 and kinds from param1.
  auto left = [&](const std::string& ids, const std::string& kinds) {
    auto end = BaseObject::Create<SkillEffectType>("1");
    // Any existing effect serves as a carrier; its row is copied before it is changed, so the
    // table stays as it is.
    auto row = end->ConfigRow()->Copy();
    row->Set("type", 601);
    row->Set("param0", ids);
    row->Set("param1", kinds);
    end->SetConfigRow(row);
    for (auto& id : {kArm, kBalance}) bo.AddStateById(id);
    battles->TakeSkillEffectTypesRole(roles->GetRole(Ann).Get(), &bo, {end});
    Ids states{kArm, kBalance};
    std::erase_if(states, [&](auto& id) { return !bo.GetThing(id); });
    return states;
  };
  EXPECT_EQ(left(kArm, ""), Ids{kBalance});
  // Neither state is of these kinds, so both stay. Naming kinds that do not fit must not be taken
  // for naming nothing, which ends all of them.
  EXPECT_EQ(left("", "1;2"), (Ids{kArm, kBalance}));
  EXPECT_EQ(left("", ""), Ids{});
  EXPECT_EQ(Count(bout.TakeMoments(), Kind::Word), 0u);  // it has no name
}
