/*
 * Carries a life from one year to the next. NextRound counts the year, settles where the player is
 * and lets the systems take their turns in UpdateRound while the event log is open; then it tells
 * the listeners and asks for a save. The turns follow the list sorted by OrderYear, which has to
 * run once the systems have their names. An exception within the year is logged, and the log is
 * still closed and the save still asked for.
 */
#include <array>

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Asset/AssetSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"
#include "Game/Life/GameSystem.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Place/PlaceSystem.h"
#include "Game/System/Relation/RelationSystem.h"

void GameSmall::NextRound(const std::string& where) {
  ++round;
  std::string id = where;
  if (id.empty()) {
    Ids places = PlaceSystem::active->PlaceIds();
    if (auto line = InheritSystem::active.Get(); line && places.size() > 1) std::erase(places, line->family.home);
    id = Common::OneOf(places);
    if (id.empty()) id = "0";
  } else {
    player->SetAge(Common::SaturatingAdd(player->Age(), 1));
    if (Over()) return;
  }
  SetPlace(id);

  EventLog::Begin();
  try {
    EventLog::Year(C::Format(2001, {place ? place->DisplayName() : "", player->Age()}));
    if (auto people = round == 0 ? RelationSystem::active : nullptr)
      EventLog::Tell(EventLog::LogType::Log, C::TextOrRaw(people->Unread("arrival")), C::Text(2002));
    constexpr int kAdsRenewed = 20;
    // round counts from 0, so the twentieth year is round 19: (19 + 1) % 20 is 0.
    if ((round + 1) % kAdsRenewed == 0 && RenewAds()) GameUtil::LogWarn(C::Text(4498));
    UpdateRound();
    // How well each of them is this year: those who are here, and those with whom a fight is arranged.
    auto people = place ? place->GetRoles() : std::vector<Ref<Role>>();
    // people is a copy of the place's list, so an opponent from elsewhere doesn't become a member
    // of the place.
    for (auto& fight : player->FightsToCome())
      if (Ref<Role> opponent = fight->Opponent(); !Contains(people, opponent)) people.push_back(opponent);
    for (auto& role : people)
      if (role) role->RerollPropDeviation();
    Common::Emit(Event::NextRound, {round});
  } catch (...) {
    Log::Failure("year " + std::to_string(round));
  }
  EventLog::End();
  App::Asset()->ClearUnused();
  SaveSoon();
}

void GameSmall::SetPlace(const std::string& id) {
  placeId = id;
  place = PlaceSystem::active->GetPlace(id);
  if (place) place->RefreshRoles();
  Common::Emit(Event::PlaceSet, {place});
}

// Who builds on what others did in the year comes after them; whom it doesn't matter for comes last.
void GameSmall::OrderYear() {
  static constexpr std::array<std::string_view, 8> kOrder{"achieve", "fight",    "event", "log",
                                                          "place",   "relation", "role",  "thing"};
  // A name that isn't in the list gets 8, one more than "thing", and comes last; the stable sort
  // keeps such systems as they are in the scene.
  auto turn = [](auto& system) { return std::find(kOrder.begin(), kOrder.end(), system->Name) - kOrder.begin(); };
  yearly = systems;
  std::stable_sort(yearly.begin(), yearly.end(), [&](auto& a, auto& b) { return turn(a) < turn(b); });
}

void GameSmall::UpdateRound() {
  for (auto& system : yearly) system->_BeforeUpdateRound();
  for (auto& system : yearly) {
    system->_UpdateRound();
    // The life can end in the middle of a year; the systems after that one get no turn.
    if (Over()) return;
  }
}
