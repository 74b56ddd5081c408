#include "UI/Home/UIStart.h"

#include "Framework/App/App.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Life/GameBase.h"

MEMBERS(UIStart, UIWindow, imageSoundDisable, hiObject, OnBtnSound, OnBtnRank, OnBtnGame, OnBtnAsk, OnBtnNoAds)

void UIStart::OnShow() {
  UIWindow::OnShow();
  SDKSystem::ShowAd(AdsType::Banner, true);
  const int64_t best[] = {GameBase::GetScore("0"), GameBase::GetScore("1")};
  if (best[0] < 1 && best[1] < 1) return;
  hiObject->SetActive(true);
  for (int i = 0; i < 2; ++i) hiObject->Child(std::to_string(i))->Get<TextCtrl>()->SetTextFormat({best[i]});
}

void UIStart::OnHide() {
  UIWindow::OnHide();
  SDKSystem::ShowAd(AdsType::Banner, false);
}

void UIStart::OnStartHook() {
  UIWindow::OnStartHook();
  imageSoundDisable->SetActive(!App::Sound()->Enabled());
}

void UIStart::OnBtnSound() {
  auto sound = App::Sound();
  sound->SetEnabled(!sound->Enabled());
  imageSoundDisable->SetActive(!sound->Enabled());
}

void UIStart::OnBtnRank() { SDKSystem::ShowRank(); }
void UIStart::OnBtnGame() { SDKSystem::ShowGame(); }
void UIStart::OnBtnAsk() { App::UI()->Show("UIGuidePages"); }
void UIStart::OnBtnNoAds() { UIDialog::ShowDialog2(1004, -1, 1005, {}, 1006, {})->SetTouchHide(true); }
