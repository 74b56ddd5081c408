#include "Game/Entity/Place/Place.h"

#include "Framework/Common/NotBuilt.h"

Place::ThingBuyConditon Place::GetGoodPrice(const std::string& thingId) {
  NotBuilt();
  return {};
}

void Place::AddBuyCondition(const std::vector<std::string>& entry) { NotBuilt(); }

float Place::TrainValue(const std::string& thingId) {
  NotBuilt();
  return {};
}

void Place::GetTrainValue(const std::string& thingId, int& whole, float& fraction) { NotBuilt(); }

void Place::SetTrainValue(const std::string& thingId, float value) { NotBuilt(); }

std::vector<Ref<Thing>> Place::TrainedSkills() {
  NotBuilt();
  return {};
}

std::vector<Ref<Thing>> Place::StudySkills() {
  NotBuilt();
  return {};
}

std::vector<Ref<Thing>> Place::TrainWeapons() {
  NotBuilt();
  return {};
}

int Place::TotalPay() {
  NotBuilt();
  return {};
}

int Place::MembersIncome() {
  NotBuilt();
  return {};
}

int Place::PeopleIncome() {
  NotBuilt();
  return {};
}

int Place::GoodsBasePrice() {
  NotBuilt();
  return {};
}

float Place::HouseValueUnit() {
  NotBuilt();
  return {};
}

float Place::IncomeRatio() {
  NotBuilt();
  return {};
}

int Place::PayContriCost() {
  NotBuilt();
  return {};
}

float Place::InvitePowerRatio() {
  NotBuilt();
  return {};
}

float Place::InviteCostRatio() {
  NotBuilt();
  return {};
}

float Place::BuildingParamDefault() {
  NotBuilt();
  return {};
}

int Place::CenterUpkeep() {
  NotBuilt();
  return {};
}

int Place::HouseUpkeep() {
  NotBuilt();
  return {};
}

int Place::StudyUpkeep() {
  NotBuilt();
  return {};
}

float Place::TrainUpkeep() {
  NotBuilt();
  return {};
}

float Place::StoreUpkeep() {
  NotBuilt();
  return {};
}

float Place::ShopUpkeep() {
  NotBuilt();
  return {};
}

int Place::BuildingPrestigeUnit() {
  NotBuilt();
  return {};
}

float Place::PeoplePrestigeRatio() {
  NotBuilt();
  return {};
}

int Place::MembersPrestigeCap() {
  NotBuilt();
  return {};
}

int Place::BuildingsPrestigeCap() {
  NotBuilt();
  return {};
}

int Place::PeoplePrestigeCap() {
  NotBuilt();
  return {};
}

int Place::FamePrestigeCap() {
  NotBuilt();
  return {};
}
