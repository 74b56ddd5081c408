#include "Game/System/Relation/RelationSystem.h"

#include "Framework/Common/NotBuilt.h"

void RelationSystem::UpdateHostility() { NotBuilt(); }

void RelationSystem::PayUpkeep() { NotBuilt(); }

void RelationSystem::OnRoleBattle(Args& args) { NotBuilt(); }
