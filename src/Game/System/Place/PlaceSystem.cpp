/*
 * Holds the places, their rows and the work each one offers. A Place is made only when GetPlace
 * first asks for it, while questions that a row can answer are answered without making one. Rows
 * come from the table, or from newData and ruins for places founded in this life. The work half
 * compares what actions bring, remembers the choice for each place and applies it to the player on
 * arrival. Fields writes only what differs from the table, and _Stop empties the state of the
 * life.
 */
#include "Game/System/Place/PlaceSystem.h"

#include "Framework/Common/Common.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/ModUtil.h"
#include "Game/Common/Record.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceAction.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"

MEMBERS(PlaceSystem, GameSystem)

void PlaceSystem::_Init() {
  GameSystem::_Init();
  Name = "place";
  active = this;
  LoadContriTasks();
}

void PlaceSystem::OnAwake() {
  GameSystem::OnAwake();
  // These events can touch places long after they were made: people vanish, buildings change hands
  // or level, the player arrives, a year ends.
  handle(Event::RoleRemove, {this, &PlaceSystem::OnRoleRemove});
  handle(Event::RoleSetThing, {this, &PlaceSystem::OnRoleSetThing});
  handle(Event::ThingLv, {this, &PlaceSystem::OnThingLv});
  handle(Event::PlaceSet, {this, &PlaceSystem::OnArrival});
  handle(Event::NextRound, {this, &PlaceSystem::CloseYear});
}

void PlaceSystem::_Stop() {
  GameSystem::_Stop();
  created.Clear();
  works.Clear();
  allData.clear();
  newData.clear();
  ruins.clear();
  // Reset and not merely emptied: no value means "as in the table", while an empty list would mean
  // that no place is left.
  placeIds.reset();
  placeIdsInit.clear();
  diePlaces.clear();
  newId = moneyRoundStart = 0;
  taskRound = -1;
}

// Places.

Found<Place> PlaceSystem::GetPlace(const std::string& id) {
  if (id.empty()) return nullptr;
  if (auto* place = created.Find(id)) return place->Get();
  auto row = GetPlaceData(id);
  if (!row) return nullptr;
  auto place = Make<Place>();
  place->tid = id;
  place->SetConfigRow(row);
  created[id] = place;  // its members are made now, and may ask for it
  try {
    place->Init();
  } catch (...) {
    // A place that failed halfway must not stay, or the next call would return it as if it were
    // complete.
    created.Remove(id);
    throw;
  }
  return place.Get();
}

Found<Place> PlaceSystem::GetPlaceCreated(const std::string& id) { return created.Get(id).Get(); }

Found<Place> PlaceSystem::GetPlace(Role* placeRole) {
  // Only places already made are searched; one that nobody has asked for yet is not found.
  for (auto [id, place] : created.Each())
    if (placeRole && place->PlaceRole() == placeRole) return place.Get();
  return nullptr;
}

Found<Place> PlaceSystem::GetPlaceByRid(const std::string& roleId) {
  // Compares rows first, so that only the place that fits is made.
  for (auto& id : PlaceIds())
    if (auto row = GetPlaceData(id); row && row->Text("role") == roleId) return GetPlace(id);
  return nullptr;
}

// Ids and rows.

bool PlaceSystem::IsPlaceNew(const std::string& id) { return ModUtil::IdNumber(id) > 100; }

Ref<JsonObject> PlaceSystem::GetPlaceData(const std::string& id) {
  if (!IsPlaceNew(id)) return C::FindRow("place", id);
  // Ids above 100 are never looked up in the table. Standing places come first, then ruins, so a
  // place that is gone still has its row.
  for (auto* rows : {&newData, &ruins})
    for (auto& row : *rows)
      if (row->Text("id") == id) return row;
  return nullptr;
}

const Ids& PlaceSystem::PlaceIdsInit() {
  auto table = placeIdsInit.empty() ? ConfigSystem::Current().FindTable("place") : nullptr;
  if (table)
    for (auto [id, row] : table->Each())
      if (Place::Kind(row.To<JsonObject>()) >= PlaceKind::Place) placeIdsInit.push_back(id.Str());
  return placeIdsInit;
}

Ids& PlaceSystem::PlaceIds() {
  // A copy of the table's list, because founding and removing change it while PlaceIdsInit must
  // stay the measure.
  if (!placeIds) placeIds = PlaceIdsInit();
  return *placeIds;
}

bool PlaceSystem::IdsUnchanged() {
  if (!placeIds) return true;
  auto& first = PlaceIdsInit();
  // Size alone is not enough: with one place removed and one founded the count is equal, but the
  // new id is not in the first list. Order does not matter.
  return placeIds->size() == first.size() &&
         std::all_of(placeIds->begin(), placeIds->end(), [&](auto& id) { return Contains(first, id); });
}

Rows& PlaceSystem::AllData() {
  if (!allData.empty()) return allData;
  // Stricter than PlaceIdsInit: rows of exactly PlaceKind::Place are left out here.
  for (auto& row : C::Rows("place"))
    if (Place::Kind(row) > PlaceKind::Place) allData.push_back(row);
  // Left empty when the table gave nothing, so that the next call tries again instead of keeping
  // founded rows alone.
  if (allData.empty()) return allData;
  allData.insert(allData.end(), newData.begin(), newData.end());
  return allData;
}

int PlaceSystem::GetPlaceGoodType(const std::string& id) {
  auto place = GetPlaceCreated(id);
  if (!place) {
    auto row = GetPlaceData(id);
    return row ? row->Int("good") : 0;
  }
  auto owner = player();
  // The player's own place answers with its current type, every other one with the type it stands
  // for.
  return owner && owner->ClassId() == id ? place->CurGoodType() : place->goodType;
}

Ids PlaceSystem::GetGoodPlaces(int goodType) {
  Ids ids = PlaceIds();
  std::erase_if(ids, [&](auto& id) { return GetPlaceGoodType(id) != goodType; });
  return ids;
}

// Actions.

Found<PlaceAction> PlaceSystem::GetAction(const std::string& id) {
  auto& action = actions[id];
  if (!action) action = BaseObject::Create<PlaceAction>(id);
  return action.Get();
}

Ids PlaceSystem::GetPlaceActions() { return GetPlaceActions(g ? g->PlaceId() : ""); }
Ids PlaceSystem::GetPlaceActions(const std::string& placeId) {
  if (auto place = GetPlaceCreated(placeId)) return place->Actions();
  auto row = GetPlaceData(placeId);  // to ask for work makes no place
  // Without a row there is still action "0", the same one WorkAt falls back on.
  return row ? C::Words(row->Get("action")) : Ids{"0"};
}

Found<PlaceAction> PlaceSystem::GetAction() { return WorkAt(g ? g->PlaceId() : ""); }
Found<PlaceAction> PlaceSystem::WorkAt(const std::string& placeId) {
  const bool here = g && placeId == g->PlaceId();
  const std::string* known = works.Find(placeId);
  // Where the player stands, the action in hand counts; elsewhere the one remembered for that
  // place, or else the action in hand again. A player must exist.
  auto chosen = GetAction(known && !here ? *known : player()->ActionOrZero());
  const Ids offered = GetPlaceActions(placeId);
  if (Contains(offered, chosen->tid) && chosen->Allowed(placeId)) return chosen;
  auto work = GetAction("0");
  // A remembered choice that is no longer possible gives way to "0" and is not replaced by a
  // guess. The same holds if "0" was chosen.
  if (known || chosen == work) return work;
  // The substitute is judged by the same kind of gain: an action without MindGain is replaced by
  // what brings most money. On a tie the earlier one offered stays.
  const bool forMoney = chosen->MindGain().empty();
  for (const std::string& id : offered)
    if (auto other = GetAction(id); other->Allowed(placeId) && other->UsualGain(forMoney) > work->UsualGain(forMoney))
      work = other;
  return work;
}

void PlaceSystem::ChooseWork(const std::string& placeId, const std::string& actionId) {
  works[placeId] = actionId;
  // For a place elsewhere the choice only waits in `works` until OnArrival sets it.
  if (g && placeId == g->PlaceId()) player()->SetAction(actionId);
  Common::Emit(Event::PlaceWork, {placeId, actionId});
}

void PlaceSystem::OnArrival(Ref<Place> place) {
  if (auto* work = place && player() ? works.Find(place->tid) : nullptr) player()->SetAction(*work);
}

PlaceSystem::PaidWork PlaceSystem::BestPaid(int moreStars) {
  PaidWork best;
  // Walks over a copy, so the loop holds even if the list changes while actions are being asked.
  for (const std::string& place : Ids(PlaceIds()))
    for (const std::string& id : GetPlaceActions(place)) {
      auto work = GetAction(id);
      const double coppers = work->UsualGain(true);
      // The plain comparison comes first and spares the fuller checks for work that could not win.
      // Work that costs fame is never proposed.
      if (coppers <= best.coppers || !work->FameCost().empty()) continue;
      if (work->CanDo(place, moreStars) && work->CanAfford()) best = {place, id, coppers};
    }
  return best;
}

PlaceSystem::PaidWork PlaceSystem::WorthMoving(const std::string& from) {
  constexpr double kMuchBetter = 1.2;
  double here = 0;
  for (const std::string& id : GetPlaceActions(from))
    if (auto work = GetAction(id); work->Allowed(from)) here = std::max(here, work->UsualGain(true));
  const PaidWork best = BestPaid();
  // With 100 to be earned here, 120 elsewhere is not enough and 121 is. Otherwise the empty
  // PaidWork says to stay.
  return best.coppers > kMuchBetter * here ? best : PaidWork();
}

// The record.

void PlaceSystem::Fields(Record& r) {
  OrderedMap<Ref<Place>> changed;
  std::optional<Ids> ids;
  if (!r.Reading()) {
    for (auto [id, place] : created.Each())
      if (PlaceNeedSave(place.Get())) changed.At(id) = place;
    // `ids` stays without a value while the list equals the table's. On reading, that leaves
    // placeIds unset, and PlaceIds starts from the table again.
    if (!IdsUnchanged()) ids = placeIds;
  }
  r("new", newData, {});
  r("ruins", ruins, {});
  r("places", changed);
  r("rm", diePlaces, {});
  r("ids", ids);
  r("works", works, {});
  r("newId", newId, 0);
  r("tr", taskRound, -1);
  r("mrs", moneyRoundStart, 0);
  if (!r.Reading()) return;
  for (auto [id, place] : changed.Each()) created.At(id) = place;
  placeIds = ids;
  // The cached list may hold rows from before the reading; it is built again from the newData just
  // read.
  allData.clear();
}

// What happens to people and buildings.

void PlaceSystem::OnRoleRemove(const std::string& id) {
  for (auto [key, place] : created.Each()) place->OnRoleRemoved(id);
}

void PlaceSystem::OnRoleSetThing(Ref<Role> owner, Ref<Thing> thing) { OnPlaceThing(owner.Get(), thing.Get()); }

void PlaceSystem::OnThingLv(Ref<Thing> thing) {
  if (thing) OnPlaceThing(thing->owner.Get(), thing.Get());
}

void PlaceSystem::OnPlaceThing(Role* owner, Thing* thing) {
  auto leader = player();
  // Only buildings count, and only those held by the place role of the player's own place. If that
  // place has not been made yet, there is nothing to recompute.
  if (!owner || !thing || thing->type != ThingType::Building || !leader) return;
  auto place = GetPlaceCreated(leader->ClassId());
  if (place && place->IsPlaceRole(owner)) place->RecomputePrestige();
}
