// A present for watching an advertisement, so many times a life and a day: a thing, or mentions that the server gives.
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
  void OnAwake() override;
  void OnStartHook() override;
  void OnUpdateHook() override;

 private:
  std::string Day() const;  // its entry among those of a day
  bool IsLeft() const { return diamond || timesLeft > 0; }
  void ShowTimes(int times);
  void OnClicked(AdsType type);
  void OnRewarded();
  void OnClosed(AdsType type);
  void Reward();
  void Count();

  static inline Weak<UIAdsItem> active;  // the one whose advertisement is being shown
  int timesLeft = -1;
  float elapsed = 0;
  bool clickRewarded = false, counted = false;  // of this showing
};
