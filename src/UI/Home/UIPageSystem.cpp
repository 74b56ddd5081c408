/*
 * Fills a page with the best life on record, a line of top figures and the current count of
 * mentions, and sends its buttons on to other windows. The texts are built anew on each
 * activation; in between, only the count follows an event, InheritSoul. A restart first goes
 * through a question whose two answers lead to different methods: one restarts the running game,
 * the other saves it and goes to the login scene.
 */
#include "UI/Home/UIPageSystem.h"

#include "Framework/App/App.h"
#include "Framework/System/Net/NetSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "Game/System/Log/LogSystem.h"

MEMBERS(UIPageSystem, PageBase, textBest, textFigures, textSoul, tabs, OnBtnShop, OnBtnRankTop, OnBtnSoul, OnBtnMap,
        OnBtnAchieve, OnBtnSet, OnBtnRestart)

void UIPageSystem::OnAwake() {
  PageBase::OnAwake();
  handle(Event::InheritSoul, {this, &UIPageSystem::ShowMentions});
}

void UIPageSystem::OnActivate() {
  PageBase::OnActivate();
  tabs->SetActive(App::Net()->HasServer());
  ShowBest();
  ShowMentions();
}

// In short, and what was the most in any life.
void UIPageSystem::ShowBest() {
  constexpr int kNoLifeYet = 28046;
  auto data = App::Data();
  const std::string kept = data->GetUserStat(BestStats::RecordShort);
  // An empty stat never reaches the parser, and a record without "age" counts as no life; both end
  // in the placeholder text.
  auto best = kept.empty() ? nullptr : Json::ParseObject(kept, "the best life");
  const bool any = best && best->Has("age");
  textBest->SetTextRaw(any ? LogSystem::MakeShortStoryFromRec(best, best->Text("name")) : C::Text(kNoLifeYet));
  constexpr std::pair<BestStats::Stat, int> kFigures[]{
      {BestStats::Age, 28047}, {BestStats::Baby, 28048}, {BestStats::Week, 28049}, {BestStats::MapPractise, 28050}};
  std::vector<std::string> figures;
  // A figure of zero or less is left out, so the line can be empty. The week alone is shown one
  // higher: a stored 4 reads 5, but a stored 0 is dropped before the one is added.
  for (auto [stat, text] : kFigures)
    if (const int most = Value(data->GetUserStat(stat)).ToInt(); most > 0)
      figures.push_back(C::Format(text, {stat == BestStats::Week ? most + 1 : most}));
  textFigures->SetTextRaw(Join(" · ", figures));
}

void UIPageSystem::ShowMentions() {
  // Without an active inheritance the count reads 0.
  const int mentions = InheritSystem::active ? InheritSystem::active->SoulValue() : 0;
  textSoul->SetTextRaw(C::Format(20218, {mentions}));
}

void UIPageSystem::OnBtnShop() { GameUtil::ShowWindow("UIShop"); }
void UIPageSystem::OnBtnRankTop() { GameUtil::ShowWindow("UIRank"); }
void UIPageSystem::OnBtnSoul() { GameUtil::OpenSoul(); }
void UIPageSystem::OnBtnMap() { GameUtil::ShowWindow("UIMapLevel"); }
void UIPageSystem::OnBtnAchieve() { GameUtil::ShowWindow("UIAchieve"); }
void UIPageSystem::OnBtnSet() { GameUtil::ShowWindow("UIDialogSet"); }

// Whoever would rather come back later finds the life as it is.
void UIPageSystem::OnBtnRestart() {
  UIDialog::Ask({.text = C::Text(2045), .no = C::Text(110), .forGood = true}, {this, &UIPageSystem::Restart},
                {this, &UIPageSystem::LeaveForNow})
      ->SetTouchHide(true);
}

void UIPageSystem::LeaveForNow() {
  // The save comes before the scene change, while the life to be written is still the current one.
  GameUtil::CurGame()->SaveCurrent();
  App::ChangeScene("login");
}

void UIPageSystem::Restart() { GameUtil::CurGame()->RestartGame(); }
