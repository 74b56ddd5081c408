/*
 * Shows the achievements one tab at a time and lets the player collect their rewards or reset them
 * all. UIAchieve asks AchieveSystem for the list of the chosen tab and hands it to the list
 * control, whose rows are UIAchieveItem, each drawing itself from the achievement in its data.
 * OnTab is the one place that fills the window, so opening and resetting both end there.
 * Collecting redraws only the row concerned.
 */
#include "UI/Achieve/UIAchieve.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/GameWindows.h"
#include "Game/Entity/Thing.h"
#include "Game/Entity/ThingGetEntry.h"
#include "Game/System/Achieve/Achieve.h"
#include "Game/System/Achieve/AchieveSystem.h"
#include "Game/System/Inherit/InheritSystem.h"

MEMBERS(UIAchieve, UIWindow, list, tab, textNum, goBook, OnTab, CmdReset, OnBtnBook)
MEMBERS(UIAchieveItem, RewardItem, bg)

void UIAchieve::OnShow() {
  UIWindow::OnShow();
  PopIn();
  // windowParam may name an achievement, and the window then opens on the tab of its type. Without
  // one, or if it is not found, the tab stays as it is.
  auto achieve = windowParam.empty() ? nullptr : AchieveSystem::active->GetAchieve(windowParam);
  if (achieve) tab->SetCurSel(achieve->Type());
  OnTab(tab->CurSel());
}

void UIAchieve::OnTab(int type) {
  constexpr int kStories = 2;
  if (!AchieveSystem::active) return;
  const auto& achieves = AchieveSystem::active->GetAchieves(type);
  list->UpdateData(achieves);
  // Finished ones out of all in this tab, whether or not their rewards were taken.
  textNum->SetTextFormat({std::ranges::count_if(achieves, [](auto& one) { return one->IsOver(); }), achieves.size()});
  goBook->SetActive(type == kStories);
}

void UIAchieve::OnBtnBook() { GameUtil::ShowWindow("UIEventBook"); }

void UIAchieve::CmdReset() {
  // Once HasReset is set, the question is not even asked.
  if (AchieveSystem::active->HasReset) return UITip::ShowTip(3911);
  UIDialog::Ask({.text = C::Text(3598), .forGood = true}, {this, &UIAchieve::OnResetConfirmed});
}

void UIAchieve::OnResetConfirmed() {
  AchieveSystem::active->Reset();
  // The list still shows the state before the reset, so the current tab is filled anew.
  OnTab(tab->CurSel());
  UITip::ShowTip(3912);
}

// --- One of them

void UIAchieveItem::OnInit() {
  constexpr int kCollect = 20222, kCollected = 28090;
  auto achieve = data.To<Achieve>();
  const auto& bonus = achieve->BonusItems();
  name->SetTextRaw(ConfigRowUtil::GetName(achieve->Row));
  desc->SetTextRaw(achieve->Desc());
  // The seal bears the first character of the Chinese name whatever language is shown, in ochre
  // once the achievement is reached.
  icon->SetSprite(
      Make<SealSprite>(std::string(CutChars(ConfigRowUtil::GetNameIn(Language::ChineseSimplified, achieve->Row), 0, 1)),
                       Color::Named(achieve->IsOver() ? "seal-ochre" : "seal-black")));
  ShowProgress(achieve->Count, achieve->Target());
  ShowReward(bonus);
  // Rewards not yet taken. The number shows only from two up: with 5 to get and 3 taken it says 2,
  // with 4 taken it is hidden.
  const int left = achieve->GetNum() - achieve->Got;
  textGet->Owner()->SetActive(left > 1);
  textGet->SetTextFormat({left});
  const bool taken = achieve->IsAllGot();
  // Three cases: reached with something left offers the button, all taken gives the word for that
  // instead, and not yet reached gives neither.
  Offer(achieve->IsOver() && !taken ? kCollect : 0, taken ? C::Text(kCollected) : "");
  bg->Get<Box>()->SetStyle(taken ? "owned" : "card");
}

void UIAchieveItem::OnSelect(const std::string& button) {
  auto achieve = data.To<Achieve>();
  // The same condition under which OnInit offers the button, tested again before anything is
  // given.
  if (button != "use" || !achieve->IsOver() || achieve->IsAllGot()) return;
  // Asked before GetBonus, so that a refusal leaves the reward uncollected. The text returned is
  // the reason, and an empty one means the things can be added.
  if (const std::string no = InheritSystem::active->CheckAddThings(achieve->BonusItems()); !no.empty())
    return UITip::ShowTip(no);
  achieve->GetBonus();
  // Got may have changed, and with it the number left, the button and the background.
  OnInit();
}
