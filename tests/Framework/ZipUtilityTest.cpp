/*
 * Packs folders into archives, unpacks them again and feeds the unpacker archives built with
 * libzip that its own packer would not write. Packing and unpacking return a handle which is
 * finished only while the main loop is stepped, so tests go through Await before they read a
 * result. A failed unpacking carries its message in that result and must leave nothing on the
 * disk, neither the target folder nor one beside it.
 */
#include "Framework/Common/File/ZipUtility.h"

#include <gmock/gmock.h>
#include <sys/stat.h>
#include <zip.h>

#include <thread>

#include "Engine/Scene/MainLoop.h"
#include "Framework/Common/File/FileUtility.h"
#include "tests/TestFolder.h"

namespace {
using testing::HasSubstr;

struct ZipUtilityTest : testing::Test {
  // An archive as others write it: names of any kind, some of them links.
  void Write(const std::vector<std::pair<std::string, std::string>>& entries, bool links = false) {
    zip* z = zip_open(file.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
    for (auto& [name, bytes] : entries) {
      // The last 0 leaves the bytes with the caller. libzip reads them no earlier than zip_close,
      // so entries must live until then.
      auto index = static_cast<zip_uint64_t>(
          zip_file_add(z, name.c_str(), zip_source_buffer(z, bytes.data(), bytes.size(), 0), ZIP_FL_ENC_UTF_8));
      // The upper 16 bits hold the Unix mode, and S_IFLNK in it makes the entry a link whose
      // content is its target.
      if (links) zip_file_set_external_attributes(z, index, 0, ZIP_OPSYS_UNIX, (S_IFLNK | 0777u) << 16);
    }
    ASSERT_EQ(zip_close(z), 0);
  }
  static void Await(const Ref<CountAsyncHandle>& handle) {
    // Steps frames while the work goes on and yields between them, so that a worker thread gets
    // its turn.
    for (; !handle->done; std::this_thread::yield()) MainLoop::Step(0.02);
  }
  std::string Unzip(const std::string& password = "") {  // its message
    auto handle = ZipUtility::Unzip(file, out, password);
    Await(handle);
    return handle->IsSucceeded() ? "" : handle->result.ToStr();
  }
  bool NothingWritten() const {  // not even beside the folder
    return !FileUtility::DirExists(out) && FileUtility::GetDirs(folder.path).empty();
  }

  // Must stand before file and out, which are built from it.
  TestFolder folder;
  std::string file = folder / "a.zip", out = folder / "out";
};
}  // namespace

TEST_F(ZipUtilityTest, PacksAndUnpacksLikeTheUsualTools) {
  std::string in = folder / "in", long_(1000000, 'x');
  FileUtility::EnsureDir(in + "/深/er");
  FileUtility::EnsureDir(in + "/empty");
  FileUtility::EnsureDir(in + "/left out");
  FileUtility::WriteText(in + "/深/er/两水.txt", "water");
  FileUtility::WriteText(in + "/left out/a.txt", "no");
  FileUtility::WriteText(in + "/long", long_);
  for (std::string password : {"", "门 gate"})
    for (int level : {0, 9}) {
      // Refusing a folder leaves out all that is in it, so a.txt is never asked about by its own
      // name.
      auto packed =
          ZipUtility::ZipDir(in, file, password, level, [](auto& path) { return !path.ends_with("left out"); });
      Await(packed);
      ASSERT_TRUE(packed->IsSucceeded()) << packed->result.ToStr();
      EXPECT_EQ(packed->Progress(), 1);
      EXPECT_THAT(ZipUtility::ListEntries(file), testing::UnorderedElementsAre("深/er/两水.txt", "long"));
      EXPECT_EQ(Unzip(password), "");
      EXPECT_EQ(FileUtility::ReadText(out + "/深/er/两水.txt"), "water");
      EXPECT_EQ(FileUtility::ReadText(out + "/long"), long_);
      if (system("command -v unzip >/dev/null") == 0) {
        // Without a password some word is still passed, since -P needs one.
        std::string test = "unzip -qq -P '" + (password.empty() ? "none" : password) + "' -t " + file + " >/dev/null";
        EXPECT_EQ(system(test.c_str()), 0);
      }
    }
  if (system("command -v zip >/dev/null") == 0) {
    FileUtility::DeleteFile(file);
    FileUtility::DeleteDir(out, true);
    // Now the other way round: an archive encrypted by the usual tool must open here too.
    ASSERT_EQ(system(("cd " + in + " && zip -qr -P gate " + file + " .").c_str()), 0);
    EXPECT_EQ(Unzip("gate"), "");
    EXPECT_EQ(FileUtility::ReadText(out + "/深/er/两水.txt"), "water");
  }
}

TEST_F(ZipUtilityTest, TellsItsProgressWhileFramesGoOn) {
  Write({{"folder/", ""}, {"long", std::string(1000000, 'x')}});
  auto handle = ZipUtility::Unzip(file, out);
  std::vector<int64_t> counts;
  handle->progressChanged = {nullptr, [&](Args&) { counts.push_back(handle->count); }};
  Await(handle);
  // Two pieces of 349525 bytes and a rest of 300950; the folder entry adds no count.
  EXPECT_THAT(counts, testing::ElementsAre(349525, 699050, 1000000));
  EXPECT_TRUE(handle->IsSucceeded());
}

TEST_F(ZipUtilityTest, ReadsOneEntry) {
  Write({{"a/b", "first"}, {"a/c", "second"}});
  // Names are compared with their case, so "A/c" is not there. That is no failure but a success
  // with a null result.
  auto found = ZipUtility::UnzipEntry(file, "a/c"), missing = ZipUtility::UnzipEntry(file, "A/c");
  Await(found);
  Await(missing);
  EXPECT_EQ(found->result.ToStr(), "second");
  EXPECT_TRUE(missing->IsSucceeded());
  EXPECT_TRUE(missing->result.IsNull());
}

TEST_F(ZipUtilityTest, EmptyFoldersMakeEmptyArchives) {
  FileUtility::EnsureDir(folder / "in/empty");
  ZipUtility::ZipDirNow(folder / "in", file);
  EXPECT_TRUE(ZipUtility::ListEntries(file).empty());
  EXPECT_EQ(Unzip(), "");
  EXPECT_THROW(ZipUtility::ZipDirNow(folder / "in", folder / "nowhere/a.zip"), std::exception);
  // A missing archive throws at the call itself and not through the handle.
  EXPECT_THROW(ZipUtility::Unzip(folder / "missing.zip", out), std::exception);
}

TEST_F(ZipUtilityTest, RefusesWhatWouldHarm) {
  // Climbing, absolute and Windows forms alike. "b/../../a" goes down one folder and up two, so it
  // ends one above the target. The good entry before it must not be left behind either.
  for (std::string name : {"../a", "/tmp/a", "b/../../a", "..\\a", "\\a", "C:\\a", ".."}) {
    Write({{"first", "1"}, {name, "2"}});
    EXPECT_THAT(Unzip(), HasSubstr(name + " would lie outside"));
    EXPECT_TRUE(NothingWritten());
  }
  Write({{"first", "/etc/passwd"}}, true);
  EXPECT_THAT(Unzip(), HasSubstr("first is a link"));
  // 50 << 20 is 52428800 zero bytes, which pack into very little. The refusal rests on that
  // growth.
  Write({{"bomb", std::string(50 << 20, '\0')}});
  EXPECT_THAT(Unzip(), HasSubstr("would grow to"));
  EXPECT_TRUE(NothingWritten());

  // A claimed size that is not the real one: in the directory at the end.
  Write({{"first", "1"}, {"second", std::string(5000, 'x')}});
  std::string bytes = FileUtility::ReadBytes(file);
  // PK\1\2 opens a record of the central directory, and the last one belongs to "second". Its
  // unpacked size starts at byte 24, lowest byte first: 5000 is 0x1388, stored as 88 13 00 00, and
  // turns into 9.
  bytes[bytes.rfind("PK\1\2") + 24] = 9;
  bytes[bytes.rfind("PK\1\2") + 25] = 0;
  FileUtility::WriteBytes(file, bytes);
  EXPECT_THAT(Unzip(), HasSubstr("second: damaged"));
  EXPECT_TRUE(NothingWritten());
}

// One wrong password in 256 opens an entry and is only found out by what comes.
TEST_F(ZipUtilityTest, AWrongPasswordIsCalledThat) {
  FileUtility::EnsureDir(folder / "in");
  FileUtility::WriteText(folder / "in/a", std::string(300, 'a'));
  ZipUtility::ZipDirNow(folder / "in", file, "right");
  // NothingWritten looks for any folder beside the archive, so the source has to go first.
  FileUtility::DeleteDir(folder / "in", true);
  EXPECT_THAT(Unzip(), HasSubstr("password"));
  // With one in 256 getting past the first check, a thousand tries give about four that do. These
  // must end in the same message.
  for (int i = 0; i < 1000; ++i) ASSERT_THAT(Unzip("wrong" + std::to_string(i)), HasSubstr("password"));
  EXPECT_TRUE(NothingWritten());
}
