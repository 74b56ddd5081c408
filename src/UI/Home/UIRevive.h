// A life is going out, and a film that is watched to its end may win it back. Nothing but its buttons closes it.
#pragma once
#include "Framework/System/UI/UIDialog.h"

enum class AdsType;
enum class AdsEvent;

class UIRevive : public UIDialog {
 public:
  void OnShow() override;
  void OnCancel() override {}
  void WatchVideo();
  void GiveUp();

 protected:
  void OnAwake() override;

 private:
  void OnAdsEvent(AdsType type, AdsEvent event);
  void DoRevive();
  bool settled = false;
};
