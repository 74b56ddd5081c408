/*
 * Frames the pages about one skill and holds what they share, the skill and perhaps a master,
 * which they can ask for through Skill() and Master(). OnShowBefore reads windowParam, fills the
 * head and chooses the tabs and the first of them; OnShow then hides the window if no skill was
 * found. While it is open, events about the skill or its owner draw parts of the head again, and
 * the loss of the skill closes it.
 */
#include "UI/Growth/UISkillUp.h"

#include "Engine/UI/Text.h"
#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/Names.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Entity/Skill/SkillFp.h"
#include "Game/Growth/TakingIn.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Role/RoleSystem.h"
#include "Game/System/Skill/SkillSystem.h"
#include "Game/System/Thing/ThingSystem.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UISkillUp, UIWindow, textTitle, textQuality, text5e, textMoney, textMind, icon, tab, btnDeleteSelf,
        goInheritable, editName, OnTab, CmdDeleteSelf, CmdEditName)

void UISkillUp::OnAwake() {
  UIWindow::OnAwake();
  // A function and not a role, because the skill is only known in OnShowBefore and may be another
  // one at the next showing.
  const auto owner = [this] { return skill ? skill->owner.Get() : nullptr; };
  handleAbout(owner, Event::RoleSetThing, {this, &UISkillUp::OnThing});
  handle(Event::RoleSetAppoint, {this, &UISkillUp::Refresh});
  handleAbout([this] { return skill.Get(); }, Event::ThingName, {this, &UISkillUp::ShowName});
  handleAbout([this] { return skill.Get(); }, Event::EquipUp, {this, &UISkillUp::Refresh});
  handleAbout([this] { return skill.Get(); }, Event::ThingStar, {this, &UISkillUp::Refresh});
}

void UISkillUp::OnShowBefore() {
  UIWindow::OnShowBefore();
  // "12;7" opens skill 12 with role 7 as master; "12" alone leaves the master empty.
  const auto ids = Split(windowParam, ";");
  skill = dynamic_cast<::Skill*>(GameUtil::Player()->GetThing(ids[0]).Get());
  master = ids.size() > 1 ? RoleSystem::active->GetRole(ids[1]) : nullptr;
  // OnShow hides the window in this case. Everything below needs a skill.
  if (!skill) return;
  ShowName();
  ShowKind();
  icon->SetSprite(skill->IconSprite());
  if (goInheritable) goInheritable->SetActive(skill->inherit);
  OnTab(-1);  // a page that stayed open would go on with the skill before
  tab->SetTabs(TabsOf(*skill), NextStep(*skill));
  Refresh();
}

void UISkillUp::OnShow() {
  UIWindow::OnShow();
  if (!skill) return Hide();  // there is no such skill
  PopIn();
}

// Only what is good for a fight says what it does there, and only what has lines shows them.
std::vector<int> UISkillUp::TabsOf(::Skill& of) const {
  std::vector<int> shown;
  for (int i = 0; i < std::ssize(tab->pages); ++i) {
    if (i == Fight && !of.CanUseInBattle()) continue;
    if (i == Lines && ThingSystem::EntriesOf(of.tid).empty()) continue;
    if (i == TakeIn && TakingIn(of).Offers().empty()) continue;
    // A page that isn't there gets no tab. The others keep their numbers, which have to match enum
    // Tab.
    if (tab->pages[static_cast<size_t>(i)]) shown.push_back(i);
  }
  return shown;
}

// Levels come first, until the star holds no more of them.
UISkillUp::Tab UISkillUp::NextStep(::Skill& of) {
  // At level 20 of 20 with 3 of 5 stars, the star comes next. With all 5 stars it is the level
  // again, even at its cap, since no star is left to gain.
  return of.Level() < of.LevelCap() || of.Star() >= of.MaxStar() ? Level : Star;
}

void UISkillUp::OnTab(int index) {
  // An index that fits no page, such as -1, closes them all.
  for (int i = 0; i < std::ssize(tab->pages); ++i)
    if (auto& page = tab->pages[static_cast<size_t>(i)]) page->SetActive(i == index);
}

void UISkillUp::ShowName() { textTitle->SetTextRaw(GameUtil::ColorText(skill->Quality(), skill->DisplayName())); }

void UISkillUp::ShowKind() {
  textQuality->SetTextFormat({skill->Quality()});
  // Stays empty for a skill that is neither of the two below, and the label is then hidden with
  // its parent.
  std::string kind;
  if (auto attack = As<SkillAtk>(skill)) {
    kind = GameUtil::QualityName(attack->Param6());  // of the five elements
    text5e->t().SetColor(GameUtil::TableColor(attack->Param6()));
  } else if (auto breathing = As<SkillFp>(skill)) {
    kind = breathing->SchoolName();
    text5e->t().SetColor(Color::Named("quiet"));
  }
  text5e->SetTextRaw(kind);
  text5e->Owner()->SetActive(!kind.empty());
}

void UISkillUp::Refresh() {
  // RoleSetAppoint isn't tied to this skill, so it can arrive while there is none; a skill without
  // an owner has no money or mind to show.
  if (!skill || !skill->owner) return;
  textMoney->SetTextFormat({GameUtil::BigNumText(skill->owner->Money())});
  textMind->SetTextFormat({GameUtil::BigNumText(skill->owner->GetMind())});
  icon->SetLevel(skill->Level());
  icon->SetStar(skill->Star());
  btnDeleteSelf->Owner()->SetActive(skill->IsGeneratedId());
  editName->SetActive(skill->IsGeneratedId());
}

void UISkillUp::OnThing(Ref<Role> owner, Ref<Thing> thing) {
  // Comes first, because the event may be about the loss of this very skill. It is looked up by
  // id, while the kind of thing is told by tid below.
  if (IsShowing() && !owner->GetThing(skill->id)) return Hide();
  if (thing && thing->tid == Counter::Money) Refresh();
}

void UISkillUp::CmdEditName() { GameUtil::AskName(skill.Get(), C::Text(25192), GameUtil::kWidestOfSkills); }
void UISkillUp::CmdDeleteSelf() { GameUtil::DeleteSkill(skill.Get(), {this, &UIWindow::Hide}); }
