/*
 * Holds the letters of the last answer and shows them as a list. Opening the window asks the
 * server, and the events for a list, a reading and a removal then each refresh the rows and the
 * count.
 */
#include "UI/Net/UIEmail.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"

MEMBERS(UIEmail, UIWindow, list, textNum, textNobody)

void UIEmail::OnAwake() {
  UIWindow::OnAwake();
  handle(NetHandler::EVENT_EMAIL_GET, {this, &UIEmail::OnEmailList});
  handle(NetHandler::EVENT_EMAIL_READ, {this, &UIEmail::OnEmailRead});
  handle(NetHandler::EVENT_EMAIL_REMOVE, {this, &UIEmail::OnEmailRemoved});
}

void UIEmail::OnShow() {
  UIWindow::OnShow();
  PopIn();
  NetHandler::SendEmailGet();
}

void UIEmail::OnEmailList(Args& args) {
  letters = FromValue<std::vector<Ref<EmailData>>>(args.at(0));
  list->UpdateData(letters);
  ShowCount();
}

void UIEmail::ShowCount() {
  // Counts the letters for which HasGifts holds, not all of them.
  textNum->SetTextFormat({std::count_if(letters.begin(), letters.end(), [](auto& one) { return one->HasGifts(); })});
  textNobody->Owner()->SetActive(letters.empty());
}

void UIEmail::OnEmailRead(const std::string&) {
  list->UpdateAll();
  ShowCount();
}

void UIEmail::OnEmailRemoved(const std::string& id) {
  // Taken out here without asking for the whole list again. An id that is not there changes
  // nothing.
  std::erase_if(letters, [&](auto& one) { return one->id == id; });
  list->UpdateData(letters);
  ShowCount();
}
