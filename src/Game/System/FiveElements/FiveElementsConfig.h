// What belonging to an element gives somebody.
#pragma once
#include "Game/Entity/BaseObject.h"

class Calc4;

struct FiveElementsTypes {
  enum Type : int { Metal = 0, Water = 1, Wood = 2, Fire = 3, Earth = 4, Min = 0, Max = 4 };
};
using FiveElementsType = FiveElementsTypes::Type;

class FiveElementsConfig : public Object {
 public:
  FiveElementsType type = FiveElementsType::Metal;
  Ref<JsonObject> row;

  void Init(Ref<JsonObject> given);
  void AddCalculator(const Name& key, float base);
  int Value(const Name& key, float level, int star);
  std::string MainProp() { return row ? row->Text("main_prop") : ""; }

 private:
  OrderedMap<Ref<Calc4>> calcs;
};

namespace FiveElementsUtil {
std::string TalentId(int index);
int Distance(int a, int b);  // steps from one to the other on the cycle, -2 to 2
float CounterRate();
float BoostRate();
}  // namespace FiveElementsUtil
