// Fights that a role agrees to, and what blows do to it.
#include "Game/Entity/Equipment.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/DamageCalc.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "tests/Game/Country.h"

namespace {
constexpr int kOpen = FightAppoint::AnyRound;
const std::string Ann = "100001", Bo = "100002";

struct RoleFightsTest : CountryTest {
  void SetUp() override {
    RealTables();
    Begin();
    relations = Start<RelationSystem>();
    player = roles->GetRole(GameUtil::PlayerId);
    ann = roles->GetRole(Ann);
    player->SetAge(18);
    game->round = 7;
  }
  Ref<RelationSystem> relations;
  Ref<Role> player, ann;
};
}  // namespace

TEST_F(RoleFightsTest, NobodyFightsBeforeEighteen) {
  const std::string pet = "99101", people = "99201", band = "100002", child = "100007";
  roles->GetRole(band)->SetConfigRow(Make<JsonObject>({{"place", -2}, {"age", 30}}));
  for (auto& id : {Ann, pet, people, band}) EXPECT_TRUE(roles->GetRole(id)->MayFight()) << id;
  EXPECT_FALSE(roles->GetRole(child)->MayFight());
  // The same refusal serves for an opponent who is too young and, further down, for a player who
  // is.
  EXPECT_EQ(player->AppointFight(child, 9), C::Text(24000));

  player->SetAge(17);
  EXPECT_FALSE(player->MayFight());
  EXPECT_EQ(player->AppointFight(Ann, 9), C::Text(24000));
  relations->Attack(Ann, nullptr, "");
  EXPECT_FALSE(relations->AttackMark(Ann));
}

TEST_F(RoleFightsTest, AppointedFights) {
  player->SetMindValue(0);
  // An open fight costs as much mind as the opponent's power. One short is refused; with power +
  // 10 exactly 10 remain, while the dated fight with Bo costs nothing.
  player->SetMind(ann->Power() - 1);
  EXPECT_EQ(player->AppointFight(Ann, kOpen), C::Text(2010));
  player->SetMind(int64_t{ann->Power()} + 10);
  EXPECT_EQ(player->AppointFight(ann.Get(), kOpen), "");
  EXPECT_EQ(player->Mind(), 10);  // the rest is held back
  EXPECT_EQ(player->AppointFight(Bo, 9), "");
  EXPECT_EQ(player->Mind(), 10);
  EXPECT_EQ(player->AppointFight(Bo, 9), C::Text(2011));
  EXPECT_EQ(player->AppointFight("4711", 9), C::Text(3821));
  // The three refusals above left no entry behind.
  EXPECT_EQ(player->GetFightAppoints(kOpen).size() + player->GetFightAppointsExcept(kOpen).size(), 2u);

  auto open = player->FindFightAppoint(Ann, kOpen), dated = player->FindFightAppoint(Bo, 9);
  EXPECT_FALSE(open->IsDue());
  // Two rounds after it was agreed the open fight is due, but the dated one is not yet due in its
  // own round 9.
  game->round = 9;
  EXPECT_TRUE(open->IsDue() && !dated->IsDue());

  auto record = Make<JsonObject>();
  open->Save(record);
  // A fighted of 2 is loaded as not fought, and appointRound keeps its 7 although round 9 has
  // come.
  record->Set("fighted", 2);
  FightAppoint loaded;
  loaded.Load("", record);
  EXPECT_EQ(loaded.Opponent(), ann.Get());
  EXPECT_TRUE(loaded.IsDue() && !loaded.fighted && loaded.appointRound == 7);

  int told = 0;
  Common::On("role_set_appoint", {game.Get(), [&](Args& args) { told += !args[0].To<Object>(); }});
  // One of these two calls finds nothing to remove and must stay silent, so told is 1 and not 2.
  player->RemoveFightAppoint(open->tid, kOpen);
  player->RemoveFightAppoint(Ann, kOpen);
  EXPECT_EQ(told, 1);
  EXPECT_FALSE(player->FindFightAppoint(Ann, kOpen));
}

TEST_F(RoleFightsTest, Blows) {
  player->SetHealth(100);
  // Each pair is Sp and Hp after blows that add up. A blow of 0 still takes 1 from Sp; 1 takes 1
  // from Sp and nothing from Hp; 9 takes 9 and 3, so 98 and 100 become 89 and 97. The last one
  // stops at 0 instead of going below.
  const std::pair<int, std::pair<int, int>> blows[] = {
      {0, {99, 100}}, {1, {98, 100}}, {9, {89, 97}}, {1000000, {0, 0}}};
  for (auto& [damage, left] : blows) {
    ann->Hit(player.Get(), damage);
    EXPECT_EQ(std::make_pair(player->Sp(), player->Hp()), left) << damage;
  }
  std::string text = "3001";
  EXPECT_FALSE(player->CanTakeEffect(3, ann.Get(), 0, text));
  EXPECT_TRUE(player->CanTakeEffect(1, ann.Get(), 0, text));
  // EndBattle lifts the fallen player from 0 and 0 to a total of 2.
  player->EndBattle();
  EXPECT_EQ(player->Sp() + player->Hp(), 2);

  player->RetainKeyForbids({"3"});
  player->RetainForbids({"3001"});
  // The text goes in as an id and comes back as the reason for a refusal, so it has to be set
  // again before the next id is tried.
  text = "3002";
  EXPECT_FALSE(player->CanTakeEffect(3, ann.Get(), 0, text));
  EXPECT_EQ(text, C::Text(4522) + C::Text(4523));
  text = "3001";
  EXPECT_FALSE(player->CanTakeEffect(0, ann.Get(), 0, text));
  EXPECT_EQ(text, C::Text(4522) + Thing::GetShowName("3001"));
  player->ClearBattleState();
  EXPECT_TRUE(player->CanTakeEffect(3, ann.Get(), 0, text));

  EXPECT_FLOAT_EQ(DamageCalc::EvadeChance(100, 100), 0.25f);
  EXPECT_FALSE(ann->IsPlayerControlled());
  relations->GetRelation(player->tid, true)->GetFeel(Ann, true)->relation = RoleFeel::RelativeAndChild;
  EXPECT_TRUE(ann->IsPlayerControlled());
}

TEST_F(RoleFightsTest, AttacksAreTakenAmiss) {
  ann->SetGood(100);
  player->SetGood(50);
  EXPECT_FALSE(player->ThrowHideWeapon(ann.Get(), nullptr, nullptr));
  Ref<Thing> needles;
  // The last fitting row wins, and its 50 pieces outnumber the 30 attacks below.
  for (auto [id, row] : C::Table("thing")->Each())
    if (row["type"].ToInt() == 2 && row["param0"].ToInt() == Equipment::HideWeapon)
      needles = player->AddThing(id.Str(), 50);
  ASSERT_TRUE(needles);
  int hits = 0;
  Common::On("role_attack", {game.Get(), [&] { ++hits; }});
  // The number of hits is left open, but the feeling must end at -7500 or lower, which is 250 for
  // each of the 30 tries.
  for (int i = 0; i < 30; ++i) player->AttackWithThing(ann.Get(), needles.Get());
  EXPECT_GT(hits, 0);
  EXPECT_LE(relations->GetFeel(Ann, player->tid), -30 * 250);
  EXPECT_LT(player->Good(), 50);
}
