/*
 * Lets the player choose what to give for the next star of a skill, shows what the choice adds up
 * to, and makes the exchange. OnActivate builds a StarRaise from the window's skill and master,
 * and Refresh hands it to the list, whose "chosen" event leads to ShowStep. Preview and purchase
 * read the same choice from the list, so the page keeps no copy of it.
 */
#include "UI/Growth/UIPageSkillStar.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "UI/Growth/MaterialList.h"
#include "UI/Growth/StepCtrl.h"
#include "UI/Growth/UISkillUp.h"

MEMBERS(UIPageSkillStar, PageBase, textStar, textCostExp, textLearn, hint, listThings, tip, btnSelect, step,
        OnBtnSelect, OnBtnStar)

namespace {
constexpr int kPower = 25009, kNotWorn = 25012, kFrom = 25039, kSaves = 25302;
}  // namespace

void UIPageSkillStar::OnAwake() {
  PageBase::OnAwake();
  handle("chosen", {this, &UIPageSkillStar::ShowStep}, listThings.Get());
}

void UIPageSkillStar::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UISkillUp>();
  if (!window || !window->Skill()) return;
  raise.emplace(*window->Skill(), window->Master().Get());
  Refresh();
}

void UIPageSkillStar::Refresh() {
  auto skill = WindowAs<UISkillUp>()->Skill();
  // At the last star there is no next one to name, so the headline shows the present stars alone
  // and the parts about the cost are hidden.
  const bool top = skill->Star() >= skill->MaxStar();
  textStar->SetTextRaw(
      top ? StringUtil::Headline(GameUtil::StarText(skill->Star()))
          : C::Format(kFrom, {GameUtil::StarText(skill->Star()), GameUtil::StarText(skill->Star() + 1)}));
  textCostExp->Owner()->SetActive(!top);
  hint->SetActive(!top);
  listThings->Show(*raise);
  tip->SetActive(!top && listThings->Empty());
  btnSelect->SetActive(!raise->Enough().Empty());
  auto master = WindowAs<UISkillUp>()->Master();
  // A saving under 0.005 counts as none, since 0.004 would read as 0 percent. The check for a
  // master in here is also what allows its name to be used below.
  const bool saves = !top && master && raise->Off() >= 0.005f;
  textLearn->Owner()->SetActive(saves);
  if (saves)
    textLearn->SetTextRaw(C::Format(kSaves, {master->DisplayName(), StringUtil::PercentText(raise->Off(), 0, false)}));
}

void UIPageSkillStar::ShowStep() {
  const auto& given = listThings->Chosen();
  textCostExp->SetTextFormat({raise->Points(given), raise->Need()});
  const Step next = raise->Next(given);
  auto skill = WindowAs<UISkillUp>()->Skill();
  const std::string brings = skill->eq ? C::Format(kPower, {GameUtil::BigNumText(next.power)}) : C::Text(kNotWorn);
  step->Show(next, *skill->owner, brings, "");
}

void UIPageSkillStar::OnBtnSelect() { listThings->ChooseEnough(); }

void UIPageSkillStar::OnBtnStar() {
  // A Take that fails makes no sound, but the page is drawn again either way. Refresh goes on with
  // the present raise; a new one is built in OnActivate.
  if (raise->Take(listThings->Chosen())) App::Sound()->PlayEffect(9);
  if (raise) Refresh();
}
