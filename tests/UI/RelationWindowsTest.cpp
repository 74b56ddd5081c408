// The window of ties and the list of everybody the player is bound to, as a player uses them.
#include <gtest/gtest.h>

#include "Engine/Core/Dice.h"
#include "Engine/UI/Dropdown.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Relation/UIRelationFilter.h"
#include "UI/Thing/UIThingSelItem.h"
#include "tests/Game/BeginLife.h"

// Walks one tie through its life: what may be offered at which age, the gift that wins a lover,
// and the break from the list. The steps share one game, so the age, sex and power set early still
// count later on.
TEST(RelationWindows, AskBreakOffAndList) {
  Driver driver;
  BeginLife(driver);
  Role& player = *GameUtil::CurGame()->player;
  RelationSystem& relations = *RelationSystem::active;
  const std::string friendly = "100020", child = "100007";  // a grown woman, and a boy
  // Opens the window on that person and counts the kinds of tie in its dropdown. Later calls drop
  // the count and use this only to open the window.
  auto offers = [&](const std::string& id) {
    GameUtil::ShowWindow("UIRelationMgr", id + ";1");
    return driver.Find("dropRelationType")->Get<Dropdown>()->Options().size();
  };

  // What can't be isn't offered: love between adults only, and nothing to one's family that they are already.
  GameUtil::CurGame()->SetPlayerSex(RoleSex::Male);
  player.SetAge(17);
  EXPECT_EQ(offers(friendly), 2u);
  player.SetAge(20);
  // The player is 20 by now, so it is the boy's own age that keeps the count at 2. The grown woman
  // gives 3 at the same age.
  EXPECT_EQ(offers(child), 2u);
  EXPECT_EQ(offers("100111"), 1u);  // brought the player up
  EXPECT_EQ(offers(friendly), 3u);

  // Whoever was a master stays one, however strong the player has become.
  relations.GetRelation(GameUtil::PlayerId, true)->GetFeel("100005", true)->SetRelationFlags(RoleFeel::Master);
  // Twice the master's power, so strength alone would speak against the tie. The power is worked
  // out from properties, hence the dirty mark after each change of atk.
  player.SetProp("atk", RoleSystem::active->GetRole("100005")->Power() * 2);
  player.SetPowerDirty(true);
  offers("100005");
  driver.Expect(C::Text(3139));
  offers("100072");
  driver.Expect(C::Text(28400));

  // The feeling set here is hers for the player, not the player's for her. It has to be there
  // before the offer, as do the power and the money for the gift.
  relations.GetRelation(friendly, true)->GetFeel(GameUtil::PlayerId, true)->SetFeelValue(Role::FeelCap());
  player.SetProp("atk", RoleSystem::active->GetRole(friendly)->Power());  // no weaker than half of the other
  player.SetPowerDirty(true);
  player.SetMoney(100000);
  // Asks the relation system anew at each call, so the same check serves before and after the
  // break.
  auto bond = [&] { return relations.GetSpecialRelation(GameUtil::PlayerId, friendly) & RoleFeel::Lover; };
  offers(friendly);
  driver.Tap("listThings/viewport/content/0/bg");
  driver.Tap("BtnMax");
  driver.Tap("UIDialogGive/btnPositive");
  driver.Tap("btnRight");
  EXPECT_TRUE(bond());
  driver.Step(1);
  driver.Key("Escape");

  GameUtil::ShowWindow("UIRelation", "3");
  driver.Expect(RoleSystem::active->GetRole(friendly)->DisplayName());
  EXPECT_TRUE(driver.Find("btnLove"));
  driver.Tap("mgr");
  driver.Tap("btnLeft");
  // The focus starts on the answer that refuses, so Enter alone would leave the tie as it was.
  driver.Key("Right");  // away from "not now"
  driver.Key("Enter");
  EXPECT_FALSE(bond());
  EXPECT_FALSE(driver.Find("btnLove"));
  driver.Step(1);
}

// Three names are typed in turn for one child. The first two are turned down and must leave the
// name from birth, so the one that is accepted has to come last.
TEST(RelationWindows, AChildKeepsItsNameWhenNoneWasTyped) {
  Driver driver;
  BeginLife(driver);
  Ref<Role> child =
      RoleSystem::active->GetRole(RoleSystem::active->RandomChild(GameUtil::CurGame()->player.Get())->Text("id"));
  const std::string born = child->DisplayName();
  GameUtil::ShowWindow("UIRelationChild", GameUtil::PlayerId + ";" + child->tid);
  driver.Step(1);
  for (auto [typed, name] : {std::pair<const char*, std::string>{"a;b<c", born}, {" ", born}, {"小毛", "小毛"}}) {
    driver.Tap("OnBtnSetName");
    driver.Fill("UIDialogInput/inputField", typed);
    driver.Key("Enter");
    EXPECT_EQ(child->DisplayName(), name) << typed;
  }
}

// Gives the largest present in two windows, first as part of asking for a tie, then as a plain
// gift. In both the Max button has to stop at what still has an effect, though the purse holds far
// more.
TEST(RelationWindows, PresentsEndWhereMoreDoesNothing) {
  Driver driver;
  BeginLife(driver);
  Role& player = *GameUtil::CurGame()->player;
  player.SetAge(30);
  player.AddMoney(5000);
  GameUtil::ShowWindow("UIRelationMgr", "100020;0");
  driver.Step(0.5);
  driver.Tap("UIRelationMgr/listThings/0/bg");  // the purse
  driver.Tap("UIDialogGive/BtnMax");
  driver.Tap("UIDialogGive/btnPositive");
  EXPECT_TRUE(driver.Shows(std::to_string(RelationText::FullGift(RoleFeel::Master, true))));
  driver.Key("Escape");

  RelationSystem& relations = *RelationSystem::active;
  // Both are read before anything is given: the room shrinks with each gift, and the money is what
  // the last check compares with.
  const int money = player.Money(),
            room = relations.GetGiveRoundMax(GameUtil::PlayerId, RoleSystem::active->GetRole("100020").Get(), true);
  GameUtil::ShowWindow("UIRoleGive", "100020");
  driver.Step(0.5);
  driver.Tap("UIRoleGive/listThings/0/bg");
  driver.Tap("UIDialogGive/BtnMax");
  driver.Tap("UIDialogGive/btnPositive");
  // A second tap on a chosen thing takes it back, and its number returns to -1. The third tap must
  // then choose it afresh, as if nothing had happened.
  driver.Tap("UIRoleGive/listThings/0/bg");  // not that after all
  auto* purse = driver.Find("UIRoleGive/listThings")->GetAllBelow<UIThingSelItem>().at(0);
  EXPECT_EQ(purse->Number(), -1);
  driver.Tap("UIRoleGive/listThings/0/bg");
  driver.Tap("UIDialogGive/BtnMax");
  driver.Tap("UIDialogGive/btnPositive");
  driver.Tap("UIRoleGive/BtnGive");
  // The whole room is filled by one gift, and more than half of the money stays. With 5000 or more
  // in the purse, a Max that took everything would fail here.
  EXPECT_EQ(relations.GetFeel("100020", GameUtil::PlayerId), room);
  EXPECT_GT(player.Money(), money / 2);
}

// Three people differ in one thing each: the child is family, one likes the player by 50, and the
// other has nothing set. The choice made in the filter window outlives that window and acts on any
// list passed to the filter.
TEST(RelationWindows, ShowsOnlySomeInTheOrderOneLikes) {
  Driver driver;
  BeginLife(driver);
  const std::string liked = "100020", child = "100007", other = "100001";
  RelationSystem& relations = *RelationSystem::active;
  relations.GetRelation(GameUtil::PlayerId, true)->GetFeel(child, true)->SetRelationFlags(RoleFeel::RelativeAndParent);
  relations.GetRelation(liked, true)->GetFeel(GameUtil::PlayerId, true)->SetFeelValue(50);
  // The filter works on the list in place, so each call hands it a fresh one in the same order.
  // What comes back shows both who was dropped and how the rest were sorted.
  auto shown = [&] {
    Ids ids{liked, child, other};
    UIRelationFilter::Apply(ids);
    return ids;
  };
  EXPECT_EQ(shown(), (Ids{liked, child, other}));
  GameUtil::ShowWindow("UIRelation", "1");
  driver.Step(1);
  driver.Key("Escape");
  GameUtil::ShowWindow("UIRelationFilter");
  driver.Step(1);
  driver.Tap("tabFilter/2");
  driver.Tap("tabSort/1");
  driver.Tap("UIRelationFilter/ok");
  // The child is filtered out, and the one with no feeling set comes before the one with 50, the
  // reverse of the order passed in.
  EXPECT_EQ(shown(), (Ids{other, liked}));
  GameUtil::ShowWindow("UIRelationFilter");
  driver.Step(1);
  driver.Tap("tabFilter/1");
  driver.Tap("UIRelationFilter/ok");
  EXPECT_EQ(shown(), Ids{child});

  // Friends who aren't among them are friends all the same, and those of the next life are seen.
  relations.GetRelation(GameUtil::PlayerId, true)->GetFeel(other, true)->SetRelationFlags(RoleFeel::Friend);
  GameUtil::ShowWindow("UIRelation", "1");
  driver.Step(1);
  EXPECT_TRUE(driver.Shows(C::Text(25233)));
  GameUtil::CurGame()->StopGame();
  // Ending the game drops the filter and the sorting, so all three are back in the order given.
  EXPECT_EQ(shown(), (Ids{liked, child, other}));
}

// Both people are friends with the same strong feeling, so only who they are can decide whether
// they may be asked along.
TEST(RelationWindows, OnlyThoseAreAskedAlongWhoCouldCome) {
  Driver driver;
  BeginLife(driver);
  const std::string passing = RoleSystem::active->RandomRoleConfig(100, "")->Text("id"), settled = "100020";
  // Sets their feeling for the player and the player's tie to them, then opens the list of
  // friends. Whoever was listed before stays a friend, so the second list holds both.
  auto listWith = [&](const std::string& id) {
    RelationSystem::Feeling(id, GameUtil::PlayerId)->SetFeelValue(Role::FeelMax() * 2);
    RelationSystem::Feeling(GameUtil::PlayerId, id)->SetRelationFlags(RoleFeel::Friend);
    GameUtil::ShowWindow("UIRelation", "1");
    driver.Step(1);
  };
  listWith(passing);
  EXPECT_FALSE(driver.Find("btnTeam"));
  listWith(settled);
  driver.Tap("btnTeam");
  EXPECT_TRUE(RelationSystem::active->TeamMark(settled));
  EXPECT_FALSE(RelationSystem::active->TeamMark(passing));
  EXPECT_FALSE(driver.Find("btnTeam")) << "everybody has been asked";
}

// Follows one attack from the button that offers it to the mark it leaves. The foe's evasion is
// brought down to zero, so the throw can't miss and the outcome doesn't hang on chance.
TEST(RelationWindows, SomethingIsThrownAtAFoe) {
  Driver driver;
  BeginLife(driver);
  Role& player = *GameUtil::CurGame()->player;
  player.SetAge(20);
  player.AddThing("2101", 5);
  const std::string who = "100020";
  Role& foe = *RoleSystem::active->GetRole(who);
  foe.AddProp("evd", -foe.Evd());  // what meets is used up
  Ref<RoleFeel> feeling = RelationSystem::active->GetRelation(who, true)->GetFeel(GameUtil::PlayerId, true);
  // The button may be missing or merely hidden; either counts as not offered. Hatred and an adult
  // player are both needed, and each is tried without the other.
  auto offered = [&] {
    GameUtil::ShowWindow("UIDialogAppoint", who);
    return driver.Find("BtnAttack") && driver.Find("BtnAttack")->Active();
  };
  EXPECT_FALSE(offered());
  RelationSystem::active->GetRelation(GameUtil::PlayerId, true)->GetFeel(who, true)->relation = RoleFeel::Hatred;
  player.SetAge(17);
  EXPECT_FALSE(offered());
  player.SetAge(20);
  ASSERT_TRUE(offered());

  driver.Step(1);
  // The state of the rules' dice is compared before and after. A look that rolled them would
  // change what happens later in the game.
  const std::string dice = Dice::Rules().State();
  driver.Tap("togDrop");
  EXPECT_EQ(Dice::Rules().State(), dice) << "what could be won is only looked at";
  driver.Tap("BtnAttack");
  driver.Tap("UIRoleAttack/BtnAttack");  // with nothing chosen
  driver.Key("Escape");
  const std::string needsAWeapon = "1501";  // in hand
  player.AddThing(needsAWeapon, 1);
  // The first round picks the thing that needs a weapon, which is refused: no ill feeling and no
  // mark. Once it is removed, the same tap on the first row picks 2101, and the attack goes
  // through.
  for (const bool works : {false, true}) {
    driver.Step(1);
    driver.Tap("BtnAttack");
    driver.Tap("listThings/viewport/content/0/bg");  // the dearest
    driver.Tap("UIRoleAttack/BtnAttack");
    driver.Step(1);
    EXPECT_EQ(feeling->Feel() < 0, works);
    EXPECT_EQ(RelationSystem::active->AttackMark(who), works);
    if (!works) player.RemoveThing(needsAWeapon, 1);
  }
  // Five were given and one was thrown. Neither the tap with nothing chosen nor the refused attack
  // used any up.
  EXPECT_EQ(player.CountOf("2101"), 4);
  EXPECT_TRUE(RelationSystem::active->AttackMark(who));

  GameUtil::ShowWindow("UIDialogAppoint", "100007");  // a boy with empty pockets, whom nobody fights
  driver.Step(1);
  EXPECT_EQ(driver.Find("UIDialogAppoint/list")->Get<ListCtrl>()->ItemCount(), 0);
}
