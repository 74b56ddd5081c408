/*
 * Checks how data is stored and turned into text and back: EncryptedPrefs on top of Preferences,
 * LangReplace on top of EncryptedPrefs, and objects and caches as JSON. Preferences is one shared
 * store whose "cipher" entry holds the key; the tests point it at other folders with Open, or swap
 * the key to see what becomes unreadable. LangReplace objects share one stored entry, so the last
 * to change writes it. The JSON part relies on the MEMBERS lists, which tell the serializer what a
 * type contains.
 */
#include <gtest/gtest.h>

#include <fstream>

#include "Engine/Core/Numbers.h"
#include "Engine/Platform/PreferenceFiles.h"
#include "Engine/Platform/Preferences.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/Data/CacheBase.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/Data/LangReplace.h"
#include "Framework/Common/Data/UpdateFileList.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

TEST(EncryptedPrefs, ReadAnyTypeOfWhatWasStored) {
  // Each text is read as three number types with 7 as the default, which stands for "not readable
  // as this type". 9007199254740993 is 2^53 + 1: too large for an int, and a detour through double
  // would lose its last digit. "1e99" is too large for a float as well.
  struct {
    const char* stored;
    int asInt;
    int64_t asLong;
    float asFloat;
  } cases[] = {{"-5", -5, -5, -5},  {" 42 ", 42, 42, 42},
               {"0.1", 7, 7, 0.1f}, {"9007199254740993", 7, 9007199254740993, 9007199254740993.f},
               {"abc", 7, 7, 7},    {"", 7, 7, 7},
               {"1e99", 7, 7, 7},   {"-2147483648", kMinInt, kMinInt, -2147483648.f},
               {"两水\n", 7, 7, 7}};
  for (auto& c : cases) {
    EncryptedPrefs::SetString("k", c.stored);
    // The text comes back exactly, blanks included, and a stored empty text is not replaced by the
    // default.
    EXPECT_EQ(EncryptedPrefs::GetString("k", "x"), c.stored);
    EXPECT_EQ(EncryptedPrefs::GetInt("k", 7), c.asInt) << c.stored;
    EXPECT_EQ(EncryptedPrefs::GetLong("k", 7), c.asLong) << c.stored;
    EXPECT_EQ(EncryptedPrefs::GetFloat("k", 7), c.asFloat) << c.stored;
  }
  EncryptedPrefs::SetFloat("f", 0.1f);
  // Written in the shortest form that reads back as the same float, not as 0.100000001.
  EXPECT_EQ(EncryptedPrefs::GetString("f"), "0.1");
  EXPECT_EQ(EncryptedPrefs::GetInt("never set", -3), -3);
  EncryptedPrefs::SetString("k", "cut \xe4\xb8");  // half a character
  // The two bytes begin a three-byte character; each is replaced by a sign of its own.
  EXPECT_EQ(EncryptedPrefs::GetString("k"), "cut \uFFFD\uFFFD");
}

TEST(EncryptedPrefs, HideNamesAndContentsWithAKeyOfTheirOwn) {
  // A fixed key makes both the hashed entry name and the encrypted contents predictable.
  Preferences::Set("cipher", "0123456789abcdef0123456789abcdeffedcba9876543210");
  EncryptedPrefs::SetString("rec0", "Two rivers");
  EXPECT_EQ(Preferences::Get("eea030311912aee850f669b7e80b7d0a"), "nyOWLHB5rAcTJL8MJab0jw==");
  EncryptedPrefs::SetString("rec0", "sixteen letters!");
  // 24 Base64 signs hold 16 bytes, so a text that fills its block gets no further block of
  // padding, unlike the default of the ciphers.
  EXPECT_EQ(Preferences::Get("eea030311912aee850f669b7e80b7d0a").size(), 24u);
  EncryptedPrefs::SetString("rec0", "");
  // An empty text is stored as empty, without encryption; the default "x" proves that the entry
  // exists.
  EXPECT_EQ(Preferences::Get("eea030311912aee850f669b7e80b7d0a", "x"), "");

  TestFolder folders[2];
  std::string keys[2];
  // Opening the folder a second time after Save makes the text come from disk, and shows that the
  // key made for this store was kept with it.
  for (int i : {0, 1}) {
    Preferences::Open(folders[i].path);
    EncryptedPrefs::SetString("rec0", "a life of many years");
    EXPECT_TRUE(EncryptedPrefs::Save());
    Preferences::Open(folders[i].path);
    EXPECT_EQ(EncryptedPrefs::GetString("rec0"), "a life of many years");
    keys[i] = Preferences::Get("cipher");
  }
  EXPECT_NE(keys[0], keys[1]);
  // Under another key the contents make no sense, and the caller's default is returned instead of
  // garbage.
  Preferences::Set("cipher", "0123456789abcdef0123456789abcdeffedcba9876543210");
  EXPECT_EQ(EncryptedPrefs::GetString("rec0", "none"), "none");
  // The first is not Base64; the second is, but gives 3 bytes and so no whole block.
  for (const char* damaged : {"no Base64", "QUJD"}) {
    Preferences::Set("eea030311912aee850f669b7e80b7d0a", damaged);
    EXPECT_EQ(EncryptedPrefs::GetString("rec0", "none"), "none");
  }
}

TEST(EncryptedPrefs, StayClosedWithoutTheirKey) {
  TestFolder folder;
  const std::string path = folder / "kept";
  Preferences::Open(path);
  EncryptedPrefs::SetString("rec0", "a life");
  EncryptedPrefs::Save();
  // A missing entry does not count as unreadable, so a caller can tell "nothing saved" from
  // "saved, but lost to us".
  EXPECT_FALSE(EncryptedPrefs::IsUnreadable("rec0") || EncryptedPrefs::IsUnreadable("rec1"));
  Preferences::Set("cipher", RandomBytes(48));
  EXPECT_TRUE(EncryptedPrefs::IsUnreadable("rec0"));

  PreferenceFiles names(path);
  // Damages both numbered files of the key, so no good copy remains to fall back on.
  for (uint64_t n : {0, 1}) std::ofstream(names.FileOf("cipher", n)) << "damaged";
  // Maps each file name to its raw bytes, so two states of a folder can be compared in full.
  auto content = [](const std::string& of) {
    std::map<std::string, std::string> all;
    for (auto& file : std::filesystem::directory_iterator(of)) {
      std::ifstream in(file.path(), std::ios::binary);
      all[file.path().filename()] = {std::istreambuf_iterator<char>(in), {}};
    }
    return all;
  };
  // Taken before the store is opened again, so a write made while it is shut would show up at the
  // end.
  const auto before = content(path);
  Preferences::Open(path);
  Expected::Error("the key of all lives");
  EXPECT_EQ(EncryptedPrefs::GetString("rec0", "none"), "none");
  EXPECT_TRUE(Preferences::IsShut());
  // A shut store still takes values in memory, and the game can go on, but Save reports failure
  // and leaves the files alone.
  EncryptedPrefs::SetString("rec0", "another");
  EXPECT_EQ(EncryptedPrefs::GetString("rec0"), "another");
  EXPECT_FALSE(EncryptedPrefs::Save());
  // The unreadable store is moved aside to the returned path, not deleted, and saving works again
  // in its place.
  EXPECT_EQ(Preferences::StartAfresh(), path + "-old");
  EncryptedPrefs::SetString("rec0", "another");
  EXPECT_TRUE(EncryptedPrefs::Save());
  EXPECT_EQ(content(path + "-old"), before);
}

TEST(LangReplace, KeepsAndHandsOnThePlayersTexts) {
  LangReplace texts;
  EXPECT_EQ(texts.GetReplace("1001"), nullptr);
  EXPECT_EQ(texts.Export(), "");
  // The equals sign and the line break are also the separators of the exported lines, so both must
  // survive the way out and back.
  texts.SetReplace("1001", "鸭 = duck\n两行", false);
  // With the last argument true, the $$ inside the braces is dropped, so the stored text holds no
  // such marker.
  texts.SetReplace("1002", "Run {$$evil()} now", true);
  EXPECT_EQ(*texts.GetReplace("1002"), "Run {evil()} now");

  LangReplace next;
  // Nothing was saved explicitly: SetReplace has already written the shared entry that Load reads.
  next.Load();
  EXPECT_EQ(next.Count(), 2);
  LangReplace other;
  other.SetReplace("7", "old", false);
  other.Import(texts.Export());
  // Import replaces what was there, so the old "7" is gone.
  EXPECT_EQ(other.Count(), 2);
  EXPECT_EQ(*other.GetReplace("1001"), "鸭 = duck\n两行");

  // An empty text removes its entry. With the last one gone the stored text is empty, so nothing
  // is left for the next test to load.
  next.SetReplace("1001", "", false);
  next.SetReplace("1002", "", true);
  EXPECT_EQ(EncryptedPrefs::GetString("lang_rep", "x"), "");
}

TEST(LangReplace, RefusesABadCodeAsAWhole) {
  LangReplace texts;
  texts.SetReplace("7", "mine", false);
  // An empty code is accepted and changes nothing, as the count at the end shows.
  texts.Import("");
  LangReplace endless;
  // Import must turn down even a code made by Export when the text in it is this long.
  endless.SetReplace("1", std::string(5000000, ' '), false);
  const std::string noEquals = "eJwztE3kystXSC0sTcwpVijOTM8DADXNBjM=";  // "1=a", then a line without the sign
  // The code has to be checked to its end before the first entry changes; otherwise a late error
  // would leave a mixture of old and new.
  for (auto& code : {std::string("nonsense!"), std::string("QUJD"), noEquals, endless.Export()})
    EXPECT_ANY_THROW(texts.Import(code)) << code;
  EXPECT_EQ(texts.Count(), 1);
  EXPECT_EQ(*texts.GetReplace("7"), "mine");
}

namespace {
// The initial values matter: a field absent from the JSON keeps what it has, so name stays "kept".
// The static field and the method are listed in MEMBERS as well, to show that JSON does not touch
// them.
struct Reply : SerializeJson {
  static inline std::string sid = "108";
  int code = -1;
  bool open = false;
  std::string name = "kept";
  std::vector<Ref<UpdateFileInfo>> files;
  Ref<UpdateFileInfo> first;
  Ref<JsonObject> loose;
  void Reset() { code = -2; }
};
// Adds nothing of its own, so whatever is filled or written must come through the base type.
struct SmallReply : Reply {};
}  // namespace
MEMBERS(Reply, SerializeJson, sid, code, open, name, files, first, loose, Reset)
MEMBERS(SmallReply, Reply)

TEST(Serialization, MapsObjectsAndBack) {
  // Mixes what must be tolerated: a number as text with blanks, an empty object that becomes a
  // default file entry, an unknown nested key, and the names of a static field and a method.
  const char* text = R"({"code":" 5 ","open":true,"files":[{"size":9007199254740993},{}],"first":{"md5":"x"},
                         "loose":{"a":[1]},"sid":"1","Reset":1,"unknown":{"deep":[{"code":6}]}})";
  auto reply = Make<SmallReply>();
  // An empty text leaves an existing object alone, whereas Serialization::Read, which has to make
  // a new one, throws on it below.
  reply->Deserialize("");
  reply->Deserialize(text);
  const Type* type = Type::Of(reply.Get());
  // Filling an existing object and creating one from its type must give the same result.
  for (auto& filled : {reply, As<SmallReply>(Serialization::Read(type, text))})
    EXPECT_EQ(
        filled->Serialize(),
        R"({"code":5,"open":true,"name":"kept","files":[{"relaPath":"","md5":"","size":9007199254740993},{"relaPath":"","md5":"","size":0}],)"
        R"("first":{"relaPath":"","md5":"x","size":0},"loose":{"a":[1]}})");
  EXPECT_EQ(Reply::sid, "108");
  EXPECT_EQ(ReflectionUtility::GetFieldValue(Type::Named("Reply"), "sid").ToStr(), "108");
  // A static field is found on the type that declares it, not through a derived one.
  EXPECT_TRUE(ReflectionUtility::GetFieldValue(Type::Named("SmallReply"), "sid").IsNull());

  // Here the JSON is sound but a value does not fit its field; filling and creating must both
  // report that as a ShapeError.
  for (const char* bad : {R"({"code":"abc"})", R"({"code":[]})", R"({"files":{}})", R"({"first":[1]})",
                          R"({"first":3})", R"({"open":"maybe"})"}) {
    EXPECT_THROW(reply->Deserialize(bad), Serialization::ShapeError) << bad;
    EXPECT_THROW(Serialization::Read(type, bad), Serialization::ShapeError) << bad;
  }
  for (const char* none : {"", "3", "[{}]", R"({"code":1)"})
    for (const Type* wanted : {type, static_cast<const Type*>(nullptr)})
      EXPECT_THROW(Serialization::Read(wanted, none), Serialization::ShapeError) << none;

  auto list = Make<UpdateFileList>();
  list->Deserialize(R"({"label":"a","dict":{"x":{"relaPath":"x","md5":"1","size":2}}})");
  EXPECT_EQ(list->dict.Get("x")->size, 2);
  EXPECT_EQ(list->Serialize(), R"({"label":"a","dict":{"x":{"relaPath":"x","md5":"1","size":2}}})");
  // A list that already has a value is added to, not replaced: 1 and 2 stay, and 3 follows.
  auto numbers =
      Serialization::FromJson(Json::Parse("[3]"), ShapeOf<std::vector<int>>::shape, ToValue(std::vector{1, 2}));
  EXPECT_EQ(FromValue<std::vector<int>>(numbers), (std::vector{1, 2, 3}));
}

TEST(CacheBase, IsOneJsonText) {
  CacheBase<std::string> cache;
  cache.Set("old", "1");
  // Deserialize replaces the contents, so "old" disappears, and the number 2 is turned into the
  // text the cache holds.
  cache.Deserialize(R"({"a":"x","b":2})");
  EXPECT_EQ(cache.Serialize(), R"({"a":"x","b":"2"})");
  cache.Remove("a");
  cache.Remove("none");
  // Items gives access to the cache's own entries, so this write appears in the serialized text.
  cache.Items()["c"] = "y";
  EXPECT_EQ(cache.Serialize(), R"({"b":"2","c":"y"})");
  // The JSON null is accepted and empties the cache.
  cache.Deserialize("null");
  EXPECT_EQ(cache.Items().Size(), 0u);
}
