// Buildings of one kind that a place owns, or the player at home: `count` of them. Their settings stand in the free
// texts of the thing.
#pragma once
#include <optional>

#include "Game/Entity/ThingItem.h"

class BuildShopItem;

struct BuildingTypes {
  enum Type : int {
    None = -1,
    Center = 0,
    House = 1,
    Train = 2,
    Study = 3,
    Item = 4,
    Equip = 5,
    Shop = 6,
    Min = 0,
    Max = 6
  };
};
using BuildingType = BuildingTypes::Type;

class Building : public ThingItem {
 public:
  int people = 0;  // who works or trains there
  int money = 0;   // what is spent there in a year
  int mind = 0;

  std::string Save(Ref<JsonObject> json) override;
  void Load(const std::string& text, Ref<JsonObject> json) override;
  void UpdateRound() override;

  BuildingType Type() { return static_cast<BuildingType>(Param0()); }
  static int TypeOf(const Ref<JsonObject>& row);
  static int LandOf(const Ref<JsonObject>& row);
  int Land() { return LandOf(ConfigRow()) * count; }
  int Capacity();
  bool Removable() { return Column("param6").ToInt() == 1; }
  int People() { return people; }
  void SetPeople(int n);

  // What it costs and yields in a year.
  int RoundCost();
  int TotalRoundCost();
  int MainValue();
  std::string InfoText();
  std::string ExtraText();

  // House: pay for the common people, and what is spent to win more.
  float PayRate();
  void SetPayRate(float rate);
  int PayAt(float rate);
  int HousePay() { return PayAt(PayRate()); }
  int AdBudget() { return Value(param2).ToInt(); }
  void SetAdBudget(int n);
  int ScaledValue(int value);
  int RecruitCount() { return ScaledValue(-1); }

  // Training and study. The target may change only so often.
  bool CanChangeTarget();
  int Stamp() { return Value(param3).ToInt(); }
  void SetStamp(int round);
  void StampRound();
  int TrainCost();
  void TrainCalc(int n, const std::string& skillId, int& money, int& mind);
  int StudyCost();
  void StudyCalc(Thing* thing, Role* teacher, int& money, int& mind);

  // Workshops: thing id to how many are still to make.
  const OrderedMap<int>& Orders();
  void SetOrders(OrderedMap<int> orders);
  int OrderCount(const std::string& id);
  int PeopleNeeded(const OrderedMap<int>* orders = nullptr);
  int MakeCost();

  // Shop.
  std::vector<Ref<BuildShopItem>>& ShopItems();
  void RefreshStock();
  int RefreshesLeft();
  void SetRefreshesLeft(int n);
  void RemoveShopItem(BuildShopItem* item);

 private:
  std::string param3;
  std::optional<OrderedMap<int>> orders;  // once they are read
  std::optional<std::vector<Ref<BuildShopItem>>> stock;
};
