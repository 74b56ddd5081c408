/*
 * Shows what the account says about one present and passes a tap on to it. OnInit does the
 * filling, at the start and then about once a second.
 */
#include "UI/Ads/UIAdsItem.h"

#include "Engine/Core/Clock.h"
#include "Engine/UI/Button.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Account/DataSystem.h"

MEMBERS(UIAdsItem, ListCtrlItem, adsType, diamond, btn, textNum, textName)

void UIAdsItem::OnStartHook() {
  ListCtrlItem::OnStartHook();
  OnInit();
}

void UIAdsItem::OnInit() {
  textNum->SetTextFormat({App::Data()->PresentsLeft(Entry())});
  btn->SetInteractable(App::Data()->MayWatchFor(Entry()));
}

// An advertisement may be ready at any time.
void UIAdsItem::OnUpdateHook() {
  ListCtrlItem::OnUpdateHook();
  elapsed += Clock::Delta();
  if (elapsed < 1) return;
  // Drops the rest beyond the second, so two fillings are at least a second apart.
  elapsed = 0;
  OnInit();
}

void UIAdsItem::OnSelect(const std::string& button) {
  if (button == "use") App::Data()->WatchFor(Entry(), textName->t().text());
}
