// What enemies do in a year, what companions cost, fights to the death, and the contest for a hand.
#include "Game/Common/Events.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Battle/BattleGroup.h"
#include "Game/System/Battle/BattleInfo.h"
#include "Game/System/Battle/BattleRecord.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Event/GameEventSystem.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "tests/Game/Country.h"

namespace {
const std::string Me = GameUtil::PlayerId;

// The player begins as a grown-up of thirty, in round 10 and with money to lose. Tests that need a
// child set the age to 17.
struct FeudsTest : CountryTest {
  void SetUp() override {
    RealTables({"event", "fight"});
    Begin();
    relations = Start<RelationSystem>();
    Start<BattleSystem>();
    player = game->player = roles->GetRole(Me);
    player->IsPlayer = true;
    player->SetAge(30);
    player->SetMoney(1000);
    game->round = 10;
  }
  // What the other one feels for the player, made if there is none yet. The opposite direction is
  // GetRelation(Me)->GetFeel(who), and the two are kept apart.
  Ref<RoleFeel> Feeling(const std::string& who) { return relations->GetRelation(who, true)->GetFeel(Me, true); }
  int Ties(const std::string& who) { return relations->GetSpecialRelation(Me, who); }
  static void Strengthen(Role& role) {
    for (const Name& key : {Name("atk"), Name("def"), Name("hit"), Name("evd")}) role.SetProp(key, 1000000);
    // Has the power worked out again from the new properties. Health comes last because it is
    // filled up to the new maximum.
    role.SetPowerDirty(true);
    role.SetHpMax(role.CalcHpMax());
    role.SetHealth(role.HpMax());
  }
  Ref<RelationSystem> relations;
  Ref<Role> player;
};
}  // namespace

TEST_F(FeudsTest, FiveFoesActAYear) {
  const Ids foes{"100001", "100002", "100003", "100004", "100005", "100006"};
  // Six foes are angry enough, and one more who is a child, but a year brings no more than five
  // appointments. From round 10 the days lie 3 to 15 rounds ahead.
  for (auto& id : foes) Feeling(id)->SetFeel(-2000);
  Feeling("100007")->SetFeel(-2000);  // a boy
  relations->_UpdateRound();
  EXPECT_EQ(player->GetFightAppointsExcept(FightAppoint::AnyRound).size(), 5u);
  for (auto& appoint : player->GetFightAppointsExcept(FightAppoint::AnyRound)) {
    EXPECT_GE(appoint->round, 13);
    EXPECT_LE(appoint->round, 25);
    // Naming a day uses up the anger, from -2000 to -20 or better.
    EXPECT_GE(relations->GetFeel(appoint->tid, Me), -20) << "the day is named instead";
  }

  player->SetAge(17);
  const size_t before = player->GetFightAppointsExcept(FightAppoint::AnyRound).size();
  // The foes are made angry again, since the first year has calmed them. That nothing is added now
  // is due to the player's age alone.
  for (auto& id : foes) Feeling(id)->SetFeel(-2000);
  relations->_UpdateRound();
  EXPECT_EQ(player->GetFightAppointsExcept(FightAppoint::AnyRound).size(), before);
}

TEST_F(FeudsTest, AnAmbushHurtsAndATheftTakesWhatIsThere) {
  int hurt = 0, robbed = 0;
  for (int i = 0; i < 60; ++i) {
    // Health and purse are restored each time, so that every year is judged by itself: either the
    // health has dropped or the 10 are gone, which adds up to 60. An ambush leaves at least 1
    // health.
    player->SetHealth(player->HpMax());
    player->SetMoney(10);
    Feeling("100054")->SetFeel(-800);  // acts for certain, and is the strongest by far
    relations->_UpdateRound();
    hurt += player->Hp() < player->HpMax();
    robbed += player->Money() == 0;
    EXPECT_GE(player->Hp(), 1);
    EXPECT_GE(player->Money(), 0);
  }
  EXPECT_EQ(hurt + robbed, 60);
  EXPECT_GT(hurt, robbed);
  EXPECT_GT(robbed, 0);
}

TEST_F(FeudsTest, TimeCoolsATieButEndsNone) {
  struct Case {
    const char* who;
    int before, after;
  };
  // In one year 500 falls by 20 to 480 and -300 falls by 20 to -320, while 400 and 200 stay.
  for (auto& c : {Case{"100001", 500, 480}, {"100002", 400, 400}, {"100003", -300, -320}, {"100004", 200, 200}}) {
    Feeling(c.who)->SetFeel(c.before);
    relations->_UpdateRound();
    EXPECT_EQ(relations->GetFeel(c.who, Me), c.after) << c.before;
    // Removed so that this person has no part in the years of the next cases.
    relations->GetRelation(c.who)->feels.Remove(Me);
  }
  relations->GetRelation(Me, true)->GetFeel("100006", true)->relation = RoleFeel::Lover;
  // A loss of 20 would lead to -10, but the feeling of a lover stops at 0.
  Feeling("100006")->SetFeelValue(10);
  relations->_UpdateRound();
  EXPECT_EQ(relations->GetFeel("100006", Me), 0);
}

TEST_F(FeudsTest, ChildrenBearNobodyAGrudge) {
  const std::string beaten = "100098", child = "100099";  // the next at her place, by strength
  auto battle = Make<BattleInfo>(BattleInfo::Params{}, std::vector{player, Ref<Role>(roles->GetRole(beaten).Get())});
  // The battle is not fought. It is marked as won by the player's group and announced, so that
  // only what the listeners make of it is tested.
  battle->winGroup = battle->playerGroup = 0;
  Common::Emit(Event::RoleBattle, {Me, beaten, 0, battle});
  EXPECT_LT(relations->GetFeel(beaten, Me), 0);
  EXPECT_EQ(relations->GetFeel(child, Me), 0);
}

TEST_F(FeudsTest, PeopleCostWhatTheyAreWorth) {
  // Fills the purse, lets a year pass and returns what is missing from it.
  auto price = [&] {
    player->SetMoney(1000);
    relations->_UpdateRound();
    return 1000 - player->Money();
  };
  EXPECT_EQ(price(), 0) << "whoever brought one up asks for nothing";
  auto master = roles->GetRole("100003");
  // The ties are bits, and one person may have both. The fees for them add up, each a share of the
  // person's power; the 2 allows for rounding.
  relations->GetRelation(Me, true)->GetFeel(master->tid, true)->relation = RoleFeel::Master | RoleFeel::Lover;
  const double power = master->Power();
  EXPECT_NEAR(price(), power * (RelationSystem::masterFeeRate + RelationSystem::loverFeeRate), 2);
}

TEST_F(FeudsTest, AFightWithADateMayEndTheLife) {
  auto fights = Start<FightSystem>();
  auto dated = [&] { return player->GetFightAppointsExcept(FightAppoint::AnyRound).size(); };
  const int announced = C::Table("fight", "20801")->Int("round_appoint");
  game->SetStat("win", 1);
  for (bool strong : {false, true}) {  // nobody calls out somebody who is sure to lose
    if (strong) Strengthen(*player);
    // Forgets what has been announced, so that the same row can come up again in the second pass.
    fights->_Stop();
    game->round = announced;
    fights->_UpdateRound();
    EXPECT_EQ(dated(), strong ? 1u : 0u);
  }
  // An appointment is named by person and day, here five rounds after the announcement. It is
  // removed and the player made weak again, so that the fight below would surely be lost.
  player->RemoveFightAppoint(player->GetFightAppointsExcept(FightAppoint::AnyRound)[0]->tid, announced + 5);
  for (const Name& key : {Name("atk"), Name("def"), Name("hit"), Name("evd")}) player->SetProp(key, 0);
  player->SetPowerDirty(true);
  game->round = 10;

  Ref<Role> foe = roles->GetRole("100054");
  // An empty answer means that the appointment stands; otherwise it is the reason for the refusal.
  EXPECT_EQ(player->AppointFight(foe.Get(), 12), "");
  EXPECT_EQ(fights->DeathWarning(), "");
  game->round = 11;
  // The warning comes in the round before the day, and the update in that round doesn't fight yet.
  EXPECT_NE(fights->DeathWarning(), "");
  fights->_UpdateRound();
  EXPECT_FALSE(game->Over());

  game->round = 12;
  Feeling(foe->tid)->SetFeelValue(Role::FeelMax());  // whoever likes one spares one
  fights->_UpdateRound();
  EXPECT_FALSE(game->Over());
  EXPECT_EQ(fights->DeathWarning(), "");

  Strengthen(*player);
  const int power = foe->Power();
  Feeling(foe->tid)->SetFeelValue(-1000);
  // In round 12 that same day is refused, but 11 is accepted. It is already due, so the next
  // update fights it.
  EXPECT_EQ(player->AppointFight(foe.Get(), 12), C::Text(2011));
  EXPECT_EQ(player->AppointFight(foe.Get(), 11), "");
  fights->_UpdateRound();
  EXPECT_GT(foe->Power(), power) << "beaten, and back at practice";
  EXPECT_LE(relations->GetFeel(foe->tid, Me), -1200);
}

// Whoever makes peace with the first hears of the second all the same.
TEST_F(FeudsTest, APeaceIsNotTheLastWord) {
  auto fights = Start<FightSystem>();
  game->SetStat("win", 1);
  Strengthen(*player);
  for (const std::string row : {"20801", "20802", "20803"}) {
    game->round = C::Table("fight", row)->Int("round_appoint");
    fights->_UpdateRound();
    const auto dated = player->GetFightAppointsExcept(FightAppoint::AnyRound);
    ASSERT_EQ(dated.size(), 1u) << row;
    // The friendship calls off the fight at the next update. It mustn't keep the next row from
    // being announced in its own round.
    Feeling(dated[0]->tid)->SetFeel(RoleFeel::FriendFeel);
    ++game->round;
    fights->_UpdateRound();
    EXPECT_TRUE(player->GetFightAppointsExcept(FightAppoint::AnyRound).empty());
  }
}

TEST_F(FeudsTest, AFightThatWontBeHadIsCalledOff) {
  constexpr int open = FightAppoint::AnyRound, day = 15;
  auto fights = Start<FightSystem>();
  Strengthen(*player);
  struct Case {
    const char* who;
    int round;
    std::function<void(Role&)> change;
    bool stands;
  };
  auto befriend = [&](Role& who) { Feeling(who.tid)->SetFeel(RoleFeel::FriendFeel); };
  auto outgrow = [&](Role& who) {
    // Grows until the foe has more than four times the player's power. The limit of 50 keeps the
    // loop from running on if the power doesn't rise.
    for (int i = 0; i < 50 && who.Power() / 4 <= player->Power(); ++i) who.DoublePropRatio();
  };
  // Friendship ends only a fight with a date, and outgrowing the player ends only one without. A
  // foe who is a child ends an open one.
  for (auto& c : {Case{"100001", open, befriend, true},
                  {"100002", day, befriend, false},
                  {"100003", open, outgrow, false},
                  {"100004", day, outgrow, true},
                  {"100005", open, [](Role& who) { who.SetAge(17); }, false}}) {
    Ref<Role> who = roles->GetRole(c.who);
    ASSERT_EQ(player->AppointFight(who.Get(), c.round), "") << c.who;
    // An update without a change must leave the appointment alone, so that its end below can only
    // come from the change.
    fights->_UpdateRound();
    ASSERT_TRUE(player->FindFightAppoint(c.who, c.round)) << c.who;
    c.change(*who);
    // Round 12 is still before day 15, so a dated fight that disappears was called off and not
    // fought.
    game->round += 2;
    fights->_UpdateRound();
    EXPECT_EQ(player->FindFightAppoint(c.who, c.round) != nullptr, c.stands) << c.who;
    player->RemoveFightAppoint(c.who, c.round);
    game->round -= 2;
  }
  // Open appointments tie up power, and all of it must be free again once they are gone.
  EXPECT_EQ(player->FreePower(), player->Power());
}

TEST_F(FeudsTest, WhoeverHoldsThePlatformIsMarried) {
  const std::string target = "100020", boy = "100007";
  auto contest = [](const std::string& ids, int round) {
    return Make<JsonObject>(
        {{"type", 2}, {"role", ids}, {"role1", "100002"}, {"round_appoint", round}, {"round_fight", 3}});
  };
  auto table = C::Table("fight");
  // Goes through a copy because rows are removed from the table on the way. Afterwards the
  // contests set below are the only ones for a hand.
  for (auto [id, row] : table->Copy()->Each())
    if (row["type"].ToInt() == FightKind::Marry) table->Remove(id);
  table->Set("1", contest(boy, 11));
  table->Set("2", contest(target, 12));
  auto fights = Start<FightSystem>();
  Start<GameEventSystem>();
  game->SetPlayerSex(RoleSex::Male);
  Strengthen(*player);

  game->round = 11;
  fights->_UpdateRound();
  EXPECT_FALSE(fights->Marrying()) << "nobody fights over a child";
  EXPECT_NE(fights->MarryRefusal(), "");

  game->round = 12;
  fights->_UpdateRound();
  ASSERT_EQ(fights->marryRole, target);
  player->SetAge(17);
  // At 17 the player can't step up, so the platform stays without a winner.
  fights->MarryAppoint(true);
  EXPECT_EQ(fights->marryWinRole, "");
  player->SetAge(30);
  Ref<RoleFeel> another = relations->GetRelation(Me, true)->GetFeel("100001", true);
  another->relation = RoleFeel::Lover;
  // Whoever has a lover already is refused. The tie is cleared again so that the player can win.
  EXPECT_EQ(fights->MarryRefusal(), C::Text(4764));
  another->relation = 0;
  fights->MarryAppoint(true);
  EXPECT_EQ(fights->marryWinRole, Me);
  EXPECT_EQ(fights->MarryRefusal(), C::Text(24521));

  Feeling(target)->SetFeelValue(Role::FeelMax());
  auto record = Make<JsonObject>();
  fights->Serialize(record);
  // The contest goes on from the record alone, which must hold who is on the platform.
  fights->_Stop();
  fights->Deserialize("", record);
  // The contest opened in round 12 lasts 3 rounds: it is still on before the update of round 15
  // and over after it.
  for (game->round = 13; game->round < 16; ++game->round) {
    EXPECT_TRUE(fights->Marrying());
    fights->_UpdateRound();
  }
  EXPECT_FALSE(fights->Marrying());
  EXPECT_TRUE(Ties(target) & RoleFeel::Lover);
}

TEST_F(FeudsTest, WhoeverGoesHomeTogetherIsMarriedAndOnesSweetheartComesHome) {
  const std::string target = "100090";
  auto table = C::Table("fight");
  for (auto [id, row] : table->Copy()->Each())
    if (row["type"].ToInt() == FightKind::Marry) table->Remove(id);
  table->Set("1", Make<JsonObject>({{"type", 2}, {"role", target}, {"round_appoint", 12}, {"round_fight", 3}}));
  game->SetPlayerSex(RoleSex::Male);
  player->SetAge(30);
  // The lover has to come first. Without a tie the target marries somebody else, and relations is
  // not reset between the passes, so the other order would find her married already.
  for (const int tie : {0 + RoleFeel::Lover, 0 + RoleFeel::None}) {
    relations->GetRelation(Me, true)->GetFeel(target, true)->relation = tie;
    auto fights = Start<FightSystem>();
    for (game->round = 12; game->round < 16; ++game->round) fights->_UpdateRound();
    ASSERT_FALSE(fights->Marrying());
    EXPECT_EQ(RelationSystem::SpouseOf(target).empty(), tie == RoleFeel::Lover);
    auto record = Make<JsonObject>();
    relations->Serialize(record);
    // The marriage to somebody else must come back from the record, since MayLove is asked after
    // the reload.
    relations->_Stop();
    relations->Deserialize("", record);
    EXPECT_EQ(RelationSystem::MayLove(Me, target), tie == RoleFeel::Lover);
    fights->_Stop();
  }
}

TEST_F(FeudsTest, ALostFightTakesNoMoreThanThePurse) {
  Start<FightSystem>();
  for (int i = 0; i < 20; ++i) {
    player->SetMoney(50);
    player->SetHealth(player->HpMax());
    // The opponent is far stronger, so the fight is lost. It must cost something, but no more than
    // the 50 there are.
    player->Fight("100054", nullptr, BattleType::Default, 2006, 2008, 2007);
    EXPECT_GE(player->Money(), 0);
    EXPECT_LT(player->Money(), 50);
  }
}

TEST_F(FeudsTest, WhoeverIsDownIsLeftAlone) {
  Start<FightSystem>();
  auto waiting = [&] { return player->GetFightAppoints(FightAppoint::AnyRound).size(); };
  for (const bool strong : {false, true}) {
    if (strong) Strengthen(*player);
    // Enough effort for all three appointments, so that only health decides how many are fought.
    player->SetMind(1000000000);
    for (const char* who : {"100054", "100058", "100013"}) player->AppointFight(who, FightAppoint::AnyRound);
    // Two are left over from the first pass, and asking for them again doesn't double them, so
    // there are three both times.
    ASSERT_EQ(waiting(), 3u);
    ++game->round;
    player->FightDueAppointments();
    // The weak player is down after the first fight and the other two wait. The strong one gets
    // through all three.
    EXPECT_EQ(waiting(), strong ? 0u : 2u);
  }
}

TEST_F(FeudsTest, EffortThatIsNotEnoughForAllGoesToTheLast) {
  std::vector<Ref<Role>> people{roles->GetRole("100054"), roles->GetRole("100058")};
  std::ranges::sort(people, std::greater(), &Role::Power);
  // Sorted with the strongest first, and with effort for that one but not for both. AppointFights
  // still leaves one appointment, with the last in the list, who is the weaker.
  player->SetMind(people[0]->Power());
  player->AppointFights(people);
  ASSERT_EQ(player->GetFightAppoints(FightAppoint::AnyRound).size(), 1u);
  EXPECT_TRUE(player->FindFightAppoint(people[1]->tid, FightAppoint::AnyRound));
}

TEST_F(FeudsTest, ABandBringsItsPeople) {
  Start<FightSystem>();
  Strengthen(*player);
  int bands = 0;
  for (auto& row : C::Rows("fight")) {
    if (row->Int("type") != FightKind::Group) continue;
    ++bands;
    Ref<Role> band = roles->GetRole(row->Text("role"));
    // A band is a role whose people are things of type Role. They alone stand in its group, so the
    // group must be exactly as large as this count.
    const size_t people = band->GetThings(ThingType::Role).size();
    EXPECT_TRUE(people >= 2 && people <= 7) << band->DisplayName();
    auto battle = Make<BattleInfo>(BattleInfo::Params{{"type", BattleType::Group}}, std::vector{player, band});
    EXPECT_EQ(BattleSystem::active->StartBattle(nullptr, battle), 0) << band->DisplayName();
    EXPECT_EQ(BattleSystem::active->record->groups[1]->roles.size(), people);
    EXPECT_TRUE(FightSystem::active->HasFighted(band->tid));
  }
  EXPECT_GT(bands, 0);
}

TEST_F(FeudsTest, WhoeverWantsToLeadFightsForItAlone) {
  auto places = Start<PlaceSystem>();
  Ref<Place> school = places->GetPlace("5").Get();
  auto member = school->AddMember(Me, MemberType::Worker);
  member->SetContri(10000);
  player->SetFame(1000);
  player->SetStar(10);
  Strengthen(*player);
  // A companion who would join an ordinary fight. The group of one below shows that the fight for
  // the post leaves him out.
  player->Team() = {"100001"};
  ASSERT_TRUE(member->MustBeatLeader(300));
  member->SeekPost(300);
  EXPECT_TRUE(member->IsLeader());
  EXPECT_EQ(BattleSystem::active->record->groups.begin()->second->roles.size(), 1u);
}

TEST_F(FeudsTest, PlacesGoToWarAndSendPresents) {
  Start<FightSystem>();
  auto places = Start<PlaceSystem>();
  Ref<Place> mine = places->GetPlace("5"), foe = places->GetPlace("7"), small = places->GetPlace("14");
  int wars = 0;
  // Counts only battles between places; other fights of the year raise the same event.
  Common::On(Event::RoleBattle,
             {game.Get(), [&](Args& args) { wars += args[3].To<BattleInfo>()->type == BattleType::Class; }});
  auto year = [&] {
    relations->_UpdateRound();
    // Set after the update, so the first year passes without this hatred and the second begins
    // with it. That is why year is called twice.
    Feeling(foe->PlaceRoleId())->SetFeelValue(-1000);
  };
  year();
  year();
  EXPECT_EQ(wars, 0) << "who leads no place is left alone";

  player->JoinClass(mine.Get(), mine->tid);
  mine->SetMemberPos(mine->GetMember(Me), 300);
  ASSERT_TRUE(player->IsClassLeader());
  Feeling(small->PlaceRoleId())->SetFeelValue(2000);
  const int money = mine->PlaceRole()->Money();
  // A present comes by chance, so up to twenty years may pass. The foe is kept at 0 meanwhile, so
  // that no war comes between.
  for (int i = 0; i < 20 && mine->PlaceRole()->Money() == money; ++i) {
    Feeling(foe->PlaceRoleId())->SetFeelValue(0);
    relations->_UpdateRound();
  }
  EXPECT_GT(mine->PlaceRole()->Money(), money);
  EXPECT_EQ(wars, 0);
  Ref<Place> stronger = places->GetPlace("10"), weak = places->GetPlace("15");
  // Makes the place hostile and looks for its name in the warning. The hatred stays, which is why
  // two of the three are calmed again below and only foe goes to war.
  auto warns = [&](const Ref<Place>& of) {
    Feeling(of->PlaceRoleId())->SetFeelValue(-1000);
    return relations->WarWarning().find(of->DisplayName()) != std::string::npos;
  };
  EXPECT_FALSE(warns(weak));
  EXPECT_TRUE(warns(foe));
  EXPECT_TRUE(warns(stronger));
  for (auto& place : {weak, stronger}) Feeling(place->PlaceRoleId())->SetFeelValue(0);
  relations->_UpdateRound();
  EXPECT_EQ(wars, 1);
}

TEST_F(FeudsTest, WhoeverLosesAHomeFindsARoofElsewhere) {
  Start<FightSystem>();
  auto places = Start<PlaceSystem>();
  const std::string small = "15", strong = "10";
  Ref<Place> mine = places->GetPlace(small);
  player->JoinClass(mine.Get(), small);
  game->SetPlace(small);
  // Taken while the place still stands, so that the same person can be asked for a home before and
  // after its fall.
  Ref<JsonObject> colleague = mine->GetMembers()[0]->Role()->ConfigRow();
  EXPECT_EQ(RoleSystem::HomeName(colleague), mine->DisplayName());
  places->GetPlace(strong)->FightPlace(small, true);
  ASSERT_TRUE(places->PlaceDie(small));
  EXPECT_EQ(player->ClassId(), "");
  // The player ends up neither in the fallen place nor with the one that took it.
  EXPECT_NE(game->PlaceId(), small);
  EXPECT_NE(game->PlaceId(), strong);
  EXPECT_NE(RoleSystem::HomeName(colleague), mine->DisplayName());

  Feeling(mine->PlaceRoleId())->SetFeelValue(Role::FeelMax());  // and welcome there, if there were anybody
  player->ApplyToClass(small);
  EXPECT_EQ(player->ClassId(), "");
}
