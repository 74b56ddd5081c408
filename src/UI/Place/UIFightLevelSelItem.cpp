/*
 * Fills a row for the fight level whose id is its data. The choice itself is kept by
 * UIPlaceLevelSel: OnSelect passes the id to Choose, and ShowChosen compares ids to set the mark.
 * ShowChosen touches nothing else, so it can be called alone when only the choice has changed.
 */
#include "UI/Place/UIFightLevelSelItem.h"

#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/System/Fight/FightSystem.h"
#include "Game/System/Role/RoleSystem.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Place/UIPlaceLevelSel.h"

MEMBERS(UIFightLevelSelItem, ListCtrlItem, icon, name, desc, num, btn, on)

void UIFightLevelSelItem::OnInit() {
  ListCtrlItem::OnInit();
  const std::string level = data.ToStr();
  std::vector<std::string> waiting;
  for (auto& id : FightSystem::GetLevelRoles(level))
    if (auto role = RoleSystem::active->GetRole(id)) {
      // The first role found gives the icon, and the names of all go into desc; an id for which
      // GetRole finds nobody is left out.
      if (waiting.empty()) icon->SetSprite(role->IconSprite());
      waiting.push_back(role->DisplayName());
    }
  name->SetTextRaw(ConfigRowUtil::GetName(FightSystem::GetLevelData(level)));
  desc->SetTextRaw(C::List(waiting));
  FightSystem& fights = *FightSystem::active;
  const std::string need = GameUtil::BigNumText(fights.GetLevelNeedMind(level));
  num->SetTextRaw(C::Format(27140, {need, fights.LevelTimesNextYear(level)}));
  btn->SetActive(false);
  ShowChosen();
}

void UIFightLevelSelItem::ShowChosen() {
  auto window = WindowAs<UIPlaceLevelSel>();
  on->SetActive(window && window->Chosen() == data.ToStr());
}

void UIFightLevelSelItem::OnSelect(const std::string&) {
  if (auto window = WindowAs<UIPlaceLevelSel>()) window->Choose(data.ToStr());
}
