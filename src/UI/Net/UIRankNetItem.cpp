/*
 * Draws somebody's row on a board, and on a tap fetches that life and shows it. Request and answer
 * are apart: OnSelect sends the rid, the answer comes as an event that each row listens for, and a
 * row whose entry has that rid opens the result. UIRankScoreItem fills its row the same way and
 * adds medals.
 */
#include "UI/Net/UIRankNetItem.h"

#include "Engine/UI/Graphic.h"
#include "Engine/UI/Image.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Words.h"
#include "Game/Net/Messages.h"
#include "Game/Net/NetHandler.h"
#include "UI/Home/UIResult.h"
#include "UI/Net/UIRankScore.h"

MEMBERS(UIRankNetItem, ListCtrlItem, icon, name, num, rank)
MEMBERS(UIRankScoreItem, UIRankNetItem, tag, textTag)

void UIRankNetItem::OnAwake() {
  ListCtrlItem::OnAwake();
  handle(NetHandler::EVENT_REC_RANK, {this, &UIRankNetItem::OnRecordRank});
}

void UIRankNetItem::OnInit() {
  auto entry = data.To<RankData>();
  auto board = WindowAs<UIBoard>();
  const bool mine = entry->rid == board->MyRid;
  const std::string shown = entry->ShownName();
  name->SetTextRaw(shown);
  name->t().SetColor(Color::Named(mine ? "lime" : "ink"));
  num->SetTextFormatId(board->RankItemNumId, {GameUtil::BigNumText(Value(entry->score).ToLong())});
  // The player's own row prefers the board's MyRank, unless that is negative; others go by their
  // place in the list, so index 4 reads "5".
  rank->SetTextRaw(std::to_string((mine && board->MyRank >= 0 ? board->MyRank : Index()) + 1));
  icon->SetSprite(GameUtil::NamedIcon(entry->ShownIcon(), shown));
}

// Only the board of power keeps lives; it is asked from every tab.
void UIRankNetItem::OnSelect(const std::string& button) {
  if (button == "bg") NetHandler::SendRecordRankGet(data.To<RankData>()->rid, ".power");
}

void UIRankNetItem::OnRecordRank(const std::string& rid, const std::string& record) {
  auto entry = data.To<RankData>();
  // The event may find a row without an entry, so that is checked before the rid.
  if (entry && entry->rid == rid) UIResult::ShowOther({record, entry->ShownName(), entry->ShownIcon()});
}

void UIRankScoreItem::OnInit() {
  UIRankNetItem::OnInit();
  constexpr int kFirst = 4417, kMedals = 3;
  auto board = WindowAs<UIRankScore>();
  const auto index = static_cast<size_t>(Index());
  tag->SetActive(index < kMedals);
  if (index >= kMedals) return;
  // Indexes 0 to 2 give the texts 4417 to 4419.
  textTag->SetText(kFirst + Index());
  // With fewer colours than medals, the rest keep the colour they have.
  if (index < board->colors.size()) tag->Get<Graphic>()->SetColor(board->colors[index]);
}
