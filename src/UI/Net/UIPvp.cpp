/*
 * Shows the opponents on one of two boards and takes a bout from challenge to result. OnTab sends
 * the player's own record and asks for the list, and OnNetList keeps the rows that OnFightStart
 * later searches for the opponent. Challenge asks the server to begin, OnOver reports the winner,
 * and the end event asks for the list again. useNewForm decides whether the record kept from the
 * server is fought with.
 */
#include "UI/Net/UIPvp.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/Toggle.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/Pictures.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/Life/GameSmall.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"
#include "Game/System/Battle/BattleSystem.h"
#include "Game/System/Battle/StoredFights.h"
#include "Game/System/Inherit/InheritSystem.h"

MEMBERS(UIPvp, UIWindow, list, icon, tab, toggleUseNewForm, textTimes, textNobody, OnTab)

const UIPvp::Board& UIPvp::CurBoard() const {
  static constexpr Board kBoards[] = {{".pvp0", 0}, {".pvp1", 1}};
  // Any selection but tab 1 gives the first board, so the index stays within the two.
  return kBoards[tab->CurSel() == 1];
}

// Who may not fight yet is nobody's opponent either.
std::string UIPvp::PlayerRec() const {
  if (!GameUtil::Player()->MayFight()) return "";
  return GameUtil::CurGame()->GetPlayerRec(static_cast<GameSmall::PlayerRecKind>(CurBoard().record));
}

void UIPvp::OnAwake() {
  UIWindow::OnAwake();
  // The lambda captures nothing, so useNewForm is shared and outlasts this window. OnShow
  // therefore puts it back into the toggle.
  toggleUseNewForm->onValueChanged.Add(GameCallback(this, [](bool on) { useNewForm = on; }));
  handle(NetHandler::EVENT_PVP_LIST, {this, &UIPvp::OnNetList});
  handle(NetHandler::EVENT_PVP_FIGHT_START, {this, &UIPvp::OnFightStart});
  handle(NetHandler::EVENT_PVP_FIGHT_END, {this, [this] { OnTab(tab->CurSel()); }});
}

void UIPvp::OnShow() {
  UIWindow::OnShow();
  PopIn();
  toggleUseNewForm->SetSilently(useNewForm);
  // Until the list arrives there are no tries, so Challenge refuses.
  SetTimes(0);
  OnTab(tab->CurSel());
}

void UIPvp::OnTab(int index) {
  if (IsShowing() && GameUtil::Player()) NetHandler::SendPvpGetList(CurBoard().key, PlayerRec(), index);
}

// The answer for another tab changes nothing: its people could not be found when a bout begins. Without one nobody
// stands there.
void UIPvp::OnNetList(Ref<SPvpGetList> reply) {
  const bool answered = !!reply;
  if (!answered) reply = Make<SPvpGetList>(), reply->session = tab->CurSel();
  if (reply->session != tab->CurSel()) return;
  rows = reply->arr;
  MyRank = reply->my;
  MyRec = reply->formation;
  SetTimes(reply->times);
  list->UpdateData(rows);
  // An answer that failed to come is not the same as an empty board, so the text stays hidden
  // then.
  textNobody->Owner()->SetActive(answered && rows.empty());
  icon->Owner()->SetActive(!rows.empty());
  if (!rows.empty()) icon->SetSprite(GameUtil::NamedIcon(rows[0]->ShownIcon(), rows[0]->ShownName()));
}

void UIPvp::SetTimes(int times) {
  Times = times;
  textTimes->SetTextFormat({times});
}

Found<PvpData> UIPvp::Find(const std::string& rid) const {
  const auto at = std::ranges::find_if(rows, [&](auto& one) { return one->rid == rid; });
  return at == rows.end() ? nullptr : at->Get();
}

// --- A bout

void UIPvp::Challenge(const std::string& rid) {
  constexpr int kTooYoung = 24000, kLifeIsFull = 4195, kNoneLeft = 3910, kWillBeStored = 3917;
  auto inherit = InheritSystem::active.Get();
  // The player's own row does nothing. The checks after it each give their reason in a tip, and
  // nothing is sent until all are passed.
  if (rid == App::Data()->rid()) return;
  if (!GameUtil::Player()->MayFight()) return UITip::ShowTip(kTooYoung);
  if (inherit && !inherit->CanPvp()) return UITip::ShowTip(kLifeIsFull);
  if (Times < 1) return UITip::ShowTip(kNoneLeft);
  const GameCallback begin = {this, [this, rid] { NetHandler::SendPvpFightStart(rid, CurBoard().key); }};
  // Begins at once unless the new formation is on and its warning has not been accepted yet. Only
  // accepting sets the flag, so who declines is asked again.
  if (!useNewForm || warnUseNewForm) return void(begin());
  UIDialog::ShowDialog2(kWillBeStored, -1, 0, {}, 0, {this, [begin] {
                                                        warnUseNewForm = true;
                                                        begin();
                                                      }});
}

void UIPvp::OnFightStart(Ref<SPvpFightStart> reply) {
  auto opponent = Find(reply->other);
  // The list may have changed since the challenge. An opponent who is no longer in it cannot be
  // named or pictured, and no bout starts.
  if (!opponent) return;
  GameUtil::StartRecordFight(useNewForm ? "" : MyRec, reply->formation, opponent->ShownName(), opponent->ShownIcon(),
                             {this, [this, other = reply->other](int winner) { OnOver(other, winner); }},
                             CurBoard().record);
}

// 0 is the one who asked. What could not be fought was no bout.
void UIPvp::OnOver(const std::string& other, int winner) {
  if (winner == BattleSystem::Undecided) return UITip::ShowTip(3904);
  // Counted down here at once, so that the number is right before the next list brings the
  // server's own.
  SetTimes(Times - 1);
  if (auto inherit = InheritSystem::active.Get()) ++inherit->pvp;
  // From now on this is the formation the server is sent, so MyRec follows it and a bout with the
  // toggle off uses the same.
  if (useNewForm) MyRec = PlayerRec();
  NetHandler::SendPvpFightEnd(other, winner, CurBoard().key, useNewForm ? MyRec : "");
}
