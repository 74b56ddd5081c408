/*
 * Loads by address with two kinds of wrapper: one asks Resources for what is built in, the other
 * makes a web request of a file or page. The constructor sets the request up, and Load merely
 * waits for it. AssetLoader picks the kind by the prefix and keeps a table of loads under way,
 * through which callers for the same address find one another.
 */
#include "Framework/System/Asset/AssetLoader.h"

#include <thread>

#include "Engine/Core/Log.h"
#include "Framework/Common/File/FileUtility.h"

namespace {
constexpr std::string_view kBuiltIn = "res://";

std::string PathOf(std::string_view url) {
  return std::string(url.substr(url.starts_with(kBuiltIn) ? kBuiltIn.size() : 0));
}
}  // namespace

Routine LoadWrapper::Load() { co_await Operation(); }

// --- Built in

LoadRes::LoadRes(std::string_view url) : request_(Make<ResourceRequest>(PathOf(url))) {}
Ref<Object> LoadRes::LoadSync(std::string_view url) { return Resources::Load(PathOf(url)); }

// --- Files and the web

LoadWWW::LoadWWW(std::string_view location, std::optional<Form> form, int patience) {
  std::string url = FileUtility::ToUrl(location);
  request_ = form ? WebRequest::Post(url, std::move(*form), patience) : WebRequest::Get(url, patience);
}

Ref<WebRequest> LoadWWW::LoadSync(std::string_view location, std::optional<Form> form) {
  constexpr int kPatience = 5;
  auto request = LoadWWW(location, std::move(form), kPatience).request_;
  while (!request->Done()) std::this_thread::yield();
  if (!request->Error().empty()) Log::Warning("LoadSync error:{0}", {request->Error()});
  return request;
}

Routine LoadWWW::Load() {
  co_await request_;
  if (!request_->Error().empty()) Log::Warning("LoadWWW.Load error:{0}", {request_->Error()});
}

std::string LoadWWW::Text() const { return FileUtility::DecodeText(Bytes()); }

Ref<AssetBundle> LoadWWW::Bundle() {
  // Made at the first call and then kept. An empty body gives none, and bytes that are no archive
  // throw.
  if (!bundle_ && !Bytes().empty()) bundle_ = AssetBundle::FromBytes(Bytes(), request_->Url());
  return bundle_;
}

// --- Either

Ref<Object> AssetLoader::Load(const std::string& url) {
  if (url.starts_with(kBuiltIn)) return LoadRes::LoadSync(url);
  return LoadWWW::LoadSync(url);
}

Routine AssetLoader::LoadAsync(std::string url, LoadCallback callback) {
  struct UnderWay {  // also until the routine is stopped
    OrderedMap<Ref<LoadWrapper>>& loaders;
    std::string url;
    Ref<LoadWrapper> loader;
    ~UnderWay() {
      // The entry may belong to somebody else by now: when two share a loader, the first to end
      // removes it, and a newcomer can enter a fresh one before the second ends.
      if (loaders.Get(url) == loader) loaders.Remove(url);
    }
  } load{loaders_, url, loaders_.Get(url)};
  if (!load.loader) {
    if (url.starts_with(kBuiltIn))
      load.loader = Make<LoadRes>(url);
    else
      load.loader = Make<LoadWWW>(url);
    // Entered before the wait below, or a second caller in the meantime would start a load of its
    // own.
    loaders_[url] = load.loader;
  }
  co_await load.loader->Load();
  if (callback) callback(load.loader.Get());
}
