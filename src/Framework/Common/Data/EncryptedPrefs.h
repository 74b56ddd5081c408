// Everything that the game keeps between its runs goes through here: typed values by key, with names and contents
// hidden. The key of the cipher is made at the first start and lies among the preferences, which only the user can
// read.
//
// Setting changes the memory only; who must not lose a value calls Save. All that was set since the last call reaches
// the disk together, or none of it does. An entry that cannot be read counts as missing.
#pragma once
#include <cstdint>
#include <functional>
#include <string>
#include <string_view>

namespace EncryptedPrefs {
std::string GetString(std::string_view key, std::string_view missing = "");
void SetString(std::string_view key, std::string_view value);
// Whatever was stored last under the key, read as this type; the default when it is no such number.
int GetInt(std::string_view key, int missing = 0);
void SetInt(std::string_view key, int value);
int64_t GetLong(std::string_view key, int64_t missing = 0);
void SetLong(std::string_view key, int64_t value);
float GetFloat(std::string_view key, float missing = 0);
void SetFloat(std::string_view key, float value);

// False when it could not be written.
bool Save();
// The same without waiting for the disk; the next call tells whether it went well.
bool SaveSoon();

// Whether something is stored under the key that cannot be read, or not with this key.
bool IsUnreadable(std::string_view key);
// What only one running copy of the program may change; see Preferences::Claim.
bool Claim(std::string_view key);
void Release(std::string_view key);
// What all of them change; see Preferences::Share.
void Share(
    std::string_view key,
    std::function<std::string(const std::string& before, const std::string& mine, const std::string& theirs)> join);
}  // namespace EncryptedPrefs
