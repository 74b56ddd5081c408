/*
 * Lays states on two roles and checks what they do over years or battle seconds, what they take
 * back at their end and how they word themselves. A state first acts when it gets its owner, and
 * later through UpdateRound or AddBattleTime. Events do the rest: one ends a state, another lets a
 * state turn away things that are about to be added. The expected numbers all come from the small
 * tables in SetUp.
 */
#include "Game/Entity/State/BattleState.h"
#include "Game/Entity/State/Poison.h"

#include "Game/Entity/ThingFactory.h"
#include "Game/System/Relation/RoleFeel.h"
#include "tests/Game/Country.h"

namespace {
struct RoleStateTest : CountryTest {
  void SetUp() override {
    // In the state rows param0 picks the kind: 0 is a poison, 2 a change that lasts some years, 3
    // turns things away, 5 works in battle and 6 is a bond between things and a role. An effect
    // reads "key;amount", and a further ";1" makes the amount a percentage.
    Tables(R"({
      "global": {"3": {"value": 1000}, "31": {"value": 0}, "32": {"value": 0}, "63": {"value": ""}, "65": {"value": 0},
                 "71": {"value": 1}, "273": {"value": 0}, "274": {"value": 0.5}, "401": {"name": "atk", "value": 1}},
      "lang": {"2083": {"10": "Condition"}, "2082": {"10": "{0} gnaws {1} {2}"}, "2085": {"10": "{0} {1}"},
               "3012": {"10": "{0} {1} {2}"}, "90015": {"10": "you"}, "3022": {"10": "{0} left {1} {2}"}, "2073": {"10": "health"},
               "3377": {"10": "attack"}, "3378": {"10": "defence"}, "3087": {"10": "{0} {1} {2}{3}"}, "3088": {"10": "!"},
               "4087": {"10": "no end"}, "4088": {"10": " ..."}, "4108": {"10": "years {0}"}, "4107": {"10": "yearly {0}"},
               "3985": {"10": "now {0}"}, "3984": {"10": "every {0}: {1}"}, "3986": {"10": "stuck"}, "3989": {"10": "{0} s"},
               "4086": {"10": "{0}, no {1}, {2}"}, "4264": {"10": "Fate"}, "4265": {"10": "With {0}. "},
               "4266": {"10": "Beside {0}. "}, "4267": {"10": "More {0}{1}"}},
      "thing": {
        "2001": {"id": 2001, "type": 2, "name": "Nail"}, "2002": {"id": 2002, "type": 2, "name": "Pot"},
        "2003": {"id": 2003, "type": 2, "name": "Hat"},
        "3001": {"id": 3001, "param0": 1, "param1": "16001=-1;6001=-1"}, "3002": {"id": 3002, "param0": 1, "param1": "16001=-1"},
        "5001": {"id": 5001, "type": 5}, "5002": {"id": 5002, "type": 5},
        "6001": {"id": 6001, "name": "Bite", "param0": 0, "param1": "hp;-10;1", "param2": "0", "param3": "0", "param4": 3,
                 "param5": 1, "param6": "0"},
        "6002": {"id": 6002, "name": "Fire", "param0": 2, "param1": "0", "param4": 2, "param5": 0, "param6": "hp;50 atk;10;1"},
        "6007": {"id": 6007, "name": "Spark", "param0": 2, "param1": "0", "param4": 1, "param6": "atk;9"},
        "6003": {"id": 6003, "name": "Stun", "param0": 5, "param1": 300, "param2": "3;1", "param3": "atk;1", "param5": 1,
                 "param6": "0"},
        "6004": {"id": 6004, "name": "Guard", "param0": 3, "param1": 0, "param2": "2001", "param3": 5, "param4": 0},
        "6005": {"id": 6005, "name": "Fate", "param0": 6, "param1": "2001;2002;2003", "param2": "100001",
                 "param3": "def_p;2.5"},
        "6006": {"id": 6006, "name": "Calm", "param0": 5, "param1": 603, "param2": "0;0", "param3": "250", "param6": "1"}
      },
      "role": {
        "99998": {"id": 99998, "place": 0, "name": "Ann", "atk": 200, "age": 20, "life": 90},
        "100001": {"id": 100001, "place": 1, "name": "Wu", "atk": 100, "age": 30, "life": 90}
      }
    })");
    Begin();
    player = roles->GetRole("99998");
  }
  template <class T = RoleState>
  Ref<T> Lay(const std::string& id, Role* role) {
    // The state gets its owner but is not put among the role's things, so a test has to drive its
    // time and its end by hand. AddThing is the way to have the yearly update of all roles reach
    // it.
    auto state = As<T>(ThingFactory::Create(id));
    state->SetOwner(role);
    return state;
  }
  Ref<Role> player;
};
}  // namespace

TEST_F(RoleStateTest, PoisonHasItsYears) {
  Ref<Role> role = roles->GetRole("100001");
  auto bite = Lay<Poison>("6001", role.Get());
  EXPECT_TRUE(Poison::IsPoisonId("6001"));
  EXPECT_FALSE(Poison::IsPoisonId("6002") || Poison::IsPoisonId("5001"));
  // 3002 cures 16001, which merely ends in the same digits, so ids have to be compared whole.
  EXPECT_EQ(bite->CureItems(), Ids{"3001"});
  EXPECT_EQ(role->Hp(), 90);
  // The first bite came with the owner and took 10 of 100; this second year takes 10 more.
  bite->UpdateRound();
  EXPECT_EQ(role->Hp(), 80);

  auto again = As<RoleState>(ThingFactory::Create("6001"));
  // Load has to come before SetOwner: the loaded state knows that it has bitten, where a new one
  // would bite as soon as it has an owner.
  again->Load(bite->Save(nullptr), nullptr);
  again->SetOwner(role.Get());
  EXPECT_EQ(role->Hp(), 80);  // loading is no new bite
  int ended = 0;
  Common::On("role_state_die", {role.Get(), [&] { ++ended; }});
  // The third year is the last of the three. It leaves no health at all, not the 70 that one more
  // bite of 10 would leave.
  again->UpdateRound();
  EXPECT_EQ(role->Hp(), 0);
  EXPECT_EQ(ended, 1);
}

TEST_F(RoleStateTest, WhatItChangedIsUndone) {
  player->SetHp(100);
  auto fire = Lay("6002", player.Get());
  EXPECT_EQ(player->Hp(), 150);
  EXPECT_EQ(player->Atk(), 220);
  // The record keeps the reverse of what was added: 10 percent of 200 is 20, hence -20. The 50
  // health is not noted, so it stays after the end.
  EXPECT_EQ(Json::ParseObject(fire->Save(nullptr))->Text("param3"), "atk;-20");
  fire->OnDispose();
  // A second disposal must not take the 20 away again, which would leave 180.
  fire->OnDispose();
  EXPECT_EQ(player->Hp(), 150);
  EXPECT_EQ(player->Atk(), 200);
}

TEST_F(RoleStateTest, StaysUntilItsTimeIsOver) {
  player->AddThing("6002", 1);
  EXPECT_EQ(player->Atk(), 220);
  // The year in which the state is laid counts as its first, so one update ends a state of two
  // years, and one of a single year ends while it is being added.
  roles->_UpdateRound();
  EXPECT_EQ(player->Atk(), 200);
  EXPECT_FALSE(player->GetThing("6002"));
  // One that is over at once leaves nothing behind.
  player->AddThing("6007", 1);
  EXPECT_EQ(player->Atk(), 200);
  EXPECT_FALSE(player->GetThing("6007"));
}

TEST_F(RoleStateTest, BattleTimeTicks) {
  auto stun = Lay<BattleState>("6003", player.Get());
  EXPECT_EQ(stun->KindCode(), 32810);
  EXPECT_FALSE(stun->AllowsAction());
  std::string ticks;
  // Seven steps of 0.4 s make 2.8 s. Attack rises at the start and after each full second: 0.4 and
  // 0.8 read 1, 1.2 and 1.6 read 2, and 2.0 to 2.8 read 3. The eighth step passes the 3 s, returns
  // true and takes all three points back.
  for (int i = 0; i < 7; ++i) {
    EXPECT_FALSE(stun->AddBattleTime(0.4f));
    ticks += std::to_string(player->Atk() - 200);
  }
  EXPECT_EQ(ticks, "1122333");
  EXPECT_TRUE(stun->AddBattleTime(0.4f));
  EXPECT_EQ(player->Atk(), 200);

  auto calm = Lay<BattleState>("6006", player.Get());
  EXPECT_TRUE(calm->AllowsAction());
  EXPECT_EQ(player->damageRatio, 2.5f);
  EXPECT_TRUE(player->mustHit);
  // This state has no time of its own, so even 1000 s do not end it. It waits for a must_hit that
  // names its owner, and one for somebody else leaves it alone.
  EXPECT_FALSE(calm->AddBattleTime(1000));
  Common::Emit("must_hit", {roles->GetRole("100001")});
  EXPECT_TRUE(player->mustHit);
  Common::Emit("must_hit", {player});
  EXPECT_EQ(player->damageRatio, 1);
}

TEST_F(RoleStateTest, ThingsAreRefused) {
  auto guard = Lay("6004", player.Get());
  ThingFactory::Create("6004");  // only to be looked at
  struct Case {
    const char* role;
    const char* thing;
    int count;
    bool refused;
    int instead;
  };
  // The guard turns away up to 5 Nails at each adding: 3 are refused whole, and of 8 there remain
  // 8 - 5 = 3. The 3 refused earlier do not use up the 5. Another thing or another role passes
  // untouched.
  for (auto& c : {Case{"99998", "2001", 3, true, -1},
                  {"99998", "2002", 3, false, -1},
                  {"100001", "2001", 3, false, -1},
                  {"99998", "2001", 8, false, 3}}) {
    auto role = roles->GetRole(c.role);
    Common::Emit("role_add_thing", {role, c.thing, c.count});
    // Reading also resets both answers, so that no case inherits the one before.
    EXPECT_EQ(std::exchange(role->addCancelled, false), c.refused) << c.count;
    EXPECT_EQ(std::exchange(role->addCountOverride, -1), c.instead) << c.count;
  }
}

TEST_F(RoleStateTest, SaysWhatItDoes) {
  for (auto [id, text] : {std::pair{"6001", "years 3,yearly health -10%"},
                          {"6002", "years 2,now health +50,attack +10%"},
                          {"6004", "no end, no Nail ..., 5"}})
    EXPECT_EQ(ThingFactory::Create(id)->Desc(), text) << id;
  EXPECT_EQ(ThingFactory::Create("6003")->GetDesc(), "3 s,stuck,every 1: attack +1");
  auto fate = Lay("6005", player.Get());
  // Shares are held in thousandths, so 2.5 percent becomes 25.
  EXPECT_EQ(fate->GetProp("def_p"), 25);
  EXPECT_FALSE(fate->eq);
  EXPECT_EQ(fate->Desc(), "With Nail,Pot,Hat. Beside Wu. More defence");
  // The short form names two things and puts dots for the third, where Desc lists all three.
  EXPECT_EQ(fate->GetDesc(), "With Nail,Pot .... Beside Wu. More defence");
}
