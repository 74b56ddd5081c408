#include "UI/Home/UIGame.h"

#include "Engine/Core/Texts.h"
#include "Engine/Scene/Animator.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/UIContainer.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameUtil.h"
#include "Game/Common/Meetings.h"
#include "Game/System/Inherit/InheritSystem.h"
#include "GameFramework/Account/DataSystem.h"
#include "GameFramework/Small/GameSmall.h"

MEMBERS(UIGame, UIWindow, tab, OnBtnPause, StartGuide, LookForWindows)

void UIGame::OnAwake() {
  UIWindow::OnAwake();
  handle(Event::GamePause, {this, &UIGame::OnBtnPause});
  handle(Event::GameResume, {this, &UIGame::OnResumeEvent});
  handle(Event::GameReplay, {this, &UIGame::OnReplayEvent});
  handle(Event::GameNext, {this, &UIGame::OnNextEvent});
  handle(Event::GameStart, {this, &UIGame::OnStartEvent});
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
    tab->SetCurSel(ClassExtention::ToInt(Split(windowParam, ";")[0]));
  }
  if (auto animator = Owner()->Get<Animator>(); animator && __Active()) animator->SetEnabled(false);
}

void UIGame::OnBtnPause() {
  auto game = GameBase::active;
  if (!game || game->Paused() || game->Over()) return;
  game->PauseGame(true);
  App::UI()->Show("UIPause");
}

void UIGame::OnResumeEvent() { GameBase::active->PauseGame(false); }
void UIGame::OnReplayEvent() { GameBase::active->RestartGame(); }

// The lives of this game have no levels: what follows is another life.
void UIGame::OnNextEvent() { GameBase::active->RestartGame(); }

void UIGame::OnStartEvent() {
  tab->SetCurSel(0);
  Meetings::Begin();
  CancelCalls("StartGuide");
  CallLater("StartGuide", 1.2);
}

// Much happens at once; it is enough to look when it is over.
void UIGame::OnMaybeNew() {
  if (!CallWaits("LookForWindows")) CallLater("LookForWindows", 0.1);
}
void UIGame::LookForWindows() {
  if (!GameBase::active->Over()) Meetings::Refresh();
}

// Who begins a life that nobody has handed down says who they are. The first time it is the first step of the guide.
void UIGame::StartGuide() {
  if (GameUtil::CurGame()->Over()) return;
  auto ui = App::UI();
  App::Data()->Guide(0);
  const bool handedDown = InheritSystem::active && InheritSystem::active->Week() > 0;
  if (GameUtil::CurGame()->Loaded || handedDown || ui->IsShowing("UIDialogUserEdit")) return;
  ui->Show("UIDialogUserEdit", ui->GetContainer(WindowLevel::Front1)->container());
}
