/*
 * Reads which services a build carries and derives its build symbols. Load fills the list of
 * platforms, GetPlatformData picks the entry for a platform and the stored channel, and GetMacros
 * turns such an entry into names.
 */
#include "Framework/System/SDK/SDKData.h"

#include "Engine/Platform/Assets.h"
#include "Framework/Common/Common.h"

MEMBERS(PlatformData, Object, platform, package, payPlatforms, adsPlatforms, statPlatform, channel, marcos, dirs)
MEMBERS(SDKData, Object, platformDatas, channel)
MEMBERS(SDKPluginData, Object, dirs)

namespace {
std::string Upper(std::string text) {
  for (char& c : text) c = static_cast<char>(std::toupper(c));
  return text;
}
// Indexed by the value of the enum, so the order here must follow PayPlatform, and that below
// StatPlatform.
constexpr const char* kPay[] = {"NONE", "UPAY", "MYPAY", "QUICK"};
constexpr const char* kStat[] = {"NONE", "UMENG"};
}  // namespace

Ref<SDKData> SDKData::Load() {
  auto data = Make<SDKData>();
  data->Deserialize(Assets::Read("Resources/SDKData.json").value_or(""));
  return data;
}

Ref<PlatformData> SDKData::GetPlatformData(const std::string& platform) const {
  for (auto& one : platformDatas)
    if (one->platform == platform && one->channel == channel) return one;
  return nullptr;
}

std::string SDKData::GetChannel() { return Common::Channel(); }

std::vector<std::string> SDKData::GetMacros(const PlatformData& data) {
  std::vector<std::string> symbols = data.marcos;
  // The data's own symbols come first, then the derived ones: channel "quick" adds
  // "CHANNEL_QUICK".
  if (!data.channel.empty()) symbols.push_back("CHANNEL_" + Upper(data.channel));
  for (auto pay : data.payPlatforms) symbols.push_back(std::string("PAY_") + kPay[static_cast<size_t>(pay)]);
  for (auto network : data.adsPlatforms) symbols.push_back("ADS_" + Upper(AdsUtil::NameOf(network)));
  // None adds no symbol here, whereas a None among the pay platforms gives "PAY_NONE".
  if (data.statPlatform != StatPlatform::None)
    symbols.push_back(std::string("STAT_") + kStat[static_cast<size_t>(data.statPlatform)]);
  return symbols;
}
