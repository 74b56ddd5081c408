/*
 * Loads built-in resources, plain files, zipped bundles and whole folders through the asset
 * system, and makes icons through the texture system. The fixture writes what it needs into a test
 * folder, and its Await steps the main loop until a load is over. What LoadAsync loads is fetched
 * afterwards, once for each load, with LoadedObject or LoadedLoader. Several checks rest on
 * identity: the same object means it was kept, another one that it was loaded anew.
 */
#include "Framework/System/Asset/AssetSystem.h"

#include <SDL_image.h>
#include <gmock/gmock.h>

#include <thread>

#include "Engine/Audio/AudioClip.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Scene/MainLoop.h"
#include "Engine/Scene/Scenes.h"
#include "Engine/Scene/Templates.h"
#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/Common/File/ZipUtility.h"
#include "Framework/System/Asset/Resources.h"
#include "Framework/System/Texture/SpriteAtlas.h"
#include "Framework/System/Texture/TextureSystem.h"
#include "tests/TestFolder.h"

namespace {
struct AssetSystemTest : testing::Test {
  AssetSystemTest() { assets = SceneObject::New("App")->Add<AssetSystem>(); }
  ~AssetSystemTest() override { Scenes::Clear(); }

  void Await(const Ref<Waitable>& waitable) {
    for (; waitable->KeepWaiting(); std::this_thread::yield()) MainLoop::Step(0.02);
  }
  void Await(Routine routine) { Await(assets->StartRoutine(std::move(routine))); }
  std::string Write(const std::string& name, const std::string& bytes) {
    FileUtility::EnsureDir(FileUtility::GetDirectoryName(folder / name));
    FileUtility::WriteBytes(folder / name, bytes);
    return folder / name;
  }
  std::string Picture(const std::string& name) {
    // Written empty first so that its folder exists; the picture of 3 by 2 then replaces it.
    std::string file = Write(name, "");
    SDL_Surface* surface = SDL_CreateRGBSurfaceWithFormat(0, 3, 2, 32, SDL_PIXELFORMAT_ARGB8888);
    IMG_SavePNG(surface, file.c_str());
    SDL_FreeSurface(surface);
    return file;
  }
  std::string Bundle(const std::string& name) {
    Picture("in/icons/hat.png");
    Write("in/note.txt", "rain");
    ZipUtility::ZipDirNow(folder / "in", folder / name);
    // From here on the bundle is the one place that holds these files.
    FileUtility::DeleteDir(folder / "in", true);
    return folder / name;
  }

  TestFolder folder;
  Weak<AssetSystem> assets;
};
}  // namespace

TEST_F(AssetSystemTest, KnowsWhatIsBuiltIn) {
  EXPECT_TRUE(As<SceneObject>(assets->Load("res://Sound/AudioSource")));
  EXPECT_TRUE(As<AudioClip>(assets->Load("res://Sound/tap")));
  EXPECT_TRUE(As<SpriteAtlas>(assets->Load("res://Texture/Icon/role")));
  EXPECT_GT(As<TextAsset>(assets->Load("res://Text/tradition"))->text.size(), 100u);
  EXPECT_FALSE(assets->Load("res://Sound/none"));

  auto tap = assets->Load("res://Sound/tap");
  Await(assets->LoadAsync("res://Sound/tap"));
  EXPECT_EQ(assets->LoadedObject(), tap);
  // Until this call both ways of loading give the same clip; after it the address gives a new one.
  assets->UnloadResource("res://Sound/tap");
  Await(assets->LoadAsync("res://Sound/tap"));
  EXPECT_FALSE(assets->LoadedObject() == tap);
  EXPECT_TRUE(As<AudioClip>(assets->Load("res://Sound/tap")));
  // Both asynchronous loads have been fetched, so there is nothing left to hand out.
  EXPECT_THROW(assets->LoadedObject(), std::exception);
  EXPECT_THROW(assets->Load("res://Sound/tap", "x"), std::exception);
}

TEST_F(AssetSystemTest, ReadsFilesAndBundlesByAddress) {
  std::string file = Write("a b.txt", "\xEF\xBB\xBFwater"), bundle = Bundle("all.ab");
  // Three bytes of byte order mark and five of "water"; Text() below leaves the mark out.
  EXPECT_EQ(As<WebRequest>(assets->Load(file))->Body().size(), 8u);
  EXPECT_FALSE(As<WebRequest>(assets->Load(folder / "missing"))->Error().empty());

  // Two at a time share one loader, and the next one reads anew.
  auto second = assets->StartRoutine(assets->LoadAsync(file));
  Await(assets->LoadAsync(file));
  Await(second);
  auto first = assets->LoadedLoader();
  EXPECT_EQ(As<LoadWWW>(first)->Text(), "water");
  // Two loads were started, so two can be fetched, and both give the one loader.
  EXPECT_EQ(assets->LoadedLoader(), first);
  Await(assets->LoadAsync(file));
  EXPECT_FALSE(assets->LoadedLoader() == first);

  // Names inside a bundle go without their ending: icons/hat stands for icons/hat.png.
  EXPECT_EQ(As<Texture>(assets->Load({bundle, "icons/hat"}))->Width(), 3);
  FileUtility::DeleteFile(bundle);  // kept
  Await(assets->LoadAsync({bundle, "note"}));
  auto note = assets->LoadedObject();
  EXPECT_EQ(note->ToText(), "rain");
  EXPECT_FALSE(assets->Load(bundle, "other"));
  EXPECT_TRUE(As<AssetBundle>(assets->Load(bundle, "")));
  assets->UnloadAllAssets();
  // Unloading destroys the object although note still refers to it. The bundle's file was deleted
  // above, so it cannot be read again either.
  EXPECT_FALSE(note);
  EXPECT_FALSE(assets->Load(bundle, "note"));
}

TEST_F(AssetSystemTest, LoadsWholeFoldersByEnding) {
  // The ending decides the type whatever its case: .PNG gives a Texture and .ab a bundle, while
  // the others come as their bytes.
  std::string text = Write("mod/a.JSON", "{}"), sub = Write("mod/sub/x.dat", std::string("\0\1", 2)),
              picture = Picture("mod/p.PNG"), bundle = Bundle("mod/b.ab");
  for (int i = 0; i < 100; ++i) Write("mod/many/" + std::to_string(i) + ".js", std::to_string(i));
  auto all = AssetSystem::loadAssetDir(folder / "mod");
  Await(all);
  auto files = all->result.To<JsonObject>();
  ASSERT_TRUE(files) << all->result.ToStr();
  // Four files outside many and 100 in it.
  EXPECT_EQ(files->Size(), 104u);
  EXPECT_EQ(files->Text(text), "{}");
  EXPECT_EQ(files->Text(sub), std::string("\0\1", 2));
  EXPECT_TRUE(files->Get(picture).To<Texture>());
  EXPECT_TRUE(files->Get(bundle).To<AssetBundle>());
  EXPECT_EQ(files->Text(folder / "mod/many/42.js"), "42");

  std::string damaged = Write("mod/many/c.png", "no picture");
  auto failed = AssetSystem::loadAssetDir(folder / "mod");
  Await(failed);
  EXPECT_FALSE(failed->IsSucceeded());
  // One damaged picture fails the whole folder, and the text starts with its address.
  EXPECT_THAT(failed->result.ToStr(), testing::StartsWith("file:///" + damaged + "\n"));

  // With a target the bytes are copied there and the result stays empty. The target's .png does
  // not make a picture of them.
  auto saved = AssetSystem::loadAsset(text, folder / "to/copy.png"), none = AssetSystem::loadAssets({});
  Await(saved);
  Await(none);
  EXPECT_TRUE(saved->IsSucceeded() && saved->result.ToStr().empty());
  EXPECT_EQ(saved->Progress(), 1);
  EXPECT_EQ(FileUtility::ReadBytes(folder / "to/copy.png"), "{}");
  EXPECT_EQ(none->result.To<JsonObject>()->Size(), 0u);
}

TEST(FileUtility, LoadsBytesWithoutStandingStill) {
  TestFolder folder;
  FileUtility::WriteBytes(folder / "note", std::string("a\0b", 3));
  std::string bytes;
  App* app = App::Launch();
  // bytes is filled from within the routine, so the loop below has to see it end before the
  // comparison.
  auto loading = app->StartRoutine(FileUtility::LoadBytes(folder / "note", [&](const std::string& b) { bytes = b; }));
  while (loading->Running()) MainLoop::Step(0.02);
  EXPECT_EQ(bytes, std::string("a\0b", 3));
  Scenes::Clear();
}

TEST(TextureSystem, MakesIconsFromTheirNumbers) {
  App::Launch();
  auto* textures = TextureSystem::instance.Get();
  auto tao = textures->getSprite("Icon/role/1");
  EXPECT_EQ(As<SealSprite>(tao)->Character(), "陶");
  EXPECT_EQ(textures->getSprite("Icon/role/1"), tao);
  // Unknown numbers, unknown folders and incomplete addresses give no sprite, and no exception.
  for (std::string missing : {"Icon/role/99999", "Icon/role/", "Icon/none/1", "role", "/1", ""})
    EXPECT_FALSE(textures->getSprite(missing)) << missing;

  auto page = Templates::Parse(R"({"Image": {"sprite": "Icon/role/1"}})", "page");
  // The template names the sprite by the same address and gets the one already made.
  EXPECT_EQ(page->Get<Image>()->GetSprite(), tao);

  auto own = As<SealSprite>(TextureSystem::WithName(tao, "柳三"));
  // The first character of the given name is shown, in the colour of the sprite passed in.
  EXPECT_EQ(own->Character(), "柳");
  EXPECT_EQ(own->GetColor(), As<SealSprite>(tao)->GetColor());
  Scenes::Clear();
}
