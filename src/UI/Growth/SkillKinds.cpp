/*
 * Fills each tab's card with the skill that a role carries of that kind, taking the tab's index as
 * the kind, so the order of the toggles has to match the numbering of kinds.
 */
#include "UI/Growth/SkillKinds.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "UI/Common/IconCtrl.h"

void ShowSkillKinds(TabCtrl& kinds, Role& of) {
  constexpr int kNothing = 25020, kUnused = 25225;
  for (int i = 0; i < std::ssize(kinds.toggles); ++i) {
    SceneObject* card = kinds.toggles[static_cast<size_t>(i)]->Owner();
    auto* carried = dynamic_cast<Skill*>(of.GetSkill(i).Get());
    // With nothing carried, the text tells apart having no skill of the kind and having some but
    // using none.
    card->Find("name")->Get<TextCtrl>()->SetTextRaw(carried ? carried->DisplayName()
                                                            : C::Text(of.GetSkills(i).empty() ? kNothing : kUnused));
    auto icon = card->GetBelow<IconCtrl>(true);
    icon->Owner()->SetActive(carried != nullptr);
    if (!carried) continue;
    icon->SetSprite(carried->IconSprite());
    icon->SetLevel(carried->Level());
    icon->SetStar(carried->Star());
  }
}
