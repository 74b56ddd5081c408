// Which services a build of this program carries, for each platform and publishing channel: "SDKData.json" beside
// "App.json". Whoever builds reads it; the running game has no need to.
#pragma once
#include "Framework/Common/Data/Serialization.h"
#include "Framework/System/SDK/Ads.h"

enum class PayPlatform { None, UPay, MyPay, Quick };
enum class StatPlatform { None, Umeng };

struct PlatformData : Object {
  std::string platform, package;  // "linux"; the application's id there
  std::vector<PayPlatform> payPlatforms;
  std::vector<AdsSdk> adsPlatforms;
  StatPlatform statPlatform = StatPlatform::None;
  std::string channel;
  std::vector<std::string> marcos, dirs;  // build symbols of its own, and folders
};

class SDKData : public SerializeJson {
 public:
  static Ref<SDKData> Load();

  Ref<PlatformData> GetPlatformData(const std::string& platform) const;  // that of the channel, or none
  static std::string GetChannel();
  static std::vector<std::string> GetMacros(const PlatformData& data);  // "PAY_QUICK", "ADS_VIVO", …

  std::vector<Ref<PlatformData>> platformDatas;
  std::string channel;
};

// "SDKPluginData.json": the folders of the platform's plug-ins.
class SDKPluginData : public SerializeJson {
 public:
  std::vector<std::string> dirs;
};
