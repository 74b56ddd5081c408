/*
 * Tells what stands on a place's ground and whether one more fits, and puts buildings up or takes
 * them down. They are things of the place's role, so counts and used land are read from that role
 * anew each time. Build and RemoveBuilding ask the matching refusal themselves and change nothing
 * when it has a text.
 */
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameNumbers.h"
#include "Game/Entity/Place/Building.h"
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/Place/PlaceShop.h"
#include "Game/Entity/Role/Role.h"

std::vector<Ref<Building>> Place::Buildings() {
  auto own = PlaceRole();
  return own ? own->ThingsOf<Building>() : std::vector<Ref<Building>>();
}

bool Place::HasHouse() {
  return std::ranges::any_of(Buildings(), [](auto& one) { return one->Type() == BuildingType::House; });
}

int Place::UsedLand() {
  // Summed in 64 bits and clamped, so a huge total can't wrap to a negative one and make the
  // ground look free.
  int64_t used = 0;
  for (auto& building : Buildings()) used += building->Land();
  return ClampToInt(used);
}

std::vector<Place::Plan> Place::Plans() {
  std::vector<Plan> plans;
  for (auto& entry : C::Entries(C::Global(Constant::Buildings), '-')) plans.push_back({entry.Text(0), entry.Int(1)});
  return plans;
}

std::string Place::BuildRefusal(const Plan& plan) {
  auto row = Thing::GetConfigData(plan.id);
  auto own = PlaceRole();
  if (!row || !own) return C::Text(3698);
  const int stand = own->CountOf(plan.id);
  if (plan.most > 0 && stand >= plan.most) return C::Text(3698);
  if (Building::TypeOf(row) == BuildingType::House && HouseMax() > 0 && stand >= HouseMax()) return C::Text(4321);
  // With 100 of land and 90 used, a building of 10 still fits and one of 11 doesn't.
  const bool fits = int64_t{UsedLand()} + Building::LandOf(row) <= Land();
  return fits ? "" : C::Format(3694, {ConfigRowUtil::GetName(row)});
}

Found<Building> Place::Build(const Plan& plan, Role* payer) {
  auto row = Thing::GetConfigData(plan.id);
  auto own = PlaceRole();
  const int price = row ? row->Int("price") : 0;
  if (!own || !payer || !BuildRefusal(plan).empty() || !GameUtil::CanAfford(payer->Money(), price)) return nullptr;
  // The price is taken only once the thing is there, so a failed AddThing costs nothing.
  Ref<Thing> built = own->AddThing(plan.id, 1);
  if (!built) return nullptr;
  payer->SpendMoney(price);
  if (auto* shop = dynamic_cast<PlaceShop*>(built.Get())) shop->ShopItems();  // drawn now, and not by a look at them
  return dynamic_cast<Building*>(built.Get());
}

std::string Place::RemoveRefusal(Building* building) {
  if (!building->Removable()) return C::Format(4358, {building->DisplayName()});
  const bool lastRoof = building->Type() == BuildingType::House && building->count < 2;
  return lastRoof ? C::Format(4110, {building->DisplayName()}) : "";
}

// Who has no room there any more has nothing to do.
void Place::RemoveBuilding(Building* building) {
  // Holds the building through RemoveThing, since its count and people are read afterwards.
  Ref<Building> one(building);
  if (!RemoveRefusal(building).empty()) return;
  if (one->count < 2) one->PutDown();
  PlaceRole()->RemoveThing(building->id);
  // If the room falls from 20 to 10, 18 people become 10.
  if (one->count > 0) one->SetPeople(std::min(one->People(), one->Capacity()));
}
