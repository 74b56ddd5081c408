/*
 * Picks the technique to work with, shows it beside the player's money and mind, and turns the
 * slider into an effort. OnShowBefore picks, OnShow fills the fixed parts and centres the slider,
 * and Refresh redraws the changing figures and emits eSpeed, so that listeners can ask for
 * Effort() again.
 */
#include "UI/Growth/UIRoleMakeFp.h"

#include "Engine/Core/Numbers.h"
#include "Engine/UI/Slider.h"
#include "Framework/Common/Common.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIRoleMakeFp, UIWindow, textSkill, textMoney, textMind, textSpeed, icon, slider, OnSlider)

void UIRoleMakeFp::OnAwake() {
  UIWindow::OnAwake();
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &UIRoleMakeFp::OnThing});
  handle(Event::RoleSetAppoint, {this, &UIRoleMakeFp::Refresh});
  handle(Event::RoleSetFp, {this, &UIRoleMakeFp::Refresh});
}

void UIRoleMakeFp::OnShowBefore() {
  UIWindow::OnShowBefore();
  auto player = GameUtil::Player();
  Ref<SkillFp> worn = player->FpSkill().Get(), chosen = dynamic_cast<SkillFp*>(player->GetThing(windowParam).Get());
  // An id that leads to no SkillFp falls back to the one worn. If that is missing too, OnShow
  // gives a tip and closes.
  skill = chosen ? chosen : worn;
}

void UIRoleMakeFp::OnShow() {
  UIWindow::OnShow();
  if (!skill) return UITip::ShowTip(3445), Hide();
  PopIn();
  icon->SetSprite(skill->IconSprite());
  icon->SetLevel(skill->Level());
  textSkill->SetTextRaw(skill->DisplayName());
  slider->SetValue((slider->minValue + slider->maxValue) / 2);  // the easy button gathers twice with it
  Refresh();
}

int64_t UIRoleMakeFp::Effort() const {
  // Multiplied as double, because a float is exact for whole numbers just up to 16777216. The
  // fraction is cut: half of 1001 is 500.
  return TruncateLong(static_cast<double>(slider->Value01()) * static_cast<double>(GameUtil::Player()->GetMind()));
}

void UIRoleMakeFp::OnSlider(float) {
  if (skill) Refresh();
}

void UIRoleMakeFp::Refresh() {
  if (!skill || !IsShowing()) return;
  auto player = GameUtil::Player();
  textMoney->SetTextFormat({GameUtil::BigNumText(player->Money())});
  textMind->SetTextFormat({GameUtil::BigNumText(player->GetMind())});
  textSpeed->SetTextRaw(C::Format(25134, {GameUtil::BigNumText(Effort())}));
  Common::Emit(eSpeed);
}

void UIRoleMakeFp::OnThing(Ref<Role>, Ref<Thing> thing) {
  if (thing && thing->tid == Counter::Money) Refresh();
  // A technique without an owner can no longer be worked with, whichever thing the event was
  // about.
  if (IsShowing() && skill && !skill->owner) Hide();
}
