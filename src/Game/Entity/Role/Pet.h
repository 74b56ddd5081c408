// An animal in the player's team. Its properties whose names begin with "p_" help the player.
#pragma once
#include "Game/Entity/Role/Role.h"

class Pet : public Role {
 public:
  int Quality() override { return 1; }
  int ActiveEntryCount() override;  // a line more with every second star, all of them at the top
  int LevelUpCost();                // in food for the next level

  // Makes friends with somebody, and goes along unless another animal does already.
  void FollowHome(Role& owner);
};
