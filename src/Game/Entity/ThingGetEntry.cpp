/*
 * Reads a cell into counted entries: an id without a count gets 1, a count of 0 is dropped.
 */
#include "Game/Entity/ThingGetEntry.h"

#include "Game/Common/Cells.h"

std::vector<Ref<ThingGetEntry>> ThingGetEntry::ListOf(const Value& cell) {
  std::vector<Ref<ThingGetEntry>> list;
  for (auto& entry : C::Entries(cell, '-'))
    if (const int count = entry.Int(1, 1)) list.push_back(Make<ThingGetEntry>(entry.Text(0), count));
  return list;
}
