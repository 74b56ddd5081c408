/*
 * Ties a system to its life: on waking it takes the active GameSmall unless g is set already, and
 * reaches the player through it.
 */
#include "GameFramework/Small/GameSystem.h"

#include "Game/Entity/Role/Role.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(GameSystem, BaseScript, g)

void GameSystem::OnAwake() {
  BaseScript::OnAwake();
  if (!g) g = dynamic_cast<GameSmall*>(GameBase::active.Get());
}

Found<Role> GameSystem::player() { return g->player.Get(); }
void GameSystem::SetPlayer(Role* role) { g->player = role; }
