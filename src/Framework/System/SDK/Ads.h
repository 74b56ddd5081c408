// Networks of advertisements. Each is a service of the platform; it loads an interstitial or a video that brings a
// reward, shows it, and says through the plug-in how that went: "ads_event;NETWORK;TYPE;EVENT;NAME OF THE
// EVENT;MESSAGE".
//
// SDKSystem decides what is loaded and shown.
#pragma once
#include <map>

#include "Engine/Core/Members.h"

enum class AdsType { None = -1, Banner, Inter, Video };
enum class AdsEvent { Unknown, Loaded, FailedToLoad, Closed, Clicked, Rewarded, ShowFailed };
// Those before Union have no adapter.
enum class AdsSdk { Union = 7, Gdt, Xiaomi, Oppo, Qh360, Vivo, Huawei };
enum class PlatformKind { None, IOS, Android };

namespace AdsUtil {
std::string NameOf(AdsType type);  // "Video"
std::string NameOf(AdsEvent event);
std::string NameOf(AdsSdk network);
AdsEvent GetEventCode(const std::string& name);
}  // namespace AdsUtil

// What the program is called at a network: one for each publishing channel, or for all.
struct AdsConfig {
  PlatformKind platform = PlatformKind::None;
  AdsSdk sdk{};
  std::string channel, banner, inter, video, appid;
  static AdsConfig Read(const JsonObject& json);
};

class IAdsSDK : public Object {
 public:
  virtual void Init(const AdsConfig& config) = 0;
  virtual AdsSdk GetSdk() const = 0;
  virtual void Show(AdsType type, bool show) = 0;
  virtual bool IsReady(AdsType type) const = 0;
  virtual void OnPause(bool paused) {}
  virtual void Load(AdsType type) = 0;
};

// What all networks have in common. Whatever happens is told as the global event "__ads": type, event, network, name of
// the event, message.
class AdsUnion : public IAdsSDK {
 public:
  explicit AdsUnion(AdsSdk network = AdsSdk::Union) : Sdk(network) {}
  static std::string Service(AdsSdk network);  // "com.lm.sdk.vivo"

  void Init(const AdsConfig& config) override;
  AdsSdk GetSdk() const override { return Sdk; }
  void Show(AdsType type, bool show) override;
  bool IsReady(AdsType type) const override {
    return type == AdsType::Video ? videoReady : type == AdsType::Inter && interReady;
  }
  void Load(AdsType type) override;
  virtual void OnAdsEvent(AdsType type, AdsEvent event, const std::string& name, const std::string& message);

 private:
  void Hear(Args& args);
  bool* Ready(AdsType type);
  void Call(const char* what, AdsType type, const std::vector<std::string>& arguments);

  AdsSdk Sdk;
  std::string interId, videoId;
  bool interReady = false, videoReady = false;
};

struct AdsGdt : AdsUnion {
  AdsGdt() : AdsUnion(AdsSdk::Gdt) {}
};
struct AdsXiaomi : AdsUnion {
  AdsXiaomi() : AdsUnion(AdsSdk::Xiaomi) {}
};
struct AdsOppo : AdsUnion {
  AdsOppo() : AdsUnion(AdsSdk::Oppo) {}
};
struct AdsQh360 : AdsUnion {
  AdsQh360() : AdsUnion(AdsSdk::Qh360) {}
};
struct AdsVivo : AdsUnion {
  AdsVivo() : AdsUnion(AdsSdk::Vivo) {}
};

// Gives a type up that failed twice in a row, until something of it arrives all the same.
class AdsHuawei : public AdsUnion {
 public:
  AdsHuawei() : AdsUnion(AdsSdk::Huawei) {}
  void Load(AdsType type) override;
  void OnAdsEvent(AdsType type, AdsEvent event, const std::string& name, const std::string& message) override;

 private:
  std::map<AdsType, int> loadFails;
};

namespace AdsUtil {
Ref<IAdsSDK> CreateAds(AdsSdk network);  // none, and an error line, for one that this game does not use
}  // namespace AdsUtil
