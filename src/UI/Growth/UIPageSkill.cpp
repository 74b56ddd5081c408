/*
 * Lists the player's skills of one kind, attack skills by weapon as well, together with effort,
 * money and how many skills are known. The tabs set `kind` and `subTab`, and Refresh builds the
 * list from these two. Events keep it current: equipment redraws the page, appointment and power
 * only the line of numbers, and a changed thing whatever it touches. Refresh does nothing while
 * the page is hidden, so OnActivate calls it again.
 */
#include "UI/Growth/UIPageSkill.h"

#include "Framework/App/App.h"
#include "Framework/Common/Common.h"
#include "Framework/System/Sound/SoundSystem.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Framework/System/UI/UISystem.h"
#include "Framework/System/UI/UITip.h"
#include "Game/Common/C.h"
#include "Game/Common/Events.h"
#include "Game/Common/GameWindows.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Entity/Skill/SkillAtk.h"
#include "Game/Growth/NewSkill.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Growth/SkillKinds.h"

MEMBERS(UIPageSkill, PageBase, list, kinds, tab, tip, btn, btnMake, textKind, textEffort, textMoney, textKnown, OnTab,
        OnTabSub, OnBtn, OnBtnSkillList, OnBtnSkillMake)

namespace {
constexpr int kKnown = 25021;
}  // namespace

void UIPageSkill::OnAwake() {
  PageBase::OnAwake();
  // The player is handed over as a function and not as the role of this moment.
  handleAbout(GameUtil::Player, Event::RoleSetThing, {this, &UIPageSkill::OnThing});
  handle(Event::RoleSetAppoint, {this, &UIPageSkill::ShowEffort});
  handleAbout(GameUtil::Player, Event::RoleSetPower, {this, &UIPageSkill::ShowEffort});  // effort goes by it
  // Skills in use stand first in the list, so a change of equipment can change its order.
  handle(Event::EquipUp, {this, &UIPageSkill::Refresh});
  handle(Event::Equip, {this, &UIPageSkill::Refresh});
}

void UIPageSkill::OnActivate() {
  PageBase::OnActivate();
  if (!GameUtil::Player()) return;
  App::Sound()->PlayEffect(4);
  // Opens at the weapon of the attack skill in use; with none, the tab stays where it was. Param4
  // is a flag here, and the tab wants an index.
  if (auto carried = GameUtil::Player()->AtkSkill()) tab->SetCurSel(WeaponTypeUtil::ToIndex(carried->Param4()));
  Refresh();
}

void UIPageSkill::OnTab(int index) {
  // Stored before the event is sent, which carries both choices even though just one has changed.
  kind = index;
  Common::Emit(Event::BookParam, {ThingType::Skill, kind, subTab});
  Refresh();
}

void UIPageSkill::OnTabSub(int index) {
  subTab = index;
  Common::Emit(Event::BookParam, {ThingType::Skill, kind, subTab});
  Refresh();
}

void UIPageSkill::OnBtn() {
  if (kind == SkillKind::Fp) GameUtil::OpenMakeFp();
}
void UIPageSkill::OnBtnSkillList() { GameUtil::ShowWindow("UISkillList"); }
void UIPageSkill::OnBtnSkillMake() {
  // Refresh hides the button by this same test, but that was when the page was last drawn.
  if (!NewSkill::MayMake(*GameUtil::Player())) return UITip::ShowTip(4247);
  GameUtil::ShowWindow("UISkillMake");
}

// Collects the skills of a kind and sorts them by Before. The weapon comes as a tab index and is
// turned into the flag that attack skills carry.
UIPageSkill::Skills UIPageSkill::Mine(int ofKind, int weapon) const {
  Skills mine;
  for (auto& thing : GameUtil::Player()->GetSkills(ofKind)) {
    auto skill = As<Skill>(thing);
    auto attack = As<SkillAtk>(thing);
    // The weapon test applies to attack skills alone; others pass whatever `weapon` is, and -1
    // lets all weapons through.
    if (!skill || (attack && weapon >= 0 && attack->Param4() != WeaponTypeUtil::ToFlag(weapon))) continue;
    // Has to come before the sort, which compares the cached power.
    skill->ForgetPower();
    mine.push_back(skill);
  }
  std::sort(mine.begin(), mine.end(), [](auto& a, auto& b) { return Before(*a, *b); });
  return mine;
}

// Skills in use come first, then the stronger, then the one whose next level costs less money. One
// in use with power 400 thus stands before an idle one with 900. Two that are equal in all three
// give false both ways, as std::sort requires.
bool UIPageSkill::Before(Skill& a, Skill& b) {
  if (a.eq != b.eq) return a.eq;
  if (a.CachedPower() != b.CachedPower()) return a.CachedPower() > b.CachedPower();
  return a.LevelMoneyCost() < b.LevelMoneyCost();
}

void UIPageSkill::Refresh() {
  if (!Owner()->Active() || !GameUtil::Player()) return;
  ShowSkillKinds(*kinds, *GameUtil::Player());
  ShowEffort();
  const bool attack = kind == SkillKind::Atk;
  textKind->SetTextRaw(Skill::GetKindName(kind));
  tab->Owner()->SetActive(attack);
  // The weapon choice is kept while another kind is shown, but must not filter there.
  const Skills mine = Mine(kind, attack ? subTab : -1);
  list->UpdateData(mine);
  tip->SetActive(mine.empty());
  btn->SetActive(kind == SkillKind::Fp && App::UI()->IsOffered("UIRoleMakeFp"));
  btnMake->SetActive(NewSkill::MayMake(*GameUtil::Player()));
}

void UIPageSkill::ShowEffort() {
  auto player = GameUtil::Player();
  if (!player) return;
  textEffort->SetTextRaw(GameUtil::BigNumText(player->GetMind()));
  textMoney->SetTextFormat({player->Money()});
  int all = 0;
  // Each comparison adds 1 or 0, so this counts the rows of the table that are skills.
  for (auto [id, row] : C::Table("thing")->Each()) all += row.To<JsonObject>()->Int("type") == ThingType::Skill;
  const auto mine = player->GetThings(ThingType::Skill);
  // Skills with a generated id are left out of the number that is set against the table's total.
  const auto known = std::ranges::count_if(mine, [](auto& thing) { return !thing->IsGeneratedId(); });
  textKnown->SetTextRaw(C::Format(kKnown, {static_cast<int>(known), all}));
}

void UIPageSkill::OnThing(Ref<Role>, Ref<Thing> thing) {
  if (!thing) return;
  // Money changes no entry of the list, so the numbers alone are redrawn. A skill matters only if
  // its kind is the one on show.
  if (thing->tid == Counter::Money) return ShowEffort();
  auto skill = As<Skill>(thing);
  if (skill && skill->SkillType() == kind) Refresh();
}
