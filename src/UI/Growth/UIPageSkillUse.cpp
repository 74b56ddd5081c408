#include "UI/Growth/UIPageSkillUse.h"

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
  textRest->SetTextRaw(C::Text(3987) + " " + C::Format("{0:f2}", {skill->UseCd()}));
  textBreath->SetTextRaw(C::Text(3988) + " " + StringUtil::PercentText(skill->UseFpRatio(), 0, false));
  textEffect->SetTextRaw(skill->EffectsDesc());
  textDesc->SetTextRaw(skill->Desc());
}
