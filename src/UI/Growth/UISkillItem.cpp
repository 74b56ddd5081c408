/*
 * Sells levels of a skill, one at a time, from a row of a list. OnInit fills the row, and a tap on
 * the part "learn" goes through OnSelect to Learn. Learn checks the highest level and then the
 * money before it pays, so a refusal costs nothing; after that it raises the level and shows the
 * next price.
 */
#include "UI/Growth/UISkillItem.h"

#include "Framework/App/App.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/GameUtil.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/Skill.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UISkillItem, ListCtrlItem, icon, name, money, btn, over)

void UISkillItem::OnInit() {
  auto skill = data.To<Skill>();
  if (!skill) return;
  name->SetTextRaw(GameUtil::ColorText(skill->Quality(), skill->DisplayName()));
  icon->SetSprite(skill->IconSprite());
  ShowPrice(*skill);
}

void UISkillItem::ShowPrice(Skill& skill) {
  const bool full = skill.Level() >= skill.MaxLevel();
  icon->SetLevel(skill.Level());
  money->SetTextFormat({GameUtil::BigNumText(skill.LevelMoneyCost())});
  money->Owner()->SetActive(!full);
  btn->SetActive(!full);
  over->SetActive(full);
}

void UISkillItem::OnSelect(const std::string& part) {
  auto skill = data.To<Skill>();
  if (part == "learn" && skill) Learn(*skill);
}

void UISkillItem::Learn(Skill& skill) {
  if (skill.Level() >= skill.MaxLevel()) return UITip::ShowTip(2023);
  const int price = skill.LevelMoneyCost();
  if (!GameUtil::CanAfford(GameUtil::Player()->Money(), price)) return GameUtil::CheckMoneyOrPay();
  GameUtil::Player()->SpendMoney(price);
  // Taken before the level rises, so that the tip can tell the gain: 120 before and 135 after
  // shows 15.
  const int before = skill.CalcPower();
  skill.SetLevel(skill.Level() + 1);
  ShowPrice(skill);
  if (skill.Level() == skill.MaxLevel()) App::Sound()->PlayEffect(9);
  UITip::ShowTip(C::Format(2025, {skill.CalcPower() - before}));
}
