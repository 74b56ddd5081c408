// From a road on the map to a place that the player runs, by taps.
#include "UI/Place/UIPlaceMgr.h"

#include <gtest/gtest.h>

#include "Engine/Scene/Scenes.h"
#include "Engine/UI/Controls.h"
#include "Engine/UI/Text.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/UIPopupTip.h"
#include "Framework/System/UI/UIPopupTrigger.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/C.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/PlaceMember.h"
#include "Game/Entity/Place/Study.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Task/TaskSystem.h"
#include "UI/Thing/UIDialogGive.h"
#include "tests/Game/BeginLife.h"

struct PlaceMgrTest : testing::Test {
  void SetUp() override {
    BeginLife(driver);
    Me().SetStar(PlaceSystem::WhatFoundingTakes().star);
  }
  void TearDown() override { Scenes::Clear(); }
  Role& Me() { return *GameUtil::Player(); }

  void TapRoad() {
    PlaceSystem::active->TryCreatePlace(&Me(), 12, 9);
    driver.Step(0.5);
  }
  Place& Found(const std::string& name) {
    TapRoad();
    driver.Type(name);  // in place of what the field held the last time
    driver.Tap("UIPlaceCreate/ok");
    return *Me().ClassPlace();
  }
  void Open(const std::string& parameter) {
    App::UI()->Show("UIPlaceMgr", parameter);
    driver.Step(0.5);
  }
  std::vector<std::string> Posts(Place& place) {
    std::vector<std::string> names;
    for (auto& [code, name] : place.GetPosNames()) names.push_back(std::to_string(code) + name);
    return names;
  }
  // One with money, buildings and a manual. It opens the last of them.
  Place& Furnished(std::initializer_list<const char*> buildings) {
    Me().SetMoney(100000);
    Me().SetFame(1000);
    Place& place = Found("灯下客栈");
    driver.Step(2);
    Role& folk = *place.PlaceRole();
    folk.SetMoney(100000);
    for (auto* id : {"1061", "2017", "3701"}) folk.AddThing(id, 2);
    folk.AddThing("3601", 30);
    folk.AddThing("3303", 10);
    for (auto* id : buildings) {
      auto built = place.Build({id}, &folk);
      App::UI()->Show("UIPlaceBuilding", place.tid + ";" + built->id);
    }
    driver.Step(0.5);
    return place;
  }
  std::string Shown(const char* name) { return driver.Find(name)->GetAllBelow<Text>().at(0)->GetText(); }

  Driver driver;
};

TEST_F(PlaceMgrTest, FoundingTakesWhatItSays) {
  TapRoad();
  EXPECT_FALSE(driver.Find("UIPlaceCreate"));  // too poor

  Me().SetMoney(PlaceSystem::WhatFoundingTakes().money + 7);
  Me().SetFame(1000);
  TapRoad();
  for (auto refused : {"  ", "a;b", "123"}) {
    driver.Fill("UIPlaceCreate/inputName", refused);
    driver.Tap("UIPlaceCreate/ok");
    driver.Expect(C::Text(3791));
    EXPECT_TRUE(Me().ClassId().empty()) << refused;
  }
  driver.Tap("UIPlaceCreate/close");

  Place& place = Found("灯下客栈");
  EXPECT_EQ(place.DisplayName(), "灯下客栈");
  EXPECT_EQ(Place::GetPlaceName(place.tid), "灯下客栈");
  EXPECT_TRUE(place.GetMember(GameUtil::PlayerId)->IsLeader());
  EXPECT_EQ(Me().Money(), 7);
  EXPECT_EQ(place.EnterThing(), "8021");
}

TEST_F(PlaceMgrTest, TheFounderSetsNameAndPosts) {
  Me().SetMoney(100000);
  Me().SetFame(1000);
  Place& place = Found("灯下客栈");
  auto steward = place.AddMember("100009", MemberType::Worker);
  Open(place.tid + ";1");
  auto window = App::UI()->GetWindow<UIPlaceMgr>(true);
  EXPECT_EQ(window->Place(), &place);
  auto type = driver.Find("UIPlaceMgr/dropType")->Get<Dropdown>();
  const int own = static_cast<int>(type->Options().size()) - 1;

  // A set of names holds once it is settled.
  const auto before = Posts(place);
  type->SetValue(2);
  EXPECT_EQ(Posts(place), before);
  driver.Fill("UIPlaceMgr/inputName", "慢慢学堂");
  driver.Tap("BtnModify");
  EXPECT_EQ(Posts(place), (std::vector<std::string>{"100弟子", "200挑担", "201守阶", "300院主"}));
  steward->SetPosCode(201);
  EXPECT_EQ(place.DisplayName(), "慢慢学堂");
  driver.Tap("BtnSave");
  driver.Expect(C::Text(4057));

  // One's own: renamed, put in below, taken out again.
  auto post = [&](int index, const char* name, const char* button) {
    driver.Tap("listType/viewport/content/" + std::to_string(index) + "/bg");
    driver.Key("ctrl+a");
    if (*name) driver.Type(name);
    driver.Tap(std::string("UIPlaceName/") + button);
  };
  post(1, "扫;地", "btnNeutral");
  EXPECT_EQ(type->GetValue(), own);
  post(0, "看门", "btnPositive");
  post(4, "", "btnNegative");
  driver.Tap("listType/viewport/content/0/bg");
  driver.Key("Escape");  // ends typing
  driver.Key("Escape");  // and leaves the post as it is
  driver.Tap("BtnModify");
  EXPECT_EQ(Posts(place), (std::vector<std::string>{"100看门", "200弟子", "201扫_地", "300守阶"}));
  post(0, "", "btnNegative");
  post(0, "", "btnNegative");
  driver.Expect(C::Text(3796));
  EXPECT_EQ(driver.Find("listType")->Get<ListCtrl>()->ItemCount(), 3);

  // Kept for another place, and fetched back as a draft.
  driver.Tap("BtnSave");
  driver.Tap("btnPositive");
  type->SetValue(0);
  driver.Tap("BtnLoad");
  driver.Tap("btnPositive");
  EXPECT_EQ(type->GetValue(), own);
  EXPECT_EQ(Posts(place).size(), 4u);
  driver.Tap("BtnModify");
  EXPECT_EQ(Posts(place), (std::vector<std::string>{"100弟子", "200扫_地", "300守阶"}));
  EXPECT_EQ(steward->PosText(), "扫_地");  // the post that they had is no more
  EXPECT_EQ(place.Prestige(), place.MembersPrestige() + place.PeoplePrestige() + place.Fame());
  EXPECT_EQ(place.GetLeader()->PosWorth(), 120);  // with fewer posts, too, there is next to nothing in leading

  // The record gives all of it back. An older one may have a post that is no more.
  auto again = Make<Place>();
  steward->SetPosCode(201);
  again->Load(place.Save(nullptr), nullptr);
  EXPECT_EQ(again->GetMember(steward->tid)->PosText(), "扫_地");
  EXPECT_EQ(again->DisplayName() + Join(",", Posts(*again)), place.DisplayName() + Join(",", Posts(place)));

  driver.Tap("UIPlaceMgr/close");
  EXPECT_FALSE(window->Place());
  Open(place.tid);
  EXPECT_TRUE(driver.Find("BtnModify"));  // the page that was open last
  Open(place.tid + ";0");
  EXPECT_FALSE(driver.Find("BtnModify"));
}

TEST_F(PlaceMgrTest, TheStandingFollowsThePlace) {
  Me().SetMoney(100000);
  Me().SetFame(1000);
  Place& place = Found("灯下客栈");
  Open(place.tid + ";0");
  EXPECT_FALSE(driver.Find("accounts"));  // nothing is said of buildings before there are any
  place.AddMoney(45678);
  Me().AddMoney(5);
  driver.Expect("4.6" + C::Text(3504));
  for (auto id : {"9004", "9002"}) place.PlaceRole()->AddThing(id, 1);
  auto list = driver.Find("accounts")->GetAllBelow<ListCtrl>().at(0);
  EXPECT_EQ(list->ItemCount(), 3);  // their sum comes first
  EXPECT_EQ(Shown("accounts/viewport/content/0"), C::Text(4328));

  place.SetFame(250);
  driver.Expect(C::Format(20114, {place.Prestige()}));
  auto trigger = driver.Find("prestige")->Get<UIPopupTrigger>();
  trigger->ShowDesc(true);
  driver.Step(0.1);
  driver.Expect(place.PrestigeText());
  trigger->ShowDesc(false);
  EXPECT_FALSE(UIPopupTip::IsShowing());
}

TEST_F(PlaceMgrTest, ThePanelFollowsWhoJoinsAndWhoLeaves) {
  const std::string home = "2", membersWork = "101";
  GameUtil::CurGame()->SetPlace(home);
  Place& place = *PlaceSystem::active->GetPlace(home);
  Me().JoinClass(&place, home);
  PlaceSystem::active->ChooseWork(home, membersWork);
  App::UI()->Show("UIPlace", home);
  driver.Step(0.5);
  const std::string power = Shown("UIPlace/textPower"), work = Shown("UIPlace/btnPositive");
  place.AddMember("100003", MemberType::Worker);
  EXPECT_NE(Shown("UIPlace/textPower"), power);
  Me().LeaveClass(home, "");
  EXPECT_NE(Shown("UIPlace/btnPositive"), work);
}

// The panel still stands beside the map, and showed the place that one has just left.
TEST_F(PlaceMgrTest, NobodyMakesWarOnTheirOwnPlace) {
  Me().SetMoney(100000);
  Me().SetFame(1000);
  App::UI()->Hide("UIStory");
  App::UI()->Show("UIWorldMap");
  driver.Step(1);
  Place& place = Found("灯下客栈");
  driver.Step(1);
  driver.Tap("UIMoment/btnNeutral");
  driver.Step(3);
  EXPECT_TRUE(driver.Find("UIPlace/BtnMgr"));
  EXPECT_FALSE(driver.Find("UIPlace/BtnFight"));
  place.FightPlace(place.tid, false);
  driver.Step(1);
  EXPECT_FALSE(App::UI()->IsShowing("UIBattle"));
  EXPECT_FALSE(PlaceSystem::active->PlaceDie(place.tid));
}

TEST_F(PlaceMgrTest, ABuildingShowsWhatItIsSetTo) {
  Place& place = Furnished({"9004"});
  driver.Tap("cardSkill/press");
  driver.Tap("listThings/viewport/content/0/bg");
  driver.Tap("UIThingSelect/btnOK");
  driver.Expect(Thing::GetShowName("1061"));
  driver.Expect(C::Text(27084));  // the card of the teacher follows

  // Built on, it says at once how much further one gets, of what is not settled yet.
  place.SetPrestige(1000000);
  Ref<Study> study = As<Study>(place.Buildings().at(0));
  auto shown = [&] { return driver.Shows(C::Format(27080, {0, study->MostLevel(*study->Skill("1061"))})); };
  EXPECT_TRUE(shown());
  driver.Tap("UIPlaceBuilding/btnNegative");
  EXPECT_EQ(study->Level(), 1);
  EXPECT_TRUE(shown());

  place.SetTrainValue("1061", 2.5f);
  Ref<Building> yard = place.Build({"9003"}, place.PlaceRole().Get()).Get();
  App::UI()->Show("UIPlaceBuilding", place.tid + ";" + yard->id);
  driver.Step(0.5);
  for (auto* card : {"cardSkill", "cardWeapon"}) {
    driver.Tap(std::string(card) + "/press");
    driver.Tap("listThings/viewport/content/0/bg");
    driver.Tap("UIThingSelect/btnOK");
  }
  driver.Expect(Thing::GetShowName("2017"));

  // What is not settled yet outlives building on.
  place.SetPeople(9);
  place.SetPrestige(1000000);
  driver.Fill("UIPlaceBuilding/inputPeople", "2");
  driver.Tap("UIPlaceBuilding/btnNegative");
  EXPECT_EQ(yard->Level(), 1);
  driver.Tap("UIPlaceBuilding/btnPositive");
  driver.Expect(C::Format(4210, {C::GlobalInt(Constant::TrainingChangeYears)}));  // also the first skill stays so long
  driver.Tap("btnPositive");
  EXPECT_EQ(yard->People(), 2);

  // And whoever has nothing left to practise with can be called back.
  App::UI()->Hide("UIPlaceBuilding");
  place.PlaceRole()->RemoveThingByKey("2017", 2);
  GameUtil::CurGame()->round += 2;
  App::UI()->Show("UIPlaceBuilding", place.tid + ";" + yard->id);
  driver.Step(0.5);
  driver.Fill("UIPlaceBuilding/inputPeople", "0");
  driver.Tap("UIPlaceBuilding/btnPositive");
  EXPECT_EQ(yard->People(), 0);
}

// The dialog is kept; who asks next says something else below the question.
TEST_F(PlaceMgrTest, HowManyIsAskedInTheWordsOfWhoeverAsks) {
  Furnished({"9005"});
  driver.Tap("btnMany");
  driver.Expect(C::Format(3729, {10}));
  driver.Tap("UIDialogGive/btnPositive");
  Me().SetMoney(659);
  UIDialogGive::ShowNum(Counter::Money, 0, "", {});
  driver.Expect(C::Format(20028, {659}));
}

// Once a life is over nobody who is made is kept, and still only one is made of whoever holds the purse.
TEST_F(PlaceMgrTest, APlaceCanBeReadWhenTheLifeIsOver) {
  GameUtil::CurGame()->Started = false;
  Open("5;0");
  driver.Expect(C::Format(20112, {PlaceSystem::active->GetPlace("5")->Fame()}));
}

TEST_F(PlaceMgrTest, ErrandsEndWithTheMembership) {
  auto errands = [] { return TaskSystem::active->GetTasks(1, PlaceSystem::placeContriTaskType).size(); };
  Ref<Place> town = PlaceSystem::active->GetPlace("1").Get();
  Me().JoinClass(town.Get(), town->tid);
  town->UpdateRound();
  PlaceSystem::active->RefreshContriTasks(town.Get());
  EXPECT_EQ(errands(), 5u);
  Me().LeaveClass(town->tid);
  EXPECT_EQ(errands(), 0u);
}

TEST_F(PlaceMgrTest, ASchoolAsksBackOnlyWhatItLent) {
  Ref<Place> school = PlaceSystem::active->GetPlace("5").Get();
  const std::string talent = school->EnterThing();
  for (int own : {0, 1}) {
    if (own) Me().AddThing(talent, 1);
    Me().JoinClass(school.Get(), school->tid);
    EXPECT_EQ(Me().CountOf(talent), 1);
    Me().LeaveClass(school->tid);
    EXPECT_EQ(Me().CountOf(talent), own);
  }
}

TEST_F(PlaceMgrTest, WhomATownLostComeBackWhereThePlayerLeads) {
  Ref<Place> town = PlaceSystem::active->GetPlace("1").Get();
  const int usual = town->People();
  town->SetPeople(usual / 2);
  town->UpdateRound();
  EXPECT_EQ(town->People(), usual / 2);
  town->SetMemberPos(Me().JoinClass(town.Get(), town->tid).Get(), 300);
  for (int year = 0; year < 10; ++year) town->UpdateRound();
  EXPECT_GT(town->People(), usual * 3 / 4);
  EXPECT_LE(town->People(), usual);
}
