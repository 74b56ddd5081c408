// An animal in the player's team. Its properties whose names begin with "p_" help the player.
#pragma once
#include "Game/Entity/Role/Role.h"

class Pet : public Role {
 public:
  int Quality() override { return 1; }
  int ActiveEntryCount() override;
  int LevelUpCost();  // in food for the next level
};
