/*
 * Puts the stored preferences through kills, torn and unreadable files, and several processes at
 * once, and checks which value is read afterwards. Most tests follow one path: `Set` changes the
 * value in memory, `Flush` or `FlushSoon` sends it to the folder, and another `Open` drops what is
 * in memory and reads the files again. The state is shared by the whole process, so each test
 * opens a fresh folder first, and a forked child plays the second copy of the program. A last test
 * covers how the folders are chosen.
 */
#include "Engine/Platform/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <fstream>

#include "Engine/Core/Numbers.h"
#include "Engine/Platform/Folders.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

namespace {
// The n-th text of a key: its number and a filling whose length changes each time.
std::string Written(int key, int n) {
  // Key 0 is large, from 100000 to 199999 letters, so that a kill can fall into the middle of its
  // writing, and key 1 has at most 49. For n = 27, key 1 reads "27:" and 27 times 'b'.
  size_t length = key == 0 ? 100000 + static_cast<size_t>(n) * 7919 % 100000 : static_cast<size_t>(n % 50);
  return NumberText(int64_t{n}) + ":" + std::string(length, static_cast<char>('a' + n % 26));
}

// Changes two keys and flushes, for ever, and tells each time that a flush has returned.
[[noreturn]] void WriteUntilKilled(const std::string& folder, int n, int tell) {
  Preferences::Open(folder);
  for (;; ++n) {
    // Both keys get the same n before the flush, so a reader that finds two different numbers has
    // found half a flush.
    for (int key = 0; key < 2; ++key) Preferences::Set("key " + NumberText(int64_t{key}), Written(key, n));
    // `_exit` skips the exit handlers and buffers that the child inherited from the test process.
    if (!Preferences::Flush() || write(tell, &n, sizeof n) != sizeof n) _exit(1);
  }
}

std::vector<std::filesystem::path> FilesOf(const std::string& folder) {
  Preferences::Refresh();  // waits until all is in its place
  std::vector<std::filesystem::path> files;
  for (auto& file : std::filesystem::directory_iterator(folder)) files.push_back(file.path());
  // Directory order is unspecified, and the tests pick files by their index.
  std::sort(files.begin(), files.end());
  return files;
}
}  // namespace

TEST(Preferences, KeepWhatWasFlushed) {
  TestFolder folder;
  // Keys that cannot serve as file names as they stand: empty, with a path in it, far longer than
  // the usual 255 bytes, or different only in case.
  const std::string keys[] = {"", "../a/b", "两水", std::string(5000, 'k'), "Key", "key"};
  Preferences::Open(folder / "deep/er");
  for (auto& key : keys) {
    EXPECT_EQ(Preferences::Get(key, "none"), "none");
    // The zero is added as a character, so it is part of the text and must not end it.
    Preferences::Set(key, key + '\0' + "\n");
  }
  EXPECT_TRUE(Preferences::Flush());
  Preferences::Set("", "later");
  EXPECT_EQ(Preferences::Get(""), "later");
  EXPECT_TRUE(Preferences::Flush());
  std::string device = Preferences::DeviceId();
  EXPECT_EQ(device.size(), 32u);
  // Stays in memory only, so the next `Open` must bring back the text flushed before.
  Preferences::Set("key", "never flushed");

  Preferences::Open(folder / "deep/er");
  EXPECT_EQ(Preferences::Get(""), "later");
  // The first key was overwritten with "later" and is checked on its own above.
  for (auto& key : std::span(keys).subspan(1)) EXPECT_EQ(Preferences::Get(key), key + '\0' + "\n");
  EXPECT_EQ(Preferences::DeviceId(), device);
  for (auto& file : FilesOf(folder / "deep/er"))
    EXPECT_EQ(std::filesystem::status(file).permissions(),
              std::filesystem::perms::owner_read | std::filesystem::perms::owner_write);
}

TEST(Preferences, WriteOnlyWhatChanged) {
  TestFolder folder;
  Preferences::Open(folder.path);
  Preferences::Set("a", "1");
  Preferences::Set("b", "1");
  Preferences::Flush();
  // Setting all times back to a fixed value makes any later write visible, however quickly it
  // follows.
  for (auto& file : FilesOf(folder.path)) std::filesystem::last_write_time(file, {});
  Preferences::Set("a", "1");
  Preferences::Set("b", "2");
  Preferences::Flush();
  auto files = FilesOf(folder.path);
  EXPECT_EQ(files.size(), 4u);  // both keys went into one file together before
  // Only "b" has a new value, so one file is written; setting "a" to what it already holds costs
  // nothing.
  EXPECT_EQ(
      std::count_if(files.begin(), files.end(),
                    [](auto& f) { return std::filesystem::last_write_time(f) != std::filesystem::file_time_type(); }),
      1);
}

TEST(Preferences, SurviveAKillAtAnyMoment) {
  TestFolder folder;
  int written = 0;
  // A round that passes has heard of at least 25 flushes, so at most 40 rounds are needed.
  for (int round = 0; written < 1000; ++round) {
    int tell[2];
    ASSERT_EQ(pipe(tell), 0);
    pid_t child = fork();
    if (child == 0) WriteUntilKilled(folder.path, written + 1, tell[1]);
    // As long as the parent held the writing end too, reading would never come to an end after the
    // child's death.
    close(tell[1]);
    for (int i = 0, n; i < 25 && read(tell[0], &n, sizeof n) == sizeof n; ++i) written = n;
    // Waits between 0 and 1499 microseconds, differently from round to round, so that the kill
    // falls at different points of a flush.
    usleep(static_cast<useconds_t>(round * 37 % 1500));
    kill(child, SIGKILL);
    int status;
    waitpid(child, &status, 0);
    // A child that failed has left through `_exit(1)` and was not ended by the signal.
    ASSERT_TRUE(WIFSIGNALED(status)) << "the child could not write";
    // Reports sent between the last read and the kill are still in the pipe, and they count as
    // flushed.
    for (int n; read(tell[0], &n, sizeof n) == sizeof n;) written = n;
    close(tell[0]);

    Preferences::Open(folder.path);
    // The kill may fall after a flush was complete and before it was reported, so one number more
    // than the last heard is right as well. Key 1 must then have it too.
    if (Preferences::Get("key 0") == Written(0, written + 1)) ++written;
    for (int key = 0; key < 2; ++key) {
      std::string text = Preferences::Get("key " + NumberText(int64_t{key}));
      ASSERT_TRUE(text == Written(key, written)) << "after " << written << ": " << text.substr(0, 20);
    }
  }
}

// Own files that a power cut has torn, and one that was never begun.
TEST(Preferences, KeepTogetherWhatWasFlushedTogether) {
  TestFolder folder;
  Preferences::Open(folder.path);
  for (int n = 1; n <= 5; ++n) {
    for (const char* key : {"heir", "mentions", "slot"}) Preferences::Set(key, key + NumberText(int64_t{n}));
    ASSERT_TRUE(Preferences::Flush());
  }
  for (auto& file : FilesOf(folder.path))
    if (file.filename() != "together") std::ofstream(file) << "torn";
  // One file is missing altogether now, and the others hold only "torn", so the values can come
  // from "together" alone.
  std::filesystem::remove(FilesOf(folder.path).front());
  Preferences::Open(folder.path);
  for (const char* key : {"heir", "mentions", "slot"}) EXPECT_EQ(Preferences::Get(key), key + std::string("5"));

  // The last of three was being written: none of it counts.
  for (int n = 6; n <= 8; ++n) {
    for (const char* key : {"heir", "mentions"}) Preferences::Set(key, NumberText(int64_t{n}));
    ASSERT_TRUE(Preferences::Flush());
  }
  std::fstream together(folder / "together", std::ios::binary | std::ios::in | std::ios::out);
  // Reading through the buffer iterator leaves the stream without an end-of-file mark, so it can
  // go on to seek and write.
  const std::string bytes(std::istreambuf_iterator<char>(together), {});
  // The two values of the last flush stand side by side as "88". If the damaged entry were still
  // accepted, the result would be "78"; dropping it as a whole gives "77" from the flush before.
  together.seekp(static_cast<std::streamoff>(bytes.find("88"))).put('7');
  together.close();
  // Otherwise the keys' own files would still supply the 8.
  for (auto& file : FilesOf(folder.path))
    if (file.filename() != "together") std::ofstream(file) << "torn";
  Preferences::Open(folder.path);
  EXPECT_EQ(Preferences::Get("heir") + Preferences::Get("mentions"), "77");
}

TEST(Preferences, AreWrittenWhileTheProgramGoesOn) {
  TestFolder folder;
  Preferences::Open(folder / "kept");
  for (int n = 0; n < 20; ++n) {
    for (int key = 0; key < 2; ++key) Preferences::Set("key " + NumberText(int64_t{key}), Written(key, n));
    EXPECT_TRUE(Preferences::FlushSoon());
    // Changed while the flush may still be running: it must not slip into that flush, and the next
    // round replaces it before flushing again.
    Preferences::Set("key 1", "on top");
  }
  Preferences::Refresh();
  EXPECT_EQ(Preferences::Get("key 0"), Written(0, 19));
  Preferences::Open(folder / "kept");
  EXPECT_EQ(Preferences::Get("key 0"), Written(0, 19));
  // "on top" was set after the last flush, so it is gone after opening.
  EXPECT_EQ(Preferences::Get("key 1"), Written(1, 19));

  std::filesystem::remove_all(folder / "kept");
  Expected::Error("a preference cannot be written");
  Preferences::Set("key 1", "lost?");
  // Returns before the writing is done, so the failure only shows in the result of the next call.
  EXPECT_TRUE(Preferences::FlushSoon());
  EXPECT_FALSE(Preferences::FlushSoon());  // which tells of the time before
  EXPECT_FALSE(Preferences::Flush());
  // A failed flush does not take the value from memory.
  EXPECT_EQ(Preferences::Get("key 1"), "lost?");
}

TEST(Preferences, NeverFailForWhatCannotBeRead) {
  TestFolder folder;
  Preferences::Open(folder.path);
  for (const char* text : {"old", "new"}) {
    Preferences::Set("a", text);
    Preferences::Flush();
  }
  const auto files = FilesOf(folder.path);  // "new" in the first, "old" in the second
  auto block = [](const std::filesystem::path& file) {
    std::filesystem::remove_all(file);
    std::filesystem::create_directory(file);  // the system refuses to read it, whoever asks
  };
  block(files[1]);
  Preferences::Open(folder.path);
  // Losing the older of the two files does no harm, as the newer one is complete.
  EXPECT_EQ(Preferences::Get("a"), "new");
  EXPECT_FALSE(Preferences::IsUnreadable("a"));
  block(files[0]);
  Preferences::Open(folder.path);
  EXPECT_EQ(Preferences::Get("a", "missing"), "missing");
  // Lets the caller tell a value that is there but cannot be read from one that was never set,
  // since `Get` gives the fallback for both.
  EXPECT_TRUE(Preferences::IsUnreadable("a"));
  block(folder / "together");
  for (const char* key : {"a", "b"}) Preferences::Set(key, "mine");
  EXPECT_EQ(Preferences::Get("a"), "mine");
  // Writing must succeed even where directories stand in the places of the files.
  EXPECT_TRUE(Preferences::Flush());
  Preferences::Open(folder.path);
  EXPECT_EQ(Preferences::Get("a") + Preferences::Get("b"), "minemine");
}

TEST(Preferences, LetOneCopyHaveWhatOnlyOneMayWrite) {
  TestFolder folder;
  Preferences::Open(folder.path);
  Preferences::Set("life", "mine");
  Preferences::Flush();
  ASSERT_TRUE(Preferences::Claim("life"));
  // Runs a function in a second process with its own view of the folder and returns its result as
  // the exit status, so true arrives as 1. The parent waits, which makes the order of the steps
  // fixed.
  auto other = [&](auto run) {
    pid_t child = fork();
    if (child == 0) {
      Preferences::Open(folder.path);
      _exit(run());
    }
    int status = 0;
    waitpid(child, &status, 0);
    return WEXITSTATUS(status);
  };
  EXPECT_EQ(other([] { return Preferences::Claim("life"); }), 0);
  EXPECT_EQ(Preferences::Get("life"), "mine");
  Preferences::Release("life");
  // The claim ends with the child, which is why the parent can claim again below.
  EXPECT_EQ(other([] {
              const bool had = Preferences::Claim("life");
              Preferences::Set("life", "theirs");
              return had && Preferences::Flush();
            }),
            1);
  EXPECT_EQ(Preferences::Get("life"), "mine");  // read before
  ASSERT_TRUE(Preferences::Claim("life"));
  // Claiming reads the value anew, so whoever holds the claim starts from what the last holder
  // wrote.
  EXPECT_EQ(Preferences::Get("life"), "theirs");

  // Somebody who asks for no claim, such as a copied folder.
  other([] { return Preferences::Set("life", "copied"), Preferences::Flush(); });
  Preferences::Set("life", "stale");
  Expected::Error("written by somebody else");
  // The file no longer holds what this process last read, so the flush is refused and "copied" is
  // not overwritten.
  EXPECT_FALSE(Preferences::Flush());
  Preferences::Open(folder.path);
  EXPECT_EQ(Preferences::Get("life"), "copied");
}

TEST(Preferences, KeepTwiceWhatIsMadeOnce) {
  TestFolder folder;
  Preferences::Open(folder.path);
  const std::string device = Preferences::DeviceId();
  // Damages each of the two files in turn. The second turn can pass only if the first file has
  // been repaired by then, since otherwise both would be lost.
  for (size_t damaged : {0, 1}) {
    ASSERT_EQ(FilesOf(folder.path).size(), 2u);
    std::ofstream(FilesOf(folder.path)[damaged]) << "x";
    Preferences::Open(folder.path);
    EXPECT_EQ(Preferences::DeviceId(), device);
  }
}

TEST(Preferences, KeepWhatTheLastOfTwoCopiesWrote) {
  TestFolder folder;
  Preferences::Open(folder.path);
  // The parent has now seen that there is no id, and must still take the child's later instead of
  // making a second one.
  EXPECT_EQ(Preferences::Get("device"), "");
  Preferences::Set("a", "first");
  Preferences::Flush();
  pid_t other = fork();
  if (other == 0) {
    Preferences::Open(folder.path);
    for (const char* text : {"1", "2", "3"}) {
      Preferences::Set("a", text);
      Preferences::Flush();
    }
    // The exit status carries one byte, enough for the first character of the id.
    _exit(Preferences::DeviceId().front());
  }
  int status = 0;
  waitpid(other, &status, 0);
  EXPECT_EQ(Preferences::DeviceId().front(), WEXITSTATUS(status));  // made by the copy that asked first
  // No join is registered for "a", so the last flush simply wins, although the child has written
  // three times since this process read it.
  Preferences::Set("a", "last");
  EXPECT_TRUE(Preferences::Flush());
  Preferences::Open(folder.path);
  EXPECT_EQ(Preferences::Get("a"), "last");
}

// Two copies that are open at the same time, and one that has been waiting for the other's lock.
TEST(Preferences, JoinWhatTwoCopiesHaveChanged) {
  TestFolder folder;
  auto open = [&] {
    // Adds the change made here to what the other copy has stored, so neither sum is lost.
    Preferences::Share("purse", [](auto& before, auto& mine, auto& theirs) {
      return std::to_string(std::stoi(theirs) + std::stoi(mine) - std::stoi(before));
    });
    Preferences::Open(folder.path);
  };
  open();
  Preferences::Set("purse", "10");
  Preferences::Flush();
  auto earnElsewhere = [&](const char* sum) {
    Preferences::Refresh();  // waits until all is in its place
    // Makes sure that this process has read the purse before the child changes it.
    Preferences::Get("purse");
    pid_t other = fork();
    if (other == 0) {
      open();
      Preferences::Set("purse", sum);
      Preferences::Set("own", sum);
      const bool saved = Preferences::Flush();
      // `_exit` waits for nothing, so the child finishes its writing first.
      Preferences::Refresh();
      _exit(saved ? 0 : 1);
    }
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);
  };
  Preferences::Set("purse", "13");
  earnElsewhere("15");
  Preferences::Set("purse", "14");
  Preferences::Set("own", "");
  EXPECT_TRUE(Preferences::Flush());
  // The purse was 10 for both; the child stored 15 and this process has 14: 15 + 14 - 10 = 19.
  EXPECT_EQ(Preferences::Get("purse"), "19");
  earnElsewhere("24");
  Preferences::Set("purse", "12");
  EXPECT_TRUE(Preferences::FlushSoon() && Preferences::Flush());
  // 24 + 12 - 19 = 17. The second flush must not add the same difference again.
  EXPECT_EQ(Preferences::Get("purse"), "17");
  earnElsewhere("3");
  Preferences::Set("own", "x");
  EXPECT_TRUE(Preferences::Flush());
  // The purse was not changed here, so 3 + 17 - 17 leaves the other copy's 3, although only "own"
  // was set.
  EXPECT_EQ(Preferences::Get("purse"), "3");
}

// What a power cut leaves of a file that was being written: any part of it, blocks of zeros, blocks of what was there
// before.
TEST(Preferences, FallBackToTheLastGoodFile) {
  // All three are longer than 8192 bytes, so the block from 4096 to 8191 lies within the text, and
  // different letters tell them apart.
  const std::string first(9000, 'a'), second(10000, 'b'), third(11000, 'c');
  struct {
    const char* what;
    std::function<void(std::string&)> damage;
  } cases[] = {{"empty", [](auto& s) { s.clear(); }},
               {"half a head", [](auto& s) { s.resize(20); }},
               {"cut", [](auto& s) { s.resize(s.size() - 1); }},
               {"head not written", [](auto& s) { s.replace(0, 4096, 4096, '\0'); }},
               {"text not written", [](auto& s) { s.replace(4096, 4096, 4096, '\0'); }},
               {"older text inside", [](auto& s) { s.replace(4096, 4096, 4096, 'a'); }},
               {"a length beyond all memory", [](auto& s) { s.replace(16, 8, 8, '\x7f'); }}};
  for (auto& c : cases) {
    TestFolder folder;
    Preferences::Open(folder.path);
    for (auto& text : {first, second, third}) {
      Preferences::Set("a", text);
      Preferences::Flush();
    }
    // The third text took the place of the first, so the second is still whole in the other file.
    std::string newest = FilesOf(folder.path)[1];  // the odd ones: first and third
    std::ifstream in(newest, std::ios::binary);
    std::string bytes(std::istreambuf_iterator<char>(in), {});
    c.damage(bytes);
    // The temporary stream closes at the end of the statement, so the damage is in the file before
    // it is opened again.
    std::ofstream(newest, std::ios::binary) << bytes;

    Preferences::Open(folder.path);
    EXPECT_EQ(Preferences::Get("a"), second) << c.what;
    Preferences::Set("a", "new");
    EXPECT_TRUE(Preferences::Flush());
    Preferences::Open(folder.path);
    // After the fallback a new text must count as the newest, and the damaged file must not get in
    // its way.
    EXPECT_EQ(Preferences::Get("a"), "new") << c.what;
  }
}

TEST(Folders, FollowTheUsersPlacesAndTheGivenOne) {
  // Copied into a string, because the pointer from `getenv` may not survive the `setenv` below.
  std::string home = getenv("HOME") ? getenv("HOME") : "";
  setenv("HOME", "/home/li", 1);
  setenv("XDG_DATA_HOME", "relative", 1);
  setenv("XDG_CACHE_HOME", "/fast", 1);
  Folders::Open();
  // A relative XDG path is ignored, so the data goes to the default place below HOME, while the
  // absolute cache path is used.
  EXPECT_EQ(Folders::Data(), "/home/li/.local/share/two-waters");
  EXPECT_EQ(Folders::Cache(), "/fast/two-waters");
  // The environment belongs to the whole process, so it is put back before the tests that follow.
  setenv("HOME", home.c_str(), 1);
  unsetenv("XDG_DATA_HOME");
  unsetenv("XDG_CACHE_HOME");
  Folders::Open("/given");
  EXPECT_EQ(Folders::Data(), "/given");
  // With a folder given, the cache lies inside it and the user's places play no part.
  EXPECT_EQ(Folders::Cache(), "/given/cache");
}
