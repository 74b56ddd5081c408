/*
 * Opens the fights window by building its list of tabs from what is there to fight, with the power
 * page leading in each case.
 */
#include "UI/Fight/UIFight.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Fight/FightAppoint.h"
#include "Game/System/Fight/FightSystem.h"

MEMBERS(UIFight, UIWindow, tab, textPower)

void UIFight::OnShow() {
  UIWindow::OnShow();
  PopIn();
  Role& me = *GameUtil::Player();
  FightSystem& fights = *FightSystem::active;
  textPower->SetTextFormat({GameUtil::BigNumText(me.Power())});
  std::vector<int> pages{Power};
  if (!me.GetFightAppointsExcept(FightAppoint::AnyRound).empty()) pages.push_back(Death);
  if (fights.Marrying()) pages.push_back(Marriage);
  if (!fights.GetRoleIds(FightKind::Single)->empty()) pages.push_back(Single);
  if (!fights.GetRoleIds(FightKind::Group)->empty()) pages.push_back(Group);
  // Without a parameter the second page opens, so somebody waiting comes before the power page.
  // With only the power page, min(1, 0) picks index 0.
  tab->SetTabs(pages,
               windowParam.empty() ? pages[std::min<size_t>(1, pages.size() - 1)] : ClassExtention::ToInt(windowParam));
}
