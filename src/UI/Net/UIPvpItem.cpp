/*
 * Fills one row of the bout list from its PvpData and passes a tap on to the window's Challenge
 * with the rid of that row. One comparison of rids tells whether the row is the player's own, and
 * its colour, rank and button all follow from that.
 */
#include "UI/Net/UIPvpItem.h"

#include "Engine/UI/Image.h"
#include "Framework/App/App.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Account/DataSystem.h"
#include "Game/Common/Pictures.h"
#include "Game/Common/Words.h"
#include "Game/Net/Messages.h"
#include "UI/Net/UIPvp.h"

MEMBERS(UIPvpItem, ListCtrlItem, icon, name, num, rank, btn)

void UIPvpItem::OnInit() {
  constexpr int kPower = 2015;
  auto other = data.To<PvpData>();
  const bool mine = other->rid == App::Data()->rid();
  const std::string shown = other->ShownName();
  name->SetTextRaw(shown);
  name->t().SetColor(Color::Named(mine ? "lime" : "ink"));
  num->SetTextFormatId(kPower, {GameUtil::BigNumText(other->power)});
  // Ranks count from 0 and are shown from 1: a MyRank of 4 reads "5".
  rank->SetTextRaw(std::to_string((mine ? WindowAs<UIPvp>()->MyRank : other->rank) + 1));
  icon->SetSprite(GameUtil::NamedIcon(other->ShownIcon(), shown));
  btn->SetActive(!mine);
}

void UIPvpItem::OnSelect(const std::string& button) {
  if (button == "use" || button == "bg") WindowAs<UIPvp>()->Challenge(data.To<PvpData>()->rid);
}
