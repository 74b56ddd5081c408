// Opening a passage of breath: effort drives it level by level. Some can be walked again when they are open, and each
// level then adds to all that it gives.
#pragma once
#include "Game/Entity/Role/RolePass.h"
#include "Game/Growth/Step.h"

class Passage {
 public:
  explicit Passage(RolePass& pass);

  Step Next(int64_t effort) const;  // what is more than it takes to the end is not spent
  float LevelsFor(int64_t effort) const;
  // Pays and drives it on. False when it was refused; why has been said then.
  bool Take(int64_t effort);
  void Again();  // from the bottom, and the bonus stays

 private:
  float PerEffort() const;  // levels
  std::string WinBonus();

  Ref<RolePass> pass_;
};
