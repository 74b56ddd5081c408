#include "Game/Entity/Place/Place.h"

#include "Framework/Common/NotBuilt.h"

int Place::Good() {
  NotBuilt();
  return {};
}

void Place::SetGood(int value) { NotBuilt(); }

int Place::MembersGood() {
  NotBuilt();
  return {};
}

GoodType Place::CurGoodType() {
  NotBuilt();
  return {};
}

std::string Place::GoodTypeText() {
  NotBuilt();
  return {};
}

void Place::SetFame(int value) { NotBuilt(); }

int64_t Place::TotalPower() {
  NotBuilt();
  return {};
}

void Place::SetPeople(int n) { NotBuilt(); }

int Place::FreePeople() {
  NotBuilt();
  return {};
}

int Place::Population() {
  NotBuilt();
  return {};
}

int Place::UsedLand() {
  NotBuilt();
  return {};
}

std::string Place::EnterThingName() {
  NotBuilt();
  return {};
}

Ids Place::ParseLevels(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

const Ids& Place::GetLevels() {
  NotBuilt();
  static Ids none;
  return none;
}

std::string Place::ForbidLevelName() {
  NotBuilt();
  return {};
}

const Ids& Place::Actions() {
  NotBuilt();
  static Ids none;
  return none;
}

Ref<BattleGroup> Place::MakeBattleGroup() {
  NotBuilt();
  return {};
}

void Place::FightPlace(const std::string& placeId, bool quiet) { NotBuilt(); }

bool Place::Invite(const std::string& roleId, bool pay, int& cost) {
  NotBuilt();
  return {};
}
