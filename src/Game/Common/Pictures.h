// Pictures by their names.
#pragma once
#include <string>
#include <string_view>

#include "Game/Entity/BaseObject.h"

class Sprite;

namespace GameUtil {
inline const Ids IconAtlases{"role", "skill", "equip", "item"};

Ref<Sprite> GetSprite(const std::string& name, const std::string& atlas, const std::string& folder);
Ref<Sprite> HeadIcon(const std::string& name);
Ref<Sprite> NamedIcon(const std::string& icon, std::string_view name);  // of whoever goes by somebody else's icon
}  // namespace GameUtil
