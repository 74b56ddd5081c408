/*
 * Makes the level that awoke last the one found through active.
 */
#include "Game/Life/LevelBase.h"

MEMBERS(LevelBase, BaseScript)

void LevelBase::OnAwake() {
  BaseScript::OnAwake();
  active = this;
}
