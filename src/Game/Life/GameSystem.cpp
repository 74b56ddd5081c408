/*
 * Ties a system to its session: OnAwake finds the game unless g is already set, the player is
 * reached through it, and saving and loading both go through Record.
 */
#include "Game/Life/GameSystem.h"

#include "Game/Common/Record.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"

MEMBERS(GameSystem, BaseScript, g)

void GameSystem::OnAwake() {
  BaseScript::OnAwake();
  if (!g) g = dynamic_cast<GameSmall*>(GameBase::active.Get());
}

std::string GameSystem::Serialize(const Ref<JsonObject>& json) { return Record::Save(*this, json); }
void GameSystem::Deserialize(const std::string& text, const Ref<JsonObject>& json) { Record::Load(*this, text, json); }

// Needs g; null while the session has no player.
Found<Role> GameSystem::player() { return g->player.Get(); }
void GameSystem::SetPlayer(Role* role) { g->player = role; }
