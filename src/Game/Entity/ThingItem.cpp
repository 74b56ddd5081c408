#include "Game/Entity/ThingItem.h"

#include "Framework/Common/NotBuilt.h"

void ThingItem::Init() {
  NotBuilt();
  Thing::Init();
}

std::string ThingItem::Save(Ref<JsonObject> json) {
  NotBuilt();
  return Thing::Save(json);
}

void ThingItem::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  Thing::Load(text, json);
}

void ThingItem::SetLevel(int value) { NotBuilt(); }

int ThingItem::MaxLevel() {
  NotBuilt();
  return {};
}

int ThingItem::LevelCap() {
  NotBuilt();
  return {};
}

void ThingItem::SetProg(float value) { NotBuilt(); }

void ThingItem::OnLevelUp() { NotBuilt(); }

void ThingItem::SetStar(int value) { NotBuilt(); }

int ThingItem::MaxStar() {
  NotBuilt();
  return {};
}

bool ThingItem::CheckUpCond() {
  NotBuilt();
  return {};
}

void ThingItem::ShowUpCondFail() { NotBuilt(); }

std::vector<Ref<CalcBase>> ThingItem::GetCalcs() {
  NotBuilt();
  return {};
}

int ThingItem::CalcProp(const Name& key, float level) {
  NotBuilt();
  return {};
}

int ThingItem::GetEntryProp(const Name& key, int def) {
  NotBuilt();
  return Thing::GetEntryProp(key, def);
}

float ThingItem::GetPot(const Name& key, float def) {
  NotBuilt();
  return {};
}

void ThingItem::SetPot(const Name& key, float value) { NotBuilt(); }

float ThingItem::AveragePot() {
  NotBuilt();
  return {};
}

float ThingItem::PotFactor() {
  NotBuilt();
  return {};
}

float ThingItem::PotScore() {
  NotBuilt();
  return {};
}

float ThingItem::SumExtraProps() {
  NotBuilt();
  return {};
}

int ThingItem::LevelMoneyCost() {
  NotBuilt();
  return {};
}

int ThingItem::LevelMindCost() {
  NotBuilt();
  return {};
}

int ThingItem::LevelMoneyCostAt(float level, float factor) {
  NotBuilt();
  return {};
}

int ThingItem::LevelMindCostAt(float level, float factor) {
  NotBuilt();
  return {};
}

int ThingItem::StarNeed() {
  NotBuilt();
  return {};
}

int ThingItem::StarMoneyCost() {
  NotBuilt();
  return {};
}

int ThingItem::StarMindCost() {
  NotBuilt();
  return {};
}

int ThingItem::StarNeedMoney() {
  NotBuilt();
  return {};
}

int ThingItem::QualityMoney() {
  NotBuilt();
  return {};
}

int ThingItem::StarNeedOf(int star) {
  NotBuilt();
  return {};
}

int ThingItem::QualityFactorOf(int quality) {
  NotBuilt();
  return {};
}
