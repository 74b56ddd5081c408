#include "Game/Entity/Place/Place.h"

#include "Framework/Common/NotBuilt.h"

int Place::GetPosIndex(int code) {
  NotBuilt();
  return {};
}

int Place::PosIndexOf(int type, int value) {
  NotBuilt();
  return {};
}

int Place::PosCodeOfIndex(int index) {
  NotBuilt();
  return {};
}

Place::Members Place::MembersByPos(int code, int direction, bool player) {
  NotBuilt();
  return {};
}

void Place::SetRef(int index) { NotBuilt(); }

std::string Place::GetPosName(int code) {
  NotBuilt();
  return {};
}

std::string Place::MemberPosName(PlaceMember* member) {
  NotBuilt();
  return {};
}

std::map<int, std::string> Place::GetPosNames() {
  NotBuilt();
  return {};
}

std::string Place::DefaultPosName(int type, int value) {
  NotBuilt();
  return {};
}

std::string Place::DefaultPosNameOf(int code) {
  NotBuilt();
  return {};
}

Ref<PlacePosConfig> Place::GetPos(int code) {
  NotBuilt();
  return {};
}

Ref<JsonObject> Place::GetPosMgrRow(int rank) {
  NotBuilt();
  return {};
}

int Place::PosPay(int code, int power, bool player) {
  NotBuilt();
  return {};
}

Place::PromoteResult Place::CheckPromote(PlaceMember* member, int code) {
  NotBuilt();
  return PromoteResult::Condition;
}

void Place::ReportPromoteFail(PromoteResult result, int code) { NotBuilt(); }

bool Place::Promote(PlaceMember* member, int code, bool check) {
  NotBuilt();
  return {};
}

void Place::SetMemberPos(PlaceMember* member, int code) { NotBuilt(); }
