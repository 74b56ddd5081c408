/*
 * Runs the pause window: showing it brings up a banner advertisement, hiding it takes the banner
 * down and emits GameResume. Resume, replay and home all go through Hide, so the other two act
 * only after that.
 */
#include "UI/Home/UIPause.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"

MEMBERS(UIPause, UIWindow, textSound, OnBtnResume, OnBtnSound, OnBtnReplay, OnBtnHome)

void UIPause::OnAwake() {
  UIWindow::OnAwake();
  handle("common.sound", {this, &UIPause::ShowSound});  // the settings lie over this window
}

void UIPause::OnShow() {
  UIWindow::OnShow();
  SDKSystem::ShowAd(AdsType::Banner, true);
  ShowSound();
}

void UIPause::OnHide() {
  UIWindow::OnHide();
  SDKSystem::ShowAd(AdsType::Banner, false);
  Common::Emit(Event::GameResume);
}

void UIPause::OnBtnResume() { Hide(); }

void UIPause::ShowSound() { textSound->SetText(App::Sound()->Enabled() ? 20546 : 20547); }

void UIPause::OnBtnSound() {
  auto sound = App::Sound();
  sound->SetEnabled(!sound->Enabled());
  // Music is started only if the switch has just turned sound on and there is a game to choose it.
  if (auto game = GameUtil::CurGame(); game && sound->Enabled()) game->PlayMusic();
}

// It ends the running life, so it asks.
void UIPause::OnBtnReplay() { UIDialog::Ask({.text = C::Text(2045), .forGood = true}, {this, &UIPause::Replay}); }

void UIPause::Replay() {
  // Hiding first keeps the order of events: GameResume, then GameReplay.
  Hide();
  Common::Emit(Event::GameReplay);
}

void UIPause::OnBtnHome() {
  Hide();
  // With no game there is nothing to save, and the scene changes all the same.
  if (auto game = GameUtil::CurGame()) game->SaveCurrent();
  App::ChangeScene("login");
}
