#include "Game/Entity/Equipment.h"

#include "Framework/Common/NotBuilt.h"

void Equipment::Init() {
  NotBuilt();
  ThingItem::Init();
}

std::string Equipment::Save(Ref<JsonObject> json) {
  NotBuilt();
  return ThingItem::Save(json);
}

void Equipment::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  ThingItem::Load(text, json);
}

std::string Equipment::Desc() {
  NotBuilt();
  return ThingItem::Desc();
}

void Equipment::SetEquipped(bool value) {
  NotBuilt();
  ThingItem::SetEquipped(value);
}

void Equipment::Use(Role* target) {
  NotBuilt();
  ThingItem::Use(target);
}

int Equipment::Price() {
  NotBuilt();
  return ThingItem::Price();
}

int Equipment::PropBase(const Name& key) {
  NotBuilt();
  return ThingItem::PropBase(key);
}

int Equipment::CalcProp(const Name& key, float level) {
  NotBuilt();
  return ThingItem::CalcProp(key, level);
}

bool Equipment::IsTop() {
  NotBuilt();
  return {};
}

Ref<RoleState> Equipment::Throw(Role* target) {
  NotBuilt();
  return {};
}

const std::map<Equipment::Material, float>& Equipment::Materials() {
  NotBuilt();
  static std::map<Equipment::Material, float> none;
  return none;
}

Equipment::Material Equipment::MainMaterial() {
  NotBuilt();
  return {};
}

float Equipment::MaterialRate(Material material) {
  NotBuilt();
  return {};
}

std::string Equipment::MaterialName() {
  NotBuilt();
  return {};
}

int Equipment::UpgradeCost() {
  NotBuilt();
  return {};
}

void Equipment::SetUpCrit(int value) { NotBuilt(); }

float Equipment::UpCritRate() {
  NotBuilt();
  return {};
}

const std::vector<float>& Equipment::ImproveBounds() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}
