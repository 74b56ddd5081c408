/*
 * Holds the round and place methods of GameSmall, which only call NotBuilt.
 */
#include "GameFramework/Small/GameSmall.h"

#include "Framework/Common/NotBuilt.h"

void GameSmall::NextRound(const std::string& placeId) { NotBuilt(); }

void GameSmall::SetPlace(const std::string& id) { NotBuilt(); }

void GameSmall::UpdateRound() { NotBuilt(); }
