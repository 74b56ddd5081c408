/*
 * Checks what an icon writes in its upper and lower text, first for a person from a small table
 * and then for values set one by one, read back through Shown as a single string.
 */
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Button.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Common/IconCtrl.h"
#include "tests/Game/Tables.h"

namespace {
struct IconTest : TablesTest {
  void SetUp() override {
    Tables(R"({"role": {"100001": {"level": 7, "star": 2}},
               "global": {"63": {"value": ""}, "65": {"value": 5}, "71": {"value": 1}}})");
    icon = Templates::Load("Prefab/Icon")->Copy()->Get<IconCtrl>();
    MainLoop::Step(0.01);
  }
  void TearDown() override {
    Scenes::Clear();
    Templates::Clear();
    TablesTest::TearDown();
  }
  std::string Shown() {
    std::string shown;
    // A hidden text counts as "-", so "- -5 " means that the upper one is hidden and the lower one
    // says -5.
    for (auto& text : {icon->up, icon->down}) shown += (text->Owner()->Active() ? text->t().text() : "-") + " ";
    return shown;
  }
  Ref<IconCtrl> icon;
};
}  // namespace

TEST_F(IconTest, ShowsAPerson) {
  auto role = Make<Role>();
  role->tid = "100001";
  role->Init();
  icon->SetRole(role);
  EXPECT_EQ(Shown(), "+2 7 ");
}

TEST_F(IconTest, ItsPartsAreShownWhenTheySaySomething) {
  // Star 0 hides the upper text, and the -5 waits until a quality is set.
  icon->SetStar(0);
  icon->SetDown(-5);
  EXPECT_EQ(Shown(), "- - ");
  icon->SetQuality(3);
  EXPECT_EQ(Shown(), "- -5 ");
  EXPECT_EQ(icon->down->t().color(), GameUtil::GradeColors[3]);
  // Quality 7 has to take the colour of 6.
  icon->SetQuality(7);
  EXPECT_EQ(icon->down->t().color(), GameUtil::GradeColors[6]);
  icon->SetStar(12000);
  icon->SetDownString("");
  EXPECT_EQ(Shown(), "+12.0K - ");
}
