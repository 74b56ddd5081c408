/*
 * Shows the account's money and leads to buying it or taking it out. OnInit keeps nothing and
 * reads the amount from App::Data(), so it can simply run again at the start and on each PayMoney
 * event.
 */
#include "UI/Pay/UIMoneyItem.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"

MEMBERS(UIMoneyItem, ListCtrlItem, textNum, btnImport)

void UIMoneyItem::OnAwake() {
  ListCtrlItem::OnAwake();
  handle(Event::PayMoney, {this, &UIMoneyItem::OnInit});
}

void UIMoneyItem::OnStartHook() {
  ListCtrlItem::OnStartHook();
  OnInit();
}

void UIMoneyItem::OnInit() {
  const int money = App::Data()->Money();
  textNum->SetTextFormat({money});
  btnImport->SetActive(money > 0);
}

void UIMoneyItem::OnSelect(const std::string& button) {
  if (button == "buy") GameUtil::OpenPay();
  // Reads the amount anew instead of relying on the button's state.
  if (button == "use" && App::Data()->Money() > 0) GameUtil::ShowWindow("UIDialogMoney");
}
