/*
 * Shows how much breath the player has, how much warm and cool is gathered, and what each button
 * would add at the effort set in the window. Refresh redraws everything from a new Breath, on
 * activation and on the window's eSpeed event. A press works out its step anew, hands it to Take,
 * and then tells the window through OnSlider. The one thing the page remembers is `beyond`, the
 * player's consent to gather past the limit.
 */
#include "UI/Growth/UIPageFpMake.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UIDialog.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UIRoleMakeFp.h"

MEMBERS(UIPageFpMake, PageBase, imageFp, imagePos, imageNeg, textFp, textPos, textNeg, btnFpAdd, btnPosAdd, btnNegAdd,
        btnMake, textFpLimit, textFpType, step, OnBtnPosAdd, OnBtnNegAdd, OnBtnMake, OnBtnMakeEasy, OnBtnFpAdd)

namespace {
constexpr int kRoom = 25135, kGather = 25136, kSettle = 25137, kFill = 25138, kMoreRoom = 25139, kKind = 25140,
              kFull = 25191;

void ShowBar(Box* bar, Text* number, int amount, int most) {
  // A limit of zero would divide by zero; counted as 1, it gives an empty bar for an amount of 0.
  bar->SetFillAmount(static_cast<float>(amount) / static_cast<float>(std::max(1, most)));
  number->SetText(GameUtil::BigNumText(amount) + " / " + GameUtil::BigNumText(most));
}
}  // namespace

void UIPageFpMake::OnAwake() {
  PageBase::OnAwake();
  handle(UIRoleMakeFp::eSpeed, {this, &UIPageFpMake::Refresh});
}

void UIPageFpMake::OnActivate() {
  PageBase::OnActivate();
  // The consent holds until the page is next activated, and then has to be asked for again.
  beyond = false;
  Refresh();
}

// Built anew for each use, so it follows the current player and skill. Both are dereferenced here,
// so they must exist; Refresh checks the window and its skill before it calls this.
Breath UIPageFpMake::Now() const { return {*GameUtil::Player(), *WindowAs<UIRoleMakeFp>()->Skill()}; }
int64_t UIPageFpMake::Effort() const { return WindowAs<UIRoleMakeFp>()->Effort(); }

void UIPageFpMake::Refresh() {
  auto window = WindowAs<UIRoleMakeFp>();
  // The speed event can arrive while the page is hidden or the window has no skill yet.
  if (!Owner()->Active() || !window || !window->Skill()) return;
  Role& me = *GameUtil::Player();
  const Breath breath = Now();
  ShowBar(imageFp.Get(), textFp.Get(), me.Fp(), me.FpMax());
  ShowButton(btnFpAdd.Get(), breath.Fill(Effort()), kFill);
  ShowSide(Breath::Warm, imagePos.Get(), textPos.Get(), btnPosAdd.Get());
  ShowSide(Breath::Cool, imageNeg.Get(), textNeg.Get(), btnNegAdd.Get());
  ShowButton(btnMake.Get(), breath.Settle(), kSettle);
  textFpLimit->SetTextRaw(C::Format(me.FpMax() < me.FpLimit() ? kRoom : kFull,
                                    {GameUtil::BigNumText(me.FpMax()), GameUtil::BigNumText(me.FpLimit())}));
  textFpType->SetTextRaw(C::Format(kKind, {SkillFp::GetFpTypeName(me.FpType())}));
  // The first gain of this step is read as the growth in room, so it must have at least one;
  // ShowButton needs the same of its steps.
  const Step all = breath.All(Effort());
  step->Show(all, me, C::Format(kMoreRoom, {GameUtil::BigNumText(all.gains[0].after - all.gains[0].before)}), "");
}

// The button is labelled from the same Gather call, `beyond` included, that a press would make, so
// the two agree as long as the effort is unchanged.
void UIPageFpMake::ShowSide(Breath::Side side, Box* amount, Text* number, SceneObject* button) {
  const Breath breath = Now();
  ShowBar(amount, number, breath.Gathered(side), breath.Most(side));
  ShowButton(button, breath.Gather(side, Effort(), beyond), kGather);
}

// What can't be done now says why when it is tapped.
void UIPageFpMake::ShowButton(SceneObject* button, const Step& step, int words) {
  // A step that adds nothing leaves the number out: 40 to 55 shows a gain of 15, while 40 to 40
  // shows just the words.
  const int gain = step.gains[0].after - step.gains[0].before;
  button->Find("label")->Get<TextCtrl>()->SetTextRaw(
      C::Format(words, {gain > 0 ? " " + GameUtil::BigNumText(gain, 1, true) : ""}));
}

void UIPageFpMake::Gather(Breath::Side side) {
  const Breath breath = Now();
  // Below the limit, or once the player has agreed, it gathers without asking. At 100 of 100 the
  // question comes first.
  if (beyond || breath.Gathered(side) < breath.Most(side)) return Take(breath.Gather(side, Effort(), beyond));
  // The answer sets `beyond` before it calls Gather again; without that the second call would ask
  // the same question once more.
  UIDialog::Ask(C::Text(3438), {this, [this, side] {
                                  beyond = true;
                                  Gather(side);
                                }});
}

// The step is carried out first and the window told after, so whatever OnSlider sets off already
// finds the new amounts.
void UIPageFpMake::Take(const Step& taken) {
  Now().Take(taken);
  WindowAs<UIRoleMakeFp>()->OnSlider(0);
}

// The steps are worked out at the moment of the press and not kept from the last Refresh, which
// may have seen other amounts.
void UIPageFpMake::OnBtnMake() { Take(Now().Settle()); }
void UIPageFpMake::OnBtnMakeEasy() { Take(Now().All(Effort())); }
void UIPageFpMake::OnBtnFpAdd() { Take(Now().Fill(Effort())); }
