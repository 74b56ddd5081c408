/*
 * Shows the account's id and login state as a row, and offers the way in or out. Refresh redraws
 * all of it from the stored data, both when the row is filled and on each event for login, logout
 * and connection.
 */
#include "UI/Net/UINetAccountItem.h"

#include "Framework/App/App.h"
#include "Framework/System/SDK/SDKSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Account/DataSystem.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/GameWindows.h"
#include "Game/Net/NetHandler.h"

MEMBERS(UINetAccountItem, ListCtrlItem, textNum, textHasLogin, textLogin)

void UINetAccountItem::OnAwake() {
  ListCtrlItem::OnAwake();
  handle(NetHandler::EVENT_LOGIN, {this, &UINetAccountItem::Refresh});
  handle("acc_logout", {this, &UINetAccountItem::Refresh});
  handle(DataSystem::EVENT_CONNECT, {this, &UINetAccountItem::Refresh}, App::Data().Get());
}

void UINetAccountItem::Refresh() {
  auto data = App::Data();
  textNum->SetTextFormat({data->rid()});
  textNum->Owner()->SetActive(!data->rid().empty());
  textHasLogin->SetText(data->HasLogin() ? 3130 : 3131);
  // The same condition chooses the action in OnSelect, so change both together. Somebody logged in
  // where canLogout is false sees 3111 and gets LoginAccount.
  textLogin->SetText(SDKSystem::canLogout() && data->HasLogin() ? 4769 : 3111);
}

void UINetAccountItem::OnSelect(const std::string& button) {
  if (button == "info") GameUtil::ShowWindow("UIAccountInfo");
  if (button != "login") return;
  if (SDKSystem::canLogout() && App::Data()->HasLogin())
    SDKSystem::logout();
  else
    GameUtil::LoginAccount();
}
