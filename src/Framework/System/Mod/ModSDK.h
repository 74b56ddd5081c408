// A service through which players share their mods, as the mod system and its windows see it.
#pragma once
#include <functional>
#include <string>
#include <vector>

#include "Engine/Core/Callback.h"

enum class ModPlatform { None, Steam, LMMod };

struct ModConfig {
  ModPlatform platform = ModPlatform::Steam;
  std::string app;
};

// What is sent to the service.
class ModItem : public Object {
 public:
  std::string title, desc;
  std::string content;  // the folder that holds the package
  std::string image;    // a picture's path
  uint64_t id = 0;      // at the service; 0 until it was sent once
};

// One shared mod.
class ModQueryItem : public Object {
 public:
  virtual bool subscribed() const = 0;
  virtual void unsubscribe() = 0;
  virtual void subscribe() = 0;

  std::string title, desc, image;
  std::vector<GameCallback> onChanged;  // its subscription has
};

class ModQueryList : public Object {
 public:
  std::vector<Ref<ModQueryItem>> items;  // of one page
  int total = 0;                         // on all pages
};

class IModSDK : public Object {
 public:
  using Done = std::function<void(int code)>;  // 0 when all went well, -1 when nobody answered
  using Listed = std::function<void(int code, const Ref<ModQueryList>& list)>;

  virtual bool canUpload() const = 0;
  virtual void upload(const Ref<ModItem>& item, Done done) = 0;
  virtual int pageSize() const = 0;
  virtual void sync(Done done) = 0;
  virtual void init(const ModConfig* config) = 0;
  virtual void query(int kind, int page, Listed done) = 0;
  virtual bool manualSync() const = 0;  // waits for the player's button

  ModPlatform type = ModPlatform::None;
};
