/*
 * Checks places against a small country of made-up rows, and then against the real tables. The
 * fixture fills the tables, begins the game and starts the place system. The tests then take
 * places from that system by id, change members, posts, money and people, and compare the outcome
 * with sums that can be worked out from the rows. Roles and places are two systems that lean on
 * each other: a place's members and its purse are roles. So a record of the country is two
 * records, and the roles are loaded first.
 */
#include "Game/Entity/Place/Place.h"

#include "Framework/Common/Data/LangReplace.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/PlacePosConfig.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/System/Place/PlaceSystem.h"
#include "tests/Game/Country.h"

namespace {
// Tests on the small tables. The role 99998 is the player, and belongs to no place until a test
// puts it in one.
struct PlaceTest : CountryTest {
  // Kept apart from SetUp so that a fixture with other tables can begin in the same way. The
  // tables have to be filled before this is called.
  void Found() {
    Begin();
    places = Start<PlaceSystem>();
  }
  void SetUp() override {
    // The numbers the tests reckon with. In mem a member can bring a post code and a contribution,
    // as in 100003-201-7; in item a thing can bring its count and then the post and contribution
    // it takes to buy it, as in 3001-2-200-50. A changed value moves the sums expected below: B's
    // pay of 50 is 500 of atk times the pay_ratio 0.1.
    Tables(R"({
      "global": {"31": {"value": 0}, "32": {"value": 0}, "63": {"value": ""}, "65": {"value": 1}, "71": {"value": 1},
                 "149": {"value": "21;22;23"},
                 "150": {"value": 100}, "188": {"value": 0.02}, "245": {"value": 10}, "256": {"value": 5},
                 "257": {"value": 0},
                 "258": {"value": 60}, "259": {"value": 100}, "260": {"value": 100}, "261": {"value": 100},
                 "273": {"value": 0}, "278": {"value": 100},
                 "401": {"name": "atk", "value": 1}},
      "lang": {"4271": {"10": ""}, "24593": {"10": ""}, "21023": {"10": ""}, "21": {"10": "House;Hand;Steward;Head"}, "22": {"10": "Stair;Sweeper;Carrier;Warden;Elder;Abbot"},
               "23": {"10": "Hut;Hermit"}, "3678": {"10": "Worker"}, "3679": {"10": "Officer"},
               "3680": {"10": "Leader"},
               "3669": {"10": "post"}, "3670": {"10": "contribution"}, "3777": {"10": "lower"},
               "3778": {"10": "needs {0}"}, "3781": {"10": "relatives"}, "3834": {"10": "none"},
               "3829": {"10": "fame"}, "23042": {"10": " [{0}]"}, "4355": {"10": "level {0}"},
               "3055": {"10": "money"}, "47005": {"10": "mind"}, "4680": {"10": "work"}, "4703": {"10": "{0}{1}{2}"},
               "4704": {"10": "{0}{1}{2}"}, "4705": {"10": "{0}{1}{2}"}, "4030": {"10": "{0}{1}"},
               "4340": {"10": "{0}"}, "4029": {"10": "{0}{1}"}, "4023": {"10": "{0}{1}"},
               "4302": {"10": ""}, "4701": {"10": " mind {0}"},
               "4702": {"10": " money {0}"}, "3990": {
    "10" : "{0}%"
  }
  }
  , "place_task_time" : {"1" : {"bonus_contri" : 20, "bonus_thing" : "3001-3"}},
                        "place_action"
      : {
        "0" : {"rate" : 1, "mind_max" : 100, "mind" : "0.5;0.5"},
        "1" : {"rate" : 0.25, "mind_max" : 0.5, "money_sub" : 30, "fame_sub" : "2;2", "money" : "0.2;0.4"},
        "2" : {"rate" : 0, "mind_max" : 1000, "money_sub" : 0.5, "mind" : "1;1", "star" : 3},
        "3" : {"rate" : 1, "mind_max" : 1000, "money_sub" : 30, "fame_sub" : "2;3", "money" : "0.2;0.2"}
      },
        "thing" : {
          "5001" : {"id" : 5001, "type" : 5},
          "5002" : {"id" : 5002, "type" : 5},
          "3001" : {"id" : 3001, "type" : 3, "level" : 3, "price" : 600},
          "3002" : {"id" : 3002, "type" : 3, "level" : 1, "price" : 0}
        },
                  "place_pos" : {
                    "1" : {"money" : 60},
                    "2" : {"contri" : 5, "money" : 250, "can" : "x;p"},
                    "3" : {"contri" : 20, "power" : 700, "fame" : 3, "money" : 900, "can" : "p;m"},
                    "15" : {"money" : 120}
                  },
                                "place_pos_mgr"
      : {"1" : {"pay_ratio" : 0.1, "prestige" : 8}, "2" : {"pay_ratio" : 0.2, "people" : 10, "prestige" : 50}},
        "place_level" : {
          "a" : {"prestige_limit" : 0, "contri" : 12},
          "b" : {"prestige_limit" : 60, "contri" : 30},
          "c" : {"prestige_limit" : 150}
        },
                        "place"
      : {
        "1" : {
          "id" : "1",
          "name" : "Town",
          "type" : 1,
          "good" : 1,
          "type_ref" : 1,
          "role" : "99201",
          "people" : 40,
          "mem" : "100001;100002;100003-201-7",
          "pos" : "1;2;3",
          "item" : "5001-500;3001-2-200-50",
          "level" : "7",
          "forbid" : "9",
          "enter_thing" : "3002"
        },
        "2" : {"id" : "2", "name" : "Ferry", "type" : 0, "type_ref" : 2, "people" : 3, "mem" : "100004-300"},
        "3" : {"id" : "3", "name" : "Sea", "type" : -1}
      },
        "role" : {
    "99201" : {"id" : 99201, "place" : 0, "atk" : 10},
              "99995" : {"id" : 99995, "place" : 0, "atk" : 10},
                        "99998" : {"id" : 99998, "place" : 0, "name" : "You", "atk" : 1000, "age" : 20},
                                  "100001" : {"id" : 100001, "place" : 1, "name" : "A", "atk" : 300, "age" : 30},
                                             "100002"
        : {"id" : 100002, "place" : 1, "name" : "B", "atk" : 500, "age" : 30},
          "100003" : {"id" : 100003, "place" : 1, "name" : "C", "atk" : 900, "good" : 20, "age" : 30},
                     "100004" : {
      "id" : 100004, "place" : 2, "name" : "D", "atk" : 100, "age" : 30
    }
  }
  })");
    Found();
    Common::SetLanguage(Language::English);
  }
  // Keeps the order of the list, so a comparison with this text checks the sorting as well as the
  // posts.
  std::string Members(Place* place) {
    std::string list;
    for (auto& member : place->GetMembers()) list += member->tid + "-" + std::to_string(member->PosCode()) + " ";
    return list;
  }

  Ref<PlaceSystem> places;
};

// All that a place is, as a record and in numbers.
std::string Whole(Place* place) {
  // The record alone wouldn't show a number that is worked out differently after loading, so the
  // computed ones are put beside it.
  std::string whole = place->Save(nullptr) + place->DisplayName();
  for (int64_t n : {int64_t{place->People()}, place->TotalPower(), int64_t{place->Good()}, int64_t{place->Prestige()}})
    whole += " " + std::to_string(n);
  // Money and things of a place are held by its role, so that record belongs to the whole.
  return whole + place->PlaceRole()->Save(nullptr);
}
}  // namespace

TEST_F(PlaceTest, BeginsAsItsRowSays) {
  // Sea has a row too, but its type is -1, and it isn't among the places.
  EXPECT_EQ(places->PlaceIds(), (Ids{"1", "2"}));
  EXPECT_FALSE(places->GetPlace("") || places->GetPlace("499") || places->GetPlace("77"));
  EXPECT_TRUE(Place::IsClass("1"));
  // Only type 1 makes a class: Ferry has type 0, Sea has -1, and the other ids have no row. None
  // of them may fail the call.
  for (auto* id : {"2", "3", "0", "-1", ""}) EXPECT_FALSE(Place::IsClass(id)) << id;
  // An id without a row adds an empty name, which leaves Ferry alone.
  EXPECT_EQ(Place::GetPlaceName("2") + Place::GetPlaceName("77"), "Ferry");

  auto town = places->GetPlace("1");
  EXPECT_EQ(places->GetPlace("1"), town);
  // The first in mem leads with 300 though no code is written there, the next without a code
  // begins at 100, and 100003 has the 201 from its entry.
  EXPECT_EQ(Members(town), "100001-300 100002-100 100003-201 ");
  EXPECT_EQ(town->GetMember("100003")->Contri(), 7);
  EXPECT_EQ(town->GetMember("100002")->Pay(), 50);
  EXPECT_EQ(town->goodType, GoodType::Bad);
  EXPECT_EQ(town->PlaceRoleId(), "99201");
  EXPECT_EQ(town->People(), 40);
  // The entry 5001-500 becomes money in the purse and not a thing in the bag, while 3001 is
  // counted as a thing.
  EXPECT_EQ(town->PlaceRole()->Money(), 500);
  EXPECT_EQ(town->PlaceRole()->CountOf("3001"), 2);
  EXPECT_EQ(places->GetPlace(town->PlaceRole()), town);
  EXPECT_EQ(places->GetPlaceByRid("99201"), town);
  town->SpendMoney(800);
  // Spending 800 of 500 stops at nothing and leaves no debt.
  EXPECT_EQ(town->PlaceRole()->Money(), 0);

  auto ferry = places->GetPlace("2");
  EXPECT_EQ(Members(ferry), "100004-300 ");
  // Ferry's row names no role, so one is made up for it.
  EXPECT_TRUE(RoleSystem::IsRoleRandom(ferry->PlaceRoleId()));
  EXPECT_EQ(ferry->People(), 3);
}

TEST_F(PlaceTest, Posts) {
  auto town = places->GetPlace("1");
  // Town's type_ref 1 picks the second of the rows 21;22;23, counted from 0. Row 22 has six words,
  // of which the first is no post, so five posts are left.
  ASSERT_EQ(town->posMax, 5);
  // Lowest and highest post have the fixed codes 100 and 300, and those between count up from 200.
  // With five posts the index 3 is therefore 202, and 300 is index 4.
  for (auto [code, index, name] :
       {std::tuple{100, 0, "Sweeper"}, {200, 1, "Carrier"}, {202, 3, "Elder"}, {300, 4, "Abbot"}}) {
    EXPECT_EQ(town->GetPosIndex(code), index);
    EXPECT_EQ(town->PosCodeOfIndex(index), code);
    EXPECT_EQ(town->GetPosName(code), name);
  }
  EXPECT_EQ(town->GetPosNames().size(), 5u);
  EXPECT_EQ(town->GetPos(300)->money, 900);  // the last row is that of all higher posts
  // Without a row of names the general words for worker, officer and leader serve, and a second
  // step of officers gets +1.
  town->SetRef(-1);
  EXPECT_EQ(town->GetPosName(200) + " " + town->GetPosName(201), "Officer Officer+1");
  // A name given to a post goes before both the row and the general words.
  town->posNames[200] = "Cook";
  EXPECT_EQ(town->GetPosName(200), "Cook");

  town->SortMembers();
  // Highest post first: 300, 201, 100.
  EXPECT_EQ(Members(town), "100001-300 100003-201 100002-100 ");
  auto second = town->GetMember("100003");
  using Result = Place::PromoteResult;
  // The member has 201, so 200 would be a step down. That is told apart from a post whose
  // conditions aren't met.
  EXPECT_EQ(town->CheckPromote(second, 200), Result::PosLower);
  // The top row asks for 20 of contribution and the member has 7.
  EXPECT_EQ(town->CheckPromote(second, 300), Result::Condition);
  second->SetContri(25);
  EXPECT_TRUE(town->Promote(second, 300, true));
  // There is one leader at a time. The old one steps down to 202, the highest post below, and the
  // list keeps its order until somebody sorts it.
  EXPECT_EQ(Members(town), "100001-202 100003-300 100002-100 ");
  // The promotion is paid for with contribution: 25 - 20 = 5.
  EXPECT_EQ(second->Contri(), 5);
  EXPECT_EQ(second->Role()->Fame(), 17);
  // With two posts there is nothing between 100 and 300, so the leader who is replaced now falls
  // to 100 instead of 202.
  town->posMax = 2;
  town->SetMemberPos(town->GetMember("100002"), 300);
  EXPECT_EQ(town->GetMember("100003")->PosCode(), 100);
}

TEST_F(PlaceTest, GoodsForMembers) {
  auto town = places->GetPlace("1");
  auto member = town->GetMember("100002");
  std::string reason;
  auto price = town->GetGoodPrice("3001");
  EXPECT_FALSE(price.CanBuy(member, reason));
  // The post is looked at before the contribution. Member 100002 lacks both, and is told of the
  // post.
  EXPECT_EQ(reason, "post");
  member->SetPosCode(200);
  EXPECT_FALSE(price.CanBuy(member, reason));
  EXPECT_EQ(reason, "contribution");
  member->SetContri(50);
  EXPECT_TRUE(price.CanBuy(member, reason));
  // Ferry doesn't list the thing, so the terms come from the thing's own row: a price of 600 makes
  // 6 of contribution.
  EXPECT_EQ(places->GetPlace("2")->GetGoodPrice("3001").contribution, 6);
  // A thing of level 1 without a price is open to the lowest post.
  EXPECT_EQ(places->GetPlace("2")->GetGoodPrice("3002").post, 100);

  town->SetTrainValue("1001", 3.75f);
  int whole = 0;
  float fraction = 0;
  town->GetTrainValue("1001", whole, fraction);
  // The two parts only have to add up again. 3.75 has an exact binary form, so a plain comparison
  // will do.
  EXPECT_EQ(whole + fraction, 3.75f);
}

TEST_F(PlaceTest, StandingAndPeople) {
  auto town = places->GetPlace("1");
  // The order counts: 100 is tried after -150, and it isn't enough to bring a place back from Bad.
  for (auto [good, standing] : {std::pair{150, GoodType::Good}, {-150, GoodType::Bad}, {100, GoodType::Bad}}) {
    town->SetGood(good);
    EXPECT_EQ(town->Good(), good);
    EXPECT_EQ(town->CurGoodType(), standing);
  }
  town->GetMember("100001")->Role()->SetGood(5);
  // The leader's own good is part of the place's: 100 + 5.
  EXPECT_EQ(town->Good(), 105);

  // The power of the three members, and 10 for each of the 40 people, which is the atk of Town's
  // role: 1700 + 400 = 2100.
  EXPECT_EQ(town->TotalPower(), 300 + 500 + 900 + 40 * 10);
  town->GetMember("100002")->SetLeadValue(25);
  town->GetMember("100001")->SetLeadValue(10);
  // Free are those whom no member leads: 40 - 25 - 10.
  EXPECT_EQ(town->FreePeople(), 5);
  // The members lead 35 and only 20 people remain. The 15 too many are taken from 100001, who
  // loses all 10, and then from 100002, who goes from 25 to 20.
  town->SetPeople(20);
  EXPECT_EQ(town->GetMember("100001")->LeadValue(), 0);
  EXPECT_EQ(town->GetMember("100002")->LeadValue(), 20);
  // A number below zero counts as nobody.
  town->SetPeople(-3);
  EXPECT_EQ(town->People(), 0);

  EXPECT_EQ(town->GetLevels(), Ids{"7"});
  auto player = town->AddMember("99998", MemberType::Worker);
  player->SetPosCode(200);
  // The level in the column forbid opens while the player holds a post above the lowest, and
  // closes again on the way down. So the list can't be kept from one call to the next.
  EXPECT_EQ(town->GetLevels(), (Ids{"7", "9"}));
  player->SetPosCode(100);
  EXPECT_EQ(town->GetLevels(), Ids{"7"});
}

TEST_F(PlaceTest, FoundedAndRuined) {
  auto player = roles->GetRole("99998");
  Ref<Place> first = places->CreatePlace(player, "Mine", 3, 4).Get();
  ASSERT_TRUE(first);
  // Ids of founded places count down from 499, away from the ids of the rows.
  EXPECT_EQ(first->tid + first->DisplayName(), "499Mine");
  EXPECT_EQ(places->PlaceIds(), (Ids{"1", "2", "499"}));
  // Whoever founds a place leads it, and is at first its only inhabitant.
  EXPECT_EQ(Members(first.Get()), "99998-300 ");
  EXPECT_EQ(first->People(), 1);
  EXPECT_EQ(first->GetLeader()->Pay(), 120);  // the purse is another matter
  EXPECT_EQ(player->CountOf("3002"), 1);      // what its model gives to newcomers

  // Only what was founded has prestige, and level with it.
  int levels = 0;
  // Counts how often a change of level is announced, which the end of the test needs again.
  Common::On("place_level", {first.Get(), [&] { ++levels; }});
  first->SetFame(120);
  first->AddMember("100002", MemberType::Worker)->SetPosCode(200);
  first->AddMember("100003", MemberType::Worker)->SetPosCode(200);
  first->RecomputePrestige();
  EXPECT_EQ(first->Prestige(), 160);
  // Levels count from 0. 160 is past the limits 60 and 150, so the place is on the third row, and
  // each of the two steps was announced.
  EXPECT_EQ(first->Level(), 2);
  EXPECT_EQ(levels, 2);
  places->GetPlace("1")->SetFame(120);
  EXPECT_EQ(places->GetPlace("1")->Prestige(), 0);

  Ref<Place> second = places->CreatePlace(player, "Other", 5, 5).Get();
  EXPECT_EQ(second->tid, "498");
  places->RemovePlace("499", "1");
  places->RemovePlace("1", "498");
  std::string record = places->Serialize(nullptr);
  // Shows the living places, then the members of three ids, then the rows that are kept. Removed
  // places are looked up here as well, so GetPlace has to go on finding them, with nobody in them.
  auto see = [&] {
    std::string seen = Join(" ", places->PlaceIds()) + "|";
    for (auto* id : {"499", "1", "498"}) seen += Members(places->GetPlace(id)) + "|";
    for (auto& row : places->AllData()) seen += row->Text("id") + " ";
    return seen;
  };
  // Town is gone from the list but its row is kept. Without it the record couldn't tell that a
  // place of the tables was ruined, and Town would stand again after loading.
  EXPECT_EQ(see(), "2 498|||99998-300 |1 499 498 ");
  places->_Stop();
  // Stopping forgets what was founded and ruined, and the places are those of the rows again.
  EXPECT_EQ(Join(" ", places->PlaceIds()) + " " + std::to_string(places->AllData().size()), "1 2 1");
  places->Deserialize(record, nullptr);
  // The ruined 499 has no row in the record: no table would bring it back.
  EXPECT_EQ(see(), "2 498|||99998-300 |1 498 ");
  // The count goes on below 498, the lowest id in use, and doesn't take up the free 499.
  EXPECT_EQ(places->NewPlace("1")->Int("id"), 497);
  EXPECT_EQ(levels, 2);
}

TEST_F(PlaceTest, AYearOfItsMembers) {
  roles->GetRole("99998");
  auto town = places->GetPlace("1");
  // Until somebody sets it, a member gives the place mind worth twice its power.
  for (auto& member : town->GetMembers()) EXPECT_EQ(member->MindUse(), 2 * member->Power());
  // One year of a place: the members' work comes first, then the accounts are closed on it.
  auto year = [&] {
    town->UpdateRound();
    town->CloseYear();
  };
  year();
  EXPECT_EQ(town->PlaceRole()->Money(), 500);  // whom the player doesn't lead keep their own accounts

  auto player = town->AddMember("99998", MemberType::Worker), worker = town->GetMember("100002"),
       idle = town->GetMember("100003");
  // Only now does the player lead, and the purse begins to move. The old leader is removed next,
  // so that two members are left to pay.
  town->SetMemberPos(player, 300);
  town->RemoveMember("100001");
  // One member works and the other gives no mind, though both have the same task.
  idle->SetMindUse(0);
  worker->SetMindUse(800);
  worker->SetLeadValue(2);
  worker->task = idle->task = "1";
  worker->Role()->SetMind(1500);
  town->PlaceRole()->SetMind(500);
  year();
  // The work took the 800 that were set: 1500 - 800.
  EXPECT_EQ(worker->Role()->Mind(), 700);
  const int pay = worker->Pay() + idle->Pay();
  // B has 500 of power at 0.1, C has 900 at 0.2.
  EXPECT_EQ(pay, 50 + 180);  // of today's post and power, whatever was agreed when they came
  // Effort is 800 + 2 × 500 = 1800, and at 0.02 that earns 36. The purse goes from 500 to 306.
  EXPECT_EQ(town->PlaceRole()->Money(), 500 - pay + 36);  // for 800 of its own effort and 2 × 500 of its people
  EXPECT_EQ(worker->Contri(), 20);
  // The things of a task come even to one who gave no mind to it.
  EXPECT_EQ(idle->Role()->CountOf("3001"), 3);
  // The purse shrank this year, so the leader earns no contribution.
  EXPECT_EQ(player->Contri(), 0);
  // What the purse holds at the close is noted as the start of the next year.
  EXPECT_EQ(places->moneyRoundStart, town->PlaceRole()->Money());

  town->AddMoney(1000);
  year();
  // The 1000 put in after the last close make the difference. 12 is the contribution in the first
  // place_level row.
  EXPECT_EQ(player->Contri(), 12);  // for a good year
  town->RemoveMember("99998");
  // The mark belongs to the place the player is in, and goes when the player leaves.
  EXPECT_EQ(places->moneyRoundStart, 0);
}

TEST_F(PlaceTest, ActionsOfTheYear) {
  auto player = roles->GetRole("99998");
  struct {
    const char* id;
    int money, fame;            // what is left of 1000 and 50
    int64_t mind;               // of 500
    const char *cost, *result;  // of a whole year, whatever is left of this one
  } cases[]{{"0", 1000, 50, 550, "none", " mind 50~50"},
            {"2", 900, 50, 500, "money 100", "0%, mind 1000~1000"},
            {"3", 1070, 48, 500, "money 30,fame -2 ~ -3", " money 200~200"}};
  // Money, fame and mind are set anew for each action, since the one before has changed them.
  for (auto& expected : cases) {
    player->SetMoney(1000);
    player->SetFame(50);
    player->SetMind(500);
    auto action = places->GetAction(expected.id);
    EXPECT_EQ(action->GetCostText(), expected.cost);
    EXPECT_EQ(action->GetResultText(), expected.result);
    action->Run();
    // For action 3 this is 1000 - 30 + 100. With 500 of the 1000 mind left it yields half of the
    // 200 that a whole year would.
    EXPECT_EQ(player->Money(), expected.money) << expected.id;
    // The loss of fame is drawn from a range, 2 to 3 for action 3, so one point of difference is
    // allowed.
    EXPECT_LE(std::abs(player->Fame() - expected.fame), 1) << expected.id;
    EXPECT_EQ(player->Mind(), expected.mind) << expected.id;
  }
  // A mind_max below 1 is a share and not an amount: the 0.5 of this row comes to 1000, whereas
  // row 0 means just 100.
  EXPECT_EQ(places->GetAction("1")->MindMax(), 1000);
  EXPECT_FALSE(places->GetAction("2")->CanDo());
  player->SetMind(0);
  places->GetAction("3")->Run();
  // Without mind nothing happens at all, not even the cost of 30 is taken.
  EXPECT_EQ(player->Money(), 1070);
  player->SetAction("2");
  // An action that can't be done is not kept: row 0 takes its place.
  EXPECT_EQ(places->GetAction(), places->GetAction("0"));
}

TEST_F(PlaceTest, WhoeverMovesInLivesThere) {
  auto player = roles->GetRole("99998");
  auto mine = places->CreatePlace(player, "Mine", 3, 4);
  auto living = [](const std::string& place) {
    std::string ids;
    for (auto& row : RoleSystem::GetPlaceRoles(place, false)) ids += row->Text("id") + " ";
    return ids;
  };
  // The founder leads the new place but isn't listed among those living there.
  EXPECT_EQ(living("2") + "|" + living(mine->tid), "100004 |");
  auto role = roles->GetRole("100004");
  EXPECT_TRUE(roles->CheckRoleToClass(role->ConfigRow(), mine->tid, 0, 9));
  role->SetClassId(mine->tid);
  EXPECT_EQ(living("2") + "|" + living(mine->tid), "|100004 ");
  // Once there, the role can't be moved to the same place again.
  EXPECT_FALSE(roles->CheckRoleToClass(role->ConfigRow(), mine->tid, 0, 9));
  role->SetClassId("");  // sent away, and at home again
  EXPECT_EQ(living("2") + "|" + living(mine->tid), "100004 |");
}

// The same tests' ground with the real tables. SetUp doesn't call that of PlaceTest, which would
// fill in the small ones.
struct CountryPlaces : PlaceTest {
  void SetUp() override {
    RealTables();
    Found();
  }
};

TEST_F(CountryPlaces, StayWhatTheyAreOverYearsAndRecords) {
  roles->GetRole("99998");
  EXPECT_EQ(places->PlaceIds().size(), 28u);
  for (auto& id : places->PlaceIds()) {
    auto place = places->GetPlace(id);
    ASSERT_TRUE(place && place->GetLeader()) << id;
    EXPECT_GT(place->People(), 0) << id;
    EXPECT_GE(place->RefreshRoles().size(), 5u) << id;
  }
  // Ten years, so that what is compared afterwards has moved well away from the rows. Roles go
  // first, then the system, then the places.
  for (int year = 0; year < 10; ++year) {
    roles->_UpdateRound();
    places->_UpdateRound();
    for (auto [id, place] : places->Places().Each()) place->UpdateRound();
  }
  std::map<std::string, std::string> before;
  for (auto [id, place] : places->Places().Each()) before[id.Str()] = Whole(place.Get());
  // Both records are taken before either system stops, since a place is described with the help of
  // its roles.
  std::string record = places->Serialize(nullptr), people = roles->Serialize(nullptr);
  places->_Stop();
  roles->_Stop();
  // Roles have to be there before the places that name them as members and as purse.
  roles->Deserialize(people, nullptr);
  places->Deserialize(record, nullptr);
  EXPECT_EQ(places->Places().Size(), 28u);
  for (auto [id, place] : places->Places().Each()) EXPECT_EQ(Whole(place.Get()), before[id.Str()]);
}

// Older records have what was shown. Read in another language it is no name that somebody gave the place.
TEST_F(CountryPlaces, AreCalledWhatTheirRowSaysInEachLanguage) {
  auto stockade = places->GetPlace("11");
  const std::string name = stockade->DisplayName();
  for (int language : {Language::ChineseSimplified, Language::ChineseTraditional, Language::English}) {
    Common::SetLanguage(language);
    auto record = Json::ParseObject(stockade->Save(nullptr));
    // Puts the shown name into the record, as older ones have it, in the language of the moment.
    record->Set("name", stockade->DisplayName());
    Common::SetLanguage(Language::English);
    stockade->Load(Json::Write(record), nullptr);
    EXPECT_EQ(stockade->DisplayName(), name);
  }

  // Nor is what the player's own wording made of it for a while.
  const std::string text = stockade->Column("name").ToStr();
  // The player's wording stands over the row's text. The record is written while it does, and read
  // after an empty wording has removed it.
  Common::Replaces().SetReplace(text, "Somewhere", false);
  EXPECT_EQ(stockade->DisplayName(), "Somewhere");
  const std::string record = stockade->Save(nullptr);
  Common::Replaces().SetReplace(text, "", false);
  stockade->Load(record, nullptr);
  EXPECT_EQ(stockade->DisplayName(), name);
}

TEST_F(CountryPlaces, MembersStudyWithTheMindTheyGive) {
  Ref<Role> player = roles->GetRole("99998");
  auto place = places->GetPlace("5");
  // The place has to be led by the player, otherwise its members' year isn't reckoned this way.
  place->SetMemberPos(place->AddMember(player->tid, MemberType::Worker), 300);
  auto member = place->GetMember("100027");
  auto role = member->Role();
  auto skill = role->GetSkill(SkillKind::Atk);
  ASSERT_TRUE(skill);
  // Level and progress in one number, so that a gain across a level can be measured.
  auto grown = [&] { return static_cast<float>(skill->Level()) + skill->Prog(); };
  skill->SetLevel(1);
  const float before = grown();
  // Mind for one and a half of the present level.
  member->SetSkillMind(skill->LevelMindCost() * 3 / 2);
  role->SetMind(1000000);
  role->SetMoney(0);
  member->UpdateRound();
  EXPECT_EQ(grown(), before);  // teachers and books are not free
  role->SetMind(1000000);      // the work took all of it
  role->SetMoney(1000000);
  member->UpdateRound();
  // The first level is complete. The half that is left buys less than half of the next, because
  // that one costs more.
  EXPECT_GT(grown(), before + 1);
  EXPECT_LT(grown(), before + 1.5f);
  EXPECT_LT(role->Mind(), 1000000);
  EXPECT_LT(role->Money(), 1000000);
}
