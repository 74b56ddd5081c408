/*
 * Writes tables into a folder of its own, lets ConfigSystem load them through Assets and checks
 * what it answers. The files must be in place before Load, which starts the Prepare routine and
 * steps the main loop once to finish it. Covered are lookups by row and table, loading on demand,
 * reports of damaged tables, packed files, and tables written as lists.
 */
#include "Framework/System/Config/ConfigSystem.h"

#include <gtest/gtest.h>

#include "Engine/Platform/Assets.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Framework/Common/Crypto/CryptoUtility.h"
#include "Framework/Common/File/FileUtility.h"
#include "tests/Expected.h"
#include "tests/TestFolder.h"

namespace {
struct ConfigSystemTest : testing::Test {
  TestFolder folder;
  Ref<ConfigSystem> config;

  ConfigSystemTest() {
    FileUtility::EnsureDir(folder / "Config");
    Assets::SetFolders({folder.path});
  }
  // The body runs before the members are destroyed, so the scene with its ConfigSystem is cleared
  // while the folder still exists.
  ~ConfigSystemTest() override { Scenes::Clear(); }
  void File(const std::string& name, std::string_view text) {
    FileUtility::WriteBytes(folder / "Config/" + name, text);
  }
  void Load(bool encoded = false) {
    auto object = SceneObject::New("App");
    config = object->Add<ConfigSystem>();
    // Set before Prepare starts, since the index itself is read in the packed form too.
    config->encoded = encoded;
    config->StartRoutine(config->Prepare());
    MainLoop::Step(0.02);
  }
};
}  // namespace

TEST_F(ConfigSystemTest, AnswersWithRowsAndWholeTables) {
  File("__index.json", R"(["role"])");
  // A leading # marks a value kept in scrambled form. Text asks for the plain name and unscrambles
  // it: "zqk x" reads as "105 3", while "!" has no counterpart and stays as it is.
  File("role.json", R"({"1001":{"hp":5},"-2":{"#gold":"zqk x","#odd":"!"}})");
  // Not named in the index, so it is not loaded with the others and serves as the late table
  // below.
  File("later.json", R"({"1":{}})");
  Load();
  EXPECT_TRUE(config->Prepared());
  EXPECT_EQ(config->GetJson("role", 1001), config->GetJson("role", "1001"));
  EXPECT_EQ(config->GetJson("role")->Size(), 2u);
  auto row = config->GetJson("role", -2);
  EXPECT_EQ(row->Text("gold"), "105 3");
  EXPECT_EQ(row->Text("odd"), "!");
  // Has looks for the literal name, and the row holds "#gold"; only Text bridges the two.
  EXPECT_FALSE(row->Has("gold"));
  EXPECT_EQ(config->EncryptStringMem("105 3"), "zqk x");

  // Text keys are matched exactly, blank included. FindJson answers null for a missing row or
  // table, while GetJson logs an error as well.
  EXPECT_FALSE(config->FindJson("role", " 1001"));
  EXPECT_FALSE(config->FindJson("none", "1"));
  Expected::Error("json data not found: role[ 1001]");
  Expected::Error("json table not found: none");
  EXPECT_FALSE(config->GetJson("role", " 1001"));
  EXPECT_FALSE(config->GetJson("none", "1"));
  EXPECT_TRUE(Expected::Seen("role[ 1001]") && Expected::Seen("found: none"));

  int rows = -1;
  GameCallback count(nullptr, [&](Args& args) { rows = static_cast<int>(args[0].To<JsonObject>()->Size()); });
  // A loaded table reaches the callback before the call returns. One that must still be read
  // arrives during the next step, which is why rows stays 2 until then.
  config->GetJson("role", count);
  EXPECT_EQ(rows, 2);
  config->GetJson("later", count);
  EXPECT_EQ(rows, 2);
  MainLoop::Step(0.02);
  EXPECT_EQ(rows, 1);
}

TEST_F(ConfigSystemTest, LoadsTheRestWhenATableIsDamaged) {
  File("__index.json", R"(["cut","gone","list","en_plain","good"])");
  File("cut.json", "{\n\"1\": {\n");
  // This file and the next hold well-formed JSON and still count as damaged tables.
  File("list.json", "[]");
  File("en_plain.json", "{}");
  File("good.json", R"({"1":{"a":1}})");
  for (const char* line :
       {"Config/cut.json, line 3: ", "Config/gone.json: ", "Config/list.json: ", "Config/en_plain.json: "})
    Expected::Error(line);
  Load();
  EXPECT_TRUE(config->Prepared());
  // The names come in the order of the index, and a damaged table does not keep a later one from
  // loading.
  EXPECT_EQ(config->DamagedTables(), (std::vector<std::string>{"cut", "gone", "list", "en_plain"}));
  EXPECT_TRUE(config->GetJson("good", 1));
  EXPECT_FALSE(config->GetJson("cut", 1));  // said once, when it was loaded
  // A damaged table asked for as a whole gives an empty object rather than null.
  EXPECT_EQ(config->GetJson("gone")->Size(), 0u);
}

TEST_F(ConfigSystemTest, NeedsAnIndex) {
  Expected::Error("Config/__index.json: ");
  Load();
  // Damaged tables alone leave the system prepared, but without its index it is not.
  EXPECT_FALSE(config->Prepared());
  EXPECT_EQ(config->DamagedTables(), std::vector<std::string>{"__index"});
}

TEST_F(ConfigSystemTest, ReadsPackedTables) {
  auto pack = [](const char* text) { return CryptoUtility::CreateCrypt("aes-256-cbc", "morvekint")->Encrypt(text); };
  File("__index.json", pack(R"(["role","en_map"])"));
  File("role.json", pack(R"({"1":{}})"));
  // Packed once like the others: in this mode the en_ name calls for no second layer.
  File("en_map.json", pack(R"({"1":{},"2":{}})"));
  Load(true);
  EXPECT_EQ(config->GetJson("role")->Size(), 1u);
  EXPECT_EQ(config->GetJson("en_map")->Size(), 2u);
  EXPECT_EQ(config->DecryptFile(config->Encrypt("两水")), "两水");
}

TEST_F(ConfigSystemTest, ReadsTablesWrittenAsLists) {
  // The first row names the columns, and the first cell of a row becomes its key, as text. Row [7]
  // is replaced by the later "7", which keeps the earlier place; the 2 in the "x" row has no
  // column and is dropped.
  EXPECT_EQ(ConfigSystem::parseJson(R"([["id","a"],[7],["x",1,2],["7","last"]])")->ToText(),
            R"({"7":{"id":"7","a":"last"},"x":{"id":"x","a":1}})");
  EXPECT_EQ(ConfigSystem::parseJson(R"([["a"],["k"]])")->ToText(), R"({"k":{"a":"k"}})");
  EXPECT_EQ(ConfigSystem::parseJson("[]")->Size(), 0u);
  EXPECT_EQ(ConfigSystem::parseJson(R"({"1":{}})")->Size(), 1u);
  EXPECT_FALSE(ConfigSystem::parseJson("3"));
  // Rows count from 0 with the header as row 0. One bad row refuses the whole table.
  Expected::Error("mod.json, row 1: not a list of cells");
  EXPECT_FALSE(ConfigSystem::parseJson(R"([["a"],5])", "mod.json"));
}
