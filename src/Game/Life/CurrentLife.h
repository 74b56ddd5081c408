// The life that is being lived, and whose it is.
#pragma once
#include "Game/Entity/BaseObject.h"

class GameSmall;
class Role;

namespace GameUtil {
inline const std::string PlayerId = "99998";

// None before a game starts.
Found<GameSmall> CurGame();
Found<Role> Player();

Ref<JsonObject> PlayerSummary();
}  // namespace GameUtil
