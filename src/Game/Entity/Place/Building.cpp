#include "Game/Entity/Place/Building.h"

#include "Framework/Common/NotBuilt.h"

std::string Building::Save(Ref<JsonObject> json) {
  NotBuilt();
  return ThingItem::Save(json);
}

void Building::Load(const std::string& text, Ref<JsonObject> json) {
  NotBuilt();
  ThingItem::Load(text, json);
}

void Building::UpdateRound() {
  NotBuilt();
  ThingItem::UpdateRound();
}

int Building::TypeOf(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

int Building::LandOf(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

int Building::Capacity() {
  NotBuilt();
  return {};
}

void Building::SetPeople(int n) { NotBuilt(); }

int Building::RoundCost() {
  NotBuilt();
  return {};
}

int Building::TotalRoundCost() {
  NotBuilt();
  return {};
}

int Building::MainValue() {
  NotBuilt();
  return {};
}

std::string Building::InfoText() {
  NotBuilt();
  return {};
}

std::string Building::ExtraText() {
  NotBuilt();
  return {};
}

float Building::PayRate() {
  NotBuilt();
  return {};
}

void Building::SetPayRate(float rate) { NotBuilt(); }

int Building::PayAt(float rate) {
  NotBuilt();
  return {};
}

void Building::SetAdBudget(int n) { NotBuilt(); }

int Building::ScaledValue(int value) {
  NotBuilt();
  return {};
}

bool Building::CanChangeTarget() {
  NotBuilt();
  return {};
}

void Building::SetStamp(int round) { NotBuilt(); }

void Building::StampRound() { NotBuilt(); }

int Building::TrainCost() {
  NotBuilt();
  return {};
}

void Building::TrainCalc(int n, const std::string& skillId, int& money, int& mind) { NotBuilt(); }

int Building::StudyCost() {
  NotBuilt();
  return {};
}

void Building::StudyCalc(Thing* thing, Role* teacher, int& money, int& mind) { NotBuilt(); }

const OrderedMap<int>& Building::Orders() {
  NotBuilt();
  static OrderedMap<int> none;
  return none;
}

void Building::SetOrders(OrderedMap<int> orders) { NotBuilt(); }

int Building::OrderCount(const std::string& id) {
  NotBuilt();
  return {};
}

int Building::PeopleNeeded(const OrderedMap<int>* orders) {
  NotBuilt();
  return {};
}

int Building::MakeCost() {
  NotBuilt();
  return {};
}

std::vector<Ref<BuildShopItem>>& Building::ShopItems() {
  NotBuilt();
  static std::vector<Ref<BuildShopItem>> none;
  return none;
}

void Building::RefreshStock() { NotBuilt(); }

int Building::RefreshesLeft() {
  NotBuilt();
  return {};
}

void Building::SetRefreshesLeft(int n) { NotBuilt(); }

void Building::RemoveShopItem(BuildShopItem* item) { NotBuilt(); }
