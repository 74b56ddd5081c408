/*
 * Checks how FileUtility turns locations into URLs and bare paths, finds shipped files in several
 * asset folders, decodes text, and moves, copies and lists files on the real disk. The tests that
 * write do so below a TestFolder of their own. One of them replaces the asset folders of the whole
 * process and has to put them back for the tests after it.
 */
#include "AssetFolders.h"
#include "Framework/Common/File/FileUtility.h"

#include <gtest/gtest.h>

#include "Engine/Platform/Assets.h"
#include "tests/TestFolder.h"

using namespace FileUtility;

TEST(FileUtility, TellsLocationsApart) {
  std::string data = DataDir(), temp = TempDir();
  struct {
    std::string location, url, stripped;
  } cases[] = {{"data://x", "file://" + data + "x", "x"},
               {"dog://x", "file://" + data + "x", "x"},
               {"temp://Cache/a", "file://" + temp + "Cache/a", "Cache/a"},
               {"persistent://a", "file://" + PersistentDir() + "a", "a"},
               {"a/b", "file://a/b", "a/b"},
               {"/card/x.png", "file:///card/x.png", "/card/x.png"},
               {"file://a/b", "file://a/b", "a/b"},
               {"file:///a/b", "file:///a/b", "a/b"},
               {"https://host/d://x", "https://host/d://x", "host/d://x"},
               {"://x", "://x", "x"}};
  for (auto& c : cases) {
    EXPECT_EQ(ToUrl(c.location), c.url);
    EXPECT_EQ(StripScheme(c.location), c.stripped) << c.location;
  }
  EXPECT_EQ(SplitAssetUrl("hero", "Icons/").location, "Icons/hero");
  EXPECT_EQ(SplitAssetUrl("hero", "ui.ab").name, "hero");
}

TEST(FileUtility, FindsShippedFilesThatTheBuildMade) {
  TestFolder folder;
  auto before = Assets::Folder();
  for (const char* name : {"source", "made"}) EnsureDir(folder / name + "/Config");
  WriteText(folder / "source/Config/a", "a");
  WriteText(folder / "made/Config/b", "b");
  Assets::SetFolders({folder / "source", folder / "made"});
  EXPECT_EQ(ToUrl("stream://Config/a"), "file://" + folder.path + "/source/Config/a");
  EXPECT_EQ(ToUrl("stream://Config/b"), "file://" + folder.path + "/made/Config/b");
  EXPECT_EQ(ReadText(StreamDir() + "Config/b"), "b");
  EXPECT_FALSE(FileExists(StreamDir() + "Config/c"));
  Assets::SetFolders({ASSETS, MADE_ASSETS});
}

TEST(FileUtility, ReadsAndWrites) {
  TestFolder folder;
  std::string path = folder / "a.txt";
  WriteLines(path, {"one", "", "两水"});
  EXPECT_EQ(ReadBytes(path), "one\n\n两水\n");
  WriteBytes(path, "\xEF\xBB\xBFone\r\n\r两水");
  EXPECT_EQ(ReadLines(path), (std::vector<std::string>{"one", "", "两水"}));
  // Little-endian UTF-16: 42 D8 B7 DF is the surrogate pair D842 DFB7, while the last 42 D8 has no
  // partner and becomes U+FFFD.
  WriteBytes(path, std::string("\xFF\xFE\x24\x4E\x42\xD8\xB7\xDF\x42\xD8", 10));  // 两𠮷 and half a character
  EXPECT_EQ(ReadText(path), "两𠮷\uFFFD");
  WriteBytes(path, std::string("\xFE\xFF\x4E\x24", 4));
  EXPECT_EQ(ReadText(path), "两");
  EXPECT_ANY_THROW(ReadBytes(folder / "none"));
  EXPECT_ANY_THROW(ReadBytes(folder.path));
  EXPECT_ANY_THROW(WriteText(folder / "none/x", "x"));
  EXPECT_ANY_THROW(DeleteFile(folder.path));
  EXPECT_EQ(GetFileNameWithoutExtension("a/b.tar.gz"), "b.tar");
  EXPECT_EQ(CombinePath("a", "b") + CombinePath("a/", "/b"), "a/b/b");
}

TEST(FileUtility, MovesCopiesAndLists) {
  TestFolder folder;
  std::string a = folder / "a";
  EXPECT_EQ(EnsureDir(a + "/deep"), a + "/deep");
  EXPECT_EQ(EnsureDir(a), "");
  for (const char* name : {"/1.json", "/2.txt", "/deep/3.json", "/[x].json"}) WriteText(a + name, name);
  EXPECT_EQ(GetFiles(a), (std::vector{a + "/1.json", a + "/2.txt", a + "/[x].json"}));
  EXPECT_EQ(GetFiles(a, "?.json", true), (std::vector{a + "/1.json", a + "/deep/3.json"}));
  // Brackets are plain characters here. Read as a character class, [x]* would match names that
  // begin with x, and there are none.
  EXPECT_EQ(GetFiles(a, "[x]*", true).size(), 1u);
  EXPECT_EQ(GetDirs(a), std::vector{a + "/deep"});
  EXPECT_TRUE(GetDirs(folder / "none").empty());

  // The filter judges files alone: "deep" does not end in .json, yet deep/3.json is among the
  // three that arrive.
  CopyDir(a, folder / "copy", [](auto& name) { return name.ends_with(".json"); });
  EXPECT_EQ(GetFiles(folder / "copy", true).size(), 3u);
  // A target is refused once its path begins like the source's, in whatever case, so the mere
  // neighbour "ab" is refused as well.
  for (const char* loop : {"a", "a/deep/er", "ab", "A/x"})
    EXPECT_THROW(CopyDir(a, folder / loop), std::runtime_error) << loop;

  MoveFile(a + "/none", a + "/1.json");
  MoveFile(a + "/1.json", a + "/1.json");
  EXPECT_EQ(ReadText(a + "/1.json"), "/1.json");
  MoveFile(a + "/1.json", a + "/2.txt");
  EXPECT_EQ(ReadText(a + "/2.txt"), "/1.json");

  EXPECT_ANY_THROW(MoveDir(a + "/deep", a));
  EXPECT_ANY_THROW(MoveDir(a, a + "/deep"));
  // The old copy is replaced, not merged: a holds 2.txt, [x].json and deep/3.json, and with the
  // copy's own 1.json there would be four files.
  MoveDir(a, folder / "copy");
  EXPECT_FALSE(DirExists(a));
  EXPECT_EQ(GetFiles(folder / "copy", true).size(), 3u);
  // The source is gone by now, and the target folder is made all the same.
  MoveDir(a, folder / "made");
  EXPECT_TRUE(DirExists(folder / "made"));
  EXPECT_ANY_THROW(DeleteDir(folder / "copy"));
  DeleteDir(folder / "copy", true);
  EXPECT_FALSE(DirExists(folder / "copy"));
}
