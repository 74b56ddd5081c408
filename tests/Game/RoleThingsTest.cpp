// What a role holds: adding, removing, wearing, and what it leaves when it is beaten.
#include "Framework/Common/Common.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "Game/Entity/State/RoleState.h"
#include "Game/Entity/Talent.h"
#include "Game/Entity/ThingFactory.h"
#include "Game/Entity/ThingGetEntry.h"
#include "tests/Game/Tables.h"

namespace {
// Holds a handful of table rows and listens to the role's events, so a test can compare both the
// outcome and the order in which it was told. The role it keeps is 99991, with place 1; 99990,
// with place 0, is made only where that difference counts.
struct RoleThingsTest : TablesTest {
  void SetUp() override {
    Tables(R"({
      "role": {
        "99990": {"id": 99990, "place": 0},
        "99991": {"id": 99991, "place": 1, "drop": "3001-50;3003-0", "drop_old": "1001-20", "drop_id": "0"}
      },
      "thing": {
        "1001": {"id": 1001, "type": 1, "param0": 0, "param3": "10;5", "param4": 1, "level": 3},
        "1002": {"id": 1002, "type": 1, "param0": 0, "param3": "10;5", "param4": 0},
        "2001": {"id": 2001, "type": 2, "param0": 0, "param3": "10;5", "param5": 1, "unique": 1},
        "2002": {"id": 2002, "type": 2, "param0": 0, "param5": 2, "unique": 1},
        "2003": {"id": 2003, "type": 2, "param0": 0, "param5": 1, "unique": 1, "level": 2},
        "3001": {"id": 3001, "type": 3, "param0": 9, "drop": 10},
        "3002": {"id": 3002, "type": 3, "param0": 4, "auto_use": 1},
        "3003": {"id": 3003, "type": 3, "param0": 9, "drop": 100},
        "5001": {"id": 5001, "type": 5, "drop": 100},
        "6001": {"id": 6001, "type": 6, "param0": 4},
        "8001": {"id": 8001, "type": 8, "param0": 5, "param1": "v 100 0 1", "param3": "3;0"}
      },
      "global": {"138": {"value": 1}}, "role_star": {"0": {"max_skill_star": 3}}
    })");
    for (auto* name : {"role_set_thing", "role_remove_thing", "equip"})
      Common::On(name, {heard.Get(), [this, name](Args& args) {
                          // The third argument, if there is one, is glued to the name. On an add
                          // it is the number asked for, so adding 5 reads role_set_thing5; an
                          // event with fewer arguments leaves its bare name.
                          events += std::string(name) + (args.size() > 2 ? args[2].ToStr() : "") + " ";
                        }});
    Common::On("role_add_thing", {heard.Get(), [this](Args& args) {
                                    // The listener answers AddThing through these two fields, so a
                                    // test steers the next add by setting cancel and allowed
                                    // beforehand. An allowed of -1 leaves the number as asked.
                                    role->addCancelled = cancel;
                                    role->addCountOverride = allowed;
                                  }});
  }
  static Ref<Role> Named(const char* id) {
    auto role = Make<Role>();
    role->tid = role->id = id;
    return role;
  }
  // Empties the log as it hands it out, so an expectation sees only what was told since the last
  // call.
  std::string Heard() { return std::exchange(events, ""); }

  Ref<Object> heard = Make<Object>();
  std::string events;
  bool cancel = false;
  int allowed = -1;
  Ref<Role> role = Named("99991");
};
}  // namespace

TEST_F(RoleThingsTest, WhatStacksIsOneObjectAndWhatIsUniqueIsManyButInAClass) {
  role->AddThing("3001", 2);
  role->AddThing("3001", 5);
  role->AddThing("2001", 3);
  // One event per call, with the number asked and not the total: the second says 5, though the
  // role then has 7.
  EXPECT_EQ(Heard(), "role_set_thing2 role_set_thing5 role_set_thing3 ");
  EXPECT_EQ(role->GetThings(ThingType::Item).size(), 1u);
  EXPECT_EQ(role->GetThingsByTid("2001").size(), 3u);
  EXPECT_EQ(role->CountOf("3001") * 10 + role->CountOf("2001"), 73);
  // One stack of 3001 and three separate 2001 make 4 objects, 3 of them no items.
  EXPECT_EQ(role->GetThings().size(), 4u);
  EXPECT_EQ(role->GetThingsExcept(ThingType::Item).size(), 3u);

  // With place 0 even a unique thing is a single object with a count, and its id is simply the id
  // of its table row.
  auto sect = Named("99990");
  EXPECT_EQ(sect->AddThing("2001", 3)->id, "2001");
  EXPECT_EQ(sect->GetThing("2001")->count, 3);
}

TEST_F(RoleThingsTest, AnAddCanBeRefusedOrTrimmed) {
  struct Case {
    bool cancel;
    int allowed, asked, added;
  };
  // In turn: cancelled; trimmed to nothing; 7 allowed but only 2 asked, so 2; 8 asked but 3
  // allowed, so 3; none asked, none added. Where nothing is added the result may be null, which
  // counts as 0 below.
  for (auto& c : {Case{true, -1, 2, 0}, {false, 0, 2, 0}, {false, 7, 2, 2}, {false, 3, 8, 3}, {false, -1, 0, 0}}) {
    cancel = c.cancel, allowed = c.allowed;
    auto thing = role->AddThing("3001", c.asked);
    EXPECT_EQ(thing ? thing->count : 0, c.added) << c.allowed;
    cancel = false, allowed = -1;
    // The 100 is more than any case adds and so clears the stack. Otherwise the 2 of the third
    // case would still be there in the fourth, and its count would be 5 instead of 3.
    role->RemoveThing("3001", 100);
  }
}

TEST_F(RoleThingsTest, TheLastOneTakesTheThingWithItButCountersStay) {
  for (auto* id : {"3001", "5001"}) role->AddThing(id, 4);
  // The reference keeps the thing alive after the role has let go of it, so its count can still be
  // read.
  Ref<Thing> nail = role->GetThing("3001");
  Heard();
  role->RemoveThing("3001", 3);
  EXPECT_EQ(Heard(), "role_set_thing ");
  // One is left and three are asked for: the count stops at 0 rather than going to -2.
  role->RemoveThing(nail->tid, 3);
  EXPECT_EQ(Heard(), "role_set_thing equip role_remove_thing ");
  EXPECT_EQ(nail->count, 0);
  EXPECT_FALSE(role->GetThing("3001"));
  role->AddThing("3001", 1);
  Heard();
  role->RemoveThing("3001");
  // Without a number the order differs: taking off and removing are told first, and role_set_thing
  // comes last.
  EXPECT_EQ(Heard(), "equip role_remove_thing role_set_thing ");

  // A thing of type 5 stays with the role at zero. By key the loss stops there, 10 from 4 giving
  // 0, while RemoveThing below goes on into debt: 4 - 10 = -6.
  role->RemoveThingByKey("5001", 10);
  EXPECT_EQ(role->GetThing("5001")->count, 0);
  role->AddThing("5001", 4);
  role->RemoveThing("5001", 10);
  EXPECT_EQ(role->CountOf("5001"), -6);

  role->AddThing("2001", 3);
  Heard();
  role->RemoveThing("2001", 2);  // each of them is told
  EXPECT_EQ(Heard(), "role_set_thing role_remove_thing role_set_thing role_remove_thing ");
  EXPECT_EQ(role->CountOf("2001"), 1);
}

TEST_F(RoleThingsTest, SomeThingsAreUsedOnReceiptAllOfThem) {
  int used = 0;
  Common::On("thing_use", {heard.Get(), [&] { ++used; }});
  role->IsPlayer = true;
  // The add still returns the thing although its whole count has been used up by then.
  EXPECT_TRUE(role->AddThing("3002", 3));
  EXPECT_EQ(used, 3);
  EXPECT_EQ(role->CountOf("3002"), 0);
  role->autoUse = false;
  role->AddThing("3002", 3);
  // With autoUse off the three are kept and nothing more is used: 3 * 10 + 3 = 33.
  EXPECT_EQ(role->CountOf("3002") * 10 + used, 33);
}

TEST_F(RoleThingsTest, ThingsFromText) {
  Role::Gifts got;
  // Entries read id-count-level-star, and a leading + puts the thing on. The last argument
  // multiplies the counts: 2 nails become 4, one sword becomes two. A level of 3.5 splits into
  // level 3 and progress 0.5. The 0 and the empty entry are skipped, and got has one element per
  // entry, not per object.
  role->AddThingsByText("3001-2;+2001-1-3.5-2;0;", &got, 2);
  ASSERT_EQ(got.size(), 2u);
  EXPECT_EQ(got[0]->id + std::to_string(got[0]->Count()), "30014");
  auto sword = role->GetEquipment(Equipment::Weapon);
  EXPECT_EQ(sword->Level() * 10 + sword->Star(), 32);
  EXPECT_EQ(sword->Prog(), 0.5f);
  EXPECT_EQ(role->CountOf("2001"), 2);
}

TEST_F(RoleThingsTest, AWeaponHasToFitTheSkill) {
  // Two weapons and two attack skills are put on in turn, and the later one takes the slot from
  // the earlier.
  role->AddThingsByText("+2001;+2002;+1001;+1002");
  EXPECT_EQ(role->GetEquipment(Equipment::Weapon)->tid, "2002");
  EXPECT_EQ(role->GetSkill(SkillKind::Atk)->tid, "1002");
  // The flag is a set of bits, compared with the weapon's param5, here 2. So 31 fits because it
  // contains 2, 1 does not, and 0 means bare hands, which fit only once the weapon is off.
  for (auto [flag, fits] : {std::pair{0, false}, {1, false}, {2, true}, {31, true}})
    EXPECT_EQ(role->CheckWeaponFlag(flag), fits) << flag;
  role->GetEquipment(Equipment::Weapon)->SetEquipped(false);
  EXPECT_TRUE(role->CheckWeaponFlag(0));
  EXPECT_FALSE(role->CheckWeaponFlag(2));
}

TEST_F(RoleThingsTest, WhoeverLosesWhatTheyWoreMakesDoWithTheNextBest) {
  role->AddThingsByText("+2001;2001;2002;2003;+1001");
  auto worn = [&] {
    auto weapon = role->GetEquipment(Equipment::Weapon);
    return weapon ? weapon->tid : "";
  };
  // The worn sword goes first. Of those that fit skill 1001, 2003 is next because its level is
  // higher, then the other 2001; 2002 does not fit and is taken only when nothing else is left.
  for (auto* next : {"2003", "2001", "2002", ""}) {  // the last sabre is no use to a swordsman, but nor are his hands
    role->RemoveThing(role->GetEquipment(Equipment::Weapon).Get(), 1);
    EXPECT_EQ(worn(), next);
  }
  role->AddThingsByText("+2001;2002;+1002");
  role->RemoveThing("2001", 1);
  EXPECT_EQ(worn(), "") << "to whoever fights with bare hands";
}

TEST_F(RoleThingsTest, SeveralCanForbidTheSame) {
  auto forbidden = [&] {
    std::string ids;
    for (auto* id : {"", "1001", "1002", "3001"})
      if (role->IsSkillForbidden(id)) ids += std::string(id) + ".";
    return ids;
  };
  // Kind 1 forbids the empty id, which shows as a lone dot, 2 both attack skills, 4 the item, 16
  // only 1001, whose param4 is 1. Kind 0 forbids the empty id and both skills, but not the item.
  for (auto [kind, ids] : {std::pair{1, "."}, {2, "1001.1002."}, {4, "3001."}, {16, "1001."}, {0, ".1001.1002."}}) {
    role->SetActionForbid(true, kind);
    role->SetActionForbid(true, kind);
    // Forbidding is counted: after two calls, one release is not enough. The last release below
    // has nothing left to undo and must do no harm.
    role->SetActionForbid(false, kind);
    EXPECT_EQ(forbidden(), ids) << kind;
    role->SetActionForbid(false, kind);
    role->SetActionForbid(false, kind);
    EXPECT_EQ(forbidden(), "") << kind;
  }
}

TEST_F(RoleThingsTest, TalentsOfAKind) {
  EXPECT_EQ(role->GetTalentValue(TalentKind::RoleLevel), 0);
  // The flag asks for a factor, so having no talent gives 1 instead of 0; a value of 250 makes it
  // 0.75.
  EXPECT_EQ(role->GetTalentValue(TalentKind::RoleLevel, true), 1);
  auto gift = As<Talent>(ThingFactory::Create("8001"));
  gift->SetValue(250);
  EXPECT_EQ(role->AddTalent(gift.Get(), 2)->Level(), 2);
  EXPECT_EQ(role->GetTalentValue(TalentKind::RoleLevel, true), 0.75f);
  gift->SetValue(500);
  role->AddTalent(gift.Get());  // has a better one
  // The role keeps a talent of its own: neither the change to the gift nor adding it again touches
  // the 250.
  EXPECT_EQ(role->GetTalent(TalentKind::RoleLevel)->Value(), 250);
}

TEST_F(RoleThingsTest, Titles) {
  std::string told;
  for (auto* name : {"role_add_title", "role_rm_title", "role_set_title"})
    Common::On(name, {heard.Get(), [&, name](Args& args) {
                        told += name + (std::string(" ") + std::to_string(role->Title())) + ";";
                      }});
  role->IsPlayer = true;
  role->AddTitle(7);
  role->AddTitle(7);
  role->SetTitle(7);
  EXPECT_TRUE(role->HasTitle(7) && role->IsTitleWorn(7));
  role->RemoveTitle(7);
  EXPECT_FALSE(role->HasTitle(7));
  // Adding a title twice is told once. Removing a worn one takes it off first, so title 0 is
  // already in place when role_rm_title is told.
  EXPECT_EQ(told, "role_add_title 0;role_set_title 7;role_set_title 0;role_rm_title 0;");
}

TEST_F(RoleThingsTest, WhatItLeavesWhenItIsBeaten) {
  role->AddThingsByText("3001-2;3003-3;5001-9;6001;1001-1-2");
  // The role's own drop list goes before the thing's number: 3001 gets 50 instead of 10, and 3003
  // gets 0 instead of 100. 5001 is not on the list and keeps its 100.
  for (auto [id, ratio] : {std::pair{"3001", 50}, {"3003", 0}, {"5001", 100}})
    EXPECT_EQ(role->DropRatio(id, ""), ratio) << id;
  EXPECT_EQ(role->DropRatioOld("1001"), 20);
  auto told = [](const Role::Things& things) {
    std::string text;
    for (auto& thing : things) text += thing->tid + "*" + std::to_string(thing->count) + " ";
    return text;
  };
  EXPECT_EQ(told(role->PossibleDrops()), "3001*2 5001*9 ");

  Role::Things spoils{ThingFactory::Create("5001")};
  int nails = 0;
  for (int i = 0; i < 50; ++i) {
    // Cuts off the nails of the last round but keeps the first object, into which the sure drop is
    // merged: 1 + 50 * 9 = 451.
    spoils.resize(1);
    role->DropThings(spoils, nullptr);
    nails += spoils.size() > 1;
    EXPECT_TRUE(spoils.size() < 3);
  }
  EXPECT_EQ(spoils[0]->count, 1 + 50 * 9);
  // Nails fall about every second time. The bounds are wide so that chance does not fail the test.
  EXPECT_TRUE(nails > 5 && nails < 45) << nails;
  // Spoils are given out without taking anything from the one who was beaten.
  EXPECT_EQ(role->CountOf("3001"), 2);
}
