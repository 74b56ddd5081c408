// Ids that mods may qualify: "hero.1005" is 1005 of the mod "hero".
#pragma once
#include <string_view>

namespace ModUtil {
// The number of an id, 0 when it has none. Ranges of ids are compared by it.
int IdNumber(std::string_view id);
}  // namespace ModUtil
