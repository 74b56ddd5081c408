// What one can do with others in a year: talk, presents, a day out, a team; and love, between two grown people alone.
#include "Framework/Common/Common.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Role/Pet.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/Growth/Teaching.h"
#include "Game/System/Place/PlaceSystem.h"
#include "tests/Game/Acquaintances.h"

namespace {
const std::string Equal = "100072";  // of a beginner's strength
const std::string Umbrella = "3405", Stool = "3406";

// A rich player with plenty of mind, so that a refusal in these tests comes from the rule in
// question and not from an empty purse.
struct RelationActionsTest : Acquaintances {
  void SetUp() override {
    Thing::priceRate = 1;
    Acquaintances::SetUp();
    player->SetMoney(100000);
    player->SetMind(1000000);
  }
  // What the other feels for the player, not the reverse. The two directions are separate records.
  int Feel(const std::string& a) { return relations->GetFeel(a, Player); }
  // Puts the things into the player's bag and names them in a list. Each call adds to the bag,
  // whether or not the gift is given afterwards.
  Role::Gifts Gift(const std::string& id, int count = 1) {
    player->AddThing(id, count);
    return {Make<ThingGetEntry>(id, count)};
  }
  // Those to whom the player is a parent. Before the first tie there is no record, which counts as
  // no children.
  Ids Children() {
    auto book = relations->GetRelation(Player);
    return book ? book->GetRoleIds(RoleFeel::RelativeParent) : Ids();
  }
};
}  // namespace

// Whoever asks, and however: a window, a story, a script, a present.
TEST_F(RelationActionsTest, LoveIsBetweenTwoGrownPeople) {
  struct Pair {
    const char* what;
    int age;
    std::string other;
    bool allowed;
  };
  // Ten ways by which love could come about, from bare flags to an evening. A new way in the game
  // belongs here too, or nothing checks who may take it.
  const std::vector<std::pair<const char*, std::function<void(const std::string&)>>> ways{
      {"flags", [&](auto& id) { Record(Player, id)->SetRelationFlags(RoleFeel::Lover); }},
      {"flags of the other",
       [&](auto& id) { Record(id, Player)->SetRelationFlags(RoleFeel::Lover | RoleFeel::Friend); }},
      {"a bond", [&](auto& id) { Record(Player, id)->AddRelationFlag(RoleFeel::Lover, 100); }},
      {"two bonds", [&](auto& id) { Record(Player, id)->AddRelationFlag(RoleFeel::Lover | RoleFeel::Friend, 100); }},
      {"its strength", [&](auto& id) { RelationSystem::AddRelationBuffer(Player, id, RoleFeel::Lover); }},
      {"asking",
       [&](auto& id) { relations->CreateRelation(Player, RoleFeel::Lover, Gift(Umbrella), roles->GetRole(id)); }},
      {"being asked", [&](auto& id) { roles->GetRole(id)->AskRelation(RoleFeel::Lover, {}, player.Get()); }},
      {"an evening", [&](auto& id) { relations->MakeLoveWith(id); }},
      {"an evening, by the role", [&](auto& id) { player->MakeLove(roles->GetRole(id)); }},
      {"the other's evening", [&](auto& id) { roles->GetRole(id)->MakeLove(player.Get()); }},
  };
  // The relations as they begin. Each way starts from them, so that love left by one isn't put
  // down to the next.
  const std::string nothing = relations->Serialize(nullptr);
  int met = 0;
  Common::On("role_make_love", {game.Get(), [&] { ++met; }});
  // The ages 17 and 18 are the two sides of the limit. In the other refused pairs the player is
  // 30, so it is the other one who is at fault.
  for (auto& pair : {Pair{"too young to ask", 17, Ann, false},
                     {"a child", 30, Child, false},
                     {"a pet", 30, Goat, false},
                     {"a sect", 30, Sect, false},
                     {"oneself", 30, Player, false},
                     {"two grown people", 18, Equal, true}}) {
    player->SetAge(pair.age);
    roles->GetRole(Child)->SetAge(40);  // a child stays one
    Role* other = roles->GetRole(pair.other);
    int loves = 0;
    for (auto& [way, go] : ways) {
      relations->_Stop();
      relations->Deserialize(nothing, nullptr);
      // At the highest regard nobody refuses for lack of feeling. One has no feelings for oneself,
      // hence the exception.
      if (other != player.Get()) Record(pair.other, Player)->SetFeelValue(Role::FeelCap());
      // The count runs on through the whole test, so only a difference between before and after
      // tells something about this way.
      const int before = met + static_cast<int>(player->GetThingsByTid("6102").size());
      go(pair.other);
      const int now = met + static_cast<int>(player->GetThingsByTid("6102").size());
      // Love may show as an evening announced, as a thing, as a flag on either side or as a child.
      // One of them is enough.
      const bool love = now != before || (Kinds(Player, pair.other) | Kinds(pair.other, Player)) & RoleFeel::Lover ||
                        !Children().empty();
      if (!pair.allowed) EXPECT_FALSE(love) << pair.what << ": " << way;
      loves += love;
    }
    // Six of the ten will do, because not each way leads to love each time. The refusals above
    // allow no exception.
    if (pair.allowed) EXPECT_GE(loves, 6) << pair.what;
    EXPECT_EQ(player->RelationChance(RoleFeel::Lover, Gift(Umbrella), other, 900) > 0, pair.allowed) << pair.what;
    // The refusal has its own words for this case, and a pair that is allowed must not be told
    // them.
    EXPECT_EQ(player->AskRelationRefusal(RoleFeel::Lover, {}, other) != C::Text(3236), pair.allowed) << pair.what;
  }
}

TEST_F(RelationActionsTest, NobodyCourtsTheirFamily) {
  ASSERT_TRUE(RelationSystem::MayLove(Player, Equal));
  for (int kin : {RoleFeel::Relative, RoleFeel::RelativeParent, RoleFeel::RelativeBro, RoleFeel::RelativeChild}) {
    // Written on one side only, and still neither may court the other: the rule looks at both
    // records.
    Record(Equal, Player)->relation = kin;
    EXPECT_FALSE(RelationSystem::MayLove(Player, Equal) || RelationSystem::MayLove(Equal, Player)) << kin;
    Record(Equal, Player)->SetRelationFlags(0);  // as a story can: what was chosen ends, and what was born doesn't
    // Only the plain Relative is a tie that was chosen, so it alone is gone after the flags are
    // cleared, and love is possible again.
    EXPECT_EQ(RelationSystem::MayLove(Player, Equal), kin == RoleFeel::Relative) << kin;
  }
  Record(Player, Child)->relation = RoleFeel::RelativeAndParent | RoleFeel::Friend;
  Record(Player, Child)->SetRelationFlags(0);
  // Friendship was in the same record and ends, the family part stays.
  EXPECT_EQ(Record(Player, Child)->relation, RoleFeel::RelativeAndParent);  // and stays among the family
  // Taken back, because a child of the player's would count in the family checks below.
  Record(Player, Child)->relation = 0;
  const std::string sister = "100016", brother = "100095";
  // These two are kin by the tables, without a record made here.
  EXPECT_FALSE(RelationSystem::MayLove(sister, brother) || RelationSystem::MayLove(brother, sister));

  // A child makes its other parent's family one's own.
  const std::string father = "100028", grandfather = "100005";
  EXPECT_TRUE(RelationSystem::MayLove(Player, grandfather));
  // Two people become parents of the same child, though there is no tie between the two
  // themselves.
  for (const std::string& parent : {Player, father}) Record(parent, Child)->relation = RoleFeel::RelativeAndParent;
  // The father's father is now family in both directions. The father isn't, or parents of a child
  // couldn't love each other.
  EXPECT_FALSE(RelationSystem::MayLove(Player, grandfather) || RelationSystem::MayLove(grandfather, Player));
  EXPECT_TRUE(RelationSystem::MayLove(Player, father));
}

TEST_F(RelationActionsTest, NobodyCourtsTheMarried) {
  const std::string wife = "100094", husband = "100093";
  // One of a couple is refused to a third, whichever of the two is asked about and whoever asks.
  EXPECT_FALSE(RelationSystem::MayLove(Player, wife) || RelationSystem::MayLove(husband, Player));
  EXPECT_TRUE(RelationSystem::MayLove(husband, wife));
  // Written straight into the record, past the rule that would refuse it. Starting the system must
  // not take it away.
  Record(Player, wife)->relation = RoleFeel::Lover;  // from an older record
  relations->_Start();
  EXPECT_EQ(Kinds(Player, wife), RoleFeel::Lover);
}

TEST_F(RelationActionsTest, WhoMattersComesFirst) {
  const std::string sweetheart = Bo, begun = Ann, newFace = "100092", cool = "100095";
  Record(Player, sweetheart)->relation = RoleFeel::Lover;
  Record(begun, Player)->SetFeelValue(50);
  Record(cool, Player)->SetFeelValue(-10);
  std::vector<Ref<Role>> people;
  // Put in exactly the wrong order, so that a sort which does nothing is noticed.
  for (auto& id : {cool, newFace, begun, sweetheart}) people.push_back(roles->GetRole(id));
  relations->SortByNearness(people);
  Ids order;
  for (auto& one : people) order.push_back(one->tid);
  // A lover comes first even without any feeling noted, then a liked person, then a stranger at 0,
  // and last one who is disliked.
  EXPECT_EQ(order, (Ids{sweetheart, begun, newFace, cool}));
}

TEST_F(RelationActionsTest, Children) {
  roles->GetRole(Ann)->SetSex(RoleSex::Female);
  player->SetSex(RoleSex::Male);
  player->SetClassId("1");  // where the child will live
  Record(Ann, Player)->SetFeelValue(Role::FeelMax());
  const int money = player->Money();
  // A child comes by chance. The limit keeps the test from running forever if none does.
  int tries = 0;
  while (Children().empty() && ++tries < 50) player->MakeLove(roles->GetRole(Ann));
  ASSERT_EQ(Children().size(), 1u);
  const std::string id = Children()[0];
  Role* child = roles->GetRole(id);
  EXPECT_EQ(child->Age(), 0);
  EXPECT_LT(player->Money(), money);
  // Both parents get the same tie, and the child gets one to each, with half of the highest regard
  // from the beginning.
  for (auto& parent : {Player, Ann}) {
    EXPECT_EQ(Kinds(parent, id), RoleFeel::RelativeAndParent);
    EXPECT_EQ(Kinds(id, parent), RoleFeel::RelativeAndChild);
    EXPECT_EQ(relations->GetFeel(id, parent), Role::FeelMax() / 2);
  }
  EXPECT_FALSE(RelationSystem::MayLove(Player, id));
  // As many tries again as the first child was allowed, so that none coming isn't just bad luck.
  for (tries = 0; tries < 50; ++tries) player->MakeLove(roles->GetRole(Ann));
  EXPECT_EQ(Children().size(), 1u);  // while the first is small

  // What a child is given stays the same thing.
  Ref<Thing> sword = player->AddThing("2006", 1);
  ASSERT_TRUE(sword->IsUnique());
  player->GiveGifts({Make<ThingGetEntry>(sword->id, 1)}, child, -1);
  // The same object changes hands. A copy would have another address, and whatever refers to the
  // sword would point to the wrong one.
  EXPECT_EQ(child->GetThing(sword->id), sword.Get());
  EXPECT_TRUE(sword->inherit && sword->owner == child && sword->count == 1 && !player->GetThing(sword->id));
}

TEST_F(RelationActionsTest, SoManyTalksAYear) {
  const int limit = Value(C::Global(Constant::TalksAYear)).ToInt();
  for (int i = 0; i < limit + 2; ++i) relations->Talk(Ann, false);
  // Each talk up to the limit is worth 50, and the two beyond it nothing.
  EXPECT_EQ(Feel(Ann), 50 * limit);
  relations->Talk(Bo, false);
  // The limit is counted for each person, so Bo can still be talked to.
  EXPECT_EQ(Feel(Bo), 50);
  const int money = player->Money();
  // Collects what a talk with money can bring and cost. Sixty rounds are there to meet each
  // outcome of the chance at least once.
  std::set<int> gains, prices;
  for (int i = 0; i < 60; ++i) {
    relations->Deserialize(RelationSystem().Serialize(nullptr), nullptr);  // a new year
    // From 0, so that the feeling afterwards is the gain itself.
    Record(Ann, Player)->SetFeelValue(0);
    const int before = player->Money();
    relations->Talk(Ann, true);
    gains.insert(Feel(Ann));
    prices.insert(before - player->Money());
  }
  EXPECT_EQ(gains, (std::set{0, 55, 60}));
  // There is no 0 among the prices, though there is one among the gains: a talk that brings
  // nothing is paid for all the same.
  EXPECT_EQ(prices, (std::set{4, 8}));
  EXPECT_LT(player->Money(), money);
}

TEST_F(RelationActionsTest, PeopleSayEverythingBeforeTheyRepeatThemselves) {
  Role* ann = roles->GetRole(Ann);
  auto lines = [](const std::string& row) { return Split(C::FindRow("talk", row)->Text("lines"), ";"); };
  // Own lines come in the order of the column, and after two of them it is a wish's turn.
  const Ids own = Split(ann->Column("talk").ToStr(), ";");
  EXPECT_EQ(relations->NextTalk(ann), C::Text(own[0]));
  EXPECT_EQ(relations->NextTalk(ann), C::Text(own[1]));
  const std::string wish = relations->NextTalk(ann);
  int named = 0;
  // The wish has to name something from the person's likes, whichever it is.
  for (auto [id, taste] : ann->Likes().Each()) named += wish.find(Thing::GetShowName(id.Str())) != wish.npos;
  EXPECT_GT(named, 0) << wish;

  // A foe is one between their own lines, also after a start of the game.
  Record(Player, Ann)->relation = RoleFeel::Hatred;
  const std::string saved = relations->Serialize(nullptr);
  relations->Deserialize(saved, nullptr);
  // The third own line comes now: the record remembers how far the talk had got, and the foe's
  // line waits until after it.
  EXPECT_EQ(relations->NextTalk(ann), C::Text(own[2]));
  EXPECT_EQ(relations->NextTalk(ann), C::Text(lines("foe")[0]));
  Record(Player, Ann)->relation = 0;
  std::set<std::string> said;
  // insert says whether the line is new, so the first repetition within twenty fails with its
  // number.
  for (int i = 0; i < 20; ++i) EXPECT_TRUE(said.insert(relations->NextTalk(ann)).second) << i;

  // One's own child grows into what it says, and siblings don't say the same.
  Role* child = roles->GetRole(Bo);
  Record(Player, Bo)->relation = RoleFeel::RelativeAndParent;
  child->ConfigRow()->Set("like", "3001-0.5");
  // Born this very round, so the lines are those for the smallest. Three in a row come from them,
  // where an older one would put a wish third.
  child->ConfigRow()->Set("born", game->round);
  for (size_t i : {0, 1, 2}) EXPECT_EQ(relations->NextTalk(child), C::Text(lines("child0")[i]));  // no wishes yet
  // Seven years before round 0, which is past the age of six where the next lines begin, and
  // wishes with them.
  child->ConfigRow()->Set("born", -7);
  for (size_t i : {0, 1}) EXPECT_EQ(relations->NextTalk(child), C::Text(lines("child6")[i]));
  EXPECT_EQ(relations->NextTalk(child), C::Format(4449, {Thing::GetShowName("3001")}));
}

TEST_F(RelationActionsTest, Presents) {
  Role* ann = roles->GetRole(Ann);
  int raw = 0;
  const auto liked = Gift("3031", 10), plain = Gift("3001", 10);
  const int price = roles->GetRole(Player)->GetThing("3031")->BasePrice();
  // What somebody likes counts 1.2 times. The raw worth comes back separately, without that.
  EXPECT_EQ(player->GiftValue(liked, ann, raw, true), Truncate(price * 10 * 1.2f));
  EXPECT_EQ(raw, price * 10);
  // Ten are in the bag, so 999 are worth no more than ten, and a thing that doesn't exist adds
  // nothing.
  EXPECT_EQ(player->GiftValue({Make<ThingGetEntry>("3031", 999), Make<ThingGetEntry>("nothing", 1)}, ann, raw, true),
            Truncate(price * 10 * 1.2f));
  // Asking for the worth takes nothing away.
  EXPECT_EQ(player->CountOf("3031"), 10);

  const int most = relations->GetGiveRoundMax(Player, ann, true);
  EXPECT_EQ(most, Value(C::Global(Constant::GiftFeelAYear)).ToInt());
  relations->Give(Player, Gift("3405", 50), ann);
  // Fifty would be worth more, but the feeling stops at the year's limit. The things are gone
  // nevertheless.
  EXPECT_EQ(Feel(Ann), most);
  EXPECT_EQ(player->CountOf("3405"), 0);
  EXPECT_EQ(relations->GetGiveRoundMax(Player, ann, true), 0);
  relations->Give(Player, liked, ann);  // refused, so it stays
  EXPECT_EQ(player->CountOf("3031"), 10);
  // Without regard to what was given this year, the limit grows with the tie: once for a friend,
  // three times for a master.
  for (auto [kinds, times] : {std::pair{RoleFeel::Friend, 1}, {RoleFeel::Master, 3}}) {
    Record(Player, Ann)->relation = kinds;
    EXPECT_EQ(relations->GetGiveRoundMax(Player, ann, false), most * times);
  }
}

TEST_F(RelationActionsTest, AskingAndParting) {
  Role* equal = roles->GetRole(Equal);
  auto ask = [&](int kind, const Role::Gifts& gifts) { relations->CreateRelation(Player, kind, gifts, equal); };
  // A tie of family makes the question impossible, which has to come out before the gift is taken.
  Record(Player, Equal)->relation = RoleFeel::Relative;
  ask(RoleFeel::Lover, Gift(Umbrella));
  EXPECT_EQ(player->CountOf(Umbrella), 1);  // refused before it was offered
  Record(Player, Equal)->relation = 0;
  Record(Equal, Player)->SetFeelValue(10);
  const auto stool = Gift(Stool);
  ask(RoleFeel::Master, stool);
  // The refused question was the one of this year. The chance below is 1 with the same stool, so
  // nothing else stands in the way.
  EXPECT_EQ(Kinds(Player, Equal), 0);  // one question a year

  EXPECT_EQ(player->RelationChance(RoleFeel::Master, stool, equal), 1);
  Record(Equal, Player)->SetFeelValue(RoleFeel::HatredFeel);
  // Hatred leaves a third of the chance.
  EXPECT_FLOAT_EQ(player->RelationChance(RoleFeel::Master, stool, equal), 1 / 3.0f);
  Record(Equal, Player)->SetFeelValue(10);
  // Asks by the role itself, which doesn't count the questions of the year as the system does.
  player->AskRelation(RoleFeel::Master, stool, equal);
  // Whoever becomes a master is a friend as well, and the regard rises to its cap.
  EXPECT_EQ(Kinds(Player, Equal) & RoleFeel::AllGood, RoleFeel::Master | RoleFeel::Friend);
  EXPECT_EQ(Feel(Equal), Role::FeelCap());
  EXPECT_EQ(player->CountOf(Stool), 0);

  // Who brings enough loses nothing of the other's regard.
  for (auto [gifts, loss] : {std::pair{Gift("5001", 300), 0}, {Role::Gifts(), 250}}) {
    Record(Player, Equal)->relation = RoleFeel::Master;
    Record(Player, Equal)->SetFeelValue(500);
    Record(Equal, Player)->SetFeelValue(700);
    player->GiveRelationGifts(RoleFeel::Master, gifts, equal);
    EXPECT_EQ(Kinds(Player, Equal), 0);
    EXPECT_EQ(Feel(Equal), 700 - loss);
  }
  EXPECT_LT(player->RelationChance(RoleFeel::Master, {}, equal), 1);
  EXPECT_EQ(player->AskRelationRefusal(RoleFeel::Master, {}, roles->GetRole(Ann)),
            C::Format(3165, {roles->GetRole(Ann)->DisplayName()}));
}

TEST_F(RelationActionsTest, OfTwoTheStrongerTeaches) {
  Role* equal = roles->GetRole(Equal);
  Record(Equal, Player)->SetFeelValue(Role::FeelCap());
  // The player asks the same question in both rounds. Only the strength is turned round, and with
  // it who is called the master of whom.
  for (auto [stronger, other, tie] : {std::tuple{equal, player.Get(), 21081}, {player.Get(), equal, 28303}}) {
    stronger->SetProp("atk", other->Power());
    // The power is remembered, and must be worked out again after the change.
    stronger->SetPowerDirty(true);
    player->AddThing(Stool, 1);
    player->AskRelation(RoleFeel::Master, Gift(Stool), equal);
    EXPECT_EQ(RelationText::OfOne(Kinds(Player, Equal)), C::Text(tie));
    EXPECT_EQ(Teaching::MayLearn(*equal), stronger == player);
    // Parts them again, or the second round would begin with the tie of the first. Friendship may
    // remain.
    player->GiveRelationGifts(RoleFeel::Master, Gift("5001", 300), equal);
    EXPECT_EQ(Kinds(Player, Equal) & ~RoleFeel::Friend, 0);
  }
}

// Who brought somebody up, in a life that began before anybody asked about that.
TEST_F(RelationActionsTest, FamilyIsForLife) {
  const std::string parent = "100111";
  // An older record can call this parent a lover. It is written directly, since the rule would
  // refuse it.
  Record(Player, parent)->relation = Record(parent, Player)->relation = RoleFeel::Lover;
  // Starting puts it right on both sides, and the tables' family takes the place of love.
  relations->_Start();
  EXPECT_EQ(Kinds(Player, parent), RoleFeel::RelativeAndChild);
  EXPECT_EQ(Kinds(parent, Player), RoleFeel::RelativeAndParent);
  for (auto& [a, b] : {std::pair(Player, parent), {parent, Player}}) {
    EXPECT_FALSE(RelationSystem::MayLove(a, b));
    // Asks for love on top of the family tie. The flag is dropped and the rest is kept.
    Record(a, b)->SetRelationFlags(Kinds(a, b) | RoleFeel::Lover);
    EXPECT_FALSE(Kinds(a, b) & RoleFeel::Lover);
    // Parting ends ties that were chosen, and must leave this one standing.
    roles->GetRole(a)->GiveRelationGifts(RoleFeel::Relative, {}, roles->GetRole(b));
    EXPECT_TRUE(Kinds(a, b) & RoleFeel::Relative);
  }
}

TEST_F(RelationActionsTest, WhatIsPaidWasNamed) {
  const int price = player->PlanDayOut(roles->GetRole(Ann)).price;
  ASSERT_GT(price, 0);
  // One coin too few: nothing happens, and the day isn't used up either, since the next try
  // succeeds.
  player->SetMoney(price - 1);
  relations->PlayWith(Ann);
  EXPECT_EQ(Feel(Ann), 0);
  player->SetMoney(price);
  relations->PlayWith(Ann);
  EXPECT_GT(Feel(Ann), 0);
  // The purse is exactly empty, so the price taken is the one the plan had named.
  EXPECT_EQ(player->Money(), 0);
  player->SetMoney(100000);
  relations->PlayWith(Child);
  EXPECT_EQ(Feel(Child), 0);
}

TEST_F(RelationActionsTest, ADayOut) {
  relations->PlayWith(Ann);
  EXPECT_TRUE(Feel(Ann) > 0 && Feel(Ann) <= 100);
  const int once = Feel(Ann);
  relations->PlayWith(Ann);
  // The same person a second time in a year brings nothing.
  EXPECT_EQ(Feel(Ann), once);
  relations->PlayWith(Bo);
  relations->PlayWith("100003");
  EXPECT_EQ(Feel("100003"), 0);  // two people a year

  // One short of the cap, so that this day leads over it. The regard then jumps to the maximum and
  // the other grows stronger.
  Record(Ann, Player)->SetFeelValue(Role::FeelCap() - 1);
  const int power = roles->GetRole(Ann)->Power();
  // By the role and not by the system, whose two people for this year are used up.
  player->PlayWith(roles->GetRole(Ann));
  EXPECT_EQ(Feel(Ann), Role::FeelMax());
  EXPECT_GT(roles->GetRole(Ann)->Power(), power);
}

TEST_F(RelationActionsTest, ATeam) {
  // The player sits in seat 0, and the others follow from 1.
  EXPECT_EQ(player->Seats().SeatOf(Player), 0);
  relations->AddTeamMember(Player, Ann);  // doesn't know the player
  EXPECT_TRUE(player->Team().empty());
  auto join = [&](const std::string& id) {
    Record(id, Player)->SetFeelValue(Role::FeelCap());
    Record(Player, id)->relation = RoleFeel::Friend;
    // An invitation can fail by chance, so it is repeated until it succeeds. Thirty failures are
    // taken for a real refusal.
    for (int i = 0; i < 30 && !player->InTeam(id); ++i) player->InviteTeamMember(id);
    return player->InTeam(id);
  };
  Record(Player, Ann)->AddRelationFlag(RoleFeel::Master, 0);
  // at(0) throws if the tie brought no such thing, instead of reading past the end.
  Ref<Thing> bond = player->GetThingsByTid("6101").at(0);
  EXPECT_FALSE(bond->eq);
  EXPECT_EQ(player->TeamMind(), player->Mind());  // only looked at: who comes later still counts
  EXPECT_TRUE(join(Ann));
  // The bond is in force only while the other is in the team, so it goes on here and off when Ann
  // is removed.
  EXPECT_TRUE(bond->eq);
  EXPECT_EQ(player->SeatOf(Ann), 1);
  EXPECT_EQ(roles->GetRole(Ann)->TeamLeader(), player.Get());
  EXPECT_FALSE(join(Child));
  for (auto* id : {"100002", "100003", "100004", "100005"}) EXPECT_TRUE(join(id)) << id;
  // Ann and four others fill the five places for people. A pet has one of its own, so the goat
  // still gets in.
  EXPECT_FALSE(join("100006"));
  EXPECT_TRUE(join(Goat));
  EXPECT_TRUE(player->TeamPet());
  EXPECT_FALSE(join("99101"));

  // Own mind pays first, then that of the team.
  const int64_t own = player->Mind(), all = player->TeamMind();
  EXPECT_GT(all, own);
  // The argument is what shall be left, not what is spent. With 1000 of one's own and 5000 in all
  // it would be 3970: the 1000 go first, and the team gives the last 30.
  player->SpendTeamMind(all - own - 30);
  EXPECT_EQ(player->Mind(), 0);
  EXPECT_EQ(player->TeamMind(), all - own - 30);

  // Ann was asked through the system at the beginning, and that counts for the year. The others
  // were invited by the role itself, so Bo can be sent away.
  EXPECT_FALSE(relations->RemoveTeamMember(Player, Ann));  // was asked this year
  EXPECT_TRUE(relations->RemoveTeamMember(Player, Bo));
  EXPECT_FALSE(relations->RemoveTeamMember(Player, Bo));
  EXPECT_EQ(player->SeatOf(Bo), -1);
  // The role's own call doesn't ask about the year.
  EXPECT_TRUE(player->RemoveTeamMember(Ann));
  EXPECT_FALSE(bond->eq);

  // No regard is as bad as dislike for staying: at the turn of the year both leave, and 100005,
  // still at the cap, remains.
  Record("100003", Player)->SetFeelValue(0);
  Record("100004", Player)->SetFeelValue(-5);
  Ref<PlaceSystem> places = Start<PlaceSystem>();
  game->SetPlace("3");
  // Looks among the roles that the place shows, which has to follow the team.
  auto isHere = [&](const std::string& id) { return Contains(game->place->GetRoles(), roles->GetRole(id)); };
  EXPECT_TRUE(isHere("100003"));
  relations->_UpdateRound();
  EXPECT_EQ(player->Team(), (Ids{"100005", Goat}));
  EXPECT_TRUE(isHere("100005"));
  EXPECT_FALSE(isHere("100003") || isHere("100004")) << "who went home is there";
}

TEST_F(RelationActionsTest, ASect) {
  Ref<PlaceSystem> places = Start<PlaceSystem>();
  // A place is spoken to through its role. Feelings for the sect as a whole are those of this
  // role.
  const std::string town = "1", members = places->GetPlace(town)->PlaceRoleId(), worker = "100005", stranger = "100012";
  // Clears what was asked and done this year, which several steps below wait for.
  auto newYear = [&] { relations->_UpdateRound(); };
  ASSERT_EQ(Kinds(Player, members), 0);
  player->SetMoney(0);
  player->SetGood(0);
  relations->EnterClass(town);
  // Refused, yet the question is used up, as the next try shows.
  EXPECT_EQ(player->ClassId(), "");
  EXPECT_EQ(player->ClassName(), C::Text(3209));
  EXPECT_EQ(player->CanManage(player.Get()), -1);

  // Those who are liked there are let in, but only next year, since they asked.
  Record(members, Player)->SetFeelValue(Role::FeelMax());
  relations->EnterClass(town);
  EXPECT_EQ(player->ClassId(), "");
  newYear();
  relations->EnterClass(town);
  EXPECT_EQ(player->ClassId(), town);
  EXPECT_TRUE(places->GetPlace(town)->HasMember(Player));
  // Classmates are those of the player's place, so this holds only after entering.
  EXPECT_TRUE(Role::IsPlayerClassmateOf(worker) && !Role::IsPlayerClassmateOf(stranger));
  EXPECT_EQ(Feel(worker), Value(C::Global(Constant::NewcomerFeel)).ToInt());
  EXPECT_NE(player->ClassPostText(), C::Text(3849));
  // Being a member isn't enough to manage others; it changes with the post below.
  EXPECT_EQ(player->CanManage(roles->GetRole(worker)), -1);

  // One's own sect keeps what it is given, and thanks with contribution.
  Role* people = roles->GetRole(members);
  const int had = people->CountOf("3405");
  const int liked = Feel(members);
  player->GiveGifts(Gift("3405", 2), people, -1);
  EXPECT_EQ(people->CountOf("3405"), had + 2);
  // Unlike with a person, the things do not raise the sect's regard: they turn into contribution.
  EXPECT_EQ(Feel(members), liked);
  EXPECT_EQ(places->GetPlace(town)->GetMember(Player)->Contri(), 180);
  player->GiveGifts(Gift("3405", 2), people, -1);
  // The second gift runs into the limit for merit in a year, and the mark stops there.
  EXPECT_EQ(relations->ContriMark, Value(C::Global(Constant::GiftMeritAYear)).ToInt());

  // Inviting somebody from elsewhere, and sending them away.
  places->GetPlace(town)->SetMemberPos(places->GetPlace(town)->GetMember(Player).Get(), 300);
  EXPECT_EQ(player->CanManage(roles->GetRole(worker)), 1);
  const std::string leader = places->GetPlace(town)->GetLeader()->tid;
  // The leader is now the player. Feelings are set to 0 so that the chance is the same whatever
  // happened before.
  Record(stranger, leader)->SetFeelValue(0);
  int cost = 0;
  // Noted first, because the invitation overwrites it.
  const std::string home = roles->GetRole(stranger)->ClassId();
  EXPECT_TRUE(relations->InviteToClass(town, stranger, true, cost));  // half a chance, and money is the other half
  // The price follows the power of the person invited, with the fraction cut off.
  EXPECT_EQ(cost, Truncate(Place::InvitePowerRatio() * static_cast<float>(roles->GetRole(stranger)->Power())));
  // Already a member, so there is nobody to invite.
  EXPECT_FALSE(relations->InviteToClass(town, stranger, true, cost));
  EXPECT_EQ(roles->GetRole(stranger)->ClassId(), town);
  EXPECT_FALSE(places->GetPlace(home)->HasMember(stranger));
  relations->RemoveFromClass(town, stranger, false);
  // With false the request may be refused, and is. With true it is carried out.
  EXPECT_TRUE(places->GetPlace(town)->HasMember(stranger));
  relations->RemoveFromClass(town, stranger, true);
  EXPECT_FALSE(places->GetPlace(town)->HasMember(stranger));
  EXPECT_EQ(roles->GetRole(stranger)->ClassId(), "");

  const int before = player->Money();
  relations->LeaveClass(town);
  EXPECT_EQ(player->ClassId(), town);  // came only this year
  newYear();
  // Noted after the new year, so that only the leaving itself is measured.
  const int worth = Feel(worker);
  relations->LeaveClass(town);
  EXPECT_EQ(player->ClassId(), "");
  EXPECT_FALSE(places->GetPlace(town)->HasMember(Player));
  EXPECT_LT(player->Money(), before);
  // Leaving costs three times the regard that coming in had brought with each colleague, so going
  // in and out is no gain.
  EXPECT_EQ(Feel(worker), worth - 3 * Value(C::Global(Constant::NewcomerFeel)).ToInt());
}
