/*
 * Sends a check whenever it is shown and closes when the event brings the answer. A good one needs
 * nothing more; a bad one shows a tip and changes to the login scene.
 */
#include "UI/Net/UIStartCheck.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Net/NetHandler.h"

MEMBERS(UIStartCheck, UIWindow)

void UIStartCheck::OnAwake() {
  UIWindow::OnAwake();
  handle(DataSystem::EVENT_START_CHECK, {this, &UIStartCheck::OnStartCheck}, App::Data().Get());
}

void UIStartCheck::OnShow() {
  UIWindow::OnShow();
  PopIn();
  NetHandler::SendStartCheck();
}

// An older one stays in its slot, as it is.
void UIStartCheck::OnStartCheck(bool good) {
  Hide();
  if (good) return;
  UITip::ShowTip(3493);
  App::ChangeScene("login");
}
