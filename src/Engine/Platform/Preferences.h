// What the program remembers between its runs: texts by key, up to the size of whole game records.
//
// Changes stay in memory until Flush, which keeps all of them or none: whatever belongs together is set one after
// another and then flushed. What was flushed once survives a crash or a power cut at any moment.
#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace Preferences {
// The folder to remember in, made when missing. What was not flushed before is forgotten. Before it, and with an empty
// one, nothing outlives the process.
void Open(const std::string& folder);

// Neither fails. What cannot be read counts as missing, and what was set is there whatever the disk does.
std::string Get(std::string_view key, std::string_view missing = "");
void Set(std::string_view key, std::string text);
// Whether something lies under the key, and none of it can be read.
bool IsUnreadable(std::string_view key);
// False when something could not be written; it is tried again at the next flush.
bool Flush();
// The same without waiting for the disk. The next call of either waits, and tells of a failure.
bool FlushSoon();

// What only one running copy of the program may write. False while another one has it; else it is read anew, and is
// this copy's until it is released. Nothing is then flushed over a newer text that came from elsewhere all the same.
bool Claim(std::string_view key);
void Release(std::string_view key);
// What all running copies change, each knowing only its own changes. When another one has been faster, `join` makes one
// text of what was there before both, of this copy's and of the other's.
using Join = std::function<std::string(const std::string& before, const std::string& mine, const std::string& theirs)>;
void Share(std::string_view key, Join join);
// Reads everything anew when it is next asked for, to see what other running copies have written. Flushing does so with
// what is shared.
void Refresh();

// A text that is made when it is first asked for and then stays, for a second copy of the program as well. It lies
// there twice, so damage to one file costs nothing.
std::string Once(std::string_view key, const std::function<std::string()>& make);
// Whether anything is kept but these keys.
bool HoldsMoreThan(std::initializer_list<std::string_view> keys);

// A random identifier of this installation, made at the first start.
std::string DeviceId();

// When what was kept is closed to the program: this run remembers in memory only, each flush fails, and nothing in the
// folder changes.
void Shut();
bool IsShut();
// Puts the folder aside under another name beside it, and begins an empty one. Returns the name, or "".
std::string StartAfresh();
}  // namespace Preferences
