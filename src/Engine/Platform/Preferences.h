// What the program remembers between its runs: texts by key, up to the size of whole game records.
//
// Changes stay in memory until Flush. What was flushed once survives a crash or a power cut at any moment: each key has
// two files of its own that are written in turn, numbered and with a checksum, so the last good one always stays beside
// the one that is being written.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Preferences {
// The folder to remember in, made when missing. What was not flushed before is forgotten. Before it, and with an empty
// one, nothing outlives the process.
void Open(const std::string& folder);

// Both fail when the disk does; a damaged entry counts as missing.
std::string Get(std::string_view key, std::string_view missing = "");
void Set(std::string_view key, std::string text);
// Writes the keys that changed, in the order of their first change. False when one could not be written; it is tried
// again at the next flush.
bool Flush();

// A text that is made when it is first asked for and then stays, for a second copy of the program as well.
std::string Once(std::string_view key, const std::function<std::string()>& make);

// A random identifier of this installation, made at the first start. It moves with the folder, and so do its lives.
std::string DeviceId();
}  // namespace Preferences
