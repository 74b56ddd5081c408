#include "UI/Ads/UIAdsItem.h"

#include "Engine/Core/Clock.h"
#include "Engine/UI/Button.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Event/EventLog.h"
#include "GameFramework/Account/DataSystem.h"

MEMBERS(UIAdsItem, ListCtrlItem, adsType, diamond, btn, textNum, textName)

void UIAdsItem::OnAwake() {
  ListCtrlItem::OnAwake();
  handle("ads_clicked", {this, &UIAdsItem::OnClicked});
  handle("ads_rewarded", {this, &UIAdsItem::OnRewarded});
  handle("ads_closed", {this, &UIAdsItem::OnClosed});
  handle(Event::GameStart, {this, &UIAdsItem::OnInit});
}

void UIAdsItem::OnStartHook() {
  ListCtrlItem::OnStartHook();
  OnInit();
}

void UIAdsItem::OnInit() {
  ShowTimes(App::Data()->GetAdsTimes(static_cast<int>(adsType)));
  btn->SetInteractable(IsLeft() && SDKSystem::IsAdsReady(adsType));
}

void UIAdsItem::OnUpdateHook() {
  ListCtrlItem::OnUpdateHook();
  elapsed += Clock::Delta();
  if (elapsed < 1) return;
  elapsed = 0;
  OnInit();
}

void UIAdsItem::ShowTimes(int times) {
  if (times == timesLeft) return;
  timesLeft = times;
  textNum->SetTextFormat({times});
}

std::string UIAdsItem::Day() const {
  return adsType == AdsType::Inter ? "0" : adsType != AdsType::Video ? "" : diamond ? "2" : "1";
}

void UIAdsItem::OnSelect(const std::string& button) {
  if (button != "use") return;
  if (std::string refusal = App::Data()->IsAdsDayReady(Day()); !refusal.empty()) return UITip::ShowTip(refusal);
  active = this;
  clickRewarded = counted = false;
  SDKSystem::ShowAd(adsType);
}

// --- What the platform says of it

void UIAdsItem::OnClicked(AdsType type) {
  if (active != this || !IsLeft() || type != AdsType::Inter || adsType != type) return;
  if (!std::exchange(clickRewarded, true)) Reward();
}

void UIAdsItem::OnRewarded() {
  if (active != this) return;
  active = nullptr;
  if (IsLeft() && adsType == AdsType::Video) Reward();
}

void UIAdsItem::OnClosed(AdsType type) {
  if (active != this) return;
  active = nullptr;
  if (IsLeft() && type == AdsType::Inter && adsType == type) Reward();
}

void UIAdsItem::Reward() {
  if (diamond) {
    GameUtil::RequestAdsAfterLogin();
  } else if (auto player = GameUtil::Player()) {
    const auto gifts =
        C::Words(C::Global(adsType == AdsType::Video ? Constant::VideoReward : Constant::InterstitialReward));
    const C::Entry gift(Common::OneOf(gifts), '-');
    const int count = gift.Int(1, 1);
    if (auto thing = player->AddThing(gift.Text(0), count))
      EventLog::Good(C::Format(2047, {thing->DisplayName(), count}), textName->t().text());
  }
  Count();
}

void UIAdsItem::Count() {
  if (std::exchange(counted, true)) return;
  auto data = App::Data();
  if (!diamond) {
    data->SetAdsTimes(static_cast<int>(adsType), timesLeft - 1);
    ShowTimes(timesLeft - 1);
  }
  data->SetAdsTime(static_cast<int>(adsType), Common::UnixTime());
  data->SetAdsTimesDay(Day(), data->GetAdsTimesDay(Day()) - 1);
}
