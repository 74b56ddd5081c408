#include "Game/System/Achieve/Achieve.h"

#include "Framework/Common/NotBuilt.h"

std::string Achieve::Desc() {
  NotBuilt();
  return {};
}

const std::vector<Ref<ThingGetEntry>>& Achieve::BonusItems() {
  NotBuilt();
  static std::vector<Ref<ThingGetEntry>> none;
  return none;
}

void Achieve::GetBonus() { NotBuilt(); }

void Achieve::AddCount(int n) { NotBuilt(); }

void Achieve::Clear() { NotBuilt(); }

void Achieve::SaveTo(JsonObject* json) { NotBuilt(); }

void Achieve::LoadFrom(JsonObject* json) { NotBuilt(); }
