/*
 * Narrows and orders a list of role ids by a choice made in this window. The choice lives in
 * static data, which OnShow copies into the controls and CmdOK writes back, so Apply works without
 * an open window.
 */
#include "UI/Relation/UIRelationFilter.h"

#include "Framework/System/UI/Ctrl/TabCtrl.h"
#include "Game/Entity/Role/Role.h"
#include "Game/Life/CurrentLife.h"
#include "Game/System/Relation/RelationSystem.h"
#include "Game/System/Role/RoleSystem.h"

MEMBERS(UIRelationFilter, UIWindow, tabFilter, tabSort, toggleUp, CmdOK)

namespace {
bool Passes(const std::string& id) {
  using Filter = UIRelationFilter::Filter;
  const bool child = RelationSystem::active->IsParent(GameUtil::PlayerId, id);
  switch (UIRelationFilter::data.filter) {
    case Filter::Child: return child;
    case Filter::NotChild: return !child;
    case Filter::Mark: return RelationSystem::active->MgrMark(id);
    default: return true;
  }
}

int64_t KeyOf(const std::string& id) {
  if (UIRelationFilter::data.sort == UIRelationFilter::Sort::Feel)
    return RelationSystem::active->GetFeel(id, GameUtil::PlayerId);
  auto role = RoleSystem::active->GetRole(id);
  return role ? role->Power() : 0;
}
}  // namespace

void UIRelationFilter::Apply(Ids& roleIds) {
  std::erase_if(roleIds, [](auto& id) { return !Passes(id); });
  if (data.sort != Sort::Order) std::ranges::stable_sort(roleIds, {}, KeyOf);
  // The sort runs upward, so downward turns the whole list round, ties included: powers A 5, B 9,
  // C 5 become A, C, B and then B, C, A.
  if (!data.up) std::ranges::reverse(roleIds);
}

void UIRelationFilter::OnShow() {
  UIWindow::OnShow();
  PopIn();
  tabFilter->SetCurSel(static_cast<int>(data.filter));
  tabSort->SetCurSel(static_cast<int>(data.sort));
  toggleUp->SetIsOn(data.up);
}

void UIRelationFilter::CmdOK() {
  // The tab indexes are cast straight to the enums, so tabs and enums must keep the same order.
  data = {static_cast<Filter>(tabFilter->CurSel()), static_cast<Sort>(tabSort->CurSel()), toggleUp->IsOn()};
  Hide();
  // The callback is emptied before it runs, so it runs once for each time it was set. It comes
  // after data is written because Refresh filters by it.
  std::exchange(cb, {})();
}
