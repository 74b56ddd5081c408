#include "Game/System/Thing/ThingSystem.h"

#include "Framework/Common/NotBuilt.h"

void ThingSystem::InitPlayerFates() { NotBuilt(); }

Ref<ThingRequirement> ThingSystem::PickFate(std::vector<Ref<ThingRequirement>>& candidates, int roleNum, Ids& roleIds) {
  NotBuilt();
  return {};
}

void ThingSystem::RefreshFates(::Role* role) { NotBuilt(); }

void ThingSystem::LoadThingTable() { NotBuilt(); }

void ThingSystem::OnEquip(Args& args) { NotBuilt(); }

void ThingSystem::OnPlayerTeam(Args& args) { NotBuilt(); }

void ThingSystem::OnAnotherSkillAtk(Args& args) { NotBuilt(); }
