#include "Framework/System/Net/NetSystem.h"

#include "Framework/Common/NotBuilt.h"

MEMBERS(NetSystem, SystemBase)

void NetSystem::Connect() { NotBuilt(); }
