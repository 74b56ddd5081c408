// What a life is remembered by: its last year, and the place that somebody founded.
#include <gtest/gtest.h>

#include "Framework/App/App.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Relation/RoleFeel.h"
#include "Game/System/Relation/RoleRelation.h"
#include "tests/Game/BeginLife.h"

namespace {
// Somebody grown up who is here, and a child who is a friend as well.
Role& BefriendNeighbour() {
  // There is no break, so the last grown-up in the place is taken. At least one must be there, as
  // the pointer is used unchecked below.
  Role* neighbour = nullptr;
  for (auto& one : GameUtil::CurGame()->place->GetRoles())
    if (one && one->IsAdult()) neighbour = one.Get();
  // Only the player's side of the friendship is set. How the neighbour feels about the player is
  // left alone, and a test that needs it sets it itself.
  for (const std::string& id : {neighbour->tid, std::string("100007")})
    RelationSystem::active->GetRelation(GameUtil::PlayerId, true)
        ->GetFeel(id, true)
        ->AddRelationFlag(RoleFeel::Friend, 0);
  return *neighbour;
}
}  // namespace

TEST(GreatMoments, ALifeEndsWithWhoSatThere) {
  Driver driver;
  BeginLifeAtHome(driver);
  const std::string friendly = BefriendNeighbour().DisplayName();
  driver.Step(1);
  GameBase::active->GameOver("age");
  driver.Step(1);
  const std::string end = EventLog::LastYear();
  EXPECT_NE(end.find(friendly), end.npos);
  EXPECT_EQ(end.find("100007"), end.npos);
  // The last year stands at the end of the text, so it starts at the whole size less its own. A
  // name found before that point was told earlier; one not found at all gives npos and fails.
  EXPECT_LT(EventLog::Text().find(friendly), EventLog::Text().size() - end.size())
      << "what was still to be told was told before";
  EXPECT_TRUE(driver.Find("UIResult/textEnd"));
}

TEST(GreatMoments, NoTipPassesOverOne) {
  Driver driver;
  BeginLifeAtHome(driver);
  driver.Step(1);
  // The tip comes first and the moment second, yet the tip has to wait until the moment has been
  // tapped away.
  UITip::ShowTip("so far, so good");
  EventLog::Moment("切", "Cut.");
  driver.Step(1);
  EXPECT_FALSE(driver.Shows("so far, so good"));
  driver.Tap("UIMoment/btnNeutral");
  driver.Step(0.7);
  EXPECT_TRUE(driver.Shows("so far, so good"));
}

TEST(GreatMoments, FriendsAreAskedIntoANewPlace) {
  Driver driver;
  BeginLifeAtHome(driver);
  auto& me = *GameUtil::Player();
  Role& neighbour = BefriendNeighbour();
  // The invitation needs the neighbour's own feeling, which BefriendNeighbour doesn't touch.
  RelationSystem::active->GetRelation(neighbour.tid, true)
      ->GetFeel(GameUtil::PlayerId, true)
      ->SetFeelValue(Role::FeelMax());
  // The price is asked of PlaceSystem, so the player has exactly enough even if it changes.
  const auto [money, fame, star] = PlaceSystem::WhatFoundingTakes();
  me.SetMoney(money);
  me.SetFame(fame);
  me.SetStar(star);
  driver.Step(1);
  while (EventLog::Busy()) driver.Key("Enter"), driver.Step(0.5);
  GameUtil::ShowWindow("UIWorldMap");
  driver.Tap("btnFound");
  driver.Step(3);

  PlaceSystem::active->TryCreatePlace(&me, 12, 9);
  driver.Step(0.5);
  driver.Type("Soup");
  driver.Tap("UIPlaceCreate/ok");
  driver.Step(2);
  driver.Tap("UIMoment/btnNeutral");
  driver.Step(1);
  // Enter is pressed only if the invitation isn't up yet, for otherwise it could answer the
  // invitation itself.
  if (!driver.Shows(C::Text(21010))) driver.Key("Enter"), driver.Step(1);  // what a new home gives one
  driver.Expect(neighbour.DisplayName());
  driver.Tap("\"" + C::Text(21011) + "\"");
  driver.Step(1);
  EXPECT_TRUE(me.ClassPlace()->HasMember(neighbour.tid));
  // The child is a friend too, so a second invitation would show here, after the first was
  // accepted.
  EXPECT_FALSE(driver.Shows(C::Text(21010))) << "nobody asks a child";
}
