#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

int Role::GetPropValue(const Name& key, int def) {
  NotBuilt();
  return Thing::GetPropValue(key, def);
}

int Role::GetInt(const Name& key) {
  NotBuilt();
  return Thing::GetInt(key);
}

int Role::PropValue(const Name& key) {
  NotBuilt();
  return GetPropValue(key);
}

int Role::PassProp(const Name& key) {
  NotBuilt();
  return {};
}

int Role::ThingsPropValue(const Name& key) {
  NotBuilt();
  return {};
}

int64_t Role::AddProp(PropSource source, int sourceId, const std::string& key, int64_t amount, bool percent) {
  NotBuilt();
  return {};
}

int Role::AddPowerPoints(int64_t amount, PropSource source, int sourceId) {
  NotBuilt();
  return {};
}

int Role::CalcPower() {
  NotBuilt();
  return Thing::CalcPower();
}

void Role::SetPowerDirty(bool on) { NotBuilt(); }

int Role::GetPropDeviation(const Name& key, int def) {
  NotBuilt();
  return {};
}

void Role::SetPropDeviation(const Name& key, int value) { NotBuilt(); }

int Role::AtkPercent() {
  NotBuilt();
  return {};
}

int Role::InitPower() {
  NotBuilt();
  return initPower;
}

void Role::SetInitPower(int value) { NotBuilt(); }

void Role::SetPropRatio(float value) { NotBuilt(); }

void Role::DoublePropRatio() { NotBuilt(); }

int Role::PropRatioLevel() {
  NotBuilt();
  return {};
}

void Role::SetAge(int value) { NotBuilt(); }

void Role::SetLife(int value) { NotBuilt(); }

void Role::SetHp(int value) { NotBuilt(); }

void Role::SetHpMax(int value) { NotBuilt(); }

int Role::CalcHpMax() {
  NotBuilt();
  return {};
}

int Role::HpPercent() {
  NotBuilt();
  return {};
}

float Role::HpRate() {
  NotBuilt();
  return {};
}

void Role::SetSp(int value) { NotBuilt(); }

void Role::SetGood(int value) { NotBuilt(); }

void Role::SetFame(int value) { NotBuilt(); }

void Role::SetLv(int value) { NotBuilt(); }

int Role::MaxLv() {
  NotBuilt();
  return {};
}

int Role::LvLimit() {
  NotBuilt();
  return {};
}

void Role::SetStar(int value) { NotBuilt(); }

int Role::MaxStar() {
  NotBuilt();
  return {};
}

int Role::MaxSkillStar() {
  NotBuilt();
  return {};
}

int Role::StarPower() {
  NotBuilt();
  return {};
}

void Role::SetExp(int value) { NotBuilt(); }

int Role::NextLvExp() {
  NotBuilt();
  return {};
}

void Role::SetExpLevelUp(int value) { NotBuilt(); }

void Role::CheckExp(Thing* thing) { NotBuilt(); }

void Role::SetPot(int value) { NotBuilt(); }

void Role::SpendPot(int n) { NotBuilt(); }

void Role::SetMoney(int value) { NotBuilt(); }

void Role::AddMoney(int n) { NotBuilt(); }

void Role::SpendMoney(int n) { NotBuilt(); }

int64_t Role::Mind() {
  NotBuilt();
  return {};
}

void Role::SetMind(int64_t value) { NotBuilt(); }

void Role::SetMindValue(int64_t value) { NotBuilt(); }

void Role::AddMind(int64_t n) { NotBuilt(); }

void Role::SpendMind(int64_t n) { NotBuilt(); }

int64_t Role::FreePower() {
  NotBuilt();
  return {};
}

void Role::SetFp(int value) { NotBuilt(); }

void Role::SetFpMax(int value) { NotBuilt(); }

void Role::SetFpLimit(int value) { NotBuilt(); }

int Role::FpLimitMax() {
  NotBuilt();
  return {};
}

void Role::SetFpp(int value) { NotBuilt(); }

void Role::SetFpn(int value) { NotBuilt(); }

float Role::FpRatio() {
  NotBuilt();
  return {};
}

void Role::SetFpType(int value) { NotBuilt(); }

void Role::SetFpAdd(int value) { NotBuilt(); }

int Role::FpState() {
  NotBuilt();
  return {};
}

float Role::FpPosRate() {
  NotBuilt();
  return {};
}

float Role::FpNegRate() {
  NotBuilt();
  return {};
}

float Role::FpRate() {
  NotBuilt();
  return {};
}

int Role::FpOut() {
  NotBuilt();
  return {};
}

void Role::RefreshFpHp() { NotBuilt(); }

float Role::IqFactor() {
  NotBuilt();
  return 1;
}

float Role::IqFactor2() {
  NotBuilt();
  return 1;
}

int Role::Element() {
  NotBuilt();
  return {};
}

Found<FiveElementsConfig> Role::ElementConfig() {
  NotBuilt();
  return {};
}

std::string Role::MainProp() {
  NotBuilt();
  return {};
}

float Role::MainPropFactor() {
  NotBuilt();
  return {};
}

void Role::RollPropDeviation() { NotBuilt(); }
