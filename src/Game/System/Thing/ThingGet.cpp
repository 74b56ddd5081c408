#include "Game/System/Thing/ThingGet.h"

#include "Framework/Common/NotBuilt.h"

void GetFightAppoint::Init() {
  NotBuilt();
  ThingGetInfo::Init();
}

bool GetFightAppoint::Check(const std::string& id) {
  NotBuilt();
  return ThingGetInfo::Check(id);
}

std::string GetFightAppoint::GetTitle() {
  NotBuilt();
  return ThingGetInfo::GetTitle();
}

std::string GetFightAppoint::GetDesc() {
  NotBuilt();
  return ThingGetInfo::GetDesc();
}

void GetFightAppoint::Go() {
  NotBuilt();
  ThingGetInfo::Go();
}

GetFightAppoint::ThingIds GetFightAppoint::GetRoleThings(const Ref<JsonObject>& row) {
  NotBuilt();
  return {};
}

std::string GetFightAppoint::GetSourceName(const std::string& sourceId) {
  NotBuilt();
  return {};
}

ThingGet* ThingGet::Instance() {
  NotBuilt();
  return nullptr;
}

const std::vector<Ref<ThingGetInfo>>& ThingGet::GetInfos(const std::string& thingId) {
  NotBuilt();
  static std::vector<Ref<ThingGetInfo>> none;
  return none;
}

Found<ThingGetInfo> ThingGet::GetInfo(ThingGetType type) {
  NotBuilt();
  return {};
}

void ThingGet::Init() { NotBuilt(); }
