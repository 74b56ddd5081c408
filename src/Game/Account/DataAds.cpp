/*
 * Decides whether an advertisement may be watched for a present and gives it when the platform
 * reports a click, a reward or a close. TypeOf turns an entry into a kind of advertisement; totals
 * and the pause are kept by kind, the daily counts by entry. WatchFor checks and Watch notes the
 * entry in watched_, which the platform's callbacks hand on to GivePresent. That gives the present
 * and then lowers the counts.
 */
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameBase.h"
#include "Game/System/Event/EventLog.h"

namespace {
constexpr int kPause = 60;  // seconds between two of the list
const std::string kEntries[] = {"0", "1", "2"};
const std::string kMentions = "2";

AdsType TypeOf(const std::string& entry) { return entry == "0" ? AdsType::Inter : AdsType::Video; }
int KindOf(const std::string& entry) { return static_cast<int>(TypeOf(entry)); }
}  // namespace

void DataSystem::LoadAdsTimes() {
  adsTimesInter = Int("ads_times1", 3);
  adsTimesVideo = Int("ads_times2", 3);
  for (auto& entry : kEntries) SetAdsTimesDay(entry, GetAdsTimesDay(entry, GetAdsDayMax(entry)));
}

void DataSystem::SetAdsTimes(int kind, int times) {
  (kind == 1 ? adsTimesInter : adsTimesVideo) = times;
  // The key ends in the kind: kind 1 goes to ads_times1, which LoadAdsTimes reads back.
  Store("ads_times" + std::to_string(kind), times);
}

int DataSystem::GetAdsDayMax(const std::string& entry) {
  // The entry is itself the index into adsDayMax, so "2" reads the third number. One beyond the
  // end gets 0, and so does a negative one, which turns into a huge size_t.
  const auto index = static_cast<size_t>(Value(entry).ToInt());
  return index < adsDayMax.size() ? adsDayMax[index] : 0;
}

int64_t DataSystem::GetAdsTime(int kind) { return EncryptedPrefs::GetLong("ads_time" + std::to_string(kind)); }
void DataSystem::SetAdsTime(int kind, int64_t seconds) {
  EncryptedPrefs::SetLong("ads_time" + std::to_string(kind), seconds);
}

std::string DataSystem::IsAdsDayReady(const std::string& entry) {
  if (!HasAdsDay(entry)) return C::Text(4116);
  // Last watched at 1000 and asked at 1020, this is 1000 - 1020 + 60 = 40 seconds to wait. From
  // 1060 on it is 0 or less, and the empty text means that watching is allowed.
  const int64_t wait = GetAdsTime(KindOf(entry)) - Common::UnixTime() + kPause;
  return wait > 0 ? C::Format(4393, {wait}) : "";
}

bool DataSystem::ShowInterAd() {
  if (GameBase::active && GameBase::active->Score() < maxAdsScore) return false;
  return BaseDataSystem::ShowInterAd();
}

void DataSystem::SetLoginTime(int64_t seconds) {
  const DateTime before = DateTime::Local(LoginTime()), now = DateTime::Local(seconds);
  EncryptedPrefs::SetLong("login_time", seconds);
  // Day and year are compared in local time: a login at 23:59 and another at 00:01 refill the
  // counts, two on the same day don't.
  if (before.dayOfYear == now.dayOfYear && before.year == now.year) return;
  for (auto& entry : kEntries) SetAdsTimesDay(entry, GetAdsDayMax(entry));
}

// --- Presents for watching

int DataSystem::PresentsLeft(const std::string& entry) {
  return entry == kMentions ? GetAdsTimesDay(entry) : GetAdsTimes(KindOf(entry));
}
bool DataSystem::HasPresent(const std::string& entry) { return entry == kMentions || PresentsLeft(entry) > 0; }

bool DataSystem::MayWatchFor(const std::string& entry) {
  const AdsType type = TypeOf(entry);
  // NoAds without UserNoAds bars interstitials; videos can still be watched.
  const bool boughtAway = type == AdsType::Inter && SDKSystem::NoAds() && !UserNoAds();
  return HasPresent(entry) && !boughtAway && SDKSystem::IsAdsReady(type);
}

void DataSystem::WatchFor(const std::string& entry, const std::string& present) {
  if (const std::string refusal = IsAdsDayReady(entry); !refusal.empty()) return UITip::ShowTip(refusal);
  if (!GameUtil::CanKeep()) return;
  if (entry != kMentions) return Watch(entry, present);
  GameUtil::CheckLoginVerified({this, [this, entry, present](int result) {  // the server gives them, to whoever is in
                                  if (result == 0) Watch(entry, present);
                                }});
}

// What the platform says may come while it is asked.
void DataSystem::Watch(const std::string& entry, const std::string& present) {
  watched_ = Watched{entry, present};
  // When nothing is shown the note is dropped, so that a later callback finds nothing to reward.
  if (!SDKSystem::ShowWanted(TypeOf(entry))) watched_.reset();
}

void DataSystem::OnAdClicked(AdsType type) {
  if (watched_ && type == AdsType::Inter && TypeOf(watched_->entry) == type && !std::exchange(watched_->clicked, true))
    GivePresent(*watched_);
}

void DataSystem::OnVideoRewarded() {
  if (!watched_ || TypeOf(watched_->entry) != AdsType::Video) return;
  // Taken out before the present is given, so the close that follows a reward finds watched_ empty
  // and gives nothing more.
  Watched watched = *std::exchange(watched_, {});
  GivePresent(watched);
}

// A video that is closed before its reward was left; an interstitial has no other end.
void DataSystem::OnAdClosed(AdsType type) {
  if (!watched_ || TypeOf(watched_->entry) != type) return;
  Watched watched = *std::exchange(watched_, {});
  if (type == AdsType::Inter) GivePresent(watched);
}

void DataSystem::GivePresent(Watched& watched) {
  const std::string& entry = watched.entry;
  const AdsType type = TypeOf(entry);
  if (!HasPresent(entry)) return;
  if (entry == kMentions) {
    GameUtil::RequestAdsAfterLogin();
  } else if (auto player = GameUtil::Player()) {
    const auto gifts =
        C::Words(C::Global(type == AdsType::Video ? Constant::VideoReward : Constant::InterstitialReward));
    // Each word is an id and a count with a dash between: "7-3" adds three of 7.
    const C::Entry gift(Common::OneOf(gifts), '-');
    const int count = gift.Int(1, 1);
    if (auto thing = player->AddThing(gift.Text(0), count))
      EventLog::Good(C::Format(2047, {thing->DisplayName(), count}), watched.present);
  }
  // An interstitial can come here twice, for its click and for its close. The flag stays in
  // watched_ between the two, so both together lower the counts once.
  if (std::exchange(watched.counted, true)) return;
  if (entry != kMentions) SetAdsTimes(KindOf(entry), PresentsLeft(entry) - 1);
  SetAdsTime(KindOf(entry), Common::UnixTime());
  SetAdsTimesDay(entry, GetAdsTimesDay(entry) - 1);
}
