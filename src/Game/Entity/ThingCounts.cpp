/*
 * Turns lists of things and their numbers into text and back. ParseCounts adds up what is named
 * twice, JoinCounts writes only numbers above 0, and MoreOfEach passes through both to merge two
 * accounts.
 */
#include "Game/Entity/ThingCounts.h"

#include "Engine/Core/Numbers.h"
#include "Game/Common/C.h"
#include "Game/Entity/ThingGetEntry.h"

namespace GameUtil {
std::string JoinCounts(const std::vector<Ref<ThingGetEntry>>& entries, char separator) {
  std::vector<std::string> parts;
  for (auto& entry : entries)
    if (entry->Count() > 0) parts.push_back(entry->id + separator + std::to_string(entry->Count()));
  return Join(";", parts);
}

std::string JoinCounts(const OrderedMap<int>& counts, char separator) {
  std::vector<std::string> parts;
  for (auto [id, count] : counts.Each())
    if (count > 0) parts.push_back(id.Str() + separator + std::to_string(count));
  return Join(";", parts);
}

OrderedMap<int> ParseCounts(const std::string& text, char separator) {
  OrderedMap<int> counts;
  for (auto& entry : C::Entries(text, separator)) {
    const std::string id = entry.Text(0);
    // A missing number counts as 1, so "3001-2;3001" gives 3. An entry of 0 is passed over, and
    // sums are clamped.
    if (int count = entry.Int(1, 1)) counts[id] = ClampToInt(static_cast<int64_t>(counts.Get(id)) + count);
  }
  return counts;
}

std::string MoreOfEach(const std::string& a, const std::string& b) {
  auto all = ParseCounts(a, '-');
  const auto other = ParseCounts(b, '-');
  // Takes the larger number and does not add: "3001-2" with "3001-1;2005-3" gives 2 of 3001 and 3
  // of 2005.
  for (auto [id, count] : other.Each()) all[id] = std::max(all[id], count);
  return JoinCounts(all, '-');
}
}  // namespace GameUtil
