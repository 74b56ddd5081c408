/*
 * Lists the rows of table "thing" that are skills, and tells how many of them the player has. The
 * rows are gathered, sorted and counted once, in OnAwake; a later showing only updates the items
 * and the number. An item takes its row from the list and asks the player whether the skill is
 * there.
 */
#include "UI/Growth/UISkillList.h"

#include "Framework/System/UI/Ctrl/ListCtrl.h"
#include "Framework/System/UI/Ctrl/TextCtrl.h"
#include "Game/Common/C.h"
#include "Game/Common/ConfigRowUtil.h"
#include "Game/Common/Words.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "UI/Common/IconCtrl.h"
#include "UI/Thing/ThingFace.h"

MEMBERS(UISkillList, UIWindow, list, textGet)
MEMBERS(UISkillListItem, ListCtrlItem, icon, name)

void UISkillList::OnAwake() {
  UIWindow::OnAwake();
  std::vector<Ref<JsonObject>> rows;
  for (auto [id, value] : C::Table("thing")->Each())
    if (auto row = value.To<JsonObject>(); row && row->Int("type") == ThingType::Skill) rows.push_back(row);
  // Stable, so rows of the same level keep the order in which the table gave them.
  std::stable_sort(rows.begin(), rows.end(), [](auto& a, auto& b) { return a->Int("level") > b->Int("level"); });
  all = static_cast<int>(rows.size());
  list->UpdateData(rows);
}

void UISkillList::OnShow() {
  UIWindow::OnShow();
  PopIn();
  list->UpdateAll();
  textGet->SetTextFormat({static_cast<int>(GameUtil::Player()->GetThings(ThingType::Skill).size()), all});
}

void UISkillListItem::OnInit() {
  auto row = data.To<JsonObject>();
  if (!row) return;
  icon->SetThingId(row->Text("id"));
  icon->SetDown(0);
  // The name and the pale look are left to OnUpdate, which asks for the player's count afresh.
  OnUpdate();
}

void UISkillListItem::OnUpdate() {
  auto row = data.To<JsonObject>();
  if (!row) return;
  name->SetTextRaw(GameUtil::ColorText(row->Int("level"), ConfigRowUtil::GetName(row, true)));
  ThingFace::ShowFound(*icon, *name, GameUtil::Player()->CountOf(row->Text("id")) > 0);
}
