#include "Framework/System/SDK/SDKSystem.h"

#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/Common/NotBuilt.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"

MEMBERS(SDKSystem, SystemBase)

bool SDKSystem::needAgree() { return false; }
bool SDKSystem::agreed() { return EncryptedPrefs::GetInt("agreed") == 1; }

void SDKSystem::agree(bool agreed) {
  EncryptedPrefs::SetInt("agreed", agreed);
  Common::Emit("eAgree", {agreed});
}

void SDKSystem::PrepareSDK(GameCallback cb) {
  if (cb) cb();
}

namespace {
std::vector<GameCallback>& LoginCallers() {
  static auto& callers = *new std::vector<GameCallback>;
  return callers;
}
}  // namespace

void SDKSystem::WaitLogin(GameCallback cb) { LoginCallers().push_back(std::move(cb)); }

void SDKSystem::Login(GameCallback cb) {
  WaitLogin(std::move(cb));
  if (!App()->UI()->IsShowing("UILogin")) App()->UI()->Show("UILogin");
}

void SDKSystem::LoginEnded(int result) {
  for (auto& caller : std::exchange(LoginCallers(), {})) caller({result});
}

void SDKSystem::logout() {
  if (auto sdk = App()->SDK()) sdk->EmitEvent("acc_logout");
}

bool SDKSystem::useAntiAddict() { return false; }
void SDKSystem::antiAddictOnline() { NotBuilt(); }

bool SDKSystem::IsAdsReady(AdsType) {
  NotBuilt();
  return false;
}

bool SDKSystem::ShowAd(AdsType, bool) {
  NotBuilt();
  return false;
}

void SDKSystem::Stat(StatKind, const Args&) { NotBuilt(); }
void SDKSystem::ShowRank() { UITip::ShowTip(11); }
void SDKSystem::ShowComment() { NotBuilt(); }
void SDKSystem::ShowGame() { NotBuilt(); }
bool SDKSystem::canExit() { return false; }
void SDKSystem::exit() { NotBuilt(); }

bool SDKSystem::NoAds() { return EncryptedPrefs::GetInt("noads") == 1; }
void SDKSystem::NoAds(bool none) {
  if (none) ShowAd(AdsType::Banner, false);
  EncryptedPrefs::SetInt("noads", none);
}

void SDKSystem::ReportScore(int64_t, const std::string&) { NotBuilt(); }
void SDKSystem::EmitPay(const std::string& product) { Common::Emit("sdk_pay", {product}); }
