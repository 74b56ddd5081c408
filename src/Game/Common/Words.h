// Words and colours as they are shown: large numbers, grades, stars.
#pragma once
#include <array>
#include <string>

#include "Engine/Core/Geometry.h"
#include "Game/Entity/BaseObject.h"

namespace GameUtil {
inline const Ids QualityColorNames{"yellow", "cyan", "lime", "red", "orange"};
extern const std::array<Color, 5> TableColors;
extern const std::array<Color, 7> GradeColors;

std::string BigNumText(int64_t value, int decimals = 1, bool plus = false);  // 12345 is "1.2万", "12.3K"
std::string QualityName(int quality, bool colored = false);
std::string QualityColor(int quality, const std::string& text);
std::string ColorText(int grade, const std::string& text);
Color TableColor(int index);
Color GradeColor(int grade);  // the nearest one for a grade that there isn't
std::string StarText(int n);
std::string GradeChar(int i);
std::string NamePart(int i);
}  // namespace GameUtil
