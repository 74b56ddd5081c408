/*
 * Turns an element's row into numbers: Init builds a calculator for each base key the row has, and
 * Value works one out for a level and star, or gives 0 for a key without one. The helpers serve
 * talent ids, the cycle and two global rates.
 */
#include "Game/System/FiveElements/FiveElementsConfig.h"

#include <cmath>

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Common/CalcBase.h"
#include "Game/Entity/BaseBattleObject.h"

void FiveElementsConfig::Init(Ref<JsonObject> given) {
  row = std::move(given);
  calcs.Clear();
  for (const Name& key : BaseBattleObject::BaseKeys)
    if (row->Has(key)) AddCalculator(key, row->Float(key));
  // Both start from the row's fpmax, and this runs last, so it replaces what the loop may have put
  // there.
  for (Name key : {Name("fpmax"), Name("fplimit")}) AddCalculator(key, row->Float("fpmax"));
}

void FiveElementsConfig::AddCalculator(const Name& key, float base) {
  auto calc = Make<Calc4>();
  calc->factor = base;
  calc->levelWeight = C::GlobalFloat(Constant::LevelShare);
  calc->starWeight = C::GlobalFloat(Constant::StarShare);
  calcs[key] = std::move(calc);
}

int FiveElementsConfig::Value(const Name& key, float level, int star) {
  constexpr int quality = 5;  // counts in full
  auto* calc = calcs.Find(key);
  return calc ? Truncate((*calc)->Calc(1, quality, level, star)) : 0;
}

namespace FiveElementsUtil {
std::string TalentId(int index) { return std::to_string(8101 + index); }

// For elements 0 to 4 this takes the shorter way round: 4 to 0 is -4 + 5 = 1, and 0 to 3 is 3 - 5
// = -2.
int Distance(int a, int b) {
  int steps = b - a;
  return std::abs(steps) < 3 ? steps : steps < 0 ? steps + 5 : steps - 5;
}

float CounterRate() { return C::GlobalFloat(Constant::ElementCounterRate); }
float BoostRate() { return C::GlobalFloat(Constant::ElementBoostRate); }
}  // namespace FiveElementsUtil
