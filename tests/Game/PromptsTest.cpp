// Links, tips and questions of the game, at the title.
#include "Engine/Drive/Driver.h"
#include "Engine/Platform/Assets.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/InputField.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Names.h"
#include "Game/Entity/Role/Curing.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"
#include "tests/Game/Tables.h"

namespace {
// Runs at the title with a driver for the time and two empty windows under the names the game asks
// for, so that opening them needs no real layout.
struct PromptsTest : TablesTest {
  void SetUp() override {
    for (auto* name : {"UIRank", "UIShop"}) ui->AddPrefab(name, Templates::Parse(R"({"UIWindow": {}})", name));
  }
  void TearDown() override {
    // The scene goes before the tables that its objects were made with.
    Scenes::Clear();
    TablesTest::TearDown();
  }
  std::string Tip() {
    // A tip needs a moment to appear. The newest is the last, and its markup is taken off for
    // comparing.
    driver.Step(0.7);
    auto tips = Scenes::All<UITip>();
    return tips.empty() ? "" : PlainText(tips.back()->Owner()->GetBelow<Text>()->GetText());
  }
  Driver driver;
  Ref<UISystem> ui = ::App::UI();
};
}  // namespace

TEST_F(PromptsTest, LinksOpenWindows) {
  // The part after the window's name is its parameter. What follows, here the 9, is dropped.
  for (auto [link, parameter] : {std::pair{"ui/UIRank/2/9", "2"}, {"ui/UIRank", ""}}) {
    GameUtil::OpenLink(link);
    EXPECT_EQ(ui->GetWindow("UIRank")->Param(), parameter) << link;
  }
  auto before = ui->ShowingWindows();
  // Another kind of link, no window, an unknown one, nothing, and a foreign scheme: each is passed
  // over and opens nothing.
  for (auto* link : {"web/UIShop", "ui", "ui/Nowhere", "", "file://ui/UIShop"}) GameUtil::OpenLink(link);
  EXPECT_EQ(ui->ShowingWindows(), before);
}

TEST_F(PromptsTest, WindowsPopIn) {
  auto window = SceneObject::New("window"), background = SceneObject::New("bg", window.Get());
  background->Add<UIWindow>()->PopIn();
  EXPECT_EQ(background->Scale().x, 0.8f);
  driver.Step(0.3);
  window->Add<UIWindow>()->PopIn();
  // With a child called bg it is the child that grows, and the window stays at full size.
  EXPECT_EQ(window->Scale().x, 1);
  // The second call starts the growth over: 0.3 seconds are enough to reach 1, as the end shows.
  EXPECT_EQ(background->Scale().x, 0.8f);
  driver.Step(0.3);
  EXPECT_EQ(background->Scale().x, 1);
}

TEST_F(PromptsTest, WhatIsTypedIsChecked) {
  auto object = SceneObject::New("name");
  auto* field = object->Add<InputField>();
  EXPECT_FALSE(GameUtil::CheckInputNotEmpty(field));
  EXPECT_EQ(Tip(), C::Text(4767));
  field->SetText(" ");
  // Not empty is all that is asked here; a name of mere spaces is refused below.
  EXPECT_TRUE(GameUtil::CheckInputNotEmpty(field));

  GameUtil::CheckNameInput(field, "Wu");
  EXPECT_EQ(field->GetText(), "Wu");
  for (auto* refused : {"<b>Wu", "007", "   "}) {
    GameUtil::CheckNameInput(field, refused);
    EXPECT_EQ(field->GetText(), "") << refused;
    EXPECT_EQ(Tip(), C::Text(3791)) << refused;
    // Filled again, so that the next refusal is seen to empty it.
    field->SetText("Wu");
  }
}

TEST_F(PromptsTest, ACureIsBoughtWithTheStrongestMedicines) {
  struct Patient : Role {
    Patient(int lack) {
      hpMax = sp = 1000;
      hp = hpMax - lack;
    }
  };
  std::string rows = R"("3001": {"param2": 50, "price": 2}, "3002": {"param2": 100, "price": 3}, "3003": {"price": 9})";
  for (auto* id : {"3004", "3005", "3006", "3007", "3008"}) rows += ", \"" + std::string(id) + R"(": {"param2": 400})";
  Value lang = Json::Parse(*Assets::Read("Config/lang.json"));
  C::UseTables(Make<JsonObject>({{"thing", Json::Parse("{" + rows + "}")}, {"lang", lang}}));
  Ref<GameSmall> game = Make<GameSmall>();
  GameBase::active = game;
  Thing::priceRate = 1;
  // Takes the strongest that doesn't heal too much, then the weakest for the rest. 260 is 100 +
  // 100 + 50 + 50 for 3 + 3 + 2 + 2 = 10, although three of 100 would cost 9.
  for (auto [lack, cost] : {std::pair{250, "8"}, {260, "10"}, {210, "8"}, {100, "3"}, {30, "2"}}) {
    game->player = Make<Patient>(lack);
    GameUtil::CurePlayer(true);
    EXPECT_TRUE(driver.Shows(C::Format(3841, {cost}))) << lack;
    ui->GetTopWindow()->Hide();
  }
  // Nothing to mend: only the shop is left.
  game->player = Make<Patient>(0);
  GameUtil::CurePlayer(true);
  EXPECT_TRUE(ui->IsShowing("UIShop"));
  // The rate is shared by all things and would outlive this test.
  Thing::priceRate = 0;
}
