#include "Game/System/Map/Map.h"

#include "Framework/Common/NotBuilt.h"

bool Map::TryStep(MapObject* mover, MapCell to, GameCallback& after) {
  NotBuilt();
  return {};
}

int Map::StepSp() {
  NotBuilt();
  return {};
}

int Map::StepMind() {
  NotBuilt();
  return {};
}

void Map::MeetRole(MapObject* object) { NotBuilt(); }

void Map::Fight(MapObject* object) { NotBuilt(); }

void Map::OnFightResult(int winner, Role* role) { NotBuilt(); }

bool Map::CanSkipRole(Role* role) {
  NotBuilt();
  return {};
}

void Map::SkipRole(Role* role) { NotBuilt(); }

int Map::KeyNeed() {
  NotBuilt();
  return {};
}

bool Map::CheckExit(ExitRule rule) {
  NotBuilt();
  return {};
}

bool Map::TryExit(const std::string& reason, bool tip) {
  NotBuilt();
  return {};
}

void Map::Finish() { NotBuilt(); }
