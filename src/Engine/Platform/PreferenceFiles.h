// How preferences lie on the disk. Each key has two files of its own that are written in turn, numbered and with a
// checksum, so the last good one always stays beside the one that is being written.
//
// What is written together goes into the file "together" first, in one write, and is spread over its own files after
// that. It stays until those are safe: all of it is kept, or nothing. Other running copies of the program share the
// folder; who writes holds the lock.
#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

// An open file, closed with its holder.
struct Descriptor {
  int fd = -1;
  Descriptor() = default;
  explicit Descriptor(int d) : fd(d) {}
  Descriptor(Descriptor&& d) noexcept : fd(std::exchange(d.fd, -1)) {}
  Descriptor& operator=(Descriptor d) noexcept {
    std::swap(fd, d.fd);
    return *this;
  }
  ~Descriptor();
  explicit operator bool() const { return fd >= 0; }
};

class PreferenceFiles {
 public:
  // Makes the folder when it is missing, and finishes what a crash has left half done.
  explicit PreferenceFiles(std::string folder);

  struct Stored {
    std::string text;
    uint64_t number = 0;      // 0 when there is no whole copy
    bool twice = false;       // both files hold this text
    bool unreadable = false;  // something is there, and none of it is whole
  };
  Stored Read(const std::string& key) const;

  struct Change {
    std::string key;
    std::string_view text;
    uint64_t number;                                // the newest known; writing makes it one above the newest
    bool claimed = false;                           // nobody else may have written a newer one
    std::shared_ptr<const std::string> owner = {};  // of the text, which must last until it is spread
    uint64_t textSum = 0;
  };
  static uint64_t SumOf(std::string_view text);  // the checksum that a change of it needs
  // Safe on the disk when it returns true. Otherwise nothing has changed. Several changes still have to be spread,
  // under the same lock, before anything is read or written here again.
  bool Write(std::vector<Change>& changes);
  bool HasToSpread() const { return !toSpread.empty(); }
  void Spread();

  // Whether anything lies here but the files of these keys.
  bool HoldsMoreThan(std::initializer_list<std::string_view> keys) const;

  // Other copies of the program wait meanwhile.
  class Locked {
   public:
    explicit Locked(const PreferenceFiles& f);
    ~Locked();

   private:
    int fd;
  };
  // A lock of its own for one key; none when another copy has it.
  bool Claim(const std::string& key, Descriptor& claim) const;

  const std::string& Folder() const { return folder; }
  std::string FileOf(std::string_view key, uint64_t number) const;

 private:
  uint64_t Newest(const std::string& key, uint64_t known);
  bool Number(Change& change);
  bool Put(const Change& change, bool safely);
  bool PutTogether(std::vector<Change>& changes);
  Descriptor BeginTogether();
  static std::map<std::string, Change> Together(std::string_view bytes);
  bool Settle();
  bool SyncOwn() const;
  bool Sync(const std::string& key, uint64_t number) const;

  std::string folder;
  Descriptor handle;
  std::vector<Change> toSpread;
  struct {
    uint64_t first = 0, count = 0;  // the numbers of what this copy has written there
    off_t end = 0;
    std::map<std::string, uint64_t> unsafe = {};  // what only the system knows of its own files yet
  } together;
};
