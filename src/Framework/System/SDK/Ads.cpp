/*
 * Drives the advertisement services of the platform through static plug-in calls and listens for
 * their reports. Load() asks for an advertisement, a report of success marks its type as ready,
 * and Show() uses that mark up. Each report is also passed on as the global event "__ads". Init()
 * has to come before Load(), as it brings the ids and starts the listening.
 */
#include "Framework/System/SDK/Ads.h"

#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/PluginSystem.h"
#include "Framework/System/SDK/SDKSystem.h"

namespace {
template <class E>
struct Named {
  E value;
  const char* name;
};
constexpr Named<AdsType> kTypes[] = {
    {AdsType::None, "None"}, {AdsType::Banner, "Banner"}, {AdsType::Inter, "Inter"}, {AdsType::Video, "Video"}};
constexpr Named<AdsEvent> kEvents[] = {{AdsEvent::Unknown, "Unknown"},           {AdsEvent::Loaded, "Loaded"},
                                       {AdsEvent::FailedToLoad, "FailedToLoad"}, {AdsEvent::Closed, "Closed"},
                                       {AdsEvent::Clicked, "Clicked"},           {AdsEvent::Rewarded, "Rewarded"},
                                       {AdsEvent::ShowFailed, "ShowFailed"}};
constexpr Named<AdsSdk> kNetworks[] = {{AdsSdk::Union, "Union"},  {AdsSdk::Gdt, "Gdt"},     {AdsSdk::Xiaomi, "Xiaomi"},
                                       {AdsSdk::Oppo, "Oppo"},    {AdsSdk::Qh360, "Qh360"}, {AdsSdk::Vivo, "Vivo"},
                                       {AdsSdk::Huawei, "Huawei"}};

template <class E>
std::string Find(std::span<const Named<E>> names, E value) {
  for (auto& one : names)
    if (one.value == value) return one.name;
  // A value without a name comes out as its number, so that log lines still tell what arrived.
  return std::to_string(static_cast<int>(value));
}

std::string Lower(std::string name) {
  for (char& c : name) c = static_cast<char>(std::tolower(c));
  return name;
}
}  // namespace

std::string AdsUtil::NameOf(AdsType type) { return Find<AdsType>(kTypes, type); }
std::string AdsUtil::NameOf(AdsEvent event) { return Find<AdsEvent>(kEvents, event); }
std::string AdsUtil::NameOf(AdsSdk network) { return Find<AdsSdk>(kNetworks, network); }

AdsEvent AdsUtil::GetEventCode(const std::string& name) {
  // Names must match exactly, capitals included; "ShowFailed" gives Unknown, like a name not in
  // the table.
  for (auto& one : kEvents)
    if (name == one.name && one.value != AdsEvent::ShowFailed) return one.value;
  return AdsEvent::Unknown;
}

Ref<IAdsSDK> AdsUtil::CreateAds(AdsSdk network) {
  if (network == AdsSdk::Vivo) return Make<AdsVivo>();
  Log::Error("ads [{0}] not supported!", {NameOf(network)});
  return nullptr;
}

AdsConfig AdsConfig::Read(const JsonObject& json) {
  // The numbers are taken over as they stand, without a check that the enums know them.
  return {static_cast<PlatformKind>(json.Int("platform")),
          static_cast<AdsSdk>(json.Int("sdk")),
          json.Text("channel"),
          json.Text("banner"),
          json.Text("inter"),
          json.Text("video"),
          json.Text("appid")};
}

// --- A network

std::string AdsUnion::Service(AdsSdk network) { return "com.lm.sdk." + Lower(AdsUtil::NameOf(network)); }

void AdsUnion::Init(const AdsConfig& config) {
  interId = config.inter;
  videoId = config.video;
  App::SDK()->OnEvent("ads_event", {this, &AdsUnion::Hear});
}

bool* AdsUnion::Ready(AdsType type) {
  // Only videos and interstitials have a mark. For a banner or None this is null, and Load() and
  // Show() then do nothing.
  return type == AdsType::Video ? &videoReady : type == AdsType::Inter ? &interReady : nullptr;
}

// "vivoLoadVideo"
void AdsUnion::Call(const char* what, AdsType type, const std::vector<std::string>& arguments) {
  App::Plugin()->ClassCallStatic(Service(Sdk), Lower(AdsUtil::NameOf(Sdk)) + what + AdsUtil::NameOf(type), arguments);
}

void AdsUnion::Load(AdsType type) {
  // Nothing is loaded while one is ready. For AdsVivo a video calls vivoLoadVideo on
  // com.lm.sdk.vivo with videoId.
  if (bool* ready = Ready(type); ready && !*ready) Call("Load", type, {type == AdsType::Video ? videoId : interId});
}

void AdsUnion::Show(AdsType type, bool) {
  // The mark is cleared before the call, so a second Show() does nothing until another Loaded is
  // reported.
  if (bool* ready = Ready(type); ready && std::exchange(*ready, false)) Call("Show", type, {});
}

// What has too few fields is no report.
void AdsUnion::Hear(Args& args) {
  // All networks report under the same event, so each picks out its own number. For Vivo, 12, 2, 1
  // means that a video was loaded.
  if (args.size() < 5 || args[0].ToInt() != static_cast<int>(Sdk)) return;
  OnAdsEvent(static_cast<AdsType>(args[1].ToInt()), static_cast<AdsEvent>(args[2].ToInt()), args[3].ToStr(),
             args[4].ToStr());
}

void AdsUnion::OnAdsEvent(AdsType type, AdsEvent event, const std::string& name, const std::string& message) {
  Log::Info("ads type = {0}, event = {1}, msg = {2}", {AdsUtil::NameOf(type), name, message});
  // Set before "__ads" goes out, so that a listener who asks IsReady() gets the new state. Events
  // other than these two leave the mark alone.
  if (bool* ready = Ready(type); ready && (event == AdsEvent::Loaded || event == AdsEvent::FailedToLoad))
    *ready = event == AdsEvent::Loaded;
  Common::Emit("__ads", {type, event, Sdk, name, message});
}

void AdsHuawei::Load(AdsType type) {
  // A type not seen before starts at 0. After one failure Load() still works; after the second, 2
  // <= 1 fails and the request is dropped.
  if (loadFails[type] <= 1) AdsUnion::Load(type);
}

void AdsHuawei::OnAdsEvent(AdsType type, AdsEvent event, const std::string& name, const std::string& message) {
  // Counted before the base class tells the listeners, so that one who calls Load() at once meets
  // the new count.
  if (event == AdsEvent::Loaded) loadFails[type] = 0;
  if (event == AdsEvent::FailedToLoad) ++loadFails[type];
  AdsUnion::OnAdsEvent(type, event, name, message);
}
