/*
 * Keeps an ad of each kept type loaded and tells callers how a showing ended. What the networks
 * say reaches OnAdsEvent as "__ads", and timeouts take the same way. A failed load goes on to the
 * next network, and after the last one waits and starts over; a closed ad loads another. showing_
 * holds the one showing that a caller waits for: ShowAd sets it, OnAdsEvent notes the reward in
 * it, and EndShowing clears it and calls back.
 */
#include "Engine/Core/Clock.h"
#include "Engine/Core/Log.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/Base/BaseDataSystem.h"
#include "Framework/System/SDK/PluginSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

namespace {
constexpr AdsSdk kNetworks[] = {AdsSdk::Vivo};
constexpr double kLoadInter = 25, kLoadVideo = 50;  // seconds until one that says nothing has failed
constexpr double kPause = 10;                       // seconds after the first round of failures
constexpr double kSeen = 1;                         // what closes sooner was never there

Found<BaseDataSystem> Account() { return App::Data<BaseDataSystem>(); }
// CallLater and CancelCalls take these by name, so they must match the names in the MEMBERS list
// of SDKSystem.
const char* LoadCall(AdsType type) { return type == AdsType::Video ? "LoadVideo" : "LoadInter"; }
const char* TimeoutCall(AdsType type) { return type == AdsType::Video ? "VideoTimeout" : "InterTimeout"; }
bool IsKept(AdsType type) { return type == AdsType::Inter || type == AdsType::Video; }
}  // namespace

// --- Loading

// A network that is not on this platform gets no adapter, and so nothing is ever loaded from it.
void SDKSystem::InitAds() {
  handle("__ads", {this, &SDKSystem::OnAdsEvent});
  std::vector<std::string> names;
  for (AdsSdk network : kNetworks) {
    if (!PluginSystem::Has(AdsUnion::Service(network))) continue;
    adsList.push_back(AdsUtil::CreateAds(network));
    names.push_back(AdsUtil::NameOf(network));
  }
  if (adsList.empty()) return;
  log("init ads: [{0}]", {Join(",", names)});
  for (auto& network : adsList) InitAd(*network);
  LoadInter();
  LoadVideo();
}

void SDKSystem::InitAd(IAdsSDK& network) {
  for (const Value& json : adsConfig ? *adsConfig : JsonArray()) {
    const AdsConfig config = AdsConfig::Read(*json.To<JsonObject>());
    const bool here = config.platform != PlatformKind::IOS && config.sdk == network.GetSdk();
    // The first row that fits wins. One without a channel fits them all, so a row for a particular
    // channel has to stand before it.
    if (here && (config.channel.empty() || config.channel == Common::Channel())) return network.Init(config);
  }
  logError("ads config not found: {0}", {AdsUtil::NameOf(network.GetSdk())});
}

Found<IAdsSDK> SDKSystem::NetworkFor(AdsType type) {
  // Each kept type goes through the networks on its own; the others use the first one.
  const size_t at = IsKept(type) ? Of(type).network : 0;
  return at < adsList.size() ? adsList[at].Get() : nullptr;
}

void SDKSystem::Load(AdsType type) {
  auto network = NetworkFor(type);
  if (!network) return;
  // One timer runs for each type. It starts before the load, so that a network which answers
  // within the call still finds it there to cancel.
  CancelCalls(TimeoutCall(type));
  CallLater(TimeoutCall(type), type == AdsType::Video ? kLoadVideo : kLoadInter);
  network->Load(type);
}

void SDKSystem::Timeout(AdsType type) {
  auto network = NetworkFor(type);
  // A network that said nothing may have loaded all the same, so it is asked before the load
  // counts as failed.
  const AdsEvent event = network->IsReady(type) ? AdsEvent::Loaded : AdsEvent::FailedToLoad;
  Common::Emit("__ads", {type, event, network->GetSdk(), "timeout", ""});
}

void SDKSystem::LoadNext(AdsType type) {
  Supply& supply = Of(type);
  if (++supply.network < adsList.size()) return Load(type);
  supply.network = 0;
  // The wait grows with each round of failures: 10 seconds, then 20, then 30. Loaded sets the
  // rounds back to 0.
  CallLater(LoadCall(type), kPause * ++supply.rounds);
}

void SDKSystem::OnAdsEvent(AdsType type, AdsEvent event, AdsSdk network, const std::string& text) {
  log("ads type = {0}, event = {1}, sdk = {2}, msg = {3}",
      {AdsUtil::NameOf(type), AdsUtil::NameOf(event), AdsUtil::NameOf(network), text});
  Common::Emit(eAdsEvent, {type, event, network, text});
  if (!IsKept(type)) return;
  if (event == AdsEvent::Loaded || event == AdsEvent::FailedToLoad) CancelCalls(TimeoutCall(type));
  switch (event) {
    case AdsEvent::Loaded: Of(type).rounds = 0; break;
    case AdsEvent::FailedToLoad: LoadNext(type); break;
    case AdsEvent::Closed:
      Load(type);
      Common::Emit("ads_closed", {type});
      break;
    case AdsEvent::Clicked: Common::Emit("ads_clicked", {type}); break;
    case AdsEvent::Rewarded:
      if (type == AdsType::Video) Common::Emit("ads_rewarded");
      break;
    default: break;
  }
  if (!showing_ || showing_->type != type) return;
  // Collected until the end, since Closed itself carries no reward. For an Inter a click counts as
  // one.
  showing_->rewarded |= event == AdsEvent::Rewarded || (event == AdsEvent::Clicked && type == AdsType::Inter);
  if (event == AdsEvent::Closed || event == AdsEvent::ShowFailed) EndShowing(event);
}

// --- Showing

bool SDKSystem::HasAds() {
  auto account = Account();
  return account && account->AdsEnabled && (account->UserNoAds() || !App()->SDK()->adsList.empty());
}

bool SDKSystem::IsAdsReady(AdsType type) {
  auto account = Account();
  if (!account || !account->AdsEnabled) return false;
  // The showing will be simulated, so no network needs to have anything loaded.
  if (account->UserNoAds()) return true;
  auto network = App()->SDK()->NetworkFor(type);
  return network && network->IsReady(type);
}

bool SDKSystem::ShowAd(AdsType type, bool show) {
  auto account = Account();
  auto sdk = App()->SDK();
  // True means that the caller need not complain, not that an ad appeared. Here nothing is shown
  // and no event follows.
  if (type != AdsType::Video && NoAds()) return true;
  if (!account || !account->AdsEnabled) return false;
  if (account->UserNoAds()) {
    sdk->StartRoutine(sdk->SimulateNoAds(type));
    return true;
  }
  if (IsKept(type)) return sdk->Show(type);
  auto network = sdk->NetworkFor(type);
  if (type != AdsType::Banner || !network) return false;
  network->Show(type, show);
  return true;
}

bool SDKSystem::ShowWanted(AdsType type) {
  constexpr int kNotReady = 19055;
  const bool shown = ShowAd(type);
  if (!shown) UITip::ShowTip(kNotReady);
  return shown;
}

bool SDKSystem::Show(AdsType type) {
  auto network = NetworkFor(type);
  if (!network) return false;
  if (!network->IsReady(type)) {
    // Too late for this request, but the next one may find it loaded.
    Load(type);
    return false;
  }
  Common::Emit(eShowAds, {type});
  network->Show(type, true);
  return true;
}

// For whoever has bought them away it is as if one had been watched.
Routine SDKSystem::SimulateNoAds(AdsType type) {
  // Lets ShowAd return to its caller before the events arrive. Rewarded has to come before Closed,
  // which ends the showing.
  co_await EndOfFrame();
  if (type == AdsType::Video) OnAdsEvent(type, AdsEvent::Rewarded, {}, "vip");
  if (IsKept(type)) OnAdsEvent(type, AdsEvent::Closed, {}, "vip");
}

void SDKSystem::ShowAd(AdsType type, GameCallback ended) {
  auto sdk = App()->SDK();
  // Set before the ad is shown, so that an event arriving within the call finds it.
  sdk->showing_ = {type, ended, Clock::Unscaled()};
  // Where no event will follow, the showing ends here, and the caller hears Unknown before this
  // returns.
  if (!ShowAd(type, true) || (type != AdsType::Video && NoAds())) sdk->EndShowing(AdsEvent::Unknown);
}

void SDKSystem::EndShowing(AdsEvent how) {
  // Taken out first, so that the callback may start another showing.
  auto showing = std::exchange(showing_, {});
  const bool seen = Clock::Unscaled() - showing->since >= kSeen || Account()->UserNoAds();
  // An ad that closes after 0.4 seconds calls nobody; any other ending does, however soon. A
  // simulated showing closes almost at once and is exempt.
  if (how != AdsEvent::Closed || seen) showing->ended({how, showing->rewarded});
}

void SDKSystem::showAdCallback(AdsType type, GameCallback watched) {
  constexpr int kAgain = 30, kTitle = 31, kWatch = 32;
  Ref<UIDialog> dialog = UIDialog::ShowDialog2(kAgain, kTitle).Get();
  // The dialog stays up behind the ad, so that the player can try again or give up when no end is
  // reported; `ended` hides it.
  dialog->hideWhenCallback = false;
  const GameCallback ended = {dialog.Get(), [below = Weak<UIDialog>(dialog), watched](AdsEvent, bool rewarded) {
                                below->Hide();
                                watched({rewarded});
                              }};
  dialog->SetNegativeButton("", {dialog.Get(), [ended] {
                                   // Forgotten first, or a late event of the ad would call `ended`
                                   // a second time.
                                   App()->SDK()->showing_.reset();
                                   ended({AdsEvent::Unknown, false});
                                 }});
  dialog->SetPositiveButton(kWatch, {dialog.Get(), [type, ended] { ShowAd(type, ended); }});
  ShowAd(type, ended);
}

namespace {
GameCallback& Offered() {
  static auto& offered = *new GameCallback;
  return offered;
}
}  // namespace

void SDKSystem::OfferVideo(GameCallback ended) {
  // Without a ready video nothing opens and `ended` is not called.
  if (!IsAdsReady(AdsType::Video)) return;
  Offered() = std::move(ended);
  App()->UI()->Show("UIShowAds");
}
void SDKSystem::OfferEnded(bool watched) { std::exchange(Offered(), {})({watched}); }

// --- Paid away

bool SDKSystem::NoAds() { return EncryptedPrefs::GetInt("noads") == 1; }
void SDKSystem::NoAds(bool none) {
  // Hidden before the setting is stored: once NoAds() holds, ShowAd returns early and would leave
  // the banner standing.
  if (none) ShowAd(AdsType::Banner, false);
  EncryptedPrefs::SetInt("noads", none);
}

void SDKSystem::OnAppPause(bool paused) {
  for (auto& network : adsList) network->OnPause(paused);
}
