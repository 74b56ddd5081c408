#include "Engine/Platform/Preferences.h"

#include <fcntl.h>
#include <openssl/rand.h>
#include <openssl/sha.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>
#include <zlib.h>

#include <filesystem>
#include <system_error>

#include "Engine/Core/Log.h"

namespace {
struct Descriptor {
  int fd;
  explicit Descriptor(int d) : fd(d) {}
  Descriptor(Descriptor&& d) noexcept : fd(std::exchange(d.fd, -1)) {}
  Descriptor& operator=(Descriptor d) noexcept {
    std::swap(fd, d.fd);
    return *this;
  }
  ~Descriptor() {
    if (fd >= 0) close(fd);
  }
  explicit operator bool() const { return fd >= 0; }
};

struct Entry {
  std::string text;
  uint64_t number = 0;  // of its last good file; 0 when there is none
  bool there = false;
  bool changed = false;
};

struct Head {
  char mark[8] = {'2', 'w', 'p', 'r', 'e', 'f', '0', '1'};
  uint64_t number = 0;
  uint64_t size = 0;
  uint64_t checksum = 0;

  uint64_t SumOf(std::string_view text) const {
    uLong sum = crc32_z(0, reinterpret_cast<const Bytef*>(&number), sizeof number + sizeof size);
    return crc32_z(sum, reinterpret_cast<const Bytef*>(text.data()), text.size());
  }
};

std::string folder;
Descriptor folderHandle(-1);
bool folderGrew = false;  // a new file's name is not on the disk yet
std::unordered_map<std::string, Entry> entries;
std::vector<std::string> changed;

// A second copy of the program waits meanwhile.
struct Locked {
  Locked() { flock(folderHandle.fd, LOCK_EX); }
  ~Locked() { flock(folderHandle.fd, LOCK_UN); }
};

// Keys hold any text, file names do not.
std::string FileOf(const std::string& key, uint64_t number) {
  std::string digest(SHA256_DIGEST_LENGTH, 0);
  SHA256(reinterpret_cast<const uint8_t*>(key.data()), key.size(), reinterpret_cast<uint8_t*>(digest.data()));
  return folder + "/" + Hex(digest) + (number % 2 ? ".1" : ".0");
}

// A failure of the disk or the system says nothing about what is stored, so it must not pass for a missing entry.
[[noreturn]] void CannotRead(const std::string& path) {
  throw std::system_error(errno, std::generic_category(), "a preference cannot be read from " + path);
}

bool ReadAll(int fd, void* to, size_t size, const std::string& path) {
  for (char* at = static_cast<char*>(to); size > 0;) {
    ssize_t n = read(fd, at, size);
    if (n < 0) CannotRead(path);
    if (n == 0) return false;
    at += n;
    size -= static_cast<size_t>(n);
  }
  return true;
}

bool WriteAll(int fd, const void* from, size_t size) {
  for (const char* at = static_cast<const char*>(from); size > 0;) {
    ssize_t n = write(fd, at, size);
    if (n <= 0) return false;
    at += n;
    size -= static_cast<size_t>(n);
  }
  return true;
}

// Takes the file over when it is whole and newer than what is known; false when it is there and damaged.
bool ReadFile(const std::string& path, Entry& entry) {
  Descriptor file(open(path.c_str(), O_RDONLY | O_CLOEXEC));
  if (!file && errno != ENOENT) CannotRead(path);
  if (!file) return true;
  Head head;
  struct stat status;
  if (!ReadAll(file.fd, &head, sizeof head, path) || memcmp(head.mark, Head().mark, sizeof head.mark) != 0)
    return false;
  if (head.number <= entry.number) return true;
  if (fstat(file.fd, &status) != 0 || head.size > static_cast<uint64_t>(status.st_size)) return false;
  std::string text(head.size, 0);
  if (!ReadAll(file.fd, text.data(), text.size(), path) || head.SumOf(text) != head.checksum) return false;
  entry = {std::move(text), head.number, true};
  return true;
}

Entry& Known(std::string_view asked) {
  std::string key(asked);
  if (auto it = entries.find(key); it != entries.end()) return it->second;
  Entry entry;
  if (!folder.empty()) {
    bool even = ReadFile(FileOf(key, 0), entry), odd = ReadFile(FileOf(key, 1), entry);
    if (!(even && odd) && !entry.there) Log::Warning("the preference in {0} is damaged", {FileOf(key, 0)});
  }
  return entries[key] = std::move(entry);
}

// A second copy of the program may have written meanwhile. What comes now must count as newer.
void CatchUp(const std::string& key, Entry& entry) {
  Entry newest;
  newest.number = entry.number;
  for (uint64_t file : {0, 1}) ReadFile(FileOf(key, file), newest);
  entry.number = newest.number;
}

// Over the older of the two files, which nobody needs any more.
bool WriteFile(const std::string& key, Entry& entry) {
  if (!Guarded([&] { CatchUp(key, entry); }, "before writing a preference")) return false;
  std::string path = FileOf(key, entry.number + 1);
  Descriptor file(open(path.c_str(), O_WRONLY | O_CLOEXEC));
  if (!file) {
    file = Descriptor(open(path.c_str(), O_WRONLY | O_CREAT | O_CLOEXEC, 0600));
    folderGrew = true;
  }
  Head head;
  head.number = entry.number + 1;
  head.size = entry.text.size();
  head.checksum = head.SumOf(entry.text);
  if (!file || !WriteAll(file.fd, &head, sizeof head) || !WriteAll(file.fd, entry.text.data(), entry.text.size()) ||
      ftruncate(file.fd, static_cast<off_t>(sizeof head + entry.text.size())) != 0 || fdatasync(file.fd) != 0) {
    Log::Error("a preference cannot be written to {0}: {1}", {path, strerror(errno)});
    return false;
  }
  entry.number = head.number;
  return true;
}

// A new folder outlives a power cut only when each folder above it knows of it.
void MakeFolder(const std::filesystem::path& path) {
  if (!std::filesystem::create_directories(path)) return;
  std::filesystem::permissions(path, std::filesystem::perms::owner_all);
  for (auto above = path.parent_path(); above.has_relative_path(); above = above.parent_path())
    if (Descriptor handle(open(above.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)); handle) fsync(handle.fd);
}
}  // namespace

void Preferences::Open(const std::string& path) {
  entries.clear();
  changed.clear();
  folderGrew = false;
  folderHandle = Descriptor(-1);
  folder.clear();
  if (path.empty()) return;
  folder = std::filesystem::absolute(path).lexically_normal();
  if (folder.ends_with('/')) folder.pop_back();
  MakeFolder(folder);
  folderHandle = Descriptor(open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC));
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
  if (!std::exchange(entry.changed, true)) changed.emplace_back(key);
}

bool Preferences::Flush() {
  if (folder.empty() || (changed.empty() && !folderGrew)) return true;
  Locked lock;
  std::vector<std::string> failed;
  for (std::string& key : changed) {
    Entry& entry = entries[key];
    entry.changed = !WriteFile(key, entry);
    if (entry.changed) failed.push_back(std::move(key));
  }
  changed = std::move(failed);
  if (folderGrew) folderGrew = fsync(folderHandle.fd) != 0;
  return changed.empty() && !folderGrew;
}

std::string Preferences::Once(std::string_view key, const std::function<std::string()>& make) {
  if (std::string known = Get(key); !known.empty()) return known;
  Locked lock;
  if (!folder.empty()) entries.erase(std::string(key));  // the other copy may have been faster
  if (Get(key).empty()) Set(key, make());
  Flush();
  return Get(key);
}

std::string Preferences::DeviceId() {
  return Once("device", [] {
    std::string random(16, 0);
    if (RAND_bytes(reinterpret_cast<uint8_t*>(random.data()), 16) != 1) throw std::runtime_error("no random numbers");
    return Hex(random);
  });
}
