// Makes things of what the place has in store, by its recipes: a workshop cakes and salves, a smithy ropes and jerkins.
#pragma once
#include "Game/Entity/Place/Building.h"

class Item;

class Workshop : public Building {
 public:
  using Plan = OrderedMap<int>;  // recipe to how often

  std::vector<Cost> Costs() override;

  std::vector<Ref<Item>> Recipes();  // that the place has, of those made here
  const Plan& Orders();              // what is still to make
  void SetOrders(Plan plan);
  int OrderCount(const std::string& id) { return Orders().Get(id); }
  int PeopleNeeded(const Plan& plan);
  int MostPeople();

 protected:
  float Upkeep() override { return Place::StoreUpkeep(); }
  bool IsIdle() override { return people < 1 || Orders().Empty(); }
  void Work(Place& place, Role& folk) override;

 private:
  Found<Item> Recipe(const std::string& id);
  int64_t EffortOfEach();
  int Make(Role& folk, Item& recipe, int wanted, int64_t& effort);

  std::optional<Plan> orders;  // once they are read
};
