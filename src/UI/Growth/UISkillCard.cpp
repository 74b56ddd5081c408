/*
 * Fills the card of a skill with its grade and stars, its progress, and the price and gain of the
 * next practice step. OnInit does this on top of what UIThingItem sets up, and stops there if the
 * data is no skill.
 */
#include "UI/Growth/UISkillCard.h"

#include "Engine/UI/Image.h"
#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Growth/Practice.h"

MEMBERS(UISkillCard, UIThingItem, textCost, textGain, textLevel, prog)

namespace {
constexpr int kCost = 25022, kPower = 25009, kNotWorn = 25012, kInUse = 25023, kWrongWeapon = 24570, kGrade = 25024;
}  // namespace

void UISkillCard::OnInit() {
  UIThingItem::OnInit();
  auto skill = data.To<Skill>();
  if (!skill) return;
  std::string about = C::Format(kGrade, {skill->Quality()}) + " · " + GameUtil::StarText(skill->Star());
  auto attack = As<SkillAtk>(skill);
  // For an attack in use that does not suit the owner's weapon, the red warning takes the place of
  // the words for being in use.
  if (skill->eq && attack && !attack->owner->CheckWeaponFlag(attack->Param4()))
    about += " · <color=red>" + C::Text(kWrongWeapon) + "</color>";
  else if (skill->eq)
    about += " · " + C::Text(kInUse);
  desc->SetTextRaw(about);
  desc->t().SetColor(Color::Named("quiet"));
  textLevel->SetTextFormat({skill->Level(), skill->MaxLevel()});
  // Progress within the level counts too: level 12 with 0.5 out of 50 fills a quarter.
  prog->SetFillAmount((static_cast<float>(skill->Level()) + skill->Prog()) /
                      static_cast<float>(std::max(1, skill->MaxLevel())));
  const Step step = Practice(*skill).Next();
  const bool may = step.refusal.empty();
  // A refusal stands where the price would be, and the gain is then left empty.
  textCost->SetTextRaw(may ? C::Format(kCost, {GameUtil::BigNumText(step.money), GameUtil::BigNumText(step.effort)})
                           : step.refusal);
  textGain->SetTextRaw(!may        ? ""
                       : skill->eq ? C::Format(kPower, {GameUtil::BigNumText(step.power)})
                                   : C::Text(kNotWorn));
  textGain->t().SetColor(Color::Named(skill->eq ? "good" : "quiet"));
}
