/*
 * Reads zip archives through libzip. Both ways of opening end in List, so an archive that comes
 * out of them has its entries listed and its packed size known, which CheckSize needs. Contents
 * pass through a Stream, which points back to the archive and counts what may still come.
 */
#include "Framework/Common/File/ZipArchive.h"

#include <sys/stat.h>
#include <zip.h>

#include <filesystem>

#include "Engine/Core/Texts.h"

namespace {
std::string Message(int code) {
  zip_error_t error;
  zip_error_init_with_code(&error, code);
  std::string text = zip_error_strerror(&error);
  zip_error_fini(&error);
  return text;
}
}  // namespace

ZipArchive::ZipArchive(const std::string& file, const std::string& password) : name_(file) {
  int error = 0;
  // A shared_ptr calls its own deleter for null too, hence the test. Discarding is enough, as
  // nothing is changed.
  zip_.reset(zip_open(file.c_str(), ZIP_RDONLY, &error), [](zip* z) {
    if (z) zip_discard(z);
  });
  if (!zip_) Refuse(Message(error));
  packedSize_ = std::filesystem::file_size(file);
  if (!password.empty()) zip_set_default_password(zip_.get(), password.c_str());
  List();
}

ZipArchive ZipArchive::InMemory(std::string bytes, const std::string& name) {
  ZipArchive archive;
  archive.name_ = name;
  // The library does not copy the buffer. The deleter below holds on to it, so the bytes live as
  // long as the open archive.
  auto kept = std::make_shared<const std::string>(std::move(bytes));
  archive.packedSize_ = kept->size();
  zip_error_t error;
  zip_error_init(&error);
  zip_source_t* source = zip_source_buffer_create(kept->data(), kept->size(), 0, &error);
  zip* opened = source ? zip_open_from_source(source, ZIP_RDONLY, &error) : nullptr;
  // Copied now, because the text may belong to the error that the next line clears.
  std::string why = opened ? "" : zip_error_strerror(&error);
  zip_error_fini(&error);
  if (!opened) {
    // Only a successful opening takes over the source.
    if (source) zip_source_free(source);
    archive.Refuse(why);
  }
  archive.zip_.reset(opened, [kept](zip* z) { zip_discard(z); });
  archive.List();
  return archive;
}

void ZipArchive::List() {
  constexpr zip_int64_t kMost = 20000;
  if (zip_get_num_entries(zip_.get(), 0) > kMost) Refuse("has too many files");
  for (zip_int64_t i = 0, n = zip_get_num_entries(zip_.get(), 0); i < n; ++i) {
    auto index = static_cast<uint64_t>(i);
    zip_stat_t stat;
    if (zip_stat_index(zip_.get(), index, 0, &stat)) Refuse(zip_strerror(zip_.get()));
    zip_uint8_t system = 0;
    zip_uint32_t attributes = 0;
    zip_file_get_external_attributes(zip_.get(), index, 0, &system, &attributes);
    std::string name = stat.name;
    // A slash of either kind at the end marks a folder. The upper half of the attributes holds the
    // Unix mode, which tells a link.
    entries_.push_back({index, stat.size, name, !name.ends_with('/') && !name.ends_with('\\'),
                        S_ISLNK(attributes >> 16), stat.encryption_method != ZIP_EM_NONE});
  }
}

void ZipArchive::Refuse(const std::string& why) const { throw std::runtime_error(name_ + ": " + why); }

void ZipArchive::CheckSize(uint64_t unpacked) const {
  constexpr uint64_t kHarmless = 16 << 20, kMostGrowth = 200;
  // Up to 16 MiB pass whatever the archive's size. Beyond that, an archive of 100,000 bytes may
  // grow to 20,000,199; one byte more gives 100,001 after the division and is refused.
  if (unpacked > kHarmless && unpacked / kMostGrowth > packedSize_)
    Refuse("would grow to " + std::to_string(unpacked) + " bytes");
}

std::string ZipArchive::Read(const Entry& entry) const {
  CheckSize(entry.size);
  std::string bytes;
  char block[1 << 14];
  Stream stream = Open(entry);
  while (size_t n = stream.Read(block, sizeof block)) bytes.append(block, n);
  return bytes;
}

ZipArchive::Stream::Stream(const ZipArchive& archive, const Entry& entry)
    : archive_(&archive), entry_(entry), left_(entry.size) {
  zip_file* file = zip_fopen_index(archive.zip_.get(), entry.index, 0);
  if (!file) archive.Refuse(entry.name + ": " + zip_strerror(archive.zip_.get()));
  file_.reset(file, zip_fclose);
}

size_t ZipArchive::Stream::Read(char* to, size_t most) {
  zip_int64_t n = zip_fread(file_.get(), to, most);
  // A negative count is an error and must be ruled out before the cast, which would make it huge.
  // More bytes than the entry's stated size are refused, so the size that was checked holds for
  // the data too.
  if (n >= 0 && static_cast<uint64_t>(n) <= left_) {
    left_ -= static_cast<uint64_t>(n);
    return static_cast<size_t>(n);
  }
  // One wrong password in 256 is only found out by the data.
  std::string why = n < 0 ? zip_file_strerror(file_.get()) : "larger than it claims to be";
  archive_->Refuse(entry_.name + ": " + (entry_.locked ? "wrong password, or damaged: " : "damaged: ") + why);
}
