/*
 * Finds the running game and its player through the active GameBase; without a GameSmall there
 * both are null, and the summary is an empty object.
 */
#include "Game/Life/CurrentLife.h"

#include "Game/Entity/Role/Role.h"
#include "Game/Life/GameSmall.h"

namespace GameUtil {
Found<GameSmall> CurGame() { return dynamic_cast<GameSmall*>(GameBase::active.Get()); }

Found<Role> Player() {
  auto game = CurGame();
  return game ? game->player.Get() : nullptr;
}

Ref<JsonObject> PlayerSummary() {
  auto player = Player();
  if (!player) return Make<JsonObject>();
  return Make<JsonObject>({{"money", player->Money()}, {"level", player->Lv()}, {"power", player->Power()}});
}
}  // namespace GameUtil
