/*
 * Unpacks and packs zip archives, mostly in routines that report through a handle. Unpacking runs
 * on the main thread in shares of the frame: it checks all entries, writes them to a temporary
 * folder and moves them into place at the end. Packing first collects the files, then works on a
 * thread of its own while the routine looks at the shared Packing once a frame. The public
 * functions open the archive or test the target's folder before a routine starts, so such failures
 * reach the caller directly.
 */
#include "Framework/Common/File/ZipUtility.h"

#include <unistd.h>
#include <zip.h>

#include <array>
#include <atomic>
#include <filesystem>
#include <fstream>
#include <future>

#include "Engine/Core/Texts.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/Common/File/ZipArchive.h"
#include "Framework/Common/FrameShare.h"

namespace fs = std::filesystem;

namespace {
using Sink = std::function<void(std::string_view)>;

// Passes an entry on block by block and looks at the frame's share only when a full ReportBytes
// has gathered. Of 400,000 bytes, 349,525 are reported on the way and the other 50,475 after the
// loop.
Routine CopyStream(Ref<CountAsyncHandle> handle, ZipArchive::Stream source, Sink destination) {
  FrameShare share;
  std::array<char, ZipUtility::BufferSize> buffer;
  int64_t count = 0;
  while (size_t n = source.Read(buffer.data(), buffer.size())) {
    destination({buffer.data(), n});
    count += static_cast<int64_t>(n);
    if (count < ZipUtility::ReportBytes) continue;
    count -= ZipUtility::ReportBytes;
    handle->AddCount(ZipUtility::ReportBytes);
    if (!share.Used()) continue;
    co_await NextFrame();
    share.Begin();
  }
  handle->AddCount(count);
}

// --- Unpacking

// Where an entry goes, relative to the folder.
std::string PathOf(const ZipArchive& archive, const ZipArchive::Entry& entry) {
  // The slashes are made alike first, so that the tests below need to know one kind only. With a
  // slash added at both ends, ".." is found at the start and the end as well, while a name such as
  // "a.." passes.
  std::string path = Replace(entry.name, "\\", "/");  // as some tools write it
  bool rooted = path.starts_with('/') || (path.size() > 1 && path[1] == ':');
  if (rooted || path.find('\0') != path.npos || ("/" + path + "/").find("/../") != path.npos)
    archive.Refuse(entry.name + " would lie outside the folder");
  if (entry.isLink) archive.Refuse(entry.name + " is a link");
  return path;
}

// Files on their way, beside the folder that they are for; whatever is left of them goes.
class Unpacked {
 public:
  // The added "/" and parent_path make "out" and "out/" the same, so the temporary folder becomes
  // a neighbour such as "out.XXXXXX" and not a child. Standing beside the target, it can be
  // renamed into place. mkdtemp fills in the X's and needs the parent to exist.
  explicit Unpacked(const std::string& dir) : dir_(fs::absolute(dir + "/").parent_path()), path_(dir_ + ".XXXXXX") {
    FileUtility::EnsureDir(fs::path(dir_).parent_path());
    if (!mkdtemp(path_.data())) throw fs::filesystem_error("create", path_, {errno, std::generic_category()});
  }
  Unpacked(const Unpacked&) = delete;
  // After a rename of the whole folder there is nothing left to remove. Otherwise this clears away
  // half-written files, or the empty folders that remain after a merge. Errors are dropped, as a
  // destructor must not throw.
  ~Unpacked() {
    std::error_code ignored;
    fs::remove_all(path_, ignored);
  }
  std::ofstream Create(const std::string& name) const {
    std::string path = path_ + "/" + name;
    FileUtility::EnsureDir(fs::path(path).parent_path());
    return std::ofstream(path, std::ios::binary);
  }
  void Arrive() const {
    // A new folder arrives in one step. Into an existing one the files go singly: those of the
    // same name are replaced, others stay.
    if (!fs::exists(dir_)) return fs::rename(path_, dir_);
    for (const std::string& file : FileUtility::GetFiles(path_, true)) {
      fs::path to = dir_ + file.substr(path_.size());
      FileUtility::EnsureDir(to.parent_path());
      fs::rename(file, to);
    }
  }

 private:
  std::string dir_, path_;
};

Routine UnzipRoutine(Ref<CountAsyncHandle> handle, ZipArchive archive, std::string dir) {
  for (auto& entry : archive.Entries()) {  // all of them, before the first is written
    PathOf(archive, entry);
    archive.CheckSize(entry.size);
    if (entry.isFile) handle->total += static_cast<int64_t>(entry.size);
  }
  // Entries may pass one by one and still be too much together: for an archive of 100,000 bytes,
  // two of 15,000,000 pass, but their sum of 30,000,000 does not.
  archive.CheckSize(static_cast<uint64_t>(handle->total));
  // Made only after the checks, so a refused archive leaves no trace on the disk. It is a local of
  // the routine, so its destructor also runs when an error ends the routine.
  Unpacked files(dir);
  for (auto& entry : archive.Entries()) {
    if (!entry.isFile) continue;
    std::ofstream file = files.Create(PathOf(archive, entry));
    const auto check = [&] {
      if (!file) archive.Refuse("no room to unpack it: " + std::generic_category().message(errno));
    };
    // The references stay valid, since this routine waits here with its locals until the copy is
    // done. The check after each block ends the work at the first failed write.
    co_await CopyStream(handle, archive.Open(entry), [&](std::string_view bytes) {
      file << bytes;
      check();
    });
    // Closing writes out what is still buffered, and that can fail too.
    file.close();
    check();
  }
  files.Arrive();
}

Routine UnzipEntryRoutine(Ref<CountAsyncHandle> handle, ZipArchive archive, std::string name) {
  // Names are compared as the archive writes them, so one from ListEntries fits unchanged. PathOf
  // is not needed, because nothing goes to the disk.
  for (auto& entry : archive.Entries()) {
    if (!entry.isFile || entry.name != name) continue;
    archive.CheckSize(entry.size);
    std::string bytes;
    co_await CopyStream(handle, archive.Open(entry), [&](std::string_view more) { bytes += more; });
    handle->Succeed(bytes);
    co_return;
  }
  handle->Succeed();
}

// --- Packing

struct Packing {
  // These are filled in before packing starts and only read from then on. The two atomics below
  // are what both threads use meanwhile.
  std::string zipFile, password;
  int level;
  std::vector<std::pair<std::string, std::string>> files;  // path and name in the archive
  std::atomic<double> part = 0;                            // that is done
  std::atomic<bool> cancelled = false;
};

// Names are relative to the first folder, with "/" between: "sub/a.txt". A folder that the filter
// turns down is not entered, and an empty one leaves no entry.
void Collect(Packing& packing, const std::string& dir, const std::string& parent, const ZipUtility::Filter& filter) {
  for (auto& entry : fs::directory_iterator(dir)) {
    std::string path = entry.path(), name = parent + entry.path().filename().string();
    if (filter && !filter(path)) continue;
    if (entry.is_directory())
      Collect(packing, path, name + "/", filter);
    else
      packing.files.emplace_back(path, name);
  }
}

void Pack(Packing& packing) {
  auto refuse = [&](const std::string& why) { throw std::runtime_error(packing.zipFile + ": " + why); };
  // An archive without entries is just its end record, 22 bytes long.
  if (packing.files.empty())  // the library would leave no file at all
    return FileUtility::WriteBytes(packing.zipFile, std::string("PK\5\6") + std::string(18, '\0'));
  int error = 0;
  // Whatever throws before zip_close succeeds leads to the discard, which writes nothing.
  std::unique_ptr<zip, void (*)(zip*)> archive(zip_open(packing.zipFile.c_str(), ZIP_CREATE | ZIP_TRUNCATE, &error),
                                               [](zip* z) { zip_discard(z); });
  if (!archive) refuse("cannot be written");
  zip* z = archive.get();
  for (auto& [path, name] : packing.files) {
    // The contents are read when zip_close runs, so the files must stay in place until then.
    zip_source_t* source = zip_source_file(z, path.c_str(), 0, -1);
    zip_int64_t added = source ? zip_file_add(z, name.c_str(), source, ZIP_FL_ENC_UTF_8) : -1;
    if (added < 0) refuse(name + ": " + zip_strerror(z));
    auto index = static_cast<zip_uint64_t>(added);
    // To the library, level 0 would mean its default and not "unpacked", so that case needs its
    // own method.
    zip_set_file_compression(z, index, packing.level ? ZIP_CM_DEFLATE : ZIP_CM_STORE,
                             static_cast<zip_uint32_t>(packing.level));
    // The one lock that every tool can open.
    if (!packing.password.empty() && zip_file_set_encryption(z, index, ZIP_EM_TRAD_PKWARE, packing.password.c_str()))
      refuse(name + ": " + zip_strerror(z));
  }
  // Both are called from within zip_close, on the packing thread. They capture nothing, since the
  // library takes plain functions, and get the Packing through the pointer. A result other than 0
  // from the second makes zip_close fail.
  auto progress = [](zip*, double part, void* p) { static_cast<Packing*>(p)->part = part; };
  auto cancelled = [](zip*, void* p) -> int { return static_cast<Packing*>(p)->cancelled; };
  zip_register_progress_callback_with_state(z, 0.01, progress, nullptr, &packing);
  zip_register_cancel_callback_with_state(z, cancelled, nullptr, &packing);
  // zip_close frees the archive only when it succeeds. After a failure it still belongs to the
  // pointer, which discards it; after success the pointer must let go of it.
  if (zip_close(z)) refuse(zip_strerror(z));
  (void)archive.release();
}

// The library does all its work at the end and at once, so that goes on beside the game.
Routine ZipRoutine(Ref<CountAsyncHandle> handle, std::shared_ptr<Packing> packing, std::string dir,
                   ZipUtility::Filter filter) {
  Collect(*packing, dir, "", filter);
  for (auto& file : packing->files) handle->total += static_cast<int64_t>(fs::file_size(file.first));
  std::future<void> packed = std::async(std::launch::async, [packing] { Pack(*packing); });
  // Declared after the future, so destroyed before it. The future's destructor waits for the
  // thread, and without the flag set first it would wait until everything is packed.
  struct Cancel {  // when the routine is stopped
    std::shared_ptr<Packing> packing;
    ~Cancel() { packing->cancelled = true; }
  } cancel{packing};
  while (packed.wait_for(std::chrono::seconds(0)) != std::future_status::ready) {
    // The handle takes steps, not totals: at half of 1000 with 300 counted, it gets 200.
    handle->AddCount(static_cast<int64_t>(packing->part * static_cast<double>(handle->total)) - handle->count);
    co_await NextFrame();
  }
  // Throws here what Pack threw on its thread.
  packed.get();
  handle->AddCount(handle->total - handle->count);
}

std::shared_ptr<Packing> Prepare(const std::string& zipFile, const std::string& password, int level) {
  // Tests the folder and not the file, because the new archive is created there. The absolute path
  // gives a bare "a.zip" a parent as well.
  if (access(fs::absolute(zipFile).parent_path().c_str(), W_OK))
    throw fs::filesystem_error("create", zipFile, {errno, std::generic_category()});
  auto packing = std::make_shared<Packing>();
  packing->zipFile = zipFile;
  packing->password = password;
  packing->level = std::clamp(level, 0, 9);
  return packing;
}
}  // namespace

Ref<CountAsyncHandle> ZipUtility::Unzip(const std::string& zipFile, const std::string& dir,
                                        const std::string& password) {
  // The archive moves into the routine, which must own it, as its streams point to it.
  ZipArchive archive(zipFile, password);
  auto handle = Make<CountAsyncHandle>();
  handle->StartRoutine(UnzipRoutine(handle, std::move(archive), dir));
  return handle;
}

Ref<CountAsyncHandle> ZipUtility::UnzipEntry(const std::string& zipFile, const std::string& entry,
                                             const std::string& password) {
  ZipArchive archive(zipFile, password);
  auto handle = Make<CountAsyncHandle>();
  handle->StartRoutine(UnzipEntryRoutine(handle, std::move(archive), entry));
  return handle;
}

std::vector<std::string> ZipUtility::ListEntries(const std::string& zipFile, const std::string& password) {
  ZipArchive archive(zipFile, password);
  std::vector<std::string> names;
  for (auto& entry : archive.Entries())
    if (entry.isFile) names.push_back(entry.name);
  return names;
}

Ref<CountAsyncHandle> ZipUtility::ZipDir(const std::string& dir, const std::string& zipFile,
                                         const std::string& password, int level, const Filter& filter) {
  auto packing = Prepare(zipFile, password, level);
  auto handle = Make<CountAsyncHandle>();
  handle->StartRoutine(ZipRoutine(handle, packing, dir, filter));
  return handle;
}

// Holds up the caller until the archive is written, and throws straight to it.
void ZipUtility::ZipDirNow(const std::string& dir, const std::string& zipFile, const std::string& password, int level,
                           const Filter& filter) {
  auto packing = Prepare(zipFile, password, level);
  Collect(*packing, dir, "", filter);
  Pack(*packing);
}
