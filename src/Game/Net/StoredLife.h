// The one life that a player keeps at the game's server, to go on with it on another device. Sending and fetching cost
// a transfer each.
#pragma once
#include <string>

namespace StoredLife {
void Send();                                 // the one that is being lived
void SendRecord(const std::string& record);  // asks first: it takes the place of the one that is there
void Fetch();
// One that has arrived goes into a free slot, never over another. False when it cannot be lived here.
bool Keep(const std::string& record);
}  // namespace StoredLife
