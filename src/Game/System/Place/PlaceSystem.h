// All places of the country, those that are founded and those that perish.
//
// PlaceSystem.cpp the registry, FoundPlace.cpp founding and ruin, PlaceYear.cpp their year.
#pragma once
#include <optional>

#include "Engine/Core/Callback.h"
#include "Game/Entity/BaseObject.h"
#include "Game/Life/GameSystem.h"

class Place;
class PlaceAction;
class Thing;

class PlaceSystem : public GameSystem {
 public:
  static inline Weak<PlaceSystem> active;
  static constexpr int newPlaceStartId = 499;  // founded places count down from it
  static constexpr int placeContriTaskType = 1;

  // A place by id, made when it is asked for the first time. None without a row.
  Found<Place> GetPlace(const std::string& id);
  Found<Place> GetPlaceCreated(const std::string& id);  // never makes one
  Found<Place> GetPlace(Role* placeRole);
  Found<Place> GetPlaceByRid(const std::string& roleId);
  OrderedMap<Ref<Place>>& Places() { return created; }

  // Ids and rows.
  Ids& PlaceIds();  // those that stand now
  const Ids& PlaceIdsInit();
  bool IdsUnchanged();
  Ref<JsonObject> GetPlaceData(const std::string& id);
  Rows& AllData();
  static bool IsPlaceNew(const std::string& id);
  int GetPlaceGoodType(const std::string& id);
  Ids GetGoodPlaces(int goodType);

  // What the player can do for a year at the present place.
  Found<PlaceAction> GetAction(const std::string& id);
  Found<PlaceAction> GetAction();  // the chosen one, or that with id "0"
  Ids GetPlaceActions();
  // The same for a year at any place: what is chosen there stays chosen for the next visit. Whoever never chose there
  // goes on as before, or with what brings the same there.
  Ids GetPlaceActions(const std::string& placeId);
  Found<PlaceAction> WorkAt(const std::string& placeId);
  void ChooseWork(const std::string& placeId, const std::string& actionId);

  // What pays the player best of all that they could do now, anywhere, and that costs them no good name; or could do
  // with so many stars more.
  struct PaidWork {
    std::string place, work;
    double coppers = 0;  // in a usual year
  };
  PaidWork BestPaid(int moreStars = 0);
  PaidWork WorthMoving(const std::string& from);  // the same, when it pays so much better that the journey is worth it

  // Founding on a road of the world map, and ruin in war.
  struct FoundingCost {
    int money, fame, star;
  };
  static FoundingCost WhatFoundingTakes();
  void TryCreatePlace(Role* role, int x, int y);
  Found<Place> CreatePlace(Role* role, const std::string& name, int x, int y, GameCallback fill = nullptr);
  Ref<JsonObject> NewPlace(const std::string& templateId, Place* templatePlace = nullptr);
  void RemovePlace(const std::string& id, const std::string& destroyerId);
  const Ids& DiePlaces() { return diePlaces; }
  bool PlaceDie(const std::string& id);
  bool PlaceNeedSave(Place* place);

  // What the founding window calls with the name, the thing that newcomers get and the forbidden ground.
  GameCallback onPlaceCreate;

  bool WillCureByItself();  // the year will begin with medicine that the player never asked for
  int moneyRoundStart = 0;  // of the place that the player leads
  void UpdateAction();
  void LoadContriTasks();
  void RefreshContriTasks(Place* place);
  void OnPlayerMoves();  // into a place or out of it: errands and accounts end while there is one to pay for them
  void _UpdateRound() override;

  void _Init() override;
  void _Stop() override;
  void Fields(Record& r) override;

 protected:
  void OnAwake() override;
  void OnRoleRemove(const std::string& id);
  void OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing);
  void OnThingLv(Ref<Thing> thing);
  void OnArrival(Ref<Place> place);
  void OnPlaceThing(Role* owner, Thing* thing);
  std::string TemplateId();
  void EndContriTasks();
  void CureByItself();
  void CloseYear();

  OrderedMap<Ref<Place>> created;
  OrderedMap<Ref<PlaceAction>> actions;
  OrderedMap<std::string> works;  // chosen, by place
  Rows allData, newData, contriTaskRows;
  Rows ruins;  // rows of founded places that perished
  std::optional<Ids> placeIds;
  Ids placeIdsInit, diePlaces;
  int newId = 0, taskRound = -1;
};
