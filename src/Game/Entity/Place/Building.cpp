/*
 * Holds what the kinds of building share: finding their place, being raised, adding up costs and
 * reporting on the year. Home() ties a building to the place whose role owns it, and money and
 * reports go through that place. UpdateRound clears the last report and calls the kind's Work,
 * which writes a new one through Tell.
 */
#include "Game/Entity/Place/Building.h"

#include "Engine/Core/Log.h"
#include "Engine/Core/Numbers.h"
#include "Framework/Common/Common.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Record.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Place/BigTable.h"
#include "Game/Entity/Place/House.h"
#include "Game/Entity/Place/PlaceShop.h"
#include "Game/Entity/Place/Study.h"
#include "Game/Entity/Place/Workshop.h"
#include "Game/Entity/Place/Yard.h"
#include "Game/Entity/Role/Role.h"

Ref<Building> Building::OfType(int type) {
  switch (type) {
    case BuildingType::Center: return Make<BigTable>();
    case BuildingType::House: return Make<House>();
    case BuildingType::Train: return Make<Yard>();
    case BuildingType::Study: return Make<Study>();
    case BuildingType::Item:
    case BuildingType::Equip: return Make<Workshop>();
    case BuildingType::Shop: return Make<PlaceShop>();
    default: return Make<Building>();
  }
}

BuildingType Building::TypeOf(const Ref<JsonObject>& row) {
  return row ? static_cast<BuildingType>(row->Int("param0")) : BuildingType::None;
}

void Building::Fields(Record& r) {
  ThingItem::Fields(r);
  r("param3", param3, "");
  r("people", people, 0);
  r("money", money, 0);
  r("mind", mind, 0);
  r("told", told, "");
}

int Building::CapacityAt(int atLevel) {
  // What the level gives and the fixed part are added before the count multiplies them: (8 + 2)
  // for three buildings is 30.
  return ClampToInt((int64_t{CalcProp("n", static_cast<float>(atLevel))} + Column("param5").ToInt()) * count);
}

void Building::SetPeople(int n) {
  // An unchanged number neither marks the record for saving nor sends the event.
  if (n == people) return;
  people = n;
  needSave = true;
  Common::Emit(Event::BuildingPeople, {this});
}

Found<Place> Building::Home() {
  auto place = owner ? owner->ClassPlace() : nullptr;
  // Belonging to a place is not enough: the owner must be that place's own role, so a building
  // owned by a mere member has no home.
  return place && place->PlaceRole() == owner.Get() ? place : nullptr;
}

// Building on. No building outgrows its place.

std::string Building::RaiseRefusal() {
  auto place = Home();
  if (!place || !CanLevelUp()) return C::Text(27000);
  // A building of level 3 has to wait until its place reaches 4.
  if (Level() >= place->Level()) return C::Text(4321);
  return place->PlaceRole()->Money() < RaisePrice() ? C::Text(3764) : "";
}

bool Building::Raise() {
  if (!RaiseRefusal().empty()) return false;
  // RaiseRefusal has just made sure of a home and of enough money, so neither is checked again.
  // The price is taken before the level changes.
  Home()->SpendMoney(RaisePrice());
  SetLevel(Level() + 1);
  return true;
}

// Accounts.

int Building::RoundCost() { return Truncate(Upkeep() * static_cast<float>(Capacity())); }

int Building::TotalRoundCost() {
  // Summed in 64 bits, so that several large lines clamp at the end instead of overflowing on the
  // way.
  int64_t sum = 0;
  for (auto& cost : Costs()) sum += cost.coppers;
  return ClampToInt(sum);
}

std::string Building::InfoText() {
  std::vector<std::string> lines;
  for (auto& [label, coppers] : Costs())
    lines.push_back(C::Format(4330, {C::Text(label), GameUtil::BigNumText(coppers)}));
  return Join("\n", lines);
}

// Its year.

void Building::UpdateRound() {
  auto place = Home();
  if (!place || !place->LedByPlayer() || IsIdle()) return;
  told.clear();
  Guarded([&] { Work(*place, *owner); }, [&] { return "the year of building " + tid; });
}

void Building::Tell(const std::string& line, Lack lack) {
  told += (told.empty() ? "" : "\n") + line;
  needSave = true;
  // The same line goes to the place with what was lacking, so a shortage also shows in its report
  // for the year.
  if (auto place = Home()) place->roundInfo.Report(lack, line);
}
