#include "Game/Entity/Thing.h"

#include "Framework/Common/NotBuilt.h"

void Thing::Init() {
  NotBuilt();
  BaseBattleObject::Init();
}

std::string Thing::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseBattleObject::Save(json);
}

void Thing::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseBattleObject::Load(text, json);
}

Ref<JsonObject> Thing::ConfigRow() {
  NotBuilt();
  return BaseBattleObject::ConfigRow();
}

std::string Thing::DisplayName() {
  NotBuilt();
  return BaseBattleObject::DisplayName();
}

std::string Thing::Icon() {
  NotBuilt();
  return BaseBattleObject::Icon();
}

void Thing::SetCustomName(const std::string& name) {
  NotBuilt();
  BaseBattleObject::SetCustomName(name);
}

void Thing::SetIcon(const std::string& icon) {
  NotBuilt();
  BaseBattleObject::SetIcon(icon);
}

void Thing::SetOwner(Role* role) { NotBuilt(); }

void Thing::SetCount(int n) { NotBuilt(); }

void Thing::SetInherit(bool value) { NotBuilt(); }

void Thing::SetEquipped(bool value) { NotBuilt(); }

Ref<Thing> Thing::UnequipSameKind() {
  NotBuilt();
  return {};
}

int Thing::Quality() {
  NotBuilt();
  return {};
}

void Thing::SetQuality(int value) { NotBuilt(); }

int Thing::BasePrice() {
  NotBuilt();
  return {};
}

int Thing::GetPropValue(const Name& key, int def) {
  NotBuilt();
  return BaseBattleObject::GetPropValue(key, def);
}

int Thing::GetEntryProp(const Name& key, int def) {
  NotBuilt();
  return {};
}

int Thing::ApplyPropRate(const Name& key, int value) {
  NotBuilt();
  return {};
}

int Thing::UseMax() {
  NotBuilt();
  return {};
}

Ref<JsonObject> Thing::GetConfigData(const std::string& id) {
  NotBuilt();
  return {};
}

std::string Thing::TableOfId(const std::string& id) {
  NotBuilt();
  return {};
}

ThingType Thing::GetTypeOfId(const std::string& id) {
  NotBuilt();
  return {};
}

bool Thing::IsGeneratedIdOf(const std::string& id) {
  NotBuilt();
  return {};
}

bool Thing::IsUniqueOf(const std::string& id) {
  NotBuilt();
  return {};
}

bool Thing::IsKindFive(const std::string& id) {
  NotBuilt();
  return {};
}

std::string Thing::GetShowName(const std::string& id) {
  NotBuilt();
  return {};
}

int Thing::UseMaxOf(const std::string& id) {
  NotBuilt();
  return {};
}

int Thing::GetPrice(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}
