/*
 * Tries the whole id first and then the part after its last point; a number that int can't hold
 * gives 0.
 */
#include "Game/Common/ModUtil.h"

#include "Engine/Core/Numbers.h"

int ModUtil::IdNumber(std::string_view id) {
  auto read = [](std::string_view text) {
    auto n = ParseWhole(text);
    return n && *n == ClampToInt(*n) ? static_cast<int>(*n) : 0;
  };
  if (int n = read(id)) return n;
  size_t point = id.rfind('.');
  return point == std::string_view::npos ? 0 : read(id.substr(point + 1));
}
