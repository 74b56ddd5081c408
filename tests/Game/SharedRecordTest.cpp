/*
 * Checks that a record shared by two running copies of the game joins what both have counted. A
 * forked child plays the second copy: both write to one folder, and what they share passes through
 * the saved preferences.
 */
#include "Game/Account/SharedRecord.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include "Engine/Platform/Preferences.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "tests/TestFolder.h"

// Two copies of the game have read it, and each counts on.
TEST(SharedRecord, HoldsWhatEachCopyHasCounted) {
  using Numbers = SharedRecord::Numbers;
  auto counts = [](int wins, int best) {
    return Make<JsonObject>({{"version", 1}, {"wins", wins}, {"of", Make<JsonObject>({{"best", best}})}});
  };
  // Alone this copy has 3 wins and best 2, and the other goes on to 7 and 6. With 3 more here,
  // adding up gives 3+4+3=10 and 2+4+3=9, while the highest are 7 and 6.
  for (auto [numbers, wins, best] : {std::tuple(Numbers::AddUp, 10, 9), {Numbers::Highest, 7, 6}}) {
    TestFolder folder;
    Preferences::Open(folder.path);
    SharedRecord record("counts", numbers);
    EXPECT_FALSE(record.Read());
    EXPECT_FALSE(record.Write(counts(3, 2)));
    EncryptedPrefs::Save();
    pid_t other = fork();
    if (other == 0) {
      Preferences::Open(folder.path);
      SharedRecord theirs("counts", numbers);
      theirs.Read();
      theirs.Write(counts(7, 6));
      // The child must not return into the test runner, and its exit code tells whether saving
      // worked.
      _exit(EncryptedPrefs::Save() ? 0 : 1);
    }
    int status = 0;
    waitpid(other, &status, 0);
    EXPECT_EQ(status, 0);
    EXPECT_FALSE(record.Write(counts(6, 5)));
    EncryptedPrefs::Save();
    auto all = record.Write(counts(6, 5));
    ASSERT_TRUE(all);
    EXPECT_EQ(all->Int("version"), 1);
    EXPECT_EQ(all->Int("wins"), wins);
    EXPECT_EQ(all->Object("of")->Int("best"), best);
  }
  Preferences::Open("");
}
