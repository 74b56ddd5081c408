// A zip archive that is open for reading, from a file or from memory. Every failure is thrown with the archive's name,
// and one that a password could mend says "password".
#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct zip;
struct zip_file;

class ZipArchive {
 public:
  struct Entry {
    uint64_t index, size;
    std::string name;  // as it is written in the archive
    bool isFile, isLink, locked;
  };
  class Stream {
   public:
    size_t Read(char* to, size_t most);  // 0 at the end, when the whole entry has proved sound

   private:
    friend class ZipArchive;
    Stream(const ZipArchive& archive, const Entry& entry);
    const ZipArchive* archive_;
    Entry entry_;
    uint64_t left_;
    std::shared_ptr<zip_file> file_;
  };

  explicit ZipArchive(const std::string& file, const std::string& password = "");
  static ZipArchive InMemory(std::string bytes, const std::string& name);

  const std::vector<Entry>& Entries() const { return entries_; }
  // Throws when so many bytes are out of all proportion to the archive: nobody packs like that who means well.
  void CheckSize(uint64_t unpacked) const;
  Stream Open(const Entry& entry) const { return Stream(*this, entry); }  // for as long as the archive is there
  std::string Read(const Entry& entry) const;
  [[noreturn]] void Refuse(const std::string& why) const;

 private:
  ZipArchive() = default;
  void List();

  std::string name_;
  uint64_t packedSize_ = 0;
  std::shared_ptr<zip> zip_;
  std::vector<Entry> entries_;
};
