#include "Engine/Platform/Preferences.h"

#include <openssl/rand.h>

#include <filesystem>

#include "Engine/Core/Log.h"
#include "Engine/Platform/PreferenceFiles.h"

namespace {
struct Entry {
  std::string text;
  uint64_t number = 0;  // of its newest whole file, as far as this copy of the program knows
  bool there = false;
  bool twice = false;
  bool unreadable = false;
  bool changed = false;
};

struct State {
  std::unique_ptr<PreferenceFiles> files;  // none: nothing outlives the process
  std::unordered_map<std::string, Entry> entries;
  std::vector<std::string> changed;  // in the order of their first change
  std::map<std::string, Descriptor> claims;
  bool shut = false;
};
State& Now() {
  static auto& state = *new State;
  return state;
}

Entry& Known(std::string_view asked) {
  State& s = Now();
  std::string key(asked);
  if (auto it = s.entries.find(key); it != s.entries.end()) return it->second;
  Entry& entry = s.entries[key];
  if (!s.files || s.shut) return entry;
  auto stored = s.files->Read(key);
  entry = {std::move(stored.text), stored.number, stored.number > 0, stored.twice, stored.unreadable};
  if (entry.unreadable) Log::Warning("a preference in {0} cannot be read", {s.files->FileOf(key, 0)});
  return entry;
}

void Forget(const std::string& key) {
  State& s = Now();
  if (auto it = s.entries.find(key); it != s.entries.end() && !it->second.changed) s.entries.erase(it);
}

// What comes now must count as newer than whatever another copy has written meanwhile.
bool Write(std::vector<std::string>& keys) {
  State& s = Now();
  std::vector<PreferenceFiles::Change> changes;
  for (const std::string& key : keys) {
    const Entry& entry = s.entries[key];
    const uint64_t newest = s.files->Newest(key, entry.number);
    if (newest > entry.number && s.claims.contains(key)) {
      Log::Error("{0} has been written by somebody else and stays as it is", {s.files->FileOf(key, newest)});
      return false;
    }
    changes.push_back({key, entry.text, newest + 1});
  }
  if (!s.files->Write(changes)) return false;
  for (auto& change : changes) {
    Entry& entry = s.entries[change.key];
    entry.number = change.number;
    entry.unreadable = entry.changed = false;
  }
  keys.clear();
  return true;
}
}  // namespace

void Preferences::Open(const std::string& path) {
  State& s = Now();
  s = {};
  if (path.empty()) return;
  std::string folder = std::filesystem::absolute(path).lexically_normal();
  if (folder.ends_with('/')) folder.pop_back();
  s.files = std::make_unique<PreferenceFiles>(folder);
}

std::string Preferences::Get(std::string_view key, std::string_view missing) {
  const Entry& entry = Known(key);
  return entry.there ? entry.text : std::string(missing);
}

void Preferences::Set(std::string_view key, std::string text) {
  Entry& entry = Known(key);
  if (entry.there && entry.text == text) return;
  entry.text = std::move(text);
  entry.there = true;
  entry.twice = false;
  if (!std::exchange(entry.changed, true)) Now().changed.emplace_back(key);
}

bool Preferences::IsUnreadable(std::string_view key) { return Known(key).unreadable; }

bool Preferences::Flush() {
  State& s = Now();
  if (s.shut) return false;
  if (!s.files || s.changed.empty()) return true;
  PreferenceFiles::Locked lock(*s.files);
  return Write(s.changed);
}

bool Preferences::Claim(std::string_view asked) {
  State& s = Now();
  std::string key(asked);
  if (!s.files || s.shut || s.claims.contains(key)) return true;
  Descriptor claim;
  if (!s.files->Claim(key, claim)) return false;
  s.claims[key] = std::move(claim);
  Forget(key);
  return true;
}

void Preferences::Release(std::string_view key) { Now().claims.erase(std::string(key)); }

void Preferences::Refresh() {
  State& s = Now();
  if (s.files && !s.shut) std::erase_if(s.entries, [](auto& known) { return !known.second.changed; });
}

std::string Preferences::Once(std::string_view asked, const std::function<std::string()>& make) {
  State& s = Now();
  const std::string key(asked);
  if (const Entry& known = Known(key); known.there && (known.twice || !s.files || s.shut)) return known.text;
  if (!s.files || s.shut) {
    Set(key, make());
    return Get(key);
  }
  PreferenceFiles::Locked lock(*s.files);
  Forget(key);  // another copy may have been faster
  const bool isNew = !Known(key).there;
  if (isNew) Set(key, make());
  for (int files = isNew ? 2 : 1; files--;) {
    std::vector<std::string> own{key};
    if (Write(own)) std::erase(s.changed, key);
  }
  Entry& entry = Known(key);
  entry.twice = true;  // or the disk fails, and trying again each time would not help
  return entry.text;
}

bool Preferences::HoldsMoreThan(std::initializer_list<std::string_view> keys) {
  State& s = Now();
  return s.files && s.files->HoldsMoreThan(keys);
}

std::string Preferences::DeviceId() {
  return Once("device", [] {
    std::string random(16, 0);
    if (RAND_bytes(reinterpret_cast<uint8_t*>(random.data()), 16) != 1) throw std::runtime_error("no random numbers");
    return Hex(random);
  });
}

void Preferences::Shut() {
  State& s = Now();
  s.shut = true;
  s.entries.clear();
  s.changed.clear();
}

bool Preferences::IsShut() { return Now().shut; }

std::string Preferences::StartAfresh() {
  State& s = Now();
  if (!s.files) return "";
  const std::string folder = s.files->Folder();
  std::string aside = folder + "-old";
  for (int n = 2; std::filesystem::exists(aside); ++n) aside = folder + "-old" + std::to_string(n);
  std::error_code error;
  std::filesystem::rename(folder, aside, error);
  if (error) return "";
  Open(folder);
  return aside;
}
