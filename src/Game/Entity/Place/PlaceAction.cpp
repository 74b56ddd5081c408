#include "Game/Entity/Place/PlaceAction.h"

#include "Framework/Common/NotBuilt.h"

Found<Role> PlaceAction::Player() {
  NotBuilt();
  return {};
}

int PlaceAction::MoneyCost() {
  NotBuilt();
  return {};
}

bool PlaceAction::CanDo() {
  NotBuilt();
  return {};
}

bool PlaceAction::CanAfford() {
  NotBuilt();
  return {};
}

bool PlaceAction::Roll() {
  NotBuilt();
  return {};
}

int64_t PlaceAction::MindMax() {
  NotBuilt();
  return {};
}

const std::vector<int>& PlaceAction::FameCost() {
  NotBuilt();
  static std::vector<int> none;
  return none;
}

const std::vector<float>& PlaceAction::MindGain() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}

const std::vector<float>& PlaceAction::MoneyGain() {
  NotBuilt();
  static std::vector<float> none;
  return none;
}

std::string PlaceAction::GetNeedText() {
  NotBuilt();
  return {};
}

std::string PlaceAction::GetCostText() {
  NotBuilt();
  return {};
}

std::string PlaceAction::GetResultText() {
  NotBuilt();
  return {};
}

void PlaceAction::Run() { NotBuilt(); }
