// A thing with levels and stars, whose properties and costs follow from them by the calculators of its row.
#pragma once
#include "Game/Common/Constants.h"
#include "Game/Entity/Thing.h"

class CalcBase;
class EventConditions;

// Columns: "param1" formulas of its properties ("atk 0.9;hit 1.0") · "param2" of what levels and stars cost ("m" money,
// "i" inklings, "p" material) · "param3" "highest level;highest star".
class ThingItem : public Thing {
 public:
  void Init() override;
  void Fields(Record& r) override;

  // Levels and stars. Setters announce "thing_lv" and "thing_star" and keep to the maximum.
  virtual int Level() { return level; }
  virtual void SetLevel(int value);
  virtual int MaxLevel() { return mostLevel; }
  virtual int LevelCap();  // the highest level at the present star
  bool CanLevelUp() { return Level() < MaxLevel(); }
  float Prog() { return prog; }  // toward the next level, below 1
  void SetProg(float value);
  void SetGrown(float level, int star);  // 3.5 is half-way from 3 to 4; what is not above 0 stays
  virtual void OnLevelUp();              // gives what the row promises for this level
  virtual int Star() { return star; }
  virtual void SetStar(int value);
  virtual int MaxStar() { return mostStar; }

  // Conditions of the row for the next level, or for the one after another level.
  bool CheckUpCond() { return CheckUpCond(Level()); }
  bool CheckUpCond(int after);
  void ShowUpCondFail();

  // What the calculators give. A level of -1 is the present one with its progress.
  std::vector<Ref<CalcBase>> GetCalcs();
  bool HasCalcs() { return !calcs.Empty(); }
  bool HasPrices() { return !costCalcs.Empty(); }  // else no step of it can be bought
  std::vector<std::string> GrownProps();           // what grows with it, but for what it does in a fight
  virtual int CalcProp(const Name& key, float level = -1);
  virtual int PropBase(const Name& key) { return 0; }  // the base magnitude in the calculators of subclasses
  // What its owner's power would gain if it had that level and star. Nothing changes by asking.
  int PowerGain(int atLevel, int atStar);
  int GetEntryProp(const Name& key, int def = 0) override;

  // Potential: how well one piece turned out, property by property.
  float GetPot(const Name& key, float def = 0);
  void SetPot(const Name& key, float value);
  float AveragePot();
  float PotFactor();
  float SumExtraProps();
  bool HasPots(float least);  // in every property that it has a calculator for

  // What the next level and the next star cost, in money, mind and material.
  virtual int LevelMoneyCost();
  virtual int LevelMindCost();
  int LevelMoneyCostAt(float level, float factor);
  int LevelMindCostAt(float level, float factor);
  virtual int StarNeed();
  virtual int StarMoneyCost();
  virtual int StarMindCost();
  int StarNeedMoney();
  int QualityMoney();
  static int StarNeedOf(int star);
  virtual int QualityFactor() { return QualityFactorOf(Quality()); }
  static int QualityFactorOf(int quality);

 protected:
  static int Cost(float value);                                    // rounded up; nothing is for free
  static std::vector<float> ReadBounds(Constant constant);         // "0.7,0.9;0.85,1.05" as one list
  static OrderedMap<int> ParsePropTable(const std::string& text);  // "atk 100;def 50"

  int level = 0, star = 0;
  int mostLevel = 0, mostStar = 0;  // as the row has them
  float prog = 0;
  OrderedMap<float> pots;
  OrderedMap<Ref<CalcBase>> calcs;      // by property
  OrderedMap<Ref<CalcBase>> costCalcs;  // "m" money, "i" mind

 private:
  Ref<EventConditions> UpCond(int after);  // for the level after that one, perhaps none
  void OfferSex(int sex);
  float LevelStep(const Name& cost, float level);
  float StarStep(const Name& cost);
  static int MaterialPrice();  // of one point
};
