// Offers a video on the way: whoever watches it to its end goes on with what the story has in store
// (SDKSystem::OfferVideo).
#pragma once
#include "Framework/System/SDK/Ads.h"
#include "Framework/System/UI/UIDialog.h"

class UIShowAds : public UIDialog {
 public:
  void OnShow() override;

 protected:
  void OnAwake() override;

 private:
  void OnAdsEvent(const Value& type, AdsEvent event);
  void Watch();
  void Close(bool watched);
};
