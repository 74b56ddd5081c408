/*
 * Checks and takes the price of a step. Pay tests everything before it takes anything, so a
 * shortage never leaves a step half paid; the chance plays no part here and is the caller's to
 * roll.
 */
#include "Game/Growth/Step.h"

#include "Framework/System/UI/UITip.h"
#include "Game/Account/GameAccount.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Tips.h"
#include "Game/Entity/Role/Role.h"

bool Step::Payable(Role& payer) const {
  if (payer.Money() < money || payer.GetMind() < effort) return false;
  for (auto [id, count] : things.Each())
    if (payer.CountOf(id.Str()) < count) return false;
  return true;
}

bool Step::Pay(Role& payer) const {
  // Comes before the refusal text, because such a step carries both.
  if (needsStar) return GameUtil::AskRoleStar(), false;
  if (!refusal.empty()) return UITip::ShowTip(refusal), false;
  if (payer.Money() < money) return GameUtil::CheckMoneyOrPay(), false;
  if (!Payable(payer)) return payer.GetMind() < effort ? GameUtil::TipNotEnough() : GameUtil::TipLackThing(), false;
  if (money) payer.SpendMoney(money);
  if (effort) payer.SpendMind(effort);
  for (auto [id, count] : things.Each()) payer.RemoveThing(id.Str(), count);
  return true;
}
