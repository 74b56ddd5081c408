// Several assets in one file, a zip archive: "Icon/hat.png" is the asset "Icon/hat".
#pragma once
#include <optional>

#include "Engine/Core/OrderedMap.h"
#include "Framework/Common/File/ZipArchive.h"

class AssetBundle : public Object {
 public:
  static Ref<AssetBundle> FromBytes(std::string bytes, const std::string& from);  // throws when they are none

  // The same one each time; none when there is no such asset.
  Ref<Object> LoadAsset(const std::string& name);
  // Lets everything go. What it has loaded stays with those who use it, or reads as none from now on.
  void Unload(bool loadedObjects);

 private:
  explicit AssetBundle(ZipArchive archive) : archive_(std::move(archive)) {}

  std::optional<ZipArchive> archive_;
  OrderedMap<Ref<Object>> loaded_;
};
