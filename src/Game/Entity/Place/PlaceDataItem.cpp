#include "Game/Entity/Place/PlaceDataItem.h"

#include "Framework/Common/NotBuilt.h"

std::string PlaceDataItem::Name() {
  NotBuilt();
  return {};
}

Found<Building> PlaceDataItem::FirstBuilding() {
  NotBuilt();
  return {};
}

int PlaceDataItem::Cost() {
  NotBuilt();
  return {};
}

int PlaceDataItem::Income() {
  NotBuilt();
  return {};
}
