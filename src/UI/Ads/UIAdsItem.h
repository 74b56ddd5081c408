// A present for watching an advertisement: its name, how many are left, and the button. What it brings, and how often,
// the account knows (DataSystem::WatchFor).
#pragma once
#include "Framework/System/SDK/Ads.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"

class Button;
class TextCtrl;

class UIAdsItem : public ListCtrlItem {
 public:
  UIAdsItem() { UseFrames(kFrame); }

  // Set in the template.
  AdsType adsType = AdsType::Video;  // or Inter
  bool diamond = false;              // brings mentions
  Weak<Button> btn;
  Weak<TextCtrl> textNum, textName;

  void OnInit() override;
  void OnSelect(const std::string& button) override;

 protected:
  void OnStartHook() override;
  void OnUpdateHook() override;

 private:
  std::string Entry() const { return adsType == AdsType::Inter ? "0" : diamond ? "2" : "1"; }
  float elapsed = 0;
};
