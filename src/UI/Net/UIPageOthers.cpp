/*
 * Gathers the buttons for boards, letters, bouts, gifts and the stored life, and passes each on to
 * the code that does the work. OnActivate decides which rows can be seen and brings them up to
 * date, while the count in ShowRecTimes also follows an event between activations. Bouts and the
 * daily gift are checked here before anything is opened or sent.
 */
#include "UI/Net/UIPageOthers.h"

#include "Framework/App/App.h"
#include "Framework/System/Mod/ModSystem.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrlItem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/Events.h"
#include "Game/Net/ExchangeCode.h"
#include "Game/Net/NetHandler.h"
#include "Game/Net/StoredLife.h"
#include "Game/System/Inherit/InheritSystem.h"

MEMBERS(UIPageOthers, PageBase, account, adsVideo, adsDiamond, adsInter, moneyItem, textRecTimes, goRec, OnBtnRank,
        OnBtnScoreRank, OnBtnEmail, OnBtnPvp, OnBtnDay, OnBtnCode, OnBtnRecSave, OnBtnRecLoad)

void UIPageOthers::OnAwake() {
  PageBase::OnAwake();
  handle(Event::UserRecTimes, {this, &UIPageOthers::ShowRecTimes});
}

void UIPageOthers::OnActivate() {
  PageBase::OnActivate();
  for (auto& ads : {adsVideo, adsDiamond, adsInter}) ads->Owner()->SetActive(SDKSystem::HasAds());
  // Without a channel the row still shows for a player who has money left.
  moneyItem->Owner()->SetActive(SDKSystem::HasChannel() || App::Data()->Money() > 0);
  for (auto& item : {account, adsVideo, adsDiamond, adsInter, moneyItem}) item->OnUpdate();
  // The event tells of changes only, so the present count is fetched here.
  ShowRecTimes(App::Data()->UserRecTimes());
}

void UIPageOthers::ShowRecTimes(int times) {
  textRecTimes->SetTextFormat({times});
  // At zero the whole mark is hidden, not just the number.
  goRec->SetActive(times > 0);
}

void UIPageOthers::OnBtnRank() { GameUtil::OpenRankNet(); }
void UIPageOthers::OnBtnScoreRank() { GameUtil::OpenRankScore(); }
void UIPageOthers::OnBtnEmail() { GameUtil::OpenEmail(); }

void UIPageOthers::OnBtnPvp() {
  constexpr int kNotWithMods = 100201;
  // One enabled mod is enough to keep the bouts closed.
  if (ModSystem::modHasEnabled()) return UITip::ShowTip(kNotWithMods);
  GameUtil::OpenPvp();
}

void UIPageOthers::OnBtnDay() {
  constexpr int kHadIt = 4195;
  // Without an active InheritSystem this check is passed over, and CanKeep alone decides.
  if (auto inherit = InheritSystem::active.Get(); inherit && inherit->loginBonus) return UITip::ShowTip(kHadIt);
  if (GameUtil::CanKeep()) NetHandler::SendDayLogin();
}

void UIPageOthers::OnBtnCode() { ExchangeCode::Ask(); }
void UIPageOthers::OnBtnRecSave() { StoredLife::Send(); }
void UIPageOthers::OnBtnRecLoad() { StoredLife::Fetch(); }
