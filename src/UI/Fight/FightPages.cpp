/*
 * The pages of the fight window, each filled anew from the player and the fight system whenever it
 * is activated; they keep no copies of their own. The contest page does the most: it shows either
 * the contest or a tip, works out whether the player may enter, and then fills in the fighters.
 * Its button enters the player and runs the activation again to redraw.
 */
#include "UI/Fight/FightPages.h"

#include "Framework/System/UI/Ctrl/ButtonCtrl.h"
#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"

MEMBERS(UIPageFight, PageBase, textPower)
MEMBERS(UIPageFightDie, PageBase, list, tip)
MEMBERS(UIPageFightMarry, PageBase, obj, tip, icon, textName, textPower, textRemainRound, textWhy, textFighterNames,
        textFighterPowers, btnAppoint, OnBtnAppoint)
MEMBERS(UIPageFightSingle, PageBase, list)
MEMBERS(UIPageFightGroup, UIPageFightSingle)

namespace {
using GameUtil::Player;
constexpr int kYearsLeft = 20068, kLastYear = 24025, kRule = 24583, kNobody = 24587;
}  // namespace

void UIPageFight::OnActivate() {
  PageBase::OnActivate();
  textPower->SetTextFormat({GameUtil::BigNumText(Player()->Power())});
}

void UIPageFightDie::OnActivate() {
  PageBase::OnActivate();
  // Appointments for AnyRound are left out. The rest go by round, the soonest first: 7, 3, 7
  // becomes 3, 7, 7, and the stable sort leaves the two sevens in the order they came.
  auto appoints = Player()->GetFightAppointsExcept(FightAppoint::AnyRound);
  std::stable_sort(appoints.begin(), appoints.end(), [](auto& a, auto& b) { return a->round < b->round; });
  tip->SetActive(appoints.empty());
  list->UpdateData(appoints);
}

void UIPageFightSingle::OnActivate() {
  PageBase::OnActivate();
  // Kind() is virtual, so the group page gets its own people through this same method.
  list->UpdateData(*FightSystem::active->GetRoleIds(Kind()));
}
int UIPageFightSingle::Kind() const { return FightKind::Single; }
int UIPageFightGroup::Kind() const { return FightKind::Group; }

// --- The contest for a hand

void UIPageFightMarry::OnActivate() {
  PageBase::OnActivate();
  FightSystem& fights = *FightSystem::active;
  obj->SetActive(fights.Marrying());
  tip->SetActive(!fights.Marrying());
  // Everything below reads the contest's target, so it must not run while there is no contest.
  if (!fights.Marrying()) return;
  Ref<Role> target = RoleSystem::active->GetRole(fights.marryRole);
  icon->SetSprite(target->IconSprite());
  textName->SetTextRaw(target->DisplayName());
  textPower->SetTextFormat({GameUtil::BigNumText(target->Power())});
  // One round left has wording of its own; 3 goes into the general sentence as a number.
  textRemainRound->SetTextFormatId(fights.marryRemainRound == 1 ? kLastYear : kYearsLeft, {fights.marryRemainRound});
  const bool inIt = fights.marryWinRole == GameUtil::PlayerId || fights.marryChallRole == GameUtil::PlayerId;
  // Three cases. Who is already in it reads the rule and has no button. Who is refused reads the
  // reason beside a disabled button. Anybody else reads the rule and can press it.
  const std::string why = inIt ? "" : fights.MarryRefusal();
  textWhy->SetTextRaw(why.empty() ? C::Format(kRule, {target->DisplayName()}) : why);
  btnAppoint->SetInteractable(why.empty());
  btnAppoint->Owner()->SetActive(!inIt);
  RefreshFighters();
}

void UIPageFightMarry::RefreshFighters() {
  // The order has to match the label arrays: the current winner has index 0, the challenger index
  // 1.
  const std::string* fighters[]{&FightSystem::active->marryWinRole, &FightSystem::active->marryChallRole};
  for (size_t i = 0; i < std::size(fighters); ++i) {
    // An empty id means that the place is free. It then shows the text for nobody and no power,
    // which also clears a former fighter's.
    Ref<Role> fighter = fighters[i]->empty() ? nullptr : RoleSystem::active->GetRole(*fighters[i]);
    textFighterNames[i]->SetTextRaw(fighter ? fighter->DisplayName() : C::Text(kNobody));
    textFighterPowers[i]->SetTextRaw(fighter ? GameUtil::BigNumText(fighter->Power()) : "");
  }
}

void UIPageFightMarry::OnBtnAppoint() {
  FightSystem::active->MarryAppoint(true);
  // Fills the whole page again, since entering can change the fighters, the reason and the button
  // together.
  OnActivate();
}
