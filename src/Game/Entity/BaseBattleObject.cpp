#include "Game/Entity/BaseBattleObject.h"

#include "Engine/Core/Numbers.h"
#include "Framework/Common/NotBuilt.h"

bool BaseBattleObject::Has(const Keys& keys, std::string_view key) {
  NotBuilt();
  return {};
}

void BaseBattleObject::Init() {
  NotBuilt();
  BaseObject::Init();
}

std::string BaseBattleObject::Save(Ref<JsonObject> json) {
  NotBuilt();
  return BaseObject::Save(json);
}

void BaseBattleObject::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  BaseObject::Load(text, json);
}

int BaseBattleObject::GetProp(const Name& key, int def) {
  NotBuilt();
  return {};
}

void BaseBattleObject::SetProp(const Name& key, int value) { NotBuilt(); }

void BaseBattleObject::AddProp(const Name& key, int delta) { NotBuilt(); }

std::string BaseBattleObject::GetVar(const std::string& key) {
  NotBuilt();
  return GetInt(key) ? NumberText(static_cast<int64_t>(GetInt(key))) : "0";
}

void BaseBattleObject::SetVar(const std::string& key, const std::string& value) {
  NotBuilt();
  SetProp(key, Value(value).ToInt());
}

int BaseBattleObject::CalcPower() {
  NotBuilt();
  return {};
}

int BaseBattleObject::CalcBasePower() {
  NotBuilt();
  return {};
}

float BaseBattleObject::IntervalOfSpeed(int asp) {
  NotBuilt();
  return {};
}

std::string BaseBattleObject::GetPropName(const std::string& key) {
  NotBuilt();
  return {};
}

std::string BaseBattleObject::FormatPropValue(const std::string& key, int value) {
  NotBuilt();
  return {};
}

bool BaseBattleObject::IsPerMilleProp(std::string_view key) {
  NotBuilt();
  return {};
}

bool BaseBattleObject::IsPercentProp(std::string_view key) {
  NotBuilt();
  return {};
}

void BaseBattleObject::LoadConfigProps() { NotBuilt(); }
