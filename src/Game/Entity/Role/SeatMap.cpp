/*
 * Keeps the seats as one JSON object keyed by seat number; reading replaces them all.
 */
#include "Game/Entity/Role/SeatMap.h"

#include "Game/Common/Record.h"

void SeatMap::Fields(Record& r) {
  if (r.Reading()) {
    Clear();
    for (auto [seat, role] : r.Json().Each()) Set(Value(seat).ToInt(), role.ToStr());
  } else {
    for (auto& [seat, role] : seats_) r.Json().Set(std::to_string(seat), role);
  }
}
