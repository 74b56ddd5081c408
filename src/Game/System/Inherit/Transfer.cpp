#include "Game/System/Inherit/InheritSystem.h"

#include "Framework/Common/NotBuilt.h"

void InheritSystem::TransferThings(Role* target, Role* source, bool fromChild) { NotBuilt(); }
