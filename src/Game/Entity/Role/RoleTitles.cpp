#include "Game/Entity/Role/Role.h"

#include "Framework/Common/NotBuilt.h"

void Role::AddTitle(int id) { NotBuilt(); }

void Role::RemoveTitle(int id) { NotBuilt(); }

bool Role::HasTitle(int id) {
  NotBuilt();
  return {};
}

bool Role::IsTitleWorn(int id) {
  NotBuilt();
  return {};
}

void Role::SetTitle(int id) { NotBuilt(); }

int Role::TitlePowerId() {
  NotBuilt();
  return {};
}

void Role::SetTitlePowerId(int id) { NotBuilt(); }

Ref<Object> Role::CurrentTitleData() {
  NotBuilt();
  return {};
}

std::string Role::TitlePowerName() {
  NotBuilt();
  return {};
}

std::string Role::TitleName(int id, int power, int divisor) {
  NotBuilt();
  return {};
}

std::string Role::RankTitleName() {
  NotBuilt();
  return {};
}

bool Role::OutranksTitleOf(Role* other) {
  NotBuilt();
  return {};
}

int Role::PowerGrade() {
  NotBuilt();
  return {};
}
