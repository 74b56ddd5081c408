/*
 * Loads assets in two ways. loadAsset and its plural forms fetch files and pages anew at each call
 * and answer with a handle, which ends with the decoded value or an error. Load and LoadAsync go
 * by address through the loader and keep built-in assets and bundles in assets_ until they are
 * unloaded. LoadAsync leaves its results in two queues that run in step; LoadedObject and
 * LoadedLoader each take one entry from both, so call just one of them for each finished load.
 */
#include "Framework/System/Asset/AssetSystem.h"

#include <malloc.h>

#include "Engine/Audio/AudioClip.h"
#include "Engine/Core/Clock.h"
#include "Engine/Graphics/Texture.h"
#include "Engine/Scene/MainLoop.h"

MEMBERS(AssetSystem, SystemBase)

Routine AssetSystem::Prepare() {
  fileCache_->CacheDir = FileUtility::TempDir() + "Cache/";
  co_await fileCache_->Load();
  MainLoop::onLowMemory = [this] { ClearUnused(); };
  co_await SystemBase::Prepare();
}

void AssetSystem::OnDestroyed() {
  SystemBase::OnDestroyed();
  // The callback set in Prepare holds a plain this, which must not outlive the system.
  MainLoop::onLowMemory = nullptr;
}

// --- Files and pages

namespace {
Value Decode(AssetType type, const std::string& url, const std::string& body) {
  Ref<Object> made;
  switch (type) {
    case AssetType::Byte: return body;
    case AssetType::Text: return FileUtility::DecodeText(body);
    case AssetType::Texture: made = Texture::FromBytes(body); break;
    case AssetType::AudioClip: made = AudioClip::FromBytes(body); break;
    case AssetType::AssetBundle: return AssetBundle::FromBytes(body, url);
    // AssetType::File ends here, as its request was given the path to save to. The empty value
    // still counts as success in Request.
    default: return {};
  }
  // Request catches this and fails the handle with the text.
  if (!made) throw std::runtime_error("damaged, or no such thing");
  return made;
}

Routine Request(Ref<CountAsyncHandle> handle, std::string url, AssetType type) {
  auto request = type == AssetType::File ? WebRequest::Download(url, handle->userData.ToStr()) : WebRequest::Get(url);
  struct Cancel {  // when the handle is stopped
    Ref<WebRequest> request;
    // Runs at the ordinary end as well, when the request is already done.
    ~Cancel() { request->Cancel(); }
  } cancel{request};
  handle->progressFunc = [request] { return request->Progress(); };
  co_await request;
  // The function holds the request, so the handle would otherwise keep it, body and all, for as
  // long as it lives itself.
  handle->progressFunc = nullptr;
  std::string error = request->Error();
  // Optional, because an empty Value can be a good result and has to differ from having none.
  std::optional<Value> made;
  try {
    if (error.empty()) made = Decode(type, url, request->Body());
  } catch (const std::exception& e) {
    error = e.what();
  }
  if (made)
    handle->Succeed(*made);
  else
    handle->Fail(url + "\n" + error);
}

// Several are under way at a time: each takes some frames, and a mod has hundreds of files.
Routine RequestAll(Ref<StepAsyncHandle> handle, std::vector<std::string> urls) {
  constexpr size_t kAhead = 32;
  handle->total = static_cast<int64_t>(urls.size());
  auto results = Make<JsonObject>();
  std::deque<Ref<AsyncHandle>> underWay;
  for (size_t i = 0, started = 0; i < urls.size(); ++i) {
    // Keeps a window of 32 filled: the first 32 start at once, and each one finished lets another
    // start. Of 40 addresses the last is under way when i reaches 8.
    for (; started < std::min(urls.size(), i + kAhead); ++started)
      underWay.push_back(AssetSystem::loadAsset(urls[started]));
    handle->child = underWay.front();
    underWay.pop_front();
    // Waiting goes in the order of the list, so a later one may have ended while an earlier one
    // was awaited.
    if (!handle->child->done) co_await handle->child;
    if (!handle->child->IsSucceeded()) {
      // The first failure ends the whole: what is still under way is stopped, and the results so
      // far are not handed out.
      for (auto& other : underWay) other->Stop();
      handle->Fail(handle->child->result);
      co_return;
    }
    results->Set(urls[i], handle->child->result);
    handle->NextStep();
  }
  // An empty list gets here without waiting and succeeds with an empty object.
  handle->Succeed(results);
}
}  // namespace

AssetType AssetSystem::getAssetType(const std::string& url) {
  static const std::map<std::string, AssetType> types{{".txt", AssetType::Text},       {".json", AssetType::Text},
                                                      {".xml", AssetType::Text},       {".js", AssetType::Text},
                                                      {".png", AssetType::Texture},    {".jpg", AssetType::Texture},
                                                      {".ab", AssetType::AssetBundle}, {".mp3", AssetType::AudioClip},
                                                      {".wav", AssetType::AudioClip},  {".ogg", AssetType::AudioClip}};
  std::string name = FileUtility::GetFileName(url);
  // Without a dot rfind gives npos, which min turns into the length; the ending is then empty and
  // the type Byte. "Hat.PNG" is looked up as ".png".
  auto found = types.find(Lower(name.substr(std::min(name.rfind('.'), name.size()))));
  return found == types.end() ? AssetType::Byte : found->second;
}

std::string AssetSystem::PathToUrl(const std::string& path) {
  return FileUtility::IsUrl(path) ? path : "file://" + path;
}

Ref<AsyncHandle> AssetSystem::loadAsset(const std::string& url, const std::string& savePath) {
  auto handle = Make<CountAsyncHandle>();
  // Before the routine starts, since Request reads the path from here.
  handle->userData = savePath;
  handle->StartRoutine(Request(handle, FileUtility::IsUrl(url) ? url : FileUtility::ToFileUrl(url),
                               savePath.empty() ? getAssetType(url) : AssetType::File));
  return handle;
}

Ref<AsyncHandle> AssetSystem::loadAssets(std::vector<std::string> urls) {
  auto handle = Make<StepAsyncHandle>();
  handle->StartRoutine(RequestAll(handle, std::move(urls)));
  return handle;
}

Ref<AsyncHandle> AssetSystem::loadAssetDir(const std::string& folder) {
  return loadAssets(FileUtility::GetFiles(folder, true));
}

// --- By address

Ref<Object> AssetSystem::Named(Object* item, const AssetName& assetName) {
  // No name, or an empty one, means the item itself. A name asks for something inside a bundle and
  // throws when the item is of another kind.
  if (!item || !assetName || assetName->empty()) return item;
  auto* bundle = dynamic_cast<AssetBundle*>(item);
  if (!bundle) throw std::runtime_error("no bundle that could hold " + *assetName);
  return bundle->LoadAsset(*assetName);
}

Ref<Object> AssetSystem::Load(const std::string& url, const AssetName& assetName) {
  // A kept null counts as found too: a built-in asset that wasn't there is not looked for again
  // until its entry is removed.
  if (auto* kept = assets_.Find(url)) return Named(kept->Get(), assetName);
  Ref<Object> loaded = loader_->Load(url);
  if (auto request = As<WebRequest>(loaded)) {
    // No name at all gives the bare request, which isn't kept, so the next call loads again. An
    // empty name is different: it asks for the bundle as a whole.
    if (!assetName) return request;
    loaded = LoadWWW(request).Bundle();
    if (!loaded) return nullptr;  // the next call tries again
  }
  assets_[url] = loaded;
  return Named(loaded.Get(), assetName);
}

Routine AssetSystem::LoadAsync(std::string url, AssetName assetName) {
  Ref<Object> object;
  Ref<LoadWrapper> loader;
  if (auto* kept = assets_.Find(url)) {
    object = Named(kept->Get(), assetName);
  } else {
    // The callback may write to the local loader, because this routine waits, with its locals
    // alive, until the inner one has ended.
    co_await loader_->LoadAsync(url, [&](LoadWrapper* done) { loader = done; });
    if (auto built = As<LoadRes>(loader))
      object = assets_[url] = built->Asset();
    else if (auto file = As<LoadWWW>(loader); assetName && (object = file->Bundle()))
      object = Named((assets_[url] = object).Get(), assetName);
  }
  // Both are pushed even when null, or the queues would get out of step: a kept asset has no
  // loader, and a file asked for without a name has no object. Entries stand in the order in which
  // loads end, not in which they were begun.
  loadedObjects_.push_back(object);
  loadedLoaders_.push_back(loader);
}

namespace {
AssetSystem::AssetName NameIn(const FileUtility::AssetAddress& address) {
  // An address without a name must give no name instead of an empty one, which Load would take as
  // a wish for a bundle.
  return address.name.empty() ? AssetSystem::AssetName() : address.name;
}
}  // namespace

Ref<Object> AssetSystem::Load(const FileUtility::AssetAddress& address) {
  return Load(address.location, NameIn(address));
}
Routine AssetSystem::LoadAsync(FileUtility::AssetAddress address) {
  return LoadAsync(address.location, NameIn(address));
}

Ref<Object> AssetSystem::LoadedObject() {
  if (loadedObjects_.empty()) throw std::logic_error("nothing was loaded");
  Ref<Object> object = loadedObjects_.front();
  loadedObjects_.pop_front();
  loadedLoaders_.pop_front();
  return object;
}

Ref<LoadWrapper> AssetSystem::LoadedLoader() {
  if (loadedLoaders_.empty()) throw std::logic_error("nothing was loaded");
  Ref<LoadWrapper> loader = loadedLoaders_.front();
  // Called for what it removes, the front of both queues; the loader therefore has to be read
  // before.
  LoadedObject();
  return loader;
}

// --- Letting go

void AssetSystem::UnloadResource(Object* asset) {
  for (auto [url, kept] : assets_.Each())
    if (kept == asset) assets_.Remove(url);
}

void AssetSystem::UnloadAssetBundle(const std::string& url, bool loadedObjects) {
  // What is kept under the address need not be a bundle; anything else is just let go below.
  if (auto bundle = As<AssetBundle>(assets_.Get(url))) bundle->Unload(loadedObjects);
  assets_.Remove(url);
}

void AssetSystem::UnloadAllAssets() {
  // Objects that came out of bundles are marked destroyed as well, even those still in use.
  for (auto [url, kept] : assets_.Each()) UnloadAssetBundle(url.Str(), true);
}

// Whatever nobody holds is freed at the end of its frame anyway. Handing the gaps back takes some milliseconds, too
// much for every round of somebody in a hurry.
void AssetSystem::ClearUnused() {
  constexpr double kPause = 60;
  // After a round at second 100, calls before second 160 do nothing.
  if (Clock::Unscaled() < cleared_ + kPause) return;
  cleared_ = Clock::Unscaled();
  malloc_trim(0);
}
