#include "Engine/Platform/PreferenceFiles.h"

#include <fcntl.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <filesystem>
#include <future>

#include "Engine/Core/Log.h"

namespace {
constexpr off_t kRoom = 4 << 20;  // beyond it the file "together" begins anew
constexpr const char* kTogether = "/together";

// Before each text. The numbers of the texts of one key rise; the checksum takes in number and size.
struct Head {
  char mark[8] = {'2', 'w', 'p', 'r', 'e', 'f', '0', '1'};
  uint64_t number = 0;
  uint64_t size = 0;
  uint64_t checksum = 0;

  Head() = default;
  Head(uint64_t n, std::string_view text) : Head(n, text.size(), PreferenceFiles::SumOf(text)) {}
  explicit Head(const PreferenceFiles::Change& c) : Head(c.number, c.text.size(), c.textSum) {}
  bool Fits(std::string_view text) const {
    return text.size() == size && Head(number, size, PreferenceFiles::SumOf(text)).checksum == checksum;
  }

 private:
  Head(uint64_t n, uint64_t s, uint64_t textSum) : number(n), size(s) {
    const uLong own = crc32_z(0, reinterpret_cast<const Bytef*>(&number), sizeof number + sizeof size);
    checksum = crc32_combine(own, textSum, static_cast<z_off_t>(size));
  }
};

template <class T>
bool Take(std::string_view& bytes, T& to) {
  if (bytes.size() < sizeof to) return false;
  memcpy(&to, bytes.data(), sizeof to);
  bytes.remove_prefix(sizeof to);
  return true;
}

std::string_view Cut(std::string_view& bytes, size_t size) {
  const std::string_view taken = bytes.substr(0, size);
  bytes.remove_prefix(taken.size());
  return taken;
}

// Takes a numbered text from the front; false when it is not whole.
bool TakeWhole(std::string_view& bytes, uint64_t& number, std::string_view& text) {
  Head head;
  if (!Take(bytes, head) || memcmp(head.mark, Head().mark, sizeof head.mark) != 0) return false;
  number = head.number;
  text = Cut(bytes, head.size);
  return head.Fits(text);
}

enum class Access { Read, Missing, Refused };

Access TryRead(const std::string& path, std::string& bytes, size_t most) {
  Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
  if (!file) return errno == ENOENT ? Access::Missing : Access::Refused;
  struct stat status;
  if (fstat(file.fd, &status) != 0) return Access::Refused;
  bytes.resize(std::min(most, static_cast<size_t>(status.st_size)));
  size_t at = 0;
  for (ssize_t n = 1; at < bytes.size() && n > 0; at += static_cast<size_t>(n))
    if (n = read(file.fd, bytes.data() + at, bytes.size() - at); n < 0) return Access::Refused;
  bytes.resize(at);
  return Access::Read;
}

// That the disk or the system refuses says nothing about what is stored, and may be over in a moment.
Access ReadBytes(const std::string& path, std::string& bytes, size_t most = std::string::npos) {
  Access access = Access::Refused;
  for (int tries = 3; tries-- && access == Access::Refused;) access = TryRead(path, bytes, most);
  return access;
}

bool WriteAll(int fd, std::string_view bytes, off_t& at) {
  while (!bytes.empty()) {
    const ssize_t n = pwrite(fd, bytes.data(), bytes.size(), at);
    if (n <= 0) return false;
    at += n;
    bytes.remove_prefix(static_cast<size_t>(n));
  }
  return true;
}

std::string_view BytesOf(const auto& value) { return {reinterpret_cast<const char*>(&value), sizeof value}; }

void SetAside(const std::string& path) {
  std::error_code ignored;
  std::filesystem::remove_all(path + ".unreadable", ignored);
  if (rename(path.c_str(), (path + ".unreadable").c_str()) == 0)
    Log::Warning("{0} cannot be used and was put aside", {path});
}

// Made when missing. One that belongs to somebody else gives way.
Descriptor OpenToWrite(const std::string& path) {
  for (bool again = true;; again = false) {
    Descriptor file(open(path.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600));
    if (file || !again || (errno != EACCES && errno != EPERM && errno != EISDIR)) return file;
    SetAside(path);
  }
}

// A new folder outlives a power cut only when each folder above it knows of it.
void MakeFolder(const std::filesystem::path& path) {
  if (!std::filesystem::create_directories(path)) return;
  std::filesystem::permissions(path, std::filesystem::perms::owner_all);
  for (auto above = path.parent_path(); above.has_relative_path(); above = above.parent_path())
    if (Descriptor folder(open(above.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)); folder) fsync(folder.fd);
}

uint64_t RandomNumber() {
  uint64_t number = 0;
  RAND_bytes(reinterpret_cast<uint8_t*>(&number), sizeof number);
  return number / 2 + 1;
}

// Many small waits for the disk take hardly longer than one.
bool SideBySide(const auto& all, auto run) {
  std::vector<std::future<bool>> runs;
  for (auto& [key, value] : all)
    runs.push_back(std::async(std::launch::async, [&run, &key = key, &value = value] { return run(key, value); }));
  bool done = true;
  for (auto& one : runs) done &= one.get();
  return done;
}

std::string NameOf(std::string_view key) {  // keys hold any text, file names do not
  std::string digest(SHA256_DIGEST_LENGTH, 0);
  SHA256(reinterpret_cast<const uint8_t*>(key.data()), key.size(), reinterpret_cast<uint8_t*>(digest.data()));
  return Hex(digest);
}
}  // namespace

uint64_t PreferenceFiles::SumOf(std::string_view text) {
  return crc32_z(0, reinterpret_cast<const Bytef*>(text.data()), text.size());
}

Descriptor::~Descriptor() {
  if (fd >= 0) close(fd);
}

PreferenceFiles::Locked::Locked(const PreferenceFiles& f) : fd(f.handle.fd) { flock(fd, LOCK_EX); }
PreferenceFiles::Locked::~Locked() { flock(fd, LOCK_UN); }

PreferenceFiles::PreferenceFiles(std::string path) : folder(std::move(path)) {
  Guarded([&] { MakeFolder(folder); }, "making " + folder);
  handle = Descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
  Locked lock(*this);
  Settle();
}

std::string PreferenceFiles::FileOf(std::string_view key, uint64_t number) const {
  return folder + "/" + NameOf(key) + (number % 2 ? ".1" : ".0");
}

PreferenceFiles::Stored PreferenceFiles::Read(const std::string& key) const {
  Stored stored;
  for (uint64_t file : {0, 1}) {
    std::string bytes;
    const Access access = ReadBytes(FileOf(key, file), bytes);
    if (access == Access::Missing) continue;
    std::string_view rest = bytes, text;
    uint64_t number = 0;
    if (access == Access::Refused || !TakeWhole(rest, number, text)) {
      stored.unreadable = true;
    } else {
      stored.twice = stored.number > 0 && stored.text == text;
      if (number > stored.number) stored.text = text, stored.number = number;
    }
  }
  if (stored.number > 0) stored.unreadable = false;
  return stored;
}

// The number of the newest whole copy, which another copy of the program may have written. It would have written over
// the older of the two files first, so that one tells. What cannot be read is put aside, or it might come back over
// what is written next.
uint64_t PreferenceFiles::Newest(const std::string& key, uint64_t known) {
  for (uint64_t file = known + 1; file <= known + (known ? 1 : 2); ++file) {
    std::string bytes;
    Head head;
    const Access access = ReadBytes(FileOf(key, file), bytes, sizeof head);
    std::string_view rest = bytes;
    if (access == Access::Refused)
      SetAside(FileOf(key, file));
    else if (Take(rest, head) && head.number > known)
      return std::max(known, Read(key).number);  // a damaged head may hold any number
  }
  return known;
}

bool PreferenceFiles::HoldsMoreThan(std::initializer_list<std::string_view> keys) const {
  std::error_code ignored;
  for (auto& file : std::filesystem::directory_iterator(folder, ignored)) {
    const std::string name = file.path().stem(), kind = file.path().extension();
    const bool own = std::any_of(keys.begin(), keys.end(), [&](auto key) { return NameOf(key) == name; });
    if (!own && (kind == ".0" || kind == ".1")) return true;
  }
  return false;
}

bool PreferenceFiles::Claim(const std::string& key, Descriptor& claim) const {
  claim = Descriptor(open((folder + "/" + NameOf(key) + ".open").c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600));
  return !claim || flock(claim.fd, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK;
}

// --- Writing

bool PreferenceFiles::Write(std::vector<Change>& changes) {
  if (changes.size() == 1) return Number(changes[0]) && Put(changes[0], true);
  if (!PutTogether(changes)) return false;
  toSpread = changes;
  return true;
}

// What comes now must count as newer than whatever another copy of the program has written meanwhile.
bool PreferenceFiles::Number(Change& change) {
  const uint64_t newest = Newest(change.key, change.number);
  if (newest > change.number && change.claimed) {
    Log::Error("{0} has been written by somebody else and stays as it is", {FileOf(change.key, newest)});
    return false;
  }
  change.number = newest + 1;
  return true;
}

void PreferenceFiles::Spread() {
  bool done = true;
  for (const Change& change : std::exchange(toSpread, {})) {
    done &= Put(change, false);
    together.unsafe[change.key] = change.number;
  }
  if (!done) together = {};  // to be made up for from there, before the next time
  // Now, when nobody waits for it.
  if (together.end > kRoom && SyncOwn()) together.unsafe.clear();
}

// Over the older of the two files, which nobody needs any more.
bool PreferenceFiles::Put(const Change& change, bool safely) {
  const std::string path = FileOf(change.key, change.number);
  const bool grown = access(path.c_str(), F_OK) != 0;
  Descriptor file = OpenToWrite(path);
  off_t end = 0;
  if (file && WriteAll(file.fd, BytesOf(Head(change)), end) && WriteAll(file.fd, change.text, end) &&
      ftruncate(file.fd, end) == 0 && (!safely || (fdatasync(file.fd) == 0 && (!grown || fsync(handle.fd) == 0))))
    return true;
  Log::Error("a preference cannot be written to {0}: {1}", {path, strerror(errno)});
  return false;
}

// Makes sure that there is room in the file, which keeps its size, so that writing is quick. What this copy of the
// program wrote there before stays until it lies safely elsewhere.
Descriptor PreferenceFiles::BeginTogether() {
  const std::string path = folder + kTogether;
  Head first;
  Descriptor file = OpenToWrite(path);
  const bool isEmpty = pread(file.fd, &first, sizeof first, 0) != sizeof first || first.number == 0;
  const bool own = !isEmpty && first.number == together.first;
  if (own && together.end <= kRoom) return file;
  if (!isEmpty && !(own && SyncOwn()) && !Settle()) return Descriptor();
  together = {RandomNumber()};
  return OpenToWrite(path);  // it may have been put aside
}

// A list of all heads and keys, as a numbered text of its own, and behind it the texts.
bool PreferenceFiles::PutTogether(std::vector<Change>& changes) {
  const Descriptor file = BeginTogether();
  size_t listSize = 0;
  for (const Change& c : changes) listSize += sizeof(Head) + sizeof(uint64_t) + c.key.size();
  off_t at = together.end, end = at + static_cast<off_t>(sizeof(Head) + listSize);
  bool done = static_cast<bool>(file);
  for (const Change& c : changes) done = done && WriteAll(file.fd, c.text, end);

  std::string list;
  for (Change& c : changes) {
    if (!Number(c)) return false;
    list += BytesOf(Head(c));
    list += BytesOf(uint64_t{c.key.size()});
    list += c.key;
  }
  done = done && WriteAll(file.fd, BytesOf(Head(together.first + together.count, list)), at) &&
         WriteAll(file.fd, list, at) && fdatasync(file.fd) == 0 && (together.count > 0 || fsync(handle.fd) == 0);
  if (!done) {
    Log::Error("a preference cannot be written to {0}: {1}", {folder + kTogether, strerror(errno)});
    return false;
  }
  together.end = end;
  ++together.count;
  return true;
}

// What was written together and is whole, the newest of each key.
std::map<std::string, PreferenceFiles::Change> PreferenceFiles::Together(std::string_view bytes) {
  std::map<std::string, Change> newest;
  uint64_t number = 0;
  std::string_view list;
  for (uint64_t next = 0; TakeWhole(bytes, number, list) && (next == 0 || number == next); next = number + 1) {
    std::vector<Change> changes;
    uint64_t keySize = 0;
    for (Head head; Take(list, head) && Take(list, keySize);) {
      std::string key(Cut(list, keySize));
      changes.push_back({std::move(key), Cut(bytes, head.size), head.number, false, {}, 0});
      changes.back().textSum = SumOf(changes.back().text);
      if (Head(changes.back()).checksum != head.checksum) return newest;
    }
    for (Change& c : changes) newest.insert_or_assign(c.key, c);
  }
  return newest;
}

bool PreferenceFiles::SyncOwn() const {
  return SideBySide(together.unsafe, [this](auto& key, uint64_t number) { return Sync(key, number); }) &&
         fsync(handle.fd) == 0;
}

// Makes sure that each key's own files hold what was written together.
bool PreferenceFiles::Settle() {
  std::string bytes;
  if (ReadBytes(folder + kTogether, bytes) == Access::Refused) SetAside(folder + kTogether);
  const auto newest = Together(bytes);
  if (newest.empty()) return true;
  const bool safe = SideBySide(newest, [this](auto& key, const Change& change) {
    const uint64_t own = Read(key).number;
    return own < change.number ? Put(change, true) : Sync(key, own);
  });
  if (!safe || fsync(handle.fd) != 0) return false;
  off_t at = 0;
  if (Descriptor file(open((folder + kTogether).c_str(), O_WRONLY | O_CLOEXEC)); file)
    WriteAll(file.fd, std::string(sizeof(Head), '\0'), at);  // saves the next start the reading
  return true;
}

bool PreferenceFiles::Sync(const std::string& key, uint64_t number) const {
  Descriptor file(open(FileOf(key, number).c_str(), O_RDONLY | O_CLOEXEC));
  return file && fdatasync(file.fd) == 0;
}
