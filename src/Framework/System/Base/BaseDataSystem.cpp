/*
 * Stores a score for each mode in the preferences, passes changed ones to the platform when
 * "sdk_rank_report" comes, and keeps advertisements apart by a flag that a delayed call raises
 * again.
 */
#include "Framework/System/Base/BaseDataSystem.h"

#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/SDK/SDKSystem.h"

MEMBERS(BaseDataSystem, SystemBase, modes, ranks, interAdSec, CanShowInterAd)

int64_t BaseDataSystem::GetScore(const std::string& mode) { return EncryptedPrefs::GetLong("score_" + mode); }
void BaseDataSystem::SetScore(int64_t score, const std::string& mode) {
  EncryptedPrefs::SetLong("score_" + mode, score);
}

void BaseDataSystem::OnAwake() {
  SystemBase::OnAwake();
  handle("sdk_rank_report", {this, &BaseDataSystem::OnRankReport});
  handle("sdk_pay", {this, &BaseDataSystem::OnPay});
}

void BaseDataSystem::OnRankReport() {
  log("on rank report");
  for (size_t i = 0; i < modes.size(); ++i) {
    const int64_t score = GetScore(modes[i]);
    const std::string reported = "last_score" + modes[i];
    // Compares for equality with what was last reported, so a lower score is reported too.
    if (score <= 0 || score == EncryptedPrefs::GetLong(reported)) continue;
    EncryptedPrefs::SetLong(reported, score);
    SDKSystem::ReportScore(score, i < ranks.size() ? ranks[i] : "");
  }
}

bool BaseDataSystem::ShowInterAd() {
  if (!interAdReady) {
    // A wait that is already running is left alone; otherwise repeated calls would keep pushing
    // the moment away.
    if (!CallWaits("CanShowInterAd")) CallLater("CanShowInterAd", interAdSec);
    return false;
  }
  bool shown = false;
  // The callback writes to a local variable, so it has to be taken off again before this returns.
  GameCallback notice(this, [&shown] { shown = true; });
  Common::On("eShowAds", notice);
  SDKSystem::ShowAd(AdsType::Inter, true);
  Common::Off("eShowAds", notice);
  interAdReady = false;
  CallLater("CanShowInterAd", interAdSec);
  return shown;
}
