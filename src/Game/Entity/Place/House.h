// Where the common people of a place live. They are paid for living there, and word of mouth brings more of them.
#pragma once
#include "Game/Entity/Place/Building.h"

class House : public Building {
 public:
  static constexpr int MostWords = 100000000;  // what can be spent on them in a year

  std::vector<Cost> Costs() override;
  int MainValue() override;
  std::string ExtraText() override;

  float PayRate();  // a share of what one of them is worth
  void SetPayRate(float rate);
  int PayAt(float rate);
  int HousePay() { return PayAt(PayRate()); }

  int AdBudget() { return Value(param2).ToInt(); }
  void SetAdBudget(int n);
  int ScaledValue(int budget);  // how many people that brings
  int RecruitCount() { return ScaledValue(AdBudget()); }
  int RoomLeft();
  int BudgetToFill();

 protected:
  float Upkeep() override { return static_cast<float>(Place::HouseUpkeep()); }
  void Work(Place& place, Role& folk) override;

 private:
  int Worth();  // of one of them, in power
  void SpreadTheWord(Place& place, Role& folk);
};
