/*
 * Leads through the guide and remembers how far the player has read. OnUpdateHook compares the
 * current page with the last one seen and activates the new one, which may then report its end
 * once through GuideEnd. The window answers that event by showing btnSkip, if it has halted a
 * game. OnHide undoes what OnShow did and calls NextGuide.
 */
#include "UI/Home/UIGuidePages.h"

#include "Engine/Scene/Tween.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/Common/Data/EncryptedPrefs.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/PageCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/Events.h"
#include "Game/Life/GameBase.h"

MEMBERS(UIGuidePage, BaseScript, textTitle, End)
MEMBERS(UIGuidePages, UIWindow, pageCtrl, btnSkip, btnHide)

namespace {
constexpr const char* kFurthest = "guide_page";  // the step of the account's guide has a key of its own
}

void UIGuidePage::OnStartHook() {
  BaseScript::OnStartHook();
  // Pages are named from 0 but counted from 1 for the reader: "0" shows 1.
  textTitle->SetTextFormat({Value(Owner()->name).ToInt() + 1});
}

void UIGuidePage::Activate(bool) { ended = false; }

void UIGuidePage::End() {
  if (!std::exchange(ended, true)) Common::Emit(Event::GuideEnd, {Value(Owner()->name).ToInt()});
}

void UIGuidePages::OnAwake() {
  UIWindow::OnAwake();
  handle(Event::GuideEnd, {this, &UIGuidePages::HandleGuideEnd});
}

void UIGuidePages::OnShow() {
  UIWindow::OnShow();
  SDKSystem::ShowAd(AdsType::Banner, false);
  guiding = true;
  btnSkip->SetActive(false);
  const bool free = windowParam.empty();
  // Without a parameter one starts at the first page and can turn and close; with one, the page
  // stays fixed and btnHide is gone.
  pageCtrl->SetCurPage(free ? 0 : Value(windowParam).ToInt(), false);
  pageCtrl->SetEnabled(free);
  btnHide->SetActive(free);
  pauses = GameBase::GameStarted();
  if (pauses) GameBase::active->PauseGame(true);
}

void UIGuidePages::OnHide() {
  UIWindow::OnHide();
  guiding = false;
  if (App::UI()->IsShowing("UIStart")) SDKSystem::ShowAd(AdsType::Banner, true);
  ActivatePage(pageCtrl->CurSel(), false);
  // No page has this index, so the next showing activates its page even if it is the same one
  // again.
  currentPage = -1;
  StopPulse();
  // The flag is cleared along with the test, so that a game is resumed here just when OnShow
  // paused one.
  if (std::exchange(pauses, false) && GameBase::active) GameBase::active->PauseGame(false);
  App::Data()->NextGuide();
}

void UIGuidePages::OnUpdateHook() {
  UIWindow::OnUpdateHook();
  if (guiding && pageCtrl->CurSel() != currentPage) OnPage(pageCtrl->CurSel());
}

void UIGuidePages::OnPage(int index) {
  ActivatePage(currentPage, false);
  currentPage = index;
  ActivatePage(index, true);
}

void UIGuidePages::ActivatePage(int index, bool on) {
  if (auto page = index < 0 ? nullptr : pageCtrl->GetPage<UIGuidePage>(index)) page->Activate(on);
}

// Whoever has read a page may go on with the game.
void UIGuidePages::HandleGuideEnd(int page) {
  if (!pauses) return;
  btnSkip->SetActive(true);
  StopPulse();
  Tween(btnSkip->Find("label").Get()).Unscaled().Scale(1.5f, 0.5).Scale(1, 0.25).Loop();
  // Keeps the highest page: after page 3, ending page 1 leaves 3.
  if (EncryptedPrefs::GetInt(kFurthest, -1) < page) EncryptedPrefs::SetInt(kFurthest, page);
}

void UIGuidePages::StopPulse() {
  SceneObject* word = btnSkip->Find("label");
  Tween::Kill(word);
  // A killed tween leaves the word at whatever size it had reached.
  word->SetScale({1, 1});
}
