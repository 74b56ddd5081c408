/*
 * Tests one role by itself: its start from a row, its record, the limits of its setters, how its
 * power and health are worked out, what a year or a rest restores, and when a life ends. The
 * fixture gathers the events of all roles in one string, and a test empties it with Heard before
 * the step it wants to watch. Power is worked out when asked for, so many tests call Power first,
 * to keep a late event from mixing with those they expect. Flags for battle and life are shared by
 * all roles and have to be put back after use.
 */
#include "Game/Entity/Role/Role.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Role/RolePass.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Life/GameBase.h"
#include "Game/System/Battle/BattleSystem.h"
#include "tests/Game/Tables.h"

namespace {
// Making one sets it as the active battle system, and Rage switches the shared battle flag without
// any fight being run.
struct Battle : BattleSystem {
  Battle() { active = this; }
  static void Rage(bool on) { duringBattle = on; }
};

// One point of any property weighs one point of power; health is five for a point of breath and one for one of power.
struct RoleTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "lang": {"2026": {"10": "up"}, "3181": {"10": "mind"}, "3603": {"10": "{0} {1}"}, "23061": {"10": "{0} {1}"}, "21118": {"10": "{1}"}, "4443": {"10": "{0} {1}, the end"}, "23062": {"10": "{0} {1}, the end"},
               "4494": {"10": "{0} kills"}, "4495": {"10": "worn out"}},
      "global": {
        "31": {"value": 0.2}, "32": {"value": 1}, "63": {"value": ""}, "64": {"value": 0.5}, "65": {"value": 5},
        "66": {"value": 0.1}, "71": {"value": 1}, "96": {"value": 5}, "97": {"value": 5120}, "138": {"value": 1},
        "273": {"value": 0.01},
        "401": {"name": "atk", "value": 1}, "402": {"name": "def", "value": 1}, "403": {"name": "hit", "value": 1},
        "404": {"name": "evd", "value": 1}, "405": {"name": "blk", "value": 1}, "406": {"name": "crit", "value": 1},
        "407": {"name": "critdef", "value": 1}, "410": {"name": "fp", "value": 1}
      },
      "role_star": {"0": {"max_lv": 2, "max_skill_star": 3, "power": 300}, "1": {"max_lv": 5}},
      "role_pass": {"1": {"id": 1, "max_level": 5, "prop": "def", "prop_value": 5}},
      "thing": {
        "2001": {"id": 2001, "param0": 0, "atk": 30}, "2002": {"id": 2002, "unique": 1},
        "6001": {"id": 6001, "param0": 0, "param1": "hp;-60"}, "6002": {"id": 6002, "param0": 0, "param1": "hp;-10;1"},
        "6003": {"id": 6003, "name": "Moth dust", "param0": 0, "param1": "hp;-1", "param4": 2}, "6004": {"id": 6004, "param0": 2, "param1": "hp;-60"},
        "5001": {"id": 5001, "type": 5}, "5002": {"id": 5002, "type": 5}, "5003": {"id": 5003, "type": 5}
      },
      "role": {
        "100001": {"id": 100001, "name": "Wu Shan", "place": 3, "sex": 1, "age": 30, "life": 70, "good": -3, "level": 1,
                   "star": 0, "fpmax": 10, "atk": 100, "def": 50, "seat": "0;100002;;100003"}
      }
    })");
    // The role was built with the fixture, before there were tables, so Init has to wait until
    // here. The listeners come after it and do not hear the start.
    role->Init();
    for (auto* name :
         {"role_set_hp", "role_set_hpmax", "role_set_sp", "role_set_fp", "role_set_lv", "role_set_star", "role_set_age",
          "role_set_good", "role_set_power", "role_set_prop_ratio", "role_set_appoint", "role_set_action"})
      Common::On(name, {heard.Get(), [this, name] { events += std::string(name).substr(9) + " "; }});
  }
  void TearDown() override {
    // The flag is static and one test leaves it on, so it is cleared here before the next test
    // runs.
    Battle::Rage(false);
    TablesTest::TearDown();
  }
  // Gives a role its id but does not call Init, so a caller can load a record into it instead.
  static Ref<Role> New() {
    auto role = Make<Role>();
    role->tid = role->id = "100001";
    return role;
  }
  // Hands over what was heard and starts again from nothing.
  std::string Heard() { return std::exchange(events, ""); }

  Ref<Object> heard = Make<Object>();
  std::string events;
  int veto = -1;  // the answer to "role_add_thing": no answer, nothing, or another count
  Ref<Role> role = New();
};
}  // namespace

TEST_F(RoleTest, BeginsAsItsRowSays) {
  // The row gives 100 atk, 50 def and 10 breath, which makes 160. Health is that 160 and 5 * 10
  // for breath, 210, and spirit starts just as full.
  EXPECT_EQ(role->Power(), 160);
  EXPECT_EQ(role->HpMax(), 210);
  EXPECT_EQ(role->Hp() + role->Sp(), 420);
  EXPECT_EQ(role->Fp(), 10);
  EXPECT_EQ(role->FpAdd(), 1);
  EXPECT_EQ(role->Sex(), RoleSex::Female);
  EXPECT_EQ(role->TitledName(), "Wu Shan");
  // What still equals the row is not written, so a role nobody touched needs no saving.
  EXPECT_EQ(role->Save(nullptr).find("\"age\""), std::string::npos);
  EXPECT_FALSE(role->NeedSave());
  EXPECT_EQ(Heard(), "");
  // -4, -3, -2 and 0 each mean a kind of their own; other places, below or above them, give an
  // ordinary role.
  for (auto [place, kind] : {std::pair{-4, RoleKind::Pet},
                             {-3, RoleKind::Groups},
                             {-2, RoleKind::Team},
                             {-1, RoleKind::Role},
                             {0, RoleKind::Class},
                             {12, RoleKind::Role}})
    EXPECT_EQ(Role::KindOfRow(Make<JsonObject>({{"place", place}})), kind) << place;
}

TEST_F(RoleTest, ComesBackFromItsRecord) {
  role->AttachThing(ThingFactory::Create("2001"));
  role->AttachThing(ThingFactory::Create("2002"));
  role->GetThing("2001")->SetCount(3);
  role->SetCustomName("Old Wu");
  role->SetProp("hit", 7);
  role->SetProp("atk", 0);
  role->SetAge(31);
  role->SetLife(90);
  role->SetGood(8);
  role->SetFpMax(50);
  role->SetFp(20);
  role->SetFpp(5);
  role->SetFpn(6);
  role->SetFpType(-1);
  role->SetFpAdd(2);
  role->SetLv(4);
  role->SetStar(1);
  role->SetSex(0);
  role->SetInitPower(55);
  role->SetPropRatio(4);
  // Too large for 32 bits, so the record has to carry it whole.
  role->SetMind(1234567890123);
  role->SetAction("12");
  role->GetPass("1")->SetProgress(1.5f);
  role->Team().push_back("100002");
  // Health and spirit are set last, because a change of the maximum moves them. Spirit may lie
  // below zero, and that has to survive the record too.
  role->SetHp(100);
  role->SetSp(-20);
  EXPECT_TRUE(role->NeedSave());

  std::string record = role->Save(nullptr);
  auto written = Json::ParseObject(record);
  for (std::string key :
       {"prop",    "name",   "age",    "life",   "good",  "initPower", "sp",  "hp",     "hpmax",  "fp",
        "fp_type", "fp_pos", "fp_neg", "fp_add", "level", "star",      "sex", "prop_d", "things", "roundAppointValue",
        "team",    "seat",   "pass",   "pr",     "act"})
    EXPECT_TRUE(written->Has(key)) << key;
  auto again = New();
  // Calls the base class by name and so passes over what Role does in its own Init; Load is to
  // supply the state.
  again->BaseObject::Init();
  Heard();
  again->Load(record, nullptr);
  // Loading is silent: listeners must not take restored values for changes.
  EXPECT_EQ(Heard(), "");
  EXPECT_EQ(again->Save(nullptr), record);
  EXPECT_EQ(again->Power(), role->Power());
  EXPECT_EQ(again->HpMax(), role->HpMax());
  EXPECT_EQ(again->TitledName(), "Old Wu+2");
  // A clone writes the very same record, so it has to bring along everything that the record
  // holds.
  EXPECT_EQ(role->Clone()->Save(nullptr), record);
}

TEST_F(RoleTest, SettersKeepTheirBoundsAndTellOthers) {
  struct Case {
    const char* what;
    void (*change)(Role&);
    const char* reads;
    int value;
    const char* events;
  };
  // Each row makes its change on a new role with 210 health and 10 breath. Health stays within 0
  // and its maximum and pulls spirit down with it; a value that does not change raises no event.
  // Ten more breath bring 50 health, hence 260. Fame is good without its sign: setting 5 on a good
  // of -3 gives -5, and on 0 gives 5. The lowest integer has no positive counterpart, so its fame
  // stops at kMaxInt.
  for (auto& c : std::initializer_list<Case>{
           {"hp falls and sp with it", [](Role& r) { r.SetHp(50); }, "sp", 50, "hp sp "},
           {"hp has a bottom", [](Role& r) { r.SetHp(-5); }, "hp", 0, "hp sp "},
           {"and a top", [](Role& r) { r.SetHp(kMaxInt); }, "hp", 210, ""},
           {"sp has none below", [](Role& r) { r.SetSp(-5); }, "sp", -5, "sp "},
           {"a higher maximum heals", [](Role& r) { r.SetHpMax(310); }, "hp", 310, "hpmax hp sp "},
           {"a lower one is nothing", [](Role& r) { r.SetHpMax(10); }, "hpmax", 210, ""},
           {"fp", [](Role& r) { r.SetFp(99); }, "fp", 10, ""},
           {"fp spent", [](Role& r) { r.SetFp(-1); }, "fp", 0, "power fp "},
           {"fpmax", [](Role& r) { r.SetFpMax(20); }, "hp", 260, "fp hpmax hp sp "},
           {"age", [](Role& r) { r.SetAge(-1); }, "age", 0, "age "},
           {"fame of the wicked", [](Role& r) { r.SetFame(5); }, "good", -5, "good "},
           {"fame of nobody", [](Role& r) { r.SetGood(0), r.SetFame(5); }, "good", 5, "good good "},
           {"the worst", [](Role& r) { r.SetGood(kMinInt); }, "fame", kMaxInt, "good "},
           {"level", [](Role& r) { r.SetLv(2), r.SetLv(2); }, "lv", 2, "power lv "},
           {"mind", [](Role& r) { r.SetMind(7); }, "mind", 7, "appoint appoint "},
           {"mind spent to -1", [](Role& r) { r.SetMindValue(9), r.SpendMind(10); }, "mind", 158, "appoint appoint "},
           {"action", [](Role& r) { r.SetAction("0"), r.SetAction("3"), r.SetAction(""); }, "lv", 1, "action action "},
       }) {
    role = New();
    role->Init();
    // Works out the power now and drops what that raised, so the events compared are those of the
    // change alone.
    role->Power();
    Heard();
    c.change(*role);
    EXPECT_EQ(Heard(), c.events) << c.what;
    EXPECT_EQ(role->GetPropValue(std::string(c.reads)), c.value) << c.what;
  }
}

TEST_F(RoleTest, OnlyThePlayersLifeEnds) {
  // Collects the reasons for an end, so a test sees both why a life ended and how often.
  struct Life : GameBase {
    void OnGameOver(const std::string& reason) override { ends += reason + " "; }
    std::string ends;
  };
  auto life = Make<Life>();
  life->Started = true;
  GameBase::active = life;
  struct Case {
    const char* what;
    bool player, battle;
    void (*change)(Role&);
    const char* end;
  };
  // Life ends when age reaches its length, not one year later: 69 of 70 goes on and 70 ends it,
  // and so does shortening the life to the present age of 30. In a battle no health does not end
  // it, and for others neither health nor age does.
  for (auto& c : std::initializer_list<Case>{
           {"no health", true, false, [](Role& r) { r.SetHp(0); }, "hp "},
           {"in a battle", true, true, [](Role& r) { r.SetHp(0); }, ""},
           {"somebody else", false, false, [](Role& r) { r.SetHp(0), r.SetAge(99), r.SetLife(3); }, ""},
           {"old", true, false, [](Role& r) { r.SetAge(69), r.SetAge(70); }, "age "},
           {"a short life", true, false, [](Role& r) { r.SetLife(31), r.SetLife(30); }, "age "},
       }) {
    role = New();
    role->Init();
    role->IsPlayer = c.player;
    Battle::Rage(c.battle);
    c.change(*role);
    Battle::Rage(false);
    EXPECT_EQ(std::exchange(life->ends, ""), c.end) << c.what;
  }
  // The pointer is shared by all tests, so this life must not stay behind as the active one.
  GameBase::active = nullptr;
}

TEST_F(RoleTest, InABattleStatesMayHoldOnToSpirit) {
  auto battle = Make<Battle>();
  Battle::Rage(true);
  auto other = New();
  other->Init();
  Common::On("role_set_sp_before", {heard.Get(), [&](Args& args) {
                                      // Setting the other's spirit raises this same event, so
                                      // without this return the listener would call itself without
                                      // end.
                                      if (args[0].ToObject() != role.Get()) return;
                                      other->SetSp(1);  // asks in its turn
                                      auto record = args[1].To<JsonObject>();
                                      if (record->Int("v") < 100) record->Set("v", 100);
                                    }});
  role->SetSp(150);
  EXPECT_EQ(role->Sp(), 150);
  // Asked to fall to 50, the role keeps the 150 it had.
  role->SetSp(50);
  EXPECT_EQ(role->Sp(), 150);
  EXPECT_EQ(other->Sp(), 1);
  // Both events belong to the first call: the other falls to 1 and the role to 150. The second
  // call changes neither of them.
  EXPECT_EQ(Heard(), "sp sp ");
}

TEST_F(RoleTest, AddsAmountsAndShares) {
  constexpr auto thing = PropSource::Thing, event = PropSource::Event;
  struct Case {
    PropSource source;
    const char* key;
    int64_t amount;
    bool percent;
    int64_t applied;
    int value;
    bool power;
  };
  // A thing's share is taken of the maximum, 10 percent of 210 = 21, an event's share of what is
  // there, 10 percent of 100 = 10. A huge amount is reported back in full, though health stops at
  // 210. For def the boost does not count: 40 and a quarter of it read 50, yet half of it is 20.
  for (auto& c : std::initializer_list<Case>{{thing, "hp", 10, true, 21, 121, false},  // of what it could have
                                             {event, "hp", 10, true, 10, 110, false},  // of what it has
                                             {thing, "sp", 10, true, 21, 71, false},
                                             {thing, "hp", 99999999999, false, 99999999999, 210, false},
                                             {thing, "atk", 5, false, 5, 105, true},
                                             {thing, "atk", 0, false, 0, 100, false},
                                             {thing, "def", 50, true, 20, 60, true},  // 50 of which 10 are a boost
                                             {thing, "sex", 0, false, 0, 0, false},
                                             {thing, "luck", 4, false, 4, 4, false}}) {
    role = New();
    role->Init();
    role->SetHp(100);
    role->SetSp(50);
    if (c.key == std::string("def")) role->SetProp("def", 40), role->SetProp("def_p", 250);
    role->Power();
    Heard();
    EXPECT_EQ(role->AddProp(c.source, 0, c.key, c.amount, c.percent), c.applied) << c.key;
    if (c.key != std::string("def")) EXPECT_EQ(role->GetPropValue(std::string(c.key)), c.value) << c.key;
    EXPECT_EQ(Heard().find("power") != std::string::npos, c.power) << c.key;
  }

  // Power is spread over what it weighs: seven properties and breath.
  role = New();
  role->Init();
  // 800 over eight equal weights is 100 each: atk goes from 100 to 200, hit from 0 to 100 and
  // breath from 10 to 110. Asp and Iq have no weight in these tables and get nothing.
  EXPECT_EQ(role->AddProp(thing, 0, "power", 800, false), 800);
  EXPECT_EQ(role->Atk(), 200);
  EXPECT_EQ(role->Hit(), 100);
  EXPECT_EQ(role->Fp(), 110);
  EXPECT_EQ(role->Asp() + role->Iq(), 0);
}

TEST_F(RoleTest, EffectiveValuesCountEverything) {
  EXPECT_EQ(role->Def(), 50);
  // At level 5 this pass adds its 5 to def.
  role->GetPass("1")->SetLevel(5);
  EXPECT_EQ(role->Def(), 55);
  role->AttachThing(ThingFactory::Create("2001"));
  // Owning the thing is not enough; its 30 atk count once it is equipped.
  EXPECT_EQ(role->Atk(), 100);
  role->GetThing("2001")->SetEquipped(true);
  EXPECT_EQ(role->Atk(), 130);
  // 130 atk, 55 def and 10 breath.
  EXPECT_EQ(role->Power(), 195);
  // 500 thousandths are half as much again: 130 becomes 195. The deviation comes on top, 195 - 39
  // = 156, and AtkPercent gives it as a share of 195, which is -20.
  role->SetProp("atk_p", 500);
  role->SetPropDeviation("atk", -39);
  EXPECT_EQ(role->PropValue("atk"), 195);
  EXPECT_EQ(role->Atk(), 156);
  EXPECT_EQ(role->AtkPercent(), -20);
  // 150 of 195 would be about 77 percent, but the share stops at 20.
  role->SetPropDeviation("atk", 150);
  EXPECT_EQ(role->AtkPercent(), 20);
  role->SetProp("atk", 0);
  role->GetThing("2001")->SetEquipped(false);
  // With no atk left there is nothing to take a share of, and the answer is 0.
  EXPECT_EQ(role->AtkPercent(), 0);

  role->SetProp("hit", -1000000);
  role->SetPowerDirty(true);
  // Power does not fall below 1, however bad the properties are.
  EXPECT_EQ(role->Power(), 1);
  // Two of the largest integers would overflow a 32-bit sum; the power has to stay large and
  // positive, and health stops at its own cap.
  role->SetProp("hit", kMaxInt);
  role->SetProp("evd", kMaxInt);
  role->SetPowerDirty(true);
  EXPECT_GT(role->Power(), 1900000000);
  EXPECT_EQ(role->HpMax(), Role::HpMaxCap);
}

TEST_F(RoleTest, AYearMakesOthersWholeAndThePlayerBetter) {
  role->SetHp(3);
  role->SetSp(-9);
  role->SetFp(0);
  // Somebody who is not the player is made whole each year, whatever was left.
  role->PreRoundUpdate();
  EXPECT_EQ(role->Hp() + role->Sp(), 420);
  EXPECT_EQ(role->Fp(), 10);

  role->IsPlayer = true;
  struct Case {
    int def, breath, regen, hp, sp, fp;
  };
  // The player regains by degrees. Without def or breath, spirit goes from 50 to 60, a tenth of
  // the 100 health; with much def, health first rises to 300 and spirit then gains 30. A regen of
  // 100 thousandths on 500000 breath gives 50000.
  for (auto& c : {Case{0, 0, 0, 100, 60, 0}, Case{2000000, 0, 0, 300, 80, 0}, Case{0, 500000, 100, 100, 70, 50000}}) {
    role->SetProp("def", c.def);
    role->SetProp("fpmax", c.breath);
    role->SetProp("r_fp", c.regen);
    // A higher maximum heals, so it comes before the health is set, and spirit follows because it
    // cannot exceed health.
    role->SetHpMax(1000);
    role->SetHp(100);
    role->SetSp(50);
    role->SetFp(0);
    role->PreRoundUpdate();
    EXPECT_EQ(role->Hp(), c.hp) << c.def;
    EXPECT_EQ(role->Sp(), c.sp) << c.def;
    EXPECT_EQ(role->Fp(), c.fp) << c.def;
  }

  role->SetHpMax(1000);
  role->SetHp(100);
  // One breath buys five spirit, up to the present health of 100. With 3 breath, 15 are gained and
  // none is left; with 100, the missing 60 cost 12 and leave 88.
  for (auto [sp, fp, spAfter, fpAfter] : {std::tuple{40, 3, 55, 0}, {40, 100, 100, 88}}) {
    role->SetSp(sp);
    role->SetFp(fp);
    role->Relax();
    EXPECT_EQ(role->Sp(), spAfter);
    EXPECT_EQ(role->Fp(), fpAfter);
  }
}

TEST_F(RoleTest, MoneyAndExperienceCanBeRefused) {
  Common::On("role_add_thing", {heard.Get(), [this](Args& args) {
                                  events += args[1].ToStr() + "+" + args[2].ToStr() + " ";
                                  role->addCancelled = veto == 0;
                                  if (veto > 0) role->addCountOverride = veto;
                                }});
  for (auto [answer, money] : {std::pair{-1, 150}, {0, 100}, {30, 130}}) {
    // No veto while the money is put back to 100, so each case starts from the same sum.
    veto = -1;
    role->SetMoney(100);
    veto = answer;
    Heard();
    role->SetMoney(150);
    // Money is announced like a thing, as 5001, and with the difference, not the new sum.
    EXPECT_EQ(Heard(), "5001+50 ");
    EXPECT_EQ(role->Money(), money);
  }
  veto = -1;
  role->SetMoney(50);
  EXPECT_EQ(role->AddProp(PropSource::Thing, 0, "money", -80, false), -80);
  // Money may fall below zero: 50 - 80 = -30.
  EXPECT_EQ(role->Money(), -30);
  role->AddMoney(kMaxInt);
  // The second adding would pass the range of an int and stops at MaxValue instead.
  role->AddMoney(kMaxInt);
  EXPECT_EQ(role->Money(), GameUtil::MaxValue);
}

TEST_F(RoleTest, ExperienceLiftsThePlayerToTheEndOfTheStar) {
  role->SetExp(1000);
  EXPECT_EQ(role->Lv(), 1);  // others keep it
  role->SetExp(0);
  role->IsPlayer = true;
  int need = role->NextLvExp();
  EXPECT_EQ(need, 6);  // 5120 / 2^10, and 3 of 8 more
  role->SetExp(need - 1);
  EXPECT_EQ(role->Lv(), 1);
  // Star 0 allows level 2 at most, so the experience beyond that level is dropped and not kept for
  // the next star.
  role->SetExp(need + 500);
  EXPECT_EQ(role->Lv(), 2);
  EXPECT_EQ(role->Exp(), 0);
  role->SetStar(1);
  role->SetExp(kMaxInt);
  EXPECT_EQ(role->Lv(), 5);
  // At the last level of the star the need reads 1, not 0.
  EXPECT_EQ(role->NextLvExp(), 1);
  role->SetStar(2);
  // The tables have no row for star 2, and both limits then read 0.
  EXPECT_EQ(role->MaxLv() + role->MaxSkillStar(), 0);
}

TEST_F(RoleTest, WarnsOfPoison) {
  struct Case {
    const char* poisons;
    int hp;
    const char* warning;
  };
  // The warning looks one year ahead. A loss of 60 ends 50 health but leaves 1 of 61. 10 percent
  // of 210 is 21, which alone does not end 80, but together with 60 it makes 81 and does. 6003 is
  // named even at 200 health, as its last year is next, and 6004 is no poison and gives no
  // warning.
  for (auto& c : {Case{"6001", 50, "worn out"},
                  {"6001", 61, ""},
                  {"6002", 50, ""},  // 10 percent of 210
                  {"6002;6001", 80, "worn out"},
                  {"6003", 200, "Moth dust kills"},
                  {"6004", 1, ""}}) {
    role = New();
    role->Init();
    role->SetHp(200);
    for (auto& id : Split(c.poisons, ";")) {
      auto state = ThingFactory::Create(id);
      // Set before the state gets its owner, so that attaching it is not taken for its first year.
      As<RoleState>(state)->round = 1;  // it has acted already
      role->AttachThing(state);
    }
    role->SetHp(c.hp);
    EXPECT_EQ(role->PoisonWarning(), c.warning) << c.poisons << " " << c.hp;
  }
}
