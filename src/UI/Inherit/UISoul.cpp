#include "UI/Inherit/UISoul.h"

#include "Framework/App/App.h"
#include "Framework/System/Config/ConfigSystem.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Inherit/SoulEntry.h"

MEMBERS(UISoul, UIWindow, list, tab, textNum, textSoul, textSoulOld, reset, OnTab, CmdReset)

void UISoul::OnAwake() {
  UIWindow::OnAwake();
  for (auto* event : {Event::InheritSoul, Event::SoulOver, NetHandler::EVENT_ACH_GET})
    handle(event, {this, &UISoul::Refresh});
}

void UISoul::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // Where the child leaves something behind, the page that could help comes first.
  if (auto line = InheritSystem::active.Get(); line && !line->StaysBehind().empty())
    tab->Choose(static_cast<int>(SoulKind::Thing));
  Refresh();
  if (App::Net()->HasServer()) GameUtil::RequestAchievements();
}

void UISoul::OnTab(int) { Refresh(); }

void UISoul::Refresh() {
  auto line = InheritSystem::active.Get();
  if (!line || !Owner()->Active()) return;
  const auto souls = line->GetSouls(static_cast<SoulKind>(tab->CurSel()), "", false);
  list->UpdateData(souls);
  const bool kept = tab->CurSel() != static_cast<int>(SoulKind::Shop);  // packs are used up
  textNum->Owner()->SetActive(kept);
  textNum->SetTextFormat(
      {std::count_if(souls.begin(), souls.end(), [](auto& soul) { return soul->Owned(); }), souls.size()});
  textSoul->SetTextFormat({line->SoulValue()});
  const int old = line->SoulValueOld;
  textSoulOld->Owner()->SetActive(old >= 1);
  textSoulOld->SetTextRaw(old >= 1 ? App::Config()->EncryptStringMem(std::to_string(old)) : "");
  reset->SetActive(!line->GetSouls(SoulKind::All, "", true).empty());
}

void UISoul::CmdReset() { UIDialog::Ask({.text = C::Text(4154), .forGood = true}, {this, &UISoul::ResetAll}); }

void UISoul::ResetAll() {
  InheritSystem::active->ResetSoul();
  GameUtil::CurGame()->SaveCurrent();
  Refresh();
  UITip::ShowTip(3912);
}
