/*
 * Holds preferences in memory and brings those that changed to the disk through PreferenceFiles.
 * Known reads a key on first use; Set changes only memory and notes the key, and Flush or
 * FlushSoon writes the noted keys under the folder's lock, after JoinShared has mixed in what
 * other copies stored. At most one background writing is under way: Await collects its result and
 * has to come before the next lock is taken or the files are replaced. Without files everything
 * stays in memory, and after Shut nothing is written until Open.
 */
#include "Engine/Platform/Preferences.h"

#include <openssl/rand.h>

#include <filesystem>
#include <future>

#include "Engine/Core/Log.h"
#include "Engine/Platform/PreferenceFiles.h"

namespace {
// The text is null in an entry that was neither read nor set, so "there" has to be checked before
// the text is used.
struct Entry {
  std::shared_ptr<const std::string> text;    // shared with whoever writes it
  std::shared_ptr<const std::string> before;  // of what all copies change: the text that it was made of
  uint64_t textSum = 0;
  uint64_t number = 0;  // of its newest whole file, as far as this copy of the program knows
  bool there = false;
  bool twice = false;
  bool unreadable = false;
  bool changed = false;
  bool claimed = false;  // when it was written

  void Hold(std::string t) {
    textSum = PreferenceFiles::SumOf(t);
    text = std::make_shared<std::string>(std::move(t));
  }
};

// What is being written while the program goes on.
struct Writing {
  std::vector<std::pair<std::string, Entry>> entries;  // as they were when it began; none once they are safe
  std::future<bool> done;
};

struct State {
  std::unique_ptr<PreferenceFiles> files;  // none: nothing outlives the process
  std::unordered_map<std::string, Entry> entries;
  std::vector<std::string> changed;  // in the order of their first change
  std::map<std::string, Descriptor> claims;
  std::map<std::string, Preferences::Join> shared;
  bool shut = false;
  Writing writing;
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
  entry.Hold(std::move(stored.text));
  entry.number = stored.number;
  entry.there = stored.number > 0;
  entry.twice = stored.twice;
  entry.unreadable = stored.unreadable;
  if (entry.unreadable) Log::Warning("a preference in {0} cannot be read", {s.files->FileOf(key, 0)});
  return entry;
}

void Forget(const std::string& key) {
  State& s = Now();
  if (auto it = s.entries.find(key); it != s.entries.end() && !it->second.changed) s.entries.erase(it);
}

// While nobody else writes.
void JoinShared() {
  State& s = Now();
  for (auto& [key, join] : s.shared) {
    Forget(key);
    auto it = s.entries.find(key);
    if (it == s.entries.end()) continue;
    Entry& entry = it->second;
    auto stored = s.files->Read(key);
    // With 4 known here, a stored 5 was written by another copy and is joined with the change; a
    // stored 4 is what the change was made of.
    if (stored.number <= entry.number) continue;
    entry.Hold(join(entry.before ? *entry.before : "", *entry.text, stored.text));
    entry.before = std::make_shared<std::string>(std::move(stored.text));
    entry.number = stored.number;
  }
}

// The entries get their numbers.
bool Write(PreferenceFiles& files, std::vector<std::pair<std::string, Entry>>& written) {
  // The changes view the texts without copying them; the owner in each keeps its text alive until
  // it is spread, even if Set replaces it meanwhile.
  std::vector<PreferenceFiles::Change> changes;
  for (auto& [key, entry] : written)
    changes.push_back({key, *entry.text, entry.number, entry.claimed, entry.text, entry.textSum});
  const bool done = files.Write(changes);
  for (size_t i = 0; i < changes.size(); ++i) written[i].second.number = changes[i].number;
  return done;
}

// Takes over what changed since the last time, as it is now.
Writing Begin(std::vector<std::string>& keys) {
  State& s = Now();
  Writing writing;
  for (std::string& key : std::exchange(keys, {})) {
    // A Set from now on marks the entry and notes the key anew, while the copy taken here shares
    // the old text, which is never altered in place.
    Entry& entry = s.entries[key];
    entry.changed = false;
    entry.claimed = s.claims.contains(key);
    writing.entries.emplace_back(std::move(key), entry);
  }
  return writing;
}

// What could not be written has still changed.
bool End(Writing& writing, bool done) {
  State& s = Now();
  for (auto& [key, written] : std::exchange(writing.entries, {})) {
    Entry& entry = s.entries[key];
    // Only the number is taken over, since Set may have put a newer text here. After a failure the
    // older base comes back, for a Set in the meantime may have taken the failed text as its base,
    // which never reached the disk.
    if (done)
      entry.number = written.number, entry.unreadable = false;
    else if (entry.changed = true, entry.before = written.before;
             std::find(s.changed.begin(), s.changed.end(), key) == s.changed.end())
      s.changed.push_back(key);
  }
  return done;
}

std::future<bool> InBackground(auto run) {
  return std::async(std::launch::async, [given = std::move(run)]() mutable {
    auto run = std::move(given);  // ends here, with the lock that it may hold, and not with the future
    bool done = false;
    return Guarded([&] { done = run(); }, "writing preferences") && done;
  });
}

// Nobody else may touch the files before this.
bool Await() {
  // The lock hangs on one open handle of the folder, so it keeps out other processes but not a
  // second writer in this one; this wait does. Getting the result empties the future, so a second
  // call returns true at once.
  Writing& writing = Now().writing;
  return !writing.done.valid() || End(writing, writing.done.get());
}

bool WriteLocked(std::vector<std::string>& keys) {
  Writing writing = Begin(keys);
  const bool done = Write(*Now().files, writing.entries);
  return End(writing, done);
}
}  // namespace

void Preferences::Open(const std::string& path) {
  Await();
  State& s = Now();
  // Drops entries, claims and changes not yet written; only the joins last, so Share may come
  // before Open.
  s = {.shared = std::move(s.shared)};
  if (path.empty()) return;
  std::string folder = std::filesystem::absolute(path).lexically_normal();
  if (folder.ends_with('/')) folder.pop_back();
  s.files = std::make_unique<PreferenceFiles>(folder);
}

std::string Preferences::Get(std::string_view key, std::string_view missing) {
  const Entry& entry = Known(key);
  return entry.there ? *entry.text : std::string(missing);
}

void Preferences::Set(std::string_view key, std::string text) {
  Entry& entry = Known(key);
  if (entry.there && *entry.text == text) return;
  // Only the first change since the last writing sets the base; later ones build on it.
  if (!entry.changed && Now().shared.contains(std::string(key))) entry.before = entry.text;
  entry.Hold(std::move(text));
  entry.there = true;
  entry.twice = false;
  if (!std::exchange(entry.changed, true)) Now().changed.emplace_back(key);
}

bool Preferences::IsUnreadable(std::string_view key) { return Known(key).unreadable; }

bool Preferences::Flush() {
  State& s = Now();
  if (s.shut) return false;
  Await();  // what failed is tried again now
  if (!s.files || s.changed.empty()) return true;
  auto lock = std::make_unique<PreferenceFiles::Locked>(*s.files);
  JoinShared();
  const bool done = WriteLocked(s.changed);
  // The texts are safe by now. Copying them to their own files goes on behind the caller, and the
  // lock goes along so that no other copy comes between.
  if (s.files->HasToSpread())
    s.writing.done = InBackground([&files = *s.files, lock = std::move(lock)] { return files.Spread(), true; });
  return done;
}

bool Preferences::FlushSoon() {
  State& s = Now();
  if (s.shut) return false;
  // This tells of the writing before; the outcome of the new one comes with the next Await.
  const bool before = Await();
  if (!s.files || s.changed.empty()) return before;
  auto lock = std::make_unique<PreferenceFiles::Locked>(*s.files);
  JoinShared();
  // It has to lie in its final place first, since the thread keeps a reference to its entries.
  s.writing = Begin(s.changed);
  s.writing.done = InBackground([&files = *s.files, &entries = s.writing.entries, lock = std::move(lock)] {
    const bool done = Write(files, entries);
    files.Spread();
    return done;
  });
  return before;
}

bool Preferences::Claim(std::string_view asked) {
  State& s = Now();
  std::string key(asked);
  if (!s.files || s.shut || s.claims.contains(key)) return true;
  Await();
  Descriptor claim;
  if (!s.files->Claim(key, claim)) return false;
  s.claims[key] = std::move(claim);
  // Whoever held the claim before may have written, so the next use reads the files again.
  Forget(key);
  return true;
}

void Preferences::Release(std::string_view key) {
  // A writing that began under the claim must end before another copy can have it.
  Await();
  Now().claims.erase(std::string(key));
}

void Preferences::Share(std::string_view key, Join join) { Now().shared[std::string(key)] = std::move(join); }

void Preferences::Refresh() {
  Await();
  State& s = Now();
  if (s.files && !s.shut) std::erase_if(s.entries, [](auto& known) { return !known.second.changed; });
}

// Copies of the program started together agree on one text, because looking, making and writing
// happen under one lock.
std::string Preferences::Once(std::string_view asked, const std::function<std::string()>& make) {
  State& s = Now();
  const std::string key(asked);
  if (const Entry& known = Known(key); known.there && (known.twice || !s.files || s.shut)) return *known.text;
  if (!s.files || s.shut) {
    Set(key, make());
    return Get(key);
  }
  Await();
  PreferenceFiles::Locked lock(*s.files);
  Forget(key);  // another copy may have been faster
  const bool isNew = !Known(key).there;
  if (isNew) Set(key, make());
  // A new text is written twice, for instance as number 1 and then 2; odd and even numbers go to
  // different files, so both hold it. One that was found in a single file needs one more writing.
  for (int files = isNew ? 2 : 1; files--;) {
    std::vector<std::string> own{key};
    if (WriteLocked(own)) std::erase(s.changed, key);
  }
  Entry& entry = Known(key);
  entry.twice = true;  // or the disk fails, and trying again each time would not help
  return *entry.text;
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
  Await();
  State& s = Now();
  // The files stay known, so StartAfresh can still move the folder; its Open ends the shut state.
  s.shut = true;
  s.entries.clear();
  s.changed.clear();
}

bool Preferences::IsShut() { return Now().shut; }

std::string Preferences::StartAfresh() {
  Await();
  State& s = Now();
  if (!s.files) return "";
  const std::string folder = s.files->Folder();
  std::string aside = folder + "-old";
  // Tries "-old", then "-old2", "-old3" and so on, until a name is free.
  for (int n = 2; std::filesystem::exists(aside); ++n) aside = folder + "-old" + std::to_string(n);
  std::error_code error;
  std::filesystem::rename(folder, aside, error);
  if (error) return "";
  Open(folder);
  return aside;
}
