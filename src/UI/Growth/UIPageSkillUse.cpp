/*
 * Fills four texts from the skill of the surrounding window whenever the page is activated, and
 * leaves them as they were if there is no skill.
 */
#include "UI/Growth/UIPageSkillUse.h"

#include "Engine/Core/Numbers.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/StringUtil.h"
#include "UI/Growth/UISkillUp.h"

MEMBERS(UIPageSkillUse, PageBase, textRest, textBreath, textEffect, textDesc)

void UIPageSkillUse::OnActivate() {
  PageBase::OnActivate();
  auto window = WindowAs<UISkillUp>();
  auto skill = window ? window->Skill() : nullptr;
  if (!skill) return;
  // The amount, not the text, decides whether a line is seen: a skill with a rest of 0 has that
  // line hidden.
  auto show = [](const Weak<TextCtrl>& line, int text, float amount, const std::string& value) {
    line->SetTextRaw(C::Text(text) + " " + value);
    line->Owner()->SetActive(amount > 0);
  };
  show(textRest, 3987, skill->UseCd(), NumberText(skill->UseCd()));
  show(textBreath, 3988, skill->UseFpRatio(), StringUtil::PercentText(skill->UseFpRatio(), 0, false));
  textEffect->SetTextRaw(skill->EffectsDesc());
  textDesc->SetTextRaw(skill->Desc());
}
