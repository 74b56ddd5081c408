// The client of the makers' service for sharing mods. It logs in with the player's account when it has to, and its
// token lives in memory only.
#pragma once
#include "Engine/Platform/WebRequest.h"
#include "Framework/System/Mod/ModSDK.h"

class ModLMMod : public IModSDK {
 public:
  using Account = std::function<void(const std::string& rid, const std::string& pwd)>;
  // Hands over the account to log in with, as soon as there is one.
  static inline std::function<void(Account)> loginProvider;

  // Without an address there is no service.
  static void setBaseUrl(const std::string& url);
  static const std::string& BaseUrl() { return baseUrl; }
  // Whether an address of a package or picture may be followed: over https, or to the service itself.
  static bool IsTrusted(const std::string& url);

  bool canUpload() const override { return false; }
  int pageSize() const override { return 10; }
  bool manualSync() const override { return true; }
  void init(const ModConfig* config) override;
  void query(int kind, int page, Listed done) override;
  void sync(Done done) override;
  void upload(const Ref<ModItem>& item, Done done) override;

  class QueryItem : public ModQueryItem {
   public:
    bool subscribed() const override { return subs == 1; }
    void subscribe() override { owner->subscribe(this, 1, nullptr); }
    void unsubscribe() override { owner->subscribe(this, 0, nullptr); }
    void setSubs(int value);

    uint64_t id = 0;
    int subs = 0;
    Ref<ModLMMod> owner;
  };
  void subscribe(const Ref<QueryItem>& item, int subs, Done done);

  // What lies at the service already is sent by its address.
  class LMModItem : public ModItem {
   public:
    std::string modUrl, imageUrl;
  };

 private:
  using Replied = std::function<void(int code, JsonObject& reply)>;
  void ensureLogin(std::function<void()> then);
  void Ask(const char* path, Form form, Replied done);
  Form BaseForm() const;

  static inline std::string baseUrl;
  std::string appId, rid, token;
};
