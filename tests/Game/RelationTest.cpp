// What people feel toward each other: friends and enemies, bonds and the strength that they give, and the record of it.
#include "Game/Entity/State/RoleState.h"
#include "tests/Game/Acquaintances.h"

namespace {
// Events are gathered into one string in the order they fire, so a single comparison checks both
// their order and their number.
struct RelationTest : Acquaintances {
  void SetUp() override {
    Acquaintances::SetUp();
    for (auto* name : {"role_feel_relation", "player_relation", "player_feel"})
      Common::On(name, {heard.Get(), [this, name] { events += std::string(name) + " "; }});
  }
  int States(const std::string& id, const std::string& of) {
    int count = 0;
    for (auto& state : roles->GetRole(id)->GetThings(ThingType::RoleState)) count += state->param1 == of;
    return count;
  }

  Ref<Object> heard = Make<Object>();
  std::string events;
};
}  // namespace

TEST_F(RelationTest, FeelingsMakeFriendsAndEnemies) {
  auto record = Record(Ann, Player);
  struct Case {
    int feel, stored, kinds;  // of the player toward Ann
  };
  const int friends = RoleFeel::FriendFeel, foes = RoleFeel::HatredFeel;
  // The cases work on one record in turn, each starting from the feeling the last one left.
  // Friends + 1 comes down from the cap and keeps the bond, foes + 1 rises out of hatred and loses
  // it, and the jump from foes to friends swaps the kinds. The top is cut to FeelCap, but kMinInt
  // is stored as it is.
  for (auto& c : {Case{friends - 1, friends - 1, 0},
                  {friends, friends, RoleFeel::Friend},
                  {kMaxInt, Role::FeelCap(), RoleFeel::Friend},
                  {friends + 1, friends + 1, RoleFeel::Friend},
                  {kMinInt, kMinInt, RoleFeel::Hatred},
                  {foes + 1, foes + 1, 0},
                  {foes, foes, RoleFeel::Hatred},
                  {friends, friends, RoleFeel::Friend}}) {
    record->SetFeel(c.feel);
    EXPECT_EQ(record->Feel(), c.stored);
    EXPECT_EQ(Kinds(Player, Ann), c.kinds) << c.feel;
  }
  EXPECT_EQ(Kinds(Ann, Player), 0);
  // SetFeelValue writes the number and leaves the kinds alone, so the SetFeel after it comes down
  // to the limit from 80 above instead of climbing to it.
  Record(Bo, Player)->SetFeelValue(friends + 80);  // fond of the player without being a friend
  Record(Bo, Player)->SetFeel(friends);
  EXPECT_EQ(Kinds(Player, Bo), 0) << "a loss makes no friend";

  record->SetFeel(kMaxInt);
  events = "";
  record->SetFeel(kMaxInt);
  record->SetFeelValue(-5000);
  Record(Ann, Bo)->SetFeel(5);
  EXPECT_EQ(events, "");
  EXPECT_EQ(Kinds(Player, Ann), RoleFeel::Friend);
}

TEST_F(RelationTest, ABondGivesStrengthAndMovesTheOther) {
  auto record = Record(Player, Ann);
  record->AddRelationFlag(RoleFeel::Master, 10);
  Record(Player, Bo)->AddRelationFlag(RoleFeel::Master, 0);
  // The first bond moves Ann by 10 and so ends with player_feel; the second brings 0 and stops
  // after the two relation events.
  EXPECT_EQ(events, "role_feel_relation player_relation player_feel role_feel_relation player_relation ");
  EXPECT_EQ(relations->GetFeel(Ann, Player), 10);
  // One state for each bond: 1 * 10 + 1 = 11. A doubled state for Ann would show as 21.
  EXPECT_EQ(States(Player, Ann) * 10 + States(Player, Bo), 11);
  record->AddRelationFlag(RoleFeel::MasterAndTeacher, 10);  // is one already
  EXPECT_EQ(Kinds(Player, Ann), RoleFeel::Master);
  EXPECT_EQ(relations->GetFeel(Ann, Player), 10);
  record->RemoveRelationFlag(RoleFeel::Master | RoleFeel::Friend, 0);
  EXPECT_EQ(Kinds(Player, Ann), 0);
  record->AddRelationFlag(RoleFeel::Relative, 0);
  // Removal has to clear both directions, Ann's own book and the player's entry about her, and
  // take the state of that bond along while Bo's stays.
  Common::Emit("role_remove", {Ann, Role::RoleConfig(Ann)});
  EXPECT_FALSE(relations->GetRelation(Ann) || relations->GetRelation(Player)->GetFeel(Ann, false));
  EXPECT_EQ(States(Player, Bo), 1);
  for (auto& state : player->GetThings(ThingType::RoleState)) EXPECT_NE(state->tid, "6103");
}

TEST_F(RelationTest, TheFeelingThatCounts) {
  Record(Ann, Player)->SetFeelValue(-101);
  struct Case {
    int kinds;
    int global;
  };
  // The player's kind toward Ann picks the global that scales her feeling. Global 0 stands for no
  // scaling, so a stranger and an enemy both get the plain -101.
  for (auto& c : {Case{0, 0},
                  {RoleFeel::Hatred, 0},
                  {RoleFeel::Friend, 67},
                  {RoleFeel::MasterAndTeacher, 67},
                  {RoleFeel::Master, 68},
                  {RoleFeel::Lover, 69},
                  {RoleFeel::Relative, 70}}) {
    // Written straight to the field, since AddRelationFlag could be refused beside the kind from
    // the case before.
    Record(Player, Ann)->relation = c.kinds;
    const float factor = c.global ? Value(C::Global(static_cast<Constant>(c.global))).ToFloat() : 1;
    EXPECT_EQ(relations->GetFeel(Ann, Player, true), Truncate(factor * -101)) << c.kinds;
  }
}

TEST_F(RelationTest, WhoIsListed) {
  auto book = relations->GetRelation(Player, true);
  // The feelings sit on the edges of the range asked for below: -100 and 100 are in, 101 is just
  // out. Sect has the bit and a fitting 0, yet stays off both lists. Child's 16392 is 16384 + 8,
  // so kinds are matched by bit and not as whole numbers.
  for (auto& [id, kinds, feel] : {std::tuple{Ann, 8, 100}, {Bo, 8 | 4, 101}, {Sect, 8, 0}, {Child, 16392, -100}}) {
    Record(Player, id)->relation = kinds;
    Record(Player, id)->SetFeelValue(feel);
  }
  EXPECT_EQ(book->GetRoleIds(RoleFeel::Relative), (Ids{Ann, Bo, Child}));
  EXPECT_EQ(book->GetRoleIds(RoleFeel::Relative, -100, 100), (Ids{Ann, Child}));
  EXPECT_EQ(book->GetRoleIds(0), Ids{});

  // Ann holds a plain 8 and does not take the mark. Child does, and clearing it must give back
  // exactly 16392.
  relations->SetChildInherit(Player, Ann, true);
  relations->SetChildInherit(Player, Child, true);
  EXPECT_EQ(book->GetRoleIds(RoleFeel::RelativeChildInherit), Ids{Child});
  relations->SetChildInherit(Player, Child, false);
  EXPECT_EQ(Kinds(Player, Child), 16392);
}

TEST_F(RelationTest, TheRecordKeepsEverything) {
  const std::string fresh = relations->Serialize(nullptr);
  EXPECT_EQ(fresh,
            R"({"relations":{},"talk":{},"feel":{},"createRelation":[],"team":[],"class":[],"play":[],"attack":[],)"
            R"("makeLove":[],"inviteClassMark":[],"promoteClassMark":[]})");
  // The 500 is enough for Ann's feeling to make her a friend as well, which is why Friend turns up
  // beside Lover after loading.
  Record(Player, Ann)->AddRelationFlag(RoleFeel::Lover, 500);
  Record(Bo, Child);
  relations->SetMgrMark(Bo, true);
  relations->ContriMark = 7;
  relations->BuildCenterSelectRole = true;
  relations->PromoteClass(Ann);
  const std::string record = relations->Serialize(nullptr);

  // _Stop has to empty the system, so that what is found after loading can come from the record
  // alone.
  relations->_Stop();
  EXPECT_FALSE(relations->GetRelation(Player) || relations->MgrMark(Bo));
  events = "";
  relations->Deserialize(record, nullptr);
  EXPECT_EQ(events, "");
  EXPECT_EQ(relations->Serialize(nullptr), record);
  EXPECT_EQ(Kinds(Ann, Player) + relations->GetFeel(Ann, Player), 500);
  EXPECT_EQ(Kinds(Player, Ann), RoleFeel::Lover | RoleFeel::Friend);

  relations->_Stop();
  relations->Deserialize(fresh, nullptr);  // another life
  EXPECT_EQ(relations->Serialize(nullptr), fresh);
  EXPECT_THROW(relations->Deserialize(R"({"relations":{}})", nullptr), std::runtime_error);
}

TEST_F(RelationTest, NoLoveOutlastsBeingGrownUp) {
  for (auto& id : {Ann, Bo}) Record(Player, id)->AddRelationFlag(RoleFeel::Lover, 0);
  player->SetAge(18);
  EXPECT_EQ(Kinds(Player, Ann) & Kinds(Player, Bo), RoleFeel::Lover);
  player->SetAge(17);
  EXPECT_EQ(Kinds(Player, Ann) | Kinds(Player, Bo), 0);
  EXPECT_EQ(States(Player, Ann) + States(Player, Bo), 0);

  player->SetAge(30);
  // Set past AddRelationFlag, so that _Start is what has to clean up. With the player at 30 it is
  // Child's side that rules love out; the Lover bit goes and Friend stays.
  Record(Player, Ann)->relation = Record(Player, Child)->relation =
      RoleFeel::Lover | RoleFeel::Friend;  // from a record
  relations->_Start();
  EXPECT_EQ(Kinds(Player, Ann), RoleFeel::Lover | RoleFeel::Friend);
  EXPECT_EQ(Kinds(Player, Child), RoleFeel::Friend);
}

TEST_F(RelationTest, WordsForKinds) {
  auto text = [](std::initializer_list<int> ids) {
    std::vector<std::string> texts;
    for (int id : ids) texts.push_back(C::Text(id));
    return C::List(texts);
  };
  EXPECT_EQ(RelationText::GetText(0), text({3011}));
  EXPECT_EQ(RelationText::GetText(RoleFeel::RelativeChild), text({3011}));
  EXPECT_EQ(RelationText::GetText(31), text({3003, 3004, 3005, 3006, 3144}));
  // What somebody is to whoever holds these toward them.
  for (auto& [flags, id] : {std::pair{+RoleFeel::Friend, 21084},
                            {RoleFeel::Lover | RoleFeel::Friend, 21082},
                            {RoleFeel::MasterAndTeacher, 28303},
                            {RoleFeel::RelativeAndParent | RoleFeel::Friend, 28301},
                            {RoleFeel::RelativeAndParent | RoleFeel::RelativeChildInherit, 28304}})
    EXPECT_EQ(RelationText::OfOne(flags), C::Text(id)) << flags;
  EXPECT_EQ(RelationText::OfOne(0), "");
  // Whole values are matched, not bits: 6 is 2 + 4 and 4104 is 4096 + 8, and both get nothing
  // although 2, 4 and 8 have states.
  for (auto& [kind, id] : {std::pair{2, "6101"}, {4, "6102"}, {8, "6103"}, {16, ""}, {1, ""}, {4104, ""}, {6, ""}})
    EXPECT_EQ(RelationText::BufferThingId(kind), id) << kind;
  std::vector<int> added, removed;
  // The new kinds come first and the old ones second. Friend is in both and is not reported, and
  // neither is the new RelativeBro.
  RelationText::DiffKinds(RoleFeel::Lover | RoleFeel::Friend | RoleFeel::RelativeBro,
                          RoleFeel::Friend | RoleFeel::Hatred, added, removed);
  EXPECT_EQ(added, std::vector<int>{RoleFeel::Lover});
  EXPECT_EQ(removed, std::vector<int>{RoleFeel::Hatred});
}
