// Things with their numbers as one text, "3001-2;2005-1". What is named twice counts together.
#pragma once
#include <string>
#include <vector>

#include "Game/Entity/BaseObject.h"

class ThingGetEntry;

namespace GameUtil {
std::string JoinCounts(const std::vector<Ref<ThingGetEntry>>& entries, char separator);
std::string JoinCounts(const OrderedMap<int>& counts, char separator);
OrderedMap<int> ParseCounts(const std::string& text, char separator);
std::string MoreOfEach(const std::string& a, const std::string& b);  // two accounts of the same: what one lacks, too
}  // namespace GameUtil
