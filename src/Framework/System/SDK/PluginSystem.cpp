#include "Framework/System/SDK/PluginSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(PluginSystem, SystemBase)

void PluginSystem::SendMsg(const std::string& command) { NotBuilt(); }
