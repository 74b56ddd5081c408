// The base of systems that hand out one kind of asset by a short name: sounds, sprites, windows.
#pragma once
#include "Framework/App/App.h"
#include "Framework/System/Asset/AssetSystem.h"

template <class T>
class AssetBasedSystem : public SystemBase {
 public:
  void AddPrefab(std::string_view name, Ref<T> asset) { prefabs_[name] = std::move(asset); }

  // What was added under the name, or is found now; none when there is no such thing.
  virtual Ref<T> GetPrefab(const std::string& name) {
    auto* known = prefabs_.Find(name);
    return known ? *known : LoadPrefab(name);
  }
  Ref<T> GetPrefabLoaded(std::string_view name) const { return prefabs_.Get(name); }
  Ref<T> LoadPrefab(const std::string& name) { return As<T>(App::Asset()->Load(GetPrefabUrl(name))); }
  virtual FileUtility::AssetAddress GetPrefabUrl(const std::string& name) const {
    return FileUtility::SplitAssetUrl(name, prefabDir);
  }

  // The same for routines. Each leaves its result in `asyncObject`, to be read as soon as the wait is over.
  Routine GetPrefabAsync(std::string name) {
    asyncObject = GetPrefab(name);
    if (asyncObject) co_return;
    co_await LoadPrefabAsync(name);
    Ref<T> asset = As<T>(asyncObject);
    if (asyncObject && !asset) throw std::runtime_error(name + " is something else");
    AddPrefab(name, asset);
    OnPrefabLoaded(asset);
  }
  virtual Routine LoadPrefabAsync(std::string name) {
    co_await App::Asset()->LoadAsync(GetPrefabUrl(name));
    asyncObject = App::Asset()->LoadedObject();
  }
  Ref<Object> asyncObject;

  // Loads at once, or with the preparation when that is still to come.
  void PreloadPrefab(const std::string& name) { StartRoutine(PreloadPrefabAsync(name), "PreloadPrefab"); }
  Routine PreloadPrefabAsync(std::string name) {
    if (Prepared())
      co_await GetPrefabAsync(name);
    else
      preloadNames_.push_back(name);
  }
  // What waits to be loaded, also what is added meanwhile; for the preparation.
  Routine PreloadAll() {
    for (size_t i = 0; i < preloadNames_.size(); ++i) co_await GetPrefabAsync(preloadNames_[i]);
    preloadNames_.clear();
  }

  // Set in the template "App".
  std::string prefabDir = "res://";  // a folder ends in "/"; anything else is the address of a bundle
  std::vector<std::string> prefabInitPreload;

 protected:
  virtual void OnPrefabLoaded(Ref<T> asset) {}

 private:
  OrderedMap<Ref<T>> prefabs_;
  std::vector<std::string> preloadNames_;
};
