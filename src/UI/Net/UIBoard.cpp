/*
 * Asks the server for the board of the open tab and shows what comes back. OnTab sends the
 * player's score along with a session number, and OnNetList accepts only the answer that bears the
 * number of the tab open by then. OnHide forgets what was asked, so the next opening asks again.
 */
#include "UI/Net/UIBoard.h"

#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Account/DataSystem.h"
#include "Game/Net/NetHandler.h"

MEMBERS(UIBoard, UIWindow, list, tab, textMy, textNobody, OnTab)

void UIBoard::OnAwake() {
  UIWindow::OnAwake();
  handle(NetHandler::EVENT_RANK, {this, &UIBoard::OnNetList});
}

void UIBoard::OnShow() {
  UIWindow::OnShow();
  PopIn();
  OnTab(tab->CurSel());
}

void UIBoard::OnHide() {
  UIWindow::OnHide();
  asked_ = -1;
}

void UIBoard::OnTab(int index) {
  // The exchange stands last, so a call that is refused for a hidden window or a bad index does
  // not count as asked.
  if (!IsShowing() || index < 0 || index >= std::ssize(kinds_) || std::exchange(asked_, index) == index) return;
  const Kind& kind = kinds_[static_cast<size_t>(index)];
  // With a firstSession_ of 10, tab 2 asks as 12. Boards that listen to the same event need ranges
  // that do not overlap.
  NetHandler::SendRank(kind.score ? kind.score() : 0, kind.key, kind.record ? kind.record() : "", firstSession_ + index,
                       kind.versioned);
}

// An answer may come when another tab is open by then. Without one, those that stand there belong to another tab and
// go.
void UIBoard::OnNetList(Args& args) {
  const bool answered = args.size() >= 3;
  if (answered && args[2].ToInt() != firstSession_ + tab->CurSel()) return;
  // These three are set before the list is filled, for rows that read them.
  MyRid = App::Data()->rid();
  MyRank = answered ? args[1].ToInt() : -1;
  RankItemNumId = kinds_[static_cast<size_t>(tab->CurSel())].numText;
  auto rows = answered ? args[0].To<JsonArray>() : nullptr;
  list->UpdateData(rows ? rows : Make<JsonArray>());
  // Shown only for an answer that is truly empty, not when no answer came.
  textNobody->Owner()->SetActive(answered && list->ItemCount() == 0);
  textMy->Owner()->SetActive(MyRank >= 0 && list->ItemCount() > 0);
  textMy->SetTextFormat({MyRank + 1});
}
