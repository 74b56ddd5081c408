// Turns an address into what lies there, and keeps what is built in.
//
//   App::Asset()->Load("res://Prefab/UIShop")            a template, a sound, a sheet of sprites ...
//   co_await AssetSystem::loadAsset(url, file)           a page of the web into a file
//   auto files = AssetSystem::loadAssetDir(folder)       all files of a mod, each as what its ending says
#pragma once
#include <deque>

#include "Framework/Common/AsyncHandle.h"
#include "Framework/Common/File/FileUtility.h"
#include "Framework/System/Asset/AssetLoader.h"
#include "Framework/System/Base/SystemBase.h"
#include "Framework/System/Config/FileCache.h"

enum class AssetType { None, Byte, Text, Texture, AssetBundle, AudioClip, File };

class AssetSystem : public SystemBase {
 public:
  Routine Prepare() override;

  // A file or page as what its ending says: text, picture, sound, bundle, else its bytes. With a path it is saved there
  // and the result is empty.
  static Ref<AsyncHandle> loadAsset(const std::string& url, const std::string& savePath = "");
  // A JSON object with a member for each, named as it was asked for. The first that fails fails all.
  static Ref<AsyncHandle> loadAssets(std::vector<std::string> urls);
  static Ref<AsyncHandle> loadAssetDir(const std::string& folder);  // with its subfolders
  static AssetType getAssetType(const std::string& url);
  static std::string PathToUrl(const std::string& path);

  // Something built in, kept from then on, also that it is missing. Of a file or page the request, which has its text
  // and is not kept; with the name of an asset the address is that of a bundle, which is kept, and an empty name means
  // the bundle itself.
  using AssetName = std::optional<std::string>;
  Ref<Object> Load(const std::string& url, const AssetName& assetName = {});
  Ref<Object> Load(const FileUtility::AssetAddress& address);
  // The same for a routine, which takes one of both results as soon as it goes on: the asset, or the loader with the
  // bytes of a file (none when the asset was there already).
  Routine LoadAsync(std::string url, AssetName assetName = {});
  Routine LoadAsync(FileUtility::AssetAddress address);
  Ref<Object> LoadedObject();
  Ref<LoadWrapper> LoadedLoader();

  // What is let go lives on with those who use it, except what came out of a bundle when that is asked for.
  void UnloadResource(Object* asset);
  void UnloadResource(const std::string& url) { assets_.Remove(url); }
  void UnloadAssetBundle(AssetBundle* bundle, bool loadedObjects) { bundle->Unload(loadedObjects); }
  void UnloadAssetBundle(const std::string& url, bool loadedObjects);
  void UnloadAllAssets();
  // Gives the machine back what nobody uses any more. Cheap enough for every round.
  void ClearUnused();

  ::FileCache& FileCache() { return *fileCache_; }

 protected:
  void OnDestroyed() override;

 private:
  static Ref<Object> Named(Object* bundle, const AssetName& assetName);

  double cleared_ = 0;
  Ref<AssetLoader> loader_ = Make<AssetLoader>();
  OrderedMap<Ref<Object>> assets_;
  std::deque<Ref<Object>> loadedObjects_;  // both have an entry for each load that is done
  std::deque<Ref<LoadWrapper>> loadedLoaders_;
  Ref<::FileCache> fileCache_ = Make<::FileCache>();
};
