#include "Game/System/Place/PlaceSystem.h"

#include "Framework/Common/NotBuilt.h"

void PlaceSystem::UpdateAction() { NotBuilt(); }

void PlaceSystem::LoadContriTasks() { NotBuilt(); }

void PlaceSystem::RefreshContriTasks(Place* place) { NotBuilt(); }

void PlaceSystem::_UpdateRound() {
  NotBuilt();
  GameSystem::_UpdateRound();
}
