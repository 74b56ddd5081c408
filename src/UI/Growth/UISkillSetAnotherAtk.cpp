/*
 * Sets the skill and the weapon with which a trick strikes again. OnShow looks the trick up by
 * windowParam, and everything else relies on its having been found. Each button offers things of
 * the trick's owner; the choice is written to the trick at once, and Refresh then draws both slots
 * and the power that comes of them.
 */
#include "UI/Growth/UISkillSetAnotherAtk.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Equipment.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Thing/UIThingSelect.h"

MEMBERS(UISkillSetAnotherAtk, UIWindow, textPower, name1, name2, icon1, icon2, OnBtnSelSkillAtk, OnBtnSelWeapon)

void UISkillSetAnotherAtk::OnShow() {
  UIWindow::OnShow();
  // The cast gives null for a thing of another type just as for none at all, and either way the
  // window closes.
  skill = dynamic_cast<SkillSpecial*>(GameUtil::Player()->GetThing(windowParam).Get());
  if (!skill) return Hide();  // there is no such trick
  PopIn();
  Refresh();
}

void UISkillSetAnotherAtk::Refresh() {
  ShowSlot(skill->GetAnotherAtk().Get(), *icon1, *name1);
  ShowSlot(skill->GetAnotherWeapon().Get(), *icon2, *name2);
  textPower->SetTextFormat({skill->DisplayName(), GameUtil::BigNumText(skill->Power())});
}

void UISkillSetAnotherAtk::ShowSlot(Thing* thing, IconCtrl& icon, TextCtrl& name) {
  icon.Owner()->SetActive(thing != nullptr);
  name.SetTextRaw(thing ? GameUtil::ColorText(thing->Quality(), thing->DisplayName()) : C::Text(25020));
  // An empty slot keeps its old sprite, which does no harm while the parent is hidden.
  if (thing) icon.SetSprite(thing->IconSprite());
}

// Choosing none empties the slot.
void UISkillSetAnotherAtk::OnBtnSelSkillAtk() {
  UIThingSelect::Offer(skill->owner->GetSkills(SkillKind::Atk),
                       {this, [this] {
                          skill->SetAnotherAtk(dynamic_cast<SkillAtk*>(UIThingSelect::Selected().Get()));
                          Refresh();
                        }});
}

void UISkillSetAnotherAtk::OnBtnSelWeapon() {
  auto weapons = skill->owner->GetThings(ThingType::Equipment);
  // Leaves weapons alone, and of those only the ones without eq set.
  std::erase_if(weapons, [](auto& thing) { return thing->Param0() != Equipment::Weapon || thing->eq; });
  UIThingSelect::Offer(weapons, {this, [this] {
                                   skill->SetAnotherWeapon(dynamic_cast<Equipment*>(UIThingSelect::Selected().Get()));
                                   Refresh();
                                 }});
}
