#include "Game/Entity/Talent.h"

#include "Framework/Common/NotBuilt.h"

void Talent::Init() {
  NotBuilt();
  ThingItem::Init();
}

std::string Talent::GetDesc() {
  NotBuilt();
  return ThingItem::GetDesc();
}

int Talent::GetInt(const Name& key) {
  NotBuilt();
  return ThingItem::GetInt(key);
}

void Talent::SetLevel(int value) {
  NotBuilt();
  ThingItem::SetLevel(value);
}

std::string Talent::ValueText() {
  NotBuilt();
  return {};
}

void Talent::SetValue(int value) { NotBuilt(); }

void Talent::RollValue() { NotBuilt(); }

bool Talent::IsConditional() {
  NotBuilt();
  return {};
}

bool Talent::IsActive() {
  NotBuilt();
  return {};
}

float Talent::InheritRatio() {
  NotBuilt();
  return {};
}

float Talent::ChildChance() {
  NotBuilt();
  return {};
}
