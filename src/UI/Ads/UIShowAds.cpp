#include "UI/Ads/UIShowAds.h"

#include "Framework/System/SDK/SDKSystem.h"

MEMBERS(UIShowAds, UIDialog)

// It stays while the video runs: the end of that closes it.
void UIShowAds::OnAwake() {
  constexpr int kNo = 2, kWatch = 4422;
  UIDialog::OnAwake();
  hideWhenCallback = false;
  SetNegativeButton(kNo, {this, [this] { Close(false); }});
  SetPositiveButton(kWatch, {this, &UIShowAds::Watch});
  handle(SDKSystem::eAdsEvent, {this, &UIShowAds::OnAdsEvent});
}

void UIShowAds::OnShow() {
  UIDialog::OnShow();
  Watch();
}

// One that isn't ready is loaded: the player can try again.
void UIShowAds::Watch() { SDKSystem::ShowWanted(AdsType::Video); }

void UIShowAds::OnAdsEvent(const Value&, AdsEvent event) {
  if (IsShowing() && (event == AdsEvent::Rewarded || event == AdsEvent::Closed)) Close(event == AdsEvent::Rewarded);
}

void UIShowAds::Close(bool watched) {
  Hide();
  SDKSystem::OfferEnded(watched);
}
