#include "Game/System/Log/LogSystem.h"

#include "Framework/Common/NotBuilt.h"

void LogSystem::MakeRecord(const std::string& reason) { NotBuilt(); }

void LogSystem::NewRecord() { NotBuilt(); }

std::string LogSystem::MakeShortStoryFromRec(const Ref<JsonObject>& record, const std::string& name) {
  NotBuilt();
  return {};
}

std::string LogSystem::DeathReasonText(const std::string& reason) {
  NotBuilt();
  return {};
}

void LogSystem::GetSoul() { NotBuilt(); }

void LogSystem::AwardSoul() { NotBuilt(); }

int LogSystem::CalcSoulAward() {
  NotBuilt();
  return {};
}

void LogSystem::RaiseBestStats() { NotBuilt(); }
