#include "Game/Entity/Place/PlaceMember.h"

#include "Framework/Common/NotBuilt.h"

PlaceMember::PlaceMember(std::string roleId, int type) { NotBuilt(); }

std::string PlaceMember::Save(Ref<JsonObject> json) {
  NotBuilt();
  return {};
}

void PlaceMember::Load(const std::string& text, Ref<JsonObject> json) { NotBuilt(); }

Found<::Role> PlaceMember::Role() {
  NotBuilt();
  return {};
}

void PlaceMember::SetType(int value) { NotBuilt(); }

void PlaceMember::SetTypeValue(int value) { NotBuilt(); }

void PlaceMember::SetPosCode(int code) { NotBuilt(); }

int PlaceMember::PosIndex() {
  NotBuilt();
  return {};
}

std::string PlaceMember::PosText() {
  NotBuilt();
  return {};
}

int PlaceMember::MaxPeople() {
  NotBuilt();
  return {};
}

void PlaceMember::SetContri(int value) { NotBuilt(); }

void PlaceMember::AddContri(int n) { NotBuilt(); }

void PlaceMember::SubContri(int n) { NotBuilt(); }

int PlaceMember::Pay() {
  NotBuilt();
  return {};
}

int PlaceMember::PosPay() {
  NotBuilt();
  return {};
}

int PlaceMember::Income() {
  NotBuilt();
  return {};
}

int PlaceMember::StudyMind() {
  NotBuilt();
  return {};
}

void PlaceMember::SetFightLv(const std::string& levelId) { NotBuilt(); }

Ref<JsonObject> PlaceMember::TaskTimeRow(const std::string& taskId) {
  NotBuilt();
  return {};
}

void PlaceMember::SetLeadValue(int n) { NotBuilt(); }

int PlaceMember::AssignablePeople() {
  NotBuilt();
  return {};
}

Ref<BattleGroup> PlaceMember::MakeBattleGroup() {
  NotBuilt();
  return {};
}

bool PlaceMember::UpdateRound() {
  NotBuilt();
  return {};
}
