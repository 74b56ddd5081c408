#include "UI/Home/UIGame.h"

#include "Engine/Core/Texts.h"
#include "Engine/Scene/Animator.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Meetings.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/System/Event/EventLog.h"
#include "Game/System/Place/PlaceSystem.h"
#include "UI/Home/UIDialogUserEdit.h"
#include "UI/Home/UIResult.h"
#include "UI/Home/UIResultLog.h"

MEMBERS(UIGame, UIWindow, tab, BtnLife, OnBtnPause, OnBtnLife, StartGuide, LookForWindows)

namespace {
// By their numbers. The bag is a window of its own.
constexpr const char* kPages[]{"", "UIPageSkill", "", "UIPageHouse", "UIPageSystem"};
constexpr int kBag = 2;

Routine ShowDuties() {
  while (EventLog::Busy()) co_await NextFrame();
  if (!GameBase::active->Over()) GameUtil::ShowWindow("UIPlaceRole", GameUtil::PlayerId + ";1");
}
}  // namespace

void UIGame::OnAwake() {
  UIWindow::OnAwake();
  for (size_t i = 0; i < std::size(kPages); ++i) {
    if (!*kPages[i] || tab->pages[i]) continue;
    Ref<SceneObject> page = App::UI()->GetPrefab(kPages[i])->Copy(Owner());
    page->SetActive(false);
    page->SetSiblingIndex(tab->pages[0]->SiblingIndex() + 1);  // below the bar
    tab->pages[i] = page;
  }
  handle("common.windows", {this, &UIGame::ShowBar});
  handle(Event::NextRound, {this, &UIGame::OnYear});
  handle(Event::GamePause, {this, &UIGame::OnBtnPause});
  handle(Event::GameResume, {this, &UIGame::OnResumeEvent});
  handle(Event::GameReplay, {this, &UIGame::OnReplayEvent});
  handle(Event::GameNext, {this, &UIGame::OnNextEvent});
  handle(Event::GameStart, {this, &UIGame::OnStartEvent});
  handle(Event::PlayerClass, {this, &UIGame::OnPlayerClass});
  App::UI()->offers = Meetings::HasCome;
  for (auto* event : {Event::NextRound, Event::PlayerFeel, Event::PlayerRelation, Event::PlayerClass, Event::PlayerTeam,
                      Event::RoleSetStar, Event::RoleSetLv})
    handle(event, {this, &UIGame::OnMaybeNew});
}

void UIGame::OnShow() {
  UIWindow::OnShow();
  auto game = GameUtil::CurGame();
  if (game && game->Over()) {
    // A life that is ending waits for the player's choice, and another begins only when it is asked for.
    if (game->overResult.empty()) {
      tab->SetCurSel(0);
      game->startParam = windowParam;
      game->StartGame();
    }
  } else if (!windowParam.empty()) {
    OpenPage(ClassExtention::ToInt(Split(windowParam, ";")[0]));
  }
  if (auto animator = Owner()->Get<Animator>(); animator && __Active()) animator->SetEnabled(false);
}

// The pages that there are, and that the life has come to.
void UIGame::ShowBar() {
  std::vector<int> there{0};
  for (int i = 1; i < std::ssize(kPages); ++i)
    if (tab->pages[static_cast<size_t>(i)] && Meetings::HasCome(kPages[i])) there.push_back(i);
  tab->SetTabs(there, tab->CurSel());
}

void UIGame::OpenPage(int page) {
  if (page == kBag)
    GameUtil::ShowWindow("UIBag");
  else
    tab->SetCurSel(page);
}

void UIGame::OnBtnPause() {
  auto game = GameBase::active;
  if (!game || game->Paused() || game->Over()) return;
  game->PauseGame(true);
  App::UI()->Show("UIPause");
}

// The years that the page has no room for.
void UIGame::OnBtnLife() {
  UIResultLog::ShowLog(GameUtil::CurGame()->PlayerName(), UIResult::StripTags(EventLog::Text()), EventLog::Text());
}

void UIGame::OnResumeEvent() { GameBase::active->PauseGame(false); }
void UIGame::OnReplayEvent() { GameBase::active->RestartGame(); }

// The lives of this game have no levels: what follows is another life.
void UIGame::OnNextEvent() { GameBase::active->RestartGame(); }

// In the first year there are none yet.
void UIGame::ShowPast() { BtnLife->SetActive(GameUtil::CurGame()->round > 0); }

// What it brought is told on the first page.
void UIGame::OnYear() {
  ShowPast();
  tab->SetCurSel(0);
}

void UIGame::OnStartEvent() {
  ShowPast();
  Meetings::Begin();
  ShowBar();
  tab->SetCurSel(0);
  CancelCalls("StartGuide");
  CallLater("StartGuide", 1.2);
}

// Whoever has just joined chooses what to do for the place, also in the wood, where this window is hidden.
void UIGame::OnPlayerClass(const std::string& place, bool joined) {
  if (joined && !PlaceSystem::IsPlaceNew(place)) GameBase::active->StartRoutine(ShowDuties(), "ShowDuties");
}

// Much happens at once; it is enough to look when it is over.
void UIGame::OnMaybeNew() {
  if (!CallWaits("LookForWindows")) CallLater("LookForWindows", 0.1);
}
void UIGame::LookForWindows() {
  if (!GameBase::active->Over()) Meetings::Refresh();
}

// Who begins a life says who they are; the first time it is the first step of the guide. Whoever carries on has been
// told so before, and has a name already.
void UIGame::StartGuide() {
  if (GameUtil::CurGame()->Over() || App::UI()->IsShowing("UIDialogUserEdit")) return;
  App::Data()->Guide(0);
  if (UIDialogUserEdit::IsDue() && UIDialogUserEdit::HasName() && EventLog::Busy()) return CallLater("StartGuide", 0.2);
  GameUtil::AskWhoYouAre();
}
