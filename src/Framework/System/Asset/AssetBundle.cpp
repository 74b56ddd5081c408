/*
 * Serves assets out of a zip archive held in memory. The first entry whose name without its
 * extension fits is decoded and kept, so later calls give the same object. After Unload there is
 * no archive, and every name gives none.
 */
#include "Framework/System/Asset/AssetBundle.h"

#include "Framework/System/Asset/Resources.h"

Ref<AssetBundle> AssetBundle::FromBytes(std::string bytes, const std::string& from) {
  return new AssetBundle(ZipArchive::InMemory(std::move(bytes), from));
}

Ref<Object> AssetBundle::LoadAsset(const std::string& name) {
  if (auto* loaded = loaded_.Find(name)) return *loaded;
  if (archive_)
    for (auto& entry : archive_->Entries())
      if (entry.isFile && entry.name.substr(0, entry.name.rfind('.')) == name)
        return loaded_[name] = Resources::FromBytes(entry.name, archive_->Read(entry));
  return nullptr;
}

void AssetBundle::Unload(bool loadedObjects) {
  // Marking comes first, since Clear lets go of the references it needs.
  if (loadedObjects)
    for (auto [name, asset] : loaded_.Each())
      if (asset) asset->MarkDestroyed();
  loaded_.Clear();
  archive_.reset();
}
