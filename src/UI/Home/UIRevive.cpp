#include "UI/Home/UIRevive.h"

#include "Framework/System/SDK/SDKSystem.h"
#include "Game/Common/C.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

MEMBERS(UIRevive, UIDialog)

void UIRevive::OnAwake() {
  UIDialog::OnAwake();
  Title(C::Text(4375));
  Content(C::Text(4374));
  SetNegativeButton(4376, {this, &UIRevive::GiveUp});
  SetPositiveButton(4377, {this, &UIRevive::WatchVideo});
  SetTouchHide(false);
  hideWhenCallback = false;
  handle(SDKSystem::eAdsEvent, {this, &UIRevive::OnAdsEvent});
}

void UIRevive::OnShow() {
  UIDialog::OnShow();
  settled = false;
}

void UIRevive::WatchVideo() { SDKSystem::ShowWanted(AdsType::Video); }

// The close that follows a reward means nothing more; without one the film was left.
void UIRevive::OnAdsEvent(AdsType type, AdsEvent event) {
  if (!Owner()->Active() || settled || type != AdsType::Video) return;
  if (event == AdsEvent::Rewarded) DoRevive();
  if (event == AdsEvent::Closed) GiveUp();
}

void UIRevive::GiveUp() {
  if (std::exchange(settled, true)) return;
  Hide();
  GameUtil::CurGame()->RealOver();
}

void UIRevive::DoRevive() {
  if (std::exchange(settled, true)) return;
  Hide();
  GameUtil::CurGame()->Revive();
}
