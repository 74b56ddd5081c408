#include "Game/System/FiveElements/FiveElementsConfig.h"

#include "Framework/Common/NotBuilt.h"

void FiveElementsConfig::Init(Ref<JsonObject> row) { NotBuilt(); }

void FiveElementsConfig::AddCalculator(const std::string& key, float base) { NotBuilt(); }

int FiveElementsConfig::Value(const Name& key, float level, int star) {
  NotBuilt();
  return {};
}

std::string FiveElementsUtil::TalentId(int index) {
  NotBuilt();
  return {};
}

int FiveElementsUtil::Distance(int a, int b) {
  NotBuilt();
  return {};
}

float FiveElementsUtil::CounterRate() {
  NotBuilt();
  return {};
}

float FiveElementsUtil::BoostRate() {
  NotBuilt();
  return {};
}
