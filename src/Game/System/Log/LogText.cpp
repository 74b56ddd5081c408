#include "Game/System/Log/LogSystem.h"

#include "Framework/Common/NotBuilt.h"

std::string LogSystem::MakePoints(const Points* points, bool rich) {
  NotBuilt();
  return {};
}

void LogSystem::Dump() { NotBuilt(); }

void LogSystem::DumpColor() { NotBuilt(); }
