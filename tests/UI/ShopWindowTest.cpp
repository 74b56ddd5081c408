// Buying as a player does it: from the pedlar's line to the strip that asks how many, and the ways to a thing.
#include <gtest/gtest.h>

#include "Engine/Core/Dice.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Shop/ShopSystem.h"
#include "tests/Game/BeginLife.h"

namespace {
struct ShopWindow : testing::Test {
  void SetUp() override {
    BeginLifeAtHome(driver);
    driver.Step(1);
    me = GameUtil::Player().Get();
  }
  Driver driver;
  Ref<Role> me;
};
}  // namespace

TEST_F(ShopWindow, OpensAtSeventeenAndSellsOneOrMany) {
  driver.Tap("BtnBag");
  EXPECT_FALSE(driver.Find("BtnShop"));
  driver.Tap("UIBag/close");
  me->SetAge(17);
  App::UI()->ShowWaysToWindows();
  driver.Tap("BtnBag");
  driver.Tap("BtnShop");

  // One tap buys one.
  me->SetMoney(100);
  driver.Tap("UIShop/tab/3");
  const int swords = me->CountOf("2007");
  driver.Tap("UIShop/list/viewport/content/1/use");
  EXPECT_EQ(me->CountOf("2007"), swords + 1);
  driver.Expect("钱 88");

  // What is bought in numbers asks, and mends at once where something is amiss.
  driver.Tap("UIShop/tab/0");
  me->SetHp(10);
  driver.Tap("UIShop/list/viewport/content/0/use");
  driver.Tap("UIDialogBuy/BtnAdd");
  driver.Expect("买2份");
  driver.Expect("气血 +60");
  driver.Tap("UIDialogBuy/btnPositive");
  EXPECT_EQ(me->Hp(), 70);
  EXPECT_EQ(me->Money(), 82);

  // Not at once: it stays in the bag.
  driver.Tap("toggleAutoUse");
  EXPECT_FALSE(App::Data()->ShopAutoUse());
  const int ash = me->CountOf("3001");
  driver.Tap("UIShop/list/viewport/content/0/use");
  driver.Tap("UIDialogBuy/BtnMax");
  driver.Tap("UIDialogBuy/btnPositive");
  EXPECT_EQ(me->CountOf("3001"), ash + 27);
  EXPECT_EQ(me->Money(), 1);
  EXPECT_EQ(me->Hp(), 70);

  // Less than one is none, and of two only the one that helps is used.
  driver.Tap("toggleAutoUse");
  me->SetMoney(100);
  me->SetHp(me->HpMax() - 1);
  driver.Tap("UIShop/list/viewport/content/0/use");
  driver.Tap("UIDialogBuy/BtnSub");
  driver.Expect("买1份");
  driver.Tap("UIDialogBuy/BtnAdd");
  driver.Tap("UIDialogBuy/btnPositive");
  EXPECT_EQ(me->Hp(), me->HpMax());
  EXPECT_EQ(me->CountOf("3001"), ash + 28);
}

TEST_F(ShopWindow, AThingTellsItsWaysAndATapLeadsThere) {
  me->SetAge(17);
  App::UI()->ShowWaysToWindows();
  driver.Tap("BtnBag");
  driver.Tap("UIBag/list/viewport/content/0/icon");
  driver.Expect("哪里能得");
  driver.Tap("UIThingInfo/list/viewport/content/0/bg");
  EXPECT_TRUE(App::UI()->IsShowing("UIShop"));
  EXPECT_FALSE(App::UI()->IsShowing("UIThingInfo"));

  // No two blades are alike, and still nobody's luck changes because somebody looks at one.
  const std::string dice = Dice::Rules().State();
  for (const char* window : {"UIThingInfo", "UIDialogBuy"}) GameUtil::ShowWindow(window, "2012");
  EXPECT_EQ(Dice::Rules().State(), dice);
}

TEST_F(ShopWindow, PeopleSellWhatTheyHave) {
  Ref<Role> xing = RoleSystem::active->GetRole("100020").Get();
  xing->AddThing("2007", 1);
  me->SetMoney(20);
  GameUtil::ShowWindow("UIDialogAppoint", xing->tid);
  driver.Step(0.5);
  driver.Tap("BtnBuy");
  driver.Expect(xing->DisplayName());
  const auto goods = ShopSystem::active->Goods(*xing);
  const auto sword = std::find_if(goods.begin(), goods.end(), [](auto& thing) { return thing->tid == "2007"; });
  ASSERT_NE(sword, goods.end());
  const int had = me->CountOf("2007"), theirs = xing->CountOf("2007");
  driver.Tap("UIRoleShop/list/viewport/content/" + std::to_string(sword - goods.begin()) + "/use");
  EXPECT_EQ(me->CountOf("2007"), had + 1);
  EXPECT_EQ(xing->CountOf("2007"), theirs);
  EXPECT_EQ(me->Money(), 20 - 14);
}
