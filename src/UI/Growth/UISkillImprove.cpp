/*
 * Rolls the values of a skill's lines anew, on a page inside UISkillUp. The skill is asked of that
 * window each time and not kept here. Refresh shows the lines and then the price, while a changed
 * lock redoes the price alone. A roll ends in a Refresh whatever came of it.
 */
#include "UI/Growth/UISkillImprove.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Growth/Improvement.h"
#include "UI/Growth/LockLines.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UISkillUp.h"

MEMBERS(UISkillImprove, PageBase, lines, textFail, textWakeMoney, step, OnTogPot, OnBtnImprove)

namespace {
constexpr int kChange = 25115;
}  // namespace

void UISkillImprove::OnAwake() {
  PageBase::OnAwake();
  handle("lock", {this, &UISkillImprove::ShowPrice}, lines.Get());
}

void UISkillImprove::OnActivate() {
  PageBase::OnActivate();
  Refresh();
}

void UISkillImprove::OnTogPot(bool on) {
  showsPots = on;
  Refresh();
}

void UISkillImprove::Refresh() {
  auto window = WindowAs<UISkillUp>();
  // ShowPrice reads the skill without asking whether there is one, so this check has to come
  // first.
  if (!window || !window->Skill()) return;
  lines->Show(window->Skill().Get(), LockLines::LinesOf(*window->Skill(), showsPots), true);
  ShowPrice();
}

void UISkillImprove::ShowPrice() {
  auto skill = WindowAs<UISkillUp>()->Skill();
  const Improvement improvement(*skill);
  textFail->SetTextFormat({improvement.BestWithin()});
  textWakeMoney->SetTextFormat({C::GlobalInt(Constant::SkillLockPrice)});
  // Locked lines go into the price, and the number of those still open into the text beside it.
  step->Show(improvement.Next(lines->Locked()), *skill->owner,
             C::Format(kChange, {static_cast<int>(lines->Open().size())}), "");
}

void UISkillImprove::OnBtnImprove() {
  if (Improvement(*WindowAs<UISkillUp>()->Skill()).Take(lines->Locked()) == Improvement::Outcome::Best)
    App::Sound()->PlayEffect(9);
  Refresh();
}
