/*
 * Cost and income are summed from the buildings in 64 bits and clamped to int; the stored amounts
 * count only without buildings. The name goes the other way: the stored one wins.
 */
#include "Game/Entity/Place/PlaceDataItem.h"

#include "Engine/Core/Numbers.h"
#include "Game/Entity/Place/Building.h"

std::string PlaceDataItem::Name() { return name.empty() && FirstBuilding() ? FirstBuilding()->DisplayName() : name; }
Found<Building> PlaceDataItem::FirstBuilding() { return buildings.empty() ? nullptr : buildings[0].Get(); }

int PlaceDataItem::Cost() {
  if (buildings.empty()) return cost;
  int64_t sum = 0;
  for (auto& building : buildings) sum += building->TotalRoundCost();
  return ClampToInt(sum);
}

int PlaceDataItem::Income() {
  if (buildings.empty()) return income;
  int64_t sum = 0;
  for (auto& building : buildings) sum += building->MainValue();
  return ClampToInt(sum);
}
