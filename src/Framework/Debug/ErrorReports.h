// Tells the game's server of errors, with the device and the player's life. Nothing is sent before the player has
// agreed, nor without an address; each error goes once, at most ten in ten seconds, and the first of those brings
// the life along.
#pragma once
#include "Engine/Core/Log.h"

namespace ErrorReports {
// Where they go, "https://example.org:9192/". An empty address ends it.
void SendTo(const std::string& address);
// From any thread.
void Report(const Log::Line& line);

// The stored life, and the one that runs now; set by whoever knows.
inline std::function<std::string()> storedLife, runningLife;
}  // namespace ErrorReports
