#include "Game/Entity/Place/Place.h"

#include "Framework/Common/NotBuilt.h"

void Place::SetPrestige(int value) { NotBuilt(); }

void Place::RecomputePrestige() { NotBuilt(); }

int Place::MembersPrestige() {
  NotBuilt();
  return {};
}

int Place::MemberPrestige(PlaceMember* member) {
  NotBuilt();
  return {};
}

int Place::BuildingsPrestige() {
  NotBuilt();
  return {};
}

int Place::PeoplePrestige() {
  NotBuilt();
  return {};
}

std::string Place::PrestigeText() {
  NotBuilt();
  return {};
}

int Place::Level() {
  NotBuilt();
  return {};
}

void Place::RecomputeLevel() { NotBuilt(); }

Rows Place::LevelRows() {
  NotBuilt();
  return {};
}

Ref<JsonObject> Place::LevelRow() {
  NotBuilt();
  return {};
}

int Place::LevelContri() {
  NotBuilt();
  return {};
}

int Place::HouseMax() {
  NotBuilt();
  return {};
}

int Place::MgrEx() {
  NotBuilt();
  return {};
}

void Place::UpdateRound() { NotBuilt(); }
