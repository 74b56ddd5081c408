// Loads things by address: "res://Prefab/UIShop" is built in; anything else is a file or a page of the web.
#pragma once
#include <optional>

#include "Engine/Core/OrderedMap.h"
#include "Engine/Platform/WebRequest.h"
#include "Framework/System/Asset/AssetBundle.h"
#include "Framework/System/Asset/Resources.h"

// One load, under way from the beginning.
class LoadWrapper : public Object {
 public:
  virtual Ref<Waitable> Operation() const = 0;
  virtual float Progress() const = 0;
  virtual bool IsDone() const { return !Operation()->KeepWaiting(); }
  virtual Routine Load();  // ends when it is done
};

// Something built in; it comes in a later frame.
class LoadRes : public LoadWrapper {
 public:
  explicit LoadRes(std::string_view url);
  static Ref<Object> LoadSync(std::string_view url);

  Ref<Waitable> Operation() const override { return request_; }
  float Progress() const override { return IsDone() ? 1 : 0; }
  // None while it loads, and when there is no such thing.
  Ref<Object> Asset() const { return request_->asset; }

 private:
  Ref<ResourceRequest> request_;
};

class LoadWWW : public LoadWrapper {
 public:
  // With a form, even an empty one, it is posted.
  explicit LoadWWW(std::string_view location, std::optional<Form> form = {}, int patience = WebRequest::kPatience);
  explicit LoadWWW(Ref<WebRequest> request) : request_(std::move(request)) {}
  // The game stands still meanwhile: for files of this machine.
  static Ref<WebRequest> LoadSync(std::string_view location, std::optional<Form> form = {});

  Ref<Waitable> Operation() const override { return request_; }
  float Progress() const override { return request_->Progress(); }
  Routine Load() override;

  // Empty after an error, which is one line in the log.
  std::string Text() const;
  const std::string& Bytes() const { return request_->Body(); }
  Ref<AssetBundle> Bundle();

 private:
  Ref<WebRequest> request_;
  Ref<AssetBundle> bundle_;
};

class AssetLoader : public Object {
 public:
  // What is built in, or the request that is done.
  Ref<Object> Load(const std::string& url);
  // Those who ask for the same address at the same time share one loader.
  using LoadCallback = std::function<void(LoadWrapper* loaded)>;
  Routine LoadAsync(std::string url, LoadCallback callback = {});

 private:
  OrderedMap<Ref<LoadWrapper>> loaders_;  // under way
};
