// One line of a place's accounts: its buildings of a kind, or a sum with a label.
#pragma once

class Building;

class PlaceDataItem : public Object {
 public:
  int type = -1;  // BuildingType, -1 for none
  std::vector<Ref<Building>> buildings;
  std::string name;
  int cost = 0, income = 0;  // without buildings

  std::string Name();
  Found<Building> FirstBuilding();
  int Cost();
  int Income();
  int Net() { return Income() - Cost(); }
};
