// Lived by Tab, arrows and Enter alone, and by double clicks.
#include <set>

#include "Engine/UI/EventSystem.h"
#include "Engine/UI/Image.h"
#include "Engine/UI/Navigation.h"
#include "Engine/UI/ScrollView.h"
#include "Engine/UI/Selectable.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/GameWindows.h"
#include "Game/System/Relation/RelationSystem.h"
#include "tests/Game/GrownLife.h"

namespace {
struct Keys : GrownLife {
  // What is told at the start is read away first, so that it doesn't catch the keys meant for the
  // test.
  Keys() { ReadOn(); }
  // Gives a word even when nothing is selected, so a failed comparison can be read and no null is
  // followed.
  static std::string At() { return EventSystem::Selected() ? EventSystem::Selected()->name : "nothing"; }
  void Open(const char* window, const std::string& parameter = "") {
    App::UI()->Show(window, parameter);
    driver.Step(0.5);
  }
  // Two clicks a tenth of a second apart; the driver's own taps wait in between.
  void DoubleClick(const char* name) {
    Vec2 at;
    // Asks for a point where a click really lands on the object. A failure here leaves only this
    // method; the test goes on.
    ASSERT_TRUE(EventSystem::FindPoint(driver.Find(name), PointerKind::Click, at)) << name;
    for (int i = 0; i < 2; ++i) {
      EventSystem::Press(at);
      driver.Step(0.05);
      EventSystem::Release(at);
      driver.Step(0.05);
    }
    driver.Step(1);
  }
};
}  // namespace

// Poisoned, with little health, in the rhythm of one Enter a year.
TEST_F(Keys, OneEnterTooManyEndsNoLife) {
  Me().AddThing("6605", 1);
  Me().SetHp(5);
  // At 0 no cure steps in by itself, so the danger is still there when the year is to begin.
  App::Data()->SetAutoCureHpRatio(0);
  driver.Key("Tab");  // shows where one is
  ASSERT_EQ(At(), "BtnYear");
  driver.Key("Enter");
  ASSERT_TRUE(driver.Shows("Start the year all the same?"));
  // This Enter falls on the question, so the question must not open on the button that starts the
  // year.
  driver.Key("Enter");
  driver.Step(1);
  EXPECT_FALSE(GameUtil::CurGame()->Over());
}

TEST_F(Keys, WindowsBeginWhereOneWantsToAndGiveTheKeysBack) {
  driver.Key("Tab");
  // One step back leaves BtnYear, where the first Tab lands. Coming back to BtnAction later shows
  // that the place was remembered and not just begun anew.
  driver.Key("shift+Tab");
  ASSERT_EQ(At(), "BtnAction");
  struct Case {
    const char *window, *parameter, *begin;
  };
  for (auto [window, parameter, begin] : std::vector<Case>{{"UIBag", "", "bg"},
                                                           {"UIDialogAppoint", "100047", "BtnTalk"},
                                                           {"UIDialogAppoint", "109201", "btnPositive"},  // "See you"
                                                           {"UIWorldMap", "", "Obj"},
                                                           {"UIPause", "", "BtnResume"},
                                                           {"UITask", "1", "0"},  // where there is nothing to do
                                                           {"UIAgeTip", "", "close"}}) {
    Open(window, parameter);
    EXPECT_EQ(At(), begin) << window;
    // The window must also show the selection, not only have it.
    EXPECT_EQ(EventSystem::Selected()->Get<Selectable>()->Now(), Selectable::State::Selected) << window;
    App::UI()->Hide(window);
    driver.Step(0.5);
    EXPECT_EQ(At(), "BtnAction") << window;
  }
  GameUtil::AskChoice({"Uphill", "Along the water", "Where the carts go"}, {});
  driver.Step(0.5);
  // Nothing is selected in a choice at first, so an Enter pressed too often can't answer it. The
  // first arrow then goes to the first line.
  EXPECT_EQ(At(), "nothing");
  driver.Key("Enter");
  driver.Key("Down");
  EXPECT_TRUE(App::UI()->IsShowing("UIEventChoice"));
  EXPECT_EQ(EventSystem::Selected()->Path(), driver.Find("UIEventChoice/list/0")->Path());
}

// Whatever Tab comes to, the arrows come to as well, and it shows its own state.
TEST_F(Keys, ArrowsReachWhatTabReaches) {
  driver.Key("Tab");
  for (const char* window : {"UIGame", "UIShop", "UIFight", "UIPlaceLevelSel"}) {
    Open(window);
    std::set<SceneObject*> byTab, byArrows{EventSystem::Selected()};
    // Goes on by Tab until it comes to something it has already seen, when insert says false.
    for (; byTab.insert(EventSystem::Selected()).second; driver.Step(0.02)) Navigation::Step(false);
    // Spreads out from the starting point: each thing newly reached is kept in the list and later
    // tried in all four directions.
    for (std::vector<SceneObject*> from{*byArrows.begin()}; !from.empty();) {
      SceneObject* at = from.back();
      from.pop_back();
      EXPECT_EQ(at->Get<Selectable>()->face->Owner()->IsBelow(at), true) << at->Path();
      for (Vec2 way : {Vec2{1, 0}, {-1, 0}, {0, 1}, {0, -1}}) {
        // What has been scrolled out of sight is brought back first, so that the arrows start from
        // where it can be seen.
        if (auto view = at->GetAbove<ScrollView>(false)) view->Reveal(at);
        // Go moves the selection, so each direction has to start from the same thing again.
        EventSystem::Select(at);
        Navigation::Go(way);
        if (byArrows.insert(EventSystem::Selected()).second) from.push_back(EventSystem::Selected());
      }
    }
    for (SceneObject* o : byTab) EXPECT_TRUE(byArrows.contains(o)) << o->Path();
    // UIGame is what the other windows lie on, so it stays.
    if (window != std::string("UIGame")) App::UI()->Hide(window);
  }
}

TEST_F(Keys, ADoubleClickOpensOneWindowAndLivesOneYear) {
  DoubleClick("listPlaceRoles/viewport/content/0/bg");
  EXPECT_TRUE(App::UI()->IsShowing("UIDialogAppoint"));  // and hasn't closed again
  driver.Key("Escape");
  const int age = Me().Age();
  DoubleClick("BtnYear");
  // The second click of the pair must not start another year.
  EXPECT_EQ(Me().Age(), age + 1);
}

TEST_F(Keys, ADoubleClickOnAPresentAsksNothing) {
  constexpr const char* kFriend = "100047";  // Zhuang Shu, about as strong
  Me().AddThing("3003", 3);
  Me().SetMoney(1000);
  RelationSystem::AddFeel(kFriend, GameUtil::PlayerId, 600);
  driver.Step(0.5);
  ReadOn();  // somebody has become a friend
  // The parameter joins the friend's id and a 2 with a semicolon.
  Open("UIRelationMgr", std::string(kFriend) + ";2");
  driver.Tap("UIRelationMgr/listThings/viewport/content/0/bg");
  DoubleClick("UIDialogGive/btnPositive");
  EXPECT_TRUE(driver.Find("UIRelationMgr"));  // nothing was asked
}
