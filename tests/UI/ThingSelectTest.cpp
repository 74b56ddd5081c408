// Choosing from a list, as a player does it.
#include "UI/Thing/UIThingSelect.h"

#include <gtest/gtest.h>

#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Thing/UIThingSelItem.h"
#include "tests/Game/BeginLife.h"

TEST(ThingSelect, OneOfSeveral) {
  Driver driver;
  BeginLife(driver);
  Role& player = *GameUtil::CurGame()->player;

  std::vector<Ref<Role>> people;
  for (auto id : {"100001", "100002", "100003"}) people.push_back(RoleSystem::active->GetRole(id));
  std::string chosen;
  // Both SelectRole calls share this callback. It writes "nobody" for an empty choice, so a
  // callback that never ran would show as the old value left in chosen.
  auto read = [&] { chosen = UIThingSelect::Selected() ? UIThingSelect::Selected()->tid : "nobody"; };
  UIThingSelect::SelectRole({&player, read}, people, 1, UIThingSelect::NumberType::Star);
  driver.Tap("listThings/viewport/content/1/bg");
  driver.Tap("listThings/viewport/content/2/bg");  // more than one may not be chosen
  EXPECT_EQ(UIThingSelect::SelectedItems().size(), 1u);
  driver.Tap("UIThingSelect/btnOK");
  // Rows count from 0 in the order given, so row 1 is the second id; the tap on row 2 changed
  // nothing.
  EXPECT_EQ(chosen, "100002");
  UIThingSelect::SelectRole({&player, read}, people, 1, UIThingSelect::NumberType::Star);
  driver.Tap("listThings/viewport/content/1/bg");
  // A second tap on a row takes the choice back, and btnOK still runs the callback with nothing
  // selected.
  driver.Tap("listThings/viewport/content/1/bg");
  driver.Tap("UIThingSelect/btnOK");
  EXPECT_EQ(chosen, "nobody");

  // What can be worn, by its kind; what is worn may be left out.
  UIThingSelect::Select(nullptr, 2000, false, 1, UIThingSelect::NumberType::Power);
  const size_t weapons = UIThingSelect::things->size();
  driver.Tap("UIThingSelect/btnOK");
  UIThingSelect::Select(nullptr, 2000, true, 1, UIThingSelect::NumberType::Power);
  // With true the list is one shorter, so the player must be wearing exactly one thing of kind
  // 2000 here.
  EXPECT_EQ(UIThingSelect::things->size() + 1, weapons);
  driver.Tap("UIThingSelect/close");

  // A reward of the player's choice is taken only with one.
  Ref<Thing> box = player.AddThing("3001", 1);
  auto row = Json::ParseObject(R"({"type": 3, "param0": 1, "param1": "3005=2;3006=4", "param3": "0", "param4": 1})");
  box->SetConfigRow(row);
  const int boxes = box->count;
  box->Use(nullptr);
  driver.Tap("UIThingSelect/btnOK");
  // btnOK with nothing chosen uses up no box, so the same one can be used again below.
  EXPECT_EQ(player.CountOf("3001"), boxes);
  box->Use(nullptr);
  driver.Tap("listThings/viewport/content/1/bg");
  driver.Tap("UIThingSelect/btnOK");
  // Row 1 is the second entry of param1, 3006=4: four of these come, no 3005, and one box goes.
  EXPECT_EQ(player.CountOf("3006"), 4);
  EXPECT_EQ(player.CountOf("3005"), 0);
  EXPECT_EQ(player.CountOf("3001"), boxes - 1);
}
