/*
 * Exercises the system that makes, finds, removes, saves and rebuilds the people of a life, mostly
 * on small tables and once on the real ones. While the game is started, GetRole makes a person
 * when first asked and hands out the same object afterwards. RemoveRole merely queues, and the
 * next Frame carries the removal out. Serialize writes the changed people together with waiting
 * removals and randomly made rows; after _Stop, Deserialize reads them back, and whoever was not
 * written is made anew from the tables.
 */
#include "Game/System/Role/RoleSystem.h"

#include <set>

#include "Engine/Core/Dice.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/Role/RoleGroup.h"
#include "Game/Entity/Role/Roles.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/System/Place/PlaceSystem.h"
#include "tests/Expected.h"
#include "tests/Game/Country.h"

namespace {
struct RoleSystemTest : CountryTest {
  void SetUp() override {
    Tables(R"({
      "global": {"31": {"value": 0}, "32": {"value": 0}, "60": {"value": 10}, "63": {"value": ""}, "65": {"value": 1}, "153": {"value": 20}, "71": {"value": 1},
                 "273": {"value": 0}, "401": {"name": "atk", "value": 1}, "402": {"name": "asp", "value": 1}},
      "lang": {"1": {"40": "尉迟早", "10": "Yuchi Zao"}, "2": {"40": "尉迟", "10": "Yuchi"}},
      "thing": {"5001": {"id": 5001, "type": 5}, "5002": {"id": 5002, "type": 5}},
      "role": {
        "99101": {"id": 99101, "place": -4},
        "99102": {"id": 99102, "place": -2},
        "99998": {"id": 99998, "place": 0, "name": "Ann Lee", "atk": 1000, "power": 1000, "age": 20, "life": 90},
        "100000": {"id": 100000, "place": 1, "name": "Too Low", "icon": 1, "age": 30},
        "100001": {"id": 100001, "place": 1, "name": 1, "first_name": 2, "icon": 8, "age": 30, "star": 2, "atk": 500,
                   "power": 500, "money": 250, "talk": "71", "desc": "Keeps the gate", "fpmax": 40},
        "100002": {"id": 100002, "place": 2, "home": 1, "name": "王 石", "icon": 130, "age": 40, "star": 5, "atk": 900,
                   "power": 900, "talk": "72"},
        "100003": {"id": 100003, "place": 2, "name": "毛小小", "icon": 9, "age": 9, "atk": 800, "power": 800, "star": 2}
      }
    })");
    Begin();
  }
  // Lists the ids in the order given, each followed by a space, so a comparison checks the order
  // as well. Inside the fixture this name hides the type Ids, which the tests therefore write as
  // ::Ids.
  std::string Ids(const Rows& rows) {
    std::string ids;
    for (auto& row : rows) ids += row->Text("id") + " ";
    return ids;
  }
};

// They are given anew whenever something is made: "-12".
std::string WithoutTemporaryIds(const std::string& record) {
  std::string text;
  for (size_t i = 0; i < record.size(); ++i) {
    text += record[i];
    // Jumps to just before the closing quote, which the next turn copies, so "-12" in quotes
    // shrinks to "-". A negative number without quotes is kept. If no closing quote follows, find
    // gives npos and the loop simply ends.
    if (record[i] == '-' && text.ends_with("\"-")) i = record.find('"', i) - 1;
  }
  return text;
}
}  // namespace

// The number decides: 99000 and below are random people, 99001 and above are not, and a prefix up
// to the dot does not count.
TEST_F(RoleSystemTest, IdsSayWhoSomebodyIs) {
  for (auto [id, random] :
       {std::pair{"99000", true}, {"5", true}, {"pack.98000", true}, {"99001", false}, {"99998", false}})
    EXPECT_EQ(RoleSystem::IsRoleRandom(id), random) << id;
  EXPECT_TRUE(As<Pet>(Ref<Role>(roles->GetRole("99101"))));
  EXPECT_TRUE(As<Roles>(Ref<Role>(roles->GetRole("99102"))));
  auto player = roles->GetRole("99998");
  EXPECT_TRUE(player->IsPlayer && game->player == player.Get());
  EXPECT_EQ(roles->GetRole(99998), player);
  // These give null without a word, even 98000, which lies in the random range but has no row. An
  // ordinary id without a row is reported as an error, and that has to be announced before the
  // call.
  for (auto* unknown : {"", "0", "-5", "98000"}) EXPECT_FALSE(roles->GetRole(unknown)) << unknown;
  Expected::Error("json data not found: role[100009]");
  EXPECT_FALSE(roles->GetRole("100009"));
  EXPECT_FALSE(roles->HasRoleData("100009") || roles->HasRoleData("98000"));

  // The list runs from weak to strong: 500, 800, 900. Place 1 also counts 100002, who stands in
  // place 2 but has a home here.
  EXPECT_EQ(Ids(roles->AllRoleData()), "100001 100003 100002 ");
  EXPECT_EQ(Ids(RoleSystem::GetPlaceRoles("1", false)), "100002 100001 ");
  EXPECT_EQ(RoleSystem::GetRoles("2"), (::Ids{"100002", "100003"}));
  EXPECT_EQ(RoleSystem::GetRoles("100"), (::Ids{"100"}));

  // After the end of a life nobody is found again.
  game->Started = false;
  // Once the game is no longer started, each call makes another object and registers none. Holding
  // the first one keeps its address from being used again, which could make the two look equal.
  Ref<Role> late = roles->GetRole("100001");
  EXPECT_NE(roles->GetRole("100001"), late.Get());
  EXPECT_FALSE(roles->GetRoleCreated("100001"));
}

TEST_F(RoleSystemTest, LeaveAfterTheFrame) {
  std::string gone;
  // Notes each removal in the order it happens, with "?" where no role comes with the id. Removing
  // 100002 from in here checks that the queue may grow while it is being worked off.
  Common::On("role_remove", {roles.Get(), [&](Args& args) {
                               gone += args[0].ToStr() + (args[1].ToObject() ? " " : "? ");
                               if (args[0].ToStr() == "100001") roles->RemoveRole("100002");
                             }});
  auto* role = roles->GetRole("100001").Get();
  Ref<Role> held = roles->GetRole("100002");
  // 100004 has a row but has not been made yet, unlike 77, which has neither. It still arrives at
  // the listener with a role.
  C::FindTable("role")->Set("100004", Make<JsonObject>({{"id", 100004}, {"place", 2}}));
  for (auto* id : {"100001", "100001", "77", "100004"}) roles->RemoveRole(id);
  Ref<Role> leader = roles->GetRole("100003");
  leader->Team() = {"100001", "5"};
  // Settles the power before the listener below is set up, so the one event counted there comes
  // from the team losing a member.
  leader->Power();
  int weighed = 0;
  auto heard = Make<Object>();
  Common::On("role_set_power", {heard.Get(), [&](Args& args) { weighed += args[0].ToObject() == leader.Get(); }});
  EXPECT_TRUE(roles->IsRoleRemoving("100001"));
  // Until the frame ends the leaving role is still found, as the same object.
  EXPECT_EQ(roles->GetRole("100001"), role);
  Frame();
  // 100001 was asked for twice but leaves once, and 100002, asked for during the work, leaves last
  // in the same frame.
  EXPECT_EQ(gone, "100001 77? 100004 100002 ");
  EXPECT_FALSE(roles->IsRoleRemoving("100001") || roles->GetRoleCreated("100001"));
  // Just the member who left is struck from the team; 5 was not removed and stays.
  EXPECT_EQ(leader->Team(), ::Ids{"5"});
  EXPECT_EQ(weighed, 1);
  // Whoever still holds a removed role can go on using it.
  EXPECT_EQ(held->Power(), 900);
  EXPECT_EQ(Ids(roles->AllRoleData()), "100003 ");
  // The extra row goes again, so that the lists below deal with the fixture's own people.
  C::FindTable("role")->Remove("100004");

  // A pet is known by whoever holds it, until it is given away.
  auto pet = ThingFactory::Create("99101");
  Common::Emit("role_set_thing", {held, pet});
  EXPECT_EQ(roles->GetRoleCreated("99101"), pet.Get());
  pet->SetCount(0);
  Common::Emit("role_set_thing", {held, pet});
  EXPECT_FALSE(roles->GetRoleCreated("99101"));

  // What was asked for before a record was written happens after it is read.
  roles->GetRole("100003")->SetGood(5);
  // No Frame follows before the record is written, so the removal is still waiting and has to
  // travel inside the record. After loading, 100003 is there with its 5 good, and the next Frame
  // takes it away. The two who left earlier stay away as well, which is why the last list is
  // empty.
  roles->RemoveRole("100003");
  std::string record = roles->Serialize(nullptr);
  roles->_Stop();
  EXPECT_EQ(Ids(roles->AllRoleData()), "100001 100003 100002 ");  // the next life knows nothing of it
  roles->Deserialize(record, nullptr);
  EXPECT_EQ(roles->GetRoleCreated("100003")->Good(), 5);
  Frame();
  EXPECT_EQ(Ids(roles->AllRoleData()), "");
}

TEST_F(RoleSystemTest, OneBadYearIsNotEverybodys) {
  // SetMind itself raises role_set_appoint, so it has to run before the listener that throws is
  // set up.
  for (auto* id : {"100001", "100002", "100003"}) roles->GetRole(id)->SetMind(5);
  Common::On("role_set_appoint", {roles.Get(), [&](Args& args) {
                                    auto role = args[1].To<Role>();
                                    if (role->tid == "100001") throw std::runtime_error("a bad year");
                                    // While the yearly walk is under way one role is removed and
                                    // another is made, so the walk has to bear changes to the
                                    // collection it goes through.
                                    roles->RemoveRole(roles->GetRole("100003").Get());  // while all are walked
                                    roles->GetRole("99101");
                                  }});
  Expected::Error("a bad year");
  // The error of 100001 is caught and reported for that role alone. 100002 still gets its year,
  // seen by its mind no longer being in the record.
  roles->_UpdateRound();
  EXPECT_EQ(roles->GetRole("100002")->Save(nullptr).find("roundAppointValue"), std::string::npos);
}

TEST_F(RoleSystemTest, ARecordHoldsWhoChanged) {
  roles->GetRole("99998");
  roles->GetRole("100001");
  roles->GetRole("100002")->SetGood(3);
  roles->GetRole("100003");
  // The mark holds for one record: the first has 100003, the second does not. The player is in
  // both without any change, 100001 in neither, and 100002 stays because its good really differs
  // from its row.
  roles->SetRoleNeedSave("100003");
  auto saved = [&] {
    std::string ids;
    for (auto [id, record] : Json::ParseObject(roles->Serialize(nullptr))->Object("roles")->Each())
      ids += id.Str() + " ";
    return ids;
  };
  EXPECT_EQ(saved(), "99998 100002 100003 ");
  EXPECT_EQ(saved(), "99998 100002 ");

  // A record without its parts throws and is not taken for an empty life.
  EXPECT_THROW(roles->Deserialize("{}", nullptr), std::runtime_error);
  // The key decides who somebody is, so the player keeps the tid 99998 although the entry says
  // 100001. 98000 is dropped, as rolesRandom has no row for it, and the roles made before loading
  // are gone too, which leaves one.
  roles->Deserialize(R"({"rolesRandom": [], "roles": {"99998": {"tid": "100001", "good": 9, "things": {}},
                                                      "98000": {"tid": "98000", "things": {}}}})",
                     nullptr);
  EXPECT_EQ(roles->Roles().Size(), 1u);
  EXPECT_EQ(game->player->tid, "99998");
  EXPECT_EQ(game->player->Good(), 9);
}

TEST_F(RoleSystemTest, PeopleAreMadeLikeOthers) {
  auto like = roles->GetRole("100001");
  auto row = roles->RandomRoleConfig(like, 3);
  EXPECT_EQ(row->Int("id"), 99000);
  EXPECT_EQ(row->Text("place"), "1");
  // With the model's power at 500 and a factor of 3 this is 1500; good is then 15 either way and
  // money 750.
  EXPECT_EQ(row->Int("power"), like->Power() * 3);
  EXPECT_EQ(std::abs(row->Int("good")), like->Power() * 3 / 100);
  EXPECT_EQ(row->Int("money"), like->Power() * 3 / 2);
  EXPECT_EQ(row->Text("desc") + row->Text("talk"), "");  // not its model's own affairs
  EXPECT_EQ(roles->GetRoleData("99000"), row);
  // The role's power is worked out from its properties, so it may miss the row's figure by a tenth
  // of the model's power.
  EXPECT_NEAR(roles->GetRole("99000")->Power(), row->Int("power"), like->Power() * 0.1);

  std::set<std::string> names;
  for (int i = 0; i < 200; ++i) {
    // Family and given names are drawn from different people, but the same pair is used in every
    // language. A part without a translation stays as it is: 尉迟 with 石 becomes "Yuchi 石" in
    // English. The age starts at 18, although one person of the tables is 9.
    auto one = roles->RandomRoleConfig(100, "2");
    names.insert(ConfigRowUtil::GetNameIn(Language::ChineseSimplified, one) + "=" +
                 ConfigRowUtil::GetNameIn(Language::English, one));
    EXPECT_EQ(one->Int("sex") == 0, one->Int("icon") < 100);
    EXPECT_GE(one->Int("age"), 18);
  }
  EXPECT_TRUE(names.contains("尉迟石=Yuchi 石") && names.contains("王早=王 Zao"))
      << ::Join(", ", {names.begin(), names.end()});

  // A name that somebody else gives counts in every language; a family keeps its own.
  row->Set("name", "Wu");
  EXPECT_EQ(ConfigRowUtil::GetName(row), "Wu");
  auto familyOf = [&](int language) {
    std::string name = ConfigRowUtil::GetNameIn(language, roles->RandomChild(like));
    // Cuts at the first space, or after the six bytes of 尉迟 if that comes sooner. "Yuchi Zao" has
    // its space at 5 and gives "Yuchi"; a Chinese name has none, so npos loses and six bytes are
    // taken.
    return name.substr(0, std::min(name.find(' '), std::string("尉迟").size()));
  };
  EXPECT_EQ(familyOf(Language::English) + familyOf(Language::ChineseSimplified), "Yuchi尉迟");
  struct Typed {
    const char *name, *chinese, *english;
  };
  // A typed family name is looked for in either language and then given in both. 诸葛 is known as a
  // name of two characters but has no translation here, 祖 is taken as one character, and Bob,
  // without a family name, goes whole in front of the child's own name.
  for (auto& t : {Typed{"尉迟冬", "尉迟", "Yuchi "},
                  {"Yuchi Dong", "尉迟", "Yuchi "},
                  {"诸葛明", "诸葛", "诸葛"},
                  {"祖冲", "祖", "祖"},
                  {"Bob", "Bob ", "Bob "}}) {
    like->SetCustomName(t.name);
    auto child = roles->RandomChild(like);
    const std::string chinese = ConfigRowUtil::GetNameIn(Language::ChineseSimplified, child),
                      english = ConfigRowUtil::GetNameIn(Language::English, child);
    EXPECT_TRUE(chinese.starts_with(t.chinese) && english.starts_with(t.english)) << chinese << " " << english;
    // Something has to follow the family name; the lengths are counted in bytes on both sides.
    EXPECT_GT(chinese.size(), strlen(t.chinese));
  }
  auto child = roles->GetRole(roles->RandomChild(like)->Text("id"));
  EXPECT_EQ(child->Age() + child->Lv() + child->Money(), 0);
  EXPECT_GT(child->HpMax(), 0);

  // The callback gets the copy's own row before the role is made from it, so the 7 reaches the new
  // role and the model's row keeps its 0.
  auto copy = roles->CopyRole(roles->GetRoleData("100001"),
                              {roles.Get(), [](Args& args) { args[0].To<JsonObject>()->Set("good", 7); }});
  EXPECT_EQ(copy->Good(), 7);
  EXPECT_EQ(roles->GetRoleData("100001")->Int("good"), 0);
}

TEST_F(RoleSystemTest, TheCountryGrowsWithThePlayerAndForgets) {
  auto places = Make<PlaceSystem>();
  PlaceSystem::active = places;
  places->PlaceIds() = {"1", "2", "3"};
  auto player = roles->GetRole("99998");
  auto grow = [&](int power) {
    // Setting the property is not enough here: the power is marked dirty so that CheckPlayerPower
    // compares a freshly worked out value.
    player->SetProp("atk", power);
    player->SetPowerDirty(true);
    roles->CheckPlayerPower();
    return roles->RandomRoleData().size();
  };
  EXPECT_EQ(grow(1000000), 0u);
  // Ten people are added, from 0.9 to 1.5 times the player's power: 1080000 for the first and
  // 1800000 for the last. Reaching that top of 1800000 adds nobody; the player has to pass it.
  EXPECT_EQ(grow(1200000), 10u);
  EXPECT_EQ(roles->MonsterMaxPower(), 1800000);
  auto rows = roles->RandomRoleData();
  EXPECT_EQ(rows[0]->Int("power"), 1080000);
  EXPECT_EQ(rows[9]->Int("power"), 1800000);
  EXPECT_NE(rows[0]->Text("place"), rows[1]->Text("place"));
  EXPECT_EQ(grow(1800000), 10u);

  rows[0]->Set("place", -4);  // in a dungeon
  // Four more rises bring 40, so 50 are there and stay through the frame. Two made by hand and ten
  // from the next rise make 62, of which 20 go when the frame ends.
  for (int power : {4000000, 8000000, 16000000, 32000000}) grow(power);
  Frame();
  EXPECT_EQ(roles->RandomRoleData().size(), 50u);
  roles->RandomRoleConfig(100, "1");
  roles->RandomRoleConfig(100, "1");
  grow(64000000);
  EXPECT_EQ(roles->RandomRoleData().size(), 62u);
  Frame();
  EXPECT_EQ(roles->RandomRoleData().size(), 42u);
  // Ids count down from 99000. The first one is the oldest but stands in a dungeon and is spared,
  // while the next, 98999, is gone.
  EXPECT_TRUE(roles->HasRoleData("99000"));
  EXPECT_FALSE(roles->HasRoleData("98999"));

  std::vector<Ref<Role>> here;
  auto place = Make<Place>();
  place->tid = "1";
  roles->GetRoles(place.Get(), here);
  EXPECT_GE(here.size(), 2u);
  // People of a place come strongest first; the check for two above makes sure that there is
  // something to compare.
  for (size_t i = 1; i < here.size(); ++i)
    EXPECT_GE(here[i - 1]->ConfigRow()->Int("power"), here[i]->ConfigRow()->Int("power"));
  places->PlaceIds().clear();
}

// Whoever is not saved is made again, and must not have become somebody else.
TEST_F(RoleSystemTest, EverybodyIsTheSameAfterLoading) {
  RealTables();
  Begin();
  // Begin has started a new life on the real tables, so everybody is fetched anew from here on.
  std::vector<Role*> people{roles->GetRole("99998")};
  for (auto& row : roles->AllRoleData()) people.push_back(roles->GetRole(row->Text("id")));
  EXPECT_GE(people.size(), 121u);
  for (int i = 0; i < 500; ++i)
    people.push_back(roles->GetRole(roles->RandomRoleConfig(100 << i % 15, std::to_string(i % 28 + 1))->Text("id")));
  // Every third person is changed and so gets into the record; the others have to come out the
  // same from their rows alone.
  for (size_t i = 0; i < people.size(); i += 3) {  // some lives have left traces
    people[i]->SetCustomName("Ann " + std::to_string(i));
    people[i]->SetGood(static_cast<int>(i));
    people[i]->AddMoney(5);
    people[i]->GetThings(ThingType::Skill);
  }

  auto all = [&] {
    std::string text;
    for (auto& row : roles->AllRoleData()) {
      auto role = roles->GetRole(row->Text("id"));
      text += role->DisplayName() + " " + std::to_string(role->Power()) + " " +
              WithoutTemporaryIds(role->Save(nullptr)) + "\n";
    }
    return text;
  };
  // The text is built first, which also makes everybody, and the record is written after it. The
  // record holds less than half of them, so the comparison really tests the making anew.
  const std::string before = all(), record = roles->Serialize(nullptr);
  EXPECT_LT(Json::ParseObject(record)->Object("roles")->Size(), people.size() / 2);
  // Moves the shared dice on: whoever is made again must not depend on where they stand.
  Dice::Rules().Next();  // whatever was rolled meanwhile
  roles->_Stop();
  roles->Deserialize(record, nullptr);
  const std::string after = all();
  // Finds the first character that differs. If none does, it equals the length of the first text;
  // otherwise the message shows 300 characters from both, starting up to 200 before the
  // difference.
  size_t at = std::mismatch(before.begin(), before.end(), after.begin(), after.end()).first - before.begin();
  size_t from = at < 200 ? 0 : at - 200;
  EXPECT_EQ(at, before.size()) << before.substr(from, 300) << "\n  is now\n" << after.substr(from, 300);
}
