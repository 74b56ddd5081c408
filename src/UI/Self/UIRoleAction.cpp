/*
 * Shows the player's breath and stamina, lets them set how much breath goes into a blow, and
 * trades breath for stamina. Each command changes the role first and then calls Refresh, which
 * reads everything back.
 */
#include "UI/Self/UIRoleAction.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/InputField.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"

MEMBERS(UIRoleAction, UIWindow, textFp, textSp, textFpAdd, progFp, progSp, inputFpAdd, CmdRelax, CmdMaxAdd,
        OnFpAddEdited)

namespace {
using GameUtil::Player;
std::string Big(int64_t value) { return GameUtil::BigNumText(value); }
// A whole of zero counts as 1, so the bar never divides by zero.
float Share(int part, int whole) { return static_cast<float>(part) / static_cast<float>(std::max(1, whole)); }
}  // namespace

void UIRoleAction::OnShow() {
  UIWindow::OnShow();
  PopIn();
  Refresh();
}

void UIRoleAction::Refresh() {
  Role& me = *Player();
  textFp->SetTextFormat({me.Fp(), me.FpMax()});
  progFp->SetFillAmount(Share(me.Fp(), me.FpMax()));
  textSp->SetTextFormat({Big(me.Sp()), Big(me.HpMax())});
  progSp->SetFillAmount(Share(me.Sp(), me.HpMax()));
  textFpAdd->SetTextFormat({Big(me.FpOut())});
  inputFpAdd->SetText(std::to_string(me.FpAdd()));
}

void UIRoleAction::CmdMaxAdd() { OnFpAddEdited(std::to_string(Player()->FpOut())); }

void UIRoleAction::OnFpAddEdited(const std::string& text) {
  // With 120 as the most, 500 becomes 120 and -5 becomes 0. Refresh then puts the accepted number
  // back into the field.
  Player()->SetFpAdd(std::clamp(Value(text).ToInt(), 0, Player()->FpOut()));
  Refresh();
}

void UIRoleAction::CmdRelax() {
  Role& me = *Player();
  if (me.Fp() < 1) return UITip::ShowTip(3481);
  // Stamina is filled up to present health, not to its maximum, so the tip depends on whether
  // health itself is full.
  if (me.Sp() >= me.Hp()) return UITip::ShowTip(me.Hp() == me.HpMax() ? 3486 : 3487);
  const int before = me.Sp();
  me.Relax();
  Refresh();
  UITip::ShowTip(C::Format(3488, {me.Sp() - before}));
}
