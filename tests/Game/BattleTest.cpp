// Battles: blows, who fights on which side, the end and what follows from it.
#include "Game/Common/Events.h"
#include "Game/Entity/Role/RoleGroup.h"
#include "Game/Entity/Skill/SkillSpecial.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleRecord.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "tests/Expected.h"
#include "tests/Game/Country.h"

namespace {
const std::string Me = GameUtil::PlayerId, Ann = "100001", Bo = "100002", Cai = "100003", Child = "100007";

// Starts relations, fights and battles on a fresh country for each test. The player is made thirty
// because at 17 he gets no fight at all.
struct BattleTest : CountryTest {
  void SetUp() override {
    RealTables({"skill_effect", "effect_type"});
    Begin();
    relations = Start<RelationSystem>();
    fights = Start<FightSystem>();
    battles = Start<BattleSystem>();
    player = roles->GetRole(Me);
    game->player = player;
    player->SetAge(30);
  }
  Ref<Role> Of(const std::string& id) { return roles->GetRole(id); }
  // Whatever else adds to it.
  static void Give(const Ref<Role>& role, const Name& key, int value) {
    // Only the base can be set, while GetInt gives the total. With a base of 20 and a total of 35,
    // a wish for 100 sets the base to 20 + 100 - 35 = 85, and the other 15 bring it to 100.
    role->SetProp(key, role->GetProp(key) + value - role->GetInt(key));
    role->SetPowerDirty(true);
  }
  void Strong(const Ref<Role>& role) {
    for (const char* key : {"atk", "def", "hit", "evd"}) Give(role, Name(std::string_view(key)), 1000000);
  }
  // The first id leads side 0 and the second side 1. The return value is the number of the side
  // that won, or Undecided. The info stays in the fixture, so a test can read afterwards what the
  // fight wrote into it.
  int Fight(const Ids& sides, int type = BattleType::Default, GameCallback callback = nullptr) {
    std::vector<Ref<Role>> leaders;
    for (auto& id : sides) leaders.push_back(Of(id));
    info = Make<BattleInfo>(BattleInfo::Params{{"type", type}}, leaders);
    return battles->StartBattle(callback, info);
  }
  Ref<RelationSystem> relations;
  Ref<FightSystem> fights;
  Ref<BattleSystem> battles;
  Ref<BattleInfo> info;
  Ref<Role> player;
};
}  // namespace

TEST_F(BattleTest, HowABlowEnds) {
  Fighter a(Of(Ann)), b(Of(Bo));
  auto weights = [&](int hit, int evd, int blk, int crit, int critdef) {
    Give(a.role, "hit", hit);
    Give(a.role, "crit", crit);
    Give(b.role, "evd", evd);
    Give(b.role, "blk", blk);
    Give(b.role, "critdef", critdef);
    // A fighter works with values it took earlier, so it must be told after each change.
    a.Changed();
    b.Changed();
    return DamageCalc::OutcomeWeights(a, b);
  };
  auto plain = weights(100, 100, 0, 50, 0);
  EXPECT_FLOAT_EQ(plain[0], 0.25f);
  EXPECT_EQ(plain[1] + plain[2], 0);  // who has no such defence cannot be hit critically
  // Evasion and block far above the hit would together exceed the whole. They have to be cut so
  // that the four shares still add up to 1 and none falls below 0.
  auto full = weights(100, 100000, 100000, 100, 1);
  EXPECT_FLOAT_EQ(full[0] + full[1] + full[2] + full[3], 1);
  EXPECT_GE(*std::min_element(full.begin(), full.end()), 0);

  a.role->mustHit = true;
  // With a hit of 0 against an evasion of a million only the flag can decide. The roll uses it up,
  // so it serves one blow.
  weights(0, 1000000, 0, 0, 0);
  EXPECT_EQ(DamageCalc::RollOutcome(a, b), DamageOutcome::Hit);
  EXPECT_FALSE(a.role->mustHit);
}

TEST_F(BattleTest, WhatABlowDoes) {
  Fighter a(Of(Ann)), b(Of(Bo));
  Give(a.role, "atk", 1000);
  Give(b.role, "def", 0);
  a.role->StoreFight(1000, 1000, 0);
  Blow blow = DamageCalc::CalcDamage(a, b, DamageOutcome::Hit);
  EXPECT_EQ(blow.critMul, 1);
  // A ratio other than 1 turns a plain hit into a critical one with that multiplier. It is set
  // back to 1 by the blow that uses it.
  a.role->damageRatio = 1.5f;
  blow = DamageCalc::CalcDamage(a, b, DamageOutcome::Hit);
  EXPECT_EQ(blow.outcome, DamageOutcome::Crit);
  EXPECT_FLOAT_EQ(blow.critMul, 1.5f);
  EXPECT_EQ(a.role->damageRatio, 1);

  Give(b.role, "dmg_back", 50);
  Give(a.role, "drain", 10);
  a.Changed();
  b.Changed();
  const int whole = b.role->HpMax();
  // Near the limit of an int, yet no more counts than the victim's HpMax. Of a whole of 200, half
  // rebounds by dmg_back 50, 100 remain as damage, and a drain of 10 percent gives 10 back.
  DamageData data = DamageCalc::MakeDamage(a, b, 2000000000, DamageType::Physic);
  EXPECT_EQ(data.damage + data.rebound, whole);
  EXPECT_EQ(data.rebound, whole / 2);
  EXPECT_EQ(data.drain, data.damage / 10);
  // Magic feeds nobody, though the drain is still set.
  EXPECT_EQ(DamageCalc::MakeDamage(a, b, 100, DamageType::Magic).drain, 0);

  Give(a.role, "atk", 0);
  a.Changed();
  // Without attack the damage is exactly 0, with no least amount.
  EXPECT_EQ(DamageCalc::CalcDamage(a, b, DamageOutcome::Hit).data.damage, 0);
}

TEST_F(BattleTest, TheStrongerWinsAndOnlyThePlayerFeelsItLater) {
  std::vector<std::string> told;
  // Each fight adds both ids and the winning side as one text, so the list below proves the order
  // of the fights as well as their results.
  Common::On("role_battle",
             {game.Get(), [&](Args& args) { told.push_back(args[0].ToStr() + args[1].ToStr() + args[2].ToStr()); }});
  Strong(Of(Ann));
  const int money = player->Money();
  player->SetFp(player->FpMax());
  const int sp = Of(Ann)->Sp(), hp = Of(Bo)->Hp(), fp = Of(Bo)->Fp();
  EXPECT_EQ(Fight({Ann, Bo}), 0);
  EXPECT_EQ(Fight({Bo, Ann}), 1);
  // Fights between others leave no trace on either side, and do not count as a round of the
  // player's.
  EXPECT_EQ(Of(Ann)->Sp(), sp);
  EXPECT_EQ(Of(Bo)->Hp(), hp);
  EXPECT_EQ(Of(Bo)->Fp(), fp);
  EXPECT_EQ(fights->playerFightRound, 0);

  EXPECT_EQ(Fight({Me, Ann}), 1);
  // What he lost is kept as a negative number.
  EXPECT_LT(info->playerHp, 0);
  EXPECT_LT(player->Hp(), player->HpMax());
  // Even a clear defeat leaves him at least 1.
  EXPECT_GE(player->Sp(), 1);
  EXPECT_LE(player->Money(), money);
  EXPECT_EQ(game->GetStat("lose"), 1);
  EXPECT_EQ(fights->playerFightRound, 1);
  EXPECT_EQ(told, (std::vector<std::string>{Ann + Bo + "0", Bo + Ann + "1", Me + Ann + "1"}));
  EXPECT_FALSE(BattleSystem::DuringBattle() || EventLog::Disabled());
}

TEST_F(BattleTest, WhatSomebodyComesWithWearsOffInAFightAtOnceToo) {
  // Weak blows make the fight last long enough for the state to run out within it.
  for (const char* key : {"hit", "atk"})
    for (auto& id : {Ann, Bo}) Give(Of(id), Name(std::string_view(key)), 1);
  bool during = false;
  // curBattle is set only while a fight runs, so the flag shows that the state ended inside and
  // not after it.
  Common::On(Event::RoleStateDie, {game.Get(), [&] { during |= battles->curBattle != nullptr; }});
  ASSERT_TRUE(Of(Bo)->AddStateById(SkillSpecial::PointStateId));
  Fight({Ann, Bo});
  EXPECT_TRUE(during);
}

TEST_F(BattleTest, WhoeverIsMadeStrongerForAFightIsHimselfAgain) {
  Ref<Role> bo = Of(Bo);
  Give(bo, "fpmax", 1000);
  bo->SetFp(1000);
  Give(player, "atk", 100000);
  const int power = bo->Power(), health = bo->HpMax();
  ASSERT_TRUE(bo->AddStateById(SkillSpecial::PointStateId));  // when it ends, his power is weighed again
  info = Make<BattleInfo>(BattleInfo::Params(), std::vector<Ref<Role>>{player, bo});
  // Asks for an enemy of another strength than Bo has, so the fight must change him and afterwards
  // undo it, even though his power is reckoned anew in between.
  info->enemyPower = 1;
  EXPECT_NE(battles->StartBattle(nullptr, info), BattleSystem::Undecided);
  EXPECT_EQ(bo->Power(), power);
  EXPECT_EQ(bo->HpMax(), health);

  battles->SetDuringBattle(true);
  // During a battle a new attack value shows in his power at once, but his greatest health must
  // hold still.
  Give(bo, "atk", 100000);  // as long as it lasts
  EXPECT_GT(bo->Power(), power);
  EXPECT_EQ(bo->HpMax(), health);
  battles->SetDuringBattle(false);
}

TEST_F(BattleTest, WithoutTwoSidesThereIsNoFight) {
  int heard = 0;
  // Counts only the calls that report Undecided; the callback comes even when no fight took place.
  GameCallback callback{game.Get(), [&](Args& args) { heard += args[0].ToInt() == BattleSystem::Undecided; }};
  EXPECT_EQ(Fight({Me, Child}, 0, callback), BattleSystem::Undecided);
  player->SetAge(17);
  EXPECT_EQ(Fight({Me, Ann}, 0, callback), BattleSystem::Undecided);
  EXPECT_EQ(heard, 2);
  EXPECT_EQ(game->GetStat("win") + game->GetStat("lose"), 0);
  EXPECT_FALSE(battles->curBattle);
}

TEST_F(BattleTest, WhoComesAlong) {
  // Writes each side as a bar and its members, each followed by a space, such as "|a b |c ".
  auto sides = [&] {
    std::string text;
    for (auto& [number, group] : battles->record->groups) {
      text += "|";
      for (auto& role : group->roles) text += role->tid + " ";
    }
    return text;
  };
  // The child is in the team too but never turns up in a side, being unable to fight.
  player->Team() = {Bo, Child};
  Fight({Me, Ann});
  EXPECT_EQ(sides(), "|" + Me + " " + Bo + " |" + Ann + " ");
  Fight({Me, Ann}, BattleType::Single);
  EXPECT_EQ(sides(), "|" + Me + " |" + Ann + " ");
  // A companion who is the opponent cannot also stand on the player's side.
  Fight({Me, Bo});  // against a companion
  EXPECT_EQ(sides(), "|" + Me + " |" + Bo + " ");
  // Bo is now in both teams. He goes with the opponent, except in NetPvp, where he stays with the
  // player.
  Of(Ann)->Team() = {Bo};
  Fight({Me, Ann});
  EXPECT_EQ(sides(), "|" + Me + " |" + Ann + " " + Bo + " ");
  Fight({Me, Ann}, BattleType::NetPvp);  // both players know the same people
  EXPECT_EQ(sides(), "|" + Me + " " + Bo + " |" + Ann + " ");
}

TEST_F(BattleTest, AFailureCostsNobodyAnything) {
  // Throws only once a battle is running, so that Init and the building of the side still get
  // through.
  struct Faint : Role {
    int GetInt(const Name& key) override {
      if (BattleSystem::DuringBattle() && key.text == "atk") throw std::runtime_error("no breath left");
      return Role::GetInt(key);
    }
  };
  auto faint = Make<Faint>();
  faint->tid = faint->id = Bo;
  faint->Init();
  player->StoreFight(70, 80, 5);
  int heard = 0;
  GameCallback callback{game.Get(), [&](Args& args) { heard = args[0].ToInt(); }};
  auto side = [](const Ref<Role>& role) { return Make<BattleGroup>(BattleGroup::Roles{role}, 0); };
  Expected::Error("no breath left");
  // Handed over as ready groups, because a fight by id would fetch the ordinary Bo instead of this
  // one.
  EXPECT_EQ(battles->StartBattle(callback,
                                 Make<BattleInfo>(BattleInfo::Params(), BattleInfo::Groups{side(player), side(faint)})),
            BattleSystem::Undecided);
  EXPECT_TRUE(Expected::Seen("no breath left"));
  EXPECT_EQ(heard, BattleSystem::Undecided);
  // 70 + 80 + 5: all three values are as they were stored before the fight.
  EXPECT_EQ(player->Sp() + player->Hp() + player->Fp(), 155);
  EXPECT_EQ(game->GetStat("lose"), 0);
  EXPECT_FALSE(EventLog::Disabled());
  // An ordinary fight must be possible right after, so the failed one may not leave the system
  // marked as busy.
  EXPECT_NE(Fight({Ann, Cai}), BattleSystem::Undecided);
}

TEST_F(BattleTest, ASeriesFindsEverybodyFresh) {
  Strong(Of(Ann));
  battles->CacheMode = true;
  battles->ClearCache();
  auto one = Make<BattleInfo>(BattleInfo::Params(), std::vector<Ref<Role>>{Of(Ann), Of(Bo)});
  for (int i = 0; i < 3; ++i) {
    EXPECT_EQ(battles->StartBattle(nullptr, one), 0);
    // Each repeat is really fought, with blows in its own record, and Bo stands again after each
    // although he lost.
    EXPECT_FALSE(battles->record->frames[0]->actions.empty());
    EXPECT_FALSE(Of(Bo)->IsDown());
  }
  battles->CacheMode = false;
}

TEST_F(BattleTest, Seats) {
  auto group = Make<BattleGroup>(BattleGroup::Roles{Of(Ann)}, 0);
  SeatMap map;
  // A chosen seat gives way when nobody else is there: 4 becomes 1.
  map.Set(4, Ann);
  group->SetSeats(&map);
  group->BuildSeats();
  EXPECT_EQ(group->GetSeat(Ann), 1);  // alone in the middle

  BattleGroup::Roles crowd;
  // Seats have to be given by member and not by id, or these eight would fall together into one.
  for (int i = 0; i < 8; ++i) crowd.push_back(RoleGroup::Create("99201", 3));  // with one id
  group = Make<BattleGroup>(crowd, 0);
  group->BuildSeats();
  const auto seated = group->Seated();
  EXPECT_EQ(seated.size(), 8u);
  EXPECT_EQ(std::count(seated.begin(), seated.end(), nullptr), 0);
}
