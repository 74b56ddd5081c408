// Buildings of one kind that a place owns: `count` of them. What a kind does in a year is a class of its own, which
// ThingFactory makes: BigTable, House, Yard, Study, Workshop, PlaceShop. Their settings stand in the same few fields,
// so that all records read alike.
#pragma once
#include "Game/Entity/Place/Place.h"
#include "Game/Entity/ThingItem.h"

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
  int people = 0;    // who works or trains there
  int money = 0;     // what may be spent there in a year
  int mind = 0;      // the teacher's effort
  std::string told;  // what came of its last year

  static Ref<Building> OfType(int type);

  void Fields(Record& r) override;
  void UpdateRound() override;  // it works only where the player leads

  BuildingType Type() { return TypeOf(ConfigRow()); }
  static BuildingType TypeOf(const Ref<JsonObject>& row);
  static int LandOf(const Ref<JsonObject>& row) { return row ? row->Int("param4") : 0; }
  int Land() { return LandOf(ConfigRow()) * count; }
  virtual int Capacity() { return CapacityAt(Level()); }  // people, goods or levels, whatever it has room for
  virtual int CapacityAt(int atLevel);
  virtual void PutDown() {}  // what is in use there goes back into the stores
  bool Removable() { return Column("param6").ToInt() == 1; }
  int People() { return people; }
  void SetPeople(int n);
  Found<Place> Home();

  // Building on: why not, or "", and then it is paid by the place.
  std::string RaiseRefusal();
  int RaisePrice() { return LevelMoneyCost(); }
  bool Raise();

  // What it costs in a year, line by line, and what it yields.
  struct Cost {
    int label;  // a text
    int coppers;
  };
  virtual std::vector<Cost> Costs() { return {{4331, RoundCost()}}; }
  int RoundCost();  // its upkeep alone
  int TotalRoundCost();
  virtual int MainValue() { return 0; }
  std::string InfoText();
  virtual std::string ExtraText() { return ""; }

 protected:
  virtual float Upkeep() { return 0; }     // for each that it has room for
  virtual bool IsIdle() { return false; }  // then the last year in which it was not is still told
  virtual void Work(Place& place, Role& folk) {}
  void Tell(const std::string& line, Lack lack = Lack::Nothing);

  std::string param3;
};
